// The folder that the game reads: after a bake it holds what was put there, and nothing else.
// Files are links into the cache where that is possible; each changes in one step, also under a running game.
// It deletes what it didn't put there, so it takes only a folder that is new, empty or its own, and throws at any other.
#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace bake {

class resource_folder {
public:
    explicit resource_folder(std::filesystem::path folder);

    void put(const std::string& name, const std::filesystem::path& file);
    void put_text(const std::string& name, std::string_view content);
    void put_all(const std::filesystem::path& folder);  // every file in it; throws when another of that name is there
    void remove_others() const;

private:
    std::filesystem::path folder_;
    std::set<std::filesystem::path> kept_;
};

}  // namespace bake
