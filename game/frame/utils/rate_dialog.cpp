/*
 * Decides whether the player may be asked for a rating, opens the question and keeps the answer.
 * rateDialog gets the last answer from recall and weighs it against the waiting time, the early
 * first chance and the settings. The popup calls answered, which stores choice and date through
 * remember. Besides the file, `asked` holds back repeats within a run, and the session notes that
 * the first chance is spent.
 */
#include "game/frame/utils/rate_dialog.hpp"

#include <charconv>
#include <optional>

#include "engine/clock.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/key_value_files.hpp"
#include "game/frame/waits.hpp"

namespace utils {
namespace {

constexpr auto file = "options.data";
constexpr double day = 86'400;  // seconds

enum choice { ask_later = 1, has_rated = 2 };

std::int64_t asked = 0;  // in this run; who then leaves the grown-up's sum gives no answer, but has been asked

struct last_answer {
    int choice = ask_later;
    std::int64_t date = 0;  // seconds since 1970
};

std::optional<std::int64_t> number(const key_values& values, std::string_view key) {
    const auto found = values.find(key);
    std::int64_t result = 0;
    if (found == values.end()) return {};
    const auto& text = found->second;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), result);
    // The whole text has to be a number: "12x" gives none, just as a missing key does.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(result) : std::nullopt;
}

void remember(int choice) {
    // The file is loaded first so that its other keys survive the saving.
    auto values = load_key_values(file).value_or(key_values());
    values["rate_dialog_choice"] = std::to_string(choice);
    // Whatever the key is called, the date is renewed with each answer, and the waiting time
    // counts from it.
    values["rate_dialog_first_show_date"] = std::to_string(engine::clock::calendar());
    save_key_values(values, file);
}

last_answer recall() {
    const auto values = load_key_values(file).value_or(key_values());
    const auto choice = number(values, "rate_dialog_choice"), date = number(values, "rate_dialog_first_show_date");
    if (choice && date) return {static_cast<int>(*choice), *date};
    // Without a readable answer the waiting time begins now, and is written down so that the next
    // run doesn't start it afresh.
    remember(ask_later);
    return {ask_later, engine::clock::calendar()};
}

// Once on each install the question may come before a day has passed.
bool first_chance() {
    // An unknown first run counts as now, a difference of 0 seconds.
    const auto now = engine::clock::calendar();
    if (session.first_day_rate == 1 || now - session.first_run.value_or(now) <= tavrin_settings.rate_after_first_run)
        return false;
    // The chance is marked as used and saved before the question opens, so it can't come twice.
    session.first_day_rate = 1;
    saveSession();
    return true;
}

void answered(int button) {
    if (button == 1) alerts::open_page(tavrin_settings.ReviewURL);
    remember(button == 1 ? has_rated : ask_later);
}

}  // namespace

bool rateDialog(bool force) {
    // Stands before the switches are checked, so the waiting time starts running even while the
    // question is turned off.
    const auto last = recall();
    if (!showRateDialog || !tavrin_settings.rateDialog) return false;
    force = force && tavrin_settings.debug;
    // first_chance comes first in the condition and thus is used up by a forced call too. It
    // stands after the switches, which would otherwise waste it.
    const bool first = first_chance() || force;
    const auto is_long_ago = [](std::int64_t date) {
        // With rate_after_days at 3, 86,400 * 3 = 259,200 seconds must have gone by. A date ahead
        // of the clock counts as long ago, and so does the initial 0 of `asked`.
        return waits::have_passed(day * tavrin_settings.rate_after_days, static_cast<double>(date));
    };
    const bool due = is_long_ago(last.date) && is_long_ago(asked);
    // Once the player has rated, neither time nor first chance brings the question back; a forced
    // call in a debug build does.
    if ((last.choice != ask_later && !force) || !(due || first)) return false;
    asked = engine::clock::calendar();
    services::lib_popups.show_popup("rate_dialog", services::popup_params{.callback = answered});
    return true;
}

}  // namespace utils
