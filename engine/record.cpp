/*
 * Hands each record to the one function set last; while that is empty, records are dropped.
 */
#include "engine/record.hpp"

namespace engine {

namespace {
recorder& listener() {
    static recorder function;
    return function;
}
}  // namespace

void set_recorder(recorder function) { listener() = std::move(function); }

void record(std::string_view kind, std::string_view name, const json& fields) {
    if (listener()) listener()(kind, name, fields);
}

}  // namespace engine
