/*
 * Covers the display while something is built, and holds back what others want to show until the
 * cover is gone. `latest_loading` refers to the newest cover; while it is set, `when_gone` queues,
 * and a finished fade-out runs the queue. The bar listens to a global event, so whoever reports
 * progress needs no reference to the cover.
 */
#include "game/ui/lib_loading_screen.hpp"

#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"

namespace {

constexpr double fade_time = 150;              // ms
constexpr dirs_def::folder bar_pictures{"images/ui/progress_bar/"};

struct show_later {
    // A reference and not a pointer, so that an owner that is gone by then can be recognised and
    // its entry skipped.
    engine::ref<engine::mortal> owner;
    std::function<void()> show;
};

engine::ref<loading_screen> latest_loading;    // an earlier one may have been overtaken
std::vector<show_later> covered_shows;

}  // namespace

loading_screen::loading_screen(loading_options options) : options_(std::move(options)) {
    latest_loading = *this;
    hit_testable = true;                       // from the first moment of its fade on
    const auto screen = engine::screen::visible_area();
    const auto centre = screen.centre();
    auto& back = add_item<engine::rectangle>("loading_bg", *this, screen.width() * 1.5f, screen.height() * 1.5f);
    back.x = centre.x, back.y = centre.y;
    // True ends the touch here, so nothing below the cover gets it.
    back.touch = [](const engine::touch_event&) { return true; };
    back.hit_testable = true;

    auto& face = add_item<engine::image>("loading_face", *this, dirs_def::ui + "loading_screen_loading.png");
    // With a bar, the picture moves up to make room for it.
    face.x = centre.x, face.y = options_.show_progress ? centre.y - 40 : centre.y;
    if (options_.show_progress) new_progress();
    if (options_.keep_in_front)
        engine::events::listen(*this, "interface_created", [this](const engine::event&) { to_front(); });
}

void loading_screen::new_progress() {
    const auto centre = engine::screen::visible_area().centre();
    auto& bar = add_item<game_object>("loading_progress", *this);
    bar.x = centre.x, bar.y = centre.y + 85;
    bar.add_item<engine::image>("bar", bar.add_layer("back"), bar_pictures + "ach_progress.png");

    auto& middle = bar.add_layer("middle");
    middle.mask.picture = bar_pictures + "ach_progress_mask.png";
    auto& fill = bar.add_item<engine::image>("fill", middle, bar_pictures + "ach_progress_fill.png");
    // Anchored at its left end, the fill grows to the right when it is scaled.
    fill.anchor_x = 0, fill.x = -113;
    fill.x_scale = 0.001f;
    engine::events::listen(bar, "loading_progress", [this, &bar, &fill](const engine::event& e) {
        // With a start of 0.2, a progress of 0.5 scales the bar to 0.6; a progress of 1 always
        // fills it.
        const float progress = e.fields.value("progress", 0.f), start = options_.start_progress;
        bar.create_transition("loading_progress", fill,
                              {.x_scale = start + progress * (1 - start), .time = e.fields.value("time", 0.)});
    });
}

void loading_screen::fade_in(std::function<void()> then) {
    // The time shrinks with the way that is left: from an alpha of 0.6 it takes 60 ms.
    create_transition("fade", *this, {.alpha = 1, .time = fade_time * (1 - alpha), .on_complete = std::move(then)});
}

void loading_screen::fade_out() {
    create_transition("fade", *this, {.alpha = 0, .time = fade_time, .on_complete = [this] {
        // The callback is copied out because `destroy` ends the object that holds it.
        auto callback = options_.callback;
        destroy();
        if (callback) callback();
        // A newer cover, perhaps made by the callback just now, still hides everything, so the
        // queue is left for its own fade-out.
        if (latest_loading) return;
        // The list is emptied before its entries run, so one that queues something new doesn't
        // disturb the loop.
        for (const auto& [owner, show] : std::exchange(covered_shows, {}))
            if (owner) engine::guarded("loading picture gone", show);
    }});
}

loading_screen& lib_loading_screen::new_loading(loading_options options) {
    return engine::create<loading_screen>(std::move(options));
}

void lib_loading_screen::when_gone(engine::mortal& owner, std::function<void()> show) {
    // Queued entries run later in the order in which they came.
    if (latest_loading) covered_shows.push_back({owner, std::move(show)});
    else show();
}

game_object& lib_loading::new_loading_dots() {
    auto& dots = engine::create<game_object>();
    dots.items["sprite"] =
        add_image({.sprite_data = "images/cross_v3/loading.json", .image = "images/cross_v3/loading.png"}, dots);
    return dots;
}
