/*
 * Loads a house ad in a chain of steps and shows it when told to. load_creative asks for the
 * creative, load_template takes the layout from disk or server, and fetch_pictures ends the chain
 * with "loaded"; a step that fails ends it in no_ads. The members creative_, request_id_ and
 * layout_ carry results from step to step. notify tells the game of each status and passes some on
 * to the server.
 */
#include "game/services/promotion/creative_loader.hpp"

#include "engine/stage.hpp"
#include "game/frame/record.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/lib_ads/waterfall.hpp"
#include "game/services/promotion/ad_server.hpp"

using engine::json;

namespace {

// Addresses of pictures come without a scheme, and without the mark of the sharper ones.
std::string picture_address(const json& given) {
    // On a sharp screen "pics/a.png" becomes "pics/a-hd.png", since the mark goes in before the
    // last four characters; then network_mode is put in front.
    std::string address = given.is_string() ? given.get<std::string>() : "";
    if (engine::screen::high_resolution() && address.ends_with(".png")) address.insert(address.size() - 4, "-hd");
    return tavrin_settings.network_mode + address;
}

// Null: there is none, or it is older than the creative needs.
json saved_layout(const std::string& file, const json& needed_version) {
    const json saved = utils::loadTable(file);
    const json version = saved.is_object() ? saved.value("version", json()) : json();
    // A saved version 3 serves a creative that needs 2 or 3, but not 4. If either version is no
    // number, the layout is fetched again.
    return version.is_number() && needed_version.is_number() && needed_version <= version ? saved : json();
}

}  // namespace

creative_loader::creative_loader(const std::string& app_id) : request_url_(ad_server::address(app_id)) {
    if (!tavrin_settings.debug) return;
    engine::events::listen(*this, "debug_close_creative", [this](const engine::event& e) {
        if (view_) view_->close_ad(e.fields.value("clicked", false));
    });
}

void creative_loader::load_creative(const std::string& url_params) {
    // The former chain must stop first, or its end would set is_ready_ for a creative that has
    // been replaced. The request id is cleared as well, so an early failure is not reported under
    // the old one.
    pictures_.cancel();
    is_ready_ = false;
    request_id_ = nullptr;
    creative_ = {};
    ask(request_url_.empty() ? "" : request_url_ + url_params, "creative", "Creative request failed",
        [this](const json& answer) { on_creative(answer); });
}

void creative_loader::ask(const std::string& address, const std::string& what, const char* refused,
                          std::function<void(const json&)> then) {
    request_.cancel();
    // Of refused just the pointer is kept until the answer comes, so callers must pass text that
    // lasts, such as a literal.
    request_ = engine::get(*this, address, [=, this](const engine::answer& got) {
        const auto reply = ad_server::read(got, what, refused);
        if (reply.ok) then(reply.body);
        else no_ads(reply.info, {{"url", address}, {"details", reply.body.value("info", json())}});
    });
}

void creative_loader::on_creative(const json& answer) {
    const json assets = answer.value("assets", json());
    if (assets.is_object()) record::read(creative_, assets);
    // Stored before the next step, because each later event carries it.
    request_id_ = answer.value("request_id", json());
    load_template();
}

void creative_loader::load_template() {
    const std::string& name = creative_.template_name;
    // The name comes from the server and becomes part of a file path, so it must be a plain one;
    // ".png" is refused so that a layout cannot take a picture's name.
    if (!downloaded_pictures::is_plain_name(name) || name.ends_with(".png")) return no_ads("Error: template failed");
    const std::string file = downloaded_pictures::folder + name;
    layout_ = saved_layout(file, creative_.tpl_version);
    if (!layout_.is_null()) return fetch_pictures();
    constexpr auto refused = "Error: layout template failed";
    ask(ad_server::with(request_url_, "tpl", name), "template", refused, [this, file](const json& answer) {
        layout_ = answer.value("template", json());
        if (!layout_.is_object()) return no_ads(refused);
        // Saved after the check, so a bad answer does not replace a usable file, and before the
        // pictures, so their failure does not cost the layout.
        utils::saveTable(layout_, file);
        fetch_pictures();
    });
}

void creative_loader::fetch_pictures() {
    if (!creative_.assets.is_object()) return no_ads("Error: missing assets data");
    std::vector<std::string> addresses;
    for (json& asset : creative_.assets) {
        const std::string address = picture_address(asset);
        if (downloaded_pictures::file_of(address).empty()) return no_ads("Error: bad asset data" + utils::as_text(asset));
        addresses.push_back(address);
        // The full address replaces the short one, because creative_view later looks up the
        // downloaded file by it.
        asset = address;
    }
    pictures_.fetch(std::move(addresses), [this](const downloaded_pictures::outcome& all) {
        if (!all) return no_ads(all.problem, {{"url", all.address}});
        // Set before the event, so that a listener may ask is_ready and show the ad at once.
        is_ready_ = true;
        notify("loaded");
    });
}

void creative_loader::show_creative() {
    // A loaded creative counts as ready for one showing; after that load_creative has to run
    // again.
    is_ready_ = false;
    if (view_) view_->destroy();
    const json layout = layout_.value("layout", json());
    if (!layout.is_object()) return notify("display_error", {{"info", "Creative creation error"}});
    view_ = engine::create<creative_view>(layout, creative_, [this](bool clicked) {
        // A click is told before the closing, so a clicked ad gives two events in this order.
        if (clicked) notify("clicked");
        notify("closed");
    });
    notify("displayed");
    if (!creative_.url_view.empty()) engine::get(*this, creative_.url_view, [](const engine::answer&) {});
}

void creative_loader::no_ads(const std::string& info, json more) {
    more["info"] = info;
    notify("noads", std::move(more));
}

void creative_loader::notify(const std::string& status, json more) {
    // update overwrites fields of the same name, so callers cannot change type, provider, status
    // or request_id through more.
    more.update({{"type", "interstitial"}, {"provider", waterfall::house}, {"status", status}, {"request_id", request_id_}});
    utils::print_debug("LIB_ADS_TAVRIN", status, more.value("info", ""));
    engine::events::dispatch({"TavrinAdsEvent", std::move(more)});
    notify_ad_server(status);
}

void creative_loader::notify_ad_server(const std::string& status) {
    if (request_url_.empty() || (status != "loaded" && status != "displayed" && status != "clicked")) return;
    std::string address = ad_server::with(ad_server::with(request_url_, "cn", status), "rid", utils::as_text(request_id_));
    // Appended by hand, since with would percent-encode the Base64 text. "&" is right because cn
    // and rid already stand in the address.
    if (status == "clicked" && !creative_.sku.empty()) address += "&asku=" + ad_server::encoded_sku(creative_.sku);
    engine::get(*this, address, [](const engine::answer&) {});
}
