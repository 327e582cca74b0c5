"""A mistake in a clip book is told in one line, with file and line."""
import subprocess
import sys
import tempfile
import unittest
from pathlib import Path

TOOL = Path(__file__).resolve().parents[2] / "tools/clips/bake.py"
BOOK = """files clips/
rig
  body BODY - 0,0
clip nod 20
  8      body 3
  event: 17 bounce
"""


class Clips(unittest.TestCase):
    def bake(self, text):
        with tempfile.TemporaryDirectory() as folder:
            Path(folder, "a.clips").write_text(text)
            made = subprocess.run([sys.executable, "-B", TOOL, "a.clips", "out"], cwd=folder, capture_output=True, text=True)
            return made.stderr

    def test_tell_their_mistakes(self):
        self.assertEqual(self.bake(BOOK), "")
        for right, wrong, told in [
            ("event:", "evnt:", "4: nod: 'evnt:' is neither a pose, a part nor event"),
            ("nod 20", "nod", "4: nod needs a length: so many frames, 30 a second"),
            ("clip nod", "clp nod", "4: 'clp' begins neither a clip nor a pose (NAME = ...)"),
            ("clip nod", "clip nod 9\n  4      body 3\nclip nod", "6: nod stands there twice"),
            ("nod 20", "nod 20 form rest", "4: nod: there is no 'form' for a clip"),
            ("17 bounce", "x17 bounce", "4: nod: can't be read: invalid literal for int() with base 10: 'x17'"),
        ]:
            with self.subTest(wrong):
                self.assertEqual(self.bake(BOOK.replace(right, wrong)), f"a.clips:{told}\n")


if __name__ == "__main__":
    unittest.main()
