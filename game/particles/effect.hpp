// One effect of the game as data/particles.json describes it: where it comes from and the kinds of particles it throws.
// A row may start from another one (`like`) and then gives only what differs.
#pragma once

#include <map>

#include "game/frame/record.hpp"
#include "game/particles/particle_type.hpp"

struct effect_type {
    std::string name;                                // "P_…", with <id> in it where several run at once
    double rate = 1;                                 // particles per second; of a burst: how many
    double duration = 1000, delay = 0;               // ms
    engine::json properties = engine::json::object();
    std::vector<engine::json> by_id;                 // what the first, second … id has of its own

    RECORD_FIELDS(name, rate, duration, delay, properties, by_id);
};

struct effect {
    std::string emitter;                             // "E_…"
    std::string instance = "id";                     // the option that <id> stands for
    float rotation = 0;
    std::vector<float> rotations;                    // by id
    bool turns_back = false;                         // to `rotation` with each call that gives none
    std::optional<bool> loop, one_shot;              // absent: as the caller wants
    bool continue_particles = false;                 // a start keeps what the last one owed
    int destroys = 0;                                // a destroy ends all ids up to this one
    bool type_for_each_color = false;                // one for each entry of the caller's `colors`
    std::map<std::string, engine::json> palettes;    // `spawnColors` by the caller's `type`; the latest call decides
    std::vector<std::string> plays;                  // nothing of its own, only these effects

    // Where one of its particles ends:
    std::string sparks;                              // another effect
    std::string splash;                              // a native emitter's description
    std::string splash_image;
    std::vector<std::string> pop_sounds;
    int pops_once_in = 1;                            // counts of all particles: the more there are, the rarer

    std::vector<effect_type> types;

    RECORD_FIELDS(emitter, instance, rotation, rotations, turns_back, loop, one_shot, continue_particles, destroys,
                  type_for_each_color, palettes, plays, sparks, splash, splash_image, pop_sounds,
                  pops_once_in);

    static const effect* find(std::string_view name);  // null: there is none
};
