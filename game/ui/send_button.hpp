// The developers' mail, as a button of debug builds.
#pragma once

#include "engine/display/display_object.hpp"

class send_button : public engine::group {
public:
    send_button();
    const char* kind() const override { return "send_button"; }
};
