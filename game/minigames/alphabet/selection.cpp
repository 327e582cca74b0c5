/*
 * Picks letters and toys at random and orders the row. One shuffled list serves both passes: the
 * first takes a toy for each new letter until the compartments are used up, the second fills the
 * remaining width with toys of other letters. arrange() then decides who stands at the ends.
 */
#include "game/minigames/alphabet/selection.hpp"

#include "game/frame/utils/helpers.hpp"

namespace alphabet {

namespace {

// At the ends of the row stand toys whose names aren't much wider than they are: a name must not leave the screen.
void arrange(std::vector<const toy_def*>& row) {
    const auto margin = [](const toy_def* toy) { return toy->width - 10 * float(toy->name.size()); };
    std::ranges::sort(row, std::greater(), margin);
    const auto fitting = std::ranges::count_if(row, [&](const toy_def* toy) { return margin(toy) >= 0; });
    // At least two toys take part, even if fewer fit, so the best two are used then. The first
    // stays at the left end and the second is swapped to the right end; the last shuffle leaves
    // both alone. The row needs two toys or more.
    std::shuffle(row.begin(), row.begin() + std::max<std::ptrdiff_t>(fitting, 2), engine::random_source());
    std::swap(row[1], row.back());
    std::shuffle(row.begin() + 1, row.end() - 1, engine::random_source());
}

}  // namespace

selection choose_toys(float room) {
    const auto& def = definitions::get();
    std::vector<const toy_def*> all;
    for (const toy_def& each : def.toys) all.push_back(&each);
    utils::shuffle_array(all);

    selection made;
    const auto is_asked = [&made](const toy_def* toy) { return std::ranges::count(made.letters, toy->letter()) > 0; };
    const auto take = [&](const toy_def* toy) {
        made.toys.push_back(toy);
        room -= toy->width;
    };
    for (const toy_def* each : all)
        if (made.letters.size() < def.compartments.size() && !is_asked(each)) {
            made.letters.push_back(each->letter());
            take(each);
        }
    // Skipping letters already asked for keeps a single right toy for each compartment. A toy too
    // wide for the rest is passed over, and narrower ones after it still get their chance.
    for (const toy_def* each : all)
        if (!is_asked(each) && each->width < room) take(each);
    arrange(made.toys);
    return made;
}

}  // namespace alphabet
