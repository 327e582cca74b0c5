// The maker's other games as its server lists them: kept in a file, asked for anew once a day, each with its icon. Without a
// network, or when icons are late, the list that comes with the game stands in: "data/more_games.json".
#pragma once

#include <vector>

#include "game/services/promotion/downloaded_pictures.hpp"

struct more_game {
    std::string app_id, app_name;
    std::string url_icon, url_icon_hd, url_store;     // without "https://"
    bool is_new = false;                              // the player hasn't seen it yet

    void each_field(auto visit) {
        visit("app_id", app_id), visit("app_name", app_name), visit("url_icon", url_icon), visit("url_icon_hd", url_icon_hd);
        visit("url_store", url_store), visit("new", is_new);
    }
    std::string icon_address() const;                 // of the one that is sharp enough for the screen
};

class more_games_list : engine::mortal {
public:
    // Answers at once when everything is there; else once it has come, ten seconds later at the latest.
    void load(std::function<void()> then);
    void look_for_new_ones();                         // in the background, without icons
    void ask_for_version();                           // once a week; a newer list is then asked for without waiting a day

    const std::vector<more_game>& games() const { return games_; }
    bool from_resources() const { return from_resources_; }  // the icons, too
    void mark_as_seen();                              // those of `games`

private:
    bool up_to_date() const;
    void ask();
    void on_answer(const engine::answer& got);
    void fetch_icons();
    void use_resources();
    void answer();

    std::vector<more_game> games_;
    bool from_resources_ = false;
    bool saved_ = false;                              // a list came in this run
    std::function<void()> then_;
    engine::timer patience_;
    engine::request request_, version_request_;
    downloaded_pictures::chain icons_;
};
