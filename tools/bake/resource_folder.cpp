/*
 * Fills the folder while keeping two sets of names: made_, which the list on disk carries from
 * bake to bake, and kept_, which starts afresh. Each put claims its name, prepares a draft beside
 * the target and renames it into place. remove_others deletes what is in made_ but not in kept_,
 * so it must come after the last put.
 */
#include "tools/bake/resource_folder.hpp"

#include <fstream>
#include <stdexcept>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

static constexpr auto list = ".baked";

// The list counts as kept from the start, so nothing can be put under its name and remove_others
// leaves it.
resource_folder::resource_folder(fs::path folder) : folder_(folder.empty() ? "." : std::move(folder)), kept_{list} {
    std::ifstream listed(folder_ / list);
    for (std::string name; std::getline(listed, name);) made_.insert(name);
    if (!made_.empty() || !fs::exists(folder_) || fs::is_empty(folder_)) return;
    if (!fs::exists(folder_.string() + ".inputs"))
        throw std::runtime_error(folder_.string() + " holds other things than a bake; name a new folder");
    for (const auto& entry : fs::recursive_directory_iterator(folder_))  // a bake from before there was a list
        if (!entry.is_directory()) remember(entry.path().lexically_relative(folder_));
}

void resource_folder::remember(const std::string& name) {
    if (made_.insert(name).second) std::ofstream(folder_ / list, std::ios::app) << name << '\n';
}

// Where it goes.
fs::path resource_folder::claim(const std::string& name) {
    const fs::path target = folder_ / name;
    if (!kept_.insert(name).second) throw std::runtime_error("there is another " + target.stem().string());
    fs::create_directories(target.parent_path());
    // Listed before the file is written: if the bake stops in between, the next one still knows
    // the name as its own.
    remember(name);
    return target;
}

void resource_folder::put(const std::string& name, const fs::path& file) {
    const fs::path target = claim(name), draft = target.string() + ".new";
    std::error_code error;
    // Renaming one link onto another of the same file does nothing and would leave the draft
    // behind.
    if (fs::equivalent(target, file, error)) return;
    // A draft left by a bake that was stopped would make both the link and the copy fail.
    fs::remove(draft);
    fs::create_hard_link(file, draft, error);
    if (error) fs::copy_file(file, draft);  // the cache lies on another disk
    fs::rename(draft, target);
}

void resource_folder::put_text(const std::string& name, std::string_view content) {
    const fs::path target = claim(name), draft = target.string() + ".new";
    if (fs::exists(target) && read(target) == content) return;
    write(draft, content);
    // Replaces the target instead of writing into it, which could change the cache's file through
    // a link.
    fs::rename(draft, target);
}

void resource_folder::put_all(const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) put(entry.path().lexically_relative(folder), entry.path());
}

void resource_folder::remove_others() const {
    for (const std::string& name : made_)
        if (!kept_.contains(name)) fs::remove(folder_ / name);
}

}  // namespace bake
