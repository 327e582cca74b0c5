/*
 * Turns an SVG into bitmaps and table entries by sorting its content into numbered groups, the
 * layers, which a renderer draws or measures one at a time. The constructor first pulls in other
 * drawings; recolour and leave_out then change the document, and the renderer gets its text only
 * after that. parts() goes furthest: take_apart and open_part call each other down the tree,
 * rearrange the document and fill items_ and joints_, which are then measured, rendered and cut.
 * Pixels count from a bitmap's corner, points from the drawing's origin or a part's joint, and
 * canvas converts between them.
 */
#include "tools/bake/drawing.hpp"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/bake/cache.hpp"
#include "tools/bake/renderer.hpp"

namespace bake {

namespace {

constexpr int widest = 2040;  // pixels; what is wider is cut into strips, since many a texture ends at 4096

bool has(pugi::xml_node node, const char* attribute, std::string_view value) {
    return node.attribute(attribute).value() == value;
}

// What is silent here is left in its place by take_apart, so that layers still find the gradients
// and clip paths they refer to. Text between elements and XML comments fail the type test.
bool draws(pugi::xml_node node) {
    static const std::set<std::string_view> silent = {"defs", "style", "title", "desc", "metadata", "clipPath", "mask",
                                                      "pattern", "symbol", "marker", "linearGradient", "radialGradient"};
    return node.type() == pugi::node_element && !silent.contains(node.name());
}

bool is_part(pugi::xml_node node) { return node.name() == std::string_view("g") && node.attribute("id"); }

// Looks at any depth below the node, but not at the node itself. A group without an id that has a
// part somewhere inside must be walked through instead of being drawn as one piece.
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

    // Gives the centre and size in points. With scale 2 and left 5, a box from 10 to 30 lies at x
    // = 20 / 2 + 5 = 15 and is 10 wide.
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
    // A side is a straight cut if its outermost row or column is opaque from end to end; the top
    // byte of a pixel is its alpha. The negated result counts as 0 or 1 pixel below. The box may
    // then reach past the bitmap, where cut gives empty pixels.
    auto is_cut = [&](pixel_box side) {
        const bitmap pixels = picture.cut(side);
        return std::ranges::all_of(pixels.pixels, [](std::uint32_t pixel) { return pixel >> 24 == 255; });
    };
    return {box.left - !is_cut({box.left, box.top, box.left + 1, box.bottom}),
            box.top - !is_cut({box.left, box.top, box.right, box.top + 1}),
            box.right + !is_cut({box.right - 1, box.top, box.right, box.bottom}),
            box.bottom + !is_cut({box.left, box.bottom - 1, box.right, box.bottom})};
}

// A straight cut between two pixels leaves a half transparent line, where neighbours would show a seam: it is filled up.
void fill_up_cuts(bitmap& picture, pixel_box box) {
    // Copies the inner neighbours over the outer line, but only if the outer line has no empty
    // pixel and the inner one is opaque throughout. A round or slanted edge fails this and keeps
    // its soft pixels.
    auto fill = [&](pixel_box outer, int dx, int dy) {
        const bitmap line = picture.cut(outer);
        const bitmap next = picture.cut({outer.left + dx, outer.top + dy, outer.right + dx, outer.bottom + dy});
        for (std::size_t i = 0; i < line.pixels.size(); ++i)
            if (!line.pixels[i] || next.pixels[i] >> 24 != 255) return;
        for (int y = outer.top; y < outer.bottom; ++y)
            for (int x = outer.left; x < outer.right; ++x) picture.row(y)[x] = picture.row(y + dy)[x + dx];
    };
    // With fewer than 3 pixels there is no inner line between the two edges to copy from.
    if (box.width() < 3 || box.height() < 3) return;
    fill({box.left, box.top, box.left + 1, box.bottom}, 1, 0);
    fill({box.right - 1, box.top, box.right, box.bottom}, -1, 0);
    fill({box.left, box.top, box.right, box.top + 1}, 0, 1);
    fill({box.left, box.bottom - 1, box.right, box.bottom}, 0, -1);
}

// The margin comes first, because place, size and anchor all have to describe the picture as it is
// finally cut.
part picture_of(json entry, const canvas& from, pixel_box box) {
    box = with_margin(from.pixels, box);
    json where = from.lies(box);
    if (entry.contains("x")) {  // hung up at a joint of its own
        // The joint as a fraction of the picture: with the centre at 20, a width of 40 and the
        // joint at 10, the anchor is .5 + (10 - 20) / 40 = .25. Both places must count from the
        // same origin.
        auto anchor = [&](const char* axis, const char* size) {
            return rounded(.5 + (entry[axis].get<double>() - where[axis].get<double>()) / where[size].get<double>());
        };
        where = {{"x", entry["x"]}, {"y", entry["y"]}, {"width", where["width"]}, {"height", where["height"]},
                 {"anchor_x", anchor("x", "width")}, {"anchor_y", anchor("y", "height")}};
    }
    entry.update(where);
    return {entry, from.pixels.cut(box)};
}

// The first entry has no picture and only holds the strips together. A box 5000 pixels wide gives
// wheel_1 to wheel_3, starting at 0, 2040 and 4080; a strip without ink is skipped and uses up no
// number. Strips get no empty margin, since they have to meet without a gap.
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
    // Growing adds empty pixels, which the alpha bits turn into opaque black. Since colours are
    // premultiplied, a half covered white pixel, 0x80808080, becomes the grey 0xff808080, so soft
    // edges stay soft.
    box = box.grown(int(3 * from.scale));
    bitmap picture = from.pixels.cut(box);
    for (auto& pixel : picture.pixels) pixel |= 0xff000000;
    entry["mask"] = from.lies(box);
    return {entry, std::move(picture)};
}

