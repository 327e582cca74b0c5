// A page while it turns: drawn once, as a picture that folds over to the spine and opens from it again.
#pragma once

#include "engine/display/canvas.hpp"
#include "game/minigames/notebook/page.hpp"

namespace notebook {

class turning_page : public engine::snapshot {
public:
    explicit turning_page(page& turned);       // which it takes out of the book

    void fold(std::function<void()> then);
    void open(std::function<void()> then);
    void put_back(engine::group& in);          // the page; the picture is gone

    const char* kind() const override { return "turning_page"; }

private:
    engine::corners folded() const;
    void bend(const engine::corners& to, float light, std::function<void()> then);
    page& page_;
};

}  // namespace notebook
