/*
 * Keeps the loaded scenes by name and moves them on and off the screen. go_to and show_overlay
 * load a scene, announce it with the `will` phase, let `pass` move its view and finish with the
 * `did` phase once it has arrived. Scenes and overlays have a passage each, and a new change first
 * makes the running one finish, so phases don't get mixed up. Hooks may change scenes themselves,
 * so most steps look a scene up by name again instead of keeping a pointer.
 */
#include "engine/scenes.hpp"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/display/picture.hpp"
#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "engine/transitions.hpp"

namespace engine::scenes {

namespace {
// Where a view comes from and goes to, in heights of the screen, and its alpha there.
struct effect_row {
    std::string_view name;
    float enter_y, leave_y, alpha;
};
// On a screen 320 high slideUp enters from y 320 and leaves towards -320, while crossFade stays in
// place and changes only its alpha.
constexpr effect_row effects[] = {
    {"none", 0, 0, 1}, {"crossFade", 0, 0, 0}, {"fromTop", -1, -1, 1}, {"slideUp", 1, -1, 1}};

// A scene on its way in or out; what follows is done once, when it has arrived or is made to hurry.
struct passage {
    transition moving;
    std::function<void()> then;

    // The order matters. `then` is taken out first, because cancelling may call back into finish,
    // which must find nothing left to do. It is called last, from a local, because it may start
    // the next passage in this same object.
    void finish() {
        auto next = std::exchange(then, {});
        moving.cancel();
        if (next) next();
    }
};

struct {
    std::map<std::string, std::function<std::unique_ptr<scene>()>, std::less<>> makers;
    std::map<std::string, std::unique_ptr<scene>, std::less<>> loaded;
    std::string current, previous, overlay;
    ref<group> layer;
    ref<display_object> wall;  // takes the touches that a modal overlay keeps from the scene
    passage scene_passage, overlay_passage;
    json variables = json::object();
} all;

void tell(std::string_view name, std::string_view phase) {
    events::dispatch({"scene", {{"scene", name}, {"phase", phase}}});
}

// Made on first use, and again if the old one is gone.
group& layer() {
    if (!all.layer) {
        all.layer = create<group>();
        all.layer->name = "scenes";
        all.layer->to_back();
    }
    return *all.layer;
}

// The view can be seen from `will` on but takes touches only from `did`, so nothing can be pressed
// while it moves. A name that isn't loaded is passed over.
void show(std::string_view name, scene_phase phase) {
    scene* shown = find(name);
    if (!shown) return;
    if (phase == scene_phase::will && shown->view) shown->view->visible = true, shown->view->touchable = false;
    if (phase == scene_phase::did && shown->view) shown->view->touchable = true;
    tell(name, phase == scene_phase::will ? "will_show" : "did_show");
    guarded("scene show", [&] { shown->show(phase); });
}

// The view stays visible until `did`, so the old scene is still there behind the one that comes
// in. Unlike `show`, this sends no event.
void hide(std::string_view name, scene_phase phase) {
    scene* hidden = find(name);
    if (!hidden) return;
    if (phase == scene_phase::did && hidden->view) hidden->view->visible = false;
    guarded("scene hide", [&] { hidden->hide(phase); });
}

// Moves a view in or out, then goes on; at once without a view, an effect or a time.
void pass(passage& with, std::string_view name, bool in, std::string_view effect, double ms,
          std::function<void()> then) {
    // Stored before anything else, since the early return below relies on finish to run it. An
    // unknown effect is treated like "none".
    with.then = std::move(then);
    const auto row = std::ranges::find(effects, effect, &effect_row::name);
    scene* moved = find(name);
    if (!moved || !moved->view || ms <= 0 || row == std::end(effects) || row->name == "none") return with.finish();
    group& view = *moved->view;
    const float height = screen::visible_area().height(), away = height * (in ? row->enter_y : row->leave_y);
    // Puts the view at its starting point before the transition reads where it is.
    if (in) view.y = away, view.alpha = row->alpha;
    // Capturing the passage by reference works because both passages are members of `all` and live
    // as long as the program.
    with.moving = start_transition(view, {.y = in ? 0 : away,
                                          .alpha = in ? 1 : row->alpha,
                                          .time = ms,
                                          .shape = easings::out_quad,
                                          .on_complete = [&with] { with.finish(); },
                                          .on_cancel = [&with] { with.finish(); }});
}

// A passage that was made to hurry leaves its view halfway, so the end position is set here and
// not left to the transition.
void settle(std::string_view name) {
    if (scene* shown = find(name); shown && shown->view) shown->view->y = 0, shown->view->alpha = 1;
}
}  // namespace

void define(std::string_view name, std::function<std::unique_ptr<scene>()> make) {
    all.makers.insert_or_assign(std::string(name), std::move(make));
}

bool defined(std::string_view name) { return all.makers.contains(name); }

scene* find(std::string_view name) {
    const auto found = all.loaded.find(name);
    return found == all.loaded.end() ? nullptr : found->second.get();
}

// A scene that is already loaded is answered as it is, and `params` are ignored.
scene* load(std::string_view name, const json& params) {
    if (scene* present = find(name)) return present;
    const auto maker = all.makers.find(name);
    if (maker == all.makers.end()) return report_error("no such scene: " + std::string(name)), nullptr;
    // Goes out before the scene is made, so whoever hears it can't find the scene yet.
    tell(name, "load");

    std::unique_ptr<scene> made;
    if (!guarded("scene load", [&] { made = maker->second(); })) return nullptr;
    scene& loading = *made;
    loading.name = name;
    loading.view = layer().add<group>();
    loading.view->name = name;
    loading.view->visible = false;
    // Registered before `create` runs, so that the scene can be found from there and a failed one
    // goes the normal way through `remove`, `destroy` included. The answer is looked up again
    // because the scene may be gone by then.
    all.loaded.emplace(name, std::move(made));
    if (!guarded("scene create", [&] { loading.create(params); })) remove(name);
    return find(name);
}

// Going to an unloaded scene sends "load", "goto", "will_show" and "did_show" in that order. Going
// to the current one answers true and does nothing more, so an overlay stays up. Loading comes
// before the overlay is hidden, so a scene that can't be loaded doesn't cost the player the
// overlay. The scene that was left stays loaded.
bool go_to(std::string_view name, std::string_view effect, double ms, const json& params) {
    all.scene_passage.finish();
    if (name == all.current) return true;
    if (!load(name, params)) return false;
    if (!all.overlay.empty()) hide_overlay("none", 0);
    tell(name, "goto");

    // Copies, because the passage may end long after the caller's `name` is gone.
    const std::string from = std::exchange(all.current, name), to = all.current;
    all.previous = from;
    hide(from, scene_phase::will);
    show(to, scene_phase::will);
    if (scene* entering = find(to); entering && entering->view) entering->view->to_front();
    pass(all.scene_passage, to, true, effect, ms, [from, to] {
        settle(to);
        hide(from, scene_phase::did);
        show(to, scene_phase::did);
    });
    return true;
}

void remove(std::string_view given) {
    const std::string name(given);  // may be the scene's own
    if (!find(name)) return;
    // hide_overlay comes back here with `overlay` cleared and then does the actual removal.
    if (name == all.overlay) return hide_overlay("none", 0);
    all.scene_passage.finish();
    if (name == all.current) {
        // Cleared before the hooks run, so a hook that removes the scene again doesn't hide it a
        // second time.
        all.current.clear();
        hide(name, scene_phase::will);
        hide(name, scene_phase::did);
    }
    const auto found = all.loaded.find(name);
    if (found == all.loaded.end()) return;  // it removed itself when it was hidden
    // Taken out of the map before `destroy`, so that find no longer answers it and a remove from
    // inside the hook does nothing. The object itself lives on until its view has left.
    auto removed = std::move(found->second);
    all.loaded.erase(found);
    tell(name, "destroy");
    guarded("scene destroy", [&] { removed->destroy(); });
    if (removed->view) removed->view->remove();
    bury(std::move(removed));
}

// Takes the first scene again on each round, as removing one may remove others with it.
void remove_all() {
    all.scene_passage.finish();
    hide_overlay("none", 0);              // what hears of it still has its scene
    while (!all.loaded.empty()) remove(std::string(all.loaded.begin()->first));
    all.previous.clear();
    all.variables = json::object();
}

std::string current() { return all.current; }
// May name a scene that has been removed since, as `remove` doesn't touch it.
std::string previous() { return all.previous; }
std::string overlay() { return all.overlay; }

// The old overlay goes at once, before the new one is loaded. Showing the one that is already up
// therefore destroys it and builds it anew.
void show_overlay(std::string_view name, overlay_options options) {
    if (!all.overlay.empty()) hide_overlay("none", 0);
    scene* over = load(name, options.params);
    if (!over) return;
    all.overlay = name;
    if (options.modal) {
        // Added on top of the scene, and then the overlay's view is brought in front of it, so
        // touches beside the overlay end at the wall. It isn't drawn, but is still asked for
        // touches because of `hit_testable`.
        all.wall = layer().add<rectangle>(4 * content_width, 4 * content_height);
        all.wall->x = content_width / 2, all.wall->y = content_height / 2;
        all.wall->visible = false, all.wall->hit_testable = true;
        all.wall->touch = [](const touch_event&) { return true; };
    }
    if (over->view) over->view->to_front();
    show(name, scene_phase::will);
    pass(all.overlay_passage, name, true, options.effect, options.time, [name = std::string(name)] {
        settle(name);
        show(name, scene_phase::did);
    });
}

void hide_overlay(std::string_view effect, double ms) {
    // An overlay still coming in arrives first and gets its `did`; one already going out is
    // finished and removed here, and the next line returns.
    all.overlay_passage.finish();
    if (all.overlay.empty()) return;
    const std::string name = all.overlay;
    hide(name, scene_phase::will);
    if (scene* leaving = find(name); leaving && leaving->view) leaving->view->touchable = false;
    pass(all.overlay_passage, name, false, effect, ms, [name] {
        // Has to be empty before `remove` is called, which would otherwise send the overlay back
        // here.
        all.overlay.clear();
        if (all.wall) all.wall->remove();
        hide(name, scene_phase::did);
        remove(name);
    });
}

// Since null erases, no variable ever holds null at its top level, and null from `variable` means
// that it isn't set.
void set_variable(std::string_view name, json value) {
    if (value.is_null()) all.variables.erase(std::string(name));
    else all.variables[std::string(name)] = std::move(value);
}

json variable(std::string_view name) {
    const auto found = all.variables.find(std::string(name));
    return found == all.variables.end() ? json() : *found;
}

const json& variables() { return all.variables; }

}  // namespace engine::scenes
