#include "game/frame/lib_restore_backup.hpp"

#include <algorithm>
#include <ctime>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/kept_files.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/services/ui.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/table_files.hpp"

namespace lib_restore_backup {
namespace {

using engine::json;
namespace files = engine::files;

constexpr auto stamp = "app_state.json";
constexpr auto tag = "LIB_RESTORE_BACKUP";

// Its copy counts for nothing: a backup may bring that back. On a full disk it waits for room, before the save.
void write_stamp() {
    const auto now = engine::clock::calendar();
    const auto date = engine::clock::local_time(now);
    char text[64];
    std::strftime(text, sizeof text, "%c", &date);
    utils::saveTable({{"first_run", now}, {"date", text}}, stamp);
}

// Only what is the game's: the folder may hold more. The save goes last: a game that is killed in between asks again,
// instead of mixing a new save with old rooms.
void start_new_game() {
    utils::print_debug(tag, "START NEW GAME");
    auto names = kept_files::all();
    std::stable_partition(names.begin(), names.end(), [](const auto& name) { return !name.starts_with("zenko_school"); });
    const auto documents = files::path(files::folder::documents, "").parent_path();
    for (const std::filesystem::path name : names) {
        if (!files::remove(files::folder::documents, name.native())) utils::print_debug(tag, "can't be removed:", name.native());
        std::error_code not_empty;
        for (auto folder = name.parent_path(); !folder.empty(); folder = folder.parent_path())
            std::filesystem::remove(documents / folder, not_empty);
    }
}

}  // namespace

void check(std::function<void()> go_on) {
    if (const auto seen = files::read(files::folder::documents, stamp)) {
        if (!utils::decode(*seen)) write_stamp();  // it makes no sense, but it says enough
        return go_on();
    }
    const auto save = tavrin_settings.can_use_android_backup ? save_file::read() : json();
    if (!save.is_object() || !save.contains("is_autobackup_mode")) {
        utils::print_debug(tag, save.is_null() ? "WARNING: NEW GAME" : "WARNING: UPDATED GAME");
        write_stamp();  // in every store's game, since a save may move from one to another
        return go_on();
    }
    utils::print_debug(tag, "WARNING: RESTORED GAME");
    if (!save.value("/stats/coins"_json_pointer, json()).is_number()) return go_on();
    services::restored_game.ask(save, [go_on](bool keep) {
        if (!keep) start_new_game();
        write_stamp();
        go_on();
    });
}

}  // namespace lib_restore_backup
