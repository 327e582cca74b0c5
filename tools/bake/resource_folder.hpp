// The folder that the game reads: after a bake it holds what was put there, and nothing else.
// Files are links into the cache where that is possible; each changes in one step, also under a running game.
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace bake {

class resource_folder {
public:
    explicit resource_folder(std::filesystem::path folder) : folder_(std::move(folder)) {}

    void put(const std::string& name, const std::filesystem::path& file);
    void put_text(const std::string& name, std::string_view content);
    void put_all(const std::string& name, const std::filesystem::path& folder);  // every file in it, as NAME/…
    void remove_others() const;

private:
    std::filesystem::path folder_;
    std::set<std::filesystem::path> kept_;
};

}  // namespace bake
