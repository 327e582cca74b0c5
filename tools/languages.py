#!/usr/bin/python3
"""Hands the game's texts to translators as one sheet, and takes them back into data/texts.

languages.py write SHEET.csv     a row for each text, a column for each language
languages.py read SHEET.csv      takes over what the sheet says, unless something in it is wrong
"""
import csv
import json
import sys
from pathlib import Path

DATA = Path(__file__).resolve().parent.parent / "data"
NAME = "Name"                                   # the column that names the text


def read_json(file):
    return json.loads(file.read_text(encoding="utf-8"))


def columns(data):
    """The heading of each language, by its code."""
    return {one["code"]: one.get("csv_tag", one["name_english"]) for one in read_json(data / "languages.json")}


def entries(table):
    for group, texts in table.items():
        for key, translations in texts.items():
            yield ".".join(filter(None, ("language", group, key))), translations


def write(data, sheet):
    heading = columns(data)
    with open(sheet, "w", encoding="utf-8-sig", newline="") as file:    # the mark by which spreadsheets know UTF-8
        rows = csv.DictWriter(file, [NAME, *heading.values()])
        rows.writeheader()
        for table in sorted((data / "texts").glob("*.json")):
            for name, translations in entries(read_json(table)):
                rows.writerow({NAME: name} | {tag: translations.get(code, "") for code, tag in heading.items()})


def cleaned(text):
    return text.replace("\r\n", "\n").replace("%S", "%s").removesuffix("\n")


def misplaced(rows):
    """What would put texts under another language: cells are known by their place alone."""
    tags = rows[0]
    for tag in sorted({tag for tag in tags if tags.count(tag) > 1}):
        yield f"row 1 has the heading {tag!r} twice"
    for number, row in enumerate(rows, 1):
        if row and len(row) != len(tags):
            yield f"row {number} ({row[0]}) has {len(row)} cells instead of {len(tags)}"


def mistakes(lines, texts, heading):
    """What nobody would notice in the game: names and headings that it doesn't know, and lost places for numbers."""
    fields = lines[0].keys() if lines else []
    for tag in fields - {NAME, *heading.values()}:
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
            for tag in heading.values():
                if row.get(tag) and cleaned(row[tag]).count("%s") != places:
                    yield f"{name} ({tag}) needs {places or 'no'} %s"
        seen.add(name)


def translate(name, translations, row, heading):
    """What the sheet says. What it leaves empty is shown in English; languages that it hasn't stay as they are."""
    for code, tag in heading.items():
        if row.get(tag):
            translations[code] = cleaned(row[tag])
        elif tag in row:
            print("no text for this language:", name, f"({tag})")
            if code != "en":
                translations.pop(code, None)


def rows_of(sheet):
    """Where numbers have a comma, spreadsheets put semicolons between the columns."""
    try:
        with open(sheet, encoding="utf-8-sig", newline="") as file:
            between = max(",;\t", key=file.readline().count)
            file.seek(0)
            return list(csv.reader(file, strict=True, delimiter=between))
    except UnicodeDecodeError:
        raise ValueError(f"{sheet} must be saved as UTF-8")


def read(data, sheet):
    rows = rows_of(sheet)
    if not rows or NAME not in rows[0]:
        raise ValueError(f"{sheet} has no column {NAME}")
    lines = [dict(zip(rows[0], row)) for row in rows[1:] if row]
    heading = columns(data)
    tables = {file: read_json(file) for file in sorted((data / "texts").glob("*.json"))}
    texts = {name: translations for table in tables.values() for name, translations in entries(table)}
    if wrong := list(misplaced(rows)) or list(mistakes(lines, texts, heading)):
        raise ValueError("nothing is changed, since\n  " + "\n  ".join(wrong))
    for row in lines:
        name, translations = row[NAME], texts[row[NAME]]
        if not name.startswith("language.gs_") and translations.get("translate") is not False:
            translate(name, translations, row, heading)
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
