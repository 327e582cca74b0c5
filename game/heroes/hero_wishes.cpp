/*
 * Lets a hero dream of something in a cloud over his head, and takes him there when it is tapped.
 * consider() spaces the wishes out, make() shows or removes the cloud, and on_touch() passes a
 * proper tap to fulfil(). From there he goes to another scene, with "wish_def" left in a scene
 * variable, or through go_to() and land() within the room. go_to() turns touch off and land()
 * turns it on again, so a new way out between them has to do this too. The last wish and its time
 * are scene variables, shared by all heroes.
 */
#include "game/heroes/hero_wishes.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/render/stored_picture.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/ui/lib_easings.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/meant_taps.hpp"

using engine::json;
using engine::point;
using engine::random_int;
using engine::touch_phase;
using engine::clock::game_ms;

namespace {

constexpr double between_wishes = 20000, own_rest = 30000;     // ms, of all heroes and of one
constexpr float cloud_place = -220, touch_radius = 25;
constexpr float buttons = 47;                                  // at the top of the screen

// Before the first wish it counts as made at 0.
double shared_time() {
    const json value = engine::scenes::variable("last_wish_time");
    return value.is_number() ? value.get<double>() : 0;
}

// Over the hero's head and in front of everybody, but below the buttons, which would take the touch. The lower it hangs,
// the more it makes room for his face.
void hang_over(const hero& dreamer, engine::picture& cloud) {
    point middle = dreamer.to_content({0, cloud_place});
    const engine::box screen = engine::screen::play_area();
    const float highest = screen.y_min + buttons + cloud.h / 2, rightmost = screen.x_max - cloud.w / 2;
    // With the screen's top at 0 and a cloud 55 high, its middle may be no higher than 47 + 27.5 =
    // 74.5. A middle at 40 is lowered by 34.5 and moved right by about 26, but not past the right
    // edge; one already beyond that edge isn't pulled back.
    const float lowered = std::max(highest - middle.y, 0.0f);
    middle.x = std::min(middle.x + 0.75f * lowered, std::max(middle.x, rightmost)), middle.y += lowered;
    const point at = cloud.parent()->to_local(middle);
    // The cloud is anchored at its bottom, so half its height brings its middle to the place.
    cloud.x = at.x, cloud.y = at.y + cloud.h / 2;
    cloud.visible = dreamer.shown();
}

}  // namespace

const std::vector<hero_wishes::wish>& hero_wishes::all() {
    // Read once and then kept unchanged: the touch and arrival handlers hold references to its
    // rows, and last_ and "last_wish_id" are indexes into it.
    static const std::vector<wish> wishes = [] {
        std::vector<wish> read;
        for (const json& row : engine::files::data("data/heroes/wishes.json"))
            read.push_back({row.at("name"), row.at("img"), row.at("scene"), row.at("x"), row.at("y"),
                            row.value("direction", 0), row.value("width", 50.0f), row.value("height", 55.0f)});
        return read;
    }();
    return wishes;
}

// The snack machine is out of order at Christmas. What is close by he has already.
bool hero_wishes::can_come_true(const wish& wish) const {
    const bool closed = wish.name == "chips" && tavrin_settings.pack("christmas");
    return !closed && engine::scenes::defined(wish.scene) && engine::stored_pictures().contains(wish.picture) &&
           (wish.scene != engine::scenes::current() || is_far(wish));
}

// Half the visible width less 50: on a width of 480, a place 190 away is near and one 191 away is
// far.
bool hero_wishes::is_far(const wish& wish) const {
    room_object& room = *hero_.room();
    const float away = hero_.parent_obj->to_content({}).x - room.to_content({wish.x, 0}).x;
    return std::abs(away) > room.wrapper_ref.visible_width() / 2 - 50;
}

// Dates his last wish 20 to 25 s back, so of his own rest of 30 s only 5 to 10 s remain.
void hero_wishes::was_made() { hero_.last_wish_time = game_ms() - random_int(20000, 25000); }

