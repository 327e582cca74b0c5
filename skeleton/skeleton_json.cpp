/*
 * Builds a skeleton's data from a JSON record: first the bones, slots, constraints and events with
 * their row of setup values, then the skins, then the clips. Bones, slots and constraints refer to
 * earlier ones by index, so the order of reading matters. In a lazy reading, skins are built by a
 * function left in the data, which holds the reader and the record. Lengths and places are
 * multiplied by the scale on the way in, angles and factors aren't.
 */
#include "skeleton/skeleton_json.hpp"

#include <algorithm>
#include <map>

#include "skeleton/read_clips.hpp"
#include "skeleton/read_skins.hpp"
#include "skeleton/reading.hpp"

namespace skeletal {

namespace {

// Fills one `skeleton_data` and keeps only references to it and to the record, so both must
// outlive it. `read` appends, and therefore runs once, on empty data.
class data_reader {
public:
    data_reader(const json& record, float scale, skeleton_data& into) : record_(record), scale_(scale), into_(into) {}

    void read() {
        const json& about = part(record_, "skeleton");
        if (about.is_object()) {
            into_.x = number(about, "x") * scale_, into_.y = number(about, "y") * scale_;
            into_.width = number(about, "width") * scale_, into_.height = number(about, "height") * scale_;
            into_.fps = number(about, "fps", 30);
        }
        // Bones, then slots, then constraints: that is how `bone_places`, `slot_places` and
        // `constraint_places` count into the setup row. Slots also look up bones by name, and path
        // constraints look up slots.
        for (const json& each : part(record_, "bones")) read_bone(each);
        for (const json& each : part(record_, "slots")) read_slot(each);
        for (const json& each : part(record_, "ik")) read_ik(each);
        for (const json& each : part(record_, "transform")) read_transform(each);
        for (const json& each : part(record_, "path")) read_path(each);
        sort_constraints();
        for (const auto& [name, each] : part(record_, "events").items())
            into_.events.push_back({.name = name, .intValue = each.value("int", 0), .floatValue = number(each, "float"),
                                    .stringValue = each.value("string", ""), .audio = each.value("audio", ""),
                                    .volume = number(each, "volume", 1), .balance = number(each, "balance")});
    }

private:
    // Each bone, slot and constraint takes its places of the setup pose as it is read.
    void set_up(std::initializer_list<float> values) {
        into_.setup.insert(into_.setup.end(), values);
        // Rounds up to whole stretches of 7 and fills with 0. After one bone, the five values of
        // an IK constraint make 12 numbers, and (12 + 6) / 7 * 7 gives 14.
        into_.setup.resize((into_.setup.size() + places - 1) / places * places);
    }

    int bone(const std::string& name, const char* missing = "Bone not found: ") const {
        return need(into_.findBone(name), missing, name);
    }

    void read_bone(const json& from) {
        bone_data made{.name = from.at("name")};
        within("bone " + made.name, [&] {
            // The bone itself isn't in the list yet, so a parent is found only if it stands
            // earlier in the record. This keeps a parent's index below its child's, on which
            // `find_followers` relies.
            if (from.contains("parent")) made.parent = bone(from["parent"], "Parent bone not found: ");
            made.length = number(from, "length") * scale_;
            made.inherit = choose<inherit>(from, "transform",
                                           {{"normal", inherit::all},
                                            {"onlyTranslation", inherit::only_place},
                                            {"noRotationOrReflection", inherit::no_rotation_or_reflection},
                                            {"noScale", inherit::no_scale},
                                            {"noScaleOrReflection", inherit::no_scale_or_reflection}});
            made.needs_skin = from.value("skin", false);
            set_up({number(from, "x") * scale_, number(from, "y") * scale_, number(from, "rotation"),
                    number(from, "scaleX", 1), number(from, "scaleY", 1), number(from, "shearX"),
                    number(from, "shearY")});
        });
        into_.bones.push_back(std::move(made));
    }

