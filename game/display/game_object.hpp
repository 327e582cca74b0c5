// The base of every visible thing of the game: a group that owns its named children, timers, transitions and sound.
// `destroy` releases all of them in one call; whoever holds a `ref` to the object then reads it as empty.
//
// A kind of object derives from it and builds its content in its constructor. What runs every frame keeps a `ref` to a
// child that it needs instead of asking for it by name.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/display_object.hpp"
#include "engine/sound.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"
#include "game/display/image_def.hpp"

namespace engine {
class snapshot;
}

struct object_params {
    bool is_container = false;   // with both sizes: clips its children
    float width = 0, height = 0;
};

struct sound_params {
    int loops = 0;               // further times; -1: without end
    std::optional<float> volume = {};  // in place of the sound's own
    std::function<void()> callback = {};
};

struct shadow_params {
    float outline_size = 0, shadow_size = 2, shadow_offset = 0;  // points
    float ignore_holes = 1, find_holes_step = 1;
    float width_offset = 0, height_offset = 0;                   // room around what the picture doesn't tell
    bool dont_make_snapshot = false;  // the picture has room enough around it for outline and shadow
    bool update_on_enterFrame = false;
};

// A pointer to a layer or group, null when there is none of that name. Who uses it without a look is told what is missing:
// drawings bring the layers of things along.
class found_group {
public:
    found_group(engine::group* group, const engine::group& in, std::string_view name);
    operator engine::group*() const { return group_; }
    operator engine::ref<engine::group>() const { return group_; }
    engine::group& operator*() const {
        if (!group_) report_missing();
        return *group_;
    }
    engine::group* operator->() const { return &**this; }

private:
    [[noreturn]] void report_missing() const;  // throws

    engine::group* group_;
    std::string missing_;                      // what to tell then; without a group only
};

class game_object : public engine::group {
public:
    template <class T>
    using named = std::map<std::string, T, std::less<>>;

    explicit game_object(object_params params = {});
    ~game_object() override;

    std::string idx, id;
    named<engine::ref<engine::display_object>> items;
    named<engine::ref<engine::group>> groups, layers;
    named<std::shared_ptr<const engine::image_sheet>> sprites;
    named<engine::timer> timers;
    named<engine::transition> transitions;
    named<engine::ref<engine::snapshot>> shadow_snapshots;
    engine::timer timer;
    engine::transition transition;
    engine::play_id sound_channel;       // the newest of its sounds, while that plays

    // Hooks of the owner.
    std::function<void()> on_destroy;    // the object is still whole
    std::function<void()> after_destroy; // it is empty and out of the display
    std::function<void(bool paused)> on_pause;

    virtual void destroy();
    virtual void pause(bool flag);       // its sound, timers, transitions, sprites and nested objects
    virtual void cancel_all();           // no timer or transition of it fires any more; it lives on
    bool is_paused() const { return is_paused_; }
    std::set<std::string, std::less<>> ignore_pause;  // items that play on

    // Named children. `item` is null when there is none of that name or of another type.
    template <class T = engine::display_object>
    T* item(std::string_view name) const {
        auto found = items.find(name);
        return found == items.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }
    // Makes a child of `parent`, a layer or group of this object; an item of that name is destroyed first.
    template <class T, class... A>
    T& add_item(std::string_view name, engine::group& parent, A&&... arguments) {
        destroy_item(name);
        T& made = parent.add<T>(std::forward<A>(arguments)...);
        items[std::string(name)] = made;
        return made;
    }
    void destroy_item(std::string_view name);

    // One that exists is answered again; a group then moves into `layer`, which is made when it is missing.
    engine::group& add_layer(std::string_view name);
    engine::group& add_group(std::string_view name, std::string_view layer = {});
    found_group layer(std::string_view name) const;  // of layers and groups

    // The one of that name that is running is cancelled first.
    void create_timer(std::string_view name, double delay_ms, std::function<void()> action, int iterations = 1);
    void create_transition(std::string_view name, engine::mortal& target, engine::transition_params params);
    void cancel_timer(std::string_view name = {});
    void cancel_transition(std::string_view name = {});

    // All that sound for it are paused, faded and cancelled together. `hold_sound` is for those that others start.
    engine::play_id play_sound(std::string_view name, sound_params params = {});
    virtual void hold_sound(engine::play_id started);
    void fade_sound(double ms = 1000);
    void cancel_sound();

    void load_def(const std::vector<image_def>& list);
    void load_def(const engine::json& list);

    // Draws an entry of "items" or "groups" with a white outline and a soft shadow; null when it has them already.
    engine::snapshot* add_shadow_shader(std::string_view name, std::string_view table_name,
                                        const shadow_params& params = {});

    const char* kind() const override { return "game_object"; }

protected:
    std::vector<engine::play_id> sounds_held() const;

private:
    void cancel_motion();

    std::vector<engine::play_id> earlier_sounds_;
    std::vector<engine::ref<engine::sprite>> paused_sprites_;
    bool is_paused_ = false, is_destroyed_ = false;
};
