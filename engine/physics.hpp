// A flat world without gravity: soft round bodies that push each other, walls that hold them in, and for each body a
// spring that draws it to a point. Places are the caller's own points; a turn is measured in degrees.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/geometry.hpp"
#include "engine/life.hpp"

class b2Body;
class b2MouseJoint;

namespace engine {

class physics_world {
public:
    physics_world();

    void add_wall(const std::vector<point>& corners);  // closed; nothing gets through from either side

    void step();
    using pair = std::pair<mortal&, mortal&>;
    std::vector<pair> touching() const;                // the owners of bodies that do
    std::vector<std::vector<point>> outlines() const;  // of walls, two points each, and bodies

private:
    friend class physics_body;
    struct record;
    std::shared_ptr<record> record_;                   // bodies keep it, so either may go first
};

class physics_body {
public:
    physics_body(physics_world& in, mortal& owner, point at, float radius);
    physics_body(const physics_body&) = delete;
    physics_body& operator=(const physics_body&) = delete;
    ~physics_body();

    point place() const;
    float rotation() const;
    void push(point force);                            // during the next step
    void spin(float degrees_a_second);
    void stop();                                       // it still turns
    void draw_to(point target);
    void set_spring(float frequency);                  // swings a second: the more, the closer it follows

private:
    std::shared_ptr<physics_world::record> world_;
    b2Body* body_;
    b2MouseJoint* spring_;
};

}  // namespace engine
