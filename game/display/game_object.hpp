// The base of every visible thing of the game: a group that owns its named children, timers, transitions and sound.
// `destroy` releases all of them in one call; whoever holds a `ref` to the object then reads it as empty.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "engine/sound.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"

namespace engine {
class snapshot;
struct image_sheet;
}  // namespace engine

struct image_def;

struct object_params {
    bool is_container = false;   // with both sizes: clips its children
    float width = 0, height = 0;
};

struct sound_params {
    int loops = 0;               // -1: without end
    std::optional<float> volume = {};
    std::function<void()> callback = {};
};

struct shadow_params {
    float outline_size = 0, shadow_size = 2, shadow_offset = 0;
    float ignore_holes = 1, find_holes_step = 1;
    float width_offset = 0, height_offset = 0;
    bool dont_make_snapshot = false, update_on_enterFrame = false;
};

class game_object : public engine::group {
public:
    explicit game_object(object_params params = {});
    ~game_object() override;

    std::string idx, id;
    std::map<std::string, engine::ref<engine::display_object>, std::less<>> items;
    std::map<std::string, engine::ref<engine::group>, std::less<>> groups, layers;
    std::map<std::string, engine::timer, std::less<>> timers;
    std::map<std::string, engine::transition, std::less<>> transitions;
    std::map<std::string, engine::ref<engine::snapshot>, std::less<>> shadow_snapshots;
    engine::timer timer;
    engine::transition transition;
    engine::play_id sound_channel;

    // Hooks of the owner.
    std::function<void()> on_destroy;     // the object is still whole
    std::function<void()> after_destroy;  // it is empty and out of the display
    std::function<void(bool paused)> on_pause;

    virtual void destroy();
    virtual void pause(bool flag);
    virtual void cancel_all();            // no timer or transition of it fires any more; it lives on
    bool is_paused() const { return is_paused_; }

    // Named children. `item` is null when there is none of that name or of another type.
    template <class T = engine::display_object>
    T* item(std::string_view name) const {
        auto found = items.find(name);
        return found == items.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }
    void destroy_item(std::string_view name);
    engine::group* add_layer(std::string_view name);
    engine::group* add_group(std::string_view name, std::string_view layer = {});

    // The one of that name that is running is cancelled first.
    void create_timer(std::string_view name, double delay_ms, std::function<void()> action, int iterations = 1);
    void create_transition(std::string_view name, engine::mortal& target, engine::transition_params params);
    void cancel_timer(std::string_view name = {});
    void cancel_transition(std::string_view name = {});

    void play_sound(std::string_view name, sound_params params = {});
    void fade_sound(double ms = 1000);
    void cancel_sound();

    void load_def(const std::vector<image_def>& list);
    engine::snapshot* add_shadow_shader(std::string_view name, std::string_view table_name, const shadow_params& params = {});

    const char* kind() const override { return "game_object"; }

private:
    bool is_paused_ = false;
};
