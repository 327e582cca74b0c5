#include "game/services/promotion/layout_template.hpp"

#include <algorithm>

#include "engine/display/picture.hpp"
#include "game/frame/utils/numbers.hpp"

using engine::box, engine::json;

namespace {

constexpr double furthest = 4000;                     // points
constexpr std::size_t most_items = 100;

json tamed(json value) {
    if (value.is_number()) return std::clamp(value.get<double>(), -furthest, furthest);
    if (value.is_structured())
        for (json& part : value) part = tamed(std::move(part));
    return value;
}

// Across or down; both go by the same rules.
struct axis {
    float low, high;                                  // of the band
    float align;
    bool at_low, at_high;                             // sticks to that edge
    std::optional<float> anchor;
    float element_low, element_high;                  // its bounds around its origin
};

struct resting_place {
    float place, anchor;
};

resting_place by_edge(const axis& a) {
    if (a.at_low) return {a.low, a.anchor.value_or(0)};
    if (a.at_high) return {a.high, a.anchor.value_or(1)};
    return {0, a.anchor.value_or(0.5f)};
}

// The middle of its bounds goes there, wherever its origin is.
float by_bounds(const axis& a, bool in_free_space) {
    const float size = a.element_high - a.element_low, room = a.high - a.low;
    const float middle = in_free_space ? size / 2 + std::max(0.f, room - size) * a.align : room * a.align;
    return a.low + middle - (a.element_low + a.element_high) / 2;
}

box around_origin(const engine::display_object& element) {
    box seen = engine::nowhere;
    element.add_bounds(seen, engine::placed(0, 0, element.rotation, element.x_scale, element.y_scale));
    return seen.empty() ? box{} : seen;
}

float back_inside(float low, float high, float area_low, float area_high) {
    return low < area_low ? area_low - low : high > area_high ? area_high - high : 0;
}

}  // namespace

void from_json(const json& value, layout_flag& flag) { flag.on = !value.is_null() && value != false; }

double template_item::depth() const { return utils::as_number(z).value_or(1); }

std::vector<layout_template::entry> layout_template::items(const json& layout) {
    std::vector<entry> all;
    for (const json& given : layout.value("items", json::object())) {
        if (!given.is_object() || all.size() == most_items) continue;
        all.push_back({{}, tamed(given)});
        record::read(all.back().item, all.back().source);
    }
    std::ranges::stable_sort(all, {}, [](const entry& one) { return one.item.depth(); });
    return all;
}

std::vector<box> layout_template::bands(const json& layout, const box& area) {
    const json type = layout.value("type", json("portrait"));
    const bool down = type == "portrait";
    std::vector<box> all;
    if (!down && type != "landscape") return all;
    const float end = down ? area.y_max : area.x_max;
    float from = down ? area.y_min : area.x_min;
    for (const json& block : layout.value("blocks", json::array())) {
        const json size = block.is_object() ? tamed(block.value(down ? "h" : "w", json())) : json();
        const float to = size.is_number() && size > 0 ? std::min(from + size.get<float>(), end) : end;
        box band = area;
        (down ? band.y_min : band.x_min) = from;
        (down ? band.y_max : band.x_max) = to;
        all.push_back(band);
        if (to >= end) break;
        from = to;
    }
    return all;
}

void layout_template::place(engine::display_object& element, const template_item& item, const box& area,
                            const std::vector<box>& bands) {
    auto* const picture = dynamic_cast<engine::picture*>(&element);
    const auto anchor = [picture](float across, float down) {
        if (picture) picture->anchor_x = across, picture->anchor_y = down;
    };
    if (item.position == "fixed" || (!item.group.empty() && item.type != "control")) {
        anchor(item.anchor_x.value_or(0.5f), item.anchor_y.value_or(0.5f));
        element.x = item.x, element.y = item.y;
    } else if (item.position == "relative") {
        const box band = item.block >= 1 && item.block <= int(bands.size()) ? bands[std::size_t(item.block) - 1] : area;
        const box own = around_origin(element);
        const axis across{band.x_min, band.x_max, item.align_x, item.left, item.right, item.anchor_x, own.x_min, own.x_max};
        const axis down{band.y_min, band.y_max, item.align_y, item.top, item.bottom, item.anchor_y, own.y_min, own.y_max};
        if (!picture || item.block_align) {
            const bool in_free_space = item.align_mode == "space";
            element.x = by_bounds(across, in_free_space), element.y = by_bounds(down, in_free_space);
        } else {
            const auto column = by_edge(across), row = by_edge(down);
            anchor(column.anchor, row.anchor);
            element.x = column.place, element.y = row.place;
        }
    }
    element.x += item.offset_x, element.y += item.offset_y;
    if (!item.fix_coords) return;
    const box own = around_origin(element);
    element.x += back_inside(element.x + own.x_min, element.x + own.x_max, area.x_min, area.x_max);
    element.y += back_inside(element.y + own.y_min, element.y + own.y_max, area.y_min, area.y_max);
}
