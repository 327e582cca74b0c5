// The maker's other games as its server lists them: kept in a file, asked for anew once a day, each with its icon. Without a
// network, or when icons are late, the list that comes with the game stands in: "data/more_games.json".
#pragma once

#include <vector>

#include "engine/display/picture.hpp"
#include "game/frame/dirs_def.hpp"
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
    std::string store_address() const;                // "": it has none
};

class more_games_list : engine::mortal {
public:
    static constexpr dirs_def::folder folder{"images/cross_v3/"};  // pictures that come with the game
    static more_games_list& shared();                 // by all who show it

    // Answers at once when everything is there; else once it has come, ten seconds later at the latest.
    void load(std::function<void()> then);
    void look_for_new_ones();                         // in the background, without icons
    bool ask_for_version();                           // once a week; a newer list is then asked for without waiting a day
    bool newer_one_waits();                           // as far as the server has announced

    const std::vector<more_game>& games() const { return games_; }
    engine::picture& add_icon(const more_game& game, engine::group& to, engine::point size) const;
    void mark_as_seen();                              // those of `games`

private:
    bool up_to_date() const;
    void ask();
    void on_answer(const engine::answer& got);
    void fetch_icons();
    void use_resources();
    void answer();

    std::vector<more_game> games_;
    bool from_resources_ = false;                     // the icons, too
    bool saved_ = false;                              // a list came in this run
    std::vector<std::function<void()>> waiting_;
    engine::timer patience_;
    engine::request request_, version_request_;
    downloaded_pictures::chain icons_;
};
