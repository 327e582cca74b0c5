// What the decoration itself shuts, hides and exchanges isn't the player's doing: while one of these lives, a room
// takes no note of it. What goes on between two such changes counts, such as a copy that comes out of its machine.
#pragma once

class unnoted {
public:
    unnoted() { ++changes; }
    ~unnoted() { --changes; }
    unnoted(const unnoted&) = delete;
    unnoted& operator=(const unnoted&) = delete;

    static bool now() { return changes > 0; }

private:
    inline static int changes = 0;  // one within the other
};