    void read_slot(const json& from) {
        slot_data made{.name = from.at("name")};
        within("slot " + made.name, [&] {
            made.bone = bone(from.at("bone"), "Slot bone not found: ");
            made.attachment = from.value("attachment", "");
            made.blend = choose<blend_mode>(from, "blend", {{"normal", blend_mode::normal},
                                                            {"additive", blend_mode::additive},
                                                            {"multiply", blend_mode::multiply},
                                                            {"screen", blend_mode::screen}});
            colour light = read_colour(from.value("color", "")), dark = read_colour(from.value("dark", "000000"));
            set_up({light.r, light.g, light.b, light.a, dark.r, dark.g, dark.b});
        });
        into_.slots.push_back(std::move(made));
    }

    // Reads what the three kinds share, then lets `read` add the target, the rule and the values.
    // `read` has to call `set_up` exactly once, with no more than 7 values, or the setup row falls
    // out of step with `constraints`.
    template <class Read>
    void read_constraint(const json& from, const char* kind, Read&& read) {
        constraint made{.name = from.at("name"), .order = from.value("order", 0)};
        made.needs_skin = from.value("skin", false);
        within(std::string(kind) + " constraint " + made.name, [&] {
            for (const json& name : from.at("bones")) made.bones.push_back(bone(name));
            if (made.bones.empty()) throw error("No bones");
            read(made);
        });
        into_.constraints.push_back(std::move(made));
    }

    void read_ik(const json& from) {
        read_constraint(from, "IK", [&](constraint& made) {
            if (made.bones.size() > 2) throw error("More than two bones");
            made.target = bone(from.at("target"), "Target bone not found: ");
            made.rule = ik_rule{.uniform = from.value("uniform", false)};
            const auto [bend, compress, stretch] = read_reach(from);
            set_up({number(from, "mix", 1), number(from, "softness") * scale_, bend, compress, stretch});
        });
    }

    void read_transform(const json& from) {
        read_constraint(from, "transform", [&](constraint& made) {
            made.target = bone(from.at("target"), "Target bone not found: ");
            // The offsets stand in the order of `place::bone`, so that they can be indexed by its
            // names; the 0 fills the place of shear_x.
            made.rule = transform_rule{
                .local = from.value("local", false),
                .relative = from.value("relative", false),
                .offset = {number(from, "x") * scale_, number(from, "y") * scale_, number(from, "rotation"),
                           number(from, "scaleX"), number(from, "scaleY"), 0, number(from, "shearY")}};
            set_up({number(from, "rotateMix", 1), number(from, "translateMix", 1), number(from, "scaleMix", 1),
                    number(from, "shearMix", 1)});
        });
    }

    void read_path(const json& from) {
        using spacing = path_rule::spacing_mode;
        using rotate = path_rule::rotate_mode;
        read_constraint(from, "path", [&](constraint& made) {
            const std::string target = from.at("target");
            made.target = need(into_.findSlot(target), "Target slot not found: ", target);
            path_rule rule{
                .percent_position = choose<bool>(from, "positionMode", {{"percent", true}, {"fixed", false}}),
                .spacing = choose<spacing>(
                    from, "spacingMode",
                    {{"length", spacing::length}, {"fixed", spacing::fixed}, {"percent", spacing::percent}}),
                .rotate = choose<rotate>(
                    from, "rotateMode",
                    {{"tangent", rotate::tangent}, {"chain", rotate::chain}, {"chainScale", rotate::chain_scale}}),
                .rotation = number(from, "rotation")};
            made.rule = rule;
            // Percentages don't grow with the figure, lengths do: at a scale of 2 a position of
            // 0.5 stays 0.5 by percent and becomes 1 when fixed. Spacing is scaled in both the
            // `length` and the `fixed` mode.
            set_up({number(from, "rotateMix", 1), number(from, "translateMix", 1),
                    number(from, "position") * (rule.percent_position ? 1 : scale_),
                    number(from, "spacing") * (rule.spacing == spacing::percent ? 1 : scale_)});
        });
    }

