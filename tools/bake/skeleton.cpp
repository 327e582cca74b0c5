/*
 * Collects attachments skin by skin and joins them with the rig's bones, slots and events into one
 * JSON record. The calls that add or hide something write into the skin started last, and record
 * can come once the skins are filled. Positions come in rig units and pass through in_bone, which
 * gives them as the part's bone sees them. The order of the rig's parts matters, as it becomes the
 * drawing order and hide relies on it.
 */
#include "tools/bake/skeleton.hpp"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace bake {

namespace {

double rounded(double value) { return std::round(value * 1000) / 1000 + 0.0; }  // no -0

// Counterclockwise with y up: (1, 0) turned by 90 degrees is (0, 1).
skeleton::place turned(skeleton::place at, double degrees) {
    const double angle = degrees * std::numbers::pi / 180, c = std::cos(angle), s = std::sin(angle);
    return {c * at.x - s * at.y, s * at.x + c * at.y};
}

// A joint may turn its bone's axes.
double axes(const json& part) { return part["joint"].size() > 2 ? part["joint"][2].get<double>() : 0; }

}  // namespace

skeleton::skeleton(const json& rig, double unit) : rig_(rig), unit_(unit), side_(rig["mirrored"] ? -1 : 1) {
    // There is a skin from the start, so things can be added before the first start_skin.
    skins_.push_back({{"name", "default"}, {"attachments", json::object()}});
}

const json& skeleton::part(const std::string& name) const {
    if (!has(name)) throw std::runtime_error("the rig has no part '" + name + "'");
    return rig_["parts"][name];
}

// Drops endings at '_' until a part fits, so the longest name wins: "eye_left_half_asleep" is
// tried first, then "eye_left_half", then "eye_left".
std::string skeleton::part_of_state(const std::string& state) const {
    std::string name = state;
    while (!has(name)) {
        const auto end = name.rfind('_');
        if (end == std::string::npos) throw std::runtime_error("'" + state + "' is no state of a part of the rig");
        name.resize(end);
    }
    return name;
}

void skeleton::start_skin(const std::string& name) {
    // Only the last skin is compared, so the calls for one skin must follow each other; a name
    // that comes back later opens a second entry.
    if (skins_.back()["name"] == name) return;  // made of several things
    skins_.push_back({{"name", name}, {"attachments", json::object()}});
}

json& skeleton::attachment(const std::string& slot, const std::string& name) {
    return skins_.back()["attachments"][slot][name];
}

// In the file's lengths, seen from the part's bone.
skeleton::place skeleton::in_bone(const std::string& name, place at) const {
    const json& bone = part(name);
    // With the joint at (10, 20) and axes turned by 90, the point (10, 25) is (0, 5) from the
    // joint and (5, 0) along the bone's axes. A mirrored skeleton with unit 0.5 then gets (-10,
    // 0).
    const place from_joint = turned({at.x - bone["joint"][0].get<double>(), at.y - bone["joint"][1].get<double>()}, -axes(bone));
    return {rounded(side_ * from_joint.x / unit_), rounded(from_joint.y / unit_)};
}

void skeleton::add_picture(const std::string& part_name, const std::string& slot, const std::string& name,
                           const std::string& region, place middle, double width, double height) {
    const place at = in_bone(part_name, middle);
    json& made = attachment(slot, name) = {{"path", region}, {"x", at.x}, {"y", at.y},
                                           {"width", rounded(width / unit_)}, {"height", rounded(height / unit_)}};
    if (slot == part_name + "_dress") made["name"] = slot;  // the game tints a part without what is worn over it
    if (side_ < 0) made["scaleX"] = -1;
    // Takes back the turn of the bone's axes, so that they don't tilt the picture. Axes turned by
    // 30 give -30, or 30 when mirrored, since mirroring reverses the direction of turning.
    if (const double turn = axes(part(part_name))) made["rotation"] = -side_ * turn;
}

