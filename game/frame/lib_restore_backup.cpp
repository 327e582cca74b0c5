#include "game/frame/lib_restore_backup.hpp"

#include <ctime>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/services.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/table_files.hpp"

namespace lib_restore_backup {
namespace {

using engine::json;
namespace files = engine::files;

constexpr auto stamp = "app_state.json";
constexpr auto tag = "LIB_RESTORE_BACKUP";

void write_stamp() {
    const auto now = engine::clock::calendar();
    const auto date = engine::clock::local_time(now);
    char text[64];
    std::strftime(text, sizeof text, "%c", &date);
    utils::saveTable({{"first_run", now}, {"date", text}}, stamp);
}

// Only what the game itself has written: the folder may hold more. The save goes last: a game that is killed in between
// asks again, instead of mixing a new save with old rooms.
void start_new_game() {
    utils::print_debug(tag, "START NEW GAME");
    const auto remove = [](const std::filesystem::path& file) {
        std::error_code failed;
        std::filesystem::remove(file, failed);  // a folder only when it is empty
        if (failed) utils::print_debug(tag, file.string(), failed.message());
    };
    const auto documents = files::path(files::folder::documents, "").parent_path();
    for (const auto& name : files::made()) {
        if (name == save_file::name) continue;
        auto file = documents / name;
        for (const char* leftover : {".damaged", ".new", ""}) remove(file.string() + leftover);
        while ((file = file.parent_path()) != documents) remove(file);
    }
    for (const char* part : {".damaged", ".new", "-journal", ""}) remove((documents / save_file::name).string() + part);
}

}  // namespace

void check(std::function<void()> go_on) {
    const bool stamped = utils::fileExists(stamp);
    if (!tavrin_settings.can_use_android_backup) {
        if (!stamped) write_stamp();  // an edition that would ask may open this game one day
        return go_on();
    }
    if (stamped) {
        if (utils::loadTable(stamp).is_null()) write_stamp();  // it can't be read, but it says enough
        return go_on();
    }
    const auto save = save_file::read();
    if (!save.is_object() || !save.contains("is_autobackup_mode")) {
        utils::print_debug(tag, save.is_null() ? "WARNING: NEW GAME" : "WARNING: UPDATED GAME");
        write_stamp();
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
