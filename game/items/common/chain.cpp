#include "game/items/common/chain.hpp"

namespace {

struct chain {
    game_object& owner;
    std::string name;
    engine::display_object& target;
    std::vector<engine::transition_params> steps;
    bool endless;
};

void run(const std::shared_ptr<const chain>& all, std::size_t number) {
    if (number == all->steps.size()) {
        if (!all->endless) return;
        number = 0;
    }
    engine::transition_params step = all->steps[number];
    step.on_complete = [all, number, then = step.on_complete] {
        run(all, number + 1);  // first, so that `then` may cancel or replace it
        if (then) then();
    };
    all->owner.create_transition(all->name, all->target, std::move(step));
}

}  // namespace

void create_chain(game_object& owner, std::string_view name, engine::display_object& target,
                  std::vector<engine::transition_params> steps, bool endless) {
    if (!steps.empty())
        run(std::make_shared<const chain>(chain{owner, std::string(name), target, std::move(steps), endless}), 0);
}
