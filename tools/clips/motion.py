"""From beats and lanes to a value for every frame, thirty a second; ears, tail and hat follow by themselves."""
import math, re

from book import other_side

FPS = 30
EASES = dict(throw=lambda u: 1 - (1 - u) ** 2.2, fall=lambda u: u * u, even=lambda u: u,
             spring=lambda u: (1 - math.exp(-5 * u) * (math.cos(7 * u) + 5 / 7 * math.sin(7 * u))) / .9918)


def curve(keys, loop=False):
    """Samples of [(frame, value, ease)]: the line flows through its keys and comes to rest only where it turns."""
    last, out = len(keys) - 1, []
    slope = lambda i: (keys[i + 1][1] - keys[i][1]) / (keys[i + 1][0] - keys[i][0])
    def speed(i):
        before, after = (i - 1, i) if 0 < i < last else (last - 1, 0)
        if before == after or i in (0, last) and not loop or keys[before + 1][2] or keys[after + 1][2]: return 0
        a, b = slope(before), slope(after)
        return 2 * a * b / (a + b) if a * b > 0 else 0
    for i in range(last):
        (f, a, _), (g, b, ease) = keys[i], keys[i + 1]
        for u in ((k - f) / (g - f) for k in range(f, g)):
            if ease: out.append(a + (b - a) * EASES[ease](u))
            else: out.append(a + (b - a) * u * u * (3 - 2 * u) + (g - f) * u * (1 - u) * (speed(i) * (1 - u) - speed(i + 1) * u))
    return out + [keys[last][1]]

def split(book, frame, text):
    """'8-14' and 'throw dip' become 8, 14, 'throw', 'dip'."""
    first, *until = map(int, frame.split("-"))
    word, _, rest = text.strip().partition(" ")
    return first, until[0] if until else None, *((word, rest) if word in EASES else ("even" * book.exact, text))

def expand(book, clip):
    """{(part, channel): [its value in each frame]}, {part: [(frame, state)]}, [(frame, event)]"""
    N, loop, samples, states, events = clip["length"], "loop" in clip["flags"], {}, {}, []
    usual = dict.fromkeys(book.rig, "rest") | book.pose("rest", clip)[1]
    def add(key, values): samples[key] = [a + b for a, b in zip(samples.get(key, [0] * (N + 1)), values)]

    beats = [(0, "", *book.pose(clip["start"], clip))]
    for frame, text in sorted(clip["beats"].items(), key=lambda beat: int(beat[0].split("-")[0])):
        first, until, ease, text = split(book, frame, text)
        numbers, words = book.pose(text, clip)
        if not beats[-1][0] < first <= (until or first) < N: book.problem(clip, f"beat {frame} overlaps or lies outside")
        beats.append((first, ease, numbers, words))
        if until: beats.append((until, "", {key: n * (1 if book.exact else 1.05) for key, n in numbers.items()}, words))
    beats.append((N, "even" * book.exact, *book.pose(clip["end"], clip)))
    for key in sorted({key for beat in beats for key in beat[2]}):
        keys = []
        for f, ease, numbers, _ in beats:
            if 0 < f < N: f = min(max(f + book.rig[key[0]]["late"], 1), N - 1)
            if not keys or f > keys[-1][0]: keys.append((f, numbers.get(key, 0), ease))
        add(key, curve(keys, loop))
    swift = dict(throw=.25, spring=.25)  # a face changes where the move is fastest
    for part in sorted({part for beat in beats for part in beat[3]}):
        states[part] = [(a[0] + math.ceil((b[0] - a[0]) * swift.get(b[1], .5)), b[3].get(part, usual[part]))
                        for a, b in zip(beats[:1] + beats, beats)]

    for name, text in clip["lanes"].items():
        items = [(item.split(None, 1) + [""])[:2] for item in text.split(",")]
        if name == "event": events = sorted((f, event) for f, _, event in moments(items))
        elif not items[0][1]:  # a pose of states alone, for three frames
            for part, state in book.pose(name, clip)[1].items():
                states[part] = [(0, usual[part])]
                for f, _ in items: states[part] += [(int(f), state), (int(f) + 3, usual[part])]
        elif re.match("_|[a-z]{2}", items[0][1]) and items[0][1].split()[0] not in EASES:
            part = other_side(name) if "mirrored" in clip["flags"] else name
            states[part] = [(0, usual[part])] * (items[0][0] != "0")
            states[part] += [(f, usual[part] if turn % 2 else state) for f, turn, state in moments(items)]
        else:
            for key, keys in lane(book, clip, name, items): add(key, curve(keys))
    if "overlay" in clip["flags"]: return samples, states, events

    for f, pose in (0, clip["start"]), (N, clip["end"]):  # clips meet without a jump
        numbers, words = book.pose(pose, clip)
        stray = [part for (part, c), line in samples.items() if abs(line[f] - numbers.get((part, c), 0)) > .01 and not loop]
        for part, line in states.items():
            if [state for g, state in line if g <= f][-1] not in (words.get(part, usual[part]), "off"): stray.append(part)
        for part in stray: book.problem(clip, f"{part} is not in the pose '{pose}' at frame {f}")
    breaths = max(1, round(N / 45))
    for key, n in book.pose("breath", clip)[0].items():
        add(key, [n * (1 - math.cos(2 * math.pi * breaths * f / N)) / 2 for f in range(N + 1)])
    for part, turn in trails(book, clip, samples, loop): add((part, "r"), turn)
    return samples, states, events