// <use xlink:href="other.svg" data-without="tail body"/> shows another drawing, without some of its parts.
void take_in(pugi::xml_node use, const std::filesystem::path& folder) {
    pugi::xml_document other;
    const std::filesystem::path file = folder / use.attribute("xlink:href").value();
    if (!other.load_file(file.c_str())) throw std::runtime_error("can't take in " + file.string());
    std::istringstream unwanted(use.attribute("data-without").value());
    // Each word is an id, and every element that bears it goes, at any depth, before anything is
    // copied.
    for (std::string part; unwanted >> part;)
        while (auto found = other.find_node([&](auto node) { return has(node, "id", part); })) found.parent().remove_child(found);
    // The children are copied because the other document ends with this function. They take the
    // place of the use element, which keeps the drawing order.
    for (const auto child : other.child("svg")) use.parent().insert_copy_before(child, use);
    use.parent().remove_child(use);
}

// References within the drawing, such as "#wheel", don't end with ".svg" and are left alone.
pugi::xml_node find_other(pugi::xml_node root) {
    return root.find_node([](auto node) { return std::string_view(node.attribute("xlink:href").value()).ends_with(".svg"); });
}

}  // namespace

// Searches the text without parsing it, and names only what this file itself mentions, not what
// those others take in. In art/dogs/a.svg, "../cat.svg" gives art/cat.svg.
std::vector<std::filesystem::path> taken_in_by(const std::filesystem::path& file) {
    std::vector<std::filesystem::path> others;
    const std::string text = read(file);
    for (auto at = text.find(".svg\""); at != text.npos; at = text.find(".svg\"", at + 1)) {
        const auto start = text.rfind('"', at) + 1;
        others.push_back((file.parent_path() / text.substr(start, at + 4 - start)).lexically_normal());
    }
    return others;
}

drawing::drawing(const std::filesystem::path& file) {
    auto result = document_.load_file(file.c_str());
    if (!result) throw std::runtime_error(std::string(result.description()) + " at byte " + std::to_string(result.offset));
    // Each turn replaces one reference and searches again, so references that arrive with another
    // drawing are resolved as well.
    root_ = document_.child("svg");
    while (auto other = find_other(root_)) take_in(other, file.parent_path());
    name_ = file.stem();
    width_ = root_.attribute("width").as_double();
    height_ = root_.attribute("height").as_double();
    if (width_ <= 0 || height_ <= 0) throw std::runtime_error("width and height must tell the size in points");
    double x, y, width;
    // A width of 200 and the viewBox "-50 -100 100 100" make 2 points of each unit, so the corner
    // is at -100, -200. Both axes use the scale of the width. Without a viewBox the origin is the
    // upper left corner.
    if (std::sscanf(root_.attribute("viewBox").value(), "%lf %lf %lf", &x, &y, &width) == 3) {
        left_ = x * width_ / width;
        top_ = y * width_ / width;
    }
}

