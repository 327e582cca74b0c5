"""What music, effects and voices share: pitches, filters, the room, loudness and files.

A sound is an array of shape (samples, 2) at RATE. Filters and the room can wrap: what
rings past the end of a loop comes back at its start, so that the seam can't be heard.
"""
import functools
import re
import subprocess
import zlib

import numpy as np

RATE = 44100
BLOCK = 1 << 18
STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}


class Options(dict):
    """Words of a recipe and their values: loud 60 pan -20. A word that isn't known is a mistake."""

    def __init__(self, words, known):
        super().__init__(zip(words[::2], words[1::2], strict=True))
        if unknown := self.keys() - set(known.split()):
            raise ValueError("unknown: " + " ".join(unknown))

    def number(self, word, default=0.0):
        return float(self.get(word, default))


def read_lines(path, take):
    """Hands take(words, indented) each line of a recipe without its comment, and says where a mistake is."""
    for number, line in enumerate(path.read_text().splitlines(), 1):
        if words := re.sub(r"(^|\s)#(\s.*|$)", "", line).split():
            try:
                take(words, line[0].isspace())
            except (ValueError, KeyError, IndexError, TypeError) as error:
                raise SystemExit(f"{path}:{number}: {error} in: {line.strip()}")


def chance(*names):
    """A random source that gives the same numbers for the same names, on every machine."""
    return np.random.default_rng(zlib.crc32("/".join(map(str, names)).encode()))


def key_number(note):
    """c4 is 60, bb3 is 58."""
    found = re.fullmatch(r"([a-g])([#b]?)(-?\d)", note)
    if not found:
        raise ValueError(f"no such note: {note}")
    letter, accidental, octave = found.groups()
    return STEPS[letter] + {"#": 1, "b": -1, "": 0}[accidental] + 12 * (int(octave) + 1)


def hertz(text):
    """A note name or a number of Hz."""
    return float(text) if text[0].isdigit() else 440 * 2 ** ((key_number(text) - 69) / 12)


def decibel(x):
    return 20 * np.log10(np.maximum(np.abs(x), 1e-9))


def gain(db):
    return 10 ** (db / 20)


def slow_noise(dice, n, speed):
    """Noise that changes about speed times a second, of strength 1."""
    size = max(4, int(n * speed / RATE) + 4)
    return np.interp(np.linspace(0, size - 1, n), np.arange(size), dice.standard_normal(size))


def stereo(x, pan=0.0):
    """pan: -1 left, 1 right. A sound that already has two sides is leaned over, not squeezed."""
    angle = (pan + 1) * np.pi / 4
    sides = np.array([np.cos(angle), np.sin(angle)]) * np.sqrt(2)
    return (x[:, None] if x.ndim == 1 else x) * sides


def smooth_size(n):
    """The next length that a Fourier transform handles fast."""
    while True:
        m = n
        for p in (2, 3, 5, 7):
            while m % p == 0:
                m //= p
        if m == 1:
            return n
        n += 1


def spectrum(x, size):
    """Of each side, as rows: so the Fourier transform runs through memory in one go, at half the time."""
    return np.fft.rfft(np.ascontiguousarray(x.T), size)


def wave(rows, size):
    return np.ascontiguousarray(np.fft.irfft(rows, size).T)


def filter_ring(x, factors, before, after):
    """Multiplies the spectrum of a sound whose end meets its start by factors(size). A long one goes in blocks that the
    processor's cache can hold, several times faster; before, after: how many samples around it each one depends on."""
    if len(x) <= 2 * BLOCK:
        return wave(spectrum(x, len(x)) * factors(len(x)), len(x))
    ring, out = np.concatenate([x[-before:], x, x[:BLOCK]]), np.empty_like(x)
    factor, step = factors(BLOCK), BLOCK - before - after
    for at in range(0, len(x), step):
        block = wave(spectrum(ring[at:at + BLOCK], BLOCK) * factor, BLOCK)
        out[at:at + step] = block[before:before + min(step, len(x) - at)]
    return out


def lengthen(x, size):
    return np.pad(x, ((0, size - len(x)), (0, 0)))


