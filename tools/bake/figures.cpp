/*
 * Turns each folder of art/ that has a skins.json into recipes for its figures. figure_recipes()
 * reads the table, adds the bodies made by `looks`, picks the rig and makes a key of the inputs;
 * nothing is drawn until a recipe is run. A figure then draws each look once, hangs the pictures
 * into its skeleton skin by skin, and lays those that were hung on sheets. Hanging must come
 * first, since hung_ decides what goes onto a sheet. Clothes laid out for a wardrobe take a
 * shorter way, from the drawing straight to a picture.
 */
#include "tools/bake/figures.hpp"

#include <algorithm>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>

#include "tools/bake/cores.hpp"
#include "tools/bake/drawing.hpp"
#include "tools/bake/pictures.hpp"
#include "tools/bake/sheet.hpp"
#include "tools/bake/skeleton.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

// A skin of the table: the name of a drawing, or a record with `drawing` and, where needed, `colours` and `without`.
struct skin {
    // The look is the drawing's name with the colours added: "coat" with a red sleeve and a blue
    // hem gives "coat-red-blue". `without`, `in` and `size` stay out of it, since they change only
    // how pictures are hung, not the pictures.
    skin(std::string name, const json& entry)
        : name(std::move(name)), drawing(entry.is_string() ? entry : entry.at("drawing")) {
        look = drawing;
        if (entry.is_string()) return;
        colours = entry.value("colours", colours);
        for (const auto& [part, colour] : colours.items()) look += "-" + colour.get<std::string>();
        for (const json& part : entry.value("without", json::array())) without.insert(part);
        in = entry.value("in", in);
        size = entry.value("size", size);
    }

    std::string name, drawing, look;  // skins with the same look share their pictures
    json colours = json::object();
    std::set<std::string> without;
    json in;  // a held thing's parts of the rig; none: the hands
    double size = 1;
};

// Some skins are several things.
json things(const json& entry) { return entry.is_array() ? entry : json::array({entry}); }

// A skin without colours keeps those of the drawing and doesn't need the palette.
std::unique_ptr<drawing> open(const fs::path& folder, const skin& skin) {
    auto result = std::make_unique<drawing>(folder / (skin.drawing + ".svg"));
    if (!skin.colours.empty()) result->recolour(skin.colours, read_json("art/palette.json"));
    return result;
}

// One skeleton of a table, good for a single make(): served() moves the pictures out of looks_, so
// a second call would find them gone.
class figure {
public:
    // The target's size is multiplied into the drawing scale: at 2 pixels a point and size .5, the
    // parts are drawn at scale 1.
    figure(const fs::path& folder, const json& table, const json& rig, const json& target)
        : folder_(folder), table_(table), target_(target), points_(table.at("points")),
          scale_(resolution() * target.value("size", 1.0)), skeleton_(rig, target.at("unit")) {}

    dish make() {
        const std::vector<skin> bodies = skins("bodies"), clothes = skins("clothes"), held = skins("held");
        std::map<std::string, std::pair<const skin*, bool>> looks;
        // Skins of the same look fall together here, so each look is drawn once. The pointers stay
        // valid because the three vectors don't change any more.
        for (const auto* group : {&bodies, &clothes, &held})
            for (const skin& skin : *group) looks[skin.look] = {&skin, group == &held};
        const skin faces("", table_.value("faces", json("")));
        if (!faces.drawing.empty()) looks[faces.look] = {&faces, false};
        // All entries are made before the cores start. Each job then only assigns to its own
        // entry, and the map isn't rebuilt while others search it.
        for (const auto& [look, _] : looks) looks_[look];
        on_all_cores(looks, [&](auto& look) { looks_.at(look.first) = draw(*look.second.first, look.second.second); });

        for (const skin& body : bodies) add_body(body);
        for (const skin& garment : clothes) add_garment(garment);
        for (const skin& thing : held) add_held(thing);
        return served();
    }

private:
    using place = skeleton::place;

    // An empty or missing `skins` in the target lets the whole group in. An entry that is a list
    // gives several skins of one name, one for each thing.
    std::vector<skin> skins(const char* group) const {
        const json only = target_.value("skins", json::array()), entries = table_.value(group, json::object());
        std::vector<skin> result;
        for (const auto& [name, entry] : entries.items())
            if (only.empty() || std::ranges::find(only, json(name)) != only.end())
                for (const json& thing : things(entry)) result.emplace_back(name, thing);
        return result;
    }

