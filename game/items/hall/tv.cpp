/*
 * Runs a television that is switched by its button and shows fading pictures or flickering static.
 * Switching goes through turn(), which rolls for static, then starts or stops the noise and the
 * pictures, and shows the shine only with a picture. A timer calls next_picture() while pictures
 * run; static keeps itself going by transitions that start one another. Edits, video preloads and
 * the shop lead to check_video(), which applies the present state again without sound.
 */
#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/items/hall/hall.hpp"
#include "game/rooms/room_item.hpp"

namespace hall {

namespace {

constexpr double picture_time = 6000, fade_time = 500, noise_time = 150;  // ms
constexpr int static_chance = 24;                                        // of 100
constexpr int picture_of_games = 3;

// Shows a picture that changes every few seconds, or now and then only static. One picture leads to our other games.
class television : public engine::mortal {
public:
    explicit television(room_item& item);

private:
    void turn(bool on, bool silent, bool instant);
    void check_video(bool instant = false);
    void change_picture(bool on, bool instant);
    void next_picture(bool instant);
    void noise(bool on);
    void do_noise(int k);
    engine::display_object* picture(int number) const { return tv_.item("tv" + std::to_string(number)); }
    std::vector<int> pictures() const;
    bool shows_games() const;
    void clear_screen();

    room_item& tv_;
    engine::play_id sound_;
    int last_id_ = 0;
};

television::television(room_item& item) : tv_(item) {
    // Made visible at alpha 0, since the fades below work on alpha alone.
    for (auto part : {"tv3", "tv5", "tv9", "noise_1", "noise_2"})
        if (auto* picture = tv_.item(part)) picture->visible = true, picture->alpha = 0;
    tv_.turn = [this](bool on, bool silent) { turn(on, silent, false); };
    show_if_drawn(tv_, "games", !tavrin_settings.hide_crosspromo);
    tv_.on_touch = [this](const item_event& event) {
        if (!event.ended()) return;
        if (tv_.is_focus == tv_.item("button")) turn(!tv_.is_on, false, false);
        else if (shows_games()) {
            utils::logEvent("crosspromo_tv", {{"opened", true}});
            services::lib_crosspromo_v3.new_crosspromo("");
        }
    };
    tv_.on_edit = [this](bool on) { check_video(on); };
    tv_.post_create_next_frame = [this] { check_video(true); };
    engine::events::listen(*this, "rewarded_video_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "preload") check_video();
    });
    economy::after_shop(*this, [this] { check_video(); });
    turn(false, true, true);
}

bool television::shows_games() const {
    const auto* games = tv_.item("games");
    // last_id_ keeps its number when the set goes off or to static, so the shine has to confirm
    // that a picture is on.
    return last_id_ == picture_of_games && tv_.part("shine").visible && games && games->visible;
}

std::vector<int> television::pictures() const {
    std::vector<int> all = {3, 9};
    if (tavrin_settings.pack("christmas")) all = {3, 5, 9};
    // next_picture() dereferences what it draws from this list, so numbers the set has no picture
    // for must go.
    std::erase_if(all, [this](int number) { return !picture(number); });
    return all;
}

void television::turn(bool on, bool silent, bool instant) {
    tv_.is_on = on;
    show_either(tv_, on, "button_on", "button_off");
    // Rolls of 1 to 24 give static, 25 to 100 a picture; a set being switched off does not roll.
    const bool only_noise = on && engine::random_int(1, 100) <= static_chance;
    // Comes before the pictures, so that a new one is brought in front of static that is still
    // fading.
    noise(only_noise);
    change_picture(on && !only_noise, instant);
    tv_.part("shine").visible = on && !only_noise;
    if (!silent && !instant) sounds::stop_play_sound(sound_, only_noise ? "tv_noise" : on ? "tv_on" : "tv_off");
    tv_.report();
}

void television::check_video(bool instant) {
    // A set that is on rolls for static anew and may change its picture.
    if (tv_.is_on) turn(true, true, false);
    else turn(false, true, instant);
}

void television::change_picture(bool on, bool instant) {
    // Ends the former timer, both for switching off and for a fresh start with the full
    // picture_time.
    tv_.cancel_timer("change_picture");
    if (!on) return clear_screen();
    next_picture(instant);
    tv_.create_timer("change_picture", picture_time, [this] { next_picture(false); }, 0);
}

void television::next_picture(bool instant) {
    std::vector<int> others = pictures();
    // With 3 and 9 to choose from and 3 shown last, 9 is left; a lone picture stays in the list
    // and fades in again.
    if (others.size() > 1) std::erase(others, last_id_);
    if (others.empty()) return;
    last_id_ = others[std::size_t(engine::random_int(0, int(others.size()) - 1))];
    auto& next = *picture(last_id_);
    const std::string name = "tv" + std::to_string(last_id_);
    tv_.cancel_transition(name);
    if (instant)
        for (int number : {3, 5, 9})
            if (auto* other = picture(number)) other->alpha = 0;
    next.to_front();
    // The new picture fades in over a former one, which stays opaque behind it.
    next.alpha = instant ? 1 : 0;
    if (!instant) tv_.create_transition(name, next, {.alpha = 1, .time = fade_time});
    tv_.part("shine").to_front();
}

// What is seen fades, what lies behind it is simply gone.
void television::clear_screen() {
    for (int number : {3, 5, 9}) {
        auto* shown = picture(number);
        if (!shown) continue;
        const std::string name = "tv" + std::to_string(number);
        tv_.cancel_transition(name);
        if (number == last_id_) tv_.create_transition(name, *shown, {.alpha = 0, .time = 100});
        else shown->alpha = 0;
    }
}

void television::noise(bool on) {
    // Each step of the static is started by the end of the one before, so cancelling this name
    // breaks the chain.
    tv_.cancel_transition("noise");
    if (on) return do_noise(1);
    for (auto part : {"noise_1", "noise_2"}) tv_.create_transition(part, tv_.part(part), {.alpha = 0, .time = 100});
}

void television::do_noise(int k) {
    const std::string part = "noise_" + std::to_string(k);
    // The layer may still be fading out after noise(false), which would work against the fade in.
    tv_.cancel_transition(part);
    auto& snow = tv_.part(part);
    snow.alpha = 0;
    snow.to_front();
    snow.x_scale = float(utils::random_sign()), snow.y_scale = float(utils::random_sign());
    // 3 - k swaps the layers, 1 to 2 and 2 to 1, so each fades in over the other.
    tv_.create_transition("noise", snow,
                          {.alpha = 1, .time = noise_time, .on_complete = [this, k] { do_noise(3 - k); }});
}

}  // namespace

void add_tv_functions(room_item& tv) { tv.own<television>(tv); }

}  // namespace hall
