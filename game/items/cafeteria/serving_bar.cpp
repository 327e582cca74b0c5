#include "engine/clock.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/cafeteria/bar_piece.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/food.hpp"
#include "game/items/common/bin.hpp"
#include "game/items/common/hand_out.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

using engine::point;

namespace {

constexpr point dish_size{44, 20};         // put back anywhere on it, a piece is back where it lay

// A kind of food on the bar, as its table says: `places` from the top of a pile to its foot, or beside each other.
struct dish {
    std::string id;
    std::vector<point> places;
    bool piled;                            // only the upper piece can be taken, only the lowest casts a shadow
    double first_waits;                    // ms until its last piece falls in when the room begins
    engine::group& heap;                   // of its own, so that what falls in later doesn't lie over other dishes
    std::vector<engine::ref<bar_piece>> pieces;

    dish(const engine::json& record, engine::group& heap)
        : id(record.at("id")), piled(!record.value("side_by_side", false)), first_waits(record.value("first_waits", 0)),
          heap(heap), pieces(record.at("places").size()) {
        for (const auto& place : record["places"]) places.push_back({place.at(0), place.at(1)});
    }
    int shown() const {
        return int(std::ranges::count_if(pieces, [](const auto& piece) { return piece && piece->visible; }));
    }
    bool any_falls() const {
        return std::ranges::any_of(pieces, [](const auto& piece) { return piece && piece->is_falling(); });
    }
    bar_piece* top() const {
        auto found = std::ranges::find_if(pieces, [](const auto& piece) { return piece && piece->is_idle(); });
        return found == pieces.end() ? nullptr : found->get();
    }
};

// Food without end: what is taken becomes a thing of the room, and as long as the room isn't full of it another piece
// falls in. What is put back at once is as if it had never been taken.
class serving_bar : public engine::mortal {
public:
    explicit serving_bar(room_item& bar);

private:
    void fill(bool at_first);
    void put(dish& food, std::size_t place);
    void take(const item_event& event);
    void released();
    bool is_wanted_below(room_item& item, point foot) const;
    insert_answer put_back(room_item& item, const insert_request& request);

    room_item& bar_;
    std::vector<dish> dishes_;
    engine::ref<room_item> carried_;       // taken from here, and still in the same drag
    engine::ref<bar_piece> missing_;       // where it lay; hidden
    bool flies_back_ = false;
};

serving_bar::serving_bar(room_item& bar) : bar_(bar) {
    for (const engine::json& record : bar.properties.value("foods", engine::json::array()))
        dishes_.emplace_back(record, bar.add<engine::group>());
    bar.dont_allow_room_scroll = true;     // however quickly food is pulled off it
    bar.post_create_next_frame = [this] {
        fill(true);
        engine::events::listen(*this, "check_food", [this](const engine::event&) { fill(false); });
    };
    bar.on_touch = [this](const item_event& event) { if (event.moved()) take(event); };
    bar.insert_item = [this](room_item& item, const insert_request& request) { return put_back(item, request); };
}

// At first most of it simply lies there; only the last piece of a dish falls in, as all do later.
void serving_bar::fill(bool at_first) {
    constexpr double next_piece = 150, next_dish = 105;  // ms
    if (carried_) return;
    int fallen = 0;
    for (dish& food : dishes_) {
        std::vector<std::size_t> order(food.places.size());
        std::iota(order.rbegin(), order.rend(), 0);
        if (!food.piled) std::ranges::shuffle(order, engine::random_source());
        int falling = 0;
        for (std::size_t place : order) {
            if (food.pieces[place]) continue;
            if (!can_spawn_new(bar_, food.id, food.shown())) break;
            put(food, place);
            if (at_first && (place != order.back() || order.size() == 1)) continue;
            food.pieces[place]->fall_in((at_first ? food.first_waits : 0) + next_piece * falling + next_dish * fallen);
            ++falling;
        }
        fallen += falling;
    }
}

void serving_bar::put(dish& food, std::size_t place) {
    const bool lowest = place + 1 == food.places.size();
    auto& piece = food.heap.add<bar_piece>(food.id, food.places[place], !food.piled || lowest);
    bar_.listen_on(piece);
    food.pieces[place] = piece;
}

void serving_bar::take(const item_event& event) {
    auto* touched = dynamic_cast<bar_piece*>(event.part);
    auto food = std::ranges::find_if(dishes_, [&](const dish& d) { return touched && d.id == touched->name; });
    if (food == dishes_.end() || flies_back_ || carried_ || food->any_falls()) return;
    bar_piece* taken = food->piled ? food->top() : touched;
    if (!taken || !taken->is_idle()) return;

    item_placement placement;
    placement.name = bar_.room_ref->get_unique_idx(food->id);
    placement.id = food->id;
    taken->visible = false;
    missing_ = taken;
    room_item* item = hand_out(bar_, placement, taken->to_content({}), event);
    if (!item) return;
    carried_ = item;
    // By the next step it has been eaten, dropped, or put back.
    item->super_on_touch = engine::while_alive(bar_, *item, [this](const item_event& touch) {
        if (touch.ended()) bar_.create_timer("released", 0, [this] { released(); });
    });
}

void serving_bar::released() {
    if (carried_) carried_->super_on_touch.clear();
    carried_ = nullptr;
    if (flies_back_) return;
    if (missing_) missing_->remove();
    fill(false);
}

// Bread on the counter, or a plate.
bool serving_bar::is_wanted_below(room_item& item, point foot) const {
    return std::ranges::any_of(bar_.room_ref->moveable_objects.all(), [&](room_item* taker) {
        if (taker == &item || !taker->insert_item.present() || !taker->control_data.snap_bounds) return false;
        const engine::box under = taker->measure(*taker->control_data.snap_bounds).box;
        return foot.x >= under.x_min && foot.x <= under.x_max && foot.y <= under.y_max &&
               taker->insert_item(item, insert_request{.check_only = true});
    });
}

insert_answer serving_bar::put_back(room_item& item, const insert_request& request) {
    const point at = item.to_content({}), foot{at.x + request.beside.x, at.y + request.beside.y};
    if (carried_ != &item || item.is_in_hand || !missing_ || is_wanted_below(item, foot)) {
        utils::print_debug("CAFETERIA FUNCTIONS", "not taken from here just now, or for a sandwich", item.idx);
        return {};
    }
    const point place{missing_->x, missing_->y}, now = bar_.to_local(foot);
    const point on_dish{std::clamp(now.x, place.x - dish_size.x / 2, place.x + dish_size.x / 2),
                        std::clamp(now.y, place.y - dish_size.y / 2, place.y + dish_size.y / 2)};
    const insert_answer answer{insert_answer::inserted, bar_.to_content(on_dish)};
    if (request.check_only) return answer;
    flies_back_ = true;
    take_for_good(bar_, item, bar_);
    item.create_transition("drop", item, {.x = place.x, .y = place.y, .time = 200, .shape = engine::easings::out_sine,
                                          .on_complete = [this, &item] {
                                              flies_back_ = false;
                                              if (missing_) missing_->visible = true;
                                              bar_.destroy_item(item.idx);
                                          }});
    return answer;
}

}  // namespace

void add_serving_bar_functions(room_item& bar) { bar.own<serving_bar>(bar); }

}  // namespace cafeteria
