#!/usr/bin/python3
"""Makes the game's sounds from the recipes in audio/, on all cores; only what changed is made anew.

make.py CACHE     prints a line for each file of the game: its name in the resources, a tab, where it lies in CACHE
"""
import os
import shutil
import sys
from concurrent.futures import ProcessPoolExecutor
from functools import partial
from pathlib import Path

import recipes
from sound import write_ogg


def keep(cache, key, name, write):
    """The finished file, in a folder of the cache named after all that it is made from."""
    folder = cache / key
    if folder.exists():
        os.utime(folder)                # in use: what nobody asks for is deleted one day
        return folder / name
    draft = cache / f"draft-{os.getpid()}-{key}"
    draft.mkdir(parents=True)
    write(draft / name)
    try:
        draft.rename(folder)
    except OSError:                     # another bake was faster
        shutil.rmtree(draft)
    return folder / name


def make(cache, sound):
    def write(file):                    # what the codec adds must not tick at a loop's seam
        write_ogg(file, sound.make(*sound.needs), 6 if sound.loops else 4)
    return sound.file, keep(cache, sound.key(), "sound.ogg", write)


def main():
    cache, sounds = Path(sys.argv[1]).absolute(), recipes.read_all()
    longest_first = sorted(sounds.values(), key=lambda sound: -sound.effort)
    with ProcessPoolExecutor() as pool:
        for name, file in pool.map(partial(make, cache), longest_first):
            print(name, file, sep="\t")
    table = recipes.table(sounds)
    file = keep(cache, recipes.digest(table), "sounds.json", lambda file: file.write_text(table))
    print("sfx/sounds.json", file, sep="\t")


if __name__ == "__main__":
    main()
