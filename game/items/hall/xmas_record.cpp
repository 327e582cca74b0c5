/*
 * Reads and writes the tree's saved parameters: spot numbers as keys for what hangs there, the
 * lights, and three values for the gifts. gift() draws a gift once the wait is over and saves it,
 * so later calls return the same one; gift_opened() records it as the last one and sets the next
 * wait.
 */
#include "game/items/hall/xmas_record.hpp"

#include "engine/clock.hpp"
#include "game/frame/waits.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

namespace {

constexpr int gifts = 9;

// Any gift but the last one.
int next_gift(std::int64_t last) {
    if (last < 1 || last > gifts) return engine::random_int(1, gifts);
    const int drawn = engine::random_int(1, gifts - 1);
    // Drawn from 8 numbers and moved past the last gift: after 5, 4 stays 4, 5 becomes 6 and 8
    // becomes 9.
    return drawn < last ? drawn : drawn + 1;
}

}  // namespace

xmas_record::xmas_record(room_item& tree) : tree_(tree) {
    const engine::json entry = tree.room_ref->get_state(tree.idx);
    if (entry.is_object() && !entry.contains("params")) tree.save_params = entry;  // earlier files held only this
}

std::int64_t xmas_record::number(std::string_view key) const { return tree_.saved_param<std::int64_t>(key, 0); }

int xmas_record::hung_on(int spot) const { return int(number(std::to_string(spot))); }

void xmas_record::hang(int spot, int decoration) {
    tree_.save_param(std::to_string(spot), decoration ? engine::json(decoration) : engine::json());
}

bool xmas_record::lights() const { return tree_.saved_param("lights", false); }

void xmas_record::set_lights(bool on) { tree_.save_param("lights", on); }

bool xmas_record::has_gift() const { return number("curr_gift_id") != 0; }

int xmas_record::gift() {
    // 4 * 60 is also the longest wait gift_opened() can set, so the two have to change together.
    if (!waits::is_over(number("next_gift_time"), 4 * 60)) return 0;
    if (const auto waiting = number("curr_gift_id"); waiting >= 1 && waiting <= gifts) return int(waiting);
    const int gift = next_gift(number("last_gift_id"));
    tree_.save_param("curr_gift_id", gift);
    return gift;
}

void xmas_record::gift_opened() {
    tree_.save_param("next_gift_time", engine::clock::calendar() + engine::random_int(2, 4) * 60);
    // Has to come before curr_gift_id is cleared.
    tree_.save_param("last_gift_id", number("curr_gift_id"));
    tree_.save_param("curr_gift_id", nullptr);
}

}  // namespace hall
