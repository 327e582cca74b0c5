/*
 * Turns a save into the bytes of an SQLite file and back, without SQLite touching the disk itself.
 * For writing, `in_newest_row` loads the present file into memory, puts the record as base64 into
 * the newest row and replaces the file as a whole. For reading, `understand` takes that row, or a
 * bare record, decodes it and checks its shape. `read` and `write` hand these two functions to the
 * engine's file keeping.
 */
#include "game/frame/save_file.hpp"

#include <cstring>
#include <memory>

#include <sqlite3.h>

#include "engine/files.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/frame/utils/table_files.hpp"

namespace save_file {
namespace {

using engine::json;
namespace fs = std::filesystem;

// In memory: its file is read and written as a whole.
class database {
public:
    explicit database(std::string_view file) {
        sqlite3* opened = nullptr;
        sqlite3_open(":memory:", &opened);
        database_.reset(opened);
        if (file.empty()) return;
        // SQLite takes this buffer over, frees it on closing and may enlarge it, so it has to come
        // from SQLite's own allocator.
        auto* bytes = static_cast<unsigned char*>(sqlite3_malloc64(file.size()));
        std::memcpy(bytes, file.data(), file.size());
        const auto size = static_cast<sqlite3_int64>(file.size());
        sqlite3_deserialize(opened, "main", bytes, size, size, SQLITE_DESERIALIZE_FREEONCLOSE | SQLITE_DESERIALIZE_RESIZEABLE);
    }

    // Answers the text of the first column, if there is a row.
    std::string run(const char* statement, const std::string& parameter = "") {
        sqlite3_stmt* prepared = nullptr;
        if (sqlite3_prepare_v2(database_.get(), statement, -1, &prepared, nullptr) != SQLITE_OK) return "";
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> owned(prepared, sqlite3_finalize);
        // SQLITE_STATIC makes no copy: the parameter outlives the statement, which is finalized on
        // return. For statements without a placeholder the bind fails harmlessly, and its result
        // is ignored.
        sqlite3_bind_text(prepared, 1, parameter.data(), static_cast<int>(parameter.size()), SQLITE_STATIC);
        const auto* text = sqlite3_step(prepared) == SQLITE_ROW ? sqlite3_column_text(prepared, 0) : nullptr;
        return text ? std::string(reinterpret_cast<const char*>(text), sqlite3_column_bytes(prepared, 0)) : "";
    }

    bool changed_a_row() const { return sqlite3_changes(database_.get()) == 1; }

    std::string file() const {
        sqlite3_int64 size = 0;
        const std::unique_ptr<unsigned char, decltype(&sqlite3_free)> bytes(
            sqlite3_serialize(database_.get(), "main", &size, 0), sqlite3_free);
        return {reinterpret_cast<const char*>(bytes.get()), static_cast<std::size_t>(size)};
    }

private:
    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> database_{nullptr, sqlite3_close};
};

// In an empty table MAX(id) is null, so the update matches no row and the insert follows. In a
// damaged database the statements fail, no row counts as changed, and the answer is false.
bool store(database& rows, const std::string& text) {
    rows.run("CREATE TABLE IF NOT EXISTS settings (id INTEGER PRIMARY KEY AUTOINCREMENT, value TEXT);");
    rows.run("UPDATE settings SET value = ? WHERE id = (SELECT MAX(id) FROM settings)", text);
    if (!rows.changed_a_row()) rows.run("INSERT INTO settings (value) VALUES (?)", text);
    return rows.changed_a_row();
}

// Older rows stay in the file, unless it has been damaged meanwhile.
std::string in_newest_row(const fs::path& file, std::string_view record) {
    database rows(engine::read_file(file).value_or("")), fresh("");
    const std::string text = utils::base64_encode(record);
    // The empty database is tried only when the old one takes no row. `stored` is then false if
    // that worked, and `fresh` is written; if both fail, it is true and the old content goes back.
    const bool stored = store(rows, text) || !store(fresh, text);
    std::error_code none;
    fs::remove(file.string() + "-journal", none);  // an earlier version was killed; it belongs to the old content
    return engine::replace_file(file, (stored ? rows : fresh).file());
}

}  // namespace

// What still waits for the disk, and the copies of earlier versions, are the bare record.
std::optional<json> understand(const std::string& content) {
    // Neither an SQLite file nor base64 text begins with a brace, so the first character tells the
    // two forms apart.
    const bool is_record = content.starts_with('{');
    const auto text = is_record ? content
                                : utils::base64_decode(database(content).run("SELECT value FROM settings ORDER BY id DESC LIMIT 1"));
    auto save = utils::decode(text.value_or(""));
    // A missing "stats" or "owned_items" becomes null here, which is no object, so such a save
    // counts as damaged.
    const bool is_valid = save && save->is_object() && save->value("stats", json()).is_object() &&
                          save->value("owned_items", json()).is_object();
    return is_valid ? save : std::nullopt;
}

json read() { return engine::files::recall(name, understand).value_or(nullptr); }

void write(const json& save) { engine::files::keep(name, utils::encode(save), in_newest_row); }

}  // namespace save_file
