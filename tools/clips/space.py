"""Where the skeleton's parts are. A matrix (a, b, c, d, x, y) turns a point (p, q) into (a p + c q + x, b p + d q + y)."""

import math


def times(outer, inner):
    a, b, c, d, x, y = outer
    inner_a, inner_b, inner_c, inner_d, inner_x, inner_y = inner
    return (
        a * inner_a + c * inner_b,
        b * inner_a + d * inner_b,
        a * inner_c + c * inner_d,
        b * inner_c + d * inner_d,
        a * inner_x + c * inner_y + x,
        b * inner_x + d * inner_y + y,
    )


def turned(degrees=0):
    cosine, sine = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return cosine, sine, -sine, cosine, 0, 0


def place(rig, part, value, joints, done):
    """World matrix of a part, y up. Squash stays with its part, except that the head's reaches what sits on it."""
    if part in done:
        return done[part]

    def joint(name):
        return joints.get(name) or rig[name]["joint"]

    holder = rig[part]["on"]
    around = place(rig, holder, value, joints, done) if holder else turned()
    holder_x, holder_y, *holder_axes = joint(holder) if holder else (0, 0)
    joint_x, joint_y, *axes = joint(part)
    angle, x, y, width, height, shear_x, shear_y = (value(part, channel) for channel in "rxywhjk")
    x, y = times(turned(*holder_axes), (1, 0, 0, 1, x, y))[4:]
    x, y = times(around, (1, 0, 0, 1, joint_x - holder_x + x, joint_y - holder_y + y))[4:]
    if not rig[part]["soft"]:
        around = turned(math.degrees(math.atan2(around[1], around[0])))
    (a, b, *_), (_, _, c, d, *_) = turned(angle + shear_x), turned(angle + shear_y)
    shape = a * (1 + width), b * (1 + width), c * (1 + height), d * (1 + height), 0, 0
    shape = times(times(turned(*axes), shape), turned(*(-axis for axis in axes)))
    done[part] = times((*around[:4], x, y), shape)
    return done[part]
