/*
 * Lets a bush carry fruit in the places of its flowers and wiggle when touched. The overrides
 * decide how many fruit are added, which list they join, and how one is hung over its flower,
 * which is then hidden.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/gym/bearing.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

namespace {

// Its fruit hang where flowers were; a picked one leaves no flower until the next visit.
class front_bush : public bearing {
public:
    explicit front_bush(room_item& item) : bearing(item, count_parts(item, "flower_"), 5) {
        // A centred flower 40 high at y 100 moves to y 80 with its anchor at the top, so it looks
        // the same but scales from its upper edge.
        if (kinds().front() != "raspberry")    // whose flowers stand; the others hang by their upper edge
            for (int n = 1; n <= flowers(); ++n) flower(n).y -= flower(n).h / 2, flower(n).anchor_y = 0;
        item.on_touch = [this](const item_event& event) {
            auto* touched = dynamic_cast<engine::picture*>(event.part);
            if (event.ended() && touched) wiggle(*touched);
        };
    }

private:
    std::vector<std::string> kinds() const { return item_.properties.at("fruit_id").get<std::vector<std::string>>(); }
    engine::picture& flower(int n) { return item_.part<engine::picture>("flower_" + std::to_string(n)); }

    int new_ones(const crop& kept, int free, int room_for) override {
        const int most = std::min(free, room_for);
        if (most <= 0) return 0;
        // A bare bush gets at least one, at most two; a bush that kept some gets one more or none.
        return kept.fruits.empty() ? engine::random_int(1, std::min(2, most)) : engine::random_int(0, 1);
    }
    numbers& young(crop& of) override { return of.fruits; }

    void show_fruit(int n) override {
        const auto among = kinds();
        // The flower's own number counts from 1, so 2 takes the second kind. Zero, a missing
        // number or one beyond the list falls back to a random kind.
        const int own = item_.part_data(flower(n).name).value("fruit_id", 0), any = engine::random_int(1, int(among.size()));
        item_placement fruit;
        fruit.id = among[std::size_t(own >= 1 && own <= int(among.size()) ? own : any) - 1];
        // This is the flower's lower edge for either anchor: 80 + 1 * 40 and 100 + 0.5 * 40 are
        // both 120.
        fruit.x = flower(n).x, fruit.y = flower(n).y + (1 - flower(n).anchor_y) * flower(n).h;
        fruit.default_parent.layer = "front";
        hang(n, fruit);
        flower(n).visible = false;
    }

    void wiggle(engine::picture& part) {
        const std::string name = "wiggle_" + part.name;
        if (item_.transitions[name].running()) return;
        sounds::play_sound("flower_touch");
        std::vector<engine::transition_params> steps;
        for (auto [time, scale] : {std::pair(150, 1.1f), {130, 0.95f}, {110, 1.05f}, {90, 1.0f}})
            steps.push_back({.x_scale = scale, .y_scale = scale, .time = double(time)});
        create_chain(item_, name, part, std::move(steps));
    }
};

}  // namespace

void add_front_bush_functions(room_item& bush) { bush.own<front_bush>(bush); }

}  // namespace gym
