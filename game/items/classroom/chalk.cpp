/*
 * Turns each move of the chalk into a small stroke on the room's board, with a scratching sound
 * and, for chalk that has particles, dust. Nothing of this happens when there is no board, the
 * chalk is beside it or the picture is complete. The board keeps the drawing, the chalk only the
 * id of its sound.
 */
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/chalk_board.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/room_object.hpp"

namespace classroom {

namespace {

constexpr auto dust = "chalk_particles";
constexpr engine::point tip{12, -4};

void write(room_item& chalk, const sound_names& scratches, engine::play_id& sound) {
    auto* board = chalk_board::in(*chalk.room_ref);
    const auto drawn = board ? board->stroke(chalk, 0.005f) : std::nullopt;
    if (!drawn) return;
    if (chalk.properties.value("has_particles", false))
        play_effect(dust, board->item, board->item.to_local(chalk.to_content(tip)));
    sounds::play_full_sound(sound, scratches.any());
    // Paid once for a full picture, as stroke then answers nothing to the chalk until some of it
    // is wiped away. At 0.005 a stroke, an empty board takes about 200.
    if (*drawn >= 1) economy::earn(0.01);
}

}  // namespace

void add_chalk_functions(room_item& chalk) {
    auto& sound = chalk.own<engine::play_id>();
    const sound_names scratches{chalk.properties.value("writing_sounds", std::vector<std::string>())};
    chalk.on_touch = [&chalk, &sound, scratches](const item_event& event) {
        if (event.moved()) write(chalk, scratches, sound);
        show_touched(chalk, "chalk", event);
    };
    chalk.on_destroy = [] { end_effect(dust); };
}

}  // namespace classroom