void skeleton::add_outline(const std::string& part_name, const std::string& slot, const json& kind,
                           const std::vector<place>& corners) {
    json& made = attachment(slot, part(part_name)["shown"]) = kind;
    made["vertexCount"] = corners.size();
    for (const place& corner : corners) {
        const place at = in_bone(part_name, corner);
        // The corners stand in one flat list, x and y by turns, so it is twice as long as
        // vertexCount.
        made["vertices"].push_back(at.x);
        made["vertices"].push_back(at.y);
    }
}

void skeleton::add_box(const std::string& part_name, const std::vector<place>& corners) {
    for (const json& slot : part(part_name)["slots"])
        if (slot == part_name + "_box") add_outline(part_name, slot, {{"type", "boundingbox"}}, corners);
}

// The slot "…_cut" just before the part cuts it down to a speck far away.
void skeleton::hide(const std::string& hidden) {
    // When the loop stops at the hidden part, these hold the part before it and that part's last
    // slot. If the hidden part comes first, cut is still empty and the check below throws.
    std::string holder, cut;
    for (const auto& [name, part] : rig_["parts"].items()) {
        if (name == hidden) break;
        holder = name;
        cut = part["slots"].back();
    }
    if (!cut.ends_with("_cut")) throw std::runtime_error("the rig needs a slot '_cut' before '" + hidden + "'");
    // Clipping runs from the cut's slot to the slot named after the hidden part. What is drawn in
    // between shows only inside this triangle, one rig unit wide and 9000 units from the ground.
    add_outline(holder, cut, {{"type", "clipping"}, {"end", hidden}}, {{0, 9000}, {0, 9001}, {1, 9000}});
}

std::vector<std::string> skeleton::slots(const std::string& name, bool worn) const {
    std::vector<std::string> result;
    for (const std::string slot : part(name)["slots"]) {
        // The slot for what is worn stands alone. A part that has none gives its own slots even
        // when worn is set.
        if (worn && slot == name + "_dress") return {slot};
        if (slot != name + "_dress" && slot != name + "_box" && slot != name + "_cut") result.push_back(slot);
    }
    return result;
}

// A bone stands in the file after the one it hangs on; slots stand in drawing order.
void skeleton::add_bone(json& bones, const std::string& name) const {
    const json& part = this->part(name);
    // Parts may share a bone, and the recursion below may have added it already; the first part to
    // bring it sets its place.
    if (std::ranges::any_of(bones, [&](const json& bone) { return bone["name"] == part["bone"]; })) return;
    json bone = {{"name", part["bone"]}};
    // A part that hangs on nothing gets a bone without parent, place or turn.
    if (const std::string on = part["on"]; !on.empty()) {
        add_bone(bones, on);
        const json& parent = this->part(on);
        const place at = in_bone(on, {part["joint"][0], part["joint"][1]});
        bone.update({{"parent", parent["bone"]}, {"x", at.x}, {"y", at.y}});
        // A bone inherits its parent's turn, so only the difference is written: axes of 50 on a
        // parent's 20 give 30, or -30 when mirrored.
        if (const double turn = axes(part) - axes(parent)) bone["rotation"] = side_ * turn;
        if (!part["soft"]) bone["transform"] = "noScale";  // a squashed body doesn't squash what hangs on it
    }
    bones.push_back(bone);
}

json skeleton::record() const {
    json bones = json::array(), slots = json::array(), events = json::object();
    for (const auto& [name, part] : rig_["parts"].items()) {
        add_bone(bones, name);
        for (const json& slot : part["slots"]) {
            slots.push_back({{"name", slot}, {"bone", part["bone"]}});
            // The slots of a hidden part are listed without an attachment, so they start out
            // empty.
            if (!part["hidden"]) slots.back()["attachment"] = part["shown"];
        }
    }
    for (const json& event : rig_["events"]) events[event.get<std::string>()] = json::object();
    return {{"skeleton", json::object()}, {"bones", bones}, {"slots", slots}, {"skins", skins_}, {"events", events}};
}

}  // namespace bake
