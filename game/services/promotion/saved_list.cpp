#include "game/services/promotion/saved_list.hpp"

#include "game/frame/utils/table_files.hpp"
#include "game/frame/waits.hpp"

using engine::json;

json saved_list::read(const char* file) {
    json kept = utils::loadTable(file);
    return kept.is_object() ? kept : json::object();
}

bool saved_list::is_fresh(const char* update_file, int days) {
    constexpr double a_day = 86400;                   // seconds
    const json updated = read(update_file).value("last_update", json());
    return updated.is_number() && !waits::have_passed(days * a_day, updated);
}