    // A held thing becomes one picture without its shadow; bodies, clothes and faces come apart
    // into their parts. The try around the whole body puts the drawing's file into the message.
    std::vector<part> draw(const skin& skin, bool in_one) const try {
        const auto drawing = open(folder_, skin);
        if (!in_one) return drawing->parts(scale_);
        drawing->leave_out("shadow");
        std::vector<part> result(1);
        result[0] = drawing->in_one(scale_);
        return result;
    } catch (const std::exception& problem) {
        throw std::runtime_error((folder_ / skin.drawing).string() + ".svg: " + problem.what());
    }

    // Where a picture's middle lies, in the rig's units.
    place middle(const json& entry) const {
        // The anchor is the share of the size at which x or y lies. With x 10, width 40, anchor_x
        // 0 and 2 points a unit, the middle is (10 + .5 * 40) / 2 = 15; an anchor of .5 adds
        // nothing.
        auto at = [&](const char* axis, const char* anchor, const char* size) {
            return entry.value(axis, 0.0) + (.5 - entry.value(anchor, .5)) * entry[size].get<double>();
        };
        return {at("x", "anchor_x", "width") / points_, -at("y", "anchor_y", "height") / points_};
    }

    // Hangs a picture into the slots of its part, and into those of the same part in front of the body.
    void hang(const std::string& part, const std::string& state, bool worn, const std::string& region,
              const json& entry, place middle) {
        // served() puts only the regions noted here on a sheet.
        hung_.insert(region);
        for (const std::string& shown : {part, part + "_over"}) {
            // The part in front takes the picture only if the rig has it and marks it hidden.
            if (shown != part && !(skeleton_.has(shown) && skeleton_.part(shown)["hidden"])) continue;
            // Without a state, the picture goes under the name that the rig gives as "shown" for
            // the part.
            const std::string name = state.empty() ? skeleton_.part(shown)["shown"].get<std::string>() : state;
            for (const std::string& slot : skeleton_.slots(shown, worn))
                skeleton_.add_picture(shown, slot, name, region, middle, entry["width"].get<double>() / points_,
                                      entry["height"].get<double>() / points_);
        }
    }

    void add_body(const skin& body) {
        skeleton_.start_skin(body.name);
        std::map<std::string, place> joints;
        for (const part& drawn : looks_.at(body.look)) {
            const std::string part = drawn.entry["name"];
            if (body.without.contains(part)) continue;
            // Only parts that are hung leave a joint. The faces of a part that this body lacks or
            // leaves out are therefore skipped below, unless the rig hides that part.
            joints[part] = {drawn.entry["x"].get<double>() / points_, -drawn.entry["y"].get<double>() / points_};
            hang(part, "", false, body.look + "/" + part, drawn.entry, middle(drawn.entry));
        }
        if (!table_.contains("faces")) return;
        const std::string faces = table_["faces"];
        for (const part& face : looks_.at(faces)) {  // each is drawn around its joint
            const std::string state = face.entry["name"], part = skeleton_.part_of_state(state);
            if (skeleton_.part(part)["hidden"] && !joints.contains(part)) {  // what no body has: a flame
                const json& joint = skeleton_.part(part)["joint"];
                joints[part] = {joint[0], joint[1]};
            }
            if (!joints.contains(part)) continue;
            json entry = face.entry;
            // With x and y at 0, middle() gives only the way from the joint to the picture's
            // middle, which is then added to this body's own joint.
            entry["x"] = entry["y"] = 0;
            const place offset = middle(entry), joint = joints[part];
            hang(part, state, false, faces + "/" + state, entry, {joint.x + offset.x, joint.y + offset.y});
        }
    }

    // The corners go around the outline, so that the box doesn't cross itself. A middle at (5, 5)
    // with half sizes 2 and 1 gives (3, 4), (3, 6), (7, 6), (7, 4).
    std::vector<place> around(place at, const json& entry) const {
        const double w = entry["width"].get<double>() / points_ / 2, h = entry["height"].get<double>() / points_ / 2;
        return {{at.x - w, at.y - h}, {at.x - w, at.y + h}, {at.x + w, at.y + h}, {at.x + w, at.y - h}};
    }

