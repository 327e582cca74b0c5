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
void set_aside(std::string_view name);                           // out of the documents, under a name of its own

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
// aside, and the copy beside it takes its place, also that of a missing one.
template <class Understand>
auto recall(std::string_view name, Understand understand) -> decltype(understand(std::string())) {
    if (const auto content = read(folder::documents, name)) {
        if (auto made = understand(*content)) return made;
        set_aside(name);
    }
    const auto copy = read(folder::documents, copy_of(name).native());
    return copy ? understand(*copy) : decltype(understand(*copy))();
}

std::vector<std::string> list(folder in, std::string_view directory = "");

// Every file that the game has ever made in the documents folder, which may hold others.
std::vector<std::string> made();

// A data file of the resources; a broken one is reported with file and place and reads as null.
json read_data(std::string_view name);
const json& data(std::string_view name);                         // read once and kept

}  // namespace engine::files
