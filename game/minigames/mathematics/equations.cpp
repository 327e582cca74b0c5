#include "game/minigames/mathematics/equations.hpp"

#include <algorithm>
#include <map>

namespace mathematics {

namespace {

struct rule {
    int (*result)(int a, int b);
    range level::*operands;
    range level::*extras;
};

const rule& rule_of(const operation& of) {
    constexpr auto add = [](int a, int b) { return a + b; };
    constexpr auto subtract = [](int a, int b) { return a - b; };
    constexpr auto multiply = [](int a, int b) { return a * b; };
    static const std::map<std::string, rule> rules = {
        {"addition", {add, &level::sums, &level::extra_sums}},
        {"subtraction", {subtract, &level::sums, &level::extra_sums}},
        {"multiplication", {multiply, &level::products, &level::extra_products}},
        {"division", {multiply, &level::products, &level::extra_quotients}}};
    return rules.at(of.name);
}

}  // namespace

std::vector<equation> make_equations(const operation& of, const level& at) {
    constexpr std::size_t count = 3;
    const rule& how = rule_of(of);
    const range operands = at.*how.operands;
    std::vector<equation> made;
    bool had_round_answer = false;
    while (made.size() < count) {
        const int a = operands.any(), b = operands.any(), result = how.result(a, b);
        const equation next = of.name == "division" ? equation{result, a, b} : equation{a, b, result};
        const bool fits = 10 * result > at.max && result < at.max;
        const bool is_known = std::ranges::count(made, next.answer, &equation::answer) > 0;
        if (!fits || is_known || (had_round_answer && result % 10 == 0)) continue;
        made.push_back(next);
        had_round_answer = had_round_answer || next.answer % 10 == 0;
    }
    return made;
}

std::vector<int> numbers_of_cards(const std::vector<equation>& asked, const operation& of, const level& at) {
    constexpr std::size_t extras = 2;
    std::vector<int> numbers;
    for (const equation& each : asked) numbers.push_back(each.answer);
    while (numbers.size() < asked.size() + extras) {
        const int next = (at.*rule_of(of).extras).any();
        if (std::ranges::count(numbers, next) == 0) numbers.push_back(next);
    }
    return numbers;
}

}  // namespace mathematics
