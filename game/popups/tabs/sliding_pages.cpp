#include "game/popups/tabs/sliding_pages.hpp"

#include <cmath>
#include <utility>

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/ui/lib_swiper.hpp"

namespace {
constexpr float stroke = 40;               // points that turn a page
float page_width() { return engine::screen::play_area().width(); }
}  // namespace

sliding_pages::sliding_pages(int pages, drawing draw) : draw_(std::move(draw)) {
    lib_swiper::new_detector({
        .x = 0, .y = 0, .group = *this, .dont_test_halfs = true, .min_distance = stroke, .max_time = 1e6,
        .max_swipes = 1,
        .on_swipe = [this](const std::string& to) {
            const int direction = to == "w" ? 1 : to == "e" ? -1 : 0;
            if (direction) turner_->turn(direction);
            else settle();
        },
        .touch_callback = [this](const engine::touch_event& e) {
            if (e.phase == engine::touch_phase::moved) follow(e.x - e.x_start);
            else if (e.phase == engine::touch_phase::ended && !beside_ && !is_stroke(e)) rest(), on_tap(e);
        }});
    add_layer("pages");
    const engine::box screen = engine::screen::play_area();
    turner_ = add_item<page_turner>("page_turner", *this, page_turner_params{
        .pages = pages, .arrows_x = screen.width() / 2 - 30 - utils::get_safe_offset()});
    turner_->y = screen.height() / 2 - 30;
    turner_->on_turn = [this](int direction) { slide(direction); };
}

game_object& sliding_pages::add_page(const char* name, int number) {
    auto& made = add_item<game_object>(name, *layer("pages"));
    draw_(made, number);
    return made;
}

void sliding_pages::open(int number) {
    destroy_item("beside");
    beside_ = 0;
    turner_->show(number);
    add_page("page", number);
}

void sliding_pages::show_beside(int direction, int number) {
    if (beside_ == direction) return;
    beside_ = direction;
    add_page("beside", number).x = page().x + float(direction) * page_width();
}

void sliding_pages::follow(float way) {
    if (!beside_ && std::abs(way) <= engine::tap_rolls) return;
    const int direction = way < 0 ? 1 : -1;
    cancel_transition("page");
    show_beside(direction, turner_->beside(direction));
    page().x = way;
    item("beside")->x = way + float(direction) * page_width();
}

// The buttons show the new page already.
void sliding_pages::slide(int direction) {
    show_beside(direction, turner_->page);
    std::swap(items["page"], items["beside"]);
    beside_ = -direction;
    play_sound("album_book_navigate");
    settle();
}

void sliding_pages::settle() {
    if (!beside_) return;
    move("page", 0);
    move("beside", float(std::exchange(beside_, 0)) * page_width());
}

// At once: whoever taps means the page where it will lie.
void sliding_pages::rest() {
    if (!transitions["page"].running()) return;
    for (const char* name : {"page", "beside"}) cancel_transition(name);
    page().x = 0;
    destroy_item("beside");
}

void sliding_pages::move(const char* name, float to) {
    create_transition(name, *item(name), {.x = to, .time = 300, .shape = engine::easings::out_cubic,
                                          .on_complete = [this, name, to] { if (to != 0) destroy_item(name); }});
}
