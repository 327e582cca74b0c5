/*
 * Keeps track of what a pet holds and gives it back to the room. take() hides the thing and may
 * dress the skeleton in a skin that shows it; watch() remembers where its picture lies, so that
 * let_go() can start the real thing from there. free_place() shifts that start sideways when other
 * things on the floor would be covered. References in held_ can become null, so they are tested
 * before use.
 */
#include "game/minis/mini_paws.hpp"

#include <algorithm>
#include <cmath>

#include "game/minis/mini.hpp"
#include "game/rooms/move_aside.hpp"
#include "game/rooms/put_down.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

namespace {

constexpr float basket_side = 60, floor_below = 30, row = 20;  // points: from the pet's feet, and around that floor

// How far aside a thing must be let go to hide as little as possible of what lies before the basket.
float free_place(room_item& thing, const grasp& from) {
    thing.visible = true;                  // or it would have no width
    const float width = thing.bounds_without_shadow().width();
    float middle = from.hand.x;
    if (from.picture.size() == 4) middle = (from.picture[1].x + from.picture[2].x) / 2;
    auto hidden = [&](float aside) {       // what share of the one that it covers most
        float most = 0;
        for (room_item* other : thing.room_ref->moveable_objects.all()) {
            if (other == &thing || !other->visible || other->in_container || !other->parent()) continue;
            const engine::point rests =
                other->parent()->to_content({other->p_x.value_or(other->x), other->p_y.value_or(other->y)});
            // Only things that rest 10 to 50 points below `from.lowest` count as lying on that
            // floor.
            if (std::abs(rests.y - from.lowest - floor_below) > row) continue;
            const float its_width = std::max(1.0f, other->bounds_without_shadow().width());
            // The overlap as a share of the other's width: widths 40 and 20 with middles 10 apart
            // give (30 - 10) / 20 = 1. Moved 20 away they are 30 apart, which gives 0.
            const float both = (width + its_width) / 2 - std::abs(rests.x - middle - aside);
            most = std::max(most, both / its_width);
        }
        return most;
    };
    float best = 0, least = hidden(0);
    // Tries 4, 8 and so on up to 60 points, to both sides; only a smaller share replaces the best,
    // so the shortest way wins, and the positive side on a tie.
    for (float step = 4; step <= basket_side && least > 0; step += 4)
        for (float aside : {step, -step})
            if (const float now = hidden(aside); now < least) best = aside, least = now;
    return best;
}

}  // namespace

void mini_paws::take(room_item& item, const std::string& skin) {
    if (end_fall(item)) move_aside({&item}, {});
    held_.push_back({item, skin});
    if (!skin.empty()) mini_.skeleton->set_skin(skin, true);
    item.visible = false;
    mini_.playing_with_toy = true;
}

bool mini_paws::hold(std::string_view name) const {
    return std::ranges::any_of(held_, [name](const held_item& held) { return held.item && held.item->idx == name; });
}

room_item* mini_paws::latest() const { return held_.empty() ? nullptr : held_.back().item.get(); }

void mini_paws::put_down() {
    if (mini_.needed_medical == "cold_pad") return;
    mini_.playing_with_toy = false;
    // The list is emptied first, so whatever let_go() sets off finds nothing held and can't change
    // it under the loop.
    for (const held_item& held : std::exchange(held_, {})) let_go(held);
}

void mini_paws::empty() {
    if (held_.empty()) return;
    // The hook has to move the need on from "cold_pad", as put_down() refuses while that is set.
    if (mini_.needed_medical == "cold_pad") lost_thermometer();
    put_down();
    mini_.set_animation(mini_.mood());
}

void mini_paws::let_go(const held_item& held) {
    if (!held.skin.empty()) mini_.skeleton->remove_skin(held.skin);
    grasp from{.hand = mini_.place_of("L_arm_extra"), .lowest = mini_.to_content({0, 5}).y};
    // The corners are used up by the first thing let go; later ones start from the hand alone.
    for (engine::point corner : std::exchange(corners_, {}))
        from.picture.push_back(mini_.skeleton->group->to_content(corner));
    if (!held.item) return;
    const float aside = free_place(*held.item, from);
    from.hand.x += aside;
    for (engine::point& corner : from.picture) corner.x += aside;
    ::put_down(*held.item, from);
    // Tested again, since the thing may not outlast being put down.
    if (held.item) held.item->room_ref->wrapper_ref.decoration.put_away_new(*held.item);
}

// Clips take the picture out of its paws before they tell that the thing is let go.
void mini_paws::watch() {
    if (held_.empty()) return;
    const auto& skeleton = *mini_.skeleton;
    for (auto name : {"toy1", "bottle", "bubbles", "toy2"}) {
        const int slot = skeleton.data->findSlot(name);
        const auto* shown = slot < 0 ? nullptr : skeleton.slots[std::size_t(slot)].attachment.get();
        // The first slot that draws something wins. While none does, corners_ keeps its last
        // values, which let_go() needs.
        if (!shown || !shown->drawn()) continue;
        corners_.clear();
        skeleton.place_vertices(slot, *shown, [this](auto, skeletal::vec2 at) { corners_.push_back({at.x, at.y}); });
        return;
    }
}
