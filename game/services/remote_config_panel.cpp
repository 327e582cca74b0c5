#include "game/services/remote_config_panel.hpp"

#include "engine/stage.hpp"

void remote_config_panel::toggle() {
    static engine::ref<remote_config_panel> open;
    if (open) open->destroy();
    else open = engine::create<remote_config_panel>();
}

remote_config_panel::remote_config_panel() {
    add_button("Get config", [this] { request_.get_config(); });
    mode_ = &add_button("", [this] { set_mode(request_.mode() == "local" ? "remote" : "local"); });
    set_mode("remote");
}

void remote_config_panel::set_mode(const char* mode) {
    request_.set_mode(mode);
    mode_->set("Mode: " + request_.mode());
}
