// The run of solids through space. One after the other comes along the track and must meet the player's, which has to
// show the same form: its own, or the second one while a finger is held down.
#pragma once

#include <array>

#include "game/minigames/common/hearts.hpp"
#include "game/minigames/common/running_score.hpp"
#include "game/minigames/geometry/solid_picture.hpp"

class hint_hand;

namespace geometry {

class brain_rush : public game_object {
public:
    brain_rush();

    engine::callback<void()> scored;
    engine::callback<void()> died;               // the last heart is lost

    void prepare(int solid, int color, int best_score);  // the player's, on its way to the track
    void start();
    void continue_playing();                     // with one more heart
    void stop();

    int score() const { return medal_ ? medal_->get_current_score() : 0; }
    int hearts_left() const { return hearts_left_; }
    int hearts_lost() const { return hearts_lost_; }
    const char* kind() const override { return "brain_rush"; }

private:
    // Kinds of solids that come: those that the player's own form meets, and those for the second form.
    enum kind_of_solid { own, second };
    struct arriving {
        engine::ref<solid_picture> picture;
        kind_of_solid kind;
        bool has_met = false, is_shown = false;  // by the hand
    };

    void add_space();
    bool touch_space(const engine::touch_event& e);
    void reshape();
    void show_how(arriving& next);
    void learn_from(const arriving& met);        // by a held finger

    void step();
    void drift();
    void move_solids();
    float way_to(const arriving& each) const;
    void match(const arriving& met);
    void miss();
    void flash();
    void clean_stage();

    void spawn_when_due();
    kind_of_solid next_kind();
    void spawn_new_shape(float x);
    void recycle(const arriving& gone);

    std::array<int, 2> solids_{1, 2};            // by kind
    int color_ = 1, second_color_ = 2;           // of the player's, and of all that come
    kind_of_solid form_ = own;                   // that the player's shows

    std::vector<arriving> track_;                // the newest last
    std::array<std::vector<engine::ref<solid_picture>>, 2> spare_;  // by kind, to be used again
    int spawned_ = 0, streak_ = 10;              // so the first is of the second kind
    kind_of_solid last_kind_ = own;
    float speed_ = 1;                            // points a step

    engine::ref<solid_picture> player_;
    engine::ref<hearts> hearts_;
    engine::ref<running_score> medal_;
    game_stats record_;                          // of this solid
    int best_before_ = 0;
    int hearts_left_ = 3, hearts_lost_ = 0;
    bool is_played_ = false;                     // a finger was there: from then on hits count
    bool holds_ = false, hand_holds_ = false;    // the player's finger is down; that of the hand
    engine::ref<hint_hand> hand_;                // shows when to hold, until the player does it of himself
    int lessons_ = 0;                            // how often it still does so before the next lost heart
    int held_alone_ = 0;                         // for so many solids since the last one, without being shown
};

}  // namespace geometry
