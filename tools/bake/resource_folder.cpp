#include "tools/bake/resource_folder.hpp"

#include <vector>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

void resource_folder::put(const std::string& name, const fs::path& file) {
    const fs::path target = folder_ / name, draft = target.string() + ".new";
    kept_.insert(target);
    std::error_code error;
    if (fs::equivalent(target, file, error)) return;
    fs::create_directories(target.parent_path());
    fs::remove(draft);
    fs::create_hard_link(file, draft, error);
    if (error) fs::copy_file(file, draft);  // the cache lies on another disk
    fs::rename(draft, target);
}

void resource_folder::put_text(const std::string& name, std::string_view content) {
    const fs::path target = folder_ / name, draft = target.string() + ".new";
    kept_.insert(target);
    if (fs::exists(target) && read(target) == content) return;
    write(draft, content);
    fs::rename(draft, target);
}

void resource_folder::put_all(const std::string& name, const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) put((fs::path(name) / entry.path().lexically_relative(folder)).lexically_normal(), entry.path());
}

void resource_folder::remove_others() const {
    std::vector<fs::path> others;
    for (const auto& entry : fs::recursive_directory_iterator(folder_))
        if (!entry.is_directory() && !kept_.contains(entry.path())) others.push_back(entry.path());
    for (const fs::path& other : others) fs::remove(other);
}

}  // namespace bake
