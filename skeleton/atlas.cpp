/*
 * Fills an atlas from a JSON table or from text, and turns places on an image into places on its
 * page picture. Both readers add a page before the regions that lie on it, and those regions share
 * its ownership. The text helpers draw on one cursor in file order, so each has to take exactly
 * its own lines. A later region with the same key replaces the earlier one, and an exception
 * leaves what was read before it in the atlas.
 */
#include "skeleton/atlas.hpp"

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>

#include "skeleton/error.hpp"

namespace skeletal {

// Rescales from the whole image to the part that was kept, turns that place as the part was
// packed, then spreads it between the two corners on the page. A place in a cut-off border comes
// out below 0 or above 1 and lands outside the region's rectangle.
vec2 atlas_region::on_page(vec2 of_image) const {
    // offsetY counts from the bottom, but y runs downwards here: of 100 pixels with 10 cut off
    // below and 60 kept, 30 are missing above.
    float top = originalHeight - offsetY - height;
    vec2 part{(of_image.x * originalWidth - offsetX) / width, (of_image.y * originalHeight - top) / height};
    // One round for each quarter turn. At 90 degrees the upper left corner 0, 0 becomes 0, 1, the
    // lower left of the packed rectangle.
    for (int turned = 0; turned < degrees; turned += 90) part = {part.y, 1 - part.x};
    return {u + (u2 - u) * part.x, v + (v2 - v) * part.y};
}

// The pointer leads into the map, so it holds only while that entry stays there.
const atlas_region* atlas::findRegion(std::string_view name) const {
    auto found = regions.find(name);
    return found == regions.end() ? nullptr : &found->second;
}

void atlas::parselua(const json& record) {
    for (const json& from : record.at("pages")) {
        atlas_page page{.name = from.value("name", ""),
                        .width = from.value("width", 0), .height = from.value("height", 0),
                        .minFilter = from.value("minFilter", 0), .magFilter = from.value("magFilter", 0),
                        .uWrap = from.value("uWrap", 0), .vWrap = from.value("vWrap", 0)};
        if (from.contains("texture")) page.texture = from["texture"].value("filename", "");
        pages.push_back(std::make_shared<atlas_page>(std::move(page)));
    }
    for (const json& from : record.at("regions")) {
        atlas_region region{.name = from.value("name", ""),
                            .u = from.value("u", 0.f), .v = from.value("v", 0.f),
                            .u2 = from.value("u2", 0.f), .v2 = from.value("v2", 0.f),
                            .x = from.value("x", 0), .y = from.value("y", 0),
                            .width = from.value("width", 0), .height = from.value("height", 0),
                            .offsetX = from.value("offsetX", 0), .offsetY = from.value("offsetY", 0),
                            .degrees = from.value("degrees", from.value("rotate", false) ? 90 : 0)};
        region.originalWidth = from.value("originalWidth", region.width);
        region.originalHeight = from.value("originalHeight", region.height);
        // Pages count from 1. A missing number reads as 0 and a negative one turns huge as
        // std::size_t, so the check below rejects both.
        std::size_t page = from.value("page", 0);
        if (page < 1 || page > pages.size())
            throw error("Page not found in atlas: " + std::to_string(page) + " (" + region.name + ")");
        region.page = pages[page - 1];
        regions.insert_or_assign(from.value("index", region.name), std::move(region));
    }
}

// ---- the text format: a page's lines, then the lines of its regions; a blank line ends the page ----

namespace {

struct lines {
    std::string_view rest;

