/*
 * Keeps the list of steps the player can be pointed to and a timer that suggests one after 4
 * seconds without progress. Devices attach their items and open or close steps as the work goes
 * on. When the timer fires, the first open step with an item bounces and a hand shows its
 * movement, then the wait starts again. Holding an item pauses the wait.
 */
#include "game/minigames/potion_making/hints.hpp"

#include <algorithm>

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/ui/ui_effects.hpp"

namespace potion_making {

namespace {
constexpr auto timer = "hint_next_thing";
}

hints::hints(game_object& table) : table_(table) {
    // The order in the JSON is the order of preference, since next() takes the first slot that
    // fits.
    for (const auto& each : potion_making::table("hint_slots"))
        slots_.push_back({each, each.at("item"), each.value("can_hint", false)});
    next();
}

// The result isn't checked, so a step must be listed in "hint_slots".
hints::slot& hints::find(std::string_view step) { return *std::ranges::find(slots_, step, &slot::step); }

void hints::show_by(std::string_view step, engine::display_object& item) { find(step).item = item; }

void hints::open(std::string_view step) {
    slot& opened = find(step);
    opened.can_hint = true;
    opened.bounce();
}

void hints::close(std::string_view step) { find(step).can_hint = false; }

void hints::next() {
    table_.create_timer(timer, 4000, [this] {
        sounds::play_sound("game_suggestion");
        const auto first = std::ranges::find_if(slots_, [](const slot& each) { return each.can_hint && each.item; });
        if (first != slots_.end()) first->bounce(), show_way(*first->item, first->def);
        next();
    });
    // A new timer would run even while something is held, so the paused state is applied to it
    // again.
    pause(is_paused_);
}

void hints::show_tap(const engine::display_object& on) { show_way(on, {{"way", {{0, 0}, {0, 0}}}, {"time", 200}}); }

void hints::show_way(const engine::display_object& of, const engine::json& def) {
    const auto middle = table_.to_local(of.content_bounds().centre());
    std::vector<engine::point> way;
    for (const auto& each : def.value("way", engine::json{{0, 0}}))
        way.push_back({middle.x + each.at(0).get<float>(), middle.y + each.at(1).get<float>()});
    if (const auto to = def.find("to"); to != def.end()) {
        const auto at = table_.to_local(of.to_content({})), there = place("drop_points", to->get<std::string>());
        // Aims the item's origin, not its middle, at the drop point. With middle (50, 40), origin
        // (50, 60) and drop point (100, 0), the hand ends at (100, -20).
        way.push_back({middle.x + there.x - at.x, middle.y + there.y - at.y});
    }
    if (!table_.item("hand")) table_.add_item<hint_hand>("hand", table_.add_layer("hint_layer"));
    table_.item<hint_hand>("hand")->show(way, def.value("time", 1400.));
}

bool hints::is_held(const engine::touch_event& e) {
    const bool held = engine::is_held(e);
    // Touching down pauses the wait and lifting resumes it; moves leave it as it is.
    if (held && e.phase != engine::touch_phase::moved) pause(!is_lifted(e));
    return held;
}

void hints::let_go() {
    // Without the focus, the item may not hear of the finger lifting, so the wait is resumed here.
    engine::touch::set_focus(nullptr);
    pause(false);
}

void hints::pause(bool flag) {
    is_paused_ = flag;
    if (auto* hand = table_.item<hint_hand>("hand"); hand && flag) hand->hide();
    auto& wait = table_.timers[timer];
    flag ? wait.pause() : wait.resume();
}

void hints::end() { table_.cancel_timer(timer); }

void hints::bounce(engine::display_object& item, bool small) {
    // One scale for each of the five times, 290 ms together, ending at the normal size.
    std::vector<float> scales{1, 0.93f, 1.07f, 0.94f, 1};
    if (!small) scales = {1, 0.7f, 1.2f, 0.9f, 1};
    ui_effects::bounce(item, {.times = {70, 70, 70, 40, 40}, .scales = scales, .name = "transition"});
}

}  // namespace potion_making
