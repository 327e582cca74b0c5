// The hero who crosses the field: hops by taps and swipes, rides on what swims, and comes to grief in three ways.
// What that means for hearts and points is up to the game.
#pragma once

#include "game/display/game_object.hpp"
#include "game/display/skeleton_files.hpp"
#include "game/frame/hook.hpp"
#include "game/minigames/crossy/world.hpp"

namespace crossy {

class player : public game_object {
public:
    enum class cause { traffic, water, out_of_screen };

    player(run_state& run, world& world);
    ~player() override;

    hook<void()> advanced;                   // by a hop, to a row where he hasn't been
    hook<void()> strayed;                    // he is elsewhere
    hook<void()> stuck;                      // has hopped against the bushes twice
    hook<void(pickup&)> found;
    hook<void()> lost_heart;                 // and goes on, or dies if it was the last one
    hook<void()> died;

    void jump(direction way);
    void update();                           // a step
    void revive();                           // on safe ground further on; the player has him a second later
    int column() const { return column_; }
    direction way_on() const;                // from where he stands

    const char* kind() const override { return "player"; }

private:
    void add_figure();
    void add_stars();
    void idle_animation();
    void schedule_blink(double delay);
    void jump_scales(bool pressed);

    bool on_touch(const engine::touch_event& event);
    void on_key(const std::string& key, bool down);

    foothold look_down();                    // at what is under him
    void stand(const foothold& at);
    void glide_from(engine::point before);
    void player_death(cause why);
    void show_death(cause why);
    void jump_to_safety();
    int next_safe_row() const;

    run_state& run_;
    world& world_;
    engine::ref<engine::group> figure_;      // turns where he hops, and glides there
    std::shared_ptr<drawn_skeleton> skeleton_;
    int column_, vain_hops_ = 0;
    float drift_ = 0;                        // points a step to the left, while he rides
    bool is_listening_ = true, is_pressed_ = false;
};

}  // namespace crossy
