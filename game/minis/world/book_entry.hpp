// A pet in the book: itself, or its silhouette until it was raised, its egg with a price tag or a lock, and how often it
// was raised already.
#pragma once

#include "game/display/game_object.hpp"

class book_entry : public game_object {
public:
    explicit book_entry(int mini_id);

    void show(int count);                  // how often it was raised
    void celebrate(int count);             // once more than before

    bool touched(engine::point content) const;
    void offer_egg();
    const char* kind() const override { return "book_entry"; }

private:
    void add_egg();
    void show_pet(bool owned);
    void shine();

    const int mini_id_;
};
