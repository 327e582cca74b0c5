#include "game/frame/save_file.hpp"

#include <memory>
#include <stdexcept>

#include <sqlite3.h>

#include "engine/files.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/frame/utils/table_files.hpp"

namespace save_file {
namespace {

using engine::json;
namespace files = engine::files;
namespace fs = std::filesystem;

constexpr auto copy = "zenko_school.copy";
constexpr int wait_to_read = 1000, wait_to_write = 200;  // ms for a lock; what isn't written is tried again later

fs::path place(const std::string& of) { return files::path(files::folder::documents, of); }

// Open between the first and the last statement of one operation.
class connection {
public:
    connection(const fs::path& file, int patience) {
        sqlite3* opened = nullptr;
        result_ = sqlite3_open(file.c_str(), &opened);
        database_.reset(opened);
        sqlite3_busy_timeout(opened, patience);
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

json decode(const std::optional<std::string>& text) {
    const json save = utils::decode(text.value_or("")).value_or(json());
    const bool is_valid = save.is_object() && save.value("stats", json()).is_object() &&
                          save.value("owned_items", json()).is_object();
    return is_valid ? save : json();
}

std::string store(const fs::path& file, std::string_view record, bool in_new_row) {
    const std::string text = utils::base64_encode(record);
    connection database(file, wait_to_write);
    database.run("CREATE TABLE IF NOT EXISTS settings (id INTEGER PRIMARY KEY AUTOINCREMENT, value TEXT);");
    if (!in_new_row) database.run("UPDATE settings SET value = ? WHERE id = (SELECT MAX(id) FROM settings)", &text);
    if (in_new_row || !database.changed_a_row()) database.run("INSERT INTO settings (value) VALUES (?)", &text);
    return database.changed_a_row() ? "" : file.string() + ": " + database.error();
}
std::string in_new_row(const fs::path& file, std::string_view record) { return store(file, record, true); }
std::string in_newest_row(const fs::path& file, std::string_view record) { return store(file, record, false); }

bool write(const json& save, engine::writing how) {
    const auto record = utils::encode(save);
    const bool written = files::write(files::folder::documents, name, record, how);
    if (written) files::write_soon(files::folder::documents, copy, record);
    return written;
}

// The text of the newest row, "" without one; none: the file is damaged.
std::optional<std::string> read_newest(const fs::path& file) {
    if (fs::is_directory(file)) return {};
    std::string text;
    connection database(file, wait_to_read);
    int result = database.run("SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'settings'");
    if (result == SQLITE_ROW)
        result = database.run("SELECT value FROM settings ORDER BY id DESC LIMIT 1", nullptr, &text);
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR) return {};  // the last: its format
    if (result != SQLITE_ROW && result != SQLITE_DONE) throw std::runtime_error(database.error());
    return text;
}

// The damaged file is kept under another name. The new one takes its place in one step, so that a game which is killed
// here finds one or the other.
void renew(const json& save) {
    const fs::path file = place(name), fresh = file.string() + ".new";
    std::error_code failed;
    fs::remove(fresh, failed);
    if (save.is_null() || fs::is_directory(file) || !in_new_row(fresh, utils::encode(save)).empty())
        return files::set_aside(files::folder::documents, name);
    fs::copy_file(file, file.string() + ".damaged", fs::copy_options::overwrite_existing, failed);
    fs::remove(file.string() + "-journal", failed);
    fs::rename(fresh, file, failed);
}

}  // namespace

json read() {
    files::finish_writing();
    const fs::path file = place(name);
    if (!fs::exists(file)) return nullptr;
    const auto text = read_newest(file);
    json save = decode(utils::base64_decode(text.value_or("")));
    if (save.is_null()) save = decode(files::read(files::folder::documents, copy));
    if (!text) renew(save);
    return save;
}

bool append(const json& save) { return write(save, in_new_row); }
bool replace(const json& save) { return write(save, in_newest_row); }

void replace_soon(const json& save) {
    const auto record = utils::encode(save);
    files::write_soon(files::folder::documents, name, record, in_newest_row);
    files::write_soon(files::folder::documents, copy, record);
}

}  // namespace save_file
