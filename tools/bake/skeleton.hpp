// Builds the record of a skeleton from a clip book's rig. A rig measures from the ground up, in units of its own, and its
// figures face left; the game's skeleton may be mirrored, and its file has lengths that the reader scales down.
#pragma once

#include <string>
#include <vector>

#include "tools/bake/files.hpp"

namespace bake {

class skeleton {
public:
    struct place { double x, y; };  // rig units, y up

    skeleton(const json& rig, double unit);

    const json& part(const std::string& name) const;  // throws when the rig hasn't got it
    bool has(const std::string& name) const { return rig_["parts"].contains(name); }
    std::string part_of_state(const std::string& state) const;  // "eye_left" of "eye_left_asleep"

    // The slots of a part: those of the figure itself, or the one for what is worn over it.
    std::vector<std::string> slots(const std::string& part, bool worn) const;

    void start_skin(const std::string& name);
    // Fills a slot of a part with a picture whose middle is at `middle`.
    void add_picture(const std::string& part, const std::string& slot, const std::string& name, const std::string& region,
                     place middle, double width, double height);
    void add_box(const std::string& part, const std::vector<place>& corners);  // where a touch meets it, if the rig wants it
    void hide(const std::string& part);                                        // while the skin is worn

    json record() const;

private:
    void add_bone(json& bones, const std::string& name) const;
    place in_bone(const std::string& part, place at) const;
    void add_outline(const std::string& part, const std::string& slot, const json& kind, const std::vector<place>& corners);
    json& attachment(const std::string& slot, const std::string& name);

    json rig_, skins_ = json::array();
    double unit_, side_;
};

}  // namespace bake
