// Plays the road crossing as an attentive child does: looks at the next rows a few times a second, hops when the way is
// free, and else steps aside to where it leads on, or waits.
#pragma once

#include <cmath>
#include <optional>
#include <vector>

#include "game/minigames/crossy/crossy_game.hpp"
#include "game/minigames/crossy/player.hpp"

class crossy_player {
public:
    using direction = crossy::direction;
    explicit crossy_player(crossy_game& game) : run_(game.run), world_(*game.world), hero_(*game.player) {}

    std::optional<direction> next_hop() const {  // none: wait
        const int row = run_.player_row, aside = way_on(row);
        const float x = hero_.x, step = run_.cell_width;
        if (aside == 0 && is_free(row + 1, x)) return direction::front;
        if (aside != 0 && is_free(row, x + float(aside) * step)) return aside < 0 ? direction::left : direction::right;
        const bool drifts_away = std::abs(x) > run_.edge() - step;
        if (drifts_away && is_free(row, x < 0 ? x + step : x - step)) return x < 0 ? direction::right : direction::left;
        if ((drifts_away || !is_free(row, x)) && is_free(row - 1, x)) return direction::back;
        return {};
    }

private:
    crossy::foothold look(int row, float x) const {
        const auto* lane = world_.lane_at(row);
        return lane ? lane->land(row - lane->lane_count_start, run_.column_at(x), x) : crossy::foothold{};
    }
    float speed(int row) const {
        const auto* lane = world_.lane_at(row);
        return lane ? lane->speed(row - lane->lane_count_start) : 0;
    }
    bool is_stream(int row) const { return speed(row) != 0 && look(row, 10000).outcome == crossy::foothold::drowned; }

    // One can stand there, and nothing runs over one in the next moment.
    bool is_free(int row, float x) const {
        if (look(row, x).outcome != crossy::foothold::safe) return false;
        const auto* lane = world_.lane_at(row);
        for (int steps = 0; lane && steps <= 24; steps += 3)
            if (lane->collision_check(row - lane->lane_count_start, x + float(steps) * speed(row))) return false;
        return true;
    }

    // From which columns of a row a way leads through the rest of its lane.
    std::vector<bool> ways(int row) const {
        std::vector<bool> open;
        for (int column = 1; column <= run_.column_count; ++column)
            open.push_back(look(row, run_.column_x(column)).outcome == crossy::foothold::safe);
        const auto* lane = world_.lane_at(row);
        if (!lane || row == lane->lane_count_end() || is_stream(row + 1)) return open;
        const std::vector<bool> above = ways(row + 1);
        for (std::size_t from = 0, to; from < open.size(); from = to + 1) {
            bool leads_on = false;
            for (to = from; to < open.size() && open[to]; ++to) leads_on = leads_on || above[to];
            if (!leads_on) std::fill(open.begin() + long(from), open.begin() + long(to), false);
        }
        return open;
    }

    // -1, 1: the side to which the nearest way lies; 0: straight on, or it will come by itself.
    int way_on(int row) const {
        if (is_stream(row) || is_stream(row + 1)) return 0;
        const std::vector<bool> open = ways(row + 1);
        int nearest = run_.column_count, way = 0;
        for (const int side : {-1, 1})
            for (int away = 0; away < nearest; ++away) {
                const int there = hero_.column() + side * away;
                if (there < 1 || there > run_.column_count || !is_free(row, run_.column_x(there))) break;
                if (open[std::size_t(there - 1)]) nearest = away, way = away == 0 ? 0 : side;
            }
        return way;
    }

    const crossy::run_state& run_;
    const crossy::world& world_;
    const crossy::player& hero_;
};
