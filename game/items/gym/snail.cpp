#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/sprite.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/move_aside.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

namespace {

// Crawls about on its own, turns where it can't go on, and hides in its shell where it doesn't feel the ground.
class snail : public engine::mortal {
public:
    explicit snail(room_item& item) : item_(item), body_(item.part<engine::sprite>("snail")) {
        item.not_insertable = true;
        item.post_create_next_frame = [this] {
            engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { live(); });
        };
    }

private:
    void live() {
        const bool lifted{item_.is_focus}, on_ground = !lifted && item_.parent_idx.empty();
        item_.not_insertable = !lifted;    // it doesn't crawl into things, but it can be put there
        const char* sequence = on_ground ? "open" : "closed";
        if (body_.sequence() != sequence) body_.set_sequence(sequence);
        body_.play();
        if (on_ground && !item_.dropping) crawl();
    }

    void crawl() {
        if (!item_.reorder_y) item_.reorder_y = item_.y;  // what it was put before it stays before
        item_.x_scale = std::copysign(item_.x_scale, float(x_direction_));
        item_.x += float(x_direction_) * 0.02f;
        item_.y += float(y_direction_) * 0.001f;
        const bool too_far = item_.y < 50 || item_.y > 150;
        if (--change_y_in_ < 0 || too_far) {
            y_direction_ = too_far ? (item_.y < 50 ? 1 : -1) : -y_direction_;
            change_y_in_ = engine::random_int(5000, 10000);
        }
        if (last_checked_x_ && std::abs(item_.x - *last_checked_x_) <= 1) return;
        if (!would_stay(item_, {10 * float(x_direction_), 0})) x_direction_ = -x_direction_;
        last_checked_x_ = item_.x;
        remember_place();
    }

    // Goes into the file with the next change of the room; crawling alone isn't worth a write.
    void remember_place() {
        item_.p_x = item_.x, item_.p_y = item_.y;
        auto& entries = item_.room_ref->state.items();
        const auto entry = entries.find(item_.idx);
        if (entry != entries.end() && entry->contains("position"))
            (*entry)["position"].update(
                {{"x", item_.x}, {"y", item_.y}, {"xScale", x_direction_}, {"depth", *item_.reorder_y}});
    }

    room_item& item_;
    engine::sprite& body_;
    int x_direction_ = utils::random_sign(), y_direction_ = utils::random_sign();
    int change_y_in_ = 0;                  // steps
    std::optional<float> last_checked_x_;
};

}  // namespace

void add_snail_functions(room_item& item) { item.own<snail>(item); }

}  // namespace gym