def shape_spectrum(x, response, wrap=False):
    """Filters without delay: response(frequencies) gives the factor for each frequency."""
    ring = x if wrap else lengthen(x, smooth_size(len(x) + RATE // 10))
    near = RATE // 4
    return filter_ring(ring, lambda size: response(np.fft.rfftfreq(size, 1 / RATE)), near, near)[:len(x)]


def low_pass(corner, order=2):
    return lambda f: 1 / np.sqrt(1 + (f / corner) ** (2 * order))


def high_pass(corner, order=2):
    return lambda f: 1 / np.sqrt(1 + (corner / np.maximum(f, 1e-3)) ** (2 * order))


@functools.lru_cache
def room_response(seconds):
    """A wooden room: a few early echoes, then a tail whose treble dies first."""
    dice = chance("room")
    n = int(seconds * 1.1 * RATE)
    t = np.arange(n) / RATE
    tail = np.zeros((n, 2))
    for low, high, share in ((150, 600, 0.9), (600, 2000, 1.0), (2000, 5000, 0.65), (5000, 9000, 0.35)):
        band = shape_spectrum(dice.standard_normal((n, 2)),
                              lambda f: high_pass(low, 4)(f) * low_pass(high, 4)(f))
        tail += band * np.exp(-6.9 * t / (seconds * share))[:, None] * (600 / low) ** 0.25
    tail *= (np.clip((t - 0.008) / 0.025, 0, 1) ** 2)[:, None]
    tail /= np.sqrt(np.sum(tail ** 2) / 2)
    for side in (0, 1):
        for delay in dice.uniform(0.007, 0.045, 6):
            tail[int(delay * RATE), side] += dice.choice((-1, 1)) * 0.16 * np.exp(-delay * 20)
    return shape_spectrum(tail, low_pass(6500, 1))


def put_in_room(x, seconds, share, wrap=False):
    """share: the room's loudness against the dry sound's, 0 to 1."""
    if not share:
        return x
    echo = room_response(seconds)
    ring = x if wrap else lengthen(x, smooth_size(len(x) + len(echo)))
    return ring + share * filter_ring(ring, lambda size: spectrum(echo[:size], size), len(echo), 0)


def k_weight(f):
    """How loud each frequency seems (ITU-R BS.1770): both filter stages as one response."""
    z = np.exp(-2j * np.pi * f / RATE)
    k, q, vh = np.tan(np.pi * 1681.9745 / RATE), 0.7071752, 10 ** (3.9998439 / 20)
    vb = vh ** 0.49966677
    shelf = ((vh + vb * k / q + k * k) + 2 * (k * k - vh) * z + (vh - vb * k / q + k * k) * z * z) \
        / ((1 + k / q + k * k) + 2 * (k * k - 1) * z + (1 - k / q + k * k) * z * z)
    k, q = np.tan(np.pi * 38.135471 / RATE), 0.5003270
    rumble = (1 - 2 * z + z * z) / (1 + (2 * (k * k - 1) * z + (1 - k / q + k * k) * z * z) / (1 + k / q + k * k))
    return np.abs(shelf * rumble)


def loudness(x):
    """In LUFS: the whole after EBU R 128, and the loudest 0.15 s, about what the ear takes as one moment."""
    heard = np.pad(shape_spectrum(x, k_weight), ((int(0.4 * RATE),) * 2, (0, 0)))
    power = np.concatenate([[0], np.cumsum(np.sum(heard ** 2, axis=1))])

    def levels(block, step):
        start = np.arange(0, len(heard) - int(block * RATE), int(step * RATE))
        return np.maximum((power[start + int(block * RATE)] - power[start]) / int(block * RATE), 1e-12)

    lufs = lambda mean: -0.691 + 10 * np.log10(mean)
    whole = levels(0.4, 0.1)
    kept = whole[lufs(whole) > -70]
    if not len(kept):
        return -70.0, -70.0
    kept = kept[lufs(kept) > lufs(kept.mean()) - 10]
    return float(lufs(kept.mean())), float(lufs(levels(0.15, 0.01).max()))


def lay_round(x, samples):
    """A loop of so many samples: what sounds past its end is laid over its start."""
    out = np.zeros((samples, 2))
    for start in range(0, len(x), samples):
        piece = x[start:start + samples]
        out[:len(piece)] += piece
    return out


def trim(x, floor=-62):
    """Ends where nothing is left to hear, with a fade."""
    level = np.abs(x).max(axis=1)
    x = x[:np.flatnonzero(level > level.max() * gain(floor))[-1] + 1].copy()
    tail = min(len(x), RATE // 50)
    x[-tail:] *= np.cos(np.linspace(0, np.pi / 2, tail))[:, None] ** 2
    return x


def as_loud_as(x, level):
    """A single sound whose loudest moment has so many LUFS, as long as no peak comes near the limit."""
    x = x * gain(level - loudness(x)[1])
    return x * min(1, gain(-3) / np.abs(x).max())


def limit(x, ceiling=-1):
    """Turns peaks down for a hundredth of a second, so that loud music never breaks. Wraps as loops do."""
    block = 220
    peaks = np.pad(np.abs(x).max(axis=1), (0, -len(x) % block)).reshape(-1, block).max(axis=1)
    peaks = np.maximum(np.maximum(np.roll(peaks, 1), np.roll(peaks, -1)), peaks)
    turn = np.minimum(1, gain(ceiling) / np.maximum(peaks, 1e-9))
    middles = (np.arange(len(turn)) + 0.5) * block
    return x * np.interp(np.arange(len(x)), middles, turn, period=len(turn) * block)[:, None]


def write_ogg(path, x, quality=4):
    path.parent.mkdir(parents=True, exist_ok=True)
    dither = chance("dither").random((2, *x.shape)).sum(axis=0) - 1
    data = np.clip(np.round(x * 32767 + dither), -32768, 32767).astype("<i2")
    if np.array_equal(x[:, 0], x[:, 1]):
        data = data[:, :1]
    subprocess.run(["oggenc", "-Q", "-r", "-B", "16", "-R", str(RATE), "-C", str(data.shape[1]), "-q", str(quality),
                    "-s", "1", "-o", path, "-"], input=data.tobytes(), check=True)


def read_ogg(path):
    raw = subprocess.run(["oggdec", "-Q", "-R", "-o", "-", path], stdout=subprocess.PIPE, check=True).stdout
    about = subprocess.run(["ogginfo", path], stdout=subprocess.PIPE, text=True).stdout
    x = np.frombuffer(raw, "<i2").astype(float) / 32768
    return stereo(x) if "Channels: 1" in about else x.reshape(-1, 2)
