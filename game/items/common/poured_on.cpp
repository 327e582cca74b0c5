/*
 * Puts an invisible particle field over a thing and turns the drops that enter it into calls. A
 * stream announces its drops through expect(), which makes the field or moves it to where the
 * thing is now. Each particle that enters then goes through notice(), which lets it pass, only
 * soaks it up, or also reports it.
 */
#include "game/items/common/poured_on.hpp"

#include <algorithm>

#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/soak_in.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

namespace {
constexpr double over_after = 100;             // ms
}

poured_on::poured_on(room_item& thing, std::string by, drop_listener drop, std::function<void()> over)
    : by(std::move(by)), drop(std::move(drop)), over(std::move(over)), thing_(thing), field_("over " + thing.idx) {}

poured_on::~poured_on() {
    // The field's listener holds this object, so the field must not outlive it.
    if (lib_pyrrix::GetFXField(field_)) lib_pyrrix::DeleteFXField(field_);
}

void poured_on::expect(const std::string& drops) {
    constexpr int only_tells = 6;
    drops_.insert(drops);
    engine::group& front = *thing_.room_ref->layer("front");
    const engine::box here = place();
    // Made once and kept for later streams: they move it, but its size stays that of the first
    // time.
    if (!lib_pyrrix::GetFXField(field_)) {
        lib_pyrrix::CreateFXField(field_, {.mode = only_tells, .size = engine::point{here.width(), here.height()},
                                           .visible = tavrin_settings.debug_draw_shapes,
                                           .Listener = [this](fx_field::phase phase, fx_field&, particle& one) {
                                               if (phase == fx_field::phase::enter) notice(one);
                                           }});
        if (const auto outline = lib_pyrrix::GetFXField(field_)->outline) front.insert(*outline);
    }
    fx_field& field = *lib_pyrrix::GetFXField(field_);
    const engine::point middle = front.to_local(here.centre());
    field.x = middle.x, field.y = middle.y;
    if (field.outline) field.outline->x = middle.x, field.outline->y = middle.y;
}

engine::box poured_on::place() const {
    const auto at = thing_.properties.value("pour_field", engine::json::object());
    // The override wins over the table's y. With neither, a thing 100 high has its field around y
    // = -50, 42 wide and 15 high.
    const float height = thing_.properties.value("override_y_offset_fx_field", at.value("y", -thing_.height() / 2));
    const engine::point middle = thing_.to_content({at.value("x", 0.0f), height});
    const float across = at.value("width", 42.0f) / 2, down = at.value("height", 15.0f) / 2;
    return {middle.x - across, middle.y - down, middle.x + across, middle.y + down};
}

void poured_on::notice(particle& one) {
    if (std::ranges::none_of(drops_, [&](const std::string& name) { return one.typeName().starts_with(name); })) return;
    // An unwanted drop falls on only if something below still wants it; otherwise it is soaked up
    // here without a call to drop.
    if (!wants() && is_for_another(one)) return;
    const fx_field& field = *lib_pyrrix::GetFXField(field_);
    soak_in(one, field);
    if (wants()) drop({one.object->x, field.y + field.size->y / 2});
    // Each drop sets the timer of this name again, so that over() comes 100 ms after the last.
    if (over) thing_.create_timer("poured on", over_after, [this] { over(); });
}

bool poured_on::is_for_another(const particle& one) const {
    return std::ranges::any_of(thing_.room_ref->items_array, [&](const auto& entry) {
        const auto* other = entry.second ? entry.second->template owned<poured_on>() : nullptr;
        // This one itself drops out here, as it is only asked when it wants nothing.
        if (!other || other->by != by || !other->wants()) return false;
        // Only a field whose middle is below the drop, and less than half its width to the side,
        // can still catch it.
        const auto field = lib_pyrrix::GetFXField(other->field_);
        return field && field->y > one.object->y && std::abs(field->x - one.object->x) < field->size->x / 2;
    });
}
