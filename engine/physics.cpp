/*
 * Wraps a Box2D world, translating points and degrees to its metres and radians on the way in and
 * back on the way out. World and bodies share one record, so the Box2D world lives until the last
 * of them is gone. The ground body carries the walls and is the fixed end of each body's spring, a
 * mouse joint. Targets, pushes and spins show their effect in the next `step`, after which
 * `touching` and `place` tell the outcome.
 */
#include "engine/physics.hpp"

#include <box2d/box2d.h>

#include "engine/clock.hpp"

namespace engine {

namespace {

constexpr float points_a_metre = 30, density = 2;
// Degrees in a radian: multiply to get degrees, divide to get radians.
constexpr float degrees = 180 / b2_pi;
constexpr int velocity_iterations = 2, position_iterations = 1;

b2Vec2 metres(point p) { return {p.x / points_a_metre, p.y / points_a_metre}; }
point points(b2Vec2 v) { return {v.x * points_a_metre, v.y * points_a_metre}; }

std::vector<point> outline(const b2Body& body, const b2Shape& shape) {
    std::vector<point> corners;
    if (shape.GetType() == b2Shape::e_edge) {
        const auto& edge = static_cast<const b2EdgeShape&>(shape);
        for (const b2Vec2& end : {edge.m_vertex1, edge.m_vertex2}) corners.push_back(points(body.GetWorldPoint(end)));
    } else {
        // Whatever isn't an edge is a circle around its body's origin; it becomes 24 corners, 15
        // degrees apart.
        constexpr int parts = 24;
        for (int i = 0; i < parts; ++i) {
            const b2Rot turn(2 * b2_pi * float(i) / parts);
            corners.push_back(points(body.GetWorldPoint(shape.m_radius * turn.GetXAxis())));
        }
    }
    return corners;
}

// Null for the ground, which has no user data; that is how `touching` leaves out the walls.
mortal* owner_of(b2Fixture* fixture) { return reinterpret_cast<mortal*>(fixture->GetBody()->GetUserData().pointer); }

}  // namespace

struct physics_world::record {
    // The order of these members counts: `ground` is made from the two before it.
    b2World world{{0, 0}};
    b2BodyDef at_rest;
    b2Body* ground = world.CreateBody(&at_rest);  // carries the walls and holds the springs
};

physics_world::physics_world() : record_(std::make_shared<record>()) {}

void physics_world::add_wall(const std::vector<point>& corners) {
    for (std::size_t i = 0; i < corners.size(); ++i) {
        b2EdgeShape edge;
        // The remainder closes the outline: of four corners, the last edge runs from corner 3 to
        // corner 0.
        edge.SetTwoSided(metres(corners[i]), metres(corners[(i + 1) % corners.size()]));
        record_->ground->CreateFixture(&edge, 0);
    }
}

void physics_world::step() {
    record_->world.Step(static_cast<float>(step_ms / 1000), velocity_iterations, position_iterations);
}

std::vector<physics_world::pair> physics_world::touching() const {
    std::vector<pair> found;
    for (auto* contact = record_->world.GetContactList(); contact; contact = contact->GetNext()) {
        mortal *one = owner_of(contact->GetFixtureA()), *other = owner_of(contact->GetFixtureB());
        // Box2D also lists contacts of which only the bounding boxes overlap.
        if (contact->IsTouching() && one && other) found.emplace_back(*one, *other);
    }
    return found;
}

std::vector<std::vector<point>> physics_world::outlines() const {
    std::vector<std::vector<point>> all;
    for (const b2Body* body = record_->world.GetBodyList(); body; body = body->GetNext())
        for (const b2Fixture* part = body->GetFixtureList(); part; part = part->GetNext())
            all.push_back(outline(*body, *part->GetShape()));
    return all;
}

physics_body::physics_body(physics_world& in, mortal& owner, point at, float radius) : world_(in.record_) {
    b2BodyDef def;
    def.type = b2_dynamicBody;
    def.position = metres(at);
    def.allowSleep = false;
    // `touching` turns this back into a reference, so the body must be gone before its owner is.
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(&owner);
    body_ = world_->world.CreateBody(&def);

    b2CircleShape circle;
    circle.m_radius = radius / points_a_metre;
    b2FixtureDef skin;
    skin.shape = &circle;
    skin.density = density;
    skin.friction = 0;
    // This gives the body its mass, which the spring's force needs below.
    body_->CreateFixture(&skin);

    b2MouseJointDef spring;
    spring.bodyA = world_->ground;
    spring.bodyB = body_;
    spring.collideConnected = true;  // with the walls
    spring.target = def.position;
    // In proportion to the mass, so the spring can speed up large and small bodies alike, by at
    // most 1000 m/s². A radius of 30 points is 1 m, a mass of 6.28 and a force of 6283.
    spring.maxForce = 1000 * body_->GetMass();
    spring_ = static_cast<b2MouseJoint*>(world_->world.CreateJoint(&spring));
}

// Box2D destroys the joints of a body with it, so `spring_` needs no call of its own.
physics_body::~physics_body() { world_->world.DestroyBody(body_); }

point physics_body::place() const { return points(body_->GetPosition()); }
// Full turns add up: after two of them this is 720, not 0.
float physics_body::rotation() const { return body_->GetAngle() * degrees; }
// The force isn't scaled by `points_a_metre`, unlike places.
void physics_body::push(point force) { body_->ApplyForceToCenter({force.x, force.y}, true); }
void physics_body::spin(float degrees_a_second) { body_->SetAngularVelocity(degrees_a_second / degrees); }
void physics_body::stop() { body_->SetLinearVelocity({0, 0}); }
void physics_body::draw_to(point target) { spring_->SetTarget(metres(target)); }

void physics_body::set_spring(float frequency) {
    constexpr float damping_ratio = 0.7f;
    float stiffness, damping;
    // Stiffness grows with the body's mass and the square of the frequency, so it is worked out
    // for each body; the ground counts as without mass.
    b2LinearStiffness(stiffness, damping, frequency, damping_ratio, spring_->GetBodyA(), spring_->GetBodyB());
    spring_->SetStiffness(stiffness);
    spring_->SetDamping(damping);
}

}  // namespace engine
