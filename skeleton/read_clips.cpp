/*
 * Reads the timelines of one animation from JSON into a clip. Each reader looks up what its keys
 * move in the skeleton data, adds the keys to the shared lists of times and ways, and appends one
 * value, name, offset or order entry for each key. Names in the JSON become indices here, and
 * setup values are worked into the numbers where a field asks for it, so playing needs neither.
 * Lines find their numbers by position in the shared lists, so a line's values have to be complete
 * before the next value line is begun.
 */
#include "skeleton/read_clips.hpp"

#include <algorithm>

#include "skeleton/reading.hpp"

namespace skeletal {

void clip_reader::read(const json& record) {
    read_slots(part(record, "slots"));
    read_bones(part(record, "bones"));
    read_constraints(record);
    read_deforms(part(record, "deform"));
    // Both spellings are accepted; "drawOrder" wins if both are there.
    read_order(part(record, record.contains("drawOrder") ? "drawOrder" : "draworder"));
    read_events(part(record, "events"));
}

// ---- keys -----------------------------------------------------------------------------------------------------------

clip::line clip_reader::add_keys(const json& keys, bool curved) {
    // With 10 times stored, 3 keys give first 10 and last 12. No keys give a last one below the
    // first, a range in which `clip::find` finds no key.
    clip::line line{static_cast<int>(made_.times.size()), static_cast<int>(made_.times.size() + keys.size()) - 1};
    for (const json& key : keys) {
        made_.times.push_back(number(key, "time"));
        // Lines that can't blend are stepped throughout, and a "curve" in their keys is ignored.
        made_.ways.push_back(curved ? clip::linear : clip::stepped);
        if (auto way = key.find("curve"); way == key.end() || !curved) {
            continue;
        } else if (*way == "stepped") {
            made_.ways.back() = clip::stepped;
        } else {
            made_.ways.back() = static_cast<int>(made_.curves.size());
            made_.curves.push_back(
                {{way->get<float>(), number(key, "c2")}, {number(key, "c3", 1), number(key, "c4", 1)}});
        }
    }
    // `clip::find` searches by halves and needs sorted times. Equal times pass; the later key then
    // wins. The line was just appended, so its times run to the end of the list.
    if (!std::is_sorted(made_.times.begin() + line.first, made_.times.end())) throw error("Keys out of order");
    if (!keys.empty()) made_.duration = std::max(made_.duration, made_.times.back());
    return line;
}

// Records where the line's numbers will begin, before any are there. The caller must then append
// `width` numbers for each key. The reference holds only until the next value line is added.
clip::value_line& clip_reader::add_line(const json& keys, int place, int width, bool curved) {
    int values = static_cast<int>(made_.values.size());
    made_.value_lines.push_back({add_keys(keys, curved), place, width, values, false});
    return made_.value_lines.back();
}

// Scales each number first, then unwinds angles, and brings in the setup value last, so that
// angles are compared as the keys give them.
void clip_reader::read_values(const json& keys, int place, std::initializer_list<field> fields, bool angle) {
    add_line(keys, place, static_cast<int>(fields.size())).angle = angle;
    // The last unwound angle, without setup. Keys of 170 and -170 become 170 and 190, so mixing
    // them turns 20 degrees instead of 340 back. One variable serves the whole line, which suits
    // only lines with a single field.
    float before = 0;
    for (const json& key : keys) {
        int at = place;
        for (const field& each : fields) {
            float value = number(key, each.name, each.otherwise) * each.scale, setup = into_.setup[at++];
            // From key to key an angle goes the shorter way round.
            if (angle) value = before += shorter_way(value - before);
            if (each.setup == base::add) value += setup;
            if (each.setup == base::multiply) value *= setup;
            made_.values.push_back(value);
        }
    }
}

// ---- timelines ------------------------------------------------------------------------------------------------------

void clip_reader::read_bones(const json& bones) {
    // What a key leaves out falls back to 0 where the setup is added and to 1 where it multiplies,
    // so the setup value remains. A scale of 1.5 on a setup of 2 is stored as 3.
    for (const auto& [name, timelines] : bones.items()) {
        int at = into_.bone_places(need(into_.findBone(name), "Bone not found: ", name));
        for (const auto& [kind, keys] : timelines.items()) {
            if (kind == "rotate") read_values(keys, at + place::rotation, {{"angle", 0, 1, base::add}}, true);
            else if (kind == "translate")
                read_values(keys, at + place::x, {{"x", 0, scale_, base::add}, {"y", 0, scale_, base::add}});
            else if (kind == "scale")
                read_values(keys, at + place::scale_x, {{"x", 1, 1, base::multiply}, {"y", 1, 1, base::multiply}});
            else if (kind == "shear")
                read_values(keys, at + place::shear_x, {{"x", 0, 1, base::add}, {"y", 0, 1, base::add}});
            else throw error("Invalid timeline type for a bone: " + kind + " (" + name + ")");
        }
    }
}

void clip_reader::read_slots(const json& slots) {
    for (const auto& [name, timelines] : slots.items()) {
        int slot = need(into_.findSlot(name), "Slot not found: ", name);
        for (const auto& [kind, keys] : timelines.items()) {
            if (kind == "attachment") {
                clip::attachment_line line{add_keys(keys, false), slot, {}};
                for (const json& key : keys) {
                    const json& shown = part(key, "name");
                    // A null name becomes the empty string, which stands for showing nothing.
                    line.names.push_back(shown.is_null() ? "" : shown.get<std::string>());
                }
                made_.attachment_lines.push_back(std::move(line));
            } else if (kind == "color") {
                read_colours(keys, slot, "color", nullptr);
            } else if (kind == "twoColor") {
                read_colours(keys, slot, "light", "dark");
            } else {
                throw error("Invalid frame type for a slot: " + kind + " (" + name + ")");
            }
        }
    }
}

void clip_reader::read_colours(const json& keys, int slot, const char* light, const char* dark) {
    // The width has to match what the loop appends: red, green, blue and alpha, and with a dark
    // colour three more, since its alpha is dropped. Colours replace the setup instead of building
    // on it.
    add_line(keys, into_.slot_places(slot), dark ? 7 : 4);
    for (const json& key : keys) {
        colour c = read_colour(key.value(light, ""));
        made_.values.insert(made_.values.end(), {c.r, c.g, c.b, c.a});
        if (!dark) continue;
        c = read_colour(key.value(dark, "000000"));
        made_.values.insert(made_.values.end(), {c.r, c.g, c.b});
    }
}

void clip_reader::read_constraints(const json& record) {
    // Shared lookup for the three kinds; their numbers 0, 1 and 2 follow the order of the
    // alternatives in `constraint::rule`.
    auto each = [&](const char* list, const char* missing, std::size_t kind, auto&& read) {
        for (const auto& [name, timelines] : part(record, list).items()) {
            int index = need(find_constraint(into_, name, kind), missing, name);
            read(timelines, into_.constraint_places(index), into_.constraints[index]);
        }
    };
    each("ik", "IK constraint not found: ", 0, [&](const json& keys, int at, const constraint&) {
        // The same keys make two lines: mix and softness blend along the curves, while the three
        // numbers from `bend` on are switches and have to jump. Their times are therefore stored
        // twice.
        read_values(keys, at + place::ik_mix, {{"mix", 1}, {"softness", 0, scale_}});
        add_line(keys, at + place::bend, 3, false);
        for (const json& key : keys) {
            const auto reach = read_reach(key);
            made_.values.insert(made_.values.end(), reach.begin(), reach.end());
        }
    });
    each("transform", "Transform constraint not found: ", 1, [&](const json& keys, int at, const constraint&) {
        read_values(keys, at, {{"rotateMix", 1}, {"translateMix", 1}, {"scaleMix", 1}, {"shearMix", 1}});
    });
    each("path", "Path constraint not found: ", 2, [&](const json& timelines, int at, const constraint& of) {
        const auto& rule = std::get<path_rule>(of.rule);
        for (const auto& [kind, keys] : timelines.items()) {
            if (kind == "position") {
                // A percentage is a share of the path and must not be scaled; a distance must. The
                // same goes for spacing.
                read_values(keys, at + place::position, {{"position", 0, rule.percent_position ? 1 : scale_}});
            } else if (kind == "spacing") {
                read_values(keys, at + place::spacing,
                            {{"spacing", 0, rule.spacing == path_rule::spacing_mode::percent ? 1 : scale_}});
            } else if (kind == "mix") {
                read_values(keys, at + place::path_rotate_mix, {{"rotateMix", 1}, {"translateMix", 1}});
            } else {
                throw error("Invalid timeline type for a path constraint: " + kind + " (" + of.name + ")");
            }
        }
    });
}

void clip_reader::read_deforms(const json& skins) {
    for (const auto& [skin_name, slots] : skins.items()) {
        auto skin = into_.findSkin(skin_name);
        if (!skin) throw error("Skin not found: " + skin_name);
        for (const auto& [slot_name, attachments] : slots.items()) {
            int slot = need(into_.findSlot(slot_name), "Slot not found: ", slot_name);
            for (const auto& [name, keys] : attachments.items()) {
                const auto* bent = skin->find(slot, name);
                if (!bent) throw error("Deform attachment not found: " + name);
                // The line keeps the outline object itself, because attachments that share it bend
                // together.
                clip::deform_line line{add_keys(keys, true), slot, (*bent)->outline, {}};
                // A weighted outline takes an offset for each influence, not for each vertex.
                std::size_t count = line.outline->bendable();
                for (const json& key : keys) {
                    // Keys store only a run of changed numbers, and the rest stay 0. "offset"
                    // counts single coordinates, not points: from 3 on, two values set y of point
                    // 1 and x of point 2.
                    std::size_t first = line.offsets.size(), next = key.value("offset", 0);
                    line.offsets.resize(first + count);
                    for (const json& value : part(key, "vertices")) {
                        // Checked before each write. It also stops a negative "offset", which has
                        // become a huge unsigned number.
                        if (next >= count * 2) throw error("Invalid vertices");
                        vec2& at = line.offsets[first + next / 2];
                        (next++ % 2 ? at.y : at.x) = value.get<float>() * scale_;
                    }
                }
                made_.deform_lines.push_back(std::move(line));
            }
        }
    }
}

void clip_reader::read_order(const json& keys) {
    // Without keys no line is made, so a clip has either no order line or one.
    if (keys.empty()) return;
    clip::order_line line{add_keys(keys, false), {}};
    for (const json& key : keys) line.orders.push_back(read_offsets(part(key, "offsets")));
    made_.order_lines.push_back(std::move(line));
}

// Slots with an offset take their new places; the others fill the gaps in their old order.
std::vector<std::uint16_t> clip_reader::read_offsets(const json& offsets) const {
    int count = static_cast<int>(into_.slots.size());
    // -1 marks a free place. With slots a, b, c, d and an offset of -2 for c, c takes place 0 and
    // the others follow as a, b, d.
    std::vector<int> order(count, -1);
    std::vector<bool> moved(count);
    for (const json& each : offsets) {
        std::string name = each.at("slot");
        int slot = need(into_.findSlot(name), "Slot not found: ", name), to = slot + each.value("offset", 0);
        // Rejects a place outside the list, a place already taken and a slot named twice. This
        // keeps as many gaps as there are unmoved slots, so the filling below can't run past the
        // end.
        if (to < 0 || to >= count || order[to] >= 0 || moved[slot]) throw error("Invalid draw order offset: " + name);
        order[to] = slot, moved[slot] = true;
    }
    int next = 0;
    for (int& slot : order) {
        if (slot >= 0) continue;
        while (moved[next]) ++next;
        slot = next++;
    }
    return {order.begin(), order.end()};
}

void clip_reader::read_events(const json& keys) {
    for (const json& key : keys) {
        std::string name = key.at("name");
        auto about = std::find_if(into_.events.begin(), into_.events.end(),
                                  [&](const event_data& e) { return e.name == name; });
        if (about == into_.events.end()) throw error("Event not found: " + name);
        // Starts as a copy of the event's own data; the key then overrides what it names. `audio`
        // is not among those fields and stays as it was.
        event made{*about, number(key, "time")};
        made.intValue = key.value("int", about->intValue);
        made.floatValue = number(key, "float", about->floatValue);
        made.stringValue = key.value("string", about->stringValue);
        made.volume = number(key, "volume", about->volume);
        made.balance = number(key, "balance", about->balance);
        // Events don't pass through `add_keys`, so they have to extend the duration themselves.
        made_.duration = std::max(made_.duration, made.time);
        made_.events.push_back(std::move(made));
    }
    // Events may come in any order, unlike other keys. Those at the same time keep their order
    // from the file.
    std::stable_sort(made_.events.begin(), made_.events.end(),
                     [](const event& a, const event& b) { return a.time < b.time; });
}

}  // namespace skeletal
