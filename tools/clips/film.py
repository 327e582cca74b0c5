"""Draws clips for those who make them: film strips, and a sheet that moves in a browser."""
import functools, json, math, re
import xml.etree.ElementTree as ET

from motion import FPS, place
from record import TIMELINES, record


LINK = "{http://www.w3.org/1999/xlink}href"

def current(keys, t): return [key for key in keys if key.get("time", 0) <= t + 1e-6][-1:]

def values_at(keys, t, fields, unit):
    a = (current(keys, t) or keys)[0]
    b = keys[min(keys.index(a) + 1, len(keys) - 1)]
    u = min(1, max(0, (t - a.get("time", 0)) / (b.get("time", 0) - a.get("time", 0)))) if b is not a else 0
    if "c2" in a: u = 3 * u * (1 - u) ** 2 * a["c2"] + 3 * u * u * (1 - u) * a["c4"] + u ** 3
    return [a.get(field, unit) + (b.get(field, unit) - a.get(field, unit)) * u for field in fields]

HELD = ('<path d="M0-22C-7-30-21-26-21-12C-21 0-12 9-5 7Q0 5 5 7C12 9 21 0 21-12C21-26 7-30 0-22Z" '
        'fill="#FF6F61" stroke="#96283A" stroke-width="3.6"/>'
        '<path d="M0-21Q0-30 6-36" fill="none" stroke="#7C4524" stroke-width="4.5" stroke-linecap="round"/>')

def drawing(file):
    """The root of an SVG file, with the other drawings that it takes in."""
    root = ET.parse(file).getroot()
    for use in [child for child in root if child.get(LINK, "").endswith(".svg")]:
        at, unwanted = list(root).index(use), use.get("data-without", "").split()
        root[at:at + 1] = [child for child in drawing(file.parent / use.get(LINK)) if child.get("id") not in unwanted]
    return root

class Things:
    """What heroes hold: the skins that their table lists under "held"."""
    def __init__(self, book):
        file, self.skins, self.defs = book.folder / "skins.json", {}, ""
        table = json.loads(file.read_text()) if file.exists() else {}
        for name, skin in table.get("held", {}).items():
            for i, thing in enumerate(skin if isinstance(skin, list) else [skin]):
                if "in" in thing: self.add(book, f"{name}_{i}", thing, table["points"])

    def add(self, book, name, thing, points):
        svg = drawing(book.folder / f"{thing['drawing']}.svg")
        x, y, w, h = map(float, svg.get("viewBox").split())
        text = "".join(ET.tostring(g, encoding="unicode") for g in svg if g.get("id") != "shadow")
        text = re.sub(r'(\bid="|url\(#|href="#)', rf"\g<1>{name}-", text)
        scale = thing.get("size", 1) / points
        self.defs += f'<g id="{name}" transform="scale({scale:.3f}) translate({-x - w / 2} {-y - h / 2})">{text}</g>'
        for part in thing["in"]: self.skins.setdefault(part, []).append(name)

    def held(self, clip, rig):
        """{slot: what is seen there}: the clip's 'with', or any skin of a part that is shown only now."""
        seen = {part: next((name for name in skins if rig[part]["hidden"] or name[:-2] == clip.get("with")), None)
                for part, skins in self.skins.items()}
        held = {part: f'<use xlink:href="#{name}"/>' for part, name in seen.items() if name}
        return held | (dict(object_l=HELD, object_r=HELD) if clip["name"].startswith("hold") else {})

class Puppet:
    """A drawing with its clothes, ready to be posed."""
    def __init__(self, book, name, *clothes):
        self.rig, self.style, self.defs, self.parts = book.rig, "", "", {}
        self.joints = {}
        hidden = {part for part, b in book.rig.items() if b["hidden"]}
        for file in (name, "faces", *clothes):
            svg = drawing(book.folder / f"{file}.svg")
            if file == name: self.scale = 141 / float(svg.get("viewBox").split()[3])
            style = "".join(s.text for s in svg.iter("{http://www.w3.org/2000/svg}style"))
            self.style += re.sub(r"\.(?=[a-z])", f".{name}-{file}-", style)
            for g in svg.iter():
                if "data-pivot" not in g.attrib: continue
                part, (x, y) = g.get("id"), map(float, g.get("data-pivot").split(","))
                g.attrib.pop("display", None)
                text = ET.tostring(g, encoding="unicode")
                self.defs += re.sub(r'(class="|\bid="|url\(#|href="#)', rf"\g<1>{name}-{file}-", text)
                dress = "_dress" * (file in clothes and part in self.parts)
                for slot in [part] + [part + "_over"] * (part + "_over" in hidden):
                    self.parts[slot + dress] = f"{name}-{file}-{part}", (x, y)
                    if file == name: self.joints[slot] = x, -y
        if "hat" in self.parts: self.parts.pop("tuft", 0)

    def draw(self, tracks, held={}, shadow=True):
        """The hero as the game's tracks [(record, time)] show it: where several have keys, the last one wins."""
        slots = {slot: part for part, b in self.rig.items() for slot in b["slots"]}
        shown = {slot: None if self.rig[part]["hidden"] else part for slot, part in slots.items()}
        values, order = {}, list(slots)
        for record, t in tracks:
            for part, b in self.rig.items():
                for name, keys in record.get("bones", {}).get(b["bone"], {}).items():
                    channels, fields, unit, _ = TIMELINES[name]
                    values |= {(part, c): v - unit for c, v in zip(channels, values_at(keys, t, fields, unit))}
            for slot, timelines in record.get("slots", {}).items():
                for key in current(timelines["attachment"], t): shown[slot] = key.get("name")
            for key in current(record.get("drawOrder", []), t):
                lifted = {o["slot"]: list(slots).index(o["slot"]) + o["offset"] for o in key.get("offsets", [])}
                order = [slot for slot in slots if slot not in lifted]
                for slot in sorted(lifted, key=lifted.get): order.insert(lifted[slot], slot)
            if any(e["name"] == "drop_object" and e.get("time", 0) <= t for e in record.get("events", [])): held = {}
        world, out = {}, ""
        for slot in order:
            value = lambda part, c: values.get((part, c), 0)
            a, b, c, d, e, f = place(self.rig, slots[slot], value, self.joints, world)
            matrix = f"matrix({a:.3f} {-b:.3f} {-c:.3f} {d:.3f} {e:.1f} {-f:.1f})"
            picture, (x, y) = self.parts.get(slot if shown[slot] == slots[slot] else shown[slot], (None, (0, 0)))
            if picture: out += f'<use xlink:href="#{picture}" transform="{matrix} translate({-x:g} {-y:g})"/>'
            elif slot in held and shown[slot]: out += f'<g transform="{matrix}">{held[slot]}</g>'
        torso = next(part for part in self.rig if part.lower() in ("body", "head"))
        x, up = world[torso][4], 1 - (world[torso][5] - self.rig[torso]["joint"][1]) / 80
        ground = f'<ellipse cx="{x + 4:.1f}" cy="1" rx="{50 * up:.1f}" ry="{7 * up:.1f}" fill="#3B2A55" opacity="{.2 * up:.2f}"/>'
        return f'<g transform="scale({self.scale:.3f})">{ground * shadow}{out}</g>'

