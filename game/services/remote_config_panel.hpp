// The developers' buttons that ask for the remote configuration again, from the maker's server or from their own.
#pragma once

#include "game/services/lib_remote_config.hpp"
#include "game/ui/test_panel.hpp"

class remote_config_panel final : public test_panel {
public:
    static void toggle();  // opens it, or closes it
    remote_config_panel();
    const char* kind() const override { return "remote_config_panel"; }

private:
    void set_mode(const char* mode);
    remote_config_request request_;
    engine::text* mode_;
};
