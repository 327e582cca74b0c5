#include "game/minis/chameleon_coat.hpp"

#include "engine/clock.hpp"
#include "game/minis/mini.hpp"

namespace {
constexpr int chameleon = 20;              // its skin
constexpr float speed = 0.005f;            // of the change, a frame
std::string skin(int coat) { return std::to_string(chameleon) + "_" + std::to_string(coat); }
}  // namespace

void chameleon_coat::put_on() {
    from_ = to_ = mini_.def().skin == chameleon ? 1 : 0;
    if (to_) mini_.wear(skin(to_));
    keep_changing(to_ != 0);
}

void chameleon_coat::change_to(int coat) {
    if (!to_) return;
    if (from_ != to_) mini_.wear(skin(from_), 0), mini_.wear(skin(to_));  // the last change is over at once
    from_ = to_;
    to_ = coat ? coat : (from_ + engine::random_int(0, 1)) % 3 + 1;
    change_ = 0;
}

void chameleon_coat::keep_changing(bool on) {
    mini_.cancel_timer("chameleon_delay");
    if (on && to_) mini_.create_timer("chameleon_delay", engine::random_int(5000, 30000), [this] {
        change_to();
        keep_changing(true);
    });
}

// Higher ones lie over lower ones: the lower of the two is there in full while the other one comes or goes.
void chameleon_coat::step() {
    if (from_ == to_) return;
    change_ += speed;
    mini_.wear(skin(from_), from_ > to_ ? 1 - change_ : 1);
    mini_.wear(skin(to_), from_ > to_ ? 1 : change_);
    if (change_ < 1) return;
    mini_.wear(skin(from_), 0);
    mini_.wear(skin(to_));
    from_ = to_;
}
