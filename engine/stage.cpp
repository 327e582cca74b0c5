#include "engine/stage.hpp"

namespace engine {

group& stage() {
    static auto& root = *new group;  // outlives every static object that may still hold something on it
    return root;
}

}  // namespace engine
