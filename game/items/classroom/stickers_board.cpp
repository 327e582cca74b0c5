/*
 * Shows the won stickers and, when none is missing, trades them for coins. All places are first
 * put on a list of what is owed; each flight that lands pays its own place, and leaving the room
 * or suspending the app pays whatever is left. The last payment saves the game and empties the
 * board, so payment must go through pay, which takes a place off the list only once.
 */
#include <cmath>

#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/classroom/sticker.hpp"
#include "game/items/classroom/won_stickers.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/hint.hpp"
#include "game/ui/coin_counter.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/ui_effects.hpp"

namespace classroom {

namespace {

// The index is the place in won_stickers as well, so order and number must agree with its records.
constexpr const char* names[] = {"ladybug", "dinosaur", "elephant", "giraffe", "snake", "unicorn", "whale", "zebra"};
// A full board of eight brings 0.2 of a coin.
constexpr double worth = 0.025;                // of a coin, each

// Shows the stickers that were won in the small game. Once all eight are there they fly into the coin counter, and the
// board is to be filled anew.
class stickers_board : public engine::mortal {
public:
    explicit stickers_board(room_item& item);
    ~stickers_board() override { pay_all(); }

private:
    void show_results();
    void trade_all();
    void turn_into_coins();
    void fly(std::size_t place, coin_counter& counter, double distance, int number);
    void pay(std::size_t place);
    // Each call takes its place off the list, and so the loop comes to an end.
    void pay_all() { while (!on_their_way_.empty()) pay(on_their_way_.back()); }
    void touched();

    sticker* sticker_on(std::size_t place) const {  // null: the board has none of these
        auto* found = item_.item<room_item>(names[place]);
        return found ? found->owned<sticker>() : nullptr;
    }

    room_item& item_;
    std::vector<std::size_t> on_their_way_;    // places of stickers that aren't coins yet
};

stickers_board::stickers_board(room_item& item) : item_(item) {
    show_results();
    item.on_touch = [this](const item_event& event) { if (event.ended()) touched(); };
    item.post_create_next_frame = [this] {
        game_rewards::mathematics.pay();
        if (won_stickers().missing().empty()) trade_all();
    };
    engine::events::listen(*this, "system", [this](const engine::event& event) {
        if (event.fields.value("type", "") == "applicationSuspend") pay_all();
    });
}

void stickers_board::show_results() {
    won_stickers won;
    bool changed = false;
    for (std::size_t place = 0; place < std::size(names); ++place) {
        // A won sticker whose item is absent isn't marked as seen and stays new in the file.
        sticker* one = won.has(place) ? sticker_on(place) : nullptr;
        if (!one) continue;
        // Seeing changes only the records in memory; they are written once, after the loop.
        if (won.see(place)) one->arrive(), changed = true;
        else one->show();
    }
    if (changed) won.save();
}

// From now on they are worth coins, whatever happens; but first the player sees the last one arrive.
void stickers_board::trade_all() {
    constexpr double seen = 1400;              // ms
    // Without the interface nothing is put on the list, so the stickers stay on the board for
    // another visit.
    if (!lib_interface::interface) return;
    for (std::size_t place = 0; place < std::size(names); ++place) on_their_way_.push_back(place);
    lib_loading_screen::when_gone(item_, [this] {
        item_.create_timer("turn_into_coins", seen, [this] { turn_into_coins(); });
    });
}

// The nearest one flies first, a new one last.
void stickers_board::turn_into_coins() {
    auto* counter = lib_interface::interface ? lib_interface::interface->item<coin_counter>("coin_counter") : nullptr;
    // The list is left as it is; the destructor or a suspend pays it.
    if (!counter) return;

    struct flight {
        bool is_new;
        double distance;
        std::size_t place;
        // Compared in the order of the fields, and false comes before true: old ones at 300 and
        // 500 fly before a new one at 100.
        auto operator<=>(const flight&) const = default;
    };
    std::vector<flight> flights;
    for (std::size_t place = 0; place < std::size(names); ++place) {
        if (const sticker* won = sticker_on(place)) {
            const engine::point from = counter->to_local(item_.part(names[place]).to_content({}));
            flights.push_back({won->is_new(), std::hypot(from.x, from.y), place});
        } else {
            // Nothing is there to fly, but the place is owed all the same.
            pay(place);
        }
    }
    std::ranges::sort(flights);
    for (int number = 0; const flight& next : flights) fly(next.place, *counter, next.distance, number++);
}

void stickers_board::fly(std::size_t place, coin_counter& counter, double distance, int number) {
    // The third one (number 2) from 400 points away waits 150 ms and flies for 400: it grows for
    // 240, shrinks for 160 and fades in the last 50. A flight takes at least 200, so the delay of
    // the fade stays positive.
    const double delay = 75 * number, time = 200 + distance / 2;
    const auto name = "fly_" + std::to_string(number);
    item_.create_timer(name, delay, [this, place, counter = engine::ref(counter), time, number] {
        if (!counter) return;                  // they are paid when the player leaves
        auto& picture = sticker_on(place)->take_off();
        // From here on the picture belongs to the counter's space, and so do the x and y it moves
        // to.
        counter->insert_in_place(picture);
        auto move = [&](const char* how, engine::transition_params params) {
            item_.create_transition(how + std::to_string(number), picture, std::move(params));
        };
        move("move_", {.x = -80, .y = 0, .time = time, .on_complete = [this, place, &picture] {
                           picture.visible = false;
                           pay(place);
                       }});
        move("grow_", {.x_scale = 1.2f, .y_scale = 1.2f, .time = 0.6 * time});
        move("shrink_", {.x_scale = 0.8f, .y_scale = 0.8f, .time = 0.4 * time, .delay = 0.6 * time});
        move("fade_", {.alpha = 0, .time = 50, .delay = time - 50});
    });
}

// The board is emptied once the save has the coins.
void stickers_board::pay(std::size_t place) {
    // A flight may land after a suspend has paid for it; then there is nothing left to do.
    if (std::erase(on_their_way_, place) == 0) return;
    // Coins are added only if the save doesn't hold this very sticker yet.
    if (won_stickers().trade(place)) economy::earn(worth);
    if (!on_their_way_.empty()) return;
    // In this order a game killed between the two lines finds the full board again, but trade then
    // refuses each of its stickers.
    lib_database::save();
    won_stickers::begin_anew();
}

void stickers_board::touched() {
    ui_effects::bounce(item_, {.times = {100, 100, 50, 50}, .scales = {0.99f, 1, 1.01f, 1}, .name = "transition"});
    hint_at_button(item_);
    sounds::play_sound("blackboard_touch");
}

}  // namespace

void add_stickers_board_functions(room_item& item) { item.own<stickers_board>(item); }

}  // namespace classroom
