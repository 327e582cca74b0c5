#include "game/items/chemistryroom/potions.hpp"

#include <cmath>

#include "engine/held_touch.hpp"
#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/chemistryroom/eatable_potion.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/hand_out.hpp"
#include "game/items/common/hint.hpp"
#include "game/rooms/room_object.hpp"

namespace chemistryroom {

namespace {

constexpr float start = -15;               // where the content of a shelf begins

// ---- one kind ----

class potion_slot : public stock_slot {
public:
    potion_slot(room_item& rack, engine::scroll_view& shelf, const potion_def& potion);
    int count() const override { return stock_slot::count() - int(taken_.all().size()); }

private:
    void on_touch(const engine::touch_event& event);
    room_item* take_out(const engine::touch_event& event, engine::point at);
    void lend(room_item& bottle);          // until it is drunk or back
    void let_back(room_item& bottle, float flight);
    void keep_place_for(room_item& bottle);

    room_item& rack_;
    engine::scroll_view& shelf_;
    const potion_def& potion_;
    living<room_item> taken_;              // and not drunk yet
};

potion_slot::potion_slot(room_item& rack, engine::scroll_view& shelf, const potion_def& potion)
    : stock_slot(potion.database_name, {.size = 22, .y = -7}), rack_(rack), shelf_(shelf), potion_(potion) {
    add_bottle_shadow(back(), potion, -6);
    set_picture(add_bottle(back(), potion));
    touch = [this](const engine::touch_event& event) { return on_touch(event), true; };
    shelf.let_out(*this, [this](const engine::touch_event& event, bool has_scrolled) {
        constexpr float half = 25;         // of a bottle's height
        if (count() == 0) return false;
        room_item* bottle = take_out(event, has_scrolled ? engine::point{event.x, event.y + half} : to_content({}));
        if (bottle && has_scrolled) bottle->was_moved = true;  // with the shelf: it may be at a mouth already
        return true;
    });
}

// Who waits takes a bottle along, too. Whoever taps where none is left is shown the shop.
void potion_slot::on_touch(const engine::touch_event& event) {
    constexpr double long_enough = 150;    // ms
    if (!is_held(event)) return;
    if (event.phase == engine::touch_phase::began && count() > 0)
        create_timer("touch_potion", long_enough, [this, event] { take_out(event, to_content({})); });
    if (shelf_.takes_over(event) || is_lifted(event)) cancel_timer("touch_potion");
    if (!is_lifted(event)) return;
    bounce();
    sounds::play_sound("potion_touch");
    if (count() == 0) hint_at_button(*rack_.parent_obj);
}

room_item* potion_slot::take_out(const engine::touch_event& event, engine::point at) {
    cancel_timer("touch_potion");
    return hand_out(rack_, eatable_potion(*rack_.room_ref, potion_), at, event,
                    [this](room_item& bottle) { lend(bottle); });
}

void potion_slot::lend(room_item& bottle) {
    taken_.add(bottle);
    refresh();
    keep_place_for(bottle);
    bottle.before_snap = [this, &bottle](float flight) { let_back(bottle, flight); };
    bottle.on_eat = [this] {
        lib_database::inc_potions_qty(potion_.database_name, -1);
        refresh();
    };
    bottle.after_destroy = [slot = engine::ref<potion_slot>(this)] { if (slot) slot->refresh(); };
}

void potion_slot::let_back(room_item& bottle, float flight) {
    bottle.busy = true;
    bottle.create_transition("hide", bottle, {.alpha = 0, .time = 150, .delay = flight - 50.0,
                                              .on_start = [this] { look(true); },
                                              .on_complete = [&bottle] { bottle.room_ref->destroy_and_remove_item(bottle); }});
}

// The finger may have scrolled the shelf beyond its end, or this place out of sight.
void potion_slot::keep_place_for(room_item& bottle) {
    constexpr float half = 20;             // of a bottle's width
    const float width = shelf_.clip_size->x;
    float rest = std::clamp(shelf_.content().x, std::min(width - shelf_.content_width, start), start);
    if (rest + x < 0 || rest + x > width) rest = std::clamp(rest + x, half, width - half) - x;
    rack_.room_ref->drag.set_home(bottle, *shelf_.content().parent(), {rest + x, y});
    if (rest == shelf_.content().x) return;
    create_timer("rest", 0, [this, rest] { shelf_.scroll_to({rest, 0}, 100); });  // pulling something out stops it
}

}  // namespace

// ---- the shelves ----

potions_rack::potions_rack(room_item& rack) : rack_(rack) {
    const std::span order = def_potions::potion_order();
    const std::size_t on_upper = (order.size() + 1) / 2;
    add_shelf("scrollView1", -189.33f, order.first(on_upper));
    add_shelf("scrollView2", -101.33f, order.subspan(on_upper));
    rack.on_enable = [&rack](bool on) { rack.touchable = on; };
    rack.post_create_next_frame = [this] { show_news(); };
}

void potions_rack::add_shelf(const char* name, float y, std::span<const int> potions) {
    constexpr float foot = 82, first = 46, apart = 40, end = 33;
    auto& view = rack_.add_item<engine::scroll_view>(
        name, rack_,
        engine::scroll_view_params{.width = 210, .height = 110, .horizontal = true, .vertical = false, .left = start});
    view.y = y;
    // Beside the rack, that is: a swipe past somebody before it only scrolls.
    view.has_left = [this, &view](engine::point finger) {
        return !view.content_bounds().contains(finger) && rack_.room_ref->heroes.point_in_character(finger.x, finger.y);
    };
    shelf made{view};
    for (const int id : potions) {
        const potion_def& potion = def_potions::get(id);
        if (potion.disabled) {
            utils::print_debug("CHEMISTRYROOM FUNCTIONS", "WARNING: potion disabled:", potion.potion_name, id);
            continue;
        }
        auto& slot = view.content().add<potion_slot>(rack_, view, potion);
        slot.x = first + apart * float(made.slots.size()), slot.y = foot;
        made.slots.push_back(&slot);
        by_potion_[id] = &slot;
    }
    if (!made.slots.empty()) view.content_width = made.slots.back()->x + end;
    view.content().x = start - 2 * apart;  // it glides to its start: there is more to be seen
    shelves_.push_back(std::move(made));
}

stock_slot* potions_rack::slot(int potion) const {
    const auto found = by_potion_.find(potion);
    return found == by_potion_.end() ? nullptr : found->second;
}

const stock_slot* potions_rack::shelf::stocked(const std::string& latest) const {
    const auto is_there = [](const stock_slot* slot) { return slot->count() > 0; };
    const auto last = std::ranges::find(slots, latest, &stock_slot::database_name);
    if (last != slots.end() && is_there(*last)) return *last;
    const auto first = std::ranges::find_if(slots, is_there);
    return first == slots.end() ? nullptr : *first;
}

potions_rack::arrival potions_rack::shelf::scroll_to(const stock_slot& slot, const room_item& rack) const {
    const float now = view->content().x, beside_middle = rack.to_local(slot.to_content({})).x;
    const float end = std::min(180 - slots.back()->x, start);
    const float target = std::clamp(now - beside_middle, end, start);
    const double ms = 100 + 9 * std::abs(target - now);
    view->scroll_to({target, 0}, ms);
    return {slot.to_content({target - now, 0}), ms};
}

potions_rack::arrival potions_rack::scroll_to(const stock_slot& slot) {
    rack_.save_param("latest", slot.database_name);
    arrival there;
    for (const shelf& one : shelves_) {
        if (std::ranges::find(one.slots, &slot) == one.slots.end()) show_stock(one);
        else there = one.scroll_to(slot, rack_), there.on_upper_shelf = &one == &shelves_.front();
    }
    return there;
}

// The potion that the player got last is what he looks for, and after it any that he has.
void potions_rack::show_stock(const shelf& one) const {
    const auto* stocked = one.stocked(rack_.saved_param("latest", std::string()));
    if (stocked) one.scroll_to(*stocked, rack_);
    else one.view->scroll_to({start, 0}, 800);
}

// What was made or bought since the last visit: a potion just made alone, all bought ones at once.
void potions_rack::show_news() {
    std::vector<std::string> pictures;
    for (auto variable : {"finish_potion", "potions_bought"}) {
        const engine::json news = engine::scenes::variable(variable);
        if (news.is_string() && news != "") pictures = {news.get<std::string>()};
        if (news.is_array()) pictures = news.get<std::vector<std::string>>();
        if (pictures.empty()) continue;
        engine::scenes::set_variable(variable, news.is_string() ? engine::json("") : engine::json::array());
        break;
    }
    std::vector<stock_slot*> fresh;
    for (const std::string& picture : pictures)
        if (const potion_def* potion = def_potions::find(picture))
            if (stock_slot* place = slot(potion->id)) fresh.push_back(place), place->shine();
    if (!fresh.empty()) rack_.save_param("latest", fresh.front()->database_name);
    for (const shelf& one : shelves_) {
        const auto first = std::ranges::find_first_of(one.slots, fresh);
        if (first == one.slots.end()) show_stock(one);
        else one.scroll_to(**first, rack_);
    }
}

void add_potions_functions(room_item& rack) { rack.own<potions_rack>(rack); }

}  // namespace chemistryroom
