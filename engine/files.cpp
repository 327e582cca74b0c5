/*
 * Finds files by folder and name, and answers a read from the newest place that has it: what waits
 * in the writer, what `known()` remembers, then the disk. `keep` hands its content to the writer's
 * thread, while `write` forgets both and writes on the calling one. Writer, memory and retry timer
 * share one `keeping` object, which `use` replaces along with the documents folder. Parsed data
 * files are stored apart, by name.
 */
#include "engine/files.hpp"

#include <algorithm>
#include <array>
#include <cerrno>
#include <fstream>
#include <map>
#include <memory>
#include <system_error>

#include "engine/guard.hpp"
#include "engine/replaced_data.hpp"
#include "engine/timers.hpp"

namespace engine::files {

namespace fs = std::filesystem;

namespace {
std::array<fs::path, 4>& places() {
    static std::array<fs::path, 4> folders = {"resources", "documents", "temporary", "caches"};
    return folders;
}

// Of the present documents folder. Another one begins afresh: what couldn't be written into this one is given up.
struct keeping : mortal {
    file_writer writer;
    std::map<fs::path, std::string> known;  // files as they were learned or last kept
    timer next_try;
};

std::unique_ptr<keeping>& present() {
    static auto folder = std::make_unique<keeping>();
    return folder;
}
file_writer& writer() { return present()->writer; }
std::map<fs::path, std::string>& known() { return present()->known; }

void report_problems() {
    for (const auto& problem : writer().take_problems()) report_error("a file can't be written: " + problem);
}

// Once a second, as long as something fails.
void look_after_writing() {
    // `next` lies in the object that owns the timer, so the callback's reference lasts as long as
    // the callback. The first turn without a failed file stops it; the next `keep` starts it
    // again.
    timer& next = present()->next_try;
    if (next.running()) return;
    next = start_timer(*present(), 1000, [&next] {
        report_problems();
        if (writer().try_again()) events::dispatch({"unsaved"});
        else next.cancel();
    }, 0);
}

constexpr auto list_of_made = "made_files.txt";

// The place of a file that is about to be written; its folders are made on the way. Empty: it can't have one.
fs::path place_for(folder in, std::string_view name) {
    const fs::path file = path(in, name);
    std::error_code failed;
    if (file.empty()) return file;
    fs::create_directories(file.parent_path(), failed);
    // Listed before it is written: a crash in between leaves a name without a file, not a file
    // that `made` doesn't know.
    if (in == folder::documents && !fs::exists(file, failed))
        std::ofstream(path(in, list_of_made), std::ios::app) << name << '\n';
    return file;
}

// "line:column" of a byte, as editors count.
std::string place_in(std::string_view text, std::size_t byte) {
    const std::string_view before = text.substr(0, byte ? byte - 1 : 0);
    const auto line = 1 + std::ranges::count(before, '\n');
    const auto column = before.size() - (before.rfind('\n') + 1) + 1;
    return std::to_string(line) + ":" + std::to_string(column);
}
}  // namespace

void use(folder which, fs::path place) {
    places()[static_cast<std::size_t>(which)] = std::move(place);
    // The remembered paths belong to the old folder and go too. The old writer's thread is joined
    // here, which can take as long as a write under way.
    if (which == folder::documents) present() = std::make_unique<keeping>();
}

fs::path path(folder in, std::string_view name) {
    // Folded first, so that "a/../b" and "b" share one key in `known()`, while "a/../../b" keeps
    // its leading ".." and is refused. An empty name gives the folder itself.
    const fs::path inside = fs::path(name).lexically_normal();
    if (inside.is_absolute() || (!inside.empty() && *inside.begin() == "..")) {
        report_error("a file name leads out of its folder: " + std::string(name));
        return {};
    }
    return places()[static_cast<std::size_t>(in)] / inside;
}

bool exists(folder in, std::string_view name) {
    const fs::path file = path(in, name);
    std::error_code failed;
    return fs::is_regular_file(file, failed) || writer().waiting(file);
}

std::optional<std::string> read(folder in, std::string_view name) {
    const fs::path file = path(in, name);
    if (auto waiting = writer().waiting(file)) return waiting;
    if (const auto found = known().find(file); found != known().end()) return found->second;
    std::error_code failed;
    const auto kind = fs::status(file, failed).type();
    if (kind == fs::file_type::not_found || file.empty()) return {};
    if (kind == fs::file_type::directory) return "";  // in the way of the file, it says nothing
    if (auto content = read_file(file)) return content;
    // `errno` is still that of `read_file`; a call in between could change it.
    throw std::system_error(errno, std::generic_category(), file.string());
}

bool write(folder in, std::string_view name, std::string_view content, writing how) {
    const fs::path file = place_for(in, name);
    if (file.empty()) return false;
    // Otherwise older content that still waits could land on top of this one.
    writer().forget(file);
    known().erase(file);
    const std::string problem = how(file, content);
    if (!problem.empty()) report_error("a file can't be written: " + problem);
    return problem.empty();
}

void keep(std::string_view name, std::string content, writing how) {
    const fs::path file = place_for(folder::documents, name);
    if (file.empty()) return;
    for (const auto& each : {copy_of(file), file}) known().erase(each);
    // Copied before the content is moved away below. Another `how` may leave something else in the
    // file than `content`, so nothing is remembered then.
    if (how == replace_file) known()[file] = content;
    writer().write(file, std::move(content), how);
    look_after_writing();
}

bool finish_writing() {
    const bool all = writer().finish();
    report_problems();
    return all;
}

std::string learn(const std::vector<std::string>& names, const sense& makes_sense) {
    std::map<fs::path, std::string> obstacles;
    for (const auto& name : names) try {
        if (auto content = read(folder::documents, name)) known()[path(folder::documents, name)] = *std::move(content);
    } catch (const std::system_error& obstacle) {
        obstacles[name] = obstacle.what();
    }
    // Runs after all reading, as a copy may be named after its file. With "hall" known and
    // sensible, an unreadable "hall.copy" is no obstacle.
    for (const auto& name : names) {
        const auto found = known().find(path(folder::documents, name));
        if (found != known().end() && obstacles.contains(copy_of(name)) && makes_sense(name, found->second))
            obstacles.erase(copy_of(name));
    }
    return obstacles.empty() ? "" : obstacles.begin()->second;
}

bool remove(folder in, std::string_view name) {
    const fs::path file = path(in, name);
    if (file.empty()) return false;
    writer().forget(file);
    std::error_code failed;
    // The copy goes first: left behind by a crash, it would be taken by `recall` for the missing
    // file.
    for (const auto& each : {copy_of(file), file}) {
        known().erase(each);
        fs::remove(each, failed);
    }
    return !failed;
}

fs::path set_aside(std::string_view name) {
    const fs::path file = path(folder::documents, name);
    // Otherwise `read` would go on answering the damaged content. The copy stays, for `recall` to
    // try next.
    writer().forget(file);
    known().erase(file);
    return file.empty() ? file : rename_damaged(file);
}

std::vector<std::string> list(folder in, std::string_view directory) {
    // Waits, so that files just kept are in the folder when it is listed.
    writer().finish();
    std::vector<std::string> names;
    std::error_code failed;
    for (const auto& entry : fs::directory_iterator(path(in, directory), failed)) {
        names.push_back(entry.path().filename().string());
    }
    std::ranges::sort(names);
    return names;
}

std::vector<std::string> made() {
    std::vector<std::string> names = {list_of_made};
    std::ifstream lines(path(folder::documents, list_of_made));
    for (std::string name; std::getline(lines, name);) names.push_back(name);
    return names;
}

json read_data(std::string_view name) {
    const auto text = read(folder::resources, name);
    if (!text) return report_error("no such data file: " + std::string(name)), json();
    try {
        return json::parse(*text);
    } catch (const json::parse_error& error) {
        const std::string what = error.what();
        // The library's message gives its own place up to the first ": "; that part is cut off,
        // since `place_in` tells it.
        report_error(std::string(name) + ":" + place_in(*text, error.byte) + ": " + what.substr(what.find(": ") + 2));
        return {};
    }
}

static std::map<std::string, json, std::less<>>& kept_data() {
    static auto& kept = *new std::map<std::string, json, std::less<>>;
    return kept;
}

const json& data(std::string_view name) {
    const auto found = kept_data().find(name);
    // The right side runs first, so a read that throws leaves no entry. A broken file stays as
    // null and isn't reported again.
    return found != kept_data().end() ? found->second : kept_data()[std::string(name)] = read_data(name);
}

json peek_data(std::string_view name) {
    const auto found = kept_data().find(name);
    return found != kept_data().end() ? found->second : read_data(name);
}

void replace_data(std::string_view name, json better) { kept_data()[std::string(name)] = std::move(better); }

}  // namespace engine::files
