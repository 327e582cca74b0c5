/*
 * Keeps a window of lanes alive around the screen. update does a step in fixed order: it scrolls,
 * builds lanes until they reach 100 points above the screen, places and moves them, drops the
 * lowest once it is far below, and last puts the scenery in place. The scrolled distance, the next
 * row and the level are kept in run_, and this class advances them. lanes_ runs from the lowest
 * lane to the highest, and dropping relies on that.
 */
#include "game/minigames/crossy/world.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/text.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/minigames/crossy/bush_lane.hpp"
#include "game/minigames/crossy/grass_lane.hpp"
#include "game/minigames/crossy/rail_lane.hpp"
#include "game/minigames/crossy/road_lane.hpp"
#include "game/minigames/crossy/water_lane.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace crossy {

world::world(run_state& run) : run_(run) {
    for (const char* name : {"back", "lanes", "player_lane", "front", "lines", "effects", "snow"}) add_layer(name);
    for (const char* name : {"lanes", "player_lane", "front"}) layers[name]->x = run.screen.centre().x;
    add_ground();
    if (run.def.christmas) add_snow();
    // Before update, which may already build trains that name this type for their smoke.
    lib_pyrrix::CreateParticleType("TrainSmoke", run.def.particles.at("TrainSmoke"));
    lib_pyrrix::GetParticleType("TrainSmoke")->DrawParent = layers["effects"];
    update();
}

world::~world() { lib_pyrrix::DeleteParticleType("TrainSmoke"); }

// ---- scenery -------------------------------------------------------------------------------------------------------

void world::add_ground() {
    const engine::point middle = run_.screen.centre();
    auto& back = *layers["back"];
    add_item<screen_cover>("background", back, run_.screen).tint = run_.def.ground_colour;
    for (const char* name : {"background_fill_1", "background_fill_2"}) {
        items[name] = add_image(run_.def.ground, back);
        items[name]->x = middle.x;
    }
    items["background_fill_2"]->x_scale = -1;
}

void world::add_snow() {
    for (const std::string flake : {"1", "2", "3"})
        items["snow_emitter_" + flake] = services::lib_particles.new_emitter(services::emitter_options{
            .file = "data/particles/snow_crossy.json", .image = dirs_def::gym_snow + "snowflake" + flake + ".png",
            .parent = layers["snow"], .absolute = true, .x = run_.screen.centre().x});
}

void world::mark_row(int row, std::string_view text, engine::colour tint, float offset) {
    // The text is also the key under which the words get their shader. Offset chooses the side: -1
    // puts the stroke at -1 and the words at -9. The line gets its own height from place_scenery
    // on the next update.
    auto& line = layers["lines"]->add<engine::group>();
    line.x = run_.screen.centre().x;
    auto& stroke = line.add<engine::rectangle>(run_.screen.width(), 2.f);
    auto& words = add_item<engine::text>(text, line, utils::get_text(text, "game"),
                                         engine::text_style{.font = "riffic-bold", .size = 12, .tint = tint});
    stroke.tint = tint;
    stroke.y = offset, words.y = offset * 9;
    words.x = run_.edge() - words.width() / 2 - 3;
    add_shadow_shader(text, "items", {.outline_size = 1.5f, .shadow_size = 0});  // readable over trees, too
    marks_.push_back({line, row});
}

// All of it hangs on how far the field has scrolled.
void world::place_scenery() {
    const float height = run_.def.ground.height;
    for (int tile = 0; tile < 2; ++tile) {
        // The tiles chase each other round a loop of two heights. With a height of 600 and nothing
        // scrolled, one is centred 300 above the top edge, the other 300 below it; after 600
        // points they have changed places. A screen taller than one tile would show the plain
        // background at the bottom.
        const double way = std::fmod(run_.scrolled + tile * height, 2 * height);
        items[tile ? "background_fill_2" : "background_fill_1"]->y = run_.screen.y_min - height / 2 + float(way);
    }
    for (auto& [line, row] : marks_) line->y = run_.row_y(row);
    const float down = static_cast<float>(run_.scrolled);
    layers["effects"]->y = layers["snow"]->y = down;
    // The snow layer has just moved down, so the emitters go up by as much and stay 10 points
    // above the screen. Without snow there is no such item.
    for (const char* name : {"snow_emitter_1", "snow_emitter_2", "snow_emitter_3"})
        if (auto* emitter = item(name)) emitter->y = run_.screen.y_min - 10 - down;
}

