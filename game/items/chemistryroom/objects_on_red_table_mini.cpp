#include <array>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/tap_or_flick.hpp"
#include "game/ui/ui_effects.hpp"

namespace chemistryroom {

namespace {

// A small model that shows what it can do: one pass of its sheet.
class model {
public:
    explicit model(room_item& item);
    virtual ~model() = default;

protected:
    virtual void show() = 0;
    virtual void shown() {}

    room_item& item_;
    engine::sprite& sheet_;
    bool animating_ = false;
    engine::play_id sound_;
};

model::model(room_item& item) : item_(item), sheet_(item.part<engine::sprite>("sprite_sheet")) {
    on_tap_or_flick(item, [this] {
        if (std::exchange(animating_, true)) return;
        sheet_.visible = true;
        show();
    });
    sheet_.on_sprite = [this](engine::sprite::phase phase) { if (phase == engine::sprite::phase::ended) shown(); };
}

struct performance {
    const char *flag, *sound;
    float speed = 1;
    bool hidden_after = false;
};
constexpr performance performances[] = {{"is_volcano", "volcano_erupt", 0.8f, true},
                                        {"lavalamp", "rocket_light"},
                                        {"xmas_tree", "chemistry_tree"}};
constexpr performance without_flag{"", ""};

class performer : public model {
public:
    performer(room_item& item, const performance& what) : model(item), what_(what) { sheet_.time_scale = what.speed; }

private:
    void show() override {
        sounds::stop_play_sound(sound_, what_.sound);
        sheet_.play();
    }
    void shown() override {
        animating_ = false;
        if (what_.hidden_after) sheet_.visible = false;
    }

    const performance& what_;
};

// The soap tips over the flask, and what is in there foams up in another colour.
struct colour_change {
    engine::colour from, to;
};
constexpr engine::colour rgb(int r, int g, int b) { return {float(r) / 255, float(g) / 255, float(b) / 255, 1}; }
constexpr std::array palette = {colour_change{rgb(144, 11, 206), rgb(35, 171, 210)},
                                colour_change{rgb(21, 209, 195), rgb(232, 214, 38)},
                                colour_change{rgb(209, 100, 46), rgb(209, 43, 131)},
                                colour_change{rgb(232, 91, 52), rgb(232, 190, 64)}};

class flask : public model {
public:
    explicit flask(room_item& item);

private:
    void show() override;
    void pour();
    void next_colour();
    void fade(const char* name, engine::colour to, double delay);

    std::vector<int> order_ = {1, 2, 3, 4};    // of the palette, from 1; after three the order is drawn anew
    std::size_t next_ = 0;
};

constexpr auto drops = "flask_soap_set_particles";

flask::flask(room_item& item) : model(item) {
    item.replays["set_color"] = replay::from([this](int number) {
        if (number >= 1 && number <= int(palette.size())) sheet_.tint = palette[std::size_t(number - 1)].to;
    });
    item.on_destroy = [] { end_effect(drops); };
}

void flask::show() {
    sounds::stop_play_sound(sound_, "soap_experiment");
    item_.part("flask_soap_shadow").visible = false;
    item_.create_transition("soap", item_.part("flask_soap"),
                            {.x = 3, .y = -100, .rotation = -120, .time = 1000, .shape = engine::easings::out_sine,
                             .on_complete = [this] { pour(); }});
}

void flask::pour() {
    play_effect(drops, item_, {-15, -85});
    ui_effects::bounce(item_.part("flask_soap"), {.times = {80, 80, 80}, .scales = {0.85f, 1.05f, 1}});
    item_.create_timer("colour", 600, [this] { next_colour(); });
    item_.create_transition("soap", item_.part("flask_soap"),
                            {.x = 25, .y = -30, .rotation = 0, .time = 1000, .delay = 700,
                             .shape = engine::easings::out_sine, .on_complete = [this] {
                                 item_.part("flask_soap_shadow").visible = true;
                                 animating_ = false;
                             }});
}

void flask::next_colour() {
    if (next_ == 3) utils::shuffle_array(order_), next_ = 0;
    const int number = order_[next_++];
    const auto& [from, to] = palette[std::size_t(number - 1)];
    fade("from", from, 0);
    fade("to", to, 500);
    sheet_.play();
    item_.remember("set_color", number);
}

void flask::fade(const char* name, engine::colour to, double delay) {
    engine::colour& tint = sheet_.tint;
    item_.create_transition(name, sheet_, {.numbers = {{&tint.r, to.r}, {&tint.g, to.g}, {&tint.b, to.b}},
                                           .time = 500, .delay = delay});
}

}  // namespace

void add_objects_on_red_table_mini_functions(room_item& item) {
    const auto is = [&item](const char* flag) { return item.properties.value(flag, false); };
    if (is("is_flask")) return void(item.own<flask>(item));
    const auto* found = std::ranges::find_if(performances, is, &performance::flag);
    item.own<performer>(item, found == std::end(performances) ? without_flag : *found);
}

}  // namespace chemistryroom
