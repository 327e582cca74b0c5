"""Reads a table of effects and synthesises its sounds. audio/README.md explains the language."""
import re
from dataclasses import dataclass

import numpy as np

from sound import (RATE, Options, as_loud_as, chance, gain, hertz, high_pass, lay_round, low_pass, put_in_room,
                   read_lines, shape_spectrum, slow_noise, stereo, trim)

# What rings when a thing is struck: for each of its tones the pitch, the strength and how long it lasts, against the
# main one. Taken from what such things really do: a wood block has pairs of tones, a marimba bar is tuned to 1:4.
MATERIALS = {
    "wood": ((1, 1, 1), (0.9, 0.7, 1), (2.19, 0.5, 0.7), (1.98, 0.3, 0.7), (4.83, 0.22, 0.4), (5.57, 0.22, 0.4)),
    "marimba": ((1, 1, 1), (3.97, 0.16, 0.3), (9.4, 0.03, 0.1)),
    "box": ((1, 1, 1), (1.47, 0.8, 0.85), (2.09, 0.7, 0.6), (2.56, 0.5, 0.5), (3.31, 0.4, 0.4), (4.62, 0.3, 0.3),
            (6.1, 0.2, 0.2)),
    "skin": ((1, 1, 1), (1.59, 0.6, 0.7), (2.14, 0.4, 0.5), (2.65, 0.25, 0.4), (3.5, 0.15, 0.3)),
    "chime": ((1, 1, 1), (1.003, 0.5, 0.9), (2.76, 0.15, 0.4), (5.4, 0.06, 0.2)),
    "glass": ((1, 1, 1), (1.006, 0.6, 0.9), (2.32, 0.55, 0.6), (4.25, 0.3, 0.4), (6.63, 0.15, 0.25)),
    "bell": ((1, 1, 1), (1.004, 0.6, 0.95), (2.45, 0.5, 0.55), (2.95, 0.4, 0.5), (4.4, 0.2, 0.3), (5.0, 0.14, 0.25)),
    "coin": ((1, 1, 1), (1.005, 0.6, 0.9), (1.73, 0.5, 0.7), (2.33, 0.4, 0.5), (3.91, 0.2, 0.3)),
}


LAYER = "at times every loose over fade db pan low high vary bend wobble soft knock rich by wide grain"


class Layer:
    def __init__(self, source, pitch, shape, *words):
        if source not in ("tone", "fm", "air", *MATERIALS):
            raise ValueError("no such source: " + source)
        self.source = source
        self.pitches = [[hertz(point) for point in one.split(">")] for one in pitch.split(",")]
        self.rise, self.hold, self.fall = (float(ms) * RATE / 1000 for ms in shape.split("/"))
        self.options = Options(words, LAYER)
        self.number = self.options.number
        self.text = " ".join((source, pitch, shape, *words))

    def __repr__(self):
        return self.text


@dataclass
class Effect:
    folder: str
    level: float
    room: float
    loop: float                         # ms, or 0 for a sound that ends
    beats: bool                         # what rings on at the loop's end is heard at its start
    event: str                          # the name that siblings share
    layers: list


def siblings(word):
    """The name they share, and each one's own: pop*3 are pop_1 to pop_3, drop_01*12 are drop_01 to drop_12."""
    name, _, count = word.partition("*")
    if not count:
        return name, [name]
    stem, first = re.fullmatch(r"(.*?)_?(\d*)", name).groups()
    return stem, [f"{stem}_{int(first or 1) + i:0{len(first) or 1}}" for i in range(int(count))]


def read_table(path):
    """{name: effect}"""
    effects, folder = {}, "general"

    def take(words, indented):
        nonlocal folder
        if indented:
            effects[next(reversed(effects))].layers.append(Layer(*words))
        elif words[0] == "folder":
            folder = words[1]
        else:
            event, names = siblings(words[0])
            beats = words[-1] == "beats"
            effect = Effect(folder, *map(float, (words[1:len(words) - beats] + ["0"])[:3]), beats, event, [])
            effects.update(dict.fromkeys(names, effect))

    read_lines(path, take)
    return effects


def envelope(layer, lasts=1):
    """Rise, hold and fall; after the fall only a thousandth is left. Some tones last shorter than others."""
    t = np.arange(int(layer.rise + layer.hold + layer.fall * 1.15) + 1)
    up = np.sin(np.clip(t / max(layer.rise, 1), 0, 1) * np.pi / 2) ** 2
    down = np.exp(-6.9 * np.maximum(t - layer.rise - layer.hold, 0) / max(1, layer.fall * lasts))
    return up * down * np.clip((len(t) - t) / 200, 0, 1)


def air(layer, f, n, dice):
    """Noise around a pitch that may move, wide octaves to each side."""
    wide = layer.number("wide", 1)
    out = np.zeros(n)
    steps = np.linspace(-wide, wide, 5)
    for step in steps:
        centre = f * 2 ** step
        speed = max(60.0, centre.mean() * wide / 2.2)
        spectrum = np.fft.fft(dice.standard_normal(n) + 1j * dice.standard_normal(n))
        spectrum *= np.exp(-(np.fft.fftfreq(n, 1 / RATE) / speed) ** 2)
        band = np.fft.ifft(spectrum)
        band /= np.sqrt(np.mean(np.abs(band) ** 2)) + 1e-12
        angle = 2 * np.pi * np.cumsum(centre) / RATE
        out += (band * np.exp(1j * angle)).real * np.exp(-(step / max(wide, 0.01)) ** 2)
    return out / 2


