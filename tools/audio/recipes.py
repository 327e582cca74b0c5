"""All sounds that the recipes in audio/ describe: their names, their places in the game and how to make each."""
import functools
import hashlib
import json
import re
from dataclasses import dataclass
from pathlib import Path
from typing import Callable

import effects
import voices
from score import SOUND_FONT, Score, play

TOOLS = Path(__file__).parent
AUDIO = TOOLS.parent.parent / "audio"


@dataclass
class Sound:
    name: str
    file: str                           # in the game's resources
    make: Callable
    needs: tuple                        # what `make` gets
    text: str                           # all of the recipe that the sound depends on
    loops: bool = False
    effort: int = 0                     # how long it takes, roughly
    volume: float = 1.0
    event: str = ""                     # siblings share one: the game plays them in turn

    def key(self):
        """Names the finished file: the same recipe, made by the same code, gives the same sound."""
        return digest(self.name, self.text, str(self.loops), *map(code, ("sound", self.make.__module__)))


def digest(*texts):
    return hashlib.blake2b("\0".join(texts).encode(), digest_size=16).hexdigest()


@functools.cache
def code(module):
    return (TOOLS / f"{module}.py").read_text()


def read_scores():
    font = str(Path(SOUND_FONT.decode()).stat().st_size)    # tells its version
    singers = repr(voices.read_table(AUDIO / "voices.table")[0]) + code("voices")
    for file in sorted(AUDIO.glob("*.score")):
        piece = Score(file)
        text = file.read_text() + font + (singers if any("voice" in track.options for track in piece.tracks) else "")
        head = piece.head
        if head["out"] == "stems":
            for name in dict.fromkeys(track.name for track in piece.tracks):
                yield Sound(name, f"sfx/{head['folder']}/{name}.ogg", play, (file, name), text, piece.loops, 1)
        else:
            yield Sound(head["name"], f"sfx/{head['folder']}/{head['file'] or head['name']}.ogg", play,
                        (file, None), text, piece.loops, len(piece.tracks), float(head["volume"]))


def read_effects():
    for file in sorted(AUDIO.glob("*.table")):
        if file.stem != "voices":
            for name, effect in effects.read_table(file).items():
                yield Sound(name, f"sfx/{effect.folder}/{name}.ogg", effects.render, (name, effect), repr(effect),
                            effect.loop > 0, event=effect.event)


def read_voices():
    heroes, words = voices.read_table(AUDIO / "voices.table")
    for hero, traits in heroes.items():
        for word in words:
            if "/" not in word:
                phones = words.get(f"{word}/{hero}", words[word])
                name = f"{hero[0]}_{word}"
                yield Sound(name, f"sfx/animations/{hero}/{name}.ogg", voices.say, (name, traits, phones),
                            repr((traits, phones)), event=re.sub(r"_\d$", "", name))


def read_all():
    """{name: sound}; a name described twice is a mistake."""
    found = {}
    for sound in (*read_scores(), *read_effects(), *read_voices()):
        if sound.name in found:
            raise SystemExit(f"audio/: two recipes for {sound.name}")
        found[sound.name] = sound
    return found


def table(sounds):
    """What the game reads: where each sound lies, how loud it is, and which ones an event chooses from."""
    events = {}
    for sound in sounds.values():
        events.setdefault(sound.event or sound.name, []).append(sound.name)
    entries = {name: {"filename": sound.file, "volume": sound.volume} for name, sound in sounds.items()}
    return json.dumps({"sounds": entries, "events": events}, indent=1)
