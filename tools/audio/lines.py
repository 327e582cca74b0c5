"""Reads the lines of recipes, and says in one line where a mistake is. It makes no sound, so a change here leaves all of
them as they are."""
import re
from contextlib import contextmanager


@contextmanager
def telling(*where):
    """Whatever goes wrong ends the work with its place, such as the file and the sound."""
    try:
        yield
    except KeyError as error:
        what = f"there is no {error.args[0]}"
    except (IndexError, StopIteration):
        what = "something is missing"
    except Exception as error:
        what = str(error)
    else:
        return
    raise SystemExit(": ".join(filter(None, (*where, what))))


def read_lines(path, take):
    """Hands take(words, indented) each line of a recipe without its comment."""
    heading = ""                        # of the indented lines: what they belong to
    for count, line in enumerate(path.read_text().splitlines(), 1):
        if words := re.sub(r"(^|\s)#(\s.*|$)", "", line).split():
            indented = line[0].isspace()
            if not indented:
                heading = " ".join(words[:1 + (words[0] in ("folder", "hero", "part", "track"))])
            with telling(f"{path.parent.name}/{path.name}:{count}", heading):
                take(words, indented)


def describe(table, name, entry):
    if name in table:
        raise ValueError(f"there is another {name}")
    table[name] = entry


AMOUNT = r"(\d+\.?\d*|\.\d+)"
NUMBER = "[+-]?" + AMOUNT
KINDS = {                               # of an option's value: its pattern, and what the author is told to write
    "number": (NUMBER, "a number such as -6.5"),
    "amount": (AMOUNT, "a number from 0 on, such as 6.5"),
    "count": (r"[1-9]\d*", "a whole number such as 3"),
    "glide": (f"{NUMBER}(>{NUMBER})*", "a number, or several such as 300>600"),
    "pair": (f"{AMOUNT}:{AMOUNT}", "two numbers such as 30:0.8"),
    "tremor": (f"{AMOUNT}(:{AMOUNT})?", "a number, or two such as 5:0.6"),
    "length": (f"{AMOUNT}|ring", "a number or ring"),
    "note": (r"[a-g][#b]?-?\d", "a note such as c4"),
    "vowel": (f"[a-z]+:{AMOUNT}", "a vowel and a number, such as a:20"),
    "programs": (r"[\d:]+(\+[\d:]+)*", "a number, or several such as 33+32"),
    "loop": ("yes|no", "yes or no"),
    "out": ("mix|stems", "mix or stems"),
    "text": (".+", "a name"),
}


def options(**kinds):
    """{word: kind}, from the words of each kind"""
    return {word: kind for kind, words in kinds.items() for word in words.split()}


class Options(dict):
    """Words of a recipe and their values: loud 60 pan -20. `known` has the kind of each."""

    def __init__(self, words, known):
        for word, value in zip(words[::2], [*words[1::2], ""]):
            if word not in known:
                raise ValueError(f"there is no option {word}")
            if word in self:
                raise ValueError(f"{word} stands there twice")
            pattern, wanted = KINDS[known[word]]
            if not re.fullmatch(pattern, value):
                raise ValueError(f"{word}: {value or 'nothing'} isn't {wanted}")
            self[word] = value

    def number(self, word, default=0.0):
        return float(self.get(word, default))
