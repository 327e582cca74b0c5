/*
 * Keeps finished drawings under running numbers and the unfinished one under a fixed name, with a
 * list that tells which of them count. Without a usable number in the list, the highest one among
 * the files is taken. Showing prefers the unfinished picture and falls back on the finished one if
 * it can't be read.
 */
#include "game/items/common/stored_drawing.hpp"

#include <charconv>

#include "game/frame/utils/table_files.hpp"

namespace files = engine::files;
using files::folder::documents;

namespace {

constexpr auto list_file = "art_drawing_snapshots";
constexpr std::string_view before_number = "art_drawing_snapshot_1_";
constexpr int highest = 1000;

std::string numbered(std::string_view name, int number) { return std::string(name) + std::to_string(number) + ".png"; }
std::string file_of(int number) { return numbered(before_number, number); }
const std::string unfinished_file = numbered("art_drawing_tmp_snapshot", 1);

// In case that the list is lost.
int newest_number() {
    int newest = 0;
    for (const std::string& name : files::list(documents)) {
        int number = 0;
        if (name.starts_with(before_number))
            std::from_chars(name.data() + before_number.size(), name.data() + name.size(), number);
        // The name is built again from the number and compared, so an ending "7.png" counts, but
        // "07.png" or "7.tmp" doesn't.
        if (name == file_of(number)) newest = std::max(newest, number);
    }
    return newest;
}

}  // namespace

stored_drawing::stored_drawing() {
    const engine::json list = utils::loadTable(list_file);
    const bool is_list = list.is_array() && !list.empty();
    number_ = is_list && list[0].is_number_integer() ? list[0].get<int>() : newest_number();
    // A second entry is only a sign that something is unfinished; its text isn't read.
    if (is_list && list.size() > 1) unfinished_ = unfinished_file;
}

engine::saved_image* stored_drawing::show(engine::group& in, float size) const {
    const auto hang = [&](const std::string& content) -> engine::saved_image* {
        auto& image = in.add<engine::saved_image>(content, size, size);
        if (image.readable()) return &image;
        image.remove();
        return nullptr;
    };
    auto* unfinished = is_unfinished() ? files::recall(unfinished_, hang) : nullptr;
    return unfinished ? unfinished : files::recall(file_of(number_), hang);
}

void stored_drawing::keep(engine::display_object& drawing) {
    files::keep(unfinished_file, engine::print(drawing), engine::write_png);
    // The list already names the file, so only the picture had to be renewed.
    if (is_unfinished()) return;
    unfinished_ = unfinished_file;
    utils::saveTable(engine::json::array({number_, unfinished_}), list_file);
}

// Nothing is removed before what replaces it is on the disk.
void stored_drawing::finish(engine::display_object& drawing) {
    // Numbers run from 1 to 1000 and start over: 0 gives 1, 7 gives 8, 1000 gives 1. The new
    // picture thus never overwrites the last one.
    const int last = std::exchange(number_, number_ % highest + 1);
    files::keep(file_of(number_), engine::print(drawing), engine::write_png);
    utils::saveTable(engine::json::array({number_}), list_file);
    unfinished_.clear();
    // If writing fails, both older files stay on the disk.
    if (!files::finish_writing()) return;
    files::remove(documents, file_of(last));
    files::remove(documents, unfinished_file);
}
