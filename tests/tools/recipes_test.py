"""A mistake in a sound's recipe is told in one line, with file, sound and what should stand there."""
import sys
import tempfile
import unittest
from pathlib import Path

sys.dont_write_bytecode = True
sys.path.insert(0, str(Path(__file__).resolve().parents[2] / "tools/audio"))
import effects  # noqa: E402
import score  # noqa: E402
import voices  # noqa: E402


class Recipe(unittest.TestCase):
    def read(self, read, text):
        with tempfile.TemporaryDirectory() as folder:
            file = Path(folder) / "audio" / "hall.table"
            file.parent.mkdir()
            file.write_text(text)
            return read(file)

    def test_tells_its_mistakes(self):
        things = {"latch": effects.Effect("", 0, 0, 0, False, "latch", [])}
        table, song, voice = lambda file: effects.read_table(file, things), score.Score, voices.read_table
        for read, text, told in [
            (table, "door -20 10\n  latch 1 db -6dB", "2: door: db: -6dB isn't a number such as -6.5"),
            (table, "door -20 10\n  latch 1 db -6,5", "2: door: db: -6,5 isn't a number such as -6.5"),
            (table, "door -20 10\n  latch 1 db", "2: door: db: nothing isn't a number such as -6.5"),
            (table, "door -20 10\n  latch 1 bd -6", "2: door: there is no option bd"),
            (table, "door -20 10\n  air 500Hz 0/0/9", "2: door: 500Hz is no number"),
            (table, "door -20 10\n  air 500 0/9", "2: door: 0/9 isn't rise/hold/fall"),
            (table, "door -20dB\n  latch 1", "1: door: -20dB is no number"),
            (table, "door*3 -20\n  latch 1\ndoor_2 -20\n  latch 1", "3: door_2: there is another door_2"),
            (table, "door -20", " door: no source sounds in it"),
            (song, "tempo 90 loop ja", "1: tempo: loop: ja isn't yes or no"),
            (song, "part a F\ntrack harp program 46 from h4", "2: track harp: from: h4 isn't a note such as c4"),
            (song, "part a F H7", "1: part a: H7 is no chord such as Bb, Dm7 or F/A"),
            (voice, "hero a_cat tone c4\nyes m:5:0 hx:60", "2: yes: there is no hx"),
            (voice, "yes m", "1: yes: m needs its ms, such as m:60"),
            (voice, "yes -3 m:5 a", "1: yes: a needs its ms, such as a:60"),
        ]:
            with self.subTest(text), self.assertRaises(SystemExit) as end:
                self.read(read, text)
            self.assertEqual(str(end.exception), "audio/hall.table:" + told)


if __name__ == "__main__":
    unittest.main()
