// A toy's name: spelled letter by letter, or there at once to stay.
#pragma once

#include "game/display/game_object.hpp"

namespace alphabet {

class name_label : public game_object {
public:
    explicit name_label(const std::string& name);

    double spell(float foot);                  // down there; ms until it is over, 0 while it can be seen already
    void show();
    void fade();

    const char* kind() const override { return "name_label"; }

private:
    struct letter {
        int place = 0;                         // in the name, from 0
        engine::ref<engine::group> drawn;
    };
    void add_letter(const std::string& name, int place);

    std::vector<letter> letters_;
    int length_;                               // with blanks
    float rest_scale_ = 0.5f;
};

}  // namespace alphabet
