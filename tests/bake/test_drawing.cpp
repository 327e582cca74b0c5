/*
 * Checks that a drawing cut into parts still looks like the drawing. For each svg of the rooms,
 * the drawing is rendered once as a whole and once as parts; composition lays the parts on an
 * empty bitmap of the same size, and difference compares the two pixel by pixel. Parts refer to
 * their holders by name, and both positions and masks are found by walking up these holders.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <map>

#include "tests/paths.hpp"
#include "tools/bake/drawing.hpp"

namespace {

namespace fs = std::filesystem;
using bake::bitmap;
using bake::json;

constexpr double scale = 3;

// Lays a drawing's parts on each other as the game does: hidden ones left out, masks applied to all that is in them.
class composition {
public:
    // The result is complete when the constructor returns. by_name_ points into parts, which is a
    // temporary at the call below, so these pointers must not be followed later.
    composition(const std::vector<bake::part>& parts, int width, int height, double left, double top)
        : left_(left), top_(top), result_(width, height) {
        for (const bake::part& part : parts) by_name_[part.entry["name"]] = &part;
        // Needs the finished name table, as a holder may come later in the list. A part with a
        // mask is not laid itself: its picture serves as the mask of what is in it.
        for (const bake::part& part : parts)
            if (part.picture.width && !part.entry.contains("mask") && shown(part)) lay(part);
    }
    const bitmap& result() const { return result_; }

private:
    const bake::part* around(const bake::part& part) const {
        return part.entry.contains("in") ? by_name_.at(part.entry["in"]) : nullptr;
    }
    bool shown(const bake::part& part) const {
        return part.entry.value("visible", true) && (!around(part) || shown(*around(part)));
    }
    // Adds up the offsets of the holders without the part's own: in a holder at 5 that is itself
    // in one at 20, the origin is 25.
    double origin(const bake::part& part, const char* axis) const {
        const bake::part* holder = around(part);
        return holder ? holder->entry.value(axis, 0.0) + origin(*holder, axis) : 0;
    }
    // The first column or row of a picture in the composition.
    int first(const bake::part& part, const json& where, const char* axis, const char* anchor, const char* size, double zero) const {
        const double middle = origin(part, axis) + where.value(axis, 0.0) - zero;
        // With a middle at 6 from the corner, a width of 4 and the anchor .5, the picture starts
        // at (6 - 2) * 3 = 12 pixels.
        return int(std::lround((middle - where.value(anchor, .5) * where[size].get<double>()) * scale));
    }
    // The share of a pixel that the masks around a part let through, from 0 to 255. Nested masks
    // multiply: 128 in both gives 128 * 128 / 255 = 64. Beyond a mask's picture nothing is shown.
    int mask_at(const bake::part& part, int x, int y) const {
        const bake::part* holder = around(part);
        if (!holder) return 255;
        if (!holder->entry.contains("mask")) return mask_at(*holder, x, y);
        const bitmap& mask = holder->picture;
        const int column = x - first(part, holder->entry["mask"], "x", "anchor_x", "width", left_);
        const int row = y - first(part, holder->entry["mask"], "y", "anchor_y", "height", top_);
        if (column < 0 || row < 0 || column >= mask.width || row >= mask.height) return 0;
        return int(mask.row(row)[column] & 0xff) * mask_at(*holder, x, y) / 255;
    }
    void lay(const bake::part& part) {
        const int left = first(part, part.entry, "x", "anchor_x", "width", left_);
        const int top = first(part, part.entry, "y", "anchor_y", "height", top_);
        for (int y = std::max(0, -top); y < part.picture.height && top + y < result_.height; ++y)
            for (int x = std::max(0, -left); x < part.picture.width && left + x < result_.width; ++x) {
                std::uint32_t over = part.picture.row(y)[x], mixed = 0;
                std::uint32_t& under = result_.row(top + y)[left + x];
                const int mask = over ? mask_at(part, left + x, top + y) : 0;
                for (int shift = 0; shift < 32; shift += 8) {
                    // Colours are already multiplied by alpha, so each channel, alpha included, is
                    // mixed alike. Ink 200 of an opaque pixel under a mask of 128 becomes 100 with
                    // alpha 128; over 100 that gives 100 + 49 = 149.
                    const int ink = int(over >> shift & 255) * mask / 255, alpha = int(over >> 24) * mask / 255;
                    mixed |= std::uint32_t(std::min(255, ink + int(under >> shift & 255) * (255 - alpha) / 255)) << shift;
                }
                under = mixed;
            }
    }

    std::map<std::string, const bake::part*> by_name_;
    double left_, top_;
    bitmap result_;
};

// The largest difference of a colour channel. Half transparent cuts between parts are filled up on purpose.
int difference(const bitmap& drawn, const bitmap& laid) {
    int most = 0;
    // Both bitmaps must have the same size, as one index serves both.
    for (std::size_t i = 0; i < drawn.pixels.size(); ++i) {
        const std::uint32_t a = drawn.pixels[i], b = laid.pixels[i];
        if (a >> 24 < 255 && b >> 24 == 255) continue;
        for (int shift = 0; shift < 32; shift += 8)
            most = std::max(most, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
    }
    return most;
}

TEST(drawing, its_parts_laid_together_show_the_drawing) {
    for (const auto& file : fs::recursive_directory_iterator(paths::sources + "/art/rooms")) {
        if (file.path().extension() != ".svg") continue;
        bake::drawing drawing(file.path());
        const bitmap whole = drawing.whole(scale);
        const auto [left, top] = drawing.corner();
        const composition laid(drawing.parts(scale), whole.width, whole.height, left, top);
        EXPECT_LE(difference(whole, laid.result()), 40) << file.path();
    }
}

}  // namespace
