// Every room, or those named on the command line, with all its things, five heroes under potions and popups that come and
// go. At most, in ms of processor time: 400 for building a room; for a step and its drawing 2.5 in the median, 6 at 99 %.
#include <cstdio>
#include <ctime>

#include "engine/clock.hpp"
#include "game/frame/services/popups.hpp"
#include "game/main/launch.hpp"
#include "game/popups/popup_samples.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/scene_switch.hpp"

namespace {

constexpr int measured = 600;  // steps: as many as the loop remembers

// std::clock counts the processor time of the whole program, so waiting doesn't add to the
// figures.
double processor_ms() { return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC; }

void step() {
    engine::loop::step();
    engine::loop::draw();
}

// Steps are run until the change of scene is over, so their processor time is part of what
// building the room costs.
void enter(const std::string& scene) {
    lib_ui::gotoScene_with_loading(scene);
    while (is_scene_changing()) step();
}

void invite_heroes(room_object& room) {
    constexpr std::pair<int, const char*> guests[] = {
        {1, "potion_dance"}, {2, "potion_fart"}, {3, "potion_glow"}, {5, "potion_color"}, {6, "potion_ice"}};
    float x = 60 - room.wrapper_ref.position();
    for (const auto& [id, potion] : guests) {
        // x grows by 80 within the call, so the hero's place set further down already uses the new
        // value. The five stand from 140 to 460, less the wrapper's position.
        hero_item& hero = *room.heroes.add_character(id, x += 80, 130);
        if (hero.parent_obj) room.drag.take_out(hero, false);
        room.layer("floor")->insert(hero);
        hero.in_inventory = false;
        hero.set_scale(1);
        hero.x = x, hero.y = 130;
        hero.character.set_sitting(false);
        hero.character.set_potion(potion);
    }
}

// All five make music under the disco ball.
void put_on_a_show(room_object& room) {
    // The potions from invite_heroes are taken off first, by calling set_potion without a name.
    for (hero_item* hero : room.heroes.character_objects.all()) hero->character.set_potion();
    for (const auto& [id, stage] : {std::pair(1, "stage_stand"), {2, "drums"}, {3, "bass"}})
        room.find(stage)->insert_item(*room.heroes.find(id), insert_request{.no_anim = true});
    for (const auto& [hero, instrument] : {std::pair("character_5", "guitar"), {"character_6", "violin"}})
        room.find(instrument)->replays["force_play"](hero);
    for (auto lamp : {"disco_ball", "stage_lights", "spotlight", "fog_machine", "metronome"})
        room.find(lamp)->turn(true);
}

void play() {
    // The popup is shown at steps 100, 300 and 500 and closed at 199, 399 and 599, each time
    // before the step runs. It is open for 99 steps of every 200 and closed at the end, so the
    // next measurement starts without it.
    for (int i = 0; i < measured; ++i) {
        if (i % 200 == 100) popup_samples::show("settings");
        if (i % 200 == 199) services::lib_popups.close_at_once();
        step();
    }
}

void measure(const std::string& what, double built) {
    play();
    // play has just run as many steps as the loop remembers, so the steps spent on loading have
    // dropped out of the median and the 99 %.
    const auto now = engine::loop::measure();
    std::printf("%-15s %8.0f %8.2f %8.2f %10d %8.0f\n", what.c_str(), built, now.step_ms_median, now.step_ms_99,
                now.objects, now.memory_mb);
}

void measure(const std::string& name) {
    const double began = processor_ms();
    enter("scene_" + name);
    const double built = processor_ms() - began;
    room_object& room = *rooms::current()->wrapper()->room();
    // The heroes come in after the building time has been taken, so they don't count in it.
    invite_heroes(room);
    measure(name, built);
    // Only a room with a music player is measured a second time, with the same heroes. Its
    // building time is given as 0, since nothing is built again.
    if (!room.find("music_player")) return;
    put_on_a_show(room);
    measure("… with its band", 0);
}

}  // namespace

int main(int count, char** names) {
    const auto folder = std::filesystem::temp_directory_path() / "bench_full_room";
    // What an earlier run has left must not change this one, so the folder goes before the game
    // starts and again at the end.
    std::filesystem::remove_all(folder);
    launch game;
    game.engine.window = false;
    // A fixed seed gives each run the same random numbers, so that runs can be compared.
    game.engine.seed = 1;
    game.engine.documents = folder / "documents";
    game.engine.temporary = folder / "temporary";
    game.engine.caches = folder / "caches";
    // read answers with a message if something is wrong and with an empty text if not. The comma
    // prints the message and then returns 1.
    if (const std::string wrong = game.read({}); !wrong.empty()) return std::puts(wrong.c_str()), 1;
    game.start();
    while (engine::scenes::current().empty()) step();
    std::printf("%-15s %8s %8s %8s %10s %8s\n", "", "built ms", "median", "99 %", "objects", "MB");
    const std::vector<std::string> chosen(names + 1, names + count);
    for (const std::string& room : chosen.empty() ? room_layout::rooms() : chosen) measure(room);
    engine::loop::stop();
    std::filesystem::remove_all(folder);
}
