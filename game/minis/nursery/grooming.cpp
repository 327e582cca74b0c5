/*
 * Turns the drag of a tool into care. With each touch after the first, the working point goes to
 * care::groom, which answers with the place whose pet enjoys it, and the same point is then
 * searched for a hero. A change of place restarts the timer that fulfils a wish for beauty, and
 * on_pet and on_hero let the single tools add their own sights and sounds.
 */
#include "game/minis/nursery/grooming.hpp"

#include "engine/clock.hpp"
#include "engine/while_alive.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

grooming::grooming(room_item& tool, std::string kind, care::treatment how)
    : tool_(tool), how_(how), on_heroes_(std::move(kind)) {
    works_at = {tool.properties.value("grooming_offset_x", 0.0f), tool.properties.value("grooming_offset_y", 0.0f)};
}

void grooming::touch(const item_event& event) {
    if (event.began()) return;
    const engine::point at = tool_.to_content(works_at);
    incubator* place = care::groom(event, at, how_);
    // exchange hands back the former place, so further moves over the same pet leave its timer
    // running; a restart with each move would put the wish off.
    if (place != std::exchange(enjoys_, place)) please(place);
    if (place && on_pet) on_pet(*place);
    // The end of a drag passes null to treat and skips on_hero, even when the tool is above a
    // hero.
    hero_item* hero = event.ended() ? nullptr : tool_.room_ref->heroes.point_in_character(at.x, at.y, hero_part);
    if (hero && on_hero) on_hero(*hero);
    on_heroes_.treat(hero);
    if (event.ended()) logged_ = false;
}

// After a good while a wish for care comes true, also under a hand that keeps still.
void grooming::please(incubator* place) {
    constexpr double a_good_while = 1500;  // ms
    tool_.cancel_timer("please");
    if (!place) return;
    auto pleased = [this, place] {
        if (place->pet() && place->pet()->needed_need == "beauty") place->wishes.come_true();
        if (!std::exchange(logged_, true))
            utils::logEvent("mini_use_beauty", {{"name", tool_.properties.value("log_name", "")}});
    };
    tool_.create_timer("please", a_good_while, engine::while_alive(*place, tool_, pleased), 0);
}

}  // namespace nursery
