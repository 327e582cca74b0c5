// Remembers what a resource folder was made from, by the names, sizes and times of the files, so that a bake with nothing
// to do ends at once. Whatever differs is then looked at by content.
#pragma once

#include <filesystem>
#include <string>

namespace bake {

class inputs {
public:
    explicit inputs(const std::filesystem::path& resources);

    bool unchanged() const;
    void remember() const;  // once everything is made

private:
    std::filesystem::path file_;
    std::string now_;
};

}  // namespace bake
