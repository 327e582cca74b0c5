/*
 * Runs the launch as a chain of phases, each handing on to the next through a timer or a callback,
 * so that the loading screen can be drawn in between. Settings and constants come first, then
 * error handling and listeners, the kept files, the backup check, the session, the modules and at
 * last the hall. The order carries the data: modules find settings and session ready, and the
 * function that fades the loading screen is kept from the first phase to the last. One shared
 * object owns the timers and listeners.
 */
#include "game/frame/start_up.hpp"

#include <bit>
#include <cmath>
#include <iostream>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/events.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/loop.hpp"
#include "engine/scenes.hpp"
#include "engine/timers.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/application.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/kept_files.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/lib_fix_saved_state.hpp"
#include "game/frame/lib_restore_backup.hpp"
#include "game/frame/lib_track_time_played.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/seasons.hpp"
#include "game/frame/services/analytics.hpp"
#include "game/frame/services/collections.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/display.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/services/minis.hpp"
#include "game/frame/services/notifications.hpp"
#include "game/frame/services/remote_config.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/sounds_instruments.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/histories.hpp"

namespace start_up {
namespace {

constexpr auto first_scene = "scene_hall";

struct state : engine::mortal {
    std::function<void()> fade_loading_screen;
};

state& module() {
    static state only;
    return only;
}

void after(double ms, std::function<void()> phase) { engine::start_timer(module(), ms, std::move(phase)); }

// Nobody waits at a loading picture for what has failed.
void or_tell(const std::function<void()>& phase) {
    // The guard covers only what runs inside the phase itself. What a phase puts off with a timer
    // runs after the guard has returned, which is why loading the first scene is wrapped anew.
    if (!engine::guarded("starting the game", phase)) application::tell_unbuilt(first_scene);
}

void write_banner() {
    if (!tavrin_settings.print_debug) return;
    // Only the platform's first letter follows the version: 1.2 for "play" is written as 1.2.p.
    std::clog << "Xxxxxxxxxxxxx " << tavrin_settings.appName << ' ' << tavrin_settings.app_version << '.'
              << tavrin_settings.targetPlatform.front() << " - " << tavrin_settings.build_time << " xxxxxxxxxxxxxX\n";
}

void fetch_time_between_ads() {
    if (!tavrin_settings.firebase_remote_config) return;
    services::lib_firebase.init_remote_config();
    if (tavrin_settings.debug) {
        services::lib_firebase.get_firebase_installation_id();
        services::lib_firebase.get_firebase_installation_auth_token();
    }
    services::lib_firebase.fetch_remote_config([](const std::string&, const std::string&) {
        const auto seconds = services::lib_firebase.get_remote_config_value("time_between_ads", "integer");
        // A value that is no number, or is zero or negative, leaves the interval from the settings
        // in force.
        if (!seconds.is_number() || seconds <= 0) return;
        tavrin_settings.time_between_ads = seconds;
        services::lib_ads.set_min_time_between_ads(seconds);
    });
}

void stamp_first_run() {
    if (!session.first_run) {
        session.first_run = engine::clock::calendar();
        session.intro_unseen = utils::loadTable("hall").empty();  // else only the session was lost
        utils::saveSession();
    }
    // This follows the saved flag and not the date, so a later launch still counts as a first run
    // while the flag is set.
    is_first_run = session.intro_unseen;
}

// After more than five minutes away. `log`: the hours, up to the next power of two.
void welcome_back() {
    const auto now = engine::clock::calendar();
    // Subtracting as doubles gives a negative number when the clock was set back, and a missing
    // time gives 0; both end at the next check.
    const double away = static_cast<double>(now) - static_cast<double>(session.welcome_time.value_or(now));
    if (away <= 300) return;
    const auto text = [](auto hours) { return std::to_string(hours) + " hours"; };
    const double hours = away / 3600;
    // After 9000 seconds, 2.5 hours, "hours" is rounded to 3 and "log" goes from 3 up to 4. Six
    // minutes give 0 and 1, as rounding up never hands less than 1 to bit_ceil.
    utils::logEvent("welcome_back", {{"hours", text(static_cast<long>(std::floor(hours + 0.5)))},
                                     {"log", text(std::bit_ceil(static_cast<unsigned long>(std::ceil(hours))))}});
}

void stamp_welcome_time(const engine::event& event) {
    const auto type = event.fields.value("type", "");
    // The time is saved at once, on suspending as well as on exit, because a suspended game may be
    // ended without another event.
    if (type != "applicationSuspend" && type != "applicationExit") return;
    session.welcome_time = engine::clock::calendar();
    utils::saveSession();
}

void show_first_scene() {
    engine::scenes::go_to(first_scene, "crossFade", 0);
    // An empty function would throw when called, hence the test. The fade begins only after the
    // change to the hall was asked for.
    if (module().fade_loading_screen) module().fade_loading_screen();
    services::lib_cmp.init(true, [](const std::string& result) { utils::print_debug("MAIN", "consent:", result); });
}

void load_first_scene() {
    const double started = engine::clock::steady_ms();
    // The start time is captured by value, since a scene may call this long after the function has
    // returned.
    const auto loaded = [started] {
        utils::logEvent("scene_loading_time_main",
                        {{"loading_time", utils::get_scene_loading_time_string(engine::clock::steady_ms() - started)}});
        after(100, show_first_scene);
    };
    const auto give_up = [] { application::tell_unbuilt(first_scene); };
    // Three outcomes: no scene at all is a failure, a scene that reports later gets both
    // callbacks, and any other counts as loaded already.
    auto* scene = engine::scenes::load(first_scene);
    if (!scene) {
        give_up();
    } else if (scene->will_run_on_loaded_calback) {
        scene->on_loaded_calback = loaded;
        scene->on_failed = give_up;
    } else {
        loaded();
    }
    // This reads the time left by the last run, so it comes before the listener that overwrites
    // it.
    welcome_back();
    engine::events::listen(module(), "system", stamp_welcome_time);
}

// One a step, so that the loading bar keeps moving.
void preload_instruments() {
    // Counting up before use puts the first loop one step from now and the ninth nine steps. Each
    // timer holds its own copy of the name, as the list is gone by then.
    double step = 0;
    for (const std::string& loop : sounds::instruments::loops())
        after(engine::step_ms * ++step, [loop] { sounds::load_sound(loop); });
}

// Each module may use those before it.
void load_modules() {
    // Events logged before this reach only the game's own record and listeners, not the service.
    utils::init_firebase_analytics();
    if (tavrin_settings.push_notifications) services::lib_notification.load();
    utils::set_language();
    if (session.notifications) services::lib_notification.init();
    services::lib_ads.load();
    services::lib_exit_shop_ad.load();
    // This stands before the preloading, whose timers load single sounds.
    sounds::load();
    preload_instruments();
    lib_database::init();
    services::lib_minis_log_times.load();
    lib_track_time_played::load();
    application::load();
    services::display.preload_shaders();
    lib_fix_saved_state::load();
    services::heroes_roster.load();
}

// No file is read before the player has said which game is to go on.
void read_session() {
    // The session comes first because the steps below read or change it. The first-run stamp is
    // set before the modules load, so they can rely on is_first_run.
    load_session();
    if (tavrin_settings.rewarded_videos_disabled) session.video_ads = false;
    seasons::load();
    fetch_time_between_ads();
    if (tavrin_settings.singular_enabled) services::lib_singular.init();
    stamp_first_run();
    load_modules();
    after(250, [] { engine::loop::draw_before([] { or_tell(load_first_scene); }); });  // the bar has reached its mark
}

// What can't be read now isn't lost: nothing new takes its place.
void learn_files() {
    const std::string obstacle = engine::files::learn(kept_files::needed(), kept_files::makes_sense);
    // An empty text means that all was learned. The rest of the launch is handed over as a
    // callback and goes on only when the backup check calls it.
    if (obstacle.empty()) return lib_restore_backup::check(read_session);
    utils::print_debug("MAIN", "can't be read:", obstacle);
    alerts::ask("unreadable", {"try_again", "close"},
                [](int button) { button == 1 ? learn_files() : engine::device::request_exit(); });
}

// Once: the player goes on playing, and whatever waits is written as soon as that is possible.
void tell_of_unsaved(const engine::event&) {
    // The listener goes before the alert is shown, so a further failed write brings no second one.
    engine::events::forget(module(), "unsaved");
    alerts::tell("unsaved");
}

// Neither the save nor its copy makes sense. A new game begins; somebody may be able to mend the old one.
void tell_of_lost(const engine::event& event) {
    // Other kept files may be lost without a word to the player; only the save itself is worth an
    // alert.
    if (event.fields.value("file", "") == save_file::name)
        alerts::ask("lost", {"ok"}, [](int) {}, event.fields.value("kept", ""));
}

void load_frame() {
    services::lib_overlay.load();
    write_banner();
    utils::handleErrors();
    utils::record_histories();
    // Both listeners are in place before the files are read, so that nothing reported during the
    // reading is missed.
    engine::events::listen(module(), "unsaved", tell_of_unsaved);
    engine::events::listen(module(), "lost", tell_of_lost);
    learn_files();
}

}  // namespace

void begin(const settings_options& options) {
    // An unknown store or setting throws here, outside or_tell, so the exception reaches the
    // caller of begin().
    load_settings(options);
    load_constants();
    module().fade_loading_screen = services::lib_loading_screen.new_loading(services::loading_params{.start_progress = 0.3f});
    // From here on a failing phase is told to the player; the delay gives the loading screen time
    // to appear before the heavy work.
    after(500, [] { or_tell(load_frame); });
    engine::events::dispatch({"loading_progress", {{"time", 750}, {"progress", 0}}});
}

}  // namespace start_up
