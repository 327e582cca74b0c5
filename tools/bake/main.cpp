// Makes the game's resource folder; where nothing has changed since the last time, it only looks.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <iterator>
#include <string_view>

#include "tools/bake/cache.hpp"
#include "tools/bake/clips.hpp"
#include "tools/bake/data.hpp"
#include "tools/bake/drawings/pictures.hpp"
#include "tools/bake/figures/figures.hpp"
#include "tools/bake/fonts.hpp"
#include "tools/bake/inputs.hpp"
#include "tools/bake/resource_folder.hpp"
#include "tools/bake/sounds.hpp"
#include "tools/bake/tables.hpp"

namespace fs = std::filesystem;

namespace {

constexpr auto help =
    "bake [FOLDER]\n"
    "Makes the folder that the game reads (build/resources) from art/, audio/ and data/. Call it in the project's folder.\n"
    "What is finished lies in ~/.cache/zenko_school, so that only what has changed is made anew.\n";

// An empty XDG_CACHE_HOME counts as unset. If HOME is missing too, the folder is
// /tmp/.cache/zenko_school.
fs::path cache_folder() {
    const char* set = std::getenv("XDG_CACHE_HOME");
    const char* home = std::getenv("HOME");
    return (set && *set ? fs::path(set) : fs::path(home ? home : "/tmp") / ".cache") / "zenko_school";
}

}  // namespace

// Returns 0 when the folder is up to date or made, 2 for a wrong call and 1 when a step throws.
int main(int count, char** arguments) try {
    const std::string_view given = count > 1 ? arguments[1] : "build/resources";
    if (given == "--help" || given == "-h") return std::fputs(help, stdout), 0;
    if (count > 2 || given.starts_with('-')) {
        std::fprintf(stderr, "no such option: %s; see --help\n", arguments[count - 1]);
        return 2;
    }
    const fs::path folder = given;
    const bake::inputs inputs(folder);
    if (inputs.unchanged()) return 0;
    bake::cache cache(cache_folder());
    bake::resource_folder resources(folder);

    bake::check_tables();
    std::vector<bake::recipe> recipes = bake::picture_recipes();
    // The clips come before the figures, because figure_recipes() needs their rigs.
    const std::vector<bake::json> rigs = bake::bake_clips(cache, resources);
    std::ranges::move(bake::figure_recipes(rigs), std::back_inserter(recipes));
    // Pictures and figures go into one call, since serve() writes pictures.json and
    // data/parts.json from the recipes of that call alone.
    bake::serve(recipes, bake::resolution(), cache, resources);
    bake::check_clips(rigs, folder);
    bake_data(resources);
    bake_sounds(cache_folder(), resources);
    bake::check_events(rigs, folder);
    bake_fonts(resources);

    resources.remove_others();
    // This waits until every step that makes or checks something is through. A bake that throws
    // earlier leaves no new record, so the next one doesn't take the folder for finished.
    inputs.remember();
    cache.prune();
    return 0;
} catch (const std::exception& problem) {
    std::fprintf(stderr, "%s\n", problem.what());
    return 1;
}
