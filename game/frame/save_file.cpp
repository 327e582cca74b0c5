#include "game/frame/save_file.hpp"

#include <memory>

#include <sqlite3.h>

#include "engine/files.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace save_file {
namespace {

using engine::json;
namespace files = engine::files;

// Open between the first and the last statement of one operation.
class connection {
public:
    connection() {
        sqlite3* opened = nullptr;
        result_ = sqlite3_open(files::path(files::folder::documents, name).c_str(), &opened);
        database_.reset(opened);
    }

    // Answers the last result: SQLITE_ROW with the text of the first column in `column`, or SQLITE_DONE.
    int run(const char* statement, const std::string* parameter = nullptr, std::string* column = nullptr) {
        sqlite3_stmt* prepared = nullptr;
        result_ = sqlite3_prepare_v2(database_.get(), statement, -1, &prepared, nullptr);
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owned(prepared, sqlite3_finalize);
        if (result_ != SQLITE_OK) return result_;
        if (parameter) sqlite3_bind_text(prepared, 1, parameter->data(), static_cast<int>(parameter->size()), SQLITE_STATIC);
        result_ = sqlite3_step(prepared);
        if (const auto* text = result_ == SQLITE_ROW && column ? sqlite3_column_text(prepared, 0) : nullptr)
            column->assign(reinterpret_cast<const char*>(text), sqlite3_column_bytes(prepared, 0));
        return result_;
    }

    bool changed_a_row() const { return result_ == SQLITE_DONE && sqlite3_changes(database_.get()) == 1; }
    std::string error() const { return sqlite3_errmsg(database_.get()); }

private:
    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> database_{nullptr, sqlite3_close};
    int result_ = SQLITE_OK;
};

bool write(const char* statement, const json& save) {
    const auto text = utils::base64_encode(save.dump(-1, ' ', false, json::error_handler_t::replace));
    connection database;
    database.run(statement, &text);
    if (database.changed_a_row()) return true;
    utils::print_debug("LIB_DATABASE", "ERROR: the save can't be written:", database.error());
    return false;
}

}  // namespace

json read() {
    if (!files::exists(files::folder::documents, name)) return nullptr;
    std::string text;
    int result;
    {
        connection database;
        result = database.run("SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'settings'");
        if (result == SQLITE_ROW)
            result = database.run("SELECT value FROM settings ORDER BY id DESC LIMIT 1", nullptr, &text);
    }
    if (result != SQLITE_ROW && result != SQLITE_DONE) files::set_aside(files::folder::documents, name);
    const auto decoded = json::parse(utils::base64_decode(text).value_or(""), nullptr, false);
    return decoded.is_discarded() ? json() : decoded;
}

bool append(const json& save) {
    connection().run("CREATE TABLE IF NOT EXISTS settings (id INTEGER PRIMARY KEY AUTOINCREMENT, value TEXT);");
    return write("INSERT INTO settings (value) VALUES (?)", save);
}

bool replace(const json& save) {
    return write("UPDATE settings SET value = ? WHERE id = (SELECT MAX(id) FROM settings)", save);
}

}  // namespace save_file
