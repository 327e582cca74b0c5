/*
 * Keeps two short histories for the error report, one of scene phases and one of focus changes.
 * record_histories has to be called once to start them: it notes the launch itself, then listens
 * to the engine's scene events and focus changes. Both kinds of entry go through add, which puts
 * the latest in front and drops the oldest.
 */
#include "game/frame/utils/histories.hpp"

#include "engine/clock.hpp"
#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "engine/touch.hpp"
#include "game/frame/services/display.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace utils {
namespace {

std::deque<scene_record> scenes;
std::deque<std::string> targets;
// The object that had the focus last. A removal comes with a null pointer, so without this there
// would be no name to write down.
engine::ref<engine::display_object> focused;

template <class Record>
void add(std::deque<Record>& history, Record latest, std::size_t longest) {
    history.push_front(std::move(latest));
    if (history.size() > longest) history.pop_back();
}

void record_scene(std::string name, std::string phase) {
    add(scenes, {std::move(name), std::move(phase), engine::clock::game_ms()}, 5);
}

// An object without a name is called by the nearest of its ancestors that has one.
std::string name_of(const engine::display_object& object) {
    const auto* named = &object;
    // Looks at five objects at most, the touched one included, and tries an object's own name
    // before the one the display service knows. If none has a name, the kind of the object must
    // do.
    for (int i = 0; i < 5 && named; ++i, named = named->parent()) {
        if (!named->name.empty()) return named->name;
        if (const auto name = services::display.name_of(*named); !name.empty()) return name;
    }
    return object.kind();
}

void record_focus(engine::display_object* now) {
    const auto* object = now ? now : focused.get();
    // The two labels are padded to the same width, so the times stand below each other. "?"
    // appears if no object is at hand.
    add(targets, (now ? "Set target    " : "Remove target ") + get_timestamp() + ' ' + (object ? name_of(*object) : "?"), 3);
    // Comes last, since the lines above still need the former object.
    focused = now;
}

}  // namespace

const std::deque<scene_record>& scene_stack() { return scenes; }
const std::deque<std::string>& target_stack() { return targets; }

void record_histories() {
    record_scene("main", "game_started");
    // Static, so that the object given to the event system outlives this call.
    static engine::mortal listener;
    engine::events::listen(listener, "scene", [](const engine::event& event) {
        record_scene(event.fields.value("scene", ""), event.fields.value("phase", ""));
    });
    engine::touch::set_focus_listener(record_focus);
}

}  // namespace utils
