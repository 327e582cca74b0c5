/*
 * Builds a place from two layers, the picture behind and the badge in front, and brings both in
 * line with what the player has. The badge stays blank until set_picture hands over a picture and
 * calls refresh. Until then refresh, look and bounce have no picture to work on, so none of them
 * may come earlier.
 */
#include "game/items/chemistryroom/stock_slot.hpp"

#include "game/frame/lib_database.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/ui/lib_transitions.hpp"

namespace chemistryroom {

stock_slot::stock_slot(std::string database_name, badge look) : database_name(std::move(database_name)) {
    add_layer("back");
    auto& front = add_layer("front");
    front.y = look.y;
    front.add<engine::image>("images/rooms/chemistryroom/number_count.png", look.size, look.size);
    const engine::colour brown{193 / 255.f, 111 / 255.f, 41 / 255.f};
    auto& number = front.add<engine::text>("", engine::text_style{.font = "riffic-bold", .size = 8.5f, .tint = brown});
    number.x = 0.5f, number.y = -0.3f;
    number_ = number;
}

void stock_slot::set_picture(engine::picture& shown) {
    picture_ = shown;
    refresh();
}

int stock_slot::count() const { return lib_database::get_potions_qty(database_name); }

void stock_slot::refresh() {
    constexpr int most = 99;               // that the badge has room for
    // A stock of 140 shows as 99, and one below 0 as 0. As count is virtual, a derived place may
    // show another number.
    number_->set(std::to_string(std::clamp(count(), 0, most)));
    look(count() > 0);
}

void stock_slot::look(bool owned) {
    const float light = owned ? 1 : 0.75f;
    picture_->tint = {light, light, light};
    picture_->alpha = owned ? 1 : 0.8f;
}

void stock_slot::shine() {
    // While the place has an unlock_shine, no second light is laid over it.
    if (item("unlock_shine")) return;
    auto& light = shine_for_a_while(*this, back(), {0, layer("front")->y});
    light.set_scale(0.35f);
    light.fade_in();
}

void stock_slot::bounce() { lib_transitions::elastic_bounce(*this, picture_.get()); }

}  // namespace chemistryroom