// Writes CSS rules for each class: cloth gets the fill of the base tone, cloth-line the stroke of
// the contour tone. A colour or tone that the palette lacks makes at throw.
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
    // Appended last, since among CSS rules of equal weight the later one wins over the drawing's
    // own styles.
    root_.append_child("style").text() = css.c_str();
}

// Finds only groups directly below the root; for any other name nothing happens.
void drawing::leave_out(const std::string& part) {
    if (pugi::xml_node group = root_.find_child_by_attribute("g", "id", part.c_str())) root_.remove_child(group);
}

std::string drawing::text() const {
    std::ostringstream out;
    document_.save(out, "", pugi::format_raw);
    return out.str();
}

// Rounded up so that a started pixel isn't lost: 100.2 points at scale 2 give 201 pixels.
pixel_box drawing::size(double scale) const {
    return {0, 0, int(std::ceil(width_ * scale)), int(std::ceil(height_ * scale))};
}

bitmap drawing::whole(double scale) const {
    return renderer(text(), width_, height_, scale).draw(size(scale));
}

part drawing::in_one(double scale) const {
    const canvas canvas{whole(scale), scale, left_, top_};
    return picture_of({{"name", "whole"}}, canvas, canvas.pixels.drawn(0, canvas.pixels.width));
}

std::vector<part> drawing::parts(double scale) {
    // This has to precede the renderer, which gets the document as text and would otherwise know
    // none of the layers.
    take_apart(root_, "", 0);
    std::set<std::string> names;
    // Entries refer to one another by name through "in", so a name may stand for one entry only.
    for (const item& item : items_)
        if (!names.insert(item.entry["name"]).second) throw std::runtime_error("two parts are called " + item.entry["name"].dump());

    renderer renderer(text(), width_, height_, scale);
    // Joint 0 is the drawing's origin, so items without a joint around them need no case of their
    // own.
    std::map<int, place> joints = {{0, {}}};
    for (int joint : joints_) {
        renderer.show(joint);
        const rectangle mark = renderer.extent();
        // The mark is centred on the joint, so its middle is the joint with all transforms
        // applied. Adding left_ and top_ turns a distance from the upper left corner into one from
        // the origin.
        joints[joint] = {mark.x + mark.width / 2 + left_, mark.y + mark.height / 2 + top_};
    }

    std::vector<part> result;
    for (item& item : items_) {
        place origin = joints[item.origin];
        if (item.joint) {
            const place joint = joints[item.joint];
            item.entry.update({{"x", rounded(joint.x - origin.x)}, {"y", rounded(joint.y - origin.y)}});
            if (item.kind == item::mask) origin = joint;  // it belongs to what is in the part
        }
        // A group that only holds other parts, or an empty one, is an entry without a picture.
        if (!item.picture) {
            result.push_back({item.entry, {}});
            continue;
        }
        renderer.show(item.picture);
        // A mask keeps the whole drawing as its area: its layer is a rectangle reaching 9999
        // points each way, limited only by the clip path. Everything else is measured, which keeps
        // its bitmap small.
        pixel_box area = size(scale);
        if (item.kind != item::mask) {
            const rectangle ink = renderer.extent();
            area = {int(std::floor(ink.x * scale)), int(std::floor(ink.y * scale)),
                    int(std::ceil((ink.x + ink.width) * scale)), int(std::ceil((ink.y + ink.height) * scale))};
            area = area.grown(int(2 * scale));  // curves and outlines are measured a little short
        }
        // With area.left 40, scale 2, left_ -50 and the origin at -10, the bitmap begins at 20 -
        // 50 + 10 = -20 points from that origin.
        canvas canvas{renderer.draw(area), scale, area.left / scale + left_ - origin.x, area.top / scale + top_ - origin.y};
        const pixel_box box = canvas.pixels.drawn(0, canvas.pixels.width);
        if (box.empty()) throw std::runtime_error("the part " + item.entry["name"].dump() + " draws nothing");
        fill_up_cuts(canvas.pixels, box);

        if (item.kind == item::mask) {
            result.push_back(mask_of(item.entry, canvas, box));
        } else if (item.kind == item::touch_area) {
            // The entry gets a place and a size but no bitmap; the pixels were needed just to
            // measure it.
            item.entry.update(canvas.lies(box));
            item.entry["alpha"] = 0;
            result.push_back({item.entry, {}});
        } else if (box.width() <= widest) {
            result.push_back(picture_of(item.entry, canvas, box));
        } else {
            std::ranges::move(strips_of(item.entry, canvas, box), std::back_inserter(result));
        }
    }
    return result;
}

