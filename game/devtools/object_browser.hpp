// What the running game consists of, as a tree whose rows open and close: who listens to which event, every object on the
// stage, the scene variables, the saved game. It shows how things stood when a root was opened, and changes nothing.
#pragma once

#include <memory>

#include "game/devtools/side_panel.hpp"

class object_browser : public side_panel {
public:
    object_browser();
    const char* kind() const override { return "object_browser"; }

private:
    struct row {
        std::string title;
        std::shared_ptr<const engine::json> value;  // null: a root that hasn't been read
        int depth = 0;
        engine::json (*read)() = nullptr;           // a root's
    };
    void touch_row(std::size_t number);
    void open(std::size_t number);
    void list_rows();

    std::vector<row> rows_;              // all that are to be seen, from top to bottom
};
