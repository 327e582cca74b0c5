// The check that a grown-up stands before what leaves the game: rating, store and web links, the privacy policy.
// Stores that don't ask for it let every request through at once.
#pragma once

#include <functional>

namespace parental_gate {

struct params {
    std::function<void()> success_callback = {};  // after the right answer, or at once
    std::function<void()> fail_callback = {};     // after Cancel or the cross; the back key calls neither
};

void show_dialog(params request);                 // nothing while one is open
bool is_open();

}  // namespace parental_gate