def moments(items):
    """'4 hop' and '8-20 hop every 6' as (frame, how many before it, 'hop')."""
    for frame, text in items:
        first, *until = map(int, frame.split("-"))
        what, _, every = text.partition(" every ")
        frames = range(first, until[0] + 1, int(every)) if every else [first]
        for turn, f in enumerate(frames): yield f, turn, what.strip()

def lane(book, clip, name, items):
    """The time line of one part or pose, from rest to rest: 'FRAME VALUE', 'FROM-TO VALUE', 'FROM-TO VALUE every N [M]'."""
    N, keys = clip["length"], []
    for frame, text in items:
        first, until, ease, text = split(book, frame, text)
        text, _, every = text.partition("every")
        value, steps = book.pose(f"{name} {text}", clip)[0], [int(n) for n in every.split()]
        if not keys: keys = [(f, "", {}) for f in sorted({0, max(0, first - 5)}) if f < first]
        keys.append((first, ease, value))
        while steps and keys[-1][0] + steps[0] <= until:
            keys.append((keys[-1][0] + steps[0], ease, {} if keys[-1][2] else value))
            steps.append(steps.pop(0))
        if until and not steps: keys.append((until, "", value))
    keys += [(f, "", {}) for f in sorted({min(N, keys[-1][0] + 6), N}) if f > keys[-1][0]]
    for key in sorted({key for _, _, value in keys for key in value}):
        yield key, [(f, value.get(key, 0), ease) for f, ease, value in keys]



# ---- space: the skeleton, and what trails behind ---------------------------------------------------------------------

def times(m, n):
    a, b, c, d, e, f = m; g, h, i, j, k, l = n
    return a * g + c * h, b * g + d * h, a * i + c * j, b * i + d * j, a * k + c * l + e, b * k + d * l + f

def turned(degrees=0):
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return c, s, -s, c, 0, 0

def place(rig, part, value, joints, done):
    """World matrix of a part, y up. Squash stays with its part, except that the head's reaches what sits on it."""
    if part in done: return done[part]
    on, joint = rig[part]["on"], lambda part: joints.get(part) or rig[part]["joint"]
    m = place(rig, on, value, joints, done) if on else turned()
    (px, py, *axes), (jx, jy, *own) = joint(on) if on else (0, 0), joint(part)
    r, x, y, w, h, j, k = (value(part, c) for c in "rxywhjk")
    x, y = times(turned(*axes), (1, 0, 0, 1, x, y))[4:]
    x, y = times(m, (1, 0, 0, 1, jx - px + x, jy - py + y))[4:]
    if not rig[part]["soft"]: m = turned(math.degrees(math.atan2(m[1], m[0])))
    (a, b, *_), (_, _, c, d, *_) = turned(r + j), turned(r + k)
    shape = times(times(turned(*own), (a * (1 + w), b * (1 + w), c * (1 + h), d * (1 + h), 0, 0)), turned(*(-a for a in own)))
    done[part] = times((*m[:4], x, y), shape)
    return done[part]

def trails(book, clip, samples, loop):
    """Ears, tail and hat are weights on springs: they drag, overshoot and settle by themselves."""
    N, world = clip["length"], []
    for f in range(N + 1):
        world.append({})
        for part in book.rig: place(book.rig, part, lambda p, c: samples[p, c][f] if (p, c) in samples else 0, {}, world[f])
    for f in range(N):
        far, part = max((math.dist(world[f][part][4:], world[f + 1][part][4:]), part) for part in book.rig)
        if far > 70: book.problem(clip, f"{part} flies {far:.0f} units in frame {f + 1}")
    for part, b in book.rig.items():
        if not b["trail"]: continue
        reach, swings, bounce, most = b["trail"]
        w, turn = 2 * math.pi * swings / FPS, [0] * (N + 1)
        goal = [times(world[f][part], (1, 0, 0, 1, *reach))[4:] for f in range(N + 1)]
        (x, y), vx, vy = goal[0], 0, 0
        for f in list(range(N)) * (4 if loop else 1):
            for step in range(8):
                gx, gy = (a + (b - a) * (step + .5) / 8 for a, b in zip(goal[f], goal[f + 1]))
                vx += (w * w * (gx - x) - 2 * w * (1 - bounce) * vx) / 8; x += vx / 8
                vy += (w * w * (gy - y) - 2 * w * (1 - bounce) * vy) / 8; y += vy / 8
            jx, jy = world[f + 1][part][4:]
            angle = math.atan2(y - jy, x - jx) - math.atan2(goal[f + 1][1] - jy, goal[f + 1][0] - jx)
            turn[f + 1] = most * math.tanh(math.degrees(math.remainder(angle, 2 * math.pi)) / most)
        if loop: turn[0] = turn[N]
        elif abs(turn[N]) > 6: book.problem(clip, f"{part} still swings at the end: come to rest earlier")
        yield part, [a if loop else a * min(1, (N - f) / 7) for f, a in enumerate(turn)]
