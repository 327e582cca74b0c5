#!/usr/bin/python3
"""Hands the game's texts to translators as one sheet, and takes them back into data/texts.

languages.py write SHEET.csv     a row for each text, a column for each language
languages.py read SHEET.csv      rewrites the tables; tells on its way what the sheet lacks
"""
import csv
import json
import sys
from pathlib import Path

DATA = Path(__file__).resolve().parent.parent / "data"
NAME = "Opis"                                   # the column that names the text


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


def translate(name, translations, row, heading):
    """What the sheet says, in the order of the languages. What it leaves empty is shown in English."""
    if row is None:
        print("ERROR: no text in list -", name)
        return dict.fromkeys(heading, "")
    told = {}
    for code, tag in heading.items():
        if row.get(tag):
            told[code] = cleaned(row[tag])
            continue
        print("ERROR: no text for this language -", name, f"({tag})")
        if code == "en":
            told[code] = translations[code]
    return told


def read(data, sheet):
    with open(sheet, encoding="utf-8-sig", newline="") as file:
        lines = csv.DictReader(file, strict=True)
        if NAME not in (lines.fieldnames or []):
            raise ValueError(f"{sheet} has no column {NAME}")
        rows = {row[NAME]: row for row in lines}
    heading = columns(data)
    tables = {file: read_json(file) for file in sorted((data / "texts").glob("*.json"))}
    for file, table in tables.items():          # all of them could be read
        for name, translations in entries(table):
            kept = name.startswith("language.gs_") or translations.get("translate") is False
            if not kept:
                new = translate(name, translations, rows.get(name), heading)
                translations.clear()
                translations.update(new)
        file.write_text(json.dumps(table, ensure_ascii=False, indent=2) + "\n", encoding="utf-8")


if __name__ == "__main__":
    commands = {"write": write, "read": read}
    if len(sys.argv) != 3 or sys.argv[1] not in commands:
        sys.exit(__doc__)
    try:
        commands[sys.argv[1]](DATA, sys.argv[2])
    except (OSError, ValueError, csv.Error) as fault:
        sys.exit(f"languages.py: {fault}")
