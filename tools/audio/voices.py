"""Reads voices.table and lets the heroes sing its words. audio/README.md explains the table.

A voice is a row of harmonics, each as strong as the mouth's resonances (formants) let it pass,
plus breath that passes through the same mouth.
"""
import re

import numpy as np

from sound import (RATE, Options, as_loud_as, chance, key_number, put_in_room, read_lines, shape_spectrum, slow_noise,
                   smooth_size, stereo, trim)

# Resonances of a grown man's mouth in Hz, how loud the voice is, how loud the breath.
PHONES = {
    "a": (760, 1200, 2500, 3500, 1.0, 0.0), "e": (520, 1850, 2550, 3500, 1.0, 0.0),
    "i": (300, 2250, 3000, 3600, 0.9, 0.0), "o": (520, 900, 2400, 3300, 1.0, 0.0),
    "u": (330, 800, 2250, 3200, 1.0, 0.0), "uh": (580, 1350, 2450, 3400, 1.0, 0.0),
    "w": (300, 620, 2200, 3200, 0.6, 0.0), "y": (280, 2150, 2950, 3600, 0.6, 0.0),
    "l": (380, 1250, 2700, 3400, 0.6, 0.0), "m": (270, 1050, 2150, 3000, 0.45, 0.0),
    "n": (290, 1450, 2300, 3100, 0.45, 0.0), "h": (0, 0, 0, 0, 0.0, 1.0), ".": (0, 0, 0, 0, 0.0, 0.0),
    "sh": (1700, 2500, 3300, 4100, 0.0, 0.8),
}
WIDTHS = (80, 110, 150, 220, 350, 500, 700)             # how wide each resonance is
SCALE = [5, 7, 9, 12, 14]               # F G A C D: the steps of every tune
PAD = 0.03                              # seconds that the mouth needs to open and to close


HERO = "tone size lean pace reach scoop soft tremble breath rough purr loud"


def read_table(path):
    """({hero: traits}, {word or word/hero: its phones})"""
    heroes, words = {}, {}

    def take(cells, _):
        if cells[0] == "hero":
            heroes[cells[1]] = Options(cells[2:], HERO)
        else:
            words[cells[0]] = [read_phone(cell) for cell in cells[1:]]

    read_lines(path, take)
    return heroes, words


def read_phone(cell):
    """phone:ms, phone:ms:step or phone:ms:step>step as (phone, ms, first step, last step)"""
    phone, ms, *tune = cell.split(":")
    steps = [int(step) for step in tune[0].split(">")] if tune else [None]
    return PHONES[phone], float(ms), steps[0], steps[-1]


def say(name, hero, phones):
    """One word, its steps counted on the scale from the hero's own tone."""
    ladder = [octave * 12 + tone for octave in range(11) for tone in SCALE]
    home = ladder.index(key_number(hero["tone"]))
    key = lambda step: None if step is None else ladder[home + round(step * hero.number("reach", 1))]
    pace = hero.number("pace", 1)
    x = sing(name, hero, [(phone, ms / pace, key(first), key(last)) for phone, ms, first, last in phones])
    return as_loud_as(trim(put_in_room(x, 0.3, 0.08)), hero.number("loud", -19))


def sing_notes(name, hero, syllables, notes):
    """Notes as (start, end, key, velocity) in seconds, one syllable each; returns the sound and when it starts."""
    phones, at = [], notes[0][0]
    for i, (start, end, key, _) in enumerate(notes):
        if start > at:
            phones.append((PHONES["."], (start - at) * 1000, None, None))
        sounds = re.findall("uh|sh|[a-z]", syllables[i % len(syllables)])
        length = (end - max(start, at)) * 1000
        short = min(70, length / 3)
        phones += [(PHONES[sound], short, key, key) for sound in sounds[:-1]]
        phones.append((PHONES[sounds[-1]], length - short * (len(sounds) - 1), key, key))
        at = end
    return sing(name, hero, phones), notes[0][0] - PAD


