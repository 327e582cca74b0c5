#include "game/services/promotion/lib_crosspromo_icon.hpp"

#include "engine/stage.hpp"

using engine::json;

namespace {

struct state {
    crosspromo_list list;
    std::size_t icon_id = 0;
    engine::ref<crosspromo_icon_button> button;
    engine::ref<crosspromo_pager> pager;

    state() {
        list.on_ready = [this](bool first_time) { if (button) button->show_games(first_time); };
    }
};

state& module() {
    static state only;
    return only;
}

}  // namespace

void lib_crosspromo_icon::init() { module().list.init(); }
bool lib_crosspromo_icon::initialized() { return module().list.initialized(); }
bool lib_crosspromo_icon::all_data_ready() { return !module().list.games().empty(); }

json lib_crosspromo_icon::get_games_data() {
    json games = json::array();
    for (const auto& game : module().list.games()) games.push_back({{"app_sku", game.app_sku}});
    return {{"assets_data", std::move(games)}};
}

crosspromo_icon_button& lib_crosspromo_icon::new_crosspromo_button() {
    auto& made = engine::create<crosspromo_icon_button>(module().list, module().icon_id,
                                                        [](const std::string& sku) { new_crosspromo(sku); });
    module().button = made;
    init();
    return made;
}

void lib_crosspromo_icon::new_crosspromo(std::string_view sku, bool by_itself) {
    if (module().pager) return;
    if (module().button) module().button->stop_changing();
    auto& pager = engine::create<crosspromo_pager>(module().list.games(), sku, by_itself);
    module().pager = pager;
    engine::events::dispatch({"on_crosspromo_open", {{"mode", true}}});
    pager.on_destroy = [] {
        if (module().button) module().button->change_in(250);
        engine::events::dispatch({"on_crosspromo_open", {{"mode", false}}});
    };
}
