// A function of the maker's own native library, "tavrinLib": each takes a command word first, `Packages("get")`, and tells
// what it can't say at once later. To its callers it is a plug-in whose operations are these commands.
#pragma once

#include "game/frame/plugins.hpp"

class bridge_function final : public plugins::plugin {
public:
    explicit bridge_function(std::string name) : name_(std::move(name)) {}

    bool is_there() const;
    bool has(std::string_view) const override { return is_there(); }
    engine::json call(std::string_view command, const engine::json& arguments = {}, plugins::listener told = {}) override;

private:
    std::string name_;                                 // "Packages"
};
