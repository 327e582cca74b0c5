"""The translators' sheet: what is changed in it goes into the tables, and nothing else changes them."""
import contextlib
import csv
import io
import json
import resource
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

    def read(self, *rows, heading=("Name", "English", "Polish"), written="changed"):
        with open(self.sheet, "w", newline="") as file:
            csv.writer(file).writerows([[*heading, languages.WRITTEN], *([*row, written] for row in rows)])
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

    def test_is_never_written_over(self):
        self.sheet.write_text("from a translator")
        with self.assertRaisesRegex(ValueError, "is there already; 'languages.py read' takes over"):
            languages.write(self.data, self.sheet)
        self.assertEqual(self.sheet.read_text(), "from a translator")

    def test_is_whole_or_not_there(self):
        zoo = self.table.parent / "zoo.json"
        zoo.write_text("{")
        with self.assertRaises(ValueError):
            languages.write(self.data, self.sheet)
        self.assertFalse(self.sheet.exists(), "it would be in the way of the next one")
        zoo.unlink()
        self.fill({"yes": {"en": "Yes" * 10_000}})
        limits = resource.getrlimit(resource.RLIMIT_FSIZE)
        self.addCleanup(resource.setrlimit, resource.RLIMIT_FSIZE, limits)
        resource.setrlimit(resource.RLIMIT_FSIZE, (4096, limits[1]))    # as a full disk
        with self.assertRaises(OSError):
            languages.write(self.data, self.sheet)
        self.assertFalse(self.sheet.exists())

    def test_changes_what_may_be_translated(self):
        texts, _ = self.read(["language.yes", 'a "b"\nof 5 %\n', "b"], ["language.gs_new", "x", "x"], ["language.brand", "x", "x"],
                                ["language.left", "%S more", "%s"])
        self.assertEqual(texts, {"yes": {"en": 'a "b"\nof 5 %', "pl": "b"}, "gs_new": {"en": "New", "pl": "Nowa"},
                                 "brand": {"translate": False, "en": "Zenko"}, "left": {"en": "%s more", "pl": "%s"}})

    def test_may_have_other_signs_between_its_columns(self):
        for sign in ";\t":
            self.fill({"yes": {"en": "Yes"}})
            self.sheet.write_text(f"Name{sign}Polish{sign}{languages.WRITTEN}\nlanguage.yes{sign}Tak, tak{sign}changed\n{sign}{sign}\n")
            with contextlib.redirect_stdout(io.StringIO()):
                languages.read(self.data, self.sheet)
            self.assertEqual(json.loads(self.table.read_text())[""], {"yes": {"en": "Yes", "pl": "Tak, tak"}})

    def test_may_end_in_empty_columns(self):
        head, row = f"Name,Polish,{languages.WRITTEN}", "language.yes,Pewnie,changed"
        for more_tags, more_cells in [("", ",,"), (",,", ""), (",", ",, ,"), (", ,", ",")]:
            with self.subTest(head=more_tags, row=more_cells), contextlib.redirect_stdout(io.StringIO()):
                self.fill({"yes": {"en": "Yes", "pl": "Tak"}})
                self.sheet.write_text(f"{head}{more_tags}\n{row}{more_cells}\n,,,,,\n")
                languages.read(self.data, self.sheet)
                self.assertEqual(json.loads(self.table.read_text())[""], {"yes": {"en": "Yes", "pl": "Pewnie"}})
        for more_tags in "", ",", ",,":
            self.sheet.write_text(f"{head}{more_tags}\n{row},a note,\n")
            with self.assertRaisesRegex(ValueError, r"row 2 \(language.yes\) has 4 cells instead of 3"):
                languages.read(self.data, self.sheet)

    def test_may_be_an_older_one(self):
        self.fill({"yes": {"en": "Yes", "pl": "Tak"}})
        self.sheet.write_text("Opis,Tekst,Polish\nlanguage.yes,Yes,Pewnie\n")
        with contextlib.redirect_stdout(io.StringIO()):
            languages.read(self.data, self.sheet)
        self.assertEqual(json.loads(self.table.read_text())[""], {"yes": {"en": "Yes", "pl": "Pewnie"}})

    def test_never_deletes(self):
        for emptied in "", " ":
            texts, told = self.read(["language.yes", emptied], heading=("Name", "Polish"))
            self.assertEqual((texts["yes"], told), ({"en": "Yes", "pl": "Tak"}, ""))
        self.fill({"yes": {"en": "Yes"}})
        self.assertIn("no text for this language: language.yes (Polish)", self.read(["language.yes", "Yes", ""])[1])

    def test_gives_a_new_language_also_what_is_kept_in_the_others(self):
        self.fill({"gs_new": {"en": "New"}})
        texts, _ = self.read(["language.gs_new", "Newer", "Nowa"])
        self.assertEqual(texts, {"gs_new": {"en": "New", "pl": "Nowa"}})

    def test_of_one_translator_leaves_what_another_has_changed(self):
        languages.write(self.data, self.sheet)
        first, second = (self.sheet.read_text().replace(*change) for change in [("Jeszcze %s", "%s jeszcze"), ("Tak", "Pewnie")])
        told = io.StringIO()
        with contextlib.redirect_stdout(told):
            for text in (first, second, first.replace("%s jeszcze", "%s!")):
                self.sheet.write_text(text)
                languages.read(self.data, self.sheet)
        texts = json.loads(self.table.read_text())[""]
        self.assertEqual((texts["yes"]["pl"], texts["left"]["pl"]), ("Pewnie", "%s!"))
        self.assertEqual(told.getvalue(), "language.left (Polish) had been changed to '%s jeszcze'; now it is '%s!'\n")

    def test_with_a_mistake_changes_nothing_and_is_told_all_of_them(self):
        before = self.table.read_text()
        with self.assertRaises(ValueError) as fault:
            self.read(["language.yess", "x", "x"], ["language.left", "%s left", "Jeszcze"], ["language.yes", "Yes", "x"],
                      ["language.yes", "Yes", "x"], heading=("Name", "English", "Polsh"))
        for wrong in "'Polsh'", "'language.yess'", "language.yes stands there twice":
            self.assertIn(wrong, str(fault.exception))
        with self.assertRaisesRegex(ValueError, r"language.left \(Polish\) needs 1 %s"):
            self.read(["language.left", "%s left", "Jeszcze"])
        with self.assertRaisesRegex(ValueError, "language.yes has lost what stood under"):
            self.read(["language.yes", "Yes", "x"], written="")
        self.assertEqual(self.table.read_text(), before)

    def test_puts_no_text_under_another_language(self):
        before, tags = self.table.read_text(), ("Name", "English", "Polish")
        for heading, row, told in [
            (("Name", "Polish", "Polish"), ["Tak", "Yes"], "row 1 has the heading 'Polish' twice"),
            (tags, ["Yes", "", "Tak"], r"row 2 \(language.yes\) has 5 cells instead of 4"),
            (tags, ["Yes"], r"row 2 \(language.yes\) has 3 cells instead of 4"),
        ]:
            with self.subTest(told), self.assertRaisesRegex(ValueError, told):
                self.read(["language.yes", *row], heading=heading)
        self.assertEqual(self.table.read_text(), before)

    def test_has_a_column_for_each_language(self):
        known = {"name_english": "English", "code": "en"}
        for copied in {"code": "pl"}, {"name_english": "Polish"}:
            (self.data / "languages.json").write_text(json.dumps([known, known | copied]))
            with self.assertRaisesRegex(ValueError, "two languages with one code or name"):
                languages.write(self.data, self.sheet)

    def test_unreadable_files_change_nothing(self):
        before = self.table.read_text()
        for heading in "English,Polish", "Name,Polish":  # the second is from before one saw what was changed
            self.sheet.write_text(heading + "\na,b\n")
            with self.assertRaisesRegex(ValueError, "has no column"):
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
