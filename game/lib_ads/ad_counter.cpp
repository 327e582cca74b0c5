/*
 * Adds one to the stored ad count and tells of each milestone reached, marking it only when
 * somebody takes it.
 */
#include "game/lib_ads/ad_counter.hpp"

#include "game/frame/utils/numbers.hpp"

using engine::json;

json ad_counter::count(json counter, int last, const std::function<bool(const std::string&)>& tell) {
    if (!counter.is_object()) counter = json::object();
    const double count = utils::as_number(counter.value("cnt", json())).value_or(0) + 1;
    counter["cnt"] = count;
    for (const int milestone : {1, 5, 10, 20, 30, 40, 50}) {
        const std::string name = (milestone < 10 ? "ads_displayed_0" : "ads_displayed_") + std::to_string(milestone);
        // With `last` 10 and a count of 7, 1 and 5 are told if still unmarked.
        if (milestone <= last && count >= milestone && !counter.contains(name) && tell(name)) counter[name] = true;
    }
    return counter;
}
