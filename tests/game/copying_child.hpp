// A child who can't read, and does what the hand shows him: a way or a tap once he has seen it, a finger that stays down
// while it does. He is up to 10 points off, or always as far to the same side; with each seed (--gtest_shuffle
// --gtest_random_seed=42) he aims differently.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <random>
#include <vector>

#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/loop.hpp"
#include "engine/stage.hpp"
#include "engine/touch.hpp"
#include "game/frame/heading.hpp"
#include "game/minigames/common/hint_hand.hpp"

class copying_child {
public:
    using point = engine::point;

    explicit copying_child(std::optional<point> always_off = {}) : always_off_(always_off) {}

    void watch() {                             // for a moment, and then he may do something
        engine::loop::step();
        ++waited_;
        if (const hint_hand* hand = pressing()) {
            seen_.push_back(hand->to_content({}));
            is_misled_ |= !engine::screen::play_area().contains(seen_.back());
            waited_ = 0;
            if (!presses_ && seen_.size() == notices && is_still())
                touch(engine::touch_phase::began, aim(seen_.front()));
        } else if (presses_) {
            if (waited_ == notices) touch(engine::touch_phase::ended, aimed_), remember();
        } else if (!seen_.empty() && waited_ == notices) {
            follow();
        }
    }

    bool copies_one() {                        // false: for a while none comes
        const int before = copied_;
        for (waited_ = 0; copied_ == before && waits() < 10'000;) watch();
        return copied_ > before;
    }

    double waits() const { return waited_ * engine::step_ms; }  // since he was shown something
    int copied() const { return copied_; }
    bool is_misled() const { return is_misled_; }  // to where there is no screen

private:
    static constexpr int notices = 20;         // steps

    // Of all hands on the stage. One that comes is there for a while before it presses.
    const hint_hand* pressing() {
        if (steps_++ % 10 == 0) hands_.clear(), look_for_hands(engine::stage());
        for (const auto& hand : hands_)
            if (hand && hand->is_down() && hand->shown()) return hand.get();
        return nullptr;
    }
    void look_for_hands(const engine::group& in) {
        for (const auto& child : in.children())
            if (auto* hand = dynamic_cast<hint_hand*>(child.get())) hands_.emplace_back(*hand);
            else if (const auto* group = dynamic_cast<const engine::group*>(child.get())) look_for_hands(*group);
    }
    bool is_still() const {
        return std::ranges::all_of(seen_, [&](point at) { return distance(at, seen_.front()) < 2; });
    }

    void touch(engine::touch_phase phase, point at) {
        presses_ = phase != engine::touch_phase::ended;
        engine::touch::finger(phase, 1, at.x, at.y);
    }
    point aim(point at) {
        if (always_off_) return aimed_ = {at.x + always_off_->x, at.y + always_off_->y};
        const float angle = std::uniform_real_distribution<float>(0, 2 * std::numbers::pi_v<float>)(random_);
        const float off = std::uniform_real_distribution<float>(0, 10)(random_);
        return aimed_ = {at.x + off * std::cos(angle), at.y + off * std::sin(angle)};
    }
    // Not as far from the way when he ends as when he began.
    void follow() {
        const point from = aim(seen_.front()), to = aim(seen_.back());
        touch(engine::touch_phase::began, from);
        for (std::size_t i = 0; i < seen_.size(); ++i) {
            const float part = float(i + 1) / float(seen_.size());
            const point off{std::lerp(from.x - seen_.front().x, to.x - seen_.back().x, part),
                            std::lerp(from.y - seen_.front().y, to.y - seen_.back().y, part)};
            engine::loop::step();
            touch(engine::touch_phase::moved, {seen_[i].x + off.x, seen_[i].y + off.y});
        }
        engine::loop::step();
        touch(engine::touch_phase::ended, to);
        remember();
    }
    void remember() {
        ++copied_;
        seen_.clear();
        waited_ = 0;
    }

    std::optional<point> always_off_;
    std::mt19937 random_{unsigned(7 + testing::UnitTest::GetInstance()->random_seed())};
    std::vector<engine::ref<hint_hand>> hands_;
    std::vector<point> seen_;                  // the way of the hand, step by step
    point aimed_;
    bool presses_ = false, is_misled_ = false;
    int steps_ = 0, waited_ = 0, copied_ = 0;
};
