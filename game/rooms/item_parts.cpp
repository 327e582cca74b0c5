#include "game/rooms/item_parts.hpp"

#include "engine/display/picture.hpp"
#include "game/rooms/item_variants.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/round_button.hpp"

using engine::json;

std::map<std::string, part_maker, std::less<>>& part_makers() {
    static std::map<std::string, part_maker, std::less<>> makers;
    return makers;
}

namespace {

engine::mask mask_from(const json& record) {
    return {.picture = record.at("image"), .x = record.value("x", 0.0f), .y = record.value("y", 0.0f)};
}

engine::display_object& scene_button(room_item& item, const json& part, engine::group& holder) {
    auto& button = holder.add<round_button>(button_params{.icon = part.at("ui_button"),
                                                          .scene = part.value("scene", ""),
                                                          .scene_params = part.value("scene_params", json::object()),
                                                          .hide_ui = part.value("hide_ui", false)});
    button.name = item.id + "-" + item.idx + "-" + button.name;
    return button;
}

engine::display_object& nested_item(room_item& item, const json& part, engine::group& holder, room_item::source from) {
    from.parent = &item;
    from.variant =
        item_variants::follows(from.room.room_name, part.at("id").get<std::string>(), item.idx) ? from.variant : 0;
    auto& nested = holder.add<room_item>(part.get<item_placement>(), from);
    nested.parent_obj = item;
    from.room.items_array.try_emplace(part.at("name"), nested);
    return nested;
}

engine::display_object& placed(engine::display_object& made, const json& part) {
    const image_def place = part;
    made.x = place.x, made.y = place.y;
    made.rotation = place.rotation;
    made.alpha = place.alpha;
    made.x_scale = place.scale_x.value_or(place.scale), made.y_scale = place.scale_y.value_or(place.scale);
    return made;
}

engine::display_object& make(room_item& item, const json& part, engine::group& holder, const room_item::source& from) {
    if (part.contains("object_id")) return placed(part_makers().at(part["object_id"])(holder), part);
    if (part.contains("ui_button")) return placed(scene_button(item, part, holder), part);
    if (part.contains("id")) return nested_item(item, part, holder, from);
    const image_def def = part;
    if (def.has_picture()) return add_image(def, holder);
    auto& area = holder.add<engine::rectangle>(def.width, def.height);  // only for touches
    area.x = def.x, area.y = def.y;
    area.alpha = 0;
    area.hit_testable = true;
    return area;
}

bool is_group(const json& part) {
    for (auto key : {"image", "width", "sprite_data", "fill", "shape", "path", "object_id", "ui_button", "id"})
        if (part.contains(key)) return false;
    return true;
}

}  // namespace

void build_parts(room_item& item, const item_definition& definition, const room_item::source& from) {
    for (const json& part : definition.parts) {
        const std::string name = part.at("name"), around = part.value("in", "");
        engine::group* holder = around.empty() ? &item.add_layer(name) : item.layer(around);
        if (!holder)
            throw std::runtime_error("the part " + name + " of " + item.id + " is in an unknown part " + around);

        engine::display_object* object = holder;
        if (is_group(part)) {
            if (!around.empty()) {
                object = &item.add_group(name);
                holder->insert(*object);
            }
            object->x = part.value("x", 0.0f), object->y = part.value("y", 0.0f);
            if (part.contains("mask")) object->mask = mask_from(part["mask"]);
        } else {
            object = &make(item, part, *holder, from);
        }
        object->name = name;
        object->visible = part.value("visible", true);
        item.items[name] = *object;
        if (part.value("touchable", false)) item.listen_on(*object);
        if (part.contains("properties")) item.part_data[name] = part["properties"];
    }
}
