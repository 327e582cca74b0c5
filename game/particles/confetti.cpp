/*
 * Throws a burst of paper pieces as one mesh. Each piece gets two transitions that run side by
 * side, one that carries it sideways and one that turns it and lets it fall. The callbacks of the
 * falls share a counter, which destroys the mesh at the last landing. The same counter's lifetime
 * tells how many bursts are in the air, and that number sets the size of the next one.
 */
#include "game/particles/confetti.hpp"

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"

namespace lib_particles {
namespace {

using engine::random_int;

// Four pictures in a column, one for each colour.
struct sheet {
    const char* file;
    float width, height;
    // The upper edge of each colour's picture, with colour 1 at index 0.
    std::array<float, 4> tops;
    float piece_width, piece_height;
};
constexpr sheet sheets[] = {
    {"confetti_confetti.png", 20, 86, {2, 24, 46, 68}, 18, 18},
    {"confetti_heart.png", 23, 81, {2, 23, 43, 64}, 20, 16},
    {"confetti_star.png", 26, 106, {2, 29, 56, 83}, 24, 23},
    {"confetti_snowflake.png", 26, 110, {2, 30, 58, 86}, 24, 24},
};

int active = 0;

// Counts a burst for as long as a piece of it can still land, also when its room is left before.
struct flying {
    flying() { ++active; }
    ~flying() { --active; }
    int landed = 0;
};

}  // namespace

int active_confetti() { return active; }

mesh_object& confetti(const confetti_options& options) {
    // A kind outside 1 to 4 falls back to the first sheet.
    const sheet& from = sheets[options.kind >= 1 && options.kind <= 4 ? options.kind - 1 : 0];
    // The division drops odd numbers: 40 pieces with 0 or 1 other bursts, 38 with 2 or 3, and 15
    // from 26 on. This burst is not counted yet.
    const int count = std::max(15, 40 - active / 2 * 2);
    mesh_object& mesh = lib_mesh::new_mesh(dirs_def::confetti + from.file, from.width, from.height);
    mesh.x = options.x, mesh.y = options.y;
    for (int piece = 1; piece <= count; ++piece) {
        // Picks index 0 or 1 to the right, 2 or 3 to the left. A list too short for that makes
        // at() throw, and so does a colour outside 1 to 4.
        const int color = options.colors.at(std::size_t(random_int(0, 1) + (options.direction == 1 ? 0 : 2)));
        mesh.add_image(piece, float(random_int(-40, 40)), float(random_int(-40, 40)), 2,
                       from.tops.at(std::size_t(color - 1)), from.piece_width, from.piece_height);
    }
    mesh.draw();
    // Held by the callbacks of the falls, so it lives on after this function returns and goes with
    // the last of them.
    const auto burst = std::make_shared<flying>();
    const auto delay = [] { return double(random_int(1, 100)); };
    // Far enough under the lower edge that a piece is out of sight when it counts as landed.
    const float below = engine::screen::play_area().y_max + 100;
    for (int piece = 1; piece <= count; ++piece) {
        mesh.set_piece_scale(piece, float(random_int(40, 80)) / 100);
        mesh.set_param(piece, &mesh_piece::rotation, float(random_int(1, 360)));
        const double time = random_int(2000, 4500);
        const std::string name = std::to_string(piece);
        mesh.transition_to(name + "_bounce1", piece,
                           {.x = float(options.direction * random_int(50, 500)), .time = time, .delay = delay(),
                            .shape = engine::easings::out_expo});
        mesh.transition_to(name + "_bounce2", piece,
                           {.y = below, .rotation = float(random_int(360, 720)), .time = time, .delay = delay(),
                            .shape = engine::easings::out_sine, .on_complete = [&mesh, burst, count] {
                                if (++burst->landed == count) mesh.destroy();
                            }});
    }
    mesh.enterFrame();
    return mesh;
}

}  // namespace lib_particles
