#include "tools/bake/resource_folder.hpp"

#include <stdexcept>
#include <vector>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

resource_folder::resource_folder(fs::path folder) : folder_(std::move(folder)) {
    constexpr auto mark = ".baked";
    const bool is_from_before_marks = fs::exists(folder_.string() + ".inputs") && fs::exists(folder_ / "data/parts.json");
    if (fs::exists(folder_) && !fs::is_empty(folder_) && !fs::exists(folder_ / mark) && !is_from_before_marks)
        throw std::runtime_error(folder_.string() + " holds other things, which a bake would delete; name a new folder");
    put_text(mark, "");
}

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

void resource_folder::put_all(const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        const fs::path name = entry.path().lexically_relative(folder);
        if (kept_.contains(folder_ / name)) throw std::runtime_error(name.stem().string() + " stands in another file, too");
        put(name, entry.path());
    }
}

void resource_folder::remove_others() const {
    std::vector<fs::path> others;
    for (const auto& entry : fs::recursive_directory_iterator(folder_))
        if (!entry.is_directory() && !kept_.contains(entry.path())) others.push_back(entry.path());
    for (const fs::path& other : others) fs::remove(other);
}

}  // namespace bake
