/*
 * Keeps a random id in a small file. prepare clears away an old file once and then asks the
 * plug-in for an id if none is saved; load_adid only reads.
 */
#include "game/lib_ads/advertising_id.hpp"

#include "engine/device.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::json;

namespace {

constexpr auto id_file = "adid.json";

plugins::plugin* nativeutils() {
    const auto& build = tavrin_settings;
    const bool offered = !build.nativeutils_disabled && !engine::device::simulator();
    return offered ? plugins::find_service("plugin.tavrin.nativeutils") : nullptr;
}

}  // namespace

// A missing file, or an id that isn't text, gives an empty string, which prepare takes as the sign
// to make a new one.
std::string advertising_id::load_adid() {
    const json saved = utils::loadTable(id_file);
    const json id = saved.is_object() ? saved.value("adid", json()) : json();
    return id.is_string() ? id.get<std::string>() : "";
}

// Older versions kept the device's own id: it is deleted once.
void advertising_id::prepare() {
    // This must come before load_adid is asked, or the old id would be found and kept. The saved
    // flag spares the new file at later starts.
    if (!session.adid_removed) {
        engine::files::remove(engine::files::folder::documents, id_file);
        session.adid_removed = true;
        utils::saveSession();
    }
    auto* const plugin = nativeutils();
    if (!plugin || !load_adid().empty()) return;
    if (const json id = plugin->call("get_random_UUID"); id.is_string()) utils::saveTable({{"adid", id}, {"uuid", true}}, id_file);
}