// ---- lanes ---------------------------------------------------------------------------------------------------------

void world::add_new_lane() {
    // Grass separates each two other lanes; the first has none before it.
    if (!lanes_.empty()) add_lane(layers["lanes"]->add<grass_lane>(run_));
    const definitions::level sizes = run_.level();  // the first lane of a level is as long as those before
    if (run_.next_row > run_.level().max_lane && &run_.level() != &run_.def.levels.back()) {
        ++run_.current_level;
        utils::print_debug("Classroom crossy", "Current level:", run_.current_level + 1);
    }

    // Each kind is entered as often as its probability says: 2, 1, 1 and 0 give {0, 0, 1, 2}, so
    // the first has half the entries and the last none. At least one must be above 0.
    std::vector<int> kinds;
    for (int kind = 0; kind < definitions::lane_kinds; ++kind)
        kinds.insert(kinds.end(), std::size_t(run_.level().lanes[kind].probability), kind);
    auto& lanes = *layers["lanes"];
    switch (const int kind = one_of(kinds), size = sizes.lanes[kind].max_size; kind) {
        case definitions::bush: add_lane(lanes.add<bush_lane>(run_, size)); break;
        case definitions::water: add_lane(lanes.add<water_lane>(run_, size)); break;
        case definitions::road: add_lane(lanes.add<road_lane>(run_, size)); break;
        case definitions::rail: add_lane(lanes.add<rail_lane>(run_, size)); break;
    }
    // From 0.125 it takes about 163 calls to reach the limit.
    scroll_speed_ = std::min(scroll_speed_ + 0.01f, 1.75f);
}

void world::add_lane(lane& made) {
    run_.next_row = made.lane_count_end();
    layers["front"]->insert(*made.front);
    lanes_.emplace_back(made);
}

lane* world::lane_at(int row) const {
    const auto found = std::ranges::find_if(lanes_, [row](const auto& lane) { return lane->covers(row); });
    return found == lanes_.end() ? nullptr : found->get();
}

void world::hear_from_player() const {
    for (const auto& lane : lanes_) lane->hear_from(run_.player_row);
}

// ---- every step ----------------------------------------------------------------------------------------------------

void world::update() {
    if (run_.is_scrolling) scroll();
    while (run_.row_y(run_.next_row + 1) > run_.screen.y_min - 100) add_new_lane();
    for (const auto& lane : lanes_) {
        lane->place(run_.row_y(lane->lane_count_start + 1));
        lane->update_lane();
    }
    const auto& lowest = *lanes_.front();
    // One lane a step at most, and only when its end is a whole lane length below the screen.
    // lowest refers to a destroyed lane afterwards.
    if (run_.row_y(lowest.lane_count_end()) > run_.screen.y_max + run_state::row_height * float(lowest.lane_size)) {
        lanes_.front()->destroy();
        lanes_.erase(lanes_.begin());
    }
    place_scenery();
}

// Evenly, and faster while the hero is ahead.
void world::scroll() {
    // A hero 100 points above the line adds 3.5 points to the step; below it he adds nothing.
    const float catch_up_line = run_.screen.centre().y + 50, ahead = catch_up_line - run_.row_y(run_.player_row);
    run_.scrolled += scroll_speed_ + 0.035f * std::max(ahead, 0.f);
    const float waiting_line = run_.screen.y_max - 2 * run_state::row_height;
    // Nothing in this class starts the scrolling again; update skips scroll until is_scrolling is
    // set from outside.
    if (run_.waits_for_player && run_.row_y(run_.player_row) > waiting_line) run_.is_scrolling = false;
}

}  // namespace crossy
