#!/usr/bin/python3
"""Hands the game's texts to translators as one sheet, and takes them back into data/texts.

languages.py write SHEET.csv     a new sheet: a row for each text, a column for each language
languages.py read SHEET.csv      takes over what was changed in it since then, unless something in it is wrong
"""
import csv
import hashlib
import json
import sys
from pathlib import Path

DATA = Path(__file__).resolve().parent.parent / "data"
NAME = "Name"                                   # the column that names the text
WRITTEN = "Leave this as it is"                 # what stood in each cell, in short: by it one sees which were changed
OLDER = {"Opis": NAME, "Tekst": "English"}      # headings of sheets that were made before that column


def read_json(file):
    return json.loads(file.read_text(encoding="utf-8"))


def columns(data):
    """The heading of each language, by its code."""
    languages = read_json(data / "languages.json")
    heading = {one["code"]: one.get("csv_tag", one["name_english"]) for one in languages}
    if len(set(heading.values())) < len(languages):
        raise ValueError("data/languages.json has two languages with one code or name")
    return heading


def entries(table):
    for group, texts in table.items():
        for key, translations in texts.items():
            yield ".".join(filter(None, ("language", group, key))), translations


def cleaned(text):
    return text.replace("\r\n", "\n").replace("%S", "%s").removesuffix("\n")


def short(text):
    return hashlib.blake2b(cleaned(text).encode(), digest_size=4).hexdigest()


def new_rows(data, heading):
    for table in sorted((data / "texts").glob("*.json")):
        for name, translations in entries(read_json(table)):
            texts = [translations.get(code, "") for code in heading]
            yield [name, *texts, " ".join(f"{code}:{short(text)}" for code, text in zip(heading, texts))]


def write(data, sheet):
    """Never over a file: it may hold what a translator has sent back."""
    heading = columns(data)
    rows = [[NAME, *heading.values(), WRITTEN], *new_rows(data, heading)]
    try:
        with open(sheet, "x", encoding="utf-8-sig", newline="") as file:    # the mark by which spreadsheets know UTF-8
            csv.writer(file).writerows(rows)
    except FileExistsError:
        raise ValueError(f"{sheet} is there already; 'languages.py read' takes over what was changed in it, "
                         "and a new sheet needs another name")
    except OSError:                             # such as a full disk: half a sheet would be in the way of the next one
        Path(sheet).unlink(missing_ok=True)
        raise


def was_written(row, code, text):
    return f"{code}:{short(text)}" in row.get(WRITTEN, "").split()


def changes(row, heading):
    """What was written into the sheet, by language. A cell that was emptied is none: nothing is ever deleted."""
    for code, tag in heading.items():
        text = cleaned(row.get(tag, ""))
        if text.strip() and not was_written(row, code, text):
            yield code, text


def misplaced(rows):
    """What would put texts under another language: cells are known by their place alone."""
    tags = rows[0]
    for tag in sorted({tag for tag in tags if tags.count(tag) > 1}):
        yield f"row 1 has the heading {tag!r} twice"
    for number, row in enumerate(rows, 1):
        if any(row) and len(row) != len(tags):
            yield f"row {number} ({row[0]}) has {len(row)} cells instead of {len(tags)}"


def mistakes(lines, texts, heading):
    """What nobody would notice in the game: names and headings that it doesn't know, and lost places for numbers."""
    fields = lines[0].keys() if lines else []
    for tag in fields - {NAME, WRITTEN, *heading.values()}:
        yield f"no language has the heading {tag!r}; there are {', '.join(heading.values())}"
    seen = set()
    for row in lines:
        name = row[NAME]
        if name not in texts:
            yield f"no text is called {name!r}"
        elif name in seen:
            yield f"{name} stands there twice"
        else:
            places = texts[name].get("en", "").count("%s")
            for code, text in changes(row, heading):
                if text.count("%s") != places:
                    yield f"{name} ({heading[code]}) needs {places or 'no'} %s"
            if not row.get(WRITTEN, True):
                yield f"{name} has lost what stood under {WRITTEN!r}"
        seen.add(name)


def translate(name, translations, row, heading):
    """Others may have changed the same text since: it is told before it goes."""
    for code, text in changes(row, heading):
        old = translations.get(code, "")
        if old != text and not was_written(row, code, old):
            print(f"{name} ({heading[code]}) had been changed to {old!r}; now it is {text!r}")
        translations[code] = text
    for code, tag in heading.items():
        if tag in row and code not in translations:
            print("no text for this language:", name, f"({tag})")


def without_empty_end(row, width=0):
    while len(row) > width and not row[-1].strip():
        row = row[:-1]
    return row


def rows_of(sheet):
    """Where numbers have a comma, spreadsheets put semicolons between the columns. Any row may end in empty ones."""
    try:
        with open(sheet, encoding="utf-8-sig", newline="") as file:
            between = max(",;\t", key=file.readline().count)
            file.seek(0)
            rows = list(csv.reader(file, strict=True, delimiter=between))
    except UnicodeDecodeError:
        raise ValueError(f"{sheet} must be saved as UTF-8")
    tags = without_empty_end(rows[0]) if rows else []
    return [tags, *(without_empty_end(row, len(tags)) for row in rows[1:])]


def read(data, sheet):
    rows = rows_of(sheet)
    is_older = bool(rows) and not OLDER.keys().isdisjoint(rows[0])
    if is_older:
        rows[0] = [OLDER.get(tag, tag) for tag in rows[0]]
    for tag in (NAME,) if is_older else (NAME, WRITTEN):
        if not rows or tag not in rows[0]:
            raise ValueError(f"{sheet} has no column {tag!r}; 'languages.py write' makes one")
    lines = [dict(zip(rows[0], row)) for row in rows[1:] if any(row)]
    heading = columns(data)
    tables = {file: read_json(file) for file in sorted((data / "texts").glob("*.json"))}
    texts = {name: translations for table in tables.values() for name, translations in entries(table)}
    if wrong := list(misplaced(rows)) or list(mistakes(lines, texts, heading)):
        raise ValueError("nothing is changed, since\n  " + "\n  ".join(wrong))
    for row in lines:
        name, translations = row[NAME], texts[row[NAME]]
        is_kept = name.startswith("language.gs_")
        open_to = {code: tag for code, tag in heading.items() if not is_kept or code not in translations}
        if translations.get("translate") is not False:
            translate(name, translations, row, open_to)
    for file, table in tables.items():
        file.write_text(json.dumps(table, ensure_ascii=False, indent=2) + "\n", encoding="utf-8")


if __name__ == "__main__":
    commands = {"write": write, "read": read}
    if len(sys.argv) != 3 or sys.argv[1] not in commands:
        sys.exit(__doc__)
    try:
        commands[sys.argv[1]](DATA, sys.argv[2])
    except (OSError, ValueError, csv.Error) as fault:
        sys.exit(f"languages.py: {fault}")