    // Constraints work in their order, whatever their kind; the pose keeps their values in the same order.
    void sort_constraints() {
        auto& all = into_.constraints;
        // Sorts indices instead of the constraints, because the values in the setup row have to
        // move along. Orders 2, 0, 1 give the indices 1, 2, 0. Equal orders keep the sequence of
        // reading: IK, transform, path.
        std::vector<std::size_t> order(all.size());
        for (std::size_t i = 0; i < order.size(); ++i) order[i] = i;
        std::stable_sort(order.begin(), order.end(), [&](auto a, auto b) { return all[a].order < all[b].order; });
        std::vector<constraint> sorted;
        std::vector<float> values;
        for (std::size_t from : order) {
            auto first = into_.setup.begin() + into_.constraint_places(static_cast<int>(from));
            // The values are gathered aside, since writing them back at once would overwrite
            // stretches that are still to be read.
            values.insert(values.end(), first, first + places);
            sorted.push_back(std::move(all[from]));
            find_followers(sorted.back());
        }
        std::copy(values.begin(), values.end(), into_.setup.begin() + into_.constraint_places(0));
        all = std::move(sorted);
    }

    // The constrained bones themselves are placed anew only where the constraint changes their own values.
    void find_followers(constraint& of) const {
        const auto* transform = std::get_if<transform_rule>(&of.rule);
        bool own = std::holds_alternative<ik_rule>(of.rule) || (transform && transform->local);
        std::vector<bool> moved(into_.bones.size());
        for (int i = 0; i < static_cast<int>(moved.size()); ++i) {
            bool constrained = std::find(of.bones.begin(), of.bones.end(), i) != of.bones.end();
            int parent = into_.bones[i].parent;
            // One pass is enough, as parents stand before their children. With bones 0, 1, 2 in a
            // chain and a constraint on 1, the followers are 1 and 2 for IK, but only 2 for a
            // path.
            moved[i] = constrained || (parent >= 0 && moved[parent]);
            if (moved[i] && (own || !constrained)) of.followers.push_back(i);
        }
    }

    const json& record_;
    float scale_;
    skeleton_data& into_;
};

}  // namespace

std::shared_ptr<skeleton_data> skeleton_json::readSkeletonData(std::shared_ptr<const json> record, bool lazy) {
    if (record->is_string()) {
        const auto& text = record->get_ref<const std::string&>();
        // Parsing is told not to throw; a discarded value marks the failure. `text` refers into
        // the record, which is therefore replaced only after its last use.
        json decoded = json::parse(text, nullptr, false);
        if (decoded.is_discarded()) throw error("Invalid JSON: " + text);
        record = std::make_shared<json>(std::move(decoded));
    }
    auto made = std::make_shared<skeleton_data>();
    data_reader(*record, scale, *made).read();

    if (lazy) {
        std::map<std::string, const json*, std::less<>> skins;
        // The map points into the record, so the function below holds the record as well. Where
        // two skins share a name, the later one counts.
        for (const json& each : part(*record, "skins")) skins[each.at("name")] = &each;
        // Throws `std::bad_weak_ptr` unless a shared pointer holds the reader. Atlas and scale are
        // looked up through it when a skin is built, so a scale changed meanwhile applies to that
        // skin.
        auto self = shared_from_this();
        made->build_skin = [self, record, skins = std::move(skins)](skeleton_data& into, std::string_view name) {
            auto found = skins.find(name);
            if (found == skins.end()) return;
            skin_reader skin(*self->atlas, self->scale, into);
            skin.read(*found->second);
            skin.link();
        };
        made->load_skin("default");
    } else {
        // One reader takes all the skins and links once, after the last; a lazy reading links
        // after each skin.
        skin_reader skin(*atlas, scale, *made);
        for (const json& each : part(*record, "skins")) skin.read(each);
        skin.link();
    }
    for (const auto& [name, clip] : part(*record, "animations").items()) readAnimation(clip, name, *made);
    return made;
}

void skeleton_json::readAnimation(const json& record, std::string_view name, skeleton_data& into) const {
    auto made = std::make_shared<clip>();
    made->name = name;
    within("clip " + made->name, [&] { clip_reader(scale, into, *made).read(record); });
    // The clip joins the list only after it has been read to its end, so an exception leaves the
    // animations as they were.
    into.animations.push_back(std::move(made));
}

}  // namespace skeletal
