"""The figures that act in film strips: the project's drawings, posed as the game poses them."""

import json
import re
import xml.etree.ElementTree as ElementTree

from record import TIMELINES
from space import place

LINK = "{http://www.w3.org/1999/xlink}href"
HELD = (
    '<path d="M0-22C-7-30-21-26-21-12C-21 0-12 9-5 7Q0 5 5 7C12 9 21 0 21-12C21-26 7-30 0-22Z" '
    'fill="#FF6F61" stroke="#96283A" stroke-width="3.6"/>'
    '<path d="M0-21Q0-30 6-36" fill="none" stroke="#7C4524" stroke-width="4.5" stroke-linecap="round"/>'
)


def current(keys, time):
    """The last one so far, in a list; none yet: an empty one."""
    return [key for key in keys if key.get("time", 0) <= time + 1e-4][-1:]


def values_at(keys, time, fields, unit):
    """Between two keys an angle goes the shorter way round, as in the game."""
    key = (current(keys, time) or keys)[0]
    following = keys[min(keys.index(key) + 1, len(keys) - 1)]
    length = following.get("time", 0) - key.get("time", 0)
    part = min(1, max(0, (time - key.get("time", 0)) / length)) if length else 0
    if "c2" in key:
        part = 3 * part * (1 - part) ** 2 * key["c2"] + 3 * part * part * (1 - part) * key["c4"] + part**3
    values = []
    for field in fields:
        start = key.get(field, unit)
        change = following.get(field, unit) - start
        if field == "angle":
            change = (change + 180) % 360 - 180
        values.append(start + change * part)
    return values


def drawing(file):
    """The root of an SVG file, with the other drawings that it takes in."""
    root = ElementTree.parse(file).getroot()
    for around in list(root.iter()):
        for use in [child for child in around if child.get(LINK, "").endswith(".svg")]:
            unwanted = tuple(part + "_" for part in use.get("data-without", "").split())
            taken = drawing(file.parent / use.get(LINK))
            at = list(around).index(use)
            around[at : at + 1] = [child for child in taken if not f"{child.get('id')}_".startswith(unwanted)]
    return root


def renamed(element, attributes, prefix):
    """As text, with names that no other drawing on the page has."""
    text = element if isinstance(element, str) else ElementTree.tostring(element, encoding="unicode")
    return re.sub(rf'({attributes}\bid="|url\(#|href="#)', rf"\g<1>{prefix}-", text)


class Things:
    """What heroes hold: the skins that their table lists under "held"."""

    def __init__(self, book):
        self.skins, self.defs = {}, ""
        file = book.folder / "skins.json"
        table = json.loads(file.read_text()) if file.exists() else {}
        for name, skin in table.get("held", {}).items():
            for number, thing in enumerate(skin if isinstance(skin, list) else [skin]):
                if "in" in thing:
                    self.add(book, f"{name}_{number}", thing, table["points"])

    def add(self, book, name, thing, points):
        svg = drawing(book.folder / f"{thing['drawing']}.svg")
        left, top, width, height = map(float, svg.get("viewBox").split())
        unseen = {"shadow", *thing.get("without", [])}
        seen = [ElementTree.tostring(part, encoding="unicode") for part in svg if part.get("id") not in unseen]
        scale, (right, up) = thing.get("size", 1) / points, thing.get("at", (0, 0))
        middle = f"translate({-left - width / 2} {-top - height / 2})"
        transform = f"translate({right} {-up}) scale({scale:.3f}) {middle}"
        self.defs += f'<g id="{name}" transform="{transform}">{renamed("".join(seen), "", name)}</g>'
        for part in thing["in"]:
            self.skins.setdefault(part, []).append(name)

    def held(self, clip, rig):
        """{slot: what is seen there}: the clip's 'with', or any skin of a part that is shown only now."""
        held = {}
        for part, skins in self.skins.items():
            wanted = [name for name in skins if name[:-2] == clip.get("with")]
            if wanted or rig[part]["hidden"]:
                held[part] = f'<use xlink:href="#{(wanted or skins)[0]}"/>'
        return held | (dict(object_l=HELD, object_r=HELD) if clip["name"].startswith("hold") else {})


