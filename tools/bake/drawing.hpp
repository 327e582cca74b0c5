// One SVG file, rendered whole or part by part. A part is a group with an id; what a part draws below, between and
// above the parts inside it becomes pictures of its own, so that the game can move, hide and swap each of them and
// still shows the very same drawing.
#pragma once

#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <string>
#include <vector>

#include "tools/bake/bitmap.hpp"
#include "tools/bake/files.hpp"

namespace bake {

// An entry of the drawing's table of parts, and its picture if it has one.
struct part {
    json entry;
    bitmap picture;
};

std::vector<std::filesystem::path> taken_in_by(const std::filesystem::path& drawing);  // others that it shows

class drawing {
public:
    explicit drawing(const std::filesystem::path& file);

    // Another skin: {"cloth": "violet"} gives the classes cloth, cloth-shade, cloth-line … the tones of that colour.
    void recolour(const json& classes, const json& palette);

    void leave_out(const std::string& part);   // before it is drawn

    double width() const { return width_; }  // points
    double height() const { return height_; }
    std::pair<double, double> corner() const { return {left_, top_}; }  // upper left, seen from the origin
    bitmap whole(double scale) const;
    part in_one(double scale) const;           // whole, but cut to what is drawn
    std::vector<part> parts(double scale);   // in drawing order; takes the drawing apart

private:
    struct place { double x = 0, y = 0; };  // points from the drawing's origin

    // An entry to come. Layers are groups of the drawing that are rendered or measured by themselves; 0 is none.
    struct item {
        json entry;
        int origin = 0;   // the joint from which its place counts; 0: the drawing's origin
        int joint = 0;    // its own
        int picture = 0;
        enum { plain, mask, touch_area } kind = plain;
    };

    void take_apart(pugi::xml_node node, const std::string& part, int origin);
    void open_part(pugi::xml_node group, const std::string& around, int origin);
    item& add_item(const std::string& name, const std::string& around, int origin);
    int add_layer(pugi::xml_node wrapper);
    int add_joint(pugi::xml_node group);
    std::string text() const;
    pixel_box size(double scale) const;

    std::string name_;
    pugi::xml_document document_;
    pugi::xml_node root_;
    double width_, height_, left_ = 0, top_ = 0;
    std::vector<item> items_;
    int layers_ = 0;
    std::vector<int> joints_;
    std::map<std::string, int> loose_;      // pictures of a part besides the parts inside it
};

}  // namespace bake
