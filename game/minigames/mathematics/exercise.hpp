// Three sums on the board, written as one watches, and five cards beside them: three are the answers, to be laid on the
// squares behind the sums.
#pragma once

#include "game/minigames/mathematics/equations.hpp"
#include "game/minigames/mathematics/number_card.hpp"

namespace mathematics {

class exercise : public game_object {
public:
    exercise(const operation& of, const level& at);

    engine::callback<void()> solved;
    void check();                              // marks each answer; nothing before all cards lie there
    bool waits_for_check() const;              // every square has a card

    const char* kind() const override { return "exercise"; }

private:
    struct square {
        int answer = 0;
        engine::ref<engine::display_object> outline, tick, cross;
        engine::ref<number_card> card = {};

        bool is_right() const { return card && card->number == answer; }
    };

    void write(const std::vector<equation>& sums, const std::string& sign);
    float add_column(int number, float left, const std::vector<engine::display_object*>& pieces);  // where it ends
    engine::display_object& add_mark(const std::string& name);
    void deal(std::vector<int> numbers);

    void keep_reminding();                     // from now on, every few seconds
    void remind();                             // shows how, to who has laid no card since the last check

    void lift(const number_card& card);
    void drop(number_card& card);
    static void show(engine::display_object& mark, const square& on);
    bool tick(square& right);                  // answers whether the mark is new
    bool cross(square& wrong);

    std::vector<square> squares_;
    std::vector<engine::ref<number_card>> cards_;
    std::size_t cards_shown_ = 0;
    bool has_laid_ = false;                    // a card on a square since the last check
    bool is_solved_ = false;
    engine::play_id chalk_;
};

}  // namespace mathematics
