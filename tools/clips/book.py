"""Reads a clip book: the rig, the poses and the clips in which the figures act. art/motion/README.md tells the language."""
import pathlib, re, shlex


class Book:
    def __init__(self, path):
        self.path = pathlib.Path(path)
        self.rig, self.exact, self.poses, self.clips = {}, False, {"rest": "", "breath": ""}, {}
        self.rig_book, self.files, self.mirrored, self.unit = str(path), None, False, 1
        self.folder, self.cast, self.own, self.problems = self.path.parent, [], [], []
        for line in self.path.read_text().splitlines():
            line, _, note = line.partition("#")
            word, _, rest = line.strip().partition(" ")
            if not word: continue
            if line[0] != " ":
                block = word
                if word == "use":
                    other = Book(self.path.parent / rest.strip())
                    for field in "rig exact poses clips rig_book files mirrored unit folder cast".split():
                        setattr(self, field, getattr(other, field))
                elif word == "cast":
                    folder, *cast = rest.split()
                    self.folder, self.cast = self.path.parent / folder, [who.split("+") for who in cast]
                elif word == "files": self.read_files(*rest.split())
                elif word == "rig": self.exact = "exact" in rest
                elif word == "clip": block = self.new_clip(rest.split(), note.strip())
                else: self.poses[word] = rest.lstrip(" =")
            elif block == "rig": self.new_part(*shlex.split(line))
            elif word[0].isdigit(): block["beats"][word] = rest
            elif word[-1] == ":": block["lanes"][word[:-1]] = rest
            else: block["poses"][word] = rest.lstrip(" =")

    def read_files(self, name, *words):
        """Where the game finds the clips, and in which way its skeleton differs from the book's figures."""
        self.files, self.mirrored = name, "mirrored" in words
        if "unit" in words: self.unit = float(words[words.index("unit") + 1])

    def new_part(self, part, bone, on, joint, late=0, reach=None, *spring):
        pair = lambda text: tuple(map(float, text.split(",")))
        part, _, shown = part.partition("=")
        name, *more = part.strip("(").replace(")", "").split("+")
        self.rig[name] = dict(
            bone=bone, on=on.strip("-"), joint=pair(joint), late=int(late), hidden=part[0] == "(", shown=shown or name,
            slots=[name + suffix for suffix in ("", *more)], trail=reach and (pair(reach), *map(float, spring)),
            soft=on.lower() == "head" or on in self.rig and self.rig[on]["soft"])  # squashed along with what it sits on

    def new_clip(self, words, note):
        name, *words = words
        clip = dict(length=0, start="rest", end="rest", flags=set(), beats={}, lanes={}, poses={})
        if "like" in words:
            i = words.index("like")
            clip = {k: v.copy() if hasattr(v, "copy") else v for k, v in self.clips[words[i + 1]].items()}
            del words[i:i + 2]
        for word in (words := iter(words)):
            if word.isdigit(): clip["length"] = int(word)
            elif word == "from": clip["start"] = next(words)
            elif word == "to": clip["end"] = next(words)
            elif word == "in": clip["start"] = clip["end"] = next(words)
            elif word == "with": clip["with"] = next(words)
            else: clip["flags"].add(word)
        clip |= dict(name=name, note=note)
        self.clips[name] = clip
        self.own.append(name)
        return clip

    def problem(self, clip, text):
        text = f"{self.path}: {clip['name']}: {text}"
        if text not in self.problems: self.problems.append(text)

    def pose(self, text, clip):
        """What a pose changes: {(part, channel): difference from rest} and {part: state}."""
        numbers, states = {}, {}
        for name, *values in (item.split() for item in text.split(",") if item.strip()):
            plain = name.lstrip("~")
            if plain in self.rig: new, words = part_pose(plain, values)
            elif plain in clip["poses"] or plain in self.poses:
                text = clip["poses"].get(plain) or self.poses[plain]
                outside = {k: v for k, v in clip["poses"].items() if k != plain}  # a clip's own pose may refine its namesake
                new, words = self.pose(text, clip | dict(poses=outside, flags=set()))
                amount = float(values[0]) if values else 1
                new = {key: n * amount for key, n in new.items()}
                if amount < .5: words = {}
            else: self.problem(clip, f"'{name}' is neither a pose nor a part"); continue
            if name[0] == "~": new, words = mirrored(new, words)
            for key, n in new.items(): numbers[key] = numbers.get(key, 0) + n
            states |= words
        return mirrored(numbers, states) if "mirrored" in clip["flags"] else (numbers, states)


def part_pose(part, values):
    """Channels: r(otate), x, y, w(idth), h(eight), j and k (shear); s and q are both w and h."""
    numbers, states = {}, {}
    for value in values or ["1"]:
        m = re.fullmatch(r"([xywhsqjk]?)(-?[\d.]+)", value)
        if not m: states[part] = value; continue
        c, n = m[1] or "r", float(m[2])
        if c == "q": numbers |= {(part, "w"): n / 100, (part, "h"): 100 / (100 + n) - 1}
        elif c == "s": numbers |= {(part, "w"): n - 1, (part, "h"): n - 1}
        else: numbers[part, c] = n - (c in "wh")
    return numbers, states


def other_side(part):
    other = dict(left="right", right="left", back="front", front="back", l="r", r="l", L="R", R="L")
    return re.sub(r"(?<=_)(left|right|back|front|[lrLR])(?=_|\d|$)", lambda m: other[m[0]], part)


def mirrored(numbers, states):
    return ({(other_side(part), c): -n if c in "rx" else n for (part, c), n in numbers.items()},
            {other_side(part): state for part, state in states.items()})
