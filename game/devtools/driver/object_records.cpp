/*
 * Searches and describes the stage by walking it from the top, parents before their parts. On the
 * way down the walk learns the collections of each game object it enters, so that a part can be
 * matched by the key its owner gave it as well as by its own names. find() and first() run this
 * walk with a visitor and start with the stage's parts. tree() shares the naming but descends
 * through branch(), which begins with the stage itself and stops at a given depth.
 */
#include "game/devtools/driver/object_records.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/display/game_object.hpp"
#include "game/display/drawn_skeleton.hpp"

namespace {

using engine::display_object;
using engine::json;
using names = std::vector<std::string>;

double rounded(double value) { return std::round(value * 100) / 100; }

// Walks over the stage and knows, for each object, the keys under which the objects above hold it.
class walk {
public:
    explicit walk(std::function<void(display_object&, const names&, const std::string& path)> visit)
        : visit_(std::move(visit)) {}

    // Learning comes before the parts are visited, or their keys in this owner would be missing
    // from their names and paths. A part without a name stands in the path by its kind.
    void below(const display_object& top, const std::string& path) {
        if (auto* owner = dynamic_cast<const game_object*>(&top)) learn(*owner);
        top.each_part([&](display_object& part) {
            const names known = names_of(part);
            const std::string here = path + "/" + (known.empty() ? part.kind() : known.front());
            visit_(part, known, here);
            below(part, here);
        });
    }

    // The order counts: the first name is the one used in paths and in the tree, so an object's
    // own name goes before `idx`, `id` and the keys. Empty names and repeats are dropped.
    names names_of(const display_object& object) const {
        names all;
        const auto add = [&](const std::string& name) {
            if (!name.empty() && std::ranges::find(all, name) == all.end()) all.push_back(name);
        };
        add(object.name);
        if (auto* named = dynamic_cast<const game_object*>(&object)) add(named->idx), add(named->id);
        for (auto [key, end] = keys_.equal_range(&object); key != end; ++key) add(key->second);
        return all;
    }

    void learn(const game_object& owner) {
        const auto add = [&](const auto& collection) {
            for (auto& [key, held] : collection) {
                if (held) keys_.emplace(held.get(), key);
            }
        };
        add(owner.items), add(owner.groups), add(owner.layers);
    }

private:
    std::function<void(display_object&, const names&, const std::string&)> visit_;
    // One object may be held under several keys or by several owners, hence a multimap. Keys are
    // never removed, so a walk serves a single query and isn't kept.
    std::multimap<const display_object*, std::string> keys_;
};

// Hidden parts are left out with all they hold, but the object asked about isn't tested itself.
std::string shown_text(const display_object& object) {
    if (auto* text = dynamic_cast<const engine::text*>(&object)) return text->content();
    std::string all;
    object.each_part([&](display_object& part) {
        const std::string next = part.visible ? shown_text(part) : "";
        if (!next.empty()) all += (all.empty() ? "" : " ") + next;
    });
    return all;
}

// All skeletons that an object is or holds.
using skeletons = std::vector<std::shared_ptr<const drawn_skeleton>>;
void add_skeletons(const display_object& object, skeletons& all) {
    if (auto* group = dynamic_cast<const skeleton_group*>(&object)) {
        if (auto drawn = group->skeleton.lock()) all.push_back(std::move(drawn));
    }
    object.each_part([&](display_object& part) { add_skeletons(part, all); });
}

// Tracks that play nothing are left out: with clips on tracks 0 and 2 the keys are "0" and "2".
json clips_of(const drawn_skeleton& skeleton) {
    json clips = json::object();
    for (int track = 0; track < skeleton.state->tracks(); ++track)
        if (auto playing = skeleton.state->current(track)) clips[std::to_string(track)] = playing->clip->name;
    return clips;
}

json bounds_of(const display_object& object) {
    const engine::box all = object.content_bounds();
    return {rounded(all.x_min), rounded(all.y_min), rounded(all.x_max), rounded(all.y_max)};
}

json record_of(const display_object& object, const std::string& path) {
    json made = {{"path", path},
                 {"kind", object.kind()},
                 {"bounds", bounds_of(object)},
                 {"visible", object.shown()},
                 {"alpha", rounded(object.alpha)},
                 {"scale", {rounded(object.x_scale), rounded(object.y_scale)}},
                 {"rotation", rounded(object.rotation)}};
    if (const std::string text = shown_text(object); !text.empty()) made["text"] = text;
    skeletons drawn;
    add_skeletons(object, drawn);
    // With two or more skeletons inside it would be unclear whose clips these are, so a record has
    // them for exactly one.
    if (drawn.size() == 1) made["clips"] = clips_of(*drawn[0]), made["batches"] = drawn[0]->batches;
    return made;
}

json branch(walk& names, const display_object& object, int depth) {
    if (auto* owner = dynamic_cast<const game_object*>(&object)) names.learn(*owner);
    json made = {{"kind", object.kind()}, {"bounds", bounds_of(object)}, {"visible", object.shown()}};
    if (const auto known = names.names_of(object); !known.empty()) made["name"] = known.front();
    if (depth > 0) {
        // The first push_back turns the missing "children" into an array, so objects without
        // parts, and those at depth 0, have no such key.
        object.each_part([&](display_object& part) { made["children"].push_back(branch(names, part, depth - 1)); });
    }
    return made;
}

}  // namespace

json object_records::find(std::string_view name) {
    json found = json::array();
    walk([&](const display_object& object, const names& known, const std::string& path) {
        if (std::ranges::find(known, name) != known.end()) found.push_back(record_of(object, path));
    }).below(engine::stage(), "");
    return found;
}

display_object* object_records::first(std::string_view name) {
    display_object* found = nullptr;
    // The walk has no way to stop early. It runs on after a hit, and the test of `found` keeps the
    // first match.
    walk([&](display_object& object, const names& known, const std::string&) {
        if (!found && std::ranges::find(known, name) != known.end()) found = &object;
    }).below(engine::stage(), "");
    return found;
}

json object_records::tree(int depth) {
    // The visitor is empty because branch() uses the walk for names alone and never calls below().
    walk names({});
    return branch(names, engine::stage(), depth);
}
