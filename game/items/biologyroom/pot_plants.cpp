#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/pot.hpp"
#include "game/items/common/chain.hpp"

namespace biologyroom {

using engine::picture;
namespace easings = engine::easings;

namespace {

std::string any_of(const char* name, int count) { return name + std::to_string(engine::random_int(1, count)); }

// A part of a plant grows where it stands.
struct growth {
    float scale = 1;
    double time = 500, delay = 0;              // ms
    engine::easing shape = easings::out_sine;
};
void grow_to(game_object& owner, std::string_view name, engine::display_object& part, growth how) {
    owner.create_transition(name, part, {.x_scale = std::copysign(how.scale, part.x_scale), .y_scale = how.scale,
                                         .time = how.time, .delay = how.delay, .shape = std::move(how.shape)});
}

// ---- beans: stalks, then flowers, then pods ----

class bean_plant : public pot {
public:
    explicit bean_plant(room_item& item)
        : pot(item, {.name = "bean", .harvest = "beans_in_room", .layer = "front",
                     .places = {{"bean", {-35, -118}, 65, -0.72f}, {"bean", {-20, -112}, 65, -0.72f},
                                {"bean", {26, -102}, 65, 0.72f}},
                     .ripe = 3, .spreads = true}) {}

private:
    enum { stalks = 1, flowers, pods };

    std::string growing_sound() const override { return any_of("peas_grow_", 2); }

    double bear(int step, bool at_once) override {
        if (!at_once && step > stalks) item_.create_timer("pods", 150, [] { sounds::play_sound("peas_grow_3"); });
        for (int n = 0; n < places(); ++n)
            if (fruit(n)) show(*fruit(n), n, step, at_once);
        return step == stalks ? 1000 : step == flowers ? 1300 : 330;
    }

    static void show(room_item& bean, int n, int step, bool at_once) {
        struct part_look {
            const char* part;
            int from, to;                      // steps in which it is there
            growth how;
        };
        const double delay = 100 * (n + 1);
        const growth sprout{.time = 1000, .shape = easings::in_sine},
            open{.time = 1000, .delay = delay, .shape = easings::out_bounce},
            swell{.time = 600, .delay = delay, .shape = easings::out_bounce},
            wilt{.scale = unseen, .time = 150, .delay = delay};
        const part_look looks[] = {{"bean_stalk", stalks, pods, sprout},
                                   {"bean_flower", flowers, flowers, open},
                                   {"bean_produce", pods, pods, swell}};
        for (const part_look& look : looks) {
            auto& part = bean.part<picture>(look.part);
            part.move_anchor(0.05f, 0.3f);     // it grows out of the tendril
            const bool seen = step >= look.from && step <= look.to;
            if (step == look.from) part.set_scale(unseen);
            if (seen) part.visible = true;
            if (at_once) part.set_scale(1), part.visible = seen;
            else if (step == look.from) grow_to(bean, look.part, part, look.how);
            else if (!seen && part.visible) grow_to(bean, look.part, part, wilt);
        }
    }
};

// ---- corn: its leaves unfold on the way, two cobs at its end ----

class corn_plant : public pot {
public:
    explicit corn_plant(room_item& item)
        : pot(item, {.name = "corn", .harvest = "corns_in_room", .layer = "middle",
                     .places = {{"corn", {10, -122}, 40, 0.72f}, {"corn", {-8, -164}, 40, -0.72f}}, .ripe = 1,
                     .spreads = true}) {}

private:
    std::string growing_sound() const override { return any_of("corn_grow_", 3); }

    void grow(float part) override {
        constexpr struct {
            const char* name;
            float from;
        } leaves[] = {{"corn_leaf4", 0.1f}, {"corn_leaf3", 0.2f}, {"corn_leaf1", 0.5f}, {"corn_leaf2", 0.6f}};
        for (const auto& leaf : leaves) {
            auto& drawn = item_.part(leaf.name);
            if (part >= leaf.from && drawn.y_scale < 1 && !item_.transitions[leaf.name].running())
                grow_to(item_, leaf.name, drawn, {.time = 1000});
        }
    }

    double bear(int, bool at_once) override {
        for (int n = 0; n < places() && !at_once; ++n) {
            sounds::play_sound("show_corn_" + std::to_string(n + 1));
            room_item& cob = *fruit(n);
            cob.alpha = 0;
            cob.set_scale(unseen);
            cob.x_scale = std::copysign(unseen, place_of(n).scale);
            cob.create_transition("appear", cob, {.alpha = 1, .x_scale = place_of(n).scale,
                                                  .y_scale = std::abs(place_of(n).scale), .time = 750,
                                                  .shape = easings::out_sine});
        }
        return 0;
    }

