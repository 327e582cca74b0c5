/*
 * Keeps each result in a folder named by its key and makes it only if it is missing; digests
 * condense texts and files into short texts. Several processes may share the cache: a result is
 * made in a draft and renamed when complete. Each use renews its time, by which prune removes what
 * has lain unused for 14 days.
 */
#include "tools/bake/cache.hpp"

#include <unistd.h>
#include <xxhash.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <set>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

std::string hash(std::string_view text) {
    auto value = XXH3_128bits(text.data(), text.size());
    char digits[33];
    std::snprintf(digits, sizeof digits, "%016llx%016llx", (unsigned long long)value.high64, (unsigned long long)value.low64);
    return digits;
}

}  // namespace

digest& digest::add(std::string_view text) {
    // Hashing each part to 32 digits keeps the parts apart: "ab", "c" differs from "a", "bc".
    parts_ += hash(text);
    return *this;
}

digest& digest::add_file(const fs::path& file) { return add(file.string()).add(read(file)); }

std::string digest::text() const { return hash(parts_); }

digest tool_digest(const fs::path& folder) {
    // The folder is walked in no fixed order; the sorted set keeps the digest the same.
    std::set<fs::path> sources;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().extension() != ".pyc") sources.insert(entry.path());
    digest result;
    for (const fs::path& source : sources) result.add_file(source);
    return result;
}

cache::cache(fs::path folder) : folder_(std::move(folder)) { fs::create_directories(folder_); }

fs::path cache::get(const std::string& key, const std::function<void(const fs::path&)>& make) const {
    fs::path result = folder_ / key;
    std::error_code missing;
    // Fails if the result isn't there, so it is also the test for a hit.
    fs::last_write_time(result, fs::file_time_type::clock::now(), missing);  // in use
    if (!missing) return result;

    static std::atomic<int> count = 0;
    // Lies in folder_ itself, so that the rename stays within one directory.
    fs::path draft = folder_ / ("draft-" + std::to_string(getpid()) + "-" + std::to_string(count++));
    fs::create_directories(draft);
    try {
        make(draft);
    } catch (...) {
        fs::remove_all(draft);
        throw;
    }
    std::error_code taken;
    fs::rename(draft, result, taken);  // fails when another bake was faster: its result is the same
    if (taken) fs::remove_all(draft);
    return result;
}

void cache::prune() const {
    auto oldest = fs::file_time_type::clock::now() - std::chrono::days(14);
    for (const auto& entry : fs::directory_iterator(folder_)) {
        std::error_code gone;  // another bake prunes too
        if (auto used = entry.last_write_time(gone); !gone && used < oldest) fs::remove_all(entry.path(), gone);
    }
}

}  // namespace bake
