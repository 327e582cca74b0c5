// Files of the resource, documents, temporary and cache folders. Writing is whole or not at all: a temporary file,
// flushed and renamed. What the game keeps of its player goes through `keep` and `recall`, which lose nothing: neither
// when a file can't be read or written at the moment, nor when it is damaged.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"
#include "engine/file_writer.hpp"

namespace engine::files {

enum class folder { resources, documents, temporary, caches };
void use(folder which, std::filesystem::path place);             // at launch

// Empty for a name that leads out of the folder; that is reported, and the functions below then find and write nothing.
std::filesystem::path path(folder in, std::string_view name);
bool exists(folder in, std::string_view name);
std::optional<std::string> read(folder in, std::string_view name);  // throws when it is there, but can't be read now
bool write(folder in, std::string_view name, std::string_view content, writing how = replace_file);
bool remove(folder in, std::string_view name);                   // with its copy
std::filesystem::path set_aside(std::string_view name);          // under the name that is answered

// Into the documents folder and, once that is done, into a copy beside the file. The game doesn't wait for the disk: what
// is asked here already answers the new content. A failure is tried again every second; the global event "unsaved" tells
// of it as long as it lasts.
void keep(std::string_view name, std::string content, writing how = replace_file);
bool finish_writing();                                           // waits for all that was asked for; false: not all went

// Reads these files of the documents folder before the game begins; in play nothing waits for them any more. Answers "",
// or which can't be read at the moment, and why. Nobody needs the copy of a file that makes sense.
using sense = std::function<bool(const std::string& name, const std::string& content)>;
std::string learn(const std::vector<std::string>& names, const sense& makes_sense);

// What `understand` makes of a kept file's content; empty when there is none. A file that makes no sense to it is set
// aside, and the copy beside it takes its place, also that of a missing one. When that makes no sense either, the global
// event "lost" {file, kept} tells where the damaged one lies now.
template <class Understand>
auto recall(std::string_view name, Understand understand) -> decltype(understand(std::string())) {
    std::filesystem::path kept;
    for (const std::filesystem::path& each : {std::filesystem::path(name), copy_of(name)}) {
        const auto content = read(folder::documents, each.native());
        if (!content) continue;
        if (auto made = understand(*content)) return made;
        const auto aside = set_aside(each.native());
        if (kept.empty()) kept = aside;
    }
    if (!kept.empty()) events::dispatch({"lost", {{"file", name}, {"kept", kept.native()}}});
    return {};
}

std::vector<std::string> list(folder in, std::string_view directory = "");

// Every file that the game has ever made in the documents folder, which may hold others.
std::vector<std::string> made();

// A data file of the resources; a broken one is reported with file and place and reads as null.
json read_data(std::string_view name);
const json& data(std::string_view name);                         // read once and kept

}  // namespace engine::files
