#include "game/minis/nursery/eggshell.hpp"

#include "engine/display/picture.hpp"
#include "game/display/game_object.hpp"
#include "game/minis/def_minis.hpp"

namespace nursery {

using engine::point;
using engine::easings::in_sine;
using engine::easings::out_sine;

namespace {

const std::string folder = "images/minis/minis_eggs/";
constexpr point egg_place{2, -67}, lies_at{32, -60};
constexpr float lying = 18, worn = 0.65f;      // degrees; it is smaller than the egg was

struct piece {
    const char* name;
    point way;
    float turn;
};
constexpr piece flying[] = {{"shell_left", {-46, -34}, -150}, {"shell_top", {8, -62}, 80}, {"shell_right", {44, -40}, 170}};

// The same egg, of which only a part is seen.
engine::group& add_part(engine::group& in, const mini_def& mini, const char* name) {
    auto& part = in.add<engine::group>();
    part.add<engine::image>(mini.egg, mini.egg_size.width, mini.egg_size.height);
    part.mask = {.picture = folder + name + "_mask.png"};
    return part;
}

void fly_off(game_object& nest, engine::group& in, const mini_def& mini, const piece& which) {
    engine::group& part = add_part(in, mini, which.name);
    part.x = egg_place.x, part.y = egg_place.y;
    part.set_scale(mini.incubator_scale);
    const std::string name = which.name;
    nest.create_transition(name, part, {.x = part.x + which.way.x, .rotation = which.turn, .time = 600});
    nest.create_transition(name + "_fade", part, {.alpha = 0, .time = 200, .delay = 400});
    nest.create_transition(name + "_up", part, {
        .y = part.y + which.way.y, .time = 250, .shape = out_sine, .on_complete = [&nest, &part, name] {
            nest.create_transition(name + "_up", part, {.y = part.y + 60, .time = 350, .shape = in_sine,
                                                        .on_complete = [&part] { part.remove(); }});
        }});
}

}  // namespace

engine::group& add_shell(game_object& nest, engine::group& in, const mini_def& mini) {
    auto& shell = nest.add_item<engine::group>("shell", in);
    const float width = mini.egg_size.width, height = mini.egg_size.height;
    shell.add<engine::image>(folder + "shell_inside.png", width, height);
    add_part(shell, mini, "shell_lower");
    shell.add<engine::image>(folder + "shell_edge.png", width, height);
    shell.x = lies_at.x, shell.y = lies_at.y;
    shell.rotation = lying;
    shell.set_scale(mini.incubator_scale * worn);
    return shell;
}

void break_egg(game_object& nest, engine::group& in, const mini_def& mini) {
    engine::group& shell = add_shell(nest, in, mini);
    const float size = std::exchange(shell.x_scale, mini.incubator_scale);
    shell.y_scale = mini.incubator_scale;
    shell.x = egg_place.x, shell.y = egg_place.y, shell.rotation = 0;
    nest.create_transition("shell", shell, {.x = lies_at.x, .y = lies_at.y, .rotation = lying, .x_scale = size,
                                            .y_scale = size, .time = 400, .delay = 100, .shape = out_sine});
    for (const piece& each : flying) fly_off(nest, in, mini, each);
}

}  // namespace nursery
