/*
 * Keeps a single recorder, made at first use; setting another replaces it, and without one
 * `record` does nothing.
 */
#include "engine/recorder.hpp"

namespace engine {

namespace {
recorder& current_recorder() {
    static recorder function;
    return function;
}
}  // namespace

void set_recorder(recorder function) { current_recorder() = std::move(function); }

void record(std::string_view kind, std::string_view name, const json& fields) {
    if (current_recorder()) current_recorder()(kind, name, fields);
}

}  // namespace engine