void hero_wishes::consider() {
    const auto* mode = hero_.behaviour.mode();
    if (!hero_.on_screen() || hero_.in_inventory() || hero_.parent_obj->is_in_changing_tube) return;
    if (!mode || !mode->can_wish || !hero_.potion_mode.empty()) return;
    const double now = game_ms();
    // Both pauses must be over. They start anew below even if show_cloud() then finds nothing to
    // wish for.
    if (now - shared_time() <= between_wishes || now - hero_.last_wish_time <= own_rest) return;
    make(true);
    hero_.last_wish_time = now;
    engine::scenes::set_variable("last_wish_time", now);
}

// ---- the cloud ----

void hero_wishes::make(bool show, bool touched) {
    // With no cloud there is nothing to hide, but one may be waiting on its timer.
    if (!show && !hero_.item("cloud")) return hero_.cancel_timer("make_cloud");
    // Showing and hiding share these names; a timer left from the last cloud would otherwise take
    // away the new one early.
    hero_.cancel_transition("cloud");
    hero_.cancel_timer("hide_cloud");
    hero_.cancel_timer("make_cloud");
    if (show) return hero_.create_timer("make_cloud", 0, [this] { show_cloud(); });

    auto& cloud = *hero_.item<engine::picture>("cloud");
    // While it fades the cloud takes no more taps, so a wish can't be fulfilled twice.
    cloud.touch = nullptr;
    utils::logEvent("select_content",
                    {{"content_type", touched ? "wish_touched" : "wish_not_touched"}, {"item_id", cloud.name}});
    utils::logEvent("wish_touched", {{"touched", int(touched)}});
    services::lib_particles.preset("big_dust_particles",
                                   services::preset_options{.play = true, .x = cloud.x, .y = cloud.y - cloud.h / 2,
                                                            .group = *cloud.parent()});
    hero_.create_transition("cloud", cloud,
                            {.alpha = 0,
                             .x_scale = 0.8f,
                             .y_scale = 0.8f,
                             .time = 250,
                             .shape = engine::easings::out_sine,
                             .on_complete = [this] { hero_.destroy_item("cloud"); }});
}

// Not what he, or anybody, has wished for last.
void hero_wishes::show_cloud() {
    const json latest = engine::scenes::variable("last_wish_id");
    std::vector<int> choice;
    // With last_ at 2 and the shared one at 4, five rows leave 0, 1 and 3, as far as they can come
    // true. If none is left, no cloud appears.
    for (int i = 0; i < int(all().size()); ++i)
        if (i != last_ && latest != i && can_come_true(all()[i])) choice.push_back(i);
    if (choice.empty()) return;
    last_ = choice[random_int(0, int(choice.size()) - 1)];
    engine::scenes::set_variable("last_wish_id", last_);
    const wish& wish = all()[last_];

    auto& cloud = hero_.add_item<engine::image>("cloud", *hero_.room()->layer("effects"), wish.picture, wish.width,
                                                wish.height);
    cloud.name = wish.name;
    cloud.anchor_y = 1;
    cloud.set_scale(0.01f);
    cloud.touch = [this, &wish](const engine::touch_event& event) { return on_touch(wish, event); };
    hang_over(hero_, cloud);
    // Placed again in each frame, as he and the room may move under it.
    engine::events::each_frame(cloud, engine::events::moment::enter_frame, [this, &cloud] { hang_over(hero_, cloud); });
    hero_.create_transition("cloud", cloud,
                            {.x_scale = 1, .y_scale = 1, .time = 250, .shape = lib_easings::myOutBounceSandwich});
    hero_.create_timer("hide_cloud", random_int(5000, 7500), [this] { make(false); });
}

bool hero_wishes::on_touch(const wish& wish, const engine::touch_event& event) {
    auto* cloud = hero_.item("cloud");
    if (!cloud) return false;
    // True keeps the touch with the cloud even when nothing comes of it; only the end of a tap
    // goes further.
    if (!is_held(event) || lets_scroll(event) || event.phase != touch_phase::ended) return true;
    // A circle, not the whole picture: the corner of a 50 by 55 cloud is about 37 from its middle
    // and doesn't count.
    const point middle = cloud->content_bounds().centre();
    if (std::hypot(event.x - middle.x, event.y - middle.y) > touch_radius) return true;
    // Tapping a head is play, and this may lead to another room.
    if (was_there(event)) fulfil(wish);
    else hop(*cloud);
    return true;
}

