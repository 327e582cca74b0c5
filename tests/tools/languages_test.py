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
            [{"name_english": "English", "code": "en"}, {"name_english": "Polnish", "code": "pl", "csv_tag": "Polish"}]))
        self.fill({"yes": {"en": "Yes", "pl": "Tak"}, "gs_new": {"en": "New", "pl": "Nowa"},
                   "brand": {"translate": False, "en": "Zenko"}, "left": {"en": "%s left", "pl": "Jeszcze %s"}})

    def fill(self, texts):
        self.table.write_text(json.dumps({"": texts}, indent=2) + "\n")

    def read(self, *rows, heading=("Name", "English", "Polish")):
        with open(self.sheet, "w", newline="") as file:
            csv.writer(file).writerows([heading, *rows])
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
        texts, told = self.read(["language.yes", 'a "b"\nof 5 %\n', "b"], ["language.gs_new", "x", "x"], ["language.brand", "x", "x"],
                                ["language.left", "%S more", "%s"])
        self.assertEqual(texts, {"yes": {"en": 'a "b"\nof 5 %', "pl": "b"}, "gs_new": {"en": "New", "pl": "Nowa"},
                                 "brand": {"translate": False, "en": "Zenko"}, "left": {"en": "%s more", "pl": "%s"}})
        self.assertEqual(told, "")

    def test_may_have_other_signs_between_its_columns(self):
        for sign in ";\t":
            self.fill({"yes": {"en": "Yes"}})
            self.sheet.write_text(f"Name{sign}Polish\nlanguage.yes{sign}Tak, tak\n")
            languages.read(self.data, self.sheet)
            self.assertEqual(json.loads(self.table.read_text())[""], {"yes": {"en": "Yes", "pl": "Tak, tak"}})

    def test_leaves_what_it_doesnt_speak_of(self):
        texts, told = self.read(["language.yes", ""], heading=("Name", "Polish"))
        self.assertEqual((texts["yes"], texts["left"]), ({"en": "Yes"}, {"en": "%s left", "pl": "Jeszcze %s"}))
        self.assertIn("no text for this language: language.yes (Polish)", told)

    def test_with_a_mistake_changes_nothing_and_is_told_all_of_them(self):
        before = self.table.read_text()
        with self.assertRaises(ValueError) as fault:
            self.read(["language.yess", "x", "x"], ["language.left", "%s left", "Jeszcze"], ["language.yes", "Yes", "x"],
                      ["language.yes", "Yes", "x"], heading=("Name", "English", "Polsh"))
        for wrong in "'Polsh'", "'language.yess'", "language.yes stands there twice":
            self.assertIn(wrong, str(fault.exception))
        with self.assertRaisesRegex(ValueError, r"language.left \(Polish\) needs 1 %s"):
            self.read(["language.left", "%s left", "Jeszcze"])
        self.assertEqual(self.table.read_text(), before)

    def test_puts_no_text_under_another_language(self):
        before, tags = self.table.read_text(), ("Name", "English", "Polish")
        for heading, row, told in [
            (("Name", "Polish", "Polish"), ["Tak", "Yes"], "row 1 has the heading 'Polish' twice"),
            (tags, ["Yes", "", "Tak"], r"row 2 \(language.yes\) has 4 cells instead of 3"),
            (tags, ["Yes"], r"row 2 \(language.yes\) has 2 cells instead of 3"),
        ]:
            with self.subTest(told), self.assertRaisesRegex(ValueError, told):
                self.read(["language.yes", *row], heading=heading)
        self.assertEqual(self.table.read_text(), before)

    def test_unreadable_files_change_nothing(self):
        before = self.table.read_text()
        self.sheet.write_text("English,Polish\na,b\n")
        with self.assertRaises(ValueError):
            languages.read(self.data, self.sheet)
        self.sheet.write_bytes("Name,Polish\nlanguage.yes,Proszę\n".encode("cp1250"))
        with self.assertRaisesRegex(ValueError, "must be saved as UTF-8"):
            languages.read(self.data, self.sheet)
        (self.table.parent / "zoo.json").write_text("{")
        with self.assertRaises(ValueError):
            self.read(["language.yes", "x", "x"])
        self.assertEqual(self.table.read_text(), before)


if __name__ == "__main__":
    unittest.main()
