// Results that outlive the build folder: each lies in a folder named after a digest of all that it was made from.
// Several checkouts, and several bakes at once, share them; what nobody has asked for in two weeks is deleted.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace bake {

class digest {
public:
    digest& add(std::string_view text);                 // "ab" + "c" differs from "a" + "bc"
    digest& add_file(const std::filesystem::path& file);
    std::string text() const;                           // 32 digits

private:
    std::string parts_;
};

digest tool_digest(const std::filesystem::path& folder);  // of a tool's sources: what it makes depends on them too

class cache {
public:
    explicit cache(std::filesystem::path folder);

    // The folder with the result for this key. `make` fills it, unless that was done before.
    std::filesystem::path get(const std::string& key, const std::function<void(const std::filesystem::path&)>& make) const;
    void prune() const;

private:
    std::filesystem::path folder_;
};

}  // namespace bake
