#include "tools/bake/drawing.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/bake/renderer.hpp"

namespace bake {

namespace {

constexpr int widest = 2040;  // pixels; what is wider is cut into strips, since many a texture ends at 4096

bool has(pugi::xml_node node, const char* attribute, std::string_view value) {
    return node.attribute(attribute).value() == value;
}

bool draws(pugi::xml_node node) {
    static const std::set<std::string_view> silent = {"defs", "style", "title", "desc", "metadata", "clipPath", "mask",
                                                      "pattern", "symbol", "marker", "linearGradient", "radialGradient"};
    return node.type() == pugi::node_element && !silent.contains(node.name());
}

bool is_part(pugi::xml_node node) { return node.name() == std::string_view("g") && node.attribute("id"); }

bool holds_parts(pugi::xml_node node) {
    return std::any_of(node.begin(), node.end(), [](pugi::xml_node child) {
        return draws(child) && (is_part(child) || holds_parts(child));
    });
}

double rounded(double points) { return std::round(points * 1000) / 1000 + 0.0; }  // no -0

// What one run draws, and where: left and top are the bitmap's corner in points.
struct canvas {
    bitmap pixels;
    double scale, left, top;

    json lies(pixel_box box) const {
        return {{"x", rounded((box.left + box.right) / 2.0 / scale + left)},
                {"y", rounded((box.top + box.bottom) / 2.0 / scale + top)},
                {"width", rounded(box.width() / scale)},
                {"height", rounded(box.height() / scale)}};
    }
};

// An empty pixel round a picture keeps its edge soft when it is turned. A side that is a straight cut gets none: there
// another picture may go on, and between them nothing must shine through.
pixel_box with_margin(const bitmap& picture, pixel_box box) {
    auto is_cut = [&](pixel_box side) {
        const bitmap pixels = picture.cut(side);
        return std::ranges::all_of(pixels.pixels, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
    };
    return {box.left - !is_cut({box.left, box.top, box.left + 1, box.bottom}),
            box.top - !is_cut({box.left, box.top, box.right, box.top + 1}),
            box.right + !is_cut({box.right - 1, box.top, box.right, box.bottom}),
            box.bottom + !is_cut({box.left, box.bottom - 1, box.right, box.bottom})};
}

part picture_of(json entry, const canvas& from, pixel_box box) {
    box = with_margin(from.pixels, box);
    json where = from.lies(box);
    if (entry.contains("x")) {  // hung up at a joint of its own
        where["anchor_x"] = rounded(.5 + (entry["x"].get<double>() - where["x"].get<double>()) / where["width"].get<double>());
        where["anchor_y"] = rounded(.5 + (entry["y"].get<double>() - where["y"].get<double>()) / where["height"].get<double>());
        where["x"] = entry["x"];
        where["y"] = entry["y"];
    }
    entry.update(where);
    return {entry, from.pixels.cut(box)};
}

std::vector<part> strips_of(const json& entry, const canvas& from, pixel_box box) {
    std::vector<part> result = {{entry, {}}};
    const std::string name = entry["name"];
    for (int left = box.left; left < box.right; left += widest) {
        pixel_box strip = from.pixels.drawn(left, std::min(left + widest, box.right));
        if (strip.empty()) continue;
        json piece = {{"name", name + "_" + std::to_string(result.size())}, {"in", name}};
        piece.update(from.lies(strip));
        result.push_back({piece, from.pixels.cut(strip)});
    }
    return result;
}

// White shows, black hides, with 3 points of black all round.
part mask_of(json entry, const canvas& from, pixel_box box) {
    box = box.grown(int(3 * from.scale));
    bitmap picture = from.pixels.cut(box);
    for (auto& pixel : picture.pixels) pixel |= 0xff000000;
    entry["mask"] = from.lies(box);
    return {entry, std::move(picture)};
}

}  // namespace

drawing::drawing(const std::filesystem::path& file) {
    auto result = document_.load_file(file.c_str());
    if (!result) throw std::runtime_error(std::string(result.description()) + " at byte " + std::to_string(result.offset));
    root_ = document_.child("svg");
    name_ = file.stem();
    width_ = root_.attribute("width").as_double();
    height_ = root_.attribute("height").as_double();
    if (width_ <= 0 || height_ <= 0) throw std::runtime_error("width and height must tell the size in points");
    std::sscanf(root_.attribute("viewBox").value(), "%lf %lf", &left_, &top_);
}

void drawing::recolour(const json& classes, const json& palette) {
    std::string css;
    for (const auto& [name, colour] : classes.items()) {
        const json& tones = palette.at(colour.get<std::string>());
        auto rule = [&](const char* ending, const char* property, const char* tone) {
            css += "." + name + ending + "{" + property + ":" + tones.at(tone).get<std::string>() + "}";
        };
        rule("", "fill", "base");
        rule("-shade", "fill", "shade");
        rule("-light", "fill", "light");
        rule("-shine", "stroke", "light");
        rule("-print", "stroke", "shade");
        rule("-line", "stroke", "contour");
        rule("-fine", "stroke", "contour");
    }
    root_.append_child("style").text() = css.c_str();
}

std::string drawing::text() const {
    std::ostringstream out;
    document_.save(out, "", pugi::format_raw);
    return out.str();
}

pixel_box drawing::size(double scale) const {
    return {0, 0, int(std::ceil(width_ * scale)), int(std::ceil(height_ * scale))};
}

bitmap drawing::whole(double scale) const {
    return renderer(text(), width_, height_, scale).draw(size(scale));
}

std::vector<part> drawing::parts(double scale) {
    take_apart(root_, "", {});
    std::set<std::string> names;
    for (const json& entry : entries_)
        if (!names.insert(entry["name"]).second) throw std::runtime_error("two parts are called " + entry["name"].dump());

    std::vector<part> result;
    renderer renderer(text(), width_, height_, scale);
    for (std::size_t i = 0, next = 0; i < entries_.size(); ++i) {
        json& entry = entries_[i];
        if (next == runs_.size() || runs_[next].entry != i) {
            result.push_back({entry, {}});
            continue;
        }
        renderer.style(".run{display:none}#run-" + std::to_string(next) + "{display:inline}");
        const run& run = runs_[next++];
        const pixel_box area = run.kind == kind::mask ? size(scale) : renderer.extent();
        const canvas canvas{renderer.draw(area), scale, area.left / scale + left_ - run.origin.x,
                            area.top / scale + top_ - run.origin.y};
        const pixel_box box = canvas.pixels.drawn(0, canvas.pixels.width);
        if (box.empty()) throw std::runtime_error("the part " + entry["name"].dump() + " draws nothing");

        if (run.kind == kind::mask) {
            result.push_back(mask_of(entry, canvas, box));
        } else if (run.kind != kind::picture) {
            entry.update(canvas.lies(box));
            if (run.kind == kind::touch_area) entry["alpha"] = 0;
            else entry.erase("width"), entry.erase("height");
            result.push_back({entry, {}});
        } else if (box.width() <= widest) {
            result.push_back(picture_of(entry, canvas, box));
        } else {
            std::ranges::move(strips_of(entry, canvas, box), std::back_inserter(result));
        }
    }
    return result;
}

void drawing::take_apart(pugi::xml_node node, const std::string& part, place origin) {
    pugi::xml_node run;
    for (pugi::xml_node child = node.first_child(), next; child; child = next) {
        next = child.next_sibling();
        if (!draws(child)) continue;
        if (is_part(child) || holds_parts(child)) {
            is_part(child) ? open_part(child, part, origin) : take_apart(child, part, origin);
            run = {};
            continue;
        }
        if (!run) {
            const std::string& name = part.empty() ? name_ : part;
            run = node.insert_child_before("g", child);
            add_run(run, add_entry(name + "_" + std::to_string(++loose_[name]), part), origin, kind::picture);
        }
        run.append_move(child);
    }
}

void drawing::open_part(pugi::xml_node group, const std::string& around, place origin) {
    const std::string name = group.attribute("id").value();
    const std::size_t entry = add_entry(name, around);
    if (has(group, "display", "none")) entries_[entry]["visible"] = false;
    group.remove_attribute("display");
    place joint = origin;
    if (std::sscanf(group.attribute("data-pivot").value(), "%lf,%lf", &joint.x, &joint.y) == 2)
        entries_[entry].update({{"x", joint.x - origin.x}, {"y", joint.y - origin.y}});

    if (holds_parts(group)) {
        if (group.attribute("clip-path")) {  // cuts what is inside, also when that moves
            pugi::xml_node run = group.parent().insert_child_before("g", group);
            pugi::xml_node shape = run.append_copy(group);
            shape.remove_children();
            shape.append_child("path").append_attribute("d") = "M-9999-9999H9999V9999H-9999Z";
            shape.append_attribute("style") = "fill:#fff";
            group.remove_attribute("clip-path");
            add_run(run, entry, joint, kind::mask);
        }
        take_apart(group, name, joint);
        return;
    }
    kind kind = kind::picture;
    if (!group.first_child()) {  // where the game puts something: drawn for a moment, to find out where that is
        group.append_child("path").append_attribute("d") = "M-1-1H1V1H-1Z";
        kind = kind::place;
    } else if (has(group, "opacity", "0")) {
        group.remove_attribute("opacity");
        kind = kind::touch_area;
    }
    pugi::xml_node run = group.parent().insert_child_before("g", group);
    run.append_move(group);
    add_run(run, entry, origin, kind);
}

std::size_t drawing::add_entry(const std::string& name, const std::string& around) {
    entries_.push_back({{"name", name}});
    if (!around.empty()) entries_.back()["in"] = around;
    return entries_.size() - 1;
}

void drawing::add_run(pugi::xml_node wrapper, std::size_t entry, place origin, kind kind) {
    wrapper.append_attribute("class") = "run";
    wrapper.append_attribute("id") = ("run-" + std::to_string(runs_.size())).c_str();
    runs_.push_back({entry, origin, kind});
}

}  // namespace bake
