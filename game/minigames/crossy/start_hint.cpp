/*
 * Shows a hand that taps or swipes over arrows to teach the hops. go_on() picks a direction and
 * starts tap or swipe, and each of these sets a timer that calls go_on() again, so the hint runs
 * until cancel_all() stops it. Until show() asks for one direction, front, right and left take
 * turns. fade() hides the hint and forgets that direction.
 */
#include "game/minigames/crossy/start_hint.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/items/common/corners.hpp"

namespace crossy {

namespace easings = engine::easings;

namespace {

constexpr const char* places[] = {"up", "back", "left", "right"};  // by direction

}  // namespace

start_hint::start_hint(bool christmas) {
    const auto centre = engine::screen::play_area().centre();
    const auto picture = [christmas](const char* plain, const char* of_christmas) {
        return dirs_def::hint + (christmas ? of_christmas : plain);
    };
    const auto add_place = [&](direction way, engine::point from_centre) {
        auto& place = add_group(places[int(way)]);
        place.x = centre.x + from_centre.x, place.y = centre.y + from_centre.y;
        add_image({.image = picture("crossy_arrow_faded.png", "crossy_arrow_xmas.png"),
                   .rotation = hops[int(way)].rotation, .alpha = 0.75f}, place);
    };
    add_place(direction::back, {0, 80});
    add_place(direction::left, {-70, 80});
    add_place(direction::right, {70, 80});
    add_place(direction::front, {0, 30});
    groups["back"]->visible = false;         // only alone
    const std::string ring = dirs_def::hint + "tap_tap";
    items["circle"] = add_image({.sprite_data = ring + ".json", .image = ring + ".png", .no_autoplay = true,
                                 .alpha = christmas ? 0.25f : 0.75f,
                                 .tint = christmas ? engine::colour{1, 0, 0} : engine::colour{}}, *groups["up"]);
    auto& circle = *item<engine::sprite>("circle");
    circle.visible = false;
    // The ring can be seen just while it plays, from any phase but the last.
    circle.on_sprite = [&circle](engine::sprite::phase what) { circle.visible = what != engine::sprite::phase::ended; };
    items["hand"] = add_image({.image = picture("hand_orange_lighter.png", "hand_xmas.png"), .anchor_x = 0.45f,
                               .anchor_y = 0.05f, .rotation = -35}, *groups["up"]);
    go_on();
}

void start_hint::go_on() {
    static constexpr direction all[] = {direction::front, direction::right, direction::left};
    const direction way = only_ ? *only_ : all[turn_++ % std::size(all)];
    if (way == direction::front) tap();
    else swipe(way);
}

// With its finger pressed down.
engine::image& start_hint::put_hand(direction way, engine::point at) {
    auto& hand = *item<engine::image>("hand");
    // The one hand moves into the group of its direction, so its coordinates count from there and
    // it is hidden along with that group.
    groups[places[int(way)]]->insert(hand);
    hand.x = at.x, hand.y = at.y;
    hand.corners = {-4, 2, 2, 1, -2, 1, 4, 2};
    return hand;
}

void start_hint::tap() {
    auto& hand = put_hand(direction::front, {-1, 28});
    hand.alpha = 1;
    // Late enough for the finger to be on its way; the ring takes its place from the hand at that
    // moment.
    create_timer("circle", 300, [this, &hand] {
        auto& circle = *item<engine::sprite>("circle");
        circle.x = hand.x, circle.y = hand.y;
        circle.play();
    });
    create_transition("finger", hand, {.numbers = corners_to(hand.corners, {}), .time = 750, .shape = easings::continuous_loop,
                                       .on_complete = [this, &hand] {
        create_transition("hand", hand, {.alpha = 0, .time = 200});
        // A tap takes 750 + 700 = 1450 ms until the next turn.
        create_timer("next", 700, [this] { go_on(); });
    }});
}

void start_hint::swipe(direction way) {
    const hop& to = hops[int(way)];
    // For a hop back this is {0, 30}: the hand slides from y -33 down to 27. For one to the right
    // it goes from x -30 to 30.
    const engine::point half{30 * float(to.columns), -30 * float(to.rows)};
    auto& hand = put_hand(way, {-half.x, -half.y - 3});
    create_transition("finger", hand, {.numbers = corners_to(hand.corners, {}), .time = 350, .shape = easings::in_sine});
    create_transition("hand", hand, {.alpha = 1, .time = 200, .shape = easings::out_sine, .on_complete = [this, &hand] {
        // Seen after 200 ms, it waits 550 and is gone at 950, just when the slide (250 + 700)
        // ends. The next turn follows at 1250.
        create_transition("hand", hand, {.alpha = 0, .time = 200, .delay = 550});
    }});
    create_transition("slide", hand, {.x = half.x, .y = half.y - 3, .time = 700, .delay = 250});
    create_timer("next", 1250, [this] { go_on(); });
}

void start_hint::show(direction way) {
    // Asking again for the direction already shown leaves the running hint alone instead of
    // starting it over.
    if (std::exchange(only_, way) == way) return;
    // Otherwise the old "next" timer could still call go_on(), and a fade under way would cancel
    // the new hint at its end.
    cancel_all();
    is_shown_ = true;
    alpha = 1;
    // A swipe fades the hand in from here; a tap sets it to 1 itself.
    item("hand")->alpha = 0;
    for (const char* place : places) groups[place]->visible = place == places[int(way)];
    go_on();
}

void start_hint::fade() {
    if (!std::exchange(is_shown_, false)) return;
    // Forgotten so that show() with the same direction starts the hint again.
    only_.reset();
    create_transition("fade", *this, {.alpha = 0, .time = 250, .shape = easings::out_sine,
                                      .on_complete = [this] { cancel_all(); }});
}

}  // namespace crossy
