#include <array>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/canvas.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr float width = 720, height = 350, raised = -165;        // of the picture, which is stretched over the room
constexpr float apart = 60, spot_size = 30, shifted = 17;        // in the room
constexpr int rows = 5;
constexpr int hue_a_step = 3;                                    // degrees

// Full colours round the wheel, in degrees.
engine::colour rainbow(int hue) {
    const float h = float(hue % 360) / 60, x = 1 - std::abs(std::fmod(h, 2.0f) - 1);
    const std::array<engine::colour, 6> sixths{{{1, x, 0}, {x, 1, 0}, {0, 1, x}, {0, x, 1}, {x, 0, 1}, {1, 0, x}}};
    return sixths[std::size_t(h)];
}

// Spots of light that wander over the room and change their colours, while its walls lie in the dark.
class light_show : public engine::mortal {
public:
    explicit light_show(room_item& item);

private:
    struct spot {
        engine::image& light;
        int hue;
    };
    void turn(bool on, bool silent);
    void darken();
    void change_colours();

    room_item& item_;
    engine::snapshot& picture_;
    std::vector<spot> spots_;
    float darkness_ = 0;                                         // 1: as dark as it gets
};

// Lamps that hang on it go on shining.
void tint_all(engine::display_object& thing, const engine::colour& tint) {
    if (auto* picture = dynamic_cast<engine::picture*>(&thing)) picture->tint = tint;
    thing.each_part([&tint](engine::display_object& part) {
        if (!dynamic_cast<room_item*>(&part)) tint_all(part, tint);
    });
}

light_show::light_show(room_item& item)
    : item_(item), picture_(item.add_item<engine::snapshot>("effect", item, width, height)) {
    std::string shine(dirs_def::effects);
    shine += "disco_ball_shine.png";
    const int columns = int(std::ceil(item.room_ref->layout.room_max_x / apart));
    const float stretch = float(columns) * apart / width;
    picture_.x_scale = stretch;
    picture_.y = raised;
    picture_.alpha = 0.5f;
    picture_.blend = engine::blend_mode::add;
    picture_.effect = engine::effect("filter.custom.disco");
    picture_.touchable = false;
    // None lies over the edge, where the picture begins anew and would cut it.
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row) {
            auto& light = picture_.content().add<engine::image>(shine, spot_size / stretch, spot_size);
            light.x = ((float(column) + 0.5f) * apart + (row % 2 ? shifted : -shifted) / 2) / stretch - width / 2;
            light.y = -125 + apart * float(row);
            spots_.push_back({light, engine::random_int(1, 360)});
        }
    item.alpha = 0;
    item.turn = [this](bool on, bool silent) { turn(on, silent); };
}

void light_show::turn(bool on, bool silent) {
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    if (on) engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { change_colours(); });
    const float shown = on ? 1.0f : 0.0f;
    item_.cancel_transition("lights"), item_.cancel_transition("shade");
    if (silent) return item_.alpha = darkness_ = shown, darken();
    item_.create_transition("lights", item_, {.alpha = shown, .time = 100, .shape = engine::easings::in_sine});
    item_.create_transition("shade", item_, {.numbers = {{&darkness_, shown}}, .time = 250, .on_step = [this] { darken(); }});
}

// A shade lies over the walls; what stands among the heroes is darkened by itself, so that they stay bright.
void light_show::darken() {
    room_item* over_walls = item_.room_ref->find("disco_shade");
    if (!over_walls) return;
    auto& shade = over_walls->part<engine::picture>("shade");
    shade.alpha = darkness_;
    const auto mixed = [this](float dark) { return 1 + darkness_ * (dark - 1); };
    for (const std::string& name : item_.properties.value("darkens", std::vector<std::string>()))
        if (room_item* thing = item_.room_ref->find(name))
            tint_all(*thing, {mixed(shade.tint.r), mixed(shade.tint.g), mixed(shade.tint.b)});
}

void light_show::change_colours() {
    for (auto& [light, hue] : spots_) light.tint = rainbow(hue += hue_a_step);
    picture_.invalidate();
}

}  // namespace

void add_disco_effect_functions(room_item& effect) { effect.own<light_show>(effect); }

}  // namespace musicroom
