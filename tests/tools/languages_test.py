"""The translators' sheet: what it says goes into the tables, and nothing else changes them."""
import contextlib
import csv
import io
import json
import sys
import tempfile
import unittest
from pathlib import Path

sys.dont_write_bytecode = True
sys.path.insert(0, str(Path(__file__).resolve().parents[2] / "tools"))
import languages  # noqa: E402


class Sheet(unittest.TestCase):
    def setUp(self):
        self.folder = tempfile.TemporaryDirectory()
        self.addCleanup(self.folder.cleanup)
        self.data, self.sheet = Path(self.folder.name), Path(self.folder.name) / "languages.csv"
        self.table = self.data / "texts" / "start.json"
        self.table.parent.mkdir()
        (self.data / "languages.json").write_text(json.dumps(
            [{"name_english": "English", "code": "en", "csv_tag": "Tekst"}, {"name_english": "Polish", "code": "pl"}]))
        self.fill({"yes": {"en": "Yes", "pl": "Tak"}, "gs_new": {"en": "New", "pl": "Nowa"},
                   "brand": {"translate": False, "en": "Zenko"}})

    def fill(self, texts):
        self.table.write_text(json.dumps({"": texts}, indent=2) + "\n")

    def read(self, *rows):
        with open(self.sheet, "w", newline="") as file:
            csv.writer(file).writerows([["Opis", "Tekst", "Polish"], *rows])
        told = io.StringIO()
        with contextlib.redirect_stdout(told):
            languages.read(self.data, self.sheet)
        return json.loads(self.table.read_text())[""], told.getvalue()

    def test_comes_back_as_it_went(self):
        before = self.table.read_text()
        languages.write(self.data, self.sheet)
        with contextlib.redirect_stdout(io.StringIO()):
            languages.read(self.data, self.sheet)
        self.assertEqual(self.table.read_text(), before)

    def test_changes_what_may_be_translated(self):
        texts, told = self.read(["language.yes", 'a "%S"\nof 5 %\n', "b"], ["language.gs_new", "x", "x"], ["language.brand", "x", "x"])
        self.assertEqual(texts, {"yes": {"en": 'a "%s"\nof 5 %', "pl": "b"}, "gs_new": {"en": "New", "pl": "Nowa"},
                                 "brand": {"translate": False, "en": "Zenko"}})
        self.assertEqual(told, "")

    def test_tells_what_it_lacks(self):
        texts, told = self.read(["language.yes", "", ""])
        self.assertEqual(texts["yes"], {"en": "Yes"})
        self.assertEqual(told.count("no text for this language - language.yes"), 2)
        texts, told = self.read()
        self.assertEqual(texts["yes"], {"en": "", "pl": ""})
        self.assertIn("no text in list - language.yes", told)

    def test_unreadable_files_change_nothing(self):
        before = self.table.read_text()
        self.sheet.write_text("Tekst,Polish\na,b\n")
        with self.assertRaises(ValueError):
            languages.read(self.data, self.sheet)
        (self.table.parent / "zoo.json").write_text("{")
        with self.assertRaises(ValueError):
            self.read(["language.yes", "x", "x"])
        self.assertEqual(self.table.read_text(), before)


if __name__ == "__main__":
    unittest.main()