// Neighbouring elements outside any part are gathered into one run, and a part between them ends
// it. A body of two paths, the group arm and another path gives body_1, arm and body_2, in drawing
// order. Runs stay inside their node, so its transform and style still apply.
void drawing::take_apart(pugi::xml_node node, const std::string& part, int origin) {
    pugi::xml_node run;
    for (pugi::xml_node child = node.first_child(), next; child; child = next) {
        // Taken before the child is moved into a layer, where its next sibling would be another
        // one.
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
            add_item(name + "_" + std::to_string(++loose_[name]), part, origin).picture = add_layer(run);
        }
        run.append_move(child);
    }
}

void drawing::open_part(pugi::xml_node group, const std::string& around, int origin) {
    const std::string name = group.attribute("id").value();
    // The reference holds only until the next add_item, so everything is set before take_apart
    // goes inside.
    item& made = add_item(name, around, origin);
    if (has(group, "display", "none")) made.entry["visible"] = false;
    // Rendered all the same, so that the game has a picture to show later; the entry remembers
    // that it starts hidden.
    group.remove_attribute("display");
    if (group.attribute("data-pivot") || !group.first_child()) made.joint = add_joint(group);

    if (holds_parts(group)) {
        if (group.attribute("clip-path")) {  // cuts what is inside, also when that moves
            // The copy keeps the group's transform and clip path but swaps its content for a huge
            // white rectangle, so that it draws exactly the clipped shape. The group then loses
            // its clip path, and the pieces inside are rendered uncut.
            pugi::xml_node layer = group.parent().insert_child_before("g", group), shape = layer.append_copy(group);
            shape.remove_children();
            shape.append_child("path").append_attribute("d") = "M-9999-9999H9999V9999H-9999Z";
            shape.append_attribute("style") = "fill:#fff";
            group.remove_attribute("clip-path");
            made.picture = add_layer(layer);
            made.kind = item::mask;
        }
        // What is inside counts from this part's joint, or from the one further out if it has
        // none.
        take_apart(group, name, made.joint ? made.joint : origin);
    } else if (group.first_child()) {
        if (has(group, "opacity", "0")) {
            made.kind = item::touch_area;
            // With opacity 0 the layer would draw nothing, and parts() throws for that.
            group.remove_attribute("opacity");
        }
        // The whole group goes into the layer, so its own transform and style are rendered with
        // it.
        pugi::xml_node layer = group.parent().insert_child_before("g", group);
        layer.append_move(group);
        made.picture = add_layer(layer);
    }
}

drawing::item& drawing::add_item(const std::string& name, const std::string& around, int origin) {
    items_.push_back({{{"name", name}}, origin});
    if (!around.empty()) items_.back().entry["in"] = around;
    return items_.back();
}

// The number returned is also the one in the id. Counting starts at 1, which leaves 0 for none.
int drawing::add_layer(pugi::xml_node wrapper) {
    wrapper.append_attribute("class") = "layer";
    wrapper.append_attribute("id") = ("layer-" + std::to_string(++layers_)).c_str();
    return layers_;
}

// A mark at the group's joint, or where an empty group moves the origin: measuring it saves reading transforms.
int drawing::add_joint(pugi::xml_node group) {
    double x = 0, y = 0;
    std::sscanf(group.attribute("data-pivot").value(), "%lf,%lf", &x, &y);
    std::ostringstream mark;
    // The pivot "30,40" gives a square of 2 points from 29,39 to 31,41, with its middle at the
    // pivot. Without a pivot the mark lies round 0,0.
    mark << 'M' << x - 1 << ' ' << y - 1 << "h2v2h-2Z";
    pugi::xml_node layer = group.parent().insert_child_before("g", group);
    // Only an empty group passes on its transform, for there it is what moves the origin. For
    // others the pivot counts in the coordinates around the group.
    if (auto transform = group.attribute("transform"); transform && !group.first_child())
        layer.append_attribute("transform") = transform.value();
    layer.append_child("path").append_attribute("d") = mark.str().c_str();
    joints_.push_back(add_layer(layer));
    return layers_;
}

}  // namespace bake
