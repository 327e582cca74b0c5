// What earlier folders call in game/particles: effects by the names of "data/particles.json".
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/display/display_object.hpp"
#include "engine/events.hpp"
#include "game/frame/hook.hpp"

namespace services {

using engine::json;

struct preset_options {
    bool play = false, stop = false, destroy = false, clear = false;
    bool loop = false, one_shot = false, continue_particles = false;
    std::optional<float> x = {}, y = {}, rotation = {};
    engine::ref<engine::group> group = {};           // the emitter goes into it; only there it is destroyed
    engine::ref<engine::group> draw_parent = {};     // its particles are drawn in it
    engine::ref<engine::display_object> target = {}; // followed
    bool target_rotation = false;
    float target_rotation_offset = 0, target_offset_x = 0, target_offset_y = 0;
    std::string name = {};                           // keeps several emitters of one preset apart …
    int id = 0;                                      // … as does this, for heroes and kinds
    std::optional<float> emission_rate = {}, emission_radius = {}, override_direction = {};
    std::optional<double> duration = {};             // ms; also of the next start of one that exists
    json properties = json::object();                // replaces those of its particle types
    json data = json::object();                      // what one preset alone reads: colours …
};

struct emitter_options {
    std::string file, image;                         // the description and the particle's picture
    engine::ref<engine::group> parent = {};
    bool absolute = false;                           // particles stay where they were emitted
    float x = 0, y = 0, scale = 1;
    std::optional<double> duration = {};             // ms; absent: the description's, else without end
};

struct particles_service {
    hook<engine::display_object*(std::string_view preset, const preset_options&)> preset;
    hook<engine::display_object*(const emitter_options&)> new_emitter;
};
inline particles_service lib_particles;

}  // namespace services
