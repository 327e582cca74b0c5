// Many small pictures cut from one texture and drawn as one mesh, for bursts of confetti and the like.
// Each piece is a record with a place, size, angle and anchor of its own that transitions move.
#pragma once

#include "engine/display/mesh.hpp"
#include "game/display/game_object.hpp"

struct mesh_piece {
    float x = 0, y = 0;                  // of its anchor, in the mesh's coordinates
    float width = 0, height = 0;
    float x_scale = 1, y_scale = 1, rotation = 0;
    float anchor_x = 0.5f, anchor_y = 0.5f;
    engine::box texture;                 // its part of the picture, 0 to 1
    std::size_t point_id = 0;            // its first vertex
    int running = 0;                     // transitions that move it
    bool changed = false;                // placed anew in the next step
};

class mesh_object : public game_object {
public:
    mesh_object(std::string_view texture, float width, float height);  // the texture's size in points

    // Before `draw`: the picture at (tex_x, tex_y) of the texture, with its centre at (x, y).
    void add_image(int name, float x, float y, float tex_x, float tex_y, float width, float height);
    void draw();                         // no more pieces after it
    using game_object::draw;

    // After it. `params` move x, y, rotation and the scales of the piece; `set_param` takes any other number of it.
    void transition_to(std::string_view transition_name, int name, engine::transition_params params);
    void set_param(int name, float mesh_piece::*field, float value);
    void set_piece_scale(int name, float scale);
    void toFront(int name, bool deferred = false);  // deferred: until `fix_points`
    void fix_points();
    void enterFrame();                   // places what moves or was changed; each step does it by itself

    const mesh_piece* piece(int name) const;

private:
    mesh_piece* drawn_piece(int name);
    void correct_vertices(const mesh_piece& piece);

    std::map<int, mesh_piece> pieces_;
    std::vector<int> order_;             // from back to front; piece i owns the vertices from 4 i on
    std::size_t first_moved_ = 0;        // of `order_`, since the last `fix_points`
    std::string texture_;
    float texture_width_, texture_height_;
    engine::ref<engine::mesh> mesh_;
};

namespace lib_mesh {
mesh_object& new_mesh(std::string_view texture, float width, float height);
}
