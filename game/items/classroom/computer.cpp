/*
 * A tap asks for the other state, and open does the rest: it sets the end state first and then,
 * unless that is to be at once, lets the lid play its way there in two halves, one picture bending
 * up to the middle and the other down from it. Music and speakers follow the state and not the
 * motion, so they start or stop while the lid still moves. Taps are ignored until the second half
 * is done.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/corners.hpp"
#include "game/items/common/two_looks.hpp"

namespace classroom {

using engine::corners;
using engine::picture;

namespace {

constexpr double half = 100;                   // ms: the lid's way to the middle, and on from there
// How far the corners are bent at the middle of the way, where the pictures change places; {} is a
// picture as it is drawn.
constexpr corners lid_upright{.y2 = -30, .y3 = -30};
constexpr corners screen_upright{.y1 = 40, .x2 = 15, .y2 = -3, .x3 = -15, .y3 = -3, .y4 = 40};

// It plays music while its lid is open. In the middle of the lid's way one of its pictures takes over from the other.
class computer {
public:
    explicit computer(room_item& item);

private:
    void open(bool on, bool at_once);
    void move_lid(bool on);
    void bend(picture& half_way, const corners& to, engine::easing shape, std::function<void()> then);
    void play(bool on);
    void pump(const std::string& speaker);

    room_item& item_;
    bool lid_moves_ = false;
    engine::play_id sound_;
};

computer::computer(room_item& item) : item_(item) {
    item.open = [this](bool on, bool at_once) { open(on, at_once); };
    item.on_touch = [this](const item_event& event) {
        if (event.ended() && !lid_moves_) item_.open(item_.is_opened != true);
    };
    item.open(false, true);
}

void computer::open(bool on, bool at_once) {
    item_.is_opened = on;
    // Only taps wait for the lid, a call of open doesn't. So a motion under way is dropped here
    // and both pictures are straightened, or one of them could stay bent.
    item_.cancel_transition("lid");
    lid_moves_ = false;
    for (auto part : {"closed", "opened"}) item_.part<picture>(part).corners = {};
    show_either(item_, on, "opened", "closed");
    if (!at_once) move_lid(on);
    play(on);
    item_.report();
}

void computer::move_lid(bool on) {
    sounds::stop_play_sound(sound_, on ? "laptop_open" : "laptop_close");
    lid_moves_ = true;
    // The look at the end has just been set by open; for the first half the old picture has to
    // come back.
    show_either(item_, !on, "opened", "closed");
    auto &lid = item_.part<picture>("closed"), &screen = item_.part<picture>("opened");
    auto &first = on ? lid : screen, &second = on ? screen : lid;
    bend(first, on ? lid_upright : screen_upright, engine::easings::in_sine, [this, on, &second] {
        show_either(item_, on, "opened", "closed");
        // The second picture starts bent, so that its way to {} goes on from the middle where the
        // first one stopped.
        second.corners = on ? screen_upright : lid_upright;
        bend(second, {}, on ? engine::easings::out_sine : engine::easings::out_bounce, [this] { lid_moves_ = false; });
    });
}

void computer::bend(picture& half_way, const corners& to, engine::easing shape, std::function<void()> then) {
    item_.create_transition("lid", half_way,
                            {.numbers = corners_to(half_way.corners, to),
                             .time = half, .shape = std::move(shape), .on_complete = std::move(then)});
}

void computer::play(bool on) {
    item_.fade_sound(100);
    if (on) {
        const auto room_music = engine::audio::on_channel(1);  // all instruments are in step with the first
        const auto music = sounds::play_in_step({"laptop_playing"}, room_music).front();
        sounds::set_volume(music, 1);
        item_.hold_sound(music);
    }
    for (const std::string speaker : {"speaker_l", "speaker_r"}) {
        // The way back to full size runs under the same name as the pumping, the speaker's.
        if (on) pump(speaker);
        else item_.create_transition(speaker, item_.part(speaker), {.x_scale = 1, .y_scale = 1, .time = 100});
    }
}

// One beat takes 450 ms: wide and low, then narrow and tall. A draw of 7 gives 0.07, so a width of
// 1.07. The last step calls this again for new numbers, with its own copy of the name, as the
// caller's is gone by then.
void computer::pump(const std::string& speaker) {
    auto percent = [](int least, int most) { return float(engine::random_int(least, most)) / 100; };
    create_chain(item_, speaker, item_.part(speaker),
                 {{.x_scale = 1 + percent(5, 10), .y_scale = 1 - percent(5, 10), .time = 150,
                   .shape = engine::easings::out_sine},
                  {.x_scale = 1 - percent(0, 5), .y_scale = 1 + percent(0, 5), .time = 300,
                   .shape = engine::easings::in_sine, .on_complete = [this, speaker] { pump(speaker); }}});
}

}  // namespace

void add_computer_functions(room_item& item) { item.own<computer>(item); }

}  // namespace classroom