    static std::string_view trimmed(std::string_view text) {
        auto first = text.find_first_not_of(" \t\r");
        return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
    }
    std::optional<std::string_view> next() {
        // Only used-up text gives no value; a blank line gives an empty one, which `parse` needs
        // to see a page end.
        if (rest.empty()) return {};
        auto end = std::min(rest.find('\n'), rest.size());
        auto line = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        return trimmed(line);
    }
    bool next_begins(std::string_view word) const {
        // Line breaks are not skipped, so a word that follows a blank line doesn't count.
        auto begin = rest.find_first_not_of(" \t");
        return begin != rest.npos && rest.substr(begin).starts_with(word);
    }
    // The values of a line "key: a, b, c, d".
    std::array<std::string_view, 4> values() {
        auto line = next().value_or("");
        auto colon = line.find(':');
        if (colon == line.npos) throw error("Invalid line: " + std::string(line));
        std::array<std::string_view, 4> found;
        auto text = line.substr(colon + 1);
        // Missing values stay empty and any past the fourth are dropped: "size: 64, 32" gives 64,
        // 32 and two empty views.
        for (auto& value : found) {
            auto comma = std::min(text.find(','), text.size());
            value = trimmed(text.substr(0, comma));
            text.remove_prefix(std::min(comma + 1, text.size()));
        }
        return found;
    }
};

int whole(std::string_view text) {
    int value = 0;
    // Text that starts with no number leaves the 0 in place, which is how "false" becomes 0
    // degrees in `read_region`.
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

int filter_code(std::string_view name) {
    constexpr std::string_view names[] = {"Nearest", "Linear", "MipMap", "MipMapNearestNearest", "MipMapLinearNearest",
                                          "MipMapNearestLinear", "MipMapLinearLinear"};
    auto found = std::find(std::begin(names), std::end(names), name);
    if (found == std::end(names)) throw error("Unknown texture filter: " + std::string(name));
    // The code is the name's position in the list, so their order matters: "Linear" is 1.
    return static_cast<int>(found - std::begin(names));
}

atlas_page read_page(lines& in, std::string_view name, const atlas::image_loader& load) {
    atlas_page page{.name = std::string(name)};
    if (!in.next_begins("size"))
        throw error("Atlas must specify page width/height. Please export to the latest atlas format");
    auto size = in.values();
    page.width = whole(size[0]), page.height = whole(size[1]);
    in.values();  // the pixel format, which the picture file knows itself
    auto filter = in.values();
    page.minFilter = filter_code(filter[0]), page.magFilter = filter_code(filter[1]);
    auto repeat = in.values()[0];
    page.uWrap = repeat == "x" || repeat == "xy", page.vWrap = repeat == "y" || repeat == "xy";
    page.texture = load(page.name);
    return page;
}

atlas_region read_region(lines& in, std::string_view name, std::shared_ptr<const atlas_page> page) {
    atlas_region region{.name = std::string(name), .page = page};
    auto turned = in.values()[0];
    region.degrees = turned == "true" ? 90 : whole(turned);
    auto place = in.values(), size = in.values();
    region.x = whole(place[0]), region.y = whole(place[1]);
    region.width = whole(size[0]), region.height = whole(size[1]);
    // The sizes are those before turning, so a quarter turn swaps them: 30 by 10 pixels at 5, 5 on
    // a page of 100 by 100 reach to u2 0.15 and v2 0.35.
    bool lies = region.degrees % 180 != 0;
    region.u = float(region.x) / page->width, region.v = float(region.y) / page->height;
    region.u2 = float(region.x + (lies ? region.height : region.width)) / page->width;
    region.v2 = float(region.y + (lies ? region.width : region.height)) / page->height;
    // These lines may be absent. When present they must be consumed, or they would be taken for
    // the original size.
    if (in.next_begins("split")) in.values();
    if (in.next_begins("pad")) in.values();
    auto original = in.values(), offset = in.values();
    region.originalWidth = whole(original[0]), region.originalHeight = whole(original[1]);
    region.offsetX = whole(offset[0]), region.offsetY = whole(offset[1]);
    in.values();  // the index of numbered images, which the name holds as well
    return region;
}

}  // namespace

void atlas::parse(std::string_view text, const image_loader& load) {
    if (text.empty()) throw error("The atlas has no text");
    if (!load) throw error("The atlas has no image loader");
    std::shared_ptr<const atlas_page> page;
    // Each line is a view into `text`, so it stays valid while the helpers move the cursor on.
    for (lines in{text}; auto line = in.next();) {
        if (line->empty()) {
            page = nullptr;
        } else if (!page) {
            pages.push_back(page = std::make_shared<atlas_page>(read_page(in, *line, load)));
        } else {
            regions.insert_or_assign(std::string(*line), read_region(in, *line, page));
        }
    }
}

}  // namespace skeletal
