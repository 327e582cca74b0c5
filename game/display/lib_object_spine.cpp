/*
 * Runs one skeleton as a game object. `create` reads it, connects its state to the hooks, dresses
 * it and sets the first pose; `start` then adds or removes the frame listener. Each frame hands
 * the time passed to the skeleton, unless the object is off screen. What the state reports goes on
 * to `on_spine_event`. Before `create` and after `destroy` there is no skeleton or state, and the
 * methods that need them check for that.
 */
#include "game/display/lib_object_spine.hpp"

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/sounds.hpp"

// The check reads the member `params`, which is declared first and so already filled from `given`.
spine_object::spine_object(spine_object_params given)
    : params(std::move(given)), offscreen_check_(!params.skip_off_screen_check) {}

void spine_object::create() {
    const auto reader = skeleton_files::reader(params.atlas_filename, params.spine_scale);
    skeleton = drawn_skeleton::make(skeleton_files::read_skeleton(*reader, params.json_filename), *this);
    skeleton->x_scale = skeleton->y_scale = -1;
    state = skeleton->state;
    listen_to_state();

    // An empty list only notes the default skin, one name is worn as it is, and several are
    // combined.
    if (params.skin.empty()) set_skin();
    else if (params.skin.size() == 1) set_skin(params.skin.front());
    else set_skin(params.skin);
    x = orig_x = params.x, y = orig_y = params.y;

    // The first pose, also off screen; the clock starts here.
    const bool check = std::exchange(offscreen_check_, false);
    // With no earlier time the step is 0, which only poses the skeleton. `on_enterFrame` is thus
    // called once before `on_create`.
    enterFrame();
    offscreen_check_ = check;
    on_create();
    if (params.autostart) start(true);
}

void spine_object::destroy() {
    // Stopping comes first, so `on_start(false)` still finds the skeleton.
    start(false);
    game_object::destroy();
    skeleton = nullptr, state = nullptr;
}

void spine_object::start(bool flag) {
    using engine::events::moment;
    if (flag) engine::events::each_frame(*this, moment::enter_frame, [this] { enterFrame(); });
    else engine::events::stop_each_frame(*this, moment::enter_frame);
    on_start(flag);
}

void spine_object::enterFrame() {
    // Leaving here keeps `last_time_` as it was, so the next visible frame gets the whole gap.
    // `on_enterFrame` is left out as well.
    if (offscreen_check_ && is_off_screen()) return;
    if (skeleton) {
        // What was missed off screen is made up for: the clip keeps pace with the clock.
        const double now = engine::clock::game_ms() / params.spine_speed;
        const double last = std::exchange(last_time_, now).value_or(now);
        skeleton->update(static_cast<float>(now - last));
    }
    on_enterFrame();
}

bool spine_object::is_off_screen() const {
    const engine::box screen = engine::screen::visible_area();
    return !content_bounds().touches(screen);
}

// ---- clips ----------------------------------------------------------------------------------------------------------

void spine_object::listen_to_state() {
    // `name` is kept as a view, which is sound only because string literals are passed.
    auto phase = [this](std::string_view name) {
        return [this, name](skeletal::track_entry& entry) { on_spine_event(spine_event{name, entry.track}); };
    };
    state->on_start = phase("onStart"), state->on_end = phase("onEnd"), state->on_complete = phase("onComplete");
    state->on_event = [this](skeletal::track_entry& entry, const skeletal::event& event, float) {
        display_event(event.name, 400);
        // The condition is asked last, so it is not called for nameless events or when sounds are
        // off.
        if (params.play_event_sounds && !event.name.empty() && play_spine_event_sound_condition())
            sounds::play_event_sound(event.name);
        on_spine_event(spine_event{"onEvent", entry.track, &event});
    };
}

// Without a state the call is silently ignored; only an unknown clip is reported.
void spine_object::setAnimationByName(int track, std::string_view name, bool loop) {
    if (state && !state->setAnimationByName(track, name, loop))
        engine::report_error("Animation not found: " + std::string(name));
}

