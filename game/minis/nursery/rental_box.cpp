// The toy box and the bathtub with the care things: what is in them can be used while the box is rented. When the
// rent is over everything is back in its place.
#include <cmath>

#include "engine/display/picture.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services.hpp"
#include "game/items/common/price_button.hpp"
#include "game/items/common/purchase.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

namespace nursery {

using engine::touch_phase;

namespace {

constexpr auto button = "rent_button", lock = "touch_rect_for_bounce";

struct kind {
    const char* name;                      // in the save and in the shop
    std::vector<std::string> things;
    float height;                          // of the area that is touched
    const char *title, *log_name, *bought, *rented;
};

class rental_box : public engine::mortal {
public:
    rental_box(room_item& box, kind kind) : box_(box), kind_(std::move(kind)) {
        box.on_edit = [this](bool on) {
            if (auto* price = box_.item(button)) price->visible = !on;
            if (!on) box_.create_timer("refresh", 0, [this] { refresh(); });
        };
        box.post_create_next_frame = [this] { refresh(); };
        engine::events::listen(*this, "settings_event", [this](const engine::event& event) {
            if (event.fields.value("action", "") == "video_ads_state_change") refresh();
        });
    }

private:
    const def_shop_items::shop_item& row() const { return *def_shop_items::find("biologyroom", kind_.name, 1); }

    void refresh() {
        if (box_.room_ref->wrapper_ref.edit_mode) return;
        const bool owned = lib_database::is_item_owned(kind_.name, kind_.name, 1);
        const bool rented = lib_database::is_item_rented(kind_.name, kind_.name, 1);
        box_.destroy_item(button);
        engine::group& front = *box_.layer("front");
        if (rented) add_rent_clock(box_, button, front, [this] { tell_time(); }).y = -33;
        else if (!owned) add_price_button(box_, button, front, row().price, [this] { sell(); }).y = -33;
        set_open(owned || rented);
    }

    void set_open(bool open) {
        box_.destroy_item(lock);
        if (!open) add_lock();
        for (const std::string& name : kind_.things) {
            room_item* thing = box_.room_ref->find(name);
            if (thing) (open ? *thing : bring_home(*thing)).enabled = open;
        }
        box_.reorder_items();
    }

    // Wherever it is, and be it in a pet's paws.
    room_item& bring_home(room_item& thing) {
        if (thing.parent_idx == box_.idx && !box_.room_ref->get_state(thing.idx).is_object()) return thing;
        for (incubator* place : incubator::all(*box_.room_ref))
            if (place->pet() && place->pet()->paws.hold(thing.idx)) place->pet()->empty_paws();
        box_.room_ref->set_state(thing.idx, nullptr, true);
        return rebuild_item(thing, thing.current_id, rebuilt::where_it_began);
    }

    // Over the things: they hint at the price, and the room scrolls.
    void add_lock() {
        auto& area = box_.add_item<engine::rectangle>(lock, *box_.layer("front"), 100.f, kind_.height);
        area.y = -45;
        area.alpha = 0;
        area.hit_testable = true;
        area.touch = [this, &area](const engine::touch_event& event) {
            const float dx = event.x - event.x_start, dy = event.y - event.y_start;
            if (event.phase == touch_phase::began) {
                engine::touch::set_focus(&area, event.finger);
            } else if (event.phase == touch_phase::moved) {
                if (std::abs(dx) > 10 && std::abs(dx) > std::abs(dy))
                    engine::touch::hand_on(event, box_.room_ref->wrapper_ref.back());
            } else {
                engine::touch::set_focus(nullptr, event.finger);
                if (auto* price = box_.item(button)) hint_at(*price);
            }
            return true;
        };
        if (auto* price = box_.item(button)) price->to_front();
    }

    engine::json popup_data() const { return {{"id", 1}, {"title", kind_.title}, {"icon", row().outline_icon}}; }

    void sell() {
        offer(*this, {.popup = "timed_box", .video = "toybox_unlock_video", .price = row().price, .data = popup_data(),
                      .item = kind_.log_name, .event = kind_.bought, .video_kind = kind_.rented,
                      .gain = [this] { lib_database::save_rented_item(kind_.name, kind_.name, 1); },
                      .bought = [this] { refresh(); }});
    }

    void tell_time() const {
        services::lib_popups.show_popup(
            "timed_box",
            services::popup_params{.info = true,
                                   .end_time = lib_database::rented_item_end_time(kind_.name, kind_.name, 1),
                                   .data = popup_data()});
    }

    room_item& box_;
    const kind kind_;
};

}  // namespace

void add_toybox_functions(room_item& box) {
    box.own<rental_box>(
        box, kind{"toybox", {"toy1", "toy2", "toy3", "toy4", "toy5", "toy6", "toy8", "toy9", "toy10"}, 100,
                  "toybox_title", "Toybox", "mini_buy_toybox", "Rent toybox"});
}

void add_beauty_basket_functions(room_item& box) {
    box.own<rental_box>(
        box, kind{"beauty_basket", {"beauty1", "beauty2", "beauty3", "beauty4", "beauty5", "beauty6"}, 80,
                  "beautybox_title", "Beauty basket", "mini_buy_beauty_basket", "Rent beauty basket"});
}

}  // namespace nursery
