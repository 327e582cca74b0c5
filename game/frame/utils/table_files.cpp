#include "game/frame/utils/table_files.hpp"

namespace utils {

using engine::json;
namespace files = engine::files;

json loadTable(std::string_view name, files::folder in) {
    const auto content = files::read(in, name);
    if (!content) return nullptr;
    auto record = json::parse(*content, nullptr, false);
    if (!record.is_discarded()) return record;
    if (in == files::folder::documents) files::set_aside(in, name);
    return nullptr;
}

bool saveTable(const json& record, std::string_view name) {
    return files::write(files::folder::documents, name, record.dump(-1, ' ', false, json::error_handler_t::replace));
}

bool fileExists(std::string_view name, files::folder in) { return files::exists(in, name); }

}  // namespace utils
