/*
 * Turns one settings entry into an ad_hook. all_fields first merges the entry with its packed
 * record, and the constructor then reads everything from the merged fields, keeping a default
 * wherever a number is missing.
 */
#include "game/lib_ads/ad_hook.hpp"

#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/numbers.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::json, utils::as_number;

namespace {

constexpr const char* texts_for_networks[] = {"pid", "sid", "tid", "yAlign", "size", "banner_size", "url_params"};
constexpr const char* numbers_for_networks[] = {"banner_width", "banner_height"};

// False counts as missing too, so a field that the entry sets to false is filled from "par".
bool absent(const json& value) { return value.is_null() || value == json(false); }

// Most fields arrive in "par", a record written as a text; those of the entry itself come first.
json all_fields(json entry) {
    // Without a readable record in "par" this is null, and the entry stays as it came.
    const json more = utils::decode(utils::as_text(entry.value("par", json()))).value_or(json());
    if (more.is_object())
        for (const auto& [key, value] : more.items())
            if (absent(entry.value(key, json()))) entry[key] = value;
    return entry;
}

}  // namespace

ad_hook::ad_hook(const json& entry) {
    const json fields = all_fields(entry);
    const auto field = [&](const char* name) { return fields.value(name, json()); };
    provider = utils::as_text(field("p"));
    kind = utils::as_text(field("ty"));
    priority = as_number(field("pr")).value_or(0);
    cap = as_number(field("cap")).value_or(cap);
    count_together = as_number(field("mid")).value_or(0);
    not_twice = field("fpe") == 1;
    opens = as_number(field("s")) == 1;
    for (const char* name : texts_for_networks)
        if (const json value = field(name); !absent(value)) ids[name] = utils::as_text(value);
    // What is absent stays out of `ids`, so that call_value can fall back on the configured value.
    for (const char* name : numbers_for_networks)
        if (const auto value = as_number(field(name))) ids[name] = *value;
    // Whichever field holds an object is taken for a place with caps; a limit it lacks stays
    // empty.
    for (const auto& [place, value] : fields.items())
        if (value.is_object())
            caps[place] = {as_number(value.value("shows_per_day", json())), as_number(value.value("shows_per_hour", json()))};
}
