#include "engine/render/bitmap.hpp"

#include <algorithm>

namespace engine {

namespace {

// Which pixels of a row or column one of the smaller picture covers, and how much of it each fills: 256 altogether.
struct covered {
    int first;
    std::vector<std::uint32_t> parts;
};

std::vector<covered> coverage(int from, int to) {
    std::vector<covered> all;
    for (int i = 0; i < to; ++i) {
        // In pieces of which `to` make an old pixel and `from` a new one.
        const std::int64_t begin = std::int64_t(i) * from, end = begin + from;
        covered one = {int(begin / to), {}};
        std::uint32_t given = 0;
        for (std::int64_t pixel = one.first; pixel * to < end; ++pixel) {
            const std::int64_t until = std::min(end, (pixel + 1) * to) - begin;
            const auto sum = std::uint32_t((until * 256 + from / 2) / from);
            one.parts.push_back(sum - given);
            given = sum;
        }
        all.push_back(std::move(one));
    }
    return all;
}

// Two parts of the colour are added up at a time.
struct mixture {
    std::uint32_t even = 0x00800080, odd = 0x00800080;  // rounded
    void add(std::uint32_t pixel, std::uint32_t part) {
        even += (pixel & 0x00ff00ff) * part;
        odd += (pixel >> 8 & 0x00ff00ff) * part;
    }
    std::uint32_t mixed() const { return (even >> 8 & 0x00ff00ff) | (odd & 0xff00ff00); }
};

}  // namespace

bitmap bitmap::shrunk(int to_width, int to_height) const {
    const auto columns = coverage(width, to_width), rows = coverage(height, to_height);
    bitmap narrow(to_width, height), result(to_width, to_height);
    for (int y = 0; y < height; ++y) {
        const std::uint32_t* from = row(y);
        std::uint32_t* to = narrow.row(y);
        for (const auto& [first, parts] : columns) {
            mixture sum;
            for (std::size_t i = 0; i < parts.size(); ++i) sum.add(from[first + i], parts[i]);
            *to++ = sum.mixed();
        }
    }
    std::vector<mixture> sums(to_width);
    for (int y = 0; y < to_height; ++y) {
        std::ranges::fill(sums, mixture{});
        const auto& [first, parts] = rows[y];
        for (std::size_t i = 0; i < parts.size(); ++i) {
            const std::uint32_t* from = narrow.row(first + int(i));
            for (int x = 0; x < to_width; ++x) sums[x].add(from[x], parts[i]);
        }
        std::ranges::transform(sums, result.row(y), &mixture::mixed);
    }
    return result;
}

}  // namespace engine
