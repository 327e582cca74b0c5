// The parental gate on screen: an addition that a small child can't do, and a keypad for its answer.
// It lies above everything and owns the back key until it closes.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"
#include "game/popups/parental_gate.hpp"

class gate_dialog : public game_object {
public:
    explicit gate_dialog(parental_gate::params request);

    struct question {
        int first, second;
        int answer() const { return first + second; }
    };
    static question ask(bool hard);
    const char* kind() const override { return "gate_dialog"; }

private:
    void add_parents();
    void add_question();
    void add_keys();
    void add_key(const std::string& label, engine::point place);
    void add_button(const char* name, engine::point place, engine::point size, std::function<void()> action);
    void type(const std::string& key);
    void show_input();
    void check();
    void shake();
    void leave(const std::function<void()>& callback);
    void set_colours(engine::colour question, engine::colour input);

    parental_gate::params request_;
    question question_;
    std::string input_;                  // up to two digits
    engine::text *asked_, *typed_;
    bool enabled_ = true;
};
