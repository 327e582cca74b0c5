/*
 * Reads the animation modes of the heroes from a JSON file and answers questions about them. The
 * first call that needs the table makes table() build a reader, which expands names and shared
 * lists, drops clips without a file and reads each mode. Afterwards the table stays unchanged.
 * Mistakes in the data don't stop the game: a broken record is reported and left out, and names
 * that lead nowhere are gathered for unknown_names.
 */
#include "game/heroes/def_animation.hpp"

#include <algorithm>
#include <map>
#include <set>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace def_animation {

namespace {

using engine::json;

// "hold1..5" stands for five names; what has no range stands for itself.
clips expand(const std::string& text) {
    const auto dots = text.find("..");
    const auto is_digit = [&text](std::size_t at) { return at < text.size() && text[at] >= '0' && text[at] <= '9'; };
    // If the text starts with "..", dots - 1 wraps round to a huge position, which is_digit turns
    // down as beyond the end.
    if (dots == text.npos || !is_digit(dots - 1) || !is_digit(dots + 2)) return {text};
    // Finds where the number before the dots begins. In "hold1..5" the dots are at 5 and the
    // digits at 4, so "hold" is joined with 1 to 5. Leading zeros get lost: "a01..03" gives a1, a2
    // and a3. A falling range gives no names.
    const auto digits = text.find_last_not_of("0123456789", dots - 1) + 1;
    clips all;
    for (int i = std::stoi(text.substr(digits, dots - digits)); i <= std::stoi(text.substr(dots + 2)); ++i)
        all.push_back(text.substr(0, digits) + std::to_string(i));
    return all;
}

// Does all its work in the constructor and keeps a reference to the shared lists, so the data has
// to live at least as long. read builds one mode out of list, range and join; `name_` tells join
// which mode it is working for.
class reader {
public:
    explicit reader(const json& data) : lists_(data.at("lists")) {
        for (const auto& [names, record] : data.at("modes").items())
            for (const std::string& name : expand(names)) try {
                // The right side is evaluated before the entry is made, so a record that throws
                // leaves no empty mode behind.
                modes[name] = read(record, name);
            } catch (const json::exception& mistake) {
                engine::report_error("data/heroes/modes.json: " + name + ": " + mistake.what());
            }
        // Needs a pass of its own after the reading, since a mode may name one that comes later in
        // the file. A mode left out because of an error is missing here as well.
        for (const auto& [name, mode] : modes)
            for (const auto& [key, other] : {std::pair{": go_back_to_mode", mode.go_back_to_mode}, {": next", mode.next}})
                if (!other.empty() && !modes.contains(other)) unknown.insert(name + key + ": there is no mode " + other);
    }

    std::map<std::string, mode, std::less<>> modes;
    std::set<std::string> unknown;

private:
    // "@standing" is the shared list of that name, "#" the number of the mode.
    clips join(const json& list) {
        clips all;
        for (const std::string entry : list) {
            if (entry.starts_with('@') && lists_.contains(entry.substr(1))) {
                // Shared lists may name further lists, which are followed to the end; hence a list
                // must not lead back to itself. A "@" name without a list falls through and is
                // treated as a clip.
                std::ranges::copy(join(lists_.at(entry.substr(1))), std::back_inserter(all));
                continue;
            }
            std::string text = entry;
            // In the mode "sit3" the entry "down#" becomes "down3"; in a mode without a number at
            // its end the "#" just vanishes. This applies to shared lists too, and happens before
            // the range is expanded.
            if (text.ends_with('#'))
                text.replace(text.size() - 1, 1, name_.substr(name_.find_last_not_of("0123456789") + 1));
            // A clip without a file is noted and left out, so the finished lists name just clips
            // that were found.
            for (const std::string& clip : expand(text))
                has_clip(clip) ? all.push_back(clip) : void(unknown.insert(name_ + ": art/motion has no clip " + clip));
        }
        return all;
    }

