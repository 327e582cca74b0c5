"""Reads a .score file and plays its tracks on the General MIDI sound font. audio/README.md explains the language."""
import ctypes
import re
from dataclasses import dataclass

import numpy as np

import voices
from sound import (RATE, Options, chance, gain, high_pass, key_number, lay_round, lengthen, limit, loudness, low_pass,
                   put_in_room, read_lines, shape_spectrum, stereo, trim)

SOUND_FONT = b"/usr/share/sounds/sf2/FluidR3_GM.sf2"
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "maj7": (0, 4, 7, 11), "m7": (0, 3, 7, 10),
          "6": (0, 4, 7, 9), "m6": (0, 3, 7, 9), "add9": (0, 2, 4, 7), "9": (0, 2, 4, 7, 10), "sus": (0, 5, 7),
          "7sus": (0, 5, 7, 10), "dim": (0, 3, 6), "dim7": (0, 3, 6, 9), "aug": (0, 4, 8)}
RELEASE = 38                            # the number of this property in sound fonts
LEAD_IN = RATE // 4                     # a note may start a little before the first beat


TRACK = "program kit voice sings from root loud level pan hold release strum loose late breath tone thin bright room " \
        "a b c d e f g h i j k l m n o p q r s t u v w x y z"


@dataclass
class Note:
    beat: float
    length: float
    key: int
    velocity: float


class Track:
    def __init__(self, name, words):
        self.name, self.options = name, Options(words, TRACK)
        self.lines = {}                 # (part, which time it is played or 0 for every time, bar): tokens
        self.notes = []


