// A puff of coloured smoke that carries the liquid: from a popped bubble into its tube, and as a fountain out of a full
// one. It moves as its tube counts places, and waits among the idle ones in between.
#pragma once

#include "game/display/game_object.hpp"

namespace ingredients_puzzle {

class tube;

class particle : public engine::image {
public:
    explicit particle(engine::group& idle);
    static particle& take(engine::group& idle);  // one of those in there, or a new one

    void fly(tube& into, engine::point from);
    void puff(const tube& of, engine::point from);  // fades where the bubble was
    void rise(tube& from);
    void burst();                              // ends the fountain

    const char* kind() const override { return "particle"; }

private:
    void appear(engine::group& in, engine::point at, engine::colour tint, float least_scale);
    void rest();

    // How it moves now; each leads on to the next.
    using motion = void (particle::*)();
    void begin(motion first, float speed, float heading);
    void launch(), swing(), dive(), sink();    // into the tube
    void climb(), curl(), circle();            // out of it

    void turn_to(engine::point aim, float part);  // of the angle between
    void advance(float steps);
    void advance_down(float steps);

    engine::group& idle_;
    engine::ref<tube> tube_;
    motion motion_ = nullptr;
    int age_ = 0;                              // steps in the present motion
    float speed_ = 0, heading_ = 0, turn_ = 0; // points a step; degrees
    engine::point velocity_;
};

}  // namespace ingredients_puzzle