def struck(layer, f, n, dice):
    """Every tone of the material dies by itself; a soft hammer wakes fewer of the high ones."""
    contact = layer.number("soft", 0.6) / 1000
    t = np.arange(n) / RATE
    out = np.zeros(n)
    for ratio, strength, lasts in MATERIALS[layer.source]:
        tone = ratio * dice.normal(1, 0.002)
        if f.max() * tone < 12000:
            strength *= dice.uniform(0.8, 1.2) / (1 + (f[0] * tone * contact) ** 2)
            out += strength * np.sin(2 * np.pi * np.cumsum(f * tone) / RATE) * envelope(layer, lasts)
    soften = np.hanning(int(contact * RATE) + 3)[1:-1]          # the knock itself: a breath of noise
    knock = dice.standard_normal(n) * np.exp(-t / (contact * 3))
    knock = np.convolve(knock, soften / np.sqrt(np.sum(soften ** 2)), "same")
    out += knock * layer.number("knock", 12) / 100
    return out * np.sin(np.clip(t / contact, 0, 1) * np.pi / 2) ** 2


def strike(layer, points, dice):
    """One sound of a layer, its pitch moving from point to point by equal steps to the ear."""
    shape = envelope(layer)
    n = len(shape)
    t = np.arange(n) / RATE
    bend = np.linspace(0, layer.number("bend", n * 1000 / RATE) / 1000, len(points))
    f = np.exp(np.interp(t, bend, np.log(points))) * 2 ** (dice.uniform(-1, 1) * layer.number("vary") / 12)
    if "wobble" in layer.options:
        speed, depth = map(float, layer.options["wobble"].split(":"))
        f = f * 2 ** (depth / 12 * np.sin(2 * np.pi * speed * t))
    angle = 2 * np.pi * np.cumsum(f) / RATE
    if layer.source in MATERIALS:
        x = struck(layer, f, n, dice)
    elif layer.source == "air":
        x = air(layer, f, n, dice) * shape
    elif layer.source == "fm":
        ratio, depth = map(float, layer.options.get("by", "2:1").split(":"))
        x = np.sin(angle + depth * shape * np.sin(ratio * angle)) * shape
    else:
        rich = layer.number("rich")
        x = sum(rich ** (k - 1) * np.sin(k * angle) * (f * k < 9000) for k in range(1, 9 if rich else 2)) * shape
    if "grain" in layer.options:
        speed, depth = map(float, layer.options["grain"].split(":"))
        x = x * np.exp(depth * slow_noise(dice, n, speed) - depth ** 2 / 2)
    return x


def play_layer(layer, dice):
    """times: how often; every: ms from one to the next; over: ms in which they fall at random."""
    times, pitches = int(layer.number("times", 1)), layer.pitches
    every, over = layer.options.get("every"), layer.number("over")
    if every:
        first, last = (float(v) for v in (every + ">" + every).split(">")[:2])
        gaps = np.linspace(first, last, times) * dice.normal(1, layer.number("loose", 3) / 100, times)
        moments = np.concatenate([[0], np.cumsum(gaps[:-1])])
    else:
        moments = np.sort(dice.uniform(0, 1, times)) * over
    moments = (moments + layer.number("at") + 3) * RATE / 1000
    fade = gain(layer.number("fade"))
    sounds = []
    for i, moment in enumerate(moments):
        points = pitches[i % len(pitches) if every or times == 1 else dice.integers(len(pitches))]
        level = gain(layer.number("db")) * fade ** i * (dice.uniform(0.35, 1) if over else 1)
        lean = layer.number("pan") / 100 + (dice.uniform(-0.5, 0.5) if over and len(moments) > 3 else 0)
        sounds.append((int(moment), stereo(strike(layer, points, dice) * level, np.clip(lean, -1, 1))))
    out = np.zeros((max(at + len(x) for at, x in sounds), 2))
    for at, x in sounds:
        out[at:at + len(x)] += x
    for option, kind in (("low", high_pass), ("high", low_pass)):
        if option in layer.options:
            first, *last = (shape_spectrum(out, kind(float(v))) for v in layer.options[option].split(">"))
            out = first + (last[0] - first) * np.linspace(0, 1, len(out))[:, None] if last else first
    return out


def endless(x, n):
    """A stretch of n samples whose end fades into what came before its start."""
    fade = min(RATE // 4, len(x) - n)
    out = x[fade:fade + n].copy()
    turn = np.linspace(0, np.pi / 2, fade)[:, None]
    out[-fade:] = out[-fade:] * np.cos(turn) + x[:fade] * np.sin(turn)
    return out


def render(name, effect):
    parts = [play_layer(layer, chance(name, i)) for i, layer in enumerate(effect.layers)]
    x = np.zeros((max(map(len, parts)), 2))
    for part in parts:
        x[:len(part)] += part
    x = put_in_room(x, 0.5, effect.room / 100)
    samples = round(effect.loop * RATE / 1000)
    x = lay_round(x, samples) if effect.beats else endless(x[RATE // 10:], samples) if samples else trim(x)
    return as_loud_as(x, effect.level)
