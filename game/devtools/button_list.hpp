// The buttons of the developers' tools, as tables describe them: in lines, in a list that scrolls.
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "engine/display/scroll_view.hpp"

// Runs when a button is released. If it answers a text, the button is called that from then on.
class button_action {
public:
    button_action() = default;
    template <std::invocable Action>
    button_action(Action act) : run_([act]() -> std::string {
        if constexpr (std::is_void_v<std::invoke_result_t<Action>>) return act(), std::string();
        else return act();
    }) {}

    std::string operator()() const { return run_(); }
    explicit operator bool() const { return run_ != nullptr; }

private:
    std::function<std::string()> run_;
};

struct list_button {
    std::string name, label;
    button_action action;                // none: the line ends here
};

list_button leading_to(const std::string& scene, const std::string& label);

struct button_look {
    engine::colour fill, ink;            // changed over while it is pressed
    int columns = 3;
    float width = 100, height = 14, text_size = 10;
};

// For whatever lies in a list: a tap acts, a pull scrolls.
engine::touch_handler tap_in(engine::scroll_view& list, std::function<void()> act,
                             std::function<void(bool)> show_pressed = [](bool) {});

void add_buttons(engine::scroll_view& list, const std::vector<list_button>& buttons, const button_look& look);
