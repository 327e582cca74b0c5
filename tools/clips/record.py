"""Writes a clip in the published 3.8 layout of skeletal animations, with as few keys as the eye can't tell apart."""
import re

from motion import FPS, expand

# A timeline's channels in the book, its fields in the record, the value at rest, the error that nobody sees
TIMELINES = dict(rotate=("r", ["angle"], 0, .25), translate=("xy", "xy", 0, .15), scale=("wh", "xy", 1, .002),
                 shear=("jk", "xy", 0, .25))


def fewest_keys(lines, tolerance, exact):
    """[(frame, curve)] that draw the samples of one or two channels. A curve is None for a straight line, else the heights
    of its two control points; these stand at a third and two thirds, so that the cubic's parameter is the time itself."""
    keys, i, N = [], 0, len(lines[0]) - 1
    while i < N:
        best = i + 1, None
        for j in range(i + 2, N + 1):
            rows = [(3 * d * u * (1 - u) ** 2, 3 * d * u * u * (1 - u), line[k] - line[i] - d * u ** 3)
                    for line in lines for d in [line[j] - line[i]] for k in range(i + 1, j) for u in [(k - i) / (j - i)]]
            fits = lambda c: max(abs(p * c[0] + q * c[1] - y) for p, q, y in rows) <= tolerance
            if fits((1 / 3, 2 / 3)): best = j, None; continue
            pp, pq, qq, py, qy = (sum(row[a] * row[b] for row in rows) for a, b in ((0, 0), (0, 1), (1, 1), (0, 2), (1, 2)))
            det = pp * qq - pq * pq
            c = ((py * qq - qy * pq) / det, (qy * pp - py * pq) / det) if det > 1e-6 and not exact else (-1, -1)
            if 0 <= min(c) and max(c) <= 1 and fits(c): best = j, c
            elif j > best[0] + 6: break
        keys.append((i, best[1])); i = best[0]
    return keys + [(N, None)]

def record(book, clip):
    """The clip's animation record."""
    samples, states, events = expand(book, clip)
    time = lambda f: {"time": round(f / FPS, 4)} if f else {}
    bones, slots = {}, {}
    for part, b in book.rig.items():
        for name, (channels, fields, unit, tolerance) in TIMELINES.items():
            if not any((part, c) in samples for c in channels) and (not book.exact or name == "shear"): continue
            lines = [[v + unit for v in samples.get((part, c), [0] * (clip["length"] + 1))] for c in channels]
            keys = bones.setdefault(b["bone"], {})[name] = []
            for f, bend in fewest_keys(lines, .001 if book.exact else tolerance, book.exact):
                values = {field: round(line[f], 2 + unit) for field, line in zip(fields, lines)}
                key = time(f) | {field: v for field, v in values.items() if v != unit}
                if keys and "curve" not in keys[-1] and values == last: keys[-1]["curve"] = "stepped"
                if bend: key |= dict(curve=.333, c2=round(bend[0], 3), c3=.667, c4=round(bend[1], 3))
                keys.append(key); last = values
    over = {part: line for part, line in states.items() if "over" in (state for _, state in line)}
    for part in [part for part in states if part not in over]:
        shown = book.rig[part]["shown"]
        names = {"rest": None if book.rig[part]["hidden"] else shown, "on": shown, "off": None}
        line = [(f, s) for i, (f, s) in enumerate(states[part]) if not i or s != states[part][i - 1][1]]
        keys = [time(f) | ({"name": name} if (name := names.get(s, f"{part}_{s.lstrip('_')}")) else {}) for f, s in line]
        slots |= {slot: {"attachment": keys} for slot in book.rig[part]["slots"]}
    out = dict(slots=slots, bones=bones, drawOrder=draw_order(book.rig, over, time),
               events=[time(f) | dict(zip(("name", "string"), heard(event).split())) for f, event in events])
    return {key: value for key, value in out.items() if value}

def heard(event):
    """A noise doesn't cut off the hero's voice; the game knows that by its text."""
    return event if re.match("animal_|drop_|.* ", event) else event + " free_channel"

def draw_order(rig, over, time):
    """'over' lifts a part, its clothes and what it holds in front of everything."""
    slots, keys, before = [slot for b in rig.values() for slot in b["slots"]], [], None
    for f in sorted({f for line in over.values() for f, _ in line}):
        front = {part for part, line in over.items() if [state for g, state in line if g <= f][-1] == "over"}
        lifted = [slot for part, b in rig.items() if part in front or b["on"] in front for slot in b["slots"]]
        order = [slot for slot in slots if slot not in lifted] + lifted
        offsets = [{"slot": slot, "offset": order.index(slot) - slots.index(slot)} for slot in lifted]
        if offsets != before: keys.append(time(f) | ({"offsets": offsets} if offsets else {}))
        before = offsets
    return keys
