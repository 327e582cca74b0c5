#include "game/minigames/mathematics/equations.hpp"

#include <algorithm>
#include <map>
#include <optional>
#include <stdexcept>

namespace mathematics {

namespace {

struct ranges {
    const char* key;                           // in the table
    range level::*numbers;
};

struct rule {
    int (*result)(int a, int b);
    ranges operands, extras;
};

const rule& rule_of(const operation& of) {
    constexpr auto add = [](int a, int b) { return a + b; };
    constexpr auto subtract = [](int a, int b) { return a - b; };
    constexpr auto multiply = [](int a, int b) { return a * b; };
    constexpr ranges sums{"sums", &level::sums}, extra_sums{"extra_sums", &level::extra_sums};
    constexpr ranges products{"products", &level::products};
    static const std::map<std::string, rule> rules = {
        {"addition", {add, sums, extra_sums}},
        {"subtraction", {subtract, sums, extra_sums}},
        {"multiplication", {multiply, products, {"extra_products", &level::extra_products}}},
        {"division", {multiply, products, {"extra_quotients", &level::extra_quotients}}}};
    const auto found = rules.find(of.name);
    if (found == rules.end()) throw std::runtime_error("data/minigames/classroom/math.json: operations: no " + of.name);
    return found->second;
}

// The first that fits, of so many that one is found wherever there is any.
template <class Draw, class Fits>
auto find_by_chance(Draw draw, Fits fits) -> std::optional<decltype(draw())> {
    for (int tries = 100'000; tries > 0; --tries)
        if (auto drawn = draw(); fits(drawn)) return drawn;
    return {};
}

}  // namespace

std::vector<equation> make_equations(const operation& of, const level& at) {
    const rule& how = rule_of(of);
    const range operands = at.*how.operands.numbers;
    const bool divides = of.name == "division";
    const auto draw = [&] {
        const int a = operands.any(), b = operands.any(), result = how.result(a, b);
        return divides ? equation{result, a, b} : equation{a, b, result};
    };
    std::vector<equation> made;
    bool had_round_answer = false;
    const auto fits = [&](const equation& next) {
        const int result = divides ? next.first : next.answer;
        const bool is_known = std::ranges::count(made, next.answer, &equation::answer) > 0;
        return 10 * result > at.max && result < at.max && !is_known && !(had_round_answer && result % 10 == 0);
    };
    while (made.size() < sums_of_a_game) {
        const auto next = find_by_chance(draw, fits);
        if (!next) break;
        made.push_back(*next);
        had_round_answer = had_round_answer || next->answer % 10 == 0;
    }
    if (made.empty()) made.push_back(draw());
    return made;
}

std::vector<int> numbers_of_cards(const std::vector<equation>& asked, const operation& of, const level& at) {
    std::vector<int> numbers;
    for (const equation& each : asked) numbers.push_back(each.answer);
    while (numbers.size() < asked.size() + cards_of_a_game - sums_of_a_game) {
        const auto next = find_by_chance([&] { return (at.*rule_of(of).extras.numbers).any(); },
                                         [&](int number) { return std::ranges::count(numbers, number) == 0; });
        if (!next) break;
        numbers.push_back(*next);
    }
    return numbers;
}

std::string find_gap(const operation& of, const level& at) {
    const rule& how = rule_of(of);
    for (int game = 0; game < 20; ++game) {
        const auto asked = make_equations(of, at);
        if (asked.size() < sums_of_a_game) return how.operands.key;
        if (numbers_of_cards(asked, of, at).size() < cards_of_a_game) return how.extras.key;
    }
    return "";
}

}  // namespace mathematics
