// The particle engine alone, on clocks of its own.
#pragma once

#include "game/particles/lib_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/particles/load.hpp"
#include "tests/game/windowless.hpp"

class running_engine : public windowless {
protected:
    running_engine() {
        start_engine();
        particles::load();
    }
    // Any error a test leaves behind fails it here, so a test that provokes errors has to clear
    // them. CleanUp then empties the engine, whose state is reached through free functions and not
    // owned by the fixture.
    ~running_engine() override {
        EXPECT_EQ(errors, std::vector<std::string>{});
        lib_pyrrix::CleanUp();
    }

    // Slots are counted from 1, and the empty ones are skipped. An empty name finds the particles
    // of all emitters. The pointers returned share ownership, so a test may still look at a
    // particle after the engine has dropped it.
    static std::vector<std::shared_ptr<particle>> living(std::string_view emitter = {}) {
        std::vector<std::shared_ptr<particle>> found;
        for (int slot = 1; slot <= lib_pyrrix::GetMaxParticles(); ++slot) {
            const auto one = lib_pyrrix::GetParticle(slot);
            if (one && (emitter.empty() || one->emitterName() == emitter)) found.push_back(one);
        }
        return found;
    }

    // An emitter in the middle of the screen with one type of the same name.
    static void make(const std::string& name, double rate, engine::json properties = engine::json::object(),
                     double duration = 1000, bool loop = false) {
        // emplace leaves an imagePath alone that the caller has given.
        properties.emplace("imagePath", "images/effects/star1.png");
        lib_pyrrix::CreateEmitter(name, {.x = 240, .y = 160, .loop = loop});
        lib_pyrrix::CreateParticleType(name, properties);
        lib_pyrrix::AttachParticleType(name, name, rate, duration, 0);
    }
};
