#include <algorithm>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/replay.hpp"
#include "game/rooms/room_object.hpp"

namespace {

// Each tap changes its look in a puff of smoke; one look may be a lit candle.
class decoration {
public:
    explicit decoration(room_item& item);

private:
    void set_decoration(int n);
    void change_animation(int n);
    engine::display_object& look(int n) { return item_.part("decoration_" + std::to_string(n)); }
    engine::picture& add_glow(const char* name, float y, float scale, float wave, float speed);
    void light(bool on);
    void flicker(float height);

    room_item& item_;
    const int count_, flame_on_;
    int current_ = 1;
    engine::group* flame_ = nullptr;
    engine::play_id sound_;
};

decoration::decoration(room_item& item)
    : item_(item),
      count_(item.properties.value("decoration_count", 1)),
      flame_on_(item.properties.value("put_flame_on", 0)) {
    if (flame_on_) {
        flame_ = &item_.add_layer("flame");
        flame_->alpha = 0;
        auto& fire =
            item_.add_item<engine::image>("flame", *flame_, "rooms/hall/decoration_4_flame/flame.png", 10.f, 15.f);
        fire.anchor_y = 0.8f, fire.y = -38;
        add_glow("glow_1", fire.y + 33, 2, 0.05f, 4).blend = engine::blend_mode::add;
        add_glow("glow_2", fire.y + 8, 0.5f, 0.08f, 5);
    }
    set_decoration(1);
    item_.replays["set_decoration"] = replay::from([this](int n) { set_decoration(n); });
    item_.on_touch = [this](const item_event& event) {
        if (!event.ended() || !event.is_back) return;  // carried away
        sounds::stop_play_sound(sound_, engine::random_int(1, 2) == 1 ? "flower_change_1" : "flower_change_2");
        change_animation(current_ % count_ + 1);
        item_.remember("set_decoration", current_);
    };
    item_.on_destroy = [] { end_smoke(); };
}

engine::picture& decoration::add_glow(const char* name, float y, float scale, float wave, float speed) {
    auto& glow = item_.add_item<engine::image>(name, *flame_, "rooms/hall/decoration_4_glow/glow.png", 40.f, 40.f);
    glow.anchor_y = 1, glow.y = y;
    glow.set_scale(scale);
    glow.effect = engine::effect("filter.custom.flag_shader");
    glow.effect.set("amount", wave);
    glow.effect.set("intensity", speed);
    glow.effect.set("speed", speed);
    return glow;
}

void decoration::set_decoration(int n) {
    current_ = std::clamp(n, 1, count_);
    for (int k = 1; k <= count_; ++k) look(k).visible = k == current_;
    if (flame_) light(current_ == flame_on_);
}

void decoration::light(bool on) {
    item_.cancel_transition("fire");
    item_.part("glow_1").alpha = 0.5f;
    item_.create_transition("flame", *flame_, {.alpha = on ? 1.0f : 0.0f, .time = 100});
    if (on) flicker(0.8f);
}

void decoration::flicker(float height) {
    item_.create_transition("fire", item_.part("flame"),
                            {.y_scale = height, .time = engine::random_float(200, 800),
                             .shape = height < 1 ? engine::easings::in_sine : engine::easings::out_sine,
                             .on_complete = [this, height] { flicker(height < 1 ? 1 : 0.8f); }});
}

void decoration::change_animation(int n) {
    look(current_).to_front();
    set_decoration(n);
    smoke(item_, {0, -20});
    auto& next = look(current_);
    next.x_scale = 1, next.y_scale = 0.5f;
    item_.create_transition("spring", next,
                            {.x_scale = 1, .y_scale = 1, .time = 750, .shape = engine::easings::out_elastic});
}

}  // namespace

void add_flower_decoration_functions(room_item& vase) { vase.own<decoration>(vase); }
