/*
 * Builds foam out of separate lumps, each running on its own timers and transitions. A lump waits,
 * rises, changes to another layer of the pot and settles, while a second timer makes it slide
 * sideways. After the slide it sheds drops until a fade ends it. The lumps keep references to the
 * JSON they are given, so that data must outlive them.
 */
#include "game/minigames/potion_making/foam.hpp"

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/pot.hpp"

namespace potion_making {

namespace easings = engine::easings;
using engine::json;

namespace {

double random_wait(const json& range) {      // [least, most, step] ms
    const int least = range.at(0), most = range.at(1), step = range.at(2);
    // Whole steps only: [100, 500, 200] gives 100, 300 or 500. The step must not be 0, and a rest
    // that doesn't fill a step is dropped, so [100, 450, 200] ends at 300.
    return least + step * engine::random_int(0, (most - least) / step);
}

// One of its lumps, with the drop that runs down from it again and again.
class lump : public game_object {
public:
    lump(pot& in, const json& def, const json& own, const json& looks) : in_(in), def_(def), own_(own), looks_(looks) {
        const json& blob = looks.at("blob");
        x = own.at("from").at(0), y = own.at("from").at(1);
        set_scale(blob.at("scale"));
        rotation = float(engine::random_int(-10, 10));
        add_picture(*this);
        sway(blob.at("sway"));
        // One random wait serves both timers, which keeps the slide at a fixed distance after the
        // start of the rise.
        const double wait = random_wait(blob.at("wait"));
        create_timer("rise", wait, [this] { rise(); });
        create_timer("slide", wait + looks.at("slide").at("after").get<double>(), [this] { slide(); });
    }
    const char* kind() const override { return "foam"; }

private:
    // Drops are made here too, so they share the lump's picture, tint and starting alpha.
    engine::picture& add_picture(engine::group& to) const {
        auto& made = add_image({.image = dirs_def::potion_making + looks_.at("blob").at("image").get<std::string>(),
                                .alpha = def_.value("alpha", 1.f)}, to);
        auto& picture = dynamic_cast<engine::picture&>(made);
        const json& tint = def_.at("tint");
        picture.tint = {tint.at(0).get<float>() / 255, tint.at(1).get<float>() / 255, tint.at(2).get<float>() / 255};
        return picture;
    }

    void sway(float angle) {
        // Swings to the side opposite the present tilt, and each end starts the next swing: with
        // an angle of 8, a tilt of 5 goes to -8, then to 8, and so on.
        create_transition("sway", *this, {.rotation = rotation > 0 ? -angle : angle, .time = 330,
                                          .on_complete = [this, angle] { sway(angle); }});
    }

    void rise() {
        const json& def = looks_.at("rise");
        auto how = motion(def);
        how.y = own_.value("rise", def.at("y").get<float>());
        how.on_complete = [this, &def] {
            // The change of layer waits until the lump is at its highest, and it keeps its place
            // on the screen.
            in_.layers[def.at("then")]->insert_in_place(*this);
            auto settle = motion(looks_.at("settle"));
            settle.time = def_.at("settle"), settle.y = own_.at("to").at(1).get<float>();
            create_transition("rise", *this, std::move(settle));
        };
        create_transition("rise", *this, std::move(how));
    }

    void slide() {
        auto how = motion(looks_.at("slide"));
        // The "after" of the slide was already spent in the constructor's timer, so the delay is
        // cleared or it would count twice.
        how.delay = 0, how.x = own_.at("to").at(0).get<float>();
        how.on_complete = [this] {
            drip();
            create_timer("fade", def_.at("drip"), [this] { fade(); });
        };
        create_transition("slide", *this, std::move(how));
    }

    void fade() {
        // Stops the chain of drops; those already falling finish by themselves.
        cancel_timer("drip");
        auto how = motion(looks_.at("fade"));
        // With fade_random at 1 the time changes by -200, 0 or 200 ms; left out, it stays as
        // given.
        how.alpha = 0, how.time += 200 * engine::random_int(-1, 1) * def_.value("fade_random", 0);
        create_transition("rise", *this, std::move(how));
    }

    void drip() {
        const json& def = looks_.at("drop");
        create_timer("drip", random_wait(def.at("wait")), [this, &def] {
            const int spread = def.at("spread");
            auto& drop = add_picture(*in_.layers[def.at("layer")]);
            drop.x = x + float(engine::random_int(-spread, spread)), drop.y = y;
            drop.set_scale(def.at("scale"));
            engine::start_transition(drop, {.x = drop.x + def.at("wobble").get<float>(), .time = def.at("wobble_time"),
                                            .shape = easings::continuous_loop, .iterations = 0});
            auto fall = motion(def);
            // The "scale" in this entry is the drop's size from the start, not a goal, so it is
            // taken out of the movement.
            fall.x_scale = {}, fall.y_scale = {};
            fall.y = y + def.at("fall").get<float>(), fall.alpha = 0;
            fall.on_complete = [&drop] { drop.remove(); };
            engine::start_transition(drop, std::move(fall));
            // Each drop sets the timer for the next, until fade() cancels it.
            drip();
        });
    }

    pot& in_;
    const json &def_, &own_, &looks_;
};

}  // namespace

void add_foam(pot& in, game_object& owner, const json& def, const json& looks) {
    // Numbering starts at 1 in each call, so a second foam with the same owner would use the same
    // item names.
    int number = 0;
    for (const json& own : def.at("blobs"))
        owner.add_item<lump>("foam_" + std::to_string(++number), *in.layers[looks.at("blob").at("layer")], in, def, own,
                             looks);
}

}  // namespace potion_making