PLAYER = """<script>
const clips = %s
const heroes = document.querySelectorAll("svg > g")
requestAnimationFrame(function draw(now) {
  const frame = clip => Math.min(clip.length - 1, Math.floor(now * %d / 1000) %% (clip.length + 15))
  clips.forEach((clip, i) => heroes[i].innerHTML = clip[frame(clip)])
  requestAnimationFrame(draw)
})
</script>"""

class Show:
    """The clips of a book, played by its cast."""
    def __init__(self, book):
        self.book, self.puppets, self.things = book, [Puppet(book, *who) for who in book.cast], Things(book)
        self.record = functools.cache(lambda name: record(book, book.clips[name]))

    def under(self, name):
        """An overlay is seen on top of the last clip before it that is none."""
        own, clips = self.book.own, self.book.clips
        before = [other for other in own[:own.index(name) + 1] if "overlay" not in clips[other]["flags"]]
        return before[-1] if before else name

    def length(self, name): return self.book.clips[self.under(name)]["length"]

    def frame(self, name, f):
        flags = self.book.clips[name]["flags"]
        tracks = [(self.record(self.under(name)), f / FPS)]
        if "overlay" in flags: tracks.append((self.record(name), f % FPS / FPS))
        if "seated" in flags: tracks.append((self.record("SITTING"), 0))
        puppet = self.puppets[self.book.own.index(name) % len(self.puppets)]
        return puppet.draw(tracks, self.things.held(self.book.clips[name], self.book.rig), "aloft" not in flags)

    def page(self, width, height, body):
        style, defs = ("".join(getattr(puppet, field) for puppet in self.puppets) for field in ("style", "defs"))
        return (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" '
                f'width="{width}" height="{height}"><style>{style} text{{font:600 11px Quicksand;fill:#7C4524}}</style>'
                f'<defs>{defs}{self.things.defs}</defs><rect width="100%" height="100%" fill="#F3D9B1"/>{body}</svg>')

    def strips(self, names, W=100, H=152, count=10):
        columns, body = 1 + (len(names) > 6), ""
        for i, name in enumerate(names):
            clip, end, x, y = self.book.clips[name], self.length(name), i % columns * count * W, i // columns * H
            body += f'<rect x="{x + 2}" y="{y + 2}" width="{count * W - 4}" height="{H - 4}" rx="8" fill="#FFF8EC"/>'
            shown = {0, end} | {int(frame.split("-")[0]) for frame in clip["beats"]}
            while len(shown) < count:  # the beats, and more where they lie far apart
                a, b = max(zip(sorted(shown), sorted(shown)[1:]), key=lambda gap: gap[1] - gap[0])
                if b - a < 2: break
                shown.add((a + b) // 2)
            for n, f in enumerate(sorted(shown)[:count - 1] + [end]):
                body += (f'<g transform="translate({x + (n + .5) * W} {y + H - 14})">{self.frame(name, f)}</g>'
                         f'<text x="{x + n * W + 8}" y="{y + H - 6}">{f}</text>')
            body += f'<text x="{x + 8}" y="{y + 14}">{name} ({clip["length"]}) {clip["note"]}</text>'
        return self.page(columns * count * W, -(-len(names) // columns) * H, body)

    def sheet(self, names, W=200, H=260):
        body = "".join(f'<g transform="translate({(i % 6 + .5) * W} {(i // 6 + 1) * H - 26}) scale(1.5)"></g>'
                       f'<text x="{i % 6 * W + 8}" y="{(i // 6 + 1) * H - 4}">{name}</text>' for i, name in enumerate(names))
        frames = [[self.frame(name, f) for f in range(self.length(name) + 1)] for name in names]
        return self.page(6 * W, -(-len(names) // 6) * H, body) + PLAYER % (json.dumps(frames), FPS)
