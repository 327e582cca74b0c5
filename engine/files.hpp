// Files of the resource, documents, temporary and cache folders. Writing is whole or not at all:
// a temporary file, flushed and renamed; a file that can't be read is set aside, never overwritten in silence.
#pragma once

#include <filesystem>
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
std::optional<std::string> read(folder in, std::string_view name);
bool write(folder in, std::string_view name, std::string_view content, writing how = replace_file);
// Without waiting for the disk; what is asked here already answers the new content. A failure is tried again every second.
void write_soon(folder in, std::string_view name, std::string content, writing how = replace_file);
void finish_writing();                                           // waits for all that was asked for
bool remove(folder in, std::string_view name);
void set_aside(folder in, std::string_view name);               // renamed to "name.damaged", the last one kept
std::vector<std::string> list(folder in, std::string_view directory = "");

// Every file that the game has ever made in the documents folder, which may hold others.
std::vector<std::string> made();

// A data file of the resources, read once and kept; a broken one is reported with file and place and reads as null.
const json& data(std::string_view name);

}  // namespace engine::files
