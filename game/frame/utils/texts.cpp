/*
 * Finds the game's texts in the table of the chosen language and fills in values. set_language
 * picks a language, points `curr_lang` at its table, tells the engine and stores the choice in the
 * session. find_text reads from that table and sets the language itself if nobody has done so yet.
 */
#include "game/frame/utils/texts.hpp"

#include "engine/device.hpp"
#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/services/notifications.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"

namespace utils {
namespace {

using engine::json;

// Points at a table owned elsewhere; null until the first set_language.
const json* curr_lang = nullptr;

const json* entry(const json* table, std::string_view key) {
    // Accepting null lets a missing group and a missing key take the same way in find_text.
    if (!table || !table->is_object()) return nullptr;
    const auto found = table->find(key);
    return found == table->end() ? nullptr : &*found;
}

void fill_in(std::string& text, const std::vector<std::string>& values) {
    std::size_t from = 0;
    for (const auto& value : values) {
        const auto place = text.find("%s", from);
        if (place == text.npos) return;
        text.replace(place, 2, value);
        // Searching goes on behind the inserted value, so a "%s" within it is left alone. "%s of
        // %s" with 3 and 10 becomes "3 of %s", then "3 of 10". Surplus values are ignored, surplus
        // marks stay.
        from = place + value.size();
    }
}

}  // namespace

const json& language_table(int index) {
    // The index has to be one that find_language knows; set_language makes sure of that before it
    // calls.
    return engine::files::data("languages/" + find_language(index)->file + ".json");
}

int get_device_language() {
    const int own = language_of(engine::device::locale());
    if (tavrin_settings.use_device_language && own) return own;
    return find_language(tavrin_settings.default_language) ? tavrin_settings.default_language : 1;
}

void set_language(int index) {
    const auto choose = [](int chosen) {
        session.language_index = chosen;
        saveSession();
    };
    // Has to come before the lines below, which read the saved index and rely on there being one.
    if (!session.language_index) {
        choose(get_device_language());
        if (tavrin_settings.use_device_language && language_of(engine::device::locale()))
            logEvent("select_content", {{"content_type", "init_language"},
                                        {"item_id", find_language(*session.language_index)->name_english}});
    }
    // An unknown index, 0 among them, gives way to the saved one, and if that is unknown as well,
    // to 1.
    if (!find_language(index)) index = *session.language_index;
    if (!find_language(index)) index = 1;
    curr_lang = &language_table(index);
    engine::set_text_language(find_language(index)->code);
    // Saves just a real change, including the case that an unknown saved index was replaced by 1.
    if (session.language_index != index) choose(index);
    print_debug("Lib languages", "set language:", find_language(index)->name_english);
    // Done at the end, when the new table is in place, so texts looked up on the way are in the
    // new language.
    if (session.notifications && services::lib_notification.initialized())
        services::lib_notification.register_notifications();
}

std::string find_text(std::string_view key, std::string_view group, const std::vector<std::string>& values) {
    if (!curr_lang) set_language();
    const auto* found = entry(group.empty() ? curr_lang : entry(curr_lang, group), key);
    // A key that leads to a group and not to a text counts as missing.
    if (found && found->is_string()) {
        auto text = found->get<std::string>();
        fill_in(text, values);
        return text;
    }
    return tavrin_settings.debug ? "-- " + std::string(key.empty() ? "missing" : key) + " --" : "";
}

}  // namespace utils
