// The games that the icon in the heads-up display promotes: a server's list, kept in a file and asked for anew once a day,
// with an icon and a picture of each game. Games that are on the device are left out, as long as others remain.
#pragma once

#include <vector>

#include "engine/events.hpp"
#include "game/frame/record.hpp"
#include "game/services/promotion/downloaded_pictures.hpp"

struct promoted_picture {
    std::string image, image_hd;
    float width = 0, height = 0;                      // points

    RECORD_FIELDS(image, image_hd, width, height);
    const std::string& address() const;               // of the one that is sharp enough for the screen
};

struct crosspromo_creative {
    std::string app_sku, app_name, app_url, view_url;
    double position = 0, display_time = 60;           // seconds that the icon shows it
    promoted_picture icon{.width = 34, .height = 34}, image_landscape;

    RECORD_FIELDS(app_sku, app_name, app_url, view_url, position, display_time, icon, image_landscape);
};

class crosspromo_list : engine::mortal {
public:
    // Reads what is stored. The first call of a run also asks the server when that is due.
    void init();
    bool initialized() const { return initialized_; }

    const std::vector<crosspromo_creative>& games() const { return games_; }  // none until all their pictures are there
    std::function<void(bool first_time)> on_ready;

private:
    void ask();
    void on_answer(const engine::answer& got);
    void fetch_pictures();
    void use(std::vector<crosspromo_creative> games, bool first_time);

    std::vector<crosspromo_creative> games_;
    bool initialized_ = false;
    engine::timer delay_;
    engine::request request_;
    downloaded_pictures::chain pictures_;
};
