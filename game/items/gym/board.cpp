#include "game/items/gym/board.hpp"

#include <map>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

using engine::json;

namespace {

constexpr int card_count = 5, spot_count = 3;

std::string clip_of(int exercise) { return "gym" + std::to_string(exercise); }

// Seconds.
double latest_key(const json& clip) {
    double latest = 0;
    for (const auto& [key, value] : clip.items()) {
        if (value.is_structured()) latest = std::max(latest, latest_key(value));
        else if (clip.is_object() && key == "time" && value.is_number()) latest = std::max(latest, value.get<double>());
    }
    return latest;
}

// ms: an exercise lasts until the latest key of its clip.
double length_of(int exercise) {
    static std::map<int, double> known;
    if (!known.contains(exercise))
        known[exercise] = 1000 * latest_key(engine::files::read_data(dirs_def::spine + "animations/anim_" +
                                                                     clip_of(exercise) + ".json"));
    return known[exercise];
}

// Who eats or drinks there goes on with that.
std::vector<hero_item*> heroes_on_spots(const room_object& room) {
    std::vector<hero_item*> all;
    for (int n = 1; n <= spot_count; ++n)
        if (room_item* spot = room.find("playground_spot" + std::to_string(n)))
            if (hero_item* hero = spot->get_character(); hero && !hero->busy) all.push_back(hero);
    return all;
}

// Each with a small delay of his own.
void one_by_one(room_item& board, const std::vector<hero_item*>& heroes,
                const std::function<void(hero_item&, int)>& what) {
    std::vector<double> delays{0, 40, 80};
    utils::shuffle_array(delays);
    for (int n = 0; n < int(heroes.size()); ++n)
        board.create_timer("animate_char_" + std::to_string(n + 1), delays[n],
                           [hero = engine::ref(*heroes[n]), n, what] { if (hero) what(*hero, n); });
}

}  // namespace

exercise_board::exercise_board(room_item& item) : item_(item) {
    constexpr float apart = 57.5f;
    cards_.resize(card_count);
    for (int n = card_count - 1; n >= 0; --n) {  // the first one lies on top
        auto wanted = [this, n] { return n < int(exercise_queue_.size()) ? exercise_queue_[n] : 0; };
        auto flipped = [this, n] { if (n == 0) begin_next(); };
        const std::string name = "paper_" + std::to_string(n + 1);
        auto& card = item.add_item<exercise_card>(name, *item.layer("board"), wanted, flipped);
        card.x = float(n - 2) * apart, card.y = 1;
        cards_[n] = card;
    }
    item.on_edit = [this](bool on) { on_edit(on); };
    item.before_edit_destroy = [this] { dismiss(); };
}

// To a full queue it comes in place of the last one.
void exercise_board::add_animation(int exercise) {
    const int place = std::min(card_count, int(exercise_queue_.size()) + 1);
    exercise_card& card = *cards_[place - 1];
    if (int(exercise_queue_.size()) == card_count && !card.takes_another()) return;
    if (place == 1) item_.cancel_transition("hop");  // its card hops anew once it shows this one
    exercise_queue_.resize(place);
    exercise_queue_.back() = exercise;
    card.set_new();
}

// The exercise is over: the others move up.
void exercise_board::refresh() {
    if (item_.timers["refresh_delay"].running()) return;
    if (!exercise_queue_.empty()) exercise_queue_.erase(exercise_queue_.begin());
    item_.create_timer("refresh_delay", 0, [this] {
        cards_[0]->set_new();
        item_.create_timer("refresh_delay", 100, [this, n = 1]() mutable { cards_[n++]->set_new(); }, card_count - 1);
    });
}

// The first card has shown what comes now: it waits a moment and hops.
void exercise_board::begin_next() {
    std::vector<engine::transition_params> steps;
    for (auto [time, scale] : {std::pair(100 * int(exercise_queue_.size()) + 50, 1.0f), {150, 1.1f}, {130, 0.95f},
                               {110, 1.05f}, {90, 1.0f}})
        steps.push_back({.x_scale = scale, .y_scale = scale, .time = double(time)});
    steps.back().on_complete = [this] { exercise_queue_.empty() ? rest() : exercise(); };
    create_chain(item_, "hop", cards_[0]->picture(), std::move(steps));
}

void exercise_board::exercise() {
    const int now = exercise_queue_.front();
    item_.create_timer("refresh", length_of(now), [this] { refresh(); });
    const auto heroes = heroes_on_spots(*item_.room_ref);
    one_by_one(item_, heroes, [now](hero_item& hero, int) {
        hero.character.clear_animation_mode();
        hero.character.make_wish(false);
        hero.character.play_clip(1, clip_of(now));
    });
    constexpr double pay[] = {0, 0.01, 0.013, 0.015};
    economy::earn(pay[std::ranges::count_if(heroes, &hero_item::is_on_screen)]);
}

void exercise_board::rest() {
    const auto heroes = heroes_on_spots(*item_.room_ref);
    const char* tired[] = {"gym_tired", "gym_tired_sitting", "gym_tired_sitting_long"};
    std::vector<const char*> modes(std::max<std::size_t>(heroes.size() + 1, 3), "gym_idle");
    modes.front() = tired[engine::random_int(0, 2)];
    utils::shuffle_array(modes);
    one_by_one(item_, heroes, [modes](hero_item& hero, int n) { hero.character.set_animation_mode(modes[n]); });
}

// Another board takes its place, which knows nothing of the exercises.
void exercise_board::dismiss() {
    for (hero_item* hero : heroes_on_spots(*item_.room_ref)) hero->character.set_animation_mode("gym_idle");
}

// Decorating holds the exercise; it still ends when it would have ended.
void exercise_board::on_edit(bool on) {
    const double now = engine::clock::game_ms();
    on ? item_.transitions["hop"].pause() : item_.transitions["hop"].resume();
    if (on) {
        engine::timer& end = item_.timers["refresh"];
        if (!end.running()) return;
        ends_at_ = now + end.remaining();
        end.cancel();
    } else if (ends_at_) {
        item_.create_timer("refresh", std::max(0.0, *std::exchange(ends_at_, {}) - now), [this] { refresh(); });
    }
}

void add_board_functions(room_item& board) { board.own<exercise_board>(board); }

}  // namespace gym