    clip_list list(const json& record) {
        clip_list made;
        // Three forms are understood: a plain array or an object with "clips" serves both
        // postures, an object with "normal" and "sitting" serves each by its own. If one of these
        // two is missing, at() throws and the whole mode is left out. Null gives an empty list.
        if (record.is_array()) {
            made.normal = made.sitting = join(record);
        } else if (record.contains("clips")) {
            made.normal = made.sitting = join(record["clips"]);
        } else if (record.is_object()) {
            made.normal = join(record.at("normal")), made.sitting = join(record.at("sitting"));
        }
        if (record.is_object())
            made.chance = record.value("chance", 100), made.in_order = record.value("in_order", false);
        return made;
    }

    static whole_range range(const json& record) {
        // A single number stands for a range without width: 3 becomes 3 to 3. An array with fewer
        // than two entries throws, which drops the mode.
        if (record.is_number()) return {record.get<int>(), record.get<int>()};
        return {record.at(0).get<int>(), record.at(1).get<int>()};
    }

    mode read(const json& from, const std::string& name) {
        // Has to be set before the first list is read, because join takes the number for "#" and
        // the name for its messages from here.
        name_ = name;
        mode made;
        made.start = list(from.value("start", json()));
        made.idle = list(from.value("idle", json()));
        made.end = list(from.value("end", json()));
        made.loop = list(from.value("loop", json()));
        // An array of objects gives one list for each object, with a chance of its own. Anything
        // else but null is a single list: ["a", "b"] makes one entry with two clips.
        if (const json random = from.value("random", json());
            random.is_array() && !random.empty() && random[0].is_object())
            for (const json& part : random) made.random.push_back(list(part));
        else if (!random.is_null())
            made.random = {list(random)};
        made.hanging = join(from.value("hanging", json::array()));
        made.override_clip = from.value("override", "");

        made.sequence = from.value("sequence", false);
        made.start_count = range(from.value("start_count", json(1)));
        made.idle_before = range(from.value("idle_before", json(1)));
        made.idle_after = range(from.value("idle_after", json(1)));
        made.random_count = range(from.value("random_count", json(1)));
        // Without the key the default of the structure stays, unlike the counts above, which fall
        // back to 1.
        if (from.contains("loops")) made.loops = range(from["loops"]);
        if (from.contains("delay")) made.delay = range(from["delay"]);
        made.time_scale = from.value("time_scale", 1.0f);

        made.go_back_to_mode = from.value("go_back_to_mode", "");
        made.next = from.value("next", "");
        made.returns = from.value("returns", false);
        made.is_reaction = from.value("is_reaction", false);
        made.force_randoms = from.value("force_randoms", false);
        made.dont_cancel_on_move = from.value("dont_cancel_on_move", false);
        made.cant_hit = from.value("cant_hit", false);
        made.cant_eat = from.value("cant_eat", false);
        // What the record doesn't list under "can" isn't allowed.
        const clips can = from.value("can", clips());
        auto may = [&](std::string_view what) { return std::ranges::find(can, what) != can.end(); };
        made.can_breathe = may("breathe");
        // The setting is read while the table is built, so changing it later has no effect on the
        // modes.
        made.can_fart = may("fart") && !tavrin_settings.disable_crude_humor;
        made.can_wish = may("wish");
        made.can_speak = may("speak");
        made.can_hold_item = may("hold_item");
        return made;
    }

    const json& lists_;
    std::string name_;  // of the mode that is being read
};

const reader& table() {
    // Built on the first call and kept until the program ends, so the file is evaluated once.
    static const reader read(engine::files::data("data/heroes/modes.json"));
    return read;
}

}  // namespace

int whole_range::any() const { return engine::random_int(min, max); }

const mode* find(std::string_view name) {
    // The map compares without making a string of the name. The pointer handed out stays valid, as
    // the table isn't changed any more.
    const auto found = table().modes.find(name);
    return found == table().modes.end() ? nullptr : &found->second;
}

std::vector<std::string> names() {
    std::vector<std::string> all;
    for (const auto& [name, mode] : table().modes) all.push_back(name);
    return all;
}

bool has_clip(std::string_view name) {
    return engine::files::exists(engine::files::folder::resources,
                                 dirs_def::spine + ("animations/anim_" + std::string(name) + ".json"));
}

const std::vector<std::string>& unknown_names() {
    // Copied once out of a set, so the messages are sorted and none appears twice. The first call
    // loads the table if that hasn't happened yet.
    static const std::vector<std::string> all(table().unknown.begin(), table().unknown.end());
    return all;
}

}  // namespace def_animation
