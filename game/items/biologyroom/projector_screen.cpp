#include "game/items/biologyroom/projector_screen.hpp"

#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/tap_or_flick.hpp"
#include "game/rooms/room_object.hpp"

namespace biologyroom {

namespace {

constexpr engine::point size{185, 110};
constexpr float middle = -8;                   // of the picture, from the item's origin
constexpr float mask_above = 122;              // the mask's middle over the screen's edge

}  // namespace

lesson::lesson(room_item& item) : item_(item), picture_(*item.layer("front")) {
    item.own<engine::ref<lesson>>() = engine::ref<lesson>(*this);
    on_screen_ = item.add<engine::snapshot>(size.x, size.y);
    on_screen_->y = middle;
    on_screen_->content().insert(picture_);
    picture_.y = -middle;
    item.listen_on(*on_screen_);

    light(false);

    on_tap_or_flick(item, [this] { next_stage(); });
    item.post_create_next_frame = [this] {
        const room_object& room = *item_.room_ref;
        const room_item *projector = room.find("projector"), *screen = room.find("projector_background");
        on_heroes_ = show_again(*room.layer("front1"), 0.5f);
        if (screen) {
            on_wall_ = show_again(*screen->parent(), 0.35f);
            screen->parent()->insert(*on_wall_, screen);
            hang_down_to(screen->part("projection_screen_bottom").y);
            take_taps(*screen->layer("back_back"));
        }
        light(projector && projector->is_on);
        begin();
        show(stage_ = 1, true);
    };
    engine::events::each_frame(*this, engine::events::moment::late_update, [this] {
        if (lit_) on_screen_->invalidate();
    });
}

lesson::~lesson() {
    for (auto& view : {on_heroes_, on_wall_})
        if (view) view->remove();
    if (around_) around_->remove();
}

// Also beside the picture and below it, all over the place where the screen hangs.
void lesson::take_taps(engine::group& behind_screen) {
    around_ = behind_screen.add<engine::rectangle>(200, 140);
    around_->y = -5;
    around_->visible = false, around_->hit_testable = true;
    item_.listen_on(*around_);
}

engine::ref<engine::snapshot_view> lesson::show_again(engine::group& in, float alpha) {
    auto& view = in.add<engine::snapshot_view>(*on_screen_, size.x, size.y);
    const engine::point place = in.to_local(item_.to_content({0, middle}));
    view.x = place.x, view.y = place.y;
    view.alpha = alpha;
    view.touchable = false;
    return view;
}

lesson* lesson::in(room_object& room) {
    room_item* item = room.find("projector_screen");
    const auto* shown = item ? item->owned<engine::ref<lesson>>() : nullptr;
    return shown ? shown->get() : nullptr;
}

void lesson::light(bool on) {
    lit_ = on;
    on_screen_->visible = on;
    for (auto& view : {on_heroes_, on_wall_})
        if (view) view->visible = on;
    if (!on) item_.fade_sound(100);
}

void lesson::hang_down_to(float edge) {
    on_screen_->mask = {.picture = "images/rooms/biologyroom/projection_mask.png", .y = edge - mask_above};
    if (on_heroes_) on_heroes_->mask = on_screen_->mask;
}

void lesson::next_stage() {
    if (!lit_ || busy_) return;
    busy_ = true;
    stage_ = stage_ % 4 + 1;
    show(stage_, false);
    item_.create_timer("settles", settles(stage_), [this] { busy_ = false; });
}

void lesson::sound_after(const std::string& timer, double ms, std::function<void()> sound) {
    item_.create_timer(timer, ms, [this, sound = std::move(sound)] { if (lit_) sound(); });
}

void lesson::grow(std::string_view part, float scale, float alpha, double ms, double delay) {
    item_.create_transition(part, item_.part(part), {.alpha = alpha, .x_scale = scale, .y_scale = scale, .time = ms,
                                                     .delay = delay, .shape = engine::easings::out_sine});
}

void lesson::pulse(std::string_view part, float scale, double ms) {
    item_.create_transition(part, item_.part(part), {.x_scale = scale, .y_scale = scale, .time = ms,
                                                     .shape = engine::easings::continuous_loop, .iterations = 0});
}

void add_projector_screen_functions(room_item& item) {
    const std::string type = item.properties.value("projector_type", "");
    if (type == "photosynthesis") add_photosynthesis(item);
    else if (type == "water_cycle") add_water_cycle(item);
    else if (type == "seasons") add_seasons(item);
}

}  // namespace biologyroom