void spine_object::addAnimationByName(int track, std::string_view name, bool loop, float delay) {
    if (state && !state->addAnimationByName(track, name, loop, delay))
        engine::report_error("Animation not found: " + std::string(name));
}

std::optional<spine_object::animation_data> spine_object::get_animation_data(int track) const {
    auto playing = state ? state->current(track) : nullptr;
    if (!playing) return {};
    return animation_data{playing->clip->name, playing->clip->duration, playing->time};
}

void spine_object::set_animation_timescale(float scale, std::optional<int> track) {
    if (!state) return;
    // Without a track the whole state changes its pace; with one, only the entry playing there
    // now.
    if (!track) state->time_scale = scale;
    else if (auto playing = state->current(*track)) playing->time_scale = scale;
}

void spine_object::start_animation_listener(bool flag) {
    if (params.animations_event_name.empty()) return;
    // Forgetting first keeps a repeated call with true from leaving two listeners.
    engine::events::forget(*this, params.animations_event_name);
    if (!flag) return;
    engine::events::listen(*this, params.animations_event_name, [this](const engine::event& event) {
        setAnimationByName(event.fields.value("track", 0), event.fields.value("name", ""),
                           event.fields.value("loop", false));
    });
}

void spine_object::display_event(const std::string& text, float x, double delay, bool names_clip) const {
    if (!debug_mode) return;
    services::message_params message{.text = text, .x = x, .y = 160, .size = 10, .distance = 160};
    message.colour = {0, 0, 1};
    if (names_clip) message.x = 350, message.colour = {1, 0, 1};
    message.delay = delay, message.fadeout_delay = 3000;
    services::osd.show(message);
}

// ---- skins ----------------------------------------------------------------------------------------------------------

void spine_object::setToSetupPose() {
    if (skeleton) skeleton->setToSetupPose();
}

// Adds to the very skin that was passed and returns it, or starts a new one. An unknown name
// leaves it unchanged without a report.
std::shared_ptr<skeletal::skin> spine_object::attach_skin(std::string_view name, std::shared_ptr<skeletal::skin> skin) {
    if (!skin) skin = std::make_shared<skeletal::skin>("combined_skin");
    if (auto added = skeleton ? skeleton->data->findSkin(name) : nullptr) skin->add(*added);
    return skin;
}

// Changes only the noted name and calls the hook; the skeleton keeps what it wears.
void spine_object::set_skin() {
    skin_name = "default";
    on_set_skin();
}

void spine_object::set_skin(const std::string& name) {
    if (skeleton) {
        auto worn = skeleton->data->findSkin(name);
        // The old skin and `skin_name` stay, and `on_set_skin` is not called.
        if (!worn) return engine::report_error("Skin not found: " + name);
        skeleton->set_skin(std::move(worn));
        skeleton->setToSetupPose();
        skin_name = name;
    }
    on_set_skin();
}

void spine_object::set_skin(const std::vector<std::string>& names) {
    if (skeleton) {
        std::shared_ptr<skeletal::skin> combined;
        // The first round passes null and gets a new skin, which the further rounds fill.
        for (const std::string& name : names) combined = attach_skin(name, combined);
        skeleton->set_skin(std::move(combined));
        skeleton->setToSetupPose();
        skin_name = "combined_skin";
    }
    on_set_skin();
}

spine_object& lib_object_spine::new_spine_object(const spine_object_params& params) {
    engine::group& in = params.group ? *params.group : engine::stage();
    spine_object& made = in.add<spine_object>(params);
    // With `autocreate`, `create` has run before the caller can set a hook, so `on_create` and the
    // first `on_set_skin` are missed. To hear them, leave it off, set the hooks and call `create`;
    // `autostart` takes effect in there.
    if (params.autocreate) made.create();
    return made;
}
