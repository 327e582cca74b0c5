/*
 * Turns keys into the device's own dialog: a subject and its answers are looked up in one
 * language's table and passed on with the callback. The other functions go through `ask`.
 */
#include "game/frame/alerts.hpp"

#include "engine/device.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/texts.hpp"

void alerts::ask(std::string_view what, const std::vector<std::string_view>& answers, std::function<void(int)> answered,
                 const std::string& detail) {
    // Looked up at each call, so a change of language shows in the next alert.
    const auto& words = utils::language_table(session.language_index.value_or(utils::get_device_language())).at("alerts");
    const auto text = [&words](std::string_view key) { return words.at(key).get<std::string>(); };
    std::vector<std::string> buttons;
    for (const auto answer : answers) buttons.push_back(text(answer));
    const std::string about(what);
    const std::string below = detail.empty() ? "" : "\n" + detail;
    engine::device::alert(text(about + "_title"), text(about + "_text") + below, buttons, std::move(answered));
}

void alerts::tell(std::string_view what, std::function<void()> read) {
    // The number is ignored: `read` also runs when the alert is closed without an answer.
    ask(what, {"ok"}, [read = std::move(read)](int) {
        if (read) read();
    });
}

void alerts::open_page(const std::string& address) {
    engine::device::open_address(address, [address] { ask("no_browser", {"ok"}, [](int) {}, address); });
}
