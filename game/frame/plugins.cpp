#include "game/frame/plugins.hpp"

#include <map>

namespace {
std::map<std::string, std::unique_ptr<plugins::plugin>, std::less<>>& provided() {
    static std::map<std::string, std::unique_ptr<plugins::plugin>, std::less<>> all;
    return all;
}
}  // namespace

plugins::plugin* plugins::find(std::string_view name) {
    const auto found = provided().find(name);
    return found == provided().end() ? nullptr : found->second.get();
}

void plugins::provide(std::string name, std::unique_ptr<plugin> made) { provided()[std::move(name)] = std::move(made); }
