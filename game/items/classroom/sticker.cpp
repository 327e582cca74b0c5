/*
 * Brings a newly won sticker in, and gives it away again when the board is traded for coins. The
 * mark of being new is set at once while the drop waits for the loading screen, so the board can
 * ask for it in between.
 */
#include "game/items/classroom/sticker.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/ui/lib_loading_screen.hpp"

namespace classroom {

void sticker::arrive() {
    is_new_ = true;
    item_.post_create_next_frame = [this] { lib_loading_screen::when_gone(item_, [this] { drop_in(); }); };
}

void sticker::drop_in() {
    sounds::play_sound("math_sticker_finish");
    // Run at the start of the motion and not before, so the sticker stays hidden during the 250 ms
    // of delay.
    auto drop = [this] { picture_.visible = true, picture_.set_scale(1.5f); };
    auto land = [this] {
        item_.to_front();
        auto& shine = shine_for_a_while(item_, item_);
        shine.be_golden();                     // the board is pale
        shine.to_back(), shine.set_scale(0.55f);  // the others beside it stay in sight
    };
    item_.create_transition("arrive", picture_, {.x_scale = 1, .y_scale = 1, .time = 150, .delay = 250,
                                                 .shape = engine::easings::in_sine, .on_start = drop,
                                                 .on_complete = land});
}

engine::display_object& sticker::take_off() {
    // It may still be arriving, hidden or too large, so the motion is dropped and its end state
    // set by hand.
    item_.cancel_transition("arrive");
    show();
    picture_.set_scale(1);
    if (auto* shine = item_.item<unlock_shine>("unlock_shine"))
        shine->fade_out([this] { item_.destroy_item("unlock_shine"); });
    return picture_;
}

void add_sticker_functions(room_item& item) {
    // The class needs this part; a place without it gets no sticker, and the board finds null
    // there.
    if (item.item("sticker")) item.own<sticker>(item);
}

}  // namespace classroom
