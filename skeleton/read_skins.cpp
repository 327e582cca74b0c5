/*
 * Turns skin records into skins with attachments and adds them to the skeleton. `read` looks up
 * bones, constraints and slots by name, so the skeleton must hold those before a skin is read.
 * `read_attachment` branches by type; regions and meshes come out with an outline and its places
 * on an atlas page. A linked mesh starts with an empty outline and an entry in `linked_`, and
 * `link` later completes the same attachment object that the skin already holds.
 */
#include "skeleton/read_skins.hpp"

#include "skeleton/reading.hpp"

namespace skeletal {

namespace {

// Places on the image become places on the atlas page.
void lay_on_page(attachment& made, const outline& shape, const atlas_region& region) {
    made.page = region.page;
    made.on_page.clear();
    for (vec2 place : shape.image) made.on_page.push_back(region.on_page(place));
}

}  // namespace

void skin_reader::read(const json& record) {
    auto made = std::make_shared<skin>(record.value("name", ""));
    within("skin " + made->name, [&] {
        for (const json& name : part(record, "bones"))
            made->bones.push_back(need(into_.findBone(name.get<std::string>()), "Skin bone not found:  ", name));
        // The order matters: `find_constraint` compares the place in this list with the index of
        // the constraint's rule, so "ik" must stay 0, "transform" 1 and "path" 2.
        constexpr struct { const char *list, *missing; } kinds[] = {
            {"ik", "Skin IK constraint not found:  "},
            {"transform", "Skin transform constraint not found:  "},
            {"path", "Skin path constraint not found:  "},
        };
        for (std::size_t kind = 0; kind < std::size(kinds); ++kind)
            for (const json& name : part(record, kinds[kind].list))
                made->constraints.push_back(need(find_constraint(into_, name, kind), kinds[kind].missing, name));

        for (const auto& [slot_name, attachments] : part(record, "attachments").items()) {
            int slot = need(into_.findSlot(slot_name), "Slot not found: ", slot_name);
            for (const auto& [key, each] : attachments.items())
                within("attachment " + key, [&, &key = key, &each = each] { made->set(slot, key, read_attachment(each, key, slot)); });
        }
    });
    into_.skins.push_back(made);
    if (made->name == "default") into_.defaultSkin = made;
}

std::shared_ptr<const attachment> skin_reader::read_attachment(const json& record, const std::string& key, int slot) {
    using kind = attachment::kind;
    auto made = std::make_shared<attachment>();
    made->name = record.value("name", key);
    made->tint = read_colour(record.value("color", ""));

    std::string type = record.value("type", "region");
    if (type == "region") {
        read_region(record, *made);
    } else if (type == "mesh") {
        read_mesh(record, *made);
    } else if (type == "linkedmesh") {
        // The empty outline keeps the pointer valid until `link` replaces it. The entry keeps a
        // pointer to the region, so the atlas must stay in place until then.
        made->type = kind::mesh;
        made->outline = std::make_shared<outline>();
        linked_.push_back({made, &find_region(record, *made), slot, record.value("skin", "default"),
                           record.at("parent").get<std::string>(), record.value("deform", true)});
    } else if (type == "point") {
        made->type = kind::point;
        made->rotation = number(record, "rotation");
        const vec2 place = vec2{number(record, "x"), number(record, "y")} * scale_;
        made->outline = std::make_shared<outline>(outline{.points = {place}});
    } else {
        // A record without a type was taken as a region above, so `choose` finds the key here and
        // throws for a name that isn't in the list.
        made->type = choose<kind>(
            record, "type", {{"boundingbox", kind::bounding_box}, {"path", kind::path}, {"clipping", kind::clipping}});
        made->outline = std::make_shared<outline>(read_vertices(record, record.at("vertexCount").get<std::size_t>()));
    }

    if (made->type == kind::clipping) {
        std::string end = record.value("end", "");
        // Without an end slot the index is the number of slots, one past the last, which no slot
        // has.
        made->end_slot = end.empty() ? static_cast<int>(into_.slots.size())
                                     : need(into_.findSlot(end), "Clipping end slot not found: ", end);
    } else if (made->type == kind::path) {
        made->closed = record.value("closed", false);
        made->constant_speed = record.value("constantSpeed", true);
        // Lengths are distances along the path, so they take the same scale as its vertices.
        for (const json& length : part(record, "lengths")) made->lengths.push_back(length.get<float>() * scale_);
        std::size_t vertices = made->outline->size();
        // Vertices come in threes, at least two of them. Without constant speed the lengths are
        // needed too, at least one fewer than the threes: 12 vertices make 4 threes, so 3 lengths
        // pass and 2 throw.
        if (vertices < 6 || vertices % 3 != 0 || (!made->constant_speed && made->lengths.size() + 1 < vertices / 3))
            throw error("Invalid path");
    }
    return made;
}

// The path falls back to the attachment's name, which must be set before this call.
const atlas_region& skin_reader::find_region(const json& record, attachment& made) const {
    std::string path = record.value("path", made.name);
    const atlas_region* found = images_.findRegion(path);
    if (!found) throw error("Region not found in atlas: " + path);
    return *found;
}

void skin_reader::read_region(const json& record, attachment& made) const {
    const atlas_region& region = find_region(record, made);
    outline shape;
    // What was cut off around the image is not drawn, but counts for its size.
    float width = region.originalWidth, height = region.originalHeight;
    // Edges of the kept part as fractions of the whole image. With an original width of 100, an
    // offset of 10 and a width of 80, left is 0.1 and right is 0.9. The vertical offset counts
    // from the bottom while image places count from the top, hence the `1 -`.
    float left = region.offsetX / width, right = (region.offsetX + region.width) / width;
    float bottom = 1 - region.offsetY / height, top = 1 - (region.offsetY + region.height) / height;
    shape.image = {{left, top}, {left, bottom}, {right, bottom}, {right, top}};
    vec2 size{number(record, "width", width) * number(record, "scaleX", 1),
              number(record, "height", height) * number(record, "scaleY", 1)};
    for (vec2 place : shape.image) {
        // Measured from the centre of the whole image, with y turned upwards: at size 100 by 50
        // the image place (0.1, 0.1) becomes (-40, 20). The turn comes before the shift, so the
        // attachment turns about its own centre.
        vec2 corner = turned({(place.x - 0.5f) * size.x, (0.5f - place.y) * size.y}, number(record, "rotation"));
        shape.points.push_back((corner + vec2{number(record, "x"), number(record, "y")}) * scale_);
    }
    // Two triangles that share the corners 0 and 2, in the order in which `shape.image` lists
    // them.
    shape.triangles = {0, 1, 2, 2, 3, 0};
    lay_on_page(made, shape, region);
    made.outline = std::make_shared<outline>(std::move(shape));
}

void skin_reader::read_mesh(const json& record, attachment& made) const {
    made.type = attachment::kind::mesh;
    const json& image = record.at("uvs");
    // The image places tell how many vertices there are, two numbers each; `read_vertices` needs
    // that count to tell the two layouts apart.
    outline shape = read_vertices(record, image.size() / 2);
    for (std::size_t i = 0; i + 1 < image.size(); i += 2)
        shape.image.push_back({image[i].get<float>(), image[i + 1].get<float>()});
    for (const json& corner : record.at("triangles")) {
        shape.triangles.push_back(corner.get<std::uint16_t>());
        // An index must name an existing vertex: with 4 vertices, 3 passes and 4 throws.
        if (shape.triangles.back() >= shape.image.size()) throw error("Invalid triangle");
    }
    if (shape.triangles.size() % 3 != 0) throw error("Invalid triangle");
    // Must come before the move below, which empties `shape`.
    lay_on_page(made, shape, find_region(record, made));
    made.outline = std::make_shared<outline>(std::move(shape));
}

// Either x and y of each vertex, or the number of its bones and for each of them index, x, y and weight.
outline skin_reader::read_vertices(const json& record, std::size_t count) const {
    outline shape;
    const json& list = record.at("vertices");
    std::size_t next = 0;
    // `at` throws when the list ends in the middle of a vertex, so a short list is an error and
    // isn't read past its end.
    auto take = [&] { return list.at(next++).get<float>(); };
    // Four vertices with 8 numbers are plain points. Bound to one bone each they would take 20: a
    // bone count and four numbers per vertex.
    if (list.size() == count * 2) {
        while (next < list.size()) {
            float x = take(), y = take();
            shape.points.push_back(vec2{x, y} * scale_);
        }
        return shape;
    }
    while (next < list.size()) {
        shape.bones.push_back(static_cast<std::uint16_t>(take()));
        for (int n = shape.bones.back(); n > 0; --n) {
            int bone = static_cast<int>(take());
            if (bone < 0 || bone >= static_cast<int>(into_.bones.size()))
                throw error("Bone not found: " + std::to_string(bone));
            float x = take(), y = take(), weight = take();
            // The place is measured from this bone and is scaled; the weight is a share and stays
            // as it is. Influences of all vertices lie in one row, and `shape.bones` tells how
            // many belong to each.
            shape.influences.push_back({bone, vec2{x, y} * scale_, weight});
        }
    }
    if (shape.bones.size() != count) throw error("Invalid vertices");
    return shape;
}

void skin_reader::link() {
    for (linked_mesh& link : linked_) {
        within("linked mesh " + link.mesh->name, [&] {
            // The parent's skin may not be in the skeleton yet, so it is asked for by name before
            // the search that counts.
            if (!into_.findSkin(link.skin)) into_.load_skin(link.skin);
            auto skin = into_.findSkin(link.skin);
            if (!skin) throw error("Skin not found: " + link.skin);
            const auto* parent = skin->find(link.slot, link.parent);
            // Having no triangles rules out points, paths and the like, and also a linked mesh
            // whose own turn in this list is still to come.
            if (!parent || (*parent)->outline->triangles.empty()) throw error("Parent mesh not found: " + link.parent);
            // With an outline object of its own a mesh doesn't follow the clips that bend its parent.
            const auto& shape = (*parent)->outline;
            // Sharing the pointer has an effect in `skeleton::find_attachment`: a slot that
            // changes between two attachments with the same outline object keeps its bent offsets.
            link.mesh->outline = link.bends_along ? shape : std::make_shared<outline>(*shape);
            // The outline is the parent's but the region is the mesh's own, so one shape can show
            // different images.
            lay_on_page(*link.mesh, *shape, *link.region);
        });
    }
    linked_.clear();
}

}  // namespace skeletal