class Puppet:
    """A drawing with its clothes, ready to be posed."""

    def __init__(self, book, name, *clothes):
        self.rig, self.style, self.defs, self.parts, self.joints = book.rig, "", "", {}, {}
        for file in (name, "faces", *clothes):
            svg = drawing(book.folder / f"{file}.svg")
            if file == name:
                self.scale = 141 / float(svg.get("viewBox").split()[3])
            style = "".join(element.text for element in svg.iter("{http://www.w3.org/2000/svg}style"))
            self.style += re.sub(r"\.(?=[a-z])", f".{name}-{file}-", style)
            for element in svg.iter():
                if "data-pivot" in element.attrib:
                    self.add_part(element, f"{name}-{file}", file == name, file in clothes)
        for part, rigged in book.rig.items():  # a butterfly with the joint of the nose sits on each one's own
            holder = rigged["on"]
            if part in self.parts and holder in self.joints and rigged["joint"] == book.rig[holder]["joint"]:
                self.joints.setdefault(part, self.joints[holder])
        if "hat" in self.parts:
            self.parts.pop("tuft", 0)

    def add_part(self, element, prefix, is_body, is_garment):
        part, (x, y) = element.get("id"), map(float, element.get("data-pivot").split(","))
        element.attrib.pop("display", None)
        self.defs += renamed(element, 'class="|', prefix)
        dress = "_dress" * (is_garment and part in self.parts)
        over = part + "_over"
        for slot in [part] + [over] * (over in self.rig and self.rig[over]["hidden"]):
            self.parts[slot + dress] = f"{prefix}-{part}", (x, y)
            if is_body:
                self.joints[slot] = x, -y

    def draw(self, tracks, held={}, shadow=True):
        """The hero as the game's tracks [(record, time)] show it: where several have keys, the last one wins."""
        slots = {slot: part for part, rigged in self.rig.items() for slot in rigged["slots"]}
        shown = {slot: None if self.rig[part]["hidden"] else part for slot, part in slots.items()}
        values, order, alpha = {}, list(slots), {}
        for record, time in tracks:
            values |= self.moved(record, time)
            for slot, timelines in record.get("slots", {}).items():
                for key in current(timelines.get("attachment", []), time):
                    shown[slot] = key.get("name")
                if "color" in timelines:
                    alpha[slot] = alpha_at(timelines["color"], time)
            for key in current(record.get("drawOrder", []), time):
                order = reordered(list(slots), key.get("offsets", []))
            if any(
                event["name"] == "drop_object" for event in record.get("events", []) if event.get("time", 0) <= time
            ):
                held = {}
        places, out = {}, ""
        for slot in order:
            matrix = self.matrix(slots[slot], values, places)
            state = slot if shown[slot] == slots[slot] else f"{shown[slot]}{'_dress' * slot.endswith('_dress')}"
            picture, (x, y) = self.parts.get(state, (None, (0, 0)))
            seen = alpha.get(slot, 1)
            if seen and picture:
                transform = f"{matrix} translate({-x:g} {-y:g})"
                out += f'<use xlink:href="#{picture}" transform="{transform}" opacity="{seen:.2f}"/>'
            elif seen and slot in held and shown[slot]:
                out += f'<g transform="{matrix}">{held[slot]}</g>'
        return f'<g transform="scale({self.scale:.3f})">{self.shadow(places) * shadow}{out}</g>'

    def moved(self, record, time):
        """{(part, channel): difference from rest}"""
        values = {}
        for part, rigged in self.rig.items():
            for name, keys in record.get("bones", {}).get(rigged["bone"], {}).items():
                channels, fields, unit, _ = TIMELINES[name]
                for channel, value in zip(channels, values_at(keys, time, fields, unit)):
                    values[part, channel] = value - unit
        return values

    def matrix(self, part, values, places):
        a, b, c, d, x, y = place(self.rig, part, lambda *key: values.get(key, 0), self.joints, places)
        return f"matrix({a:.3f} {-b:.3f} {-c:.3f} {d:.3f} {x:.1f} {-y:.1f})"

    def shadow(self, places):
        torso = next(part for part in self.rig if part.lower() in ("body", "head"))
        x, near = places[torso][4] + 4, 1 - (places[torso][5] - self.rig[torso]["joint"][1]) / 80
        size = f'rx="{50 * near:.1f}" ry="{7 * near:.1f}"'
        return f'<ellipse cx="{x:.1f}" cy="1" {size} fill="#3B2A55" opacity="{.2 * near:.2f}"/>'


def alpha_at(colours, time):
    keys = [dict(time=key.get("time", 0), alpha=int(key["color"][6:], 16) / 255) for key in colours]
    return values_at(keys, time, ["alpha"], 1)[0]


def reordered(slots, offsets):
    lifted = {moved["slot"]: slots.index(moved["slot"]) + moved["offset"] for moved in offsets}
    order = [slot for slot in slots if slot not in lifted]
    for slot in sorted(lifted, key=lifted.get):
        order.insert(lifted[slot], slot)
    return order