    void add_garment(const skin& garment) {
        // Parts listed here belong to the laid-out picture alone and are skipped when the garment
        // is worn.
        const json unworn = table_.value("/laid_out/only"_json_pointer, json::array());
        const json covers = table_.value("covers", json::object());
        skeleton_.start_skin(garment.name);
        for (const part& drawn : looks_.at(garment.look)) {
            const std::string part = drawn.entry["name"];
            if (garment.without.contains(part) || std::ranges::find(unworn, json(part)) != unworn.end()) continue;
            const place at = middle(drawn.entry);
            hang(part, "", true, garment.look + "/" + part, drawn.entry, at);
            skeleton_.add_box(part, around(at, drawn.entry));
            // This is reached only for parts that are hung, so a part left out hides nothing.
            if (covers.contains(part)) skeleton_.hide(covers[part]);
        }
    }

    void add_held(const skin& thing) {
        skeleton_.start_skin(thing.name);
        json entry = looks_.at(thing.look).front().entry;
        // Only the measures on the skeleton change, in a copy of the entry. The pixels stay as
        // they are, so skins of different sizes can share one picture.
        for (const char* side : {"width", "height"}) entry[side] = entry[side].get<double>() * thing.size;
        for (const json& part : thing.in.is_null() ? table_.at("hands") : thing.in) {
            const json& joint = skeleton_.part(part)["joint"];
            // The thing's middle lies on the joint itself; the entry's own x, y and anchors play
            // no part.
            const place middle{joint[0], joint[1]};
            // The region must match the look and entry name that served() puts together, or the
            // picture is missing from the sheet.
            hang(part, "", false, thing.look + "/whole", entry, middle);
            skeleton_.add_box(part, around(middle, entry));
        }
    }

    // Each look has a sheet of its own, so that the game reads only what somebody wears.
    dish served() {
        const std::string files = target_.at("files");
        dish result;
        json regions = json::array(), pages = json::array();
        for (auto& [look, parts] : looks_) {
            std::vector<piece_of_sheet> pieces;
            for (part& part : parts)
                if (const auto region = look + "/" + std::string(part.entry["name"]); hung_.contains(region))
                    pieces.push_back({region, std::move(part.picture)});
            // A look of which nothing was hung gets no page, so the numbers of the sheets have no
            // gaps.
            if (pieces.empty()) continue;
            bitmap sheet = lay_on_sheet(pieces);

            const std::string texture = files + "sheet_" + std::to_string(pages.size() + 1) + ".png";
            // Kept as doubles, so that the divisions for u and v aren't cut to whole numbers, and
            // taken before the sheet is moved away.
            const double width = sheet.width, height = sheet.height;
            pages.push_back({{"name", look}, {"texture", {{"type", "image"}, {"filename", texture}}},
                             {"width", sheet.width}, {"height", sheet.height}});
            for (const piece_of_sheet& p : pieces) {
                const int w = p.pixels.width, h = p.pixels.height;
                // The page was added just above, so pages.size() is its number counted from 1. A
                // piece at x 4, 100 wide, on a sheet of 208 gets u 4 / 208 and u2 104 / 208 = .5.
                regions.push_back({{"name", p.name}, {"index", p.name}, {"page", pages.size()}, {"x", p.x}, {"y", p.y},
                                   {"width", w}, {"height", h}, {"u", p.x / width}, {"v", p.y / height},
                                   {"u2", (p.x + w) / width}, {"v2", (p.y + h) / height},
                                   {"offsetX", 0}, {"offsetY", 0}, {"originalWidth", w}, {"originalHeight", h},
                                   {"rotate", false}, {"degrees", 0}});
            }
            result.pictures.push_back({texture, std::move(sheet), width / resolution(), height / resolution()});
        }
        result.files[files + "atlas.json"] = {{"regions", regions}, {"pages", pages}};
        result.files[files + "skeleton.json"] = skeleton_.record();
        return result;
    }

    fs::path folder_;
    json table_, target_;
    double points_, scale_;
    skeleton skeleton_;
    std::map<std::string, std::vector<part>> looks_;  // pictures of each look
    std::set<std::string> hung_;                      // pictures that some skin shows
};

