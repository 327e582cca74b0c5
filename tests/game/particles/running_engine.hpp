// The particle engine alone, on clocks of its own.
#pragma once

#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "engine/loop.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/particles/load.hpp"
#include "tests/paths.hpp"

class running_engine : public testing::Test {
protected:
    running_engine() {
        const auto folder = std::filesystem::temp_directory_path();
        engine::loop::start({.resources = paths::resources, .documents = folder, .temporary = folder, .caches = folder,
                             .window = false, .seed = 3});
        engine::set_error_listener([this](const engine::error_report& error) { errors.push_back(error.message); });
        particles::load();
    }
    ~running_engine() override {
        EXPECT_EQ(errors, std::vector<std::string>{});
        lib_pyrrix::CleanUp();
        engine::loop::stop();
    }

    static void run(double ms) { for (; ms > 0.001; ms -= engine::step_ms) engine::loop::step(); }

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
        properties.emplace("imagePath", "images/effects/star1.png");
        lib_pyrrix::CreateEmitter(name, {.x = 240, .y = 160, .loop = loop});
        lib_pyrrix::CreateParticleType(name, properties);
        lib_pyrrix::AttachParticleType(name, name, rate, duration, 0);
    }

    std::vector<std::string> errors;
};
