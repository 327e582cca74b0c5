// The promoted games, one to a page as large as the screen. Pages turn by a drag, a quick stroke or the arrows, round and
// round; the button on each leads to the game's page in the store, past the parental gate.
#pragma once

#include "game/services/promotion/crosspromo_list.hpp"
#include "game/services/promotion/full_screen_view.hpp"

class crosspromo_pager : public full_screen_view {
public:
    // An unknown game: the first page. `by_itself`: the player hasn't asked for it.
    crosspromo_pager(std::vector<crosspromo_creative> games, std::string_view sku, bool by_itself = false);
    const char* kind() const override { return "crosspromo_pager"; }

private:
    void add_page(std::size_t index);
    void add_download_button(game_object& page, const crosspromo_creative& game);
    void add_arrow(const char* name, int direction);
    void add_dots();
    bool on_touch(const engine::touch_event& e);
    bool is_swipe(const engine::touch_event& e) const;
    void turn(int pages);                             // from the middle one; forwards or back
    void move_to(float position, double ms);
    void place_pages();
    std::size_t middle() const;
    void report_view();

    const std::vector<crosspromo_creative> games_;
    const bool by_itself_;
    std::vector<engine::ref<game_object>> pages_;
    float position_ = 0;                              // the page in the middle, and parts of one on the way to the next
    std::optional<std::size_t> reported_;
    float last_x_ = 0;
    double start_time_ = 0;
};