// ---- to where it comes true ----

void hero_wishes::fulfil(const wish& wish) {
    make(false, true);
    if (engine::scenes::current() == wish.scene) return go_to(wish);
    json row = {
        {"name", wish.name}, {"scene", wish.scene}, {"x", wish.x}, {"y", wish.y}, {"character_id", hero_.number}};
    // Left out when 0, which means he keeps the way he faces.
    if (wish.direction) row["direction"] = wish.direction;
    engine::scenes::set_variable("wish_def", std::move(row));
    lib_ui::gotoScene_with_loading(wish.scene);
}

void hero_wishes::go_to(const wish& wish) {
    room_object* room = hero_.room();
    if (!room) return;
    hero_item& me = *hero_.parent_obj;
    room_wrapper& wrapper = room->wrapper_ref;
    const float screen = wrapper.visible_width();
    const bool far = is_far(wish);
    lib_interface::disable_touch(true);
    if (far) {
        // Just above the screen, in his parent's coordinates: he flies out of sight while the room
        // scrolls.
        const float above = me.parent()->to_local({0, engine::screen::play_area().y_min - 10}).y;
        room->create_transition("move_character_" + std::to_string(hero_.number), me,
                                {.y = above, .time = 250, .delay = 100});
    }
    // Brings the place to the middle of the screen, within the room's ends. On a screen of 480 and
    // a room up to 1000, a place at 700 gives -460, one at 100 gives 0. The inner min keeps the
    // lower bound from exceeding 0 in a narrow room, which clamp() requires.
    const float goal = std::clamp(screen / 2 - wish.x, std::min(screen - wrapper.layout.room_max_x, 0.0f), 0.0f);
    // The hero may be gone when the scrolling ends, so he is checked before use.
    auto arrived = [this, &wish, far, alive = engine::ref<hero>(hero_)](bool completed) {
        if (!completed) lib_interface::disable_touch(false);  // another finger has stopped the scrolling
        if (alive) hero_.create_timer("wish", 0, [this, &wish, far] { land(wish, far); });
    };
    // One ms more for each unit of way: 460 units take 710 ms.
    wrapper.slide_to(goal, 250 + std::abs(goal - wrapper.back().x), engine::easings::out_sine, arrived);
}

void hero_wishes::land(const wish& wish, bool far) {
    room_object& room = *hero_.room();
    hero_item& me = *hero_.parent_obj;
    room.wrapper_ref.update_room = false;
    room.slide_touch_ended();
    // He is already close, so he only turns and touch comes back.
    if (!far) {
        if (wish.direction) me.x_scale = float(wish.direction);
        return lib_interface::disable_touch(false);
    }
    // The flight upwards might still be running and would overwrite the y set below.
    room.cancel_transition("move_character_" + std::to_string(hero_.number));
    room.drag.take_out(me, false);
    // Into the floor layer first, because the wish's x and y are set as coordinates in it.
    room.layer("floor")->insert(me);
    me.x = wish.x, me.y = wish.y;
    if (wish.direction) me.x_scale = float(wish.direction);
    me.let_go();
    // Taken after let_go(), which may have moved him; he is then lifted above the screen and falls
    // to this height.
    const float place = me.y;
    me.y = me.parent()->to_local({0, engine::screen::play_area().y_min - 10}).y;
    // Touch comes back on a cancel as well, or it would stay off after a broken fall.
    room.create_transition("move_character_" + std::to_string(hero_.number), me,
                           {.y = place,
                            .time = 300,
                            .shape = lib_easings::myOutBounceSandwich,
                            .on_complete = [] { lib_interface::disable_touch(false); },
                            .on_cancel = [] { lib_interface::disable_touch(false); }});
}
