#include "game/minigames/mathematics/number_card.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/tile.hpp"
#include "game/ui/ui_effects.hpp"

namespace mathematics {

namespace easings = engine::easings;

number_card::number_card(int number, engine::colour in, const definitions::card_place& place) : number(number) {
    x = place.at.x, y = place.at.y, rotation = place.tilt;
    alpha = 0;
    add<tile>(std::to_string(number), in);
}

void number_card::fall(double delay, std::function<void()> landed) {
    constexpr float height = 200;
    y -= height;
    create_transition("show", *this, {.alpha = 1, .time = 25, .delay = delay});
    create_transition("move", *this, {
        .y = y + height, .time = 500, .delay = delay, .shape = easings::in_quad,
        .on_complete = [this, landed = std::move(landed)] {
            sounds::play_sound("math_tiles_" + std::to_string(engine::random_int(1, 2)));
            has_landed_ = true;
            ui_effects::bounce(*this, {.times = {200, 500}, .scales_x = {1.05f, 1}, .scales_y = {0.95f, 1},
                                       .easings = {"out_sine", "out_elastic"}, .callback = landed});
        }});
}

void number_card::picked_up() { sounds::play_sound("math_number_hold"); }

void number_card::glide(place to) {
    create_transition("move", *this, {.x = to.x, .y = to.y, .rotation = to.rotation, .time = 250,
                                      .shape = easings::out_sine});
}

void number_card::glide_to(engine::point place) { glide({place.x, place.y, 0}); }
void number_card::glide_home() { glide(home()); }

void number_card::pulse() {
    if (transitions["pulse"].running()) return;
    create_transition("pulse", *this, {.x_scale = 1.1f, .y_scale = 1.1f, .time = 250,
                                       .shape = easings::continuous_loop});
}

}  // namespace mathematics
