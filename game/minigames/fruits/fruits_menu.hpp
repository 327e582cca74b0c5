// The fruits on their shelf. A tap takes one, and so does pulling it up; what is locked is paid for each time.
#pragma once

#include "game/minigames/common/shelf_menu.hpp"
#include "game/minigames/fruits/definitions.hpp"

namespace fruits {

class fruits_menu : public shelf_menu {
public:
    fruits_menu();

    engine::callback<void(const fruit_def&)> chosen;     // once
    const char* kind() const override { return "fruits_menu"; }

private:
    void new_fruit(const fruit_def& fruit);
    bool touch_fruit(const fruit_def& fruit, const engine::touch_event& e);
    bool touch_price(const fruit_def& fruit, const engine::touch_event& e);
    void sell_fruit(const fruit_def& fruit);
    void choose(const fruit_def& fruit);

    bool is_chosen_ = false;
};

}  // namespace fruits
