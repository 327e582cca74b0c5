/*
 * Gets the leave to send reminders and keeps their ladder fresh. init goes to start, which waits
 * by timers that call init again, asks for the permission if it is lacking and ends in complete;
 * from there on system events are heard and the ladder is registered. register_notifications
 * cancels the old ladder and spreads shuffled texts over the new steps. All of it shares one state
 * object that load replaces, so load belongs before the other calls: it forgets that anything was
 * initialised.
 */
#include "game/services/lib_notification.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/timers.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/waits.hpp"
#include "game/services/lib_notification_smart.hpp"

namespace lib_notification {
namespace {

using engine::json;
using seconds = std::int64_t;

// Must ascend: close together in the first week, which ends at 168, then one a week up to 1176,
// which is 49 days. The number of entries is also the greatest length of the ladder.
constexpr int hours[] = {1, 6, 12, 24, 48, 72, 96, 120, 144, 168, 336, 504, 672, 840, 1008, 1176};
constexpr seconds long_absence = 1800;
constexpr double a_moment = 1;            // seconds, where somebody has blocked this start

struct state : engine::mortal {
    bool initialized = false;
    // `first_init` starts the store's delay and isn't saved, so each run counts anew; `suspended`
    // is empty until the game is first suspended.
    std::optional<seconds> first_init, suspended;
    engine::timer register_timer, next_try;
    double schedule_delay = 0;
    std::unique_ptr<engine::mortal> scheduling = std::make_unique<engine::mortal>();  // owns the timers of the steps
};

// Hands out the pointer itself, so that load can swap the whole state.
std::unique_ptr<state>& module() {
    static auto only = std::make_unique<state>();
    return only;
}

template <class... Values>
void log(const Values&... values) {
    utils::print_debug("LIB_NOTIFICATION", values...);
}

json typed(const char* kind, const json& value) { return {{"value", value}, {"kind", kind}}; }

// ---- the phone's permission ----

// Phones that ask their owner for each app have this plug-in; on all others the game needn't ask.
plugins::plugin* permissions() { return plugins::find("android.permissions"); }
const json post_notifications = {{"permission", "android.permission.POST_NOTIFICATIONS"}};

bool check_android_permission() { return !permissions() || permissions()->call("is_granted", post_notifications) == true; }

void request_android_permission(plugins::listener listener) {
    json request = post_notifications;
    request.update({{"urgency", "Low"},
                    {"rationale_title", "Notifications permission required"},
                    {"rationale", "This app would like to send you notifications."},
                    {"settings_title", "Notifications permission required"},
                    {"settings_text", "This app would like to send you notifications. Please, grant notifications "
                                      "permission within Settings."}});
    // Uses the plug-in untested: start comes here only after check_android_permission has said no,
    // which it can't do without the plug-in.
    permissions()->call("request", request, std::move(listener));
}

// Seconds until the phone may be asked: a child that has only just arrived isn't met with its question.
double phone_waits() {
    // Only the first obstacle is reported; the retry after that time meets the next one, if there
    // is one.
    const double now = double(engine::clock::calendar()), arrived = double(session.first_run.value_or(0));
    const double delay = tavrin_settings.fo_delay_notification.value_or(0);
    if (!waits::have_passed(delay, arrived))
        return log("WARNING: trying to init before first open delay:", now - arrived), arrived + delay - now;
    // With 60 seconds required and 42.7 running, 42 count and 18 are left.
    const double running = std::floor(engine::clock::steady_ms() / 1000);
    const double left = tavrin_settings.notifications_request_min_seconds_running - running;
    if (left > 0) return log("WARNING: trying to init before min time running:", running), left;
    return notifications_init_blocked && !tavrin_settings.notifications_request_allow_while_init_blocked ? a_moment : 0;
}

// ---- starting ----

// Seconds until the store allows it: one wants the game to have run for a while.
double store_waits() {
    const double delay = tavrin_settings.push_notifications_delay.value_or(0);
    if (tavrin_settings.targetPlatform != "itunes" || delay <= 0 || session.notifications_alert_shown) return 0;
    // Tested before `first_init` is set, so a blocked call doesn't start the count.
    if (notifications_init_blocked) return a_moment;
    const auto now = engine::clock::calendar();
    auto& first = module()->first_init;
    // With a delay of 120 the first call returns 120; a retry that finds 120 passed is no longer
    // below it and goes on.
    if (!first) first = now;
    const double passed = double(now - *first);
    if (passed < delay) return log("Init not allowed at this time:", passed, "/", delay), delay - passed;
    // Saved, so that later runs skip this wait.
    session.notifications_alert_shown = true;
    utils::saveSession();
    return 0;
}

void on_resume() {
    if (!tavrin_settings.push_notifications) return;
    phone_notifications::clear_badge();
    const auto& suspended = module()->suspended;
    // After more than half an hour away the ladder is built anew and counts from now; a shorter
    // absence leaves it as it is.
    if (suspended && engine::clock::calendar() - *suspended > long_absence) register_notifications();
}

void on_system_event(const engine::event& event) {
    const std::string type = event.fields.value("type", "");
    // Has a name so that it lasts until the handler returns and not just for this statement.
    const utils::risky_step step("Notification: " + type + " " + utils::get_timestamp());
    if (type == "applicationSuspend") module()->suspended = engine::clock::calendar();
    if (type == "applicationSuspend" || type == "applicationExit") lib_notification_smart::set_smart_notifications("all");
    if (type == "applicationResume") on_resume(), lib_notification_smart::set_smart_notifications("clear");
}

void complete(const init_params& params) {
    // From here on init no longer calls start, which keeps the listener below from being added
    // again.
    module()->initialized = true;
    phone_notifications::begin();
    engine::events::listen(*module(), "system", on_system_event);
    if (params.dont_register) return;
    const double delay = params.register_delay.value_or(tavrin_settings.targetPlatform == "itunes" ? 1000 : 0);
    // Cancelled first, so that no more than one registration is pending.
    module()->register_timer.cancel();
    module()->register_timer = engine::start_timer(*module(), delay, [] { register_notifications(); });
}

void ask_permission(const init_params& params) {
    // Off while the question is open: notifications_enabled then fails, so another init can't ask
    // a second time.
    session.notifications = false;
    session.notifications_was_requested = true;
    utils::logEvent("notifications_requested",
                    {{"requested", typed("boolean", true)}, {"action", typed("string", "notifications_requested")}});
    request_android_permission([params](const json& result) {
        // The phone's present state decides, not what the answer says; after a refusal the session
        // stays switched off.
        const bool allowed = session.notifications = check_android_permission();
        utils::saveSession();
        const char* const action = allowed ? "notifications_allowed" : "notifications_denied";
        utils::logEvent("notifications_permission",
                        {{"allowed", typed("boolean", allowed)}, {"action", typed("string", action)}});
        if (allowed) complete(params);
        else if (result.is_object() && result.value("never_ask_again", false))
            alerts::tell("reminders");
        // Dispatched after complete, so that after a yes the listeners find the module
        // initialised.
        engine::events::dispatch({"lib_notification_event",
                                  {{"action", "permission_request"}, {"has_permission", allowed}, {"raw_event", result}}});
    });
}

// Where it is too early, it tries again when the time has come.
void start(const init_params& params) {
    double wait = store_waits();
    if (wait == 0 && check_android_permission()) return complete(params);
    // A player's own request skips the phone's waits, but not the store's.
    if (wait == 0 && !params.user_initiated) wait = phone_waits();
    if (wait == 0) return ask_permission(params);
    // The retry runs with default parameters, so it registers the ladder by itself even if this
    // call had `dont_register` set.
    module()->next_try = engine::start_timer(*module(), wait * 1000, [] { init(); });
}

// ---- the ladder ----

double delay_of(std::size_t step) { return tavrin_settings.debug ? 20.0 * double(step + 1) : hours[step] * 3600.0; }

// By their numbers, from 1, in a new order each time.
std::vector<std::size_t> shuffled_texts() {
    // These are places in the settings, so disabled texts keep theirs: with the second of three
    // disabled, 1 and 3 are shuffled, and the translations still match.
    std::vector<std::size_t> numbers;
    const auto& texts = tavrin_settings.notifications;
    for (std::size_t i = 0; i < texts.size(); ++i)
        if (!texts[i].disabled) numbers.push_back(i + 1);
    return utils::shuffle_array(numbers);
}

notification reminder(std::size_t number, double delay) {
    const notification_def& known = tavrin_settings.notifications[number - 1];
    const json translated = utils::language_table(session.language_index.value_or(1)).value("notifications", json::object());
    // Translations are keyed by the number as text; one that is missing falls back to the text in
    // the settings.
    return {.text = translated.value(std::to_string(number), known.alert),
            .delay = delay,
            .options = {{"badge", known.badge}, {"custom", known.custom}, {"category", known.category}}};
}

void schedule(std::size_t step, const notification& what) {
    const double stagger = module()->schedule_delay;
    if (stagger <= 0) return void(phone_notifications::schedule(what));
    // With a stagger of 200 ms the first step goes out after 200 and the sixteenth after 3200. The
    // timers belong to `scheduling`, so that cancel_notifications can drop those still waiting.
    engine::start_timer(*module()->scheduling, stagger * double(step + 1), [what] { phone_notifications::schedule(what); });
}

}  // namespace

void load() { module() = std::make_unique<state>(); }
bool initialized() { return module()->initialized; }

bool notifications_enabled(bool and_initialized) {
    if (!tavrin_settings.push_notifications || !session.notifications) return log("notifications disabled"), false;
    return !and_initialized || initialized();
}

bool init(const init_params& params) {
    if (notifications_enabled() && !initialized()) start(params);
    // Cleared only after start has read it, so a block holds for a single call and the retry a
    // moment later gets past it.
    notifications_init_blocked = false;
    return initialized();
}

bool register_notifications() {
    if (!notifications_enabled()) return false;
    // Without `dont_register` complete would set a timer that registers the ladder a second time.
    if (!initialized() && !init({.dont_register = true})) return false;
    cancel_notifications();
    auto texts = shuffled_texts();
    if (texts.empty()) return true;
    const bool again = tavrin_settings.push_notifications_duplicates;
    // Five texts without duplicates make five steps, the last after 48 hours outside debug. With
    // duplicates all 16 are filled, and the texts are shuffled anew whenever they run out.
    const std::size_t steps = again ? std::size(hours) : std::min(std::size(hours), texts.size());
    for (std::size_t step = 0; step < steps; ++step) {
        if (texts.empty()) texts = shuffled_texts();
        schedule(step, reminder(texts.back(), delay_of(step)));
        texts.pop_back();
    }
    return true;
}

void cancel_notifications() {
    // Both parts are needed: steps still waiting for their timer aren't with the phone yet and
    // would be scheduled after cancel_all.
    module()->scheduling = std::make_unique<engine::mortal>();
    phone_notifications::cancel_all();
}

void set_schedule_delay(double ms) {
    // Zero is refused, so a stagger once set can be changed, but only load removes it. It counts
    // from the next ladder on.
    if (ms > 0) module()->schedule_delay = ms;
    else log("ERROR: bad argument passed to set_schedule_delay:", ms);
}

json set_notification(const notification& what) {
    // False also before initialisation is complete; null means bad parameters or a store where
    // this isn't done.
    if (!notifications_enabled(true)) return false;
    if (what.text.empty() || what.delay <= 0) return log("set_notification - bad params"), json();
    if (tavrin_settings.targetPlatform == "itunes") return json();  // there it couldn't be taken back by itself
    return phone_notifications::schedule(what);
}

void clear_notifications(const json& which) { phone_notifications::clear(which); }

}  // namespace lib_notification
