/*
 * Compares a text with one line for each input file to the text that the last finished bake left
 * beside the resource folder.
 */
#include "tools/bake/inputs.hpp"

#include <set>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

std::string look_at(const fs::path& file) {
    return file.string() + " " + std::to_string(fs::file_size(file)) + " " +
           std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
}

}  // namespace

// The text is taken before the work starts, so a file changed during the bake differs next time.
// The running program is its first line; the set sorts the rest, as directories are read in no
// fixed order.
inputs::inputs(const fs::path& resources) : file_(resources.string() + ".inputs"), now_(look_at("/proc/self/exe")) {
    std::set<std::string> files;
    for (const char* folder : {"art", "audio", "data", "tools"})
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && entry.path().extension() != ".pyc") files.insert(look_at(entry.path()));
    for (const std::string& file : files) now_ += file;
}

bool inputs::unchanged() const { return fs::exists(file_) && read(file_) == now_; }
void inputs::remember() const { write(file_, now_); }

}  // namespace bake