class Score:
    def __init__(self, path):
        self.head = {"tempo": "100", "beats": "4", "swing": "50", "seed": "1", "loop": "yes", "out": "mix",
                     "level": "-18", "folder": "music", "name": path.stem, "file": "", "volume": "1"}
        self.path, self.parts, self.form, self.tracks, self.sets = path, {}, [], [], {}
        read_lines(path, self.read_line)
        self.form = self.form or list(self.parts)
        self.tempo, self.beats = float(self.head["tempo"]), int(self.head["beats"])
        self.bars = sum(len(self.parts[part][0]) for part in self.form)
        self.samples = round(self.bars * self.beats * 60 / self.tempo * RATE)
        self.loops = self.head["loop"] == "yes"
        for track in self.tracks:
            self.write_notes(track)

    def read_line(self, words, indented):
        word, *rest = words
        if indented:
            self.read_bars(word, " ".join(rest))
        elif word == "part":
            louder = (0.0, 0.0)
            if rest[1] == "louder":
                louder = tuple(float(v) for v in (rest[2] + ">" + rest[2]).split(">")[:2])
                rest = rest[:1] + rest[3:]
            bars = [[read_chord(chord) for chord in bar.split()] for bar in " ".join(rest[1:]).split("|")]
            self.parts[rest[0]] = bars, louder
        elif word == "form":
            self.form = rest
        elif word == "set":
            self.sets[rest[0]] = rest[1:]
        elif word == "track":
            self.tracks.append(Track(rest[0], rest[1:]))
        else:
            self.head.update(Options(words, " ".join(self.head)))

    def read_bars(self, address, text):
        """part, part:4,8 (these bars only) or part*2 (only the second time it is played)"""
        part, times, bars = re.fullmatch(r"(\w+?)(?:\*([\d,]+))?(?::([\d,]+))?", address).groups()
        pattern = [bar.split() for bar in text.split("|")]
        for token in " ".join(sum(pattern, [])).replace("-", "").split():
            track_keys(self.tracks[-1], token.strip("!?"), self.parts[part][0][0][0])       # a wrong note is found here
        where = [int(bar) - 1 for bar in bars.split(",")] if bars else range(len(self.parts[part][0]))
        for i, bar in enumerate(where):
            for time in (times or "0").split(","):
                self.tracks[-1].lines[part, int(time), bar] = pattern[i % len(pattern)]

    def write_notes(self, track):
        """Turns the track's patterns into notes; a note may be held over bar lines."""
        dice = chance(self.head["seed"], self.path.stem, track.name, len(track.lines))
        played, first = {}, 0
        for part in self.form:
            chords, (soft, loud) = self.parts[part]
            played[part] = played.get(part, 0) + 1
            last = []
            for bar, harmony in enumerate(chords):
                tokens = track.lines.get((part, played[part], bar)) or track.lines.get((part, 0, bar)) or ["."]
                length = self.beats / len(tokens)
                for place, token in enumerate(tokens):
                    if token == "-":
                        for note in last:
                            note.length += length
                        continue
                    beat = (first + bar) * self.beats + place * length
                    level = track.options.number("loud", 64) + 14 * (token.count("!") - token.count("?")) \
                        + soft + (loud - soft) * (bar + place / len(tokens)) / len(chords) \
                        + self.pulse(beat) + dice.normal(0, 2.5)
                    chord = harmony[place * len(harmony) // len(tokens)]
                    last = [Note(beat, length, key, min(127, max(8, level)))
                            for key in track_keys(track, token.strip("!?"), chord)]
                    track.notes += last
            first += len(chords)

    def pulse(self, beat):
        """The first beat weighs most, what falls between the beats least."""
        return 4 if beat % self.beats < 0.01 else 0 if beat % 1 < 0.01 else -5

    def seconds(self, beat):
        """Swing moves the middle of every beat."""
        middle = float(self.head["swing"]) / 100
        whole, rest = divmod(beat + 1e-9, 1)
        rest = rest * 2 * middle if rest < 0.5 else middle + (rest - 0.5) * 2 * (1 - middle)
        return (whole + rest) * 60 / self.tempo

    def chord_end(self, beat):
        """When the harmony next changes: strings and bars that ring are damped there."""
        first = 0
        for part in self.form:
            for harmony in self.parts[part][0]:
                if beat < first + self.beats - 0.01:
                    share = self.beats / len(harmony)
                    return first + ((beat - first + 0.01) // share + 1) * share
                first += self.beats
        return first

    def timed(self, track):
        """(start, end, key, velocity) in seconds, with a player's small liberties."""
        dice = chance(self.head["seed"], self.path.stem, track.name, "time")
        strum, loose, late = (track.options.number(o) / 1000 for o in ("strum", "loose", "late"))
        hold = track.options.get("hold", "92")
        together = {}
        for note in track.notes:
            together.setdefault(note.beat, []).append(note)
        for beat, notes in sorted(together.items()):
            start = self.seconds(beat) + late + np.clip(dice.normal(0, loose), -2 * loose, 2 * loose)
            for i, note in enumerate(sorted(notes, key=lambda n: n.key)):
                first, last = self.seconds(beat), self.seconds(beat + note.length)
                if hold == "ring":
                    end = max(self.seconds(self.chord_end(beat)), last)
                else:
                    end = first + (last - first) * float(hold) / 100
                yield start + i * strum, max(end, start + i * strum + 0.04), note.key, int(note.velocity)

    def render(self, band, name=None):
        """The whole piece, or the tracks of one name."""
        out = sum(self.play(track, band) for track in self.tracks if name in (None, track.name))
        if not self.loops:
            out = trim(out)
        return out if name else limit(out * gain(float(self.head["level"]) - loudness(out)[0]))

    def play(self, track, band):
        number, notes = track.options.number, list(self.timed(track))
        x = self.sing(track, notes) if "voice" in track.options else band.play(track, notes, self.samples / RATE + 6)
        if self.loops:
            x = np.roll(lay_round(x, self.samples), -LEAD_IN, axis=0)
        else:
            x = lengthen(x, len(x) + RATE * 6)[LEAD_IN:][:self.samples + RATE * 4]
        tone, thin, bright = number("tone", 12000), number("thin", 30), number("bright")
        x = shape_spectrum(x, lambda f: low_pass(tone, 1)(f) * high_pass(thin)(f)
                           * gain(bright * f ** 2 / (f ** 2 + 1500 ** 2)), self.loops)
        x = put_in_room(stereo(x, number("pan") / 100), 1.3, number("room", 20) / 100, self.loops)
        return x * gain(number("level", -25) - loudness(x)[0])

    def sing(self, track, notes):
        """A hero of voices.table sings the track."""
        heroes, _ = voices.read_table(self.path.parent / "voices.table")
        hero, syllables = heroes[track.options["voice"]], track.options["sings"].split(",")
        x, start = voices.sing_notes(track.name, hero, syllables, notes)
        return np.pad(x, ((LEAD_IN + round(start * RATE), 0), (0, 0)))


def read_chord(text):
    """Bb, Dm7 or F/A as (pitch classes, bass pitch class)."""
    root, kind, bass = re.match(r"([A-G]?[#b]?)([^/]*)/?(.*)", text).groups()
    base = key_number(root.lower() + "4")
    return {(base + step) % 12 for step in CHORDS[kind]}, key_number((bass or root).lower() + "4") % 12


def track_keys(track, token, chord):
    """The keys that a token sounds: drums by letter, notes by name, chord notes by their place."""
    if token == ".":
        return []
    if "kit" in track.options:
        return [int(track.options[letter]) for letter in token]
    if token[0] in "abcdefg":
        return [key_number(note) for note in token.split("+")]
    pitches, bass = chord
    root, low = key_number(track.options.get("root", "c2")), key_number(track.options.get("from", "c4"))
    ladder = [key for key in range(low, low + 48) if key % 12 in pitches]
    return [root + (bass - root) % 12 if place == "0" else ladder[int(place) - 1] for place in token]


class Band:
    """FluidSynth with one sound font; renders one track at a time, dry."""

    def __init__(self):
        lib = self.lib = ctypes.CDLL("libfluidsynth.so.3")
        for name in ("new_fluid_settings", "new_fluid_synth"):
            getattr(lib, name).restype = ctypes.c_void_p
        settings = ctypes.c_void_p(lib.new_fluid_settings())
        lib.fluid_settings_setnum(settings, b"synth.sample-rate", ctypes.c_double(RATE))
        lib.fluid_settings_setnum(settings, b"synth.gain", ctypes.c_double(0.5))
        for switch, value in ((b"synth.reverb.active", 0), (b"synth.chorus.active", 0),
                              (b"synth.dynamic-sample-loading", 1)):
            lib.fluid_settings_setint(settings, switch, value)
        self.synth = ctypes.c_void_p(lib.new_fluid_synth(settings))
        self.font = lib.fluid_synth_sfload(self.synth, SOUND_FONT, 1)
        if self.font < 0:
            raise SystemExit("sound font missing: install fluid-soundfont-gm")
        lib.fluid_synth_set_interp_method(self.synth, -1, 7)

    def play(self, track, notes, seconds):
        lib, synth, events = self.lib, self.synth, []
        for start, end, key, velocity in notes:
            events.append((start, 1, lib.fluid_synth_noteon, (0, key, velocity)))
            events.append((end, 0, lib.fluid_synth_noteoff, (0, key)))
            if "breath" in track.options:
                events += self.breath(start, end, track.options.number("breath") / 100)
        bank, program = (128, int(track.options["kit"])) if "kit" in track.options else \
            map(int, ("0:" + track.options["program"]).split(":")[-2:])
        lib.fluid_synth_system_reset(synth)
        lib.fluid_synth_program_select(synth, 0, self.font, bank, program)
        octaves = np.log2(track.options.number("release", 1))
        lib.fluid_synth_set_gen(synth, 0, RELEASE, ctypes.c_float(1200 * octaves))
        out = np.zeros((LEAD_IN + int(seconds * RATE), 2), np.float32)
        at = 0
        for moment, _, action, values in sorted(events, key=lambda e: e[:2]) + [(seconds, 0, None, ())]:
            until = min(len(out), LEAD_IN + round(moment * RATE))
            if until > at:
                left = out[at:until].ctypes.data_as(ctypes.c_void_p)
                lib.fluid_synth_write_float(synth, until - at, left, 0, 2, left, 1, 2)
                at = until
            if action:
                action(synth, *values)
        return out.astype(float)

    def breath(self, start, end, depth):
        """A wind player swells into a long note, lets it go, and warms it with vibrato."""
        for moment in np.arange(start - 0.005, end, 0.03):
            t, long = (moment - start) / (end - start), min(1, (end - start) / 0.8)
            swell = 1 - depth * long * (1 - np.sin(np.pi * min(1, 0.22 + t * 0.8)) ** 0.8)
            yield moment, 0, self.lib.fluid_synth_cc, (0, 11, int(127 * swell ** 0.5))
            warmth = np.clip((moment - start - 0.35) / 0.6, 0, 1) * depth
            yield moment, 0, self.lib.fluid_synth_cc, (0, 1, int(45 * warmth))


def play(file, track):
    """One track of a score, or the whole piece."""
    return Score(file).render(Band(), track)
