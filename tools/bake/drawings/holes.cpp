/*
 * Finds unwanted holes by rendering the drawing's fills twice, with each path whole and with its
 * subpaths as separate paths, and comparing the alpha. Both renderings start from a copy, so the
 * caller's document stays as it is.
 */
#include "tools/bake/drawings/holes.hpp"

#include <cmath>
#include <sstream>
#include <string>
#include <vector>

#include "tools/bake/drawings/drawing.hpp"
#include "tools/bake/drawings/renderer.hpp"

namespace bake {

namespace {

// The nearest fill-rule attribute counts, on the path or on an element around it, since SVG
// inherits it. If there is none, the null node gives an empty value and so false.
bool holes_are_wanted(pugi::xml_node path) {
    while (path && !path.attribute("fill-rule")) path = path.parent();
    return path.attribute("fill-rule").value() == std::string_view("evenodd");
}

// "M0 0h9v9zM3 3v2h2z" gives "M0 0h9v9z" and "M3 3v2h2z". Only the absolute M divides, as its
// piece can stand alone; a relative m needs the point before it.
std::vector<std::string> subpaths(const std::string& path) {
    std::vector<std::string> result;
    for (auto at = path.find('M'), next = at; at != path.npos; at = next) {
        next = path.find('M', at + 1);
        result.push_back(path.substr(at, next - at));
    }
    return result;
}

// Leaves only the fills of paths that have several subpaths, each as one path or each subpath for itself.
void keep_fills(pugi::xml_node node, bool apart) {
    for (pugi::xml_node child = node.first_child(), next; child; child = next) {
        next = child.next_sibling();
        if (!draws(child)) continue;
        // Hidden shapes are checked too.
        child.remove_attribute("display");
        const auto parts = subpaths(child.attribute("d").value());
        if (child.name() == std::string_view("g")) {
            keep_fills(child, apart);
        } else if (parts.size() < 2 || holes_are_wanted(child)) {
            node.remove_child(child);
        } else {
            const std::string style = child.attribute("style").value();
            child.remove_attribute("style");
            // Later declarations win within a style, so these override the path's own: a stroke
            // could cover a hole, and a faint fill would miss the threshold in find_hole.
            child.append_attribute("style") = (style + ";stroke:none;opacity:1;fill-opacity:1").c_str();
            if (!apart) continue;
            for (const std::string& part : parts)
                node.insert_copy_before(child, child).attribute("d") = part.c_str();
            node.remove_child(child);
        }
    }
}

bitmap fills(const pugi::xml_document& drawing, double width, double height, bool apart) {
    pugi::xml_document copy;
    copy.reset(drawing);
    keep_fills(copy.child("svg"), apart);
    std::ostringstream text;
    copy.save(text, "", pugi::format_raw);
    return renderer(text.str(), width, height).draw({0, 0, int(std::ceil(width)), int(std::ceil(height))}, 1);
}

}  // namespace

std::optional<std::pair<int, int>> find_hole(const pugi::xml_document& drawing, double width, double height) {
    const bitmap together = fills(drawing, width, height, false), apart = fills(drawing, width, height, true);
    // A pixel counts only if it loses more than half of full alpha: 255 against 0 is a hole, 255
    // against 200 merely an edge smoothed differently. The topmost hit is returned, and the
    // leftmost in its row.
    for (int y = 0; y < together.height; ++y)
        for (int x = 0; x < together.width; ++x)
            if ((apart.row(y)[x] >> 24) > (together.row(y)[x] >> 24) + 128) return std::pair{x, y};
    return {};
}

}  // namespace bake
