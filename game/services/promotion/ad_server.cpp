/*
 * Makes the addresses for the ad server and turns its answers into a reply. address gives the base
 * to which callers add parameters by means of with. An empty address stays empty however much is
 * added, and so a missing network is carried through to the request. read sorts out failures, so
 * that callers need to check just ok.
 */
#include "game/services/promotion/ad_server.hpp"

#include <sstream>

#include "engine/cipher.hpp"
#include "engine/stage.hpp"
#include "game/frame/service_address.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/lib_ads/advertising_id.hpp"

using engine::json;

namespace {

constexpr auto service = "ads", path = "/tavrin_xp.php";

std::string id() {
    const std::string known = advertising_id::load_adid();
    return known.empty() ? "00000000-0000-0000-0000-000000000000" : known;
}

std::string encrypted(const std::string& text) { return utils::base64_encode(engine::encrypt(text, id())); }

// Base64 travels as it is: the server compares it with what other games send.
std::string with_base64(const std::string& address, const char* key, const std::string& value) {
    // The first parameter gets "?" and later ones "&": "/x" becomes "/x?a=1", then "/x?a=1&b=2".
    return address.empty() ? "" : address + (address.find('?') == address.npos ? '?' : '&') + key + '=' + value;
}

// A stream writes 320 as "320", where std::to_string would make "320.000000".
std::string as_text(float points) { return (std::ostringstream() << points).str(); }

}  // namespace

std::string ad_server::encoded_id() { return encrypted(id()); }
std::string ad_server::encoded_sku(const std::string& sku) { return encrypted(id() + sku); }

std::string ad_server::with(const std::string& address, const std::string& key, const std::string& value) {
    return with_base64(address, key.c_str(), engine::url_encoded(value));
}

std::string ad_server::address(const std::string& app_id) {
    const auto screen = engine::screen::play_area();
    const auto& build = tavrin_settings;
    std::string made = service_address(service, path, {{"o", build.orientation}, {"s", build.targetPlatform}});
    made = with_base64(made, "aaid", encoded_id());
    // Parameters with an empty value are sent too, such as q on an ordinary screen.
    const std::pair<const char*, std::string> rest[] = {
        {"w", as_text(screen.width())}, {"h", as_text(screen.height())}, {"a", app_id},
        {"q", engine::screen::high_resolution() ? "-hd" : ""}, {"app_version", build.app_version},
        {"app_version_string", build.app_version}, {"build", build.build_time}};
    for (const auto& [key, value] : rest) made = with(made, key, value);
    return made;
}

std::string ad_server::referrer_address() {
    return with_base64(service_address(service, path, {{"ref", "ref"}}), "asku", encoded_sku(tavrin_settings.sku));
}

ad_server::reply ad_server::read(const engine::answer& got, const std::string& what, const char* refused) {
    if (got.error) return {.info = got.body};
    if (got.status != 200 && got.status != 304) return {.info = what + " status: " + std::to_string(got.status)};
    // info is set beforehand and stays set on success, so it tells something only when ok is
    // false.
    reply made{.info = refused};
    // A body that is no object leaves the empty one in place, so callers can look up fields
    // without a check.
    if (auto body = utils::decode(got.body); body && body->is_object()) made.body = *std::move(body);
    // A missing or null success counts as a refusal. The body is returned even then, and
    // creative_loader takes its details from it.
    const json success = made.body.value("success", json());
    made.ok = !success.is_null() && success != false;
    return made;
}