    void picked(room_item& cob) override {     // perhaps while it still grows
        cob.cancel_transition("appear");
        cob.alpha = 1;
    }

    void wither() override {
        for (auto leaf : {"corn_leaf1", "corn_leaf2", "corn_leaf3", "corn_leaf4"}) {
            item_.cancel_transition(leaf);
            item_.part(leaf).set_scale(unseen);
        }
    }
};

// ---- a carrot: pulled out, it leaves room for the next one ----

class carrot_plant : public pot {
public:
    explicit carrot_plant(room_item& item)
        : pot(item, {.name = "carrot", .harvest = "carrots_in_room", .layer = "front",
                     .places = {{"carrot", {0, -112}, -90, 1}}, .ripe = 1}) {}

private:
    std::string growing_sound() const override {
        return growth_.frame() < 30 ? any_of("carrot_grow_", 2) : "carrot_grow_3";
    }

    // Until it is pulled the picture of the one in the ground stands for it.
    double bear(int, bool) override {
        if (fruit(0)) set_in_ground(*fruit(0), true);
        return 100;
    }
    void picked(room_item& carrot) override {
        set_in_ground(carrot, false);
        from_seed();
    }
    void set_in_ground(room_item& carrot, bool on) {
        item_.part("fake_carrot").visible = carrot.hit_testable = on;
        carrot.alpha = on ? 0 : 1;
        growth_.visible = !on;
    }
    void show_ripe() override {}               // only its leaves are seen
};

// ---- a little fir: cones grow on it, sweets and a star fall from the sky ----

class christmas_plant : public pot {
public:
    explicit christmas_plant(room_item& item)
        : pot(item, {.name = "christmas", .harvest = "christmas_tree_obj_in_room", .layer = "front",
                     .places = {{"cone", {-9, -141}, -90, 0.55f}, {"cone", {17, -113}, -90, 0.55f},
                                {"candy_cone", {-17, -113}, -90, 0.55f}, {"candy_cone", {9, -130}, -90, 0.55f}},
                     .ripe = 1}) {}

private:
    std::string growing_sound() const override { return "christmass_tree_grow_1"; }

    double bear(int, bool at_once) override {
        auto& star = item_.part("star");
        item_.cancel_transition("star");
        star.visible = true;
        star.alpha = 1;
        star.set_scale(1);
        if (at_once) return 0;
        for (int n : {0, 1}) let_grow(*fruit(n), place_of(n).scale, 500 * n);
        for (int n : {2, 3}) let_fall(*fruit(n), *fruit(n), 1000 * (n - 1), "christmass_tree_candy");
        let_fall(item_, star, 3000, "christmass_tree_star");
        return 4000;
    }

    static void let_grow(room_item& cone, float scale, double delay) {
        cone.set_scale(unseen);
        cone.create_timer("sound", delay, [] { sounds::play_sound("christmass_tree_acorn"); });
        grow_to(cone, "appear", cone, {.scale = scale, .time = 400, .delay = delay});
    }

    // From above the screen; it gives a little where it lands.
    static void let_fall(game_object& owner, engine::display_object& thing, double delay, const char* sound) {
        const float there = thing.y, width = thing.x_scale;
        thing.y = thing.parent()->to_local({0, -thing.content_bounds().height()}).y;
        owner.create_timer("sound", delay, [sound] { sounds::play_sound(sound); });
        owner.create_transition("fall", thing, {.y = there, .time = 500, .delay = delay, .shape = easings::out_sine});
        create_chain(owner, "squash", thing,
                     {{.x_scale = 0.8f * width, .time = 200, .delay = delay + 200, .shape = easings::out_sine},
                      {.x_scale = width, .time = 200, .shape = easings::in_sine}});
    }

    void show_ripe() override { wave({.mixed = false, .apart = 200, .time = 2000}); }

    void begin_to_wither() override {
        item_.create_transition("star", item_.part("star"), {.alpha = 0, .x_scale = unseen, .y_scale = unseen,
                                                             .time = 500, .shape = easings::out_sine});
    }
};

}  // namespace

void add_pot_functions(room_item& item) {
    const std::string type = item.properties.value("pot_type", "");
    if (type == "bean") item.own<bean_plant>(item);
    else if (type == "corn") item.own<corn_plant>(item);
    else if (type == "carrot") item.own<carrot_plant>(item);
    else if (type == "christmas") item.own<christmas_plant>(item);
}

}  // namespace biologyroom