// Clothes as they lie in a wardrobe: a picture for each, "FILES<skin>.png".
dish lay_out(const fs::path& folder, const json& table) {
    const json &how = table["laid_out"], &clothes = table["clothes"];
    dish result;
    for (const auto& [name, entry] : clothes.items()) {
        const auto drawing = open(folder, skin(name, entry));
        for (const json& part : how.at("without")) drawing->leave_out(part);
        // These pictures belong to no skeleton, so they are drawn at the plain resolution, without
        // a target's size.
        part whole = drawing->in_one(resolution());
        result.pictures.push_back({how.at("files").get<std::string>() + name + ".png", std::move(whole.picture),
                                   whole.entry["width"], whole.entry["height"]});
    }
    return result;
}

// Every body once more in each of the table's `looks`: "animal_*_head" makes "animal_1_head" of "animal_1".
void add_looks(json& table) {
    // These are copies, because the loops must go over the bodies as they were while new ones are
    // added to the table.
    const json bodies = table["bodies"], looks = table.value("looks", json::object());
    for (const auto& [names, look] : looks.items())
        for (const auto& [body, drawn] : bodies.items()) {
            std::string name = names;
            // What follows the last underscore replaces the star. A body without an underscore
            // gives its whole name, since npos + 1 is 0. A pattern without a star throws.
            name.replace(name.find('*'), 1, body.substr(body.rfind('_') + 1));
            json& made = table["bodies"][name] = drawn.is_string() ? json{{"drawing", drawn}} : drawn;
            // The look's fields win over those of the body.
            made.update(look);
        }
}

// Must see the table after add_looks(), so that drawings named only by a look are found too.
std::set<std::string> drawings_of(const json& table) {
    std::set<std::string> result = {table.value("faces", "")};
    for (const char* group : {"bodies", "clothes", "held"}) {
        const json skins = table.value(group, json::object());
        for (const auto& [name, entry] : skins.items())
            for (const json& thing : things(entry)) result.insert(skin(name, thing).drawing);
    }
    result.erase("");
    return result;
}

// The rig that the table asks for, with the events of all books that move these figures.
json rig_of(const json& table, const std::vector<json>& rigs) {
    json rig;
    std::set<std::string> events;
    for (const json& book : rigs) {
        if (book["rig"] != table.at("rig")) continue;
        // Where several books have this rig, the last one's record is kept, while the events of
        // them all are joined in a set, each once and sorted.
        rig = book;
        for (const json& event : book["events"]) events.insert(event);
    }
    if (rig.is_null()) throw std::runtime_error("no clip book has the rig " + table["rig"].dump());
    rig["events"] = events;
    return rig;
}

void add_recipes(std::vector<recipe>& recipes, const fs::path& folder, json table, const std::vector<json>& rigs) {
    add_looks(table);
    const json rig = rig_of(table, rigs);

    // The key takes in the tools, the rig, the table with its looks added, the settings, and each
    // drawing with those it takes in. If an input were left out, a change to it would go unnoticed
    // and the cached result would be used again.
    digest key = tool_digest("tools/bake");
    key.add(rig.dump()).add(table.dump()).add_file("art/pictures.json").add_file("art/palette.json");
    for (const std::string& drawing : drawings_of(table)) {
        const fs::path drawn = folder / (drawing + ".svg");
        key.add_file(drawn);
        for (const fs::path& other : taken_in_by(drawn)) key.add_file(other);
    }
    // Each target is added to a copy of the key, so a change to one leaves the others' keys alone.
    // The lambdas capture by value, because they run after these locals are gone.
    for (const json& target : table.at("skeletons"))
        recipes.push_back({target.at("files"), digest(key).add(target.dump()),
                           [=] { return figure(folder, table, rig, target).make(); }});
    // The laid-out clothes depend on no target, so they take the common key as it is.
    if (table.contains("laid_out"))
        recipes.push_back({folder.filename().string() + "-clothes", key, [=] { return lay_out(folder, table); }});
}

}  // namespace

std::vector<recipe> figure_recipes(const std::vector<json>& rigs) {
    std::vector<recipe> result;
    // The path is relative, so the working folder must be the project's. Folders without a
    // skins.json are passed over.
    for (const auto& folder : fs::directory_iterator("art")) {
        const fs::path file = folder.path() / "skins.json";
        if (!fs::exists(file)) continue;
        const json table = read_json(file);
        try {
            add_recipes(result, folder.path(), table, rigs);
        } catch (const std::exception& problem) {
            throw std::runtime_error(file.string() + ": " + problem.what());
        }
    }
    return result;
}

}  // namespace bake
