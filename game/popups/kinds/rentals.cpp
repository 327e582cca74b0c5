/*
 * Prepares rental popups in two forms, chosen by params.info: an offer with text and buttons, or a
 * bare countdown. The public functions set the title and icon for their kind of thing and then
 * hand over to rent with the hours from def_constants. For the countdown, rent leaves a hook that
 * builds the lock and counter, after which show_rest keeps itself going by timer.
 */
#include "game/popups/kinds/rentals.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/heroes/def_heroes.hpp"
#include "game/popups/time_text.hpp"

namespace {

// A clock that was set back shows the whole rent at most. The popup stays open at 0.
void show_rest(popup& made, int hours) {
    auto& lock = *made.item("lock");
    auto& counter = *made.item<engine::text>("counter");
    // The rest is in seconds and is worked out anew from the calendar each time, so late timers
    // add no error. 3725 gives 1 hour, 2 minutes and 5 seconds; below 3600 the hours are left out.
    const auto rest = std::clamp<std::int64_t>(made.params.end_time - engine::clock::calendar(), 0, hours * 3600);
    const auto whole_hours = rest / 3600, minutes = rest / 60 % 60, seconds = rest % 60;
    counter.set(whole_hours ? time_text({whole_hours, minutes, seconds}) : time_text({minutes, seconds}));
    constexpr float between = 8;
    // The pair is centred again at each call, because the counter's width changes with its text,
    // above all when the hours drop out.
    lock.x = -(counter.width() + between) / 2, counter.x = (lock.width() + between) / 2;
    if (rest > 0) made.create_timer("countdown", 100, [&made, hours] { show_rest(made, hours); });
}

void add_countdown(popup& made, int hours) {
    auto& lock = made.add_item<engine::image>("lock", made.content, "images/ui/popups/lock_white.png", 19.35f, 27.9f);
    const engine::text_style stands_still{.font = "Riffic-Bold-Mono-Numbers.ttf", .size = 25};
    auto& counter = made.add_item<engine::text>("counter", made.content, "", stands_still);
    made.skip(5);
    made.place(lock);
    counter.y = lock.y;
    // Both items must exist by now, as show_rest dereferences them unchecked; this first call also
    // fills the empty counter.
    show_rest(made, hours);
}

bool rent(popup& made, int hours) {
    made.value = std::to_string(hours);
    if (!made.params.info) return true;
    made.def.text.clear(), made.def.text_without_videos.clear();
    made.def.buttons.clear();
    made.add_details = [&made, hours] { add_countdown(made, hours); };
    return true;
}

// Glasses have holes to look through, other things don't.
void outline(popup& made, bool with_holes) {
    // An icon that brings its own outline setting keeps it.
    if (made.def.icon.is_object() && !made.def.icon.contains("outline"))
        made.def.icon.update({{"outline", true}, {"ignore_holes", !with_holes}});
}

}  // namespace

bool rentals::clothes(popup& made) {
    const auto kind = made.params.data.value("kind", "");
    made.def.title = (kind == "dresses" ? "outfit" : "accessory") + std::string("/locked_clothes_popup");
    outline(made, kind == "glasses" || made.params.data.value("fix_holes", false));
    return rent(made, def_constants.clothes_rent_duration);
}

bool rentals::box(popup& made) {
    made.def.title = made.params.data.value("title", "toybox_title") + "/biology_box";
    outline(made, false);
    return rent(made, def_constants.toybox_rent_duration);
}

bool rentals::character(popup& made) {
    const int hero = made.params.data.value("character_id", 0);
    // The range is tested before the hero is looked up. A start price of 0 marks a hero that isn't
    // for sale, and false keeps the popup from opening.
    if (hero < 1 || hero > int(def_heroes::list().size()) || def_heroes::of(hero).start.price == 0)
        return utils::print_debug("LIB POPUPS", "bad character id:", hero), false;
    const std::string portrait = dirs_def::popups + "popup_" + def_heroes::of(hero).start.name + ".png";
    made.def.icon = {{"image", portrait}, {"width", 63}, {"height", 65}, {"outline", true}, {"ignore_holes", true}};
    made.def.title = std::to_string(hero) + "/characters";
    return rent(made, def_constants.character_rent_duration);
}
