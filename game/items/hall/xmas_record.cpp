#include "game/items/hall/xmas_record.hpp"

#include "engine/clock.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr int gifts = 9;

// Any gift but the last one.
int next_gift(std::int64_t last) {
    if (last < 1 || last > gifts) return engine::random_int(1, gifts);
    const int drawn = engine::random_int(1, gifts - 1);
    return drawn < last ? drawn : drawn + 1;
}

}  // namespace

xmas_record::xmas_record(room_item& tree) : tree_(tree), saved_(tree.room_ref->get_state(tree.idx)) {
    if (!saved_.is_object()) saved_ = engine::json::object();
}

// A file may hold anything.
std::int64_t xmas_record::number(std::string_view key) const {
    auto found = saved_.find(key);
    return found != saved_.end() && found->is_number_integer() ? found->get<std::int64_t>() : 0;
}

int xmas_record::hung_on(int spot) const { return int(number(std::to_string(spot))); }

void xmas_record::hang(int spot, int decoration) {
    if (decoration) saved_[std::to_string(spot)] = decoration;
    else saved_.erase(std::to_string(spot));
    keep();
}

bool xmas_record::lights() const { return saved_.value("lights", engine::json()) == true; }

void xmas_record::set_lights(bool on) {
    saved_["lights"] = on;
    keep();
}

int xmas_record::gift() {
    if (number("next_gift_time") > engine::clock::calendar()) return 0;
    if (const auto waiting = number("curr_gift_id"); waiting >= 1 && waiting <= gifts) return int(waiting);
    const int gift = next_gift(number("last_gift_id"));
    saved_["curr_gift_id"] = gift;
    keep();
    return gift;
}

void xmas_record::gift_opened() {
    saved_["next_gift_time"] = engine::clock::calendar() + engine::random_int(2, 4) * 60;
    saved_["last_gift_id"] = number("curr_gift_id");
    saved_.erase("curr_gift_id");
    keep();
}

void xmas_record::keep() { tree_.room_ref->set_state(tree_.idx, saved_, true); }
