/*
 * Shows the number of coins on a plate of three pieces, whose middle stretches with the number.
 * The constructor builds the pieces and shows the stored total; after that each "update_coins"
 * event leads to `show`, which lays everything out again.
 */
#include "game/popups/coin_plate.hpp"

#include "engine/stage.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"

namespace {
constexpr float cap = 28, widest = 60;  // of the right end; of the stretched middle
}

// The pieces are placed by their right ends: the plate grows to the left.
coin_plate::coin_plate(dirs_def::folder pictures) {
    for (const std::string piece : {"right", "middle", "left"})
        add_item<engine::image>(piece, *this, pictures + ("coin_counter_" + piece + ".png")).anchor_x = 1;
    item("middle")->x = -cap;
    const engine::text_style golden{.size = 25, .tint = utils::rgb2lua(193, 111, 41)};
    number_ = &add_item<engine::text>("number", *this, "", golden);
    number_->y = -4;
    show(lib_database::coins());
    engine::events::listen(*this, "interface_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "update_coins") show(e.fields.value("value", lib_database::coins()));
    });
}

void coin_plate::appear_in_corner() {
    const auto screen = engine::screen::play_area();
    x = screen.width() / 2 - 15 - utils::get_safe_offset();
    y = 30 - screen.height() / 2;
    set_scale(0.01f);
    create_transition("appear", *this, {.x_scale = 1, .y_scale = 1, .time = 150, .delay = 150,
                                        .shape = engine::easings::out_sine});
}

void coin_plate::show(int coins) {
    number_->set(std::to_string(coins));
    // The lower limit of 20 keeps `wanted` at 7 or more, so the division below is never by zero. A
    // number 43 wide gets a middle of 30 at full scale; one 93 wide wants 80, gets 60 and shrinks
    // to 0.75.
    const float wanted = std::max(number_->width(), 20.f) - 13, width = std::min(wanted, widest);
    number_->set_scale(width / wanted);
    number_->x = -cap - width / 2 - 7;
    item<engine::image>("middle")->w = width;
    item("left")->x = -cap - width;
}
