// Brings one house ad to the screen: asks for a creative, fetches its layout and its pictures, shows it, and tells game and
// server how it fares. What was fetched once stays for the next time.
#pragma once

#include "game/services/promotion/creative_view.hpp"
#include "game/services/promotion/downloaded_pictures.hpp"

class creative_loader : engine::mortal {
public:
    explicit creative_loader(const std::string& app_id);

    void load_creative(const std::string& url_params);  // gives up what it is loading
    void show_creative();
    bool is_ready() const { return is_ready_; }

private:
    void ask(const std::string& address, const std::string& what, const char* refused,
             std::function<void(const engine::json&)> then);
    void on_creative(const engine::json& answer);
    void load_template();
    void fetch_pictures();
    void no_ads(const std::string& info, engine::json more = engine::json::object());
    void notify(const std::string& status, engine::json more = engine::json::object());
    void notify_ad_server(const std::string& status);

    const std::string request_url_;
    bool is_ready_ = false;
    creative_record creative_;
    engine::json request_id_;
    engine::json layout_;
    engine::request request_;
    downloaded_pictures::chain pictures_;
    engine::ref<creative_view> view_;
};
