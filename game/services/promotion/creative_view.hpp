// A house ad on the whole screen, built from a layout that its server has sent. Such a layout sets what is listed here and
// nothing else, and can't lock the player in: an ad without a cross to touch gets one.
#pragma once

#include "game/services/promotion/full_screen_view.hpp"
#include "game/services/promotion/layout_template.hpp"

struct creative_record {
    std::string template_name, url, url_view, sku;
    engine::json tpl_version, assets;                 // assets: the addresses of pictures by their names
    std::optional<double> rating_value, users_value;
    layout_flag rating_show, users_show;

    void each_field(auto visit) {
        visit("template", template_name), visit("url", url), visit("url_view", url_view), visit("sku", sku);
        visit("tpl_version", tpl_version), visit("assets", assets), visit("rating_value", rating_value);
        visit("users_value", users_value), visit("rating_show", rating_show), visit("users_show", users_show);
    }
};

class creative_view : public full_screen_view {
public:
    creative_view(const engine::json& layout, creative_record creative, std::function<void(bool clicked)> on_close);
    void close_ad(bool clicked);
    const char* kind() const override { return "creative_view"; }

private:
    void add_element(const layout_template::entry& entry, const std::string& number);
    engine::display_object* make_element(const layout_template::entry& entry, engine::group& parent);
    engine::group& parent_of(const template_item& item);
    void answer_touches(engine::display_object& element, const std::string& role);
    void act(const std::string& role);
    void pulse(engine::picture& element);
    bool can_be_closed() const;
    void on_back() override;

    const creative_record creative_;
    const std::function<void(bool)> on_close_;
    game_object& content_;                            // the layers and groups of the layout; clipped to the play area
    std::vector<engine::box> bands_;
    std::vector<engine::ref<engine::display_object>> ways_out_;
    bool back_button_enabled_ = false;
};
