#include "game/rooms/side_by_side.hpp"

#include <algorithm>
#include <vector>

#include "game/rooms/hero_item.hpp"

namespace {

constexpr float face = 60;
constexpr double shuffle = 350;

void move_over(room_item& box, hero_item& hero, float x) {
    hero.p_x = x;
    hero.save();
    hero.create_transition("drop_x", hero,
                           {.x = x, .time = shuffle, .shape = engine::easings::out_sine,
                            .on_complete = while_alive(box, hero, [&box, &hero] {  // he may have left the water
                                hero.settle_into(box.animation_mode);
                                box.after_insert(hero, false);
                            })});
}

}  // namespace

void stand_side_by_side(room_item& box, hero_item& newest) {
    std::vector<hero_item*> row;
    for (const auto& [name, part] : box.items)
        if (auto* hero = dynamic_cast<hero_item*>(part.get()); hero && (hero == &newest || !hero->dropping))
            row.push_back(hero);
    if (row.size() < 2) return;
    const auto place = [](const hero_item* hero) { return hero->p_x.value_or(hero->x); };
    std::ranges::stable_sort(row, {}, place);

    const engine::box& sides = box.control_data.insert_bounds->inside().box;
    constexpr float half = room_for_a_hero / 2;
    const insert_place own = box.on_insert(newest, true, half, half, newest.to_content({}));
    const float left = sides.x_min + own.left_w.value_or(half), right = sides.x_max - own.right_w.value_or(half);
    const std::size_t last = row.size() - 1, stays = std::size_t(std::ranges::find(row, &newest) - row.begin());
    const float step = std::min(face, (right - left) / float(last));
    std::vector<float> x(row.size());
    std::ranges::transform(row, x.begin(), place);
    for (std::size_t i = stays + 1; i <= last; ++i) x[i] = std::max(x[i], x[i - 1] + step);
    for (std::size_t i = stays; i-- > 0;) x[i] = std::min(x[i], x[i + 1] - step);
    for (std::size_t i = 0; i <= last; ++i) {
        x[i] = std::min(std::max(x[i], left + step * float(i)), right - step * float(last - i));
        if (x[i] != place(row[i])) move_over(box, *row[i], x[i]);
    }
}
