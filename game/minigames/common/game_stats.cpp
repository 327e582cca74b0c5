/*
 * Reads a game's results from its table file through the record fields, and writes them back with
 * the highscore flag only while it is set.
 */
#include "game/minigames/common/game_stats.hpp"

#include "game/frame/utils/table_files.hpp"

game_stats game_stats::load(const std::string& file) {
    game_stats made;
    record::read(made, utils::loadTable(file));
    return made;
}

void game_stats::save(const std::string& file) const {
    engine::json record = {{"best", best}, {"last", last}, {"score", score}};
    if (new_highscore) record["new_highscore"] = true;
    utils::saveTable(record, file);
}
