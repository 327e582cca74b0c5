#!/usr/bin/env python3
"""bake.py BOOK FOLDER: the clips of a book as the game reads them (in FOLDER/resources), and what its skeleton must have
(FOLDER/rig.json). The bake calls it for every book of art/motion."""
import json, multiprocessing, pathlib, sys

from book import Book
from record import record


def for_game(book, clip):
    """The game's skeleton may face the other way and have a unit of its own."""
    side = -1 if book.mirrored else 1
    factors = dict(rotate=dict(angle=side), translate=dict(x=side / book.unit, y=1 / book.unit), shear=dict(x=side, y=side))
    for lines in clip.get("bones", {}).values():
        for name, keys in lines.items():
            for key in keys:
                for field, factor in factors.get(name, {}).items():
                    if field in key: key[field] = round(key[field] * factor, 2) + 0.0  # no -0
    return clip


def make(name):
    return name, for_game(book, record(book, book.clips[name])), book.problems


def rig_of(book, clips):
    parts = {name: {key: part[key] for key in "bone on joint hidden shown slots soft".split()} for name, part in book.rig.items()}
    events = {event["name"] for clip in clips.values() for event in clip.get("events", [])}
    return dict(rig=book.rig_book, mirrored=book.mirrored, parts=parts, events=sorted(events))


if __name__ == "__main__":
    book, folder = Book(sys.argv[1]), pathlib.Path(sys.argv[2])
    if not book.files: sys.exit(f"{book.path}: 'files' must tell where the clips go")
    with multiprocessing.Pool() as pool: made = pool.map(make, book.own, chunksize=1)
    problems = sorted({problem for _, _, problems in made for problem in problems})
    if problems: sys.exit("\n".join(problems))
    clips = {name: clip for name, clip, _ in made}
    for name, clip in clips.items():
        file = folder / "resources" / f"{book.files}{name}.json"
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_text(json.dumps(clip, separators=(",", ":")))
    (folder / "rig.json").write_text(json.dumps(rig_of(book, clips)))
