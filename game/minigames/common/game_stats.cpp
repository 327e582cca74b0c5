#include "game/minigames/common/game_stats.hpp"

#include "game/frame/utils/table_files.hpp"

game_stats game_stats::load(const std::string& file) {
    const engine::json record = utils::loadTable(file);
    const auto number = [&record](const char* name) {
        const auto found = record.is_object() ? record.find(name) : record.end();
        return found != record.end() && found->is_number() ? found->get<int>() : 0;
    };
    game_stats made{number("best"), number("last"), number("score"), false};
    made.new_highscore = record.is_object() && record.contains("new_highscore") && record["new_highscore"] == true;
    return made;
}

void game_stats::save(const std::string& file) const {
    engine::json record = {{"best", best}, {"last", last}, {"score", score}};
    if (new_highscore) record["new_highscore"] = true;
    utils::saveTable(record, file);
}
