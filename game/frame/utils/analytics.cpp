/*
 * Sends each event two ways: shaped to the service's limits if the service was started, and
 * unshaped to the recorder and the global event in any case. Starting is decided once by settings
 * and device, so in the simulator only the second way is used. Parameters decide the service call:
 * an object becomes named values, anything else a category with its label, and errors have a call
 * of their own.
 */
#include "game/frame/utils/analytics.hpp"

#include <algorithm>

#include "engine/device.hpp"
#include "engine/recorder.hpp"
#include "game/frame/services/analytics.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace utils {
namespace {

using engine::json;

constexpr std::size_t longest_name = 40, longest_value = 100;  // bytes that the service takes

bool is_typed(const json& value) { return value.is_object(); }  // {value, kind}

// One line, cut before the character that would pass the limit.
std::string shaped(std::string text, std::size_t limit) {
    std::ranges::replace(text, '\n', ' ');
    // The byte at the limit is the first to go. If it continues a UTF-8 character, the cut moves
    // back to where that character starts: with a limit of 40 and a two-byte character at bytes 39
    // and 40, 39 bytes remain.
    if (text.size() > limit) {
        while (limit > 0 && (text[limit] & 0xC0) == 0x80) --limit;
        text.resize(limit);
    }
    return text;
}

json shaped(const json& params) {
    json result = json::object();
    for (const auto& [name, value] : params.items()) {
        const bool as_it_is = value.is_boolean() || value.is_number() || is_typed(value);
        // Names have to differ within their first 40 bytes, or the later value replaces the
        // earlier one.
        result[shaped(name, longest_name)] = as_it_is ? value : json(shaped(as_text(value), longest_value));
    }
    return result;
}

void send(std::string_view name, const json& params, std::string_view label) {
    const auto& service = services::firebase_analytics;
    // Errors are passed on uncut, with the label joined on after a space.
    if (name == "errors")
        service.LogError(label.empty() ? as_text(params) : as_text(params) + ' ' + std::string(label));
    else if (!params.is_object())
        service.LogEvent(name, json{{"content_type", shaped(as_text(params), longest_value)},
                                    {"content", shaped(std::string(label), longest_value)}});
    else if (std::ranges::any_of(params, is_typed))
        service.LogEvent_typed(name, shaped(params));
    else
        service.LogEvent(name, shaped(params));
}

void announce(std::string_view name, const json& params) {
    // The recorder gets a bare text wrapped as {"text": …}, while listeners get the parameters as
    // they were given.
    engine::record("analytics", name, params.is_object() ? params : json{{"text", params}});
    engine::events::dispatch({"analytics_event", {{"log_name", name}, {"log_params", params}}});
}

bool started = false;

}  // namespace

void init_firebase_analytics() {
    if (!tavrin_settings.google_firebase || !tavrin_settings.kardonEnterprise || engine::device::simulator()) return;
    services::firebase_analytics.init();
    started = true;
}

bool logEvent(std::string_view name, const json& params, std::string_view label) {
    // An empty object isn't null, so an event without any values still goes out.
    if (name.empty() || params.is_null()) return false;
    if (params.is_object()) print_r(params, "## logEvent: " + std::string(name));
    if (started) send(name, params, label);
    announce(name, params);
    return true;
}

bool logScreen(std::string_view screen_name) {
    if (screen_name.empty()) return false;
    if (started) services::firebase_analytics.LogScreen(screen_name);
    // Listeners see a screen as an ordinary event named "screen_view".
    announce("screen_view", {{"screen_name", screen_name}});
    return true;
}

}  // namespace utils
