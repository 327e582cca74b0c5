#!/usr/bin/python3
"""Says how the finished sounds measure up, and draws them.

measure.py [WORD ...]           all sounds, or those whose file holds one of the words; draws build/spectra.png
measure.py mix PLAYER ...       these together: loudness, and notes that rub against each other
measure.py scenes               the music of every scene, with and without those who come and go
"""
import itertools
import json
import os
import sys
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import numpy as np

import recipes
from make import make
from pictures import draw, spectrum
from score import Score, play
from sound import RATE, decibel, high_pass, loudness, read_ogg, shape_spectrum

CACHE = Path(os.environ.get("XDG_CACHE_HOME") or Path.home() / ".cache") / "zenko_school"
PITCHES = "C C# D Eb E F F# G Ab A Bb B".split()


def seam(x, loops):
    """Where a sound meets itself (a loop) or silence: how much sharper the wave bends there than within the 20 ms
    around (or than the codec makes any wave), in dB. At 0 and below there is no click."""
    near = RATE // 50
    rest = x[:0] if loops else np.zeros((near, 2))
    bend = np.abs(np.diff(np.concatenate([x[-near:], rest, x[:near]]), 2, axis=0)).max(axis=1)
    meets = [near - 1] if loops else [near - 1, 2 * near - 1]
    at = np.unique([m + step for m in meets for step in (-1, 0)])
    return decibel(bend[at].max() / max(0.005, np.delete(bend, at).max()))


def measure(sound):
    """What a player will hear: the decoded file."""
    heard = read_ogg(make(CACHE, sound)[1])
    power = np.abs(np.fft.rfft(heard.sum(axis=1))) ** 2
    centre = np.sum(power * np.fft.rfftfreq(len(heard), 1 / RATE)) / np.sum(power)
    whole, most = loudness(heard)
    small = loudness(shape_spectrum(heard, high_pass(350, 4), sound.loops))[1]
    line = f"{sound.name:32}{len(heard):9}{len(heard) / RATE:9.2f}{decibel(heard).max():9.1f}{whole:7.1f}{most:7.1f}" \
           f"{small:8.1f}{centre:11.0f}{seam(heard, sound.loops):9.1f}"
    return line, f"{sound.name} {len(heard) / RATE:.2f}", spectrum(heard)


def rubs(pieces, names):
    """Notes that sound together and shouldn't: half steps, and close intervals in the deep."""
    notes = [(track.name, list(piece.timed(track))) for piece in pieces for track in piece.tracks
             if track.name in names and "kit" not in track.options]
    found, piece = {}, next(piece for piece in pieces if any(track.name in names for track in piece.tracks))
    for eighth in range(piece.bars * piece.beats * 2):
        moment = piece.seconds(eighth / 2) + 0.06
        heard = sorted((key, name) for name, played in notes for start, end, key, _ in played if start <= moment < end)
        for (low, a), (high, b) in itertools.combinations(heard, 2):
            if high - low in (1, 13) or (low < 46 and 0 < high - low < 5):
                pair = f"{PITCHES[low % 12]}{low // 12 - 1} {a} / {PITCHES[high % 12]}{high // 12 - 1} {b}"
                found.setdefault(pair, f"bar {eighth // (2 * piece.beats) + 1} beat {eighth / 2 % piece.beats + 1:g}")
    return "".join(f"\n    {pair}, {when}" for pair, when in found.items())


def mix(title, main, guests=()):
    """Everybody of `main`, with each choice of the guests."""
    sounds, pieces = recipes.read_all(), [Score(file) for file in sorted(recipes.AUDIO.glob("*.score"))]
    heard = {name: read_ogg(make(CACHE, sounds[name])[1]) for name in (*main, *guests)}
    mixes = [sum(heard[name] for name in (*main, *some))
             for count in range(len(guests) + 1) for some in itertools.combinations(guests, count)]
    loud = [loudness(one)[0] for one in mixes]
    peak = max(decibel(one).max() for one in mixes)
    print(f"{title:22}{min(loud):6.1f} to {max(loud):5.1f} LUFS, peak {peak:5.1f} dB", rubs(pieces, {*main, *guests}))


def main(words):
    if words[:1] == ["mix"]:
        return mix("together", words[1:])
    if words == ["scenes"]:
        for scene, players in json.loads((recipes.AUDIO.parent / "data/music.json").read_text()).items():
            mix(scene, *([name + "_bg" for name in players.get(role, [])] for role in ("main", "optional")))
        return
    chosen = [sound for sound in recipes.read_all().values() if not words or any(word in sound.file for word in words)]
    print(f"{'sound':32}{'samples':>9}{'seconds':>9}{'peak dB':>9}{'LUFS':>7}{'most':>7}{'tablet':>8}{'centre Hz':>11}"
          f"{'seam dB':>9}")
    pictures = []
    with ProcessPoolExecutor() as pool:
        for line, title, picture in pool.map(measure, chosen):
            print(line, flush=True)
            pictures.append((title, picture))
    draw(recipes.AUDIO.parent / "build/spectra.png", pictures)
    pieces = [Score(sound.needs[0]) for sound in chosen if sound.make is play and not sound.needs[1]]
    for piece in pieces:
        print(piece.path.stem, rubs([piece], {track.name for track in piece.tracks}))


if __name__ == "__main__":
    main(sys.argv[1:])
