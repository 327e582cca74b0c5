// The toy box and the bathtub with the care things: what the layout has in them can be used while the box is rented.
// When the rent is over everything is back in its place, also what the player had put in besides.

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/items/common/price_button.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/rebuilt_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

namespace nursery {

namespace {

// The price and the rent clock share the first name, so one destroy_item removes whichever is
// there.
constexpr auto button = "rent_button", lock = "touch_rect_for_bounce";

// Keeps a box open or closed according to what the database says about it. Purchases, rent events,
// changes of the video ads and the end of editing all lead to refresh, which builds the button
// anew and then opens or closes the box; nothing else changes is_open_.
class rental_box : public engine::mortal {
public:
    explicit rental_box(room_item& box) : box_(box) {
        // A closed box still takes the things that belong to it, but no others.
        box.cant_insert = [this](room_item& thing) { return !is_open_ && !is_own(thing); };
        box.on_insert = [this](room_item& thing) {  // what leaned in it at first does so again
            const float leans = is_own(thing) ? thing.params.rotation : 0;
            return leans != 0 ? insert_place{.r = leans} : insert_place{};
        };
        // The price is out of the way while the room is edited. The refresh afterwards waits for a
        // timer instead of running within the callback, because it does nothing as long as edit
        // mode is on.
        box.on_edit = [this](bool on) {
            if (auto* price = box_.item(button)) price->visible = !on;
            if (!on) box_.create_timer("refresh", 0, [this] { refresh(); });
        };
        box.post_create_next_frame = [this] { refresh(); };
        engine::events::listen(*this, "settings_event", [this](const engine::event& event) {
            if (event.fields.value("action", "") == "video_ads_state_change") refresh();
        });
        engine::events::listen(*this, "rented_item_event", [this](const engine::event&) { refresh(); });
    }

private:
    // The box must have a row in the shop items of its room, under its id and the number 1.
    const def_shop_items::shop_item& row() const {
        return *def_shop_items::find(box_.room_ref->room_name, box_.id, 1);
    }
    std::string text(const char* property) const { return box_.properties.value(property, ""); }
    // Goes by the place the layout gave the thing, not by where it is now: a toy carried across
    // the room still belongs to the box.
    bool is_own(const room_item& thing) const { return thing.params.default_parent.idx == box_.idx; }

    void refresh() {
        // Nothing is moved or locked under the hands of an editing player; on_edit catches up
        // later.
        if (box_.room_ref->wrapper_ref.edit_mode) return;
        const bool owned = lib_database::is_item_owned(box_.id, box_.id, 1);
        const bool rented = lib_database::is_item_rented(box_.id, box_.id, 1);
        box_.destroy_item(button);
        engine::group& front = *box_.layer("front");
        // A rented box shows the clock, one that is neither rented nor owned shows the price, and
        // one that is only owned shows nothing. The button has to exist before set_open, since the
        // lock puts it in front of itself.
        if (rented) add_rent_clock(box_, button, front, [this] { sell(); }).y = -33;
        else if (!owned) add_price_button(box_, button, front, row().price, [this] { sell(); }).y = -33;
        set_open(owned || rented);
    }

    void set_open(bool open) {
        is_open_ = open;
        // Removed in either case, so that repeated refreshes of a closed box don't pile up locks.
        box_.destroy_item(lock);
        if (!open) add_lock();
        for (room_item* thing : box_.room_ref->moveable_objects.all()) {
            const bool own = is_own(*thing);
            if (open && own) thing->busy = false;
            // Closing also clears out what belongs elsewhere. A ball the player put in goes back
            // to its own place and stays usable, since busy becomes false for it, while the box's
            // own things become busy until it opens again.
            if (!open && (own || thing->parent_obj == &box_)) bring_home(*thing).busy = own;
        }
        box_.reorder_items();
    }

    // Wherever it is, and be it in a pet's paws.
    room_item& bring_home(room_item& thing) {
        // A thing that lies in its box and has no stored state is already as the layout wants it,
        // so it isn't built again with each refresh.
        if (is_own(thing) && thing.parent_idx == box_.idx && !box_.room_ref->get_state(thing.idx).is_object()) return thing;
        for (incubator* place : incubator::all(*box_.room_ref))
            if (place->pet() && place->pet()->paws.hold(thing.idx)) place->pet()->paws.empty();
        // The stored state goes before the rebuilding, so that the thing starts from the layout.
        // Callers must go on with the returned item, as set_open does when it sets busy, and not
        // with the one they passed in.
        box_.room_ref->set_state(thing.idx, nullptr, true);
        return rebuild_item(thing, thing.current_id, rebuilt::where_it_began);
    }

    // Over the things: whoever taps or pulls at them sees the price hop, once, and the room scrolls.
    void add_lock() {
        auto& area = box_.add_item<engine::rectangle>(lock, *box_.layer("front"), 100.f, box_.properties.value("lock_height", 100.f));
        area.y = -45;
        area.alpha = 0;
        area.hit_testable = true;
        // The flag lives in the closure and is cleared when a touch begins, so one long pull makes
        // the price hop once and the next touch can do it again.
        area.touch = [this, hops = false](const engine::touch_event& event) mutable {
            if (event.phase == engine::touch_phase::began) hops = false;
            if (!is_held(event) || lets_scroll(event)) return true;
            // y grows downwards, so this is a pull upwards by more than lift_rolls. Scrolling is
            // asked first and leaves no hint.
            const bool is_pulled = event.y < event.y_start - engine::lift_rolls;
            if ((is_pulled || is_lifted(event)) && !std::exchange(hops, true))
                if (auto* price = box_.item(button)) hint_at(*price);
            return true;
        };
        // The lock was added after the button and would lie over it, taking the touches meant for
        // the price.
        if (auto* price = box_.item(button)) price->to_front();
    }

    void sell() {
        // Both the price and the rent clock lead here, so the box may still be rented; the end of
        // that rent goes along with the offer. The gain only saves the rent, and the box opens
        // when refresh reads it back.
        offer(*this, {.popup = "timed_box", .video = "toybox_unlock_video", .price = row().price,
                      .rented_until = lib_database::rented_item_end_time(box_.id, box_.id, 1),
                      .data = {{"id", 1}, {"title", text("title")}, {"icon", row().outline_icon}},
                      .item = text("log_name"), .event = text("buy_event"), .video_kind = text("video_kind"),
                      .gain = [this] { lib_database::save_rented_item(box_.id, box_.id, 1); },
                      .bought = [this] { refresh(); }});
    }

    room_item& box_;
    // Closed until the first refresh has asked the database.
    bool is_open_ = false;
};

}  // namespace

void add_rental_box_functions(room_item& box) { box.own<rental_box>(box); }

}  // namespace nursery