def smooth(x, ms):
    """Lips, tongue and throat take time: rounds off steps over so many ms."""
    n = int(ms * RATE / 1000) | 1
    window = np.hanning(n + 2)[1:-1]
    padded = np.pad(x, n // 2, mode="edge")
    size = smooth_size(len(padded))
    return np.fft.irfft(np.fft.rfft(padded, size) * np.fft.rfft(window / window.sum(), size), size)[n - 1:len(padded)]


def mouth(formants, f):
    """The mouth's answer to frequency f: its resonances one after another; those above the fourth hardly move."""
    out = 1
    for place, width in zip([*formants, *(formants[3] * ratio for ratio in (1.28, 1.57, 1.86))], WIDTHS):
        out = out * place ** 2 / (place ** 2 - f ** 2 + 1j * f * width)
    return out


def breathe(formants, dice):
    """Noise through a moving mouth, in short overlapping pieces."""
    n, size, step = formants.shape[1], 512, 128
    out, f = np.zeros(n + size), np.fft.rfftfreq(size, 1 / RATE)
    window = np.hanning(size)
    for at in range(0, n, step):
        piece = np.fft.rfft(dice.standard_normal(size) * window)
        shape = np.abs(mouth(formants[:, min(at + size // 2, n - 1)], f)) * f / (f + 900) / (1 + (f / 6000) ** 2)
        out[at:at + size] += np.fft.irfft(piece * shape, size) * window
    return out[:n]


def sing(name, hero, phones):
    """phones: (phone, ms, first key, last key); without keys the last one holds on."""
    dice, size = chance(name), hero.number("size", 1.2)
    lean, much = hero.get("lean", "a:0").split(":")

    ends = np.cumsum([0, PAD, *(ms / 1000 for _, ms, _, _ in phones), PAD])
    counts = np.diff(np.round(ends * RATE).astype(int))
    sounds = [phone for phone, _, _, _ in phones]
    shapes = [next(sound[:4] for sound in sounds[i:] + sounds[i::-1] if sound[0])   # breath and pauses take the mouth's
              for i in range(len(sounds))]                                          # shape from what follows
    shapes = np.array(shapes[:1] + shapes + shapes[-1:]).T * size
    shapes += (np.array(PHONES[lean][:4])[:, None] * size - shapes) * float(much) / 100
    formants = np.array([smooth(np.repeat(row, counts), 55) for row in shapes])
    voice, breath = (smooth(np.repeat([0, *(sound[i] for sound in sounds), 0], counts), 28) for i in (4, 5))

    n = len(voice)
    t = np.arange(n) / RATE
    tune, last = [], next(first for _, _, first, _ in phones if first is not None)
    for (_, _, first, then), count in zip(phones, counts[1:]):
        first, last = (last, last) if first is None else (first, then)
        tune.append(np.linspace(first, last, count))
    key = smooth(np.pad(np.concatenate(tune), (counts[0], counts[-1]), "edge"), 60)
    key += 0.22 * np.sin(2 * np.pi * hero.number("tremble", 5.5) * t) * np.clip((t - 0.25) / 0.25, 0, 1)
    key += 0.12 * slow_noise(dice, n, 12)
    key -= hero.number("scoop", 1) * np.exp(-np.maximum(t - 0.03, 0) / 0.035)
    pitch = 440 * 2 ** ((key - 69) / 12)
    formants[0] = np.maximum(formants[0], pitch * 1.04)         # as singers do, so that high notes carry

    angle, out = 2 * np.pi * np.cumsum(pitch) / RATE, np.zeros(n)
    rough = hero.number("rough") / 100
    for k in np.arange(1, 60) / 2:
        strength = 1.0 if k % 1 == 0 else rough
        f = pitch * k
        if strength and f.min() < 9000:
            passed = mouth(formants, f) * strength / k ** hero.number("soft", 1) * (f < 9000)
            out += (passed * np.exp(1j * k * angle)).imag
    air = breathe(formants, dice)
    air *= np.sqrt(np.mean(out ** 2) / np.mean(air ** 2)) * (1 + 2 * rough * np.sin(2 * np.pi * 37 * t))
    x = out * voice + air * (breath * 0.22 + voice * hero.number("breath", 10) / 100 * (1 + 0.5 * np.cos(angle)))
    x *= 1 + hero.number("purr") / 100 * np.sin(2 * np.pi * 24 * t)
    return shape_spectrum(stereo(x), lambda f: 1 / (1 + (f / 6500) ** 4) / (1 + (120 / np.maximum(f, 1)) ** 4))
