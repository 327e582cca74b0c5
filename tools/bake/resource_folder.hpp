// The folder that the game reads: after a bake it holds what was put there, and nothing of earlier bakes.
// Files are links into the cache where that is possible; each changes in one step, also under a running game.
// It lists in a file what it has put there, and deletes nothing else. It throws at a folder that is neither new, empty nor its
// own, and at a second file of one name.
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
    void put_all(const std::filesystem::path& folder);  // every file in it
    void remove_others() const;

private:
    void remember(const std::string& name);
    std::filesystem::path claim(const std::string& name);

    std::filesystem::path folder_;
    std::set<std::string> made_, kept_;  // at any time; by this bake
};

}  // namespace bake
