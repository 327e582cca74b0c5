/*
 * Fetches pictures one at a time and stores them under names taken from their addresses. fetch
 * sets up the queue; next skips what is there and starts a download after a pause, take checks and
 * writes it and returns to next, and end reports the outcome once. Files on disk are the only
 * record of progress, so a chain that failed resumes with what is missing.
 */
#include "game/services/promotion/downloaded_pictures.hpp"

#include <algorithm>
#include <cctype>

#include "engine/files.hpp"

namespace files = engine::files;

namespace downloaded_pictures {

bool is_plain_name(std::string_view name) {
    constexpr std::size_t longest = 100;
    return !name.empty() && name.size() <= longest && name.front() != '.' && std::ranges::all_of(name, [](unsigned char c) {
        // isalnum depends on the locale, so bytes from 128 up are ruled out first.
        return c < 128 && (std::isalnum(c) || c == '-' || c == '_' || c == '.');
    });
}

std::string file_of(const std::string& address) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0: the whole address is the name. A
    // query stays in it, so "kite.png?v=2" is refused.
    const std::string name = address.substr(address.rfind('/') + 1);
    return is_plain_name(name) && name.ends_with(".png") ? folder + name : "";
}

bool is_there(const std::string& address) {
    const std::string file = file_of(address);
    return !file.empty() && files::exists(files::folder::documents, file);
}

std::string content_of(const std::string& address) {
    return files::read(files::folder::documents, file_of(address)).value_or("");
}

void chain::fetch(std::vector<std::string> addresses, std::function<void(const outcome&)> then, double pause_ms) {
    cancel();
    missing_ = std::move(addresses);
    // Reversed so that pop_back takes the addresses in the order given.
    std::ranges::reverse(missing_);
    then_ = std::move(then);
    pause_ms_ = pause_ms;
    next();
}

// The callback of a cancelled chain isn't called.
void chain::cancel() {
    download_.cancel();
    pause_.cancel();
}

void chain::next() {
    while (!missing_.empty() && is_there(missing_.back())) missing_.pop_back();
    if (missing_.empty()) return end({});
    const std::string address = missing_.back();
    if (file_of(address).empty()) return end({"no picture's address", address});
    pause_ = engine::start_timer(*this, pause_ms_, [this, address] {
        download_ = engine::get(*this, address, [this, address](const engine::answer& got) { take(address, got); });
    });
}

void chain::take(const std::string& address, const engine::answer& got) {
    const std::string type = got.header("content-type");
    if (got.error) return end({got.body, address});
    if (got.status != 200 && got.status != 304) return end({"asset status: " + std::to_string(got.status), address});
    // Both the declared type and the first bytes must fit, so an error page sent with status 200
    // isn't stored as a picture.
    if (type != "image/png" || !got.body.starts_with("\x89PNG")) return end({"asset content_type error: " + type, address});
    if (!files::write(files::folder::documents, file_of(address), got.body)) return end({"it can't be written", address});
    next();
}

void chain::end(outcome how) {
    missing_.clear();
    // Taken out of then_ before the call, so the callback can start a new fetch without losing its
    // own callback.
    if (const auto then = std::exchange(then_, {})) then(how);
}

}  // namespace downloaded_pictures
