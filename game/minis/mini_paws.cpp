#include "game/minis/mini_paws.hpp"

#include <algorithm>

#include "game/minis/mini.hpp"
#include "game/rooms/put_down.hpp"

void mini_paws::take(room_item& item, const std::string& skin) {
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
    float beside = 0;
    for (const held_item& held : std::exchange(held_, {})) let_go(held, std::exchange(beside, beside + 20));
}

void mini_paws::empty() {
    if (held_.empty()) return;
    if (mini_.needed_medical == "cold_pad") lost_thermometer();
    put_down();
    mini_.set_animation(mini_.needed_medical == "thermometer" ? "sick_hot_idle" : mini_.mood());
}

void mini_paws::let_go(const held_item& held, float beside) {
    if (!held.skin.empty()) mini_.skeleton->remove_skin(held.skin);
    grip from{.hand = mini_.place_of("L_arm_extra"), .lowest = mini_.to_content({0, 5}).y};
    from.hand.x += beside;
    for (engine::point corner : std::exchange(corners_, {}))
        from.picture.push_back(mini_.skeleton->group->to_content(corner));
    if (held.item) ::put_down(*held.item, from);
}

// Clips take the picture out of its paws before they tell that the thing is let go.
void mini_paws::watch() {
    if (held_.empty()) return;
    const auto& skeleton = *mini_.skeleton;
    for (auto name : {"toy1", "bottle", "bubbles", "toy2"}) {
        const int slot = skeleton.data->findSlot(name);
        const auto* shown = skeleton.slots[std::size_t(slot)].attachment.get();
        if (!shown || !shown->drawn()) continue;
        corners_.clear();
        skeleton.place_vertices(slot, *shown, [this](auto, skeletal::vec2 at) { corners_.push_back({at.x, at.y}); });
        return;
    }
}
