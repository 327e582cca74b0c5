"""Draws sounds: pitch upwards, time to the right, strength from dark to bright, and the wave below."""
import zlib

import numpy as np

from sound import RATE, decibel

WIDTH, HEIGHT, WAVE = 230, 96, 22
LETTERS = dict(zip("abcdefghijklmnopqrstuvwxyz0123456789_-./ ", (
    "25755 65656 34443 65556 74647 74644 34553 55755 72227 11152 55655 44447 57755 65555 25552 65644 25573 65655 34216 "
    "72222 55557 55552 55775 55255 55222 71247 75557 26227 71747 71717 55711 74717 74757 71111 75757 75717 00007 00700 "
    "00002 11244 00000").split()))
COLOURS = np.array([[24, 20, 40], [70, 45, 110], [170, 60, 110], [245, 130, 70], [255, 235, 170]], float)


def spectrum(x):
    """60 Hz to 16 kHz, 70 dB from dark to bright."""
    mono, size = x.mean(axis=1), 2048 if len(x) < RATE * 4 else 4096
    mono = np.pad(mono, size // 2)
    starts = np.linspace(0, len(mono) - size, WIDTH).astype(int)
    frames = np.abs(np.fft.rfft(np.stack([mono[s:s + size] for s in starts]) * np.hanning(size), axis=1))
    edges = np.geomspace(60, 16000, HEIGHT + 1) * size / RATE
    rows = [frames[:, int(a):max(int(a) + 1, int(b))].max(axis=1) for a, b in zip(edges, edges[1:])]
    level = np.clip(1 + decibel(np.array(rows)[::-1] / frames.max()) / 70, 0, 1) * (len(COLOURS) - 1)
    picture = np.stack([np.interp(level, range(len(COLOURS)), COLOURS[:, c]) for c in range(3)], axis=2)
    wave = np.full((WAVE, WIDTH, 3), 24.0)
    for i, part in enumerate(np.array_split(np.abs(x).max(axis=1), WIDTH)):
        tall = int(part.max() ** 0.5 * WAVE / 2) if len(part) else 0
        wave[WAVE // 2 - tall:WAVE // 2 + tall + 1, i] = (150, 200, 170)
    return np.concatenate([picture, wave]).astype(np.uint8)


def write_text(canvas, x, y, text):
    for letter in text.lower():
        for row, bits in enumerate(LETTERS.get(letter, "00000")):
            for column in range(3):
                if int(bits) >> (2 - column) & 1:
                    canvas[y + 2 * row:y + 2 * row + 2, x + 2 * column:x + 2 * column + 2] = 235
        x += 8


def write_png(path, canvas):
    def chunk(kind, data):
        return len(data).to_bytes(4, "big") + kind + data + zlib.crc32(kind + data).to_bytes(4, "big")
    rows = b"".join(b"\0" + row.tobytes() for row in canvas)
    head = canvas.shape[1].to_bytes(4, "big") + canvas.shape[0].to_bytes(4, "big") + bytes([8, 2, 0, 0, 0])
    parts = chunk(b"IHDR", head) + chunk(b"IDAT", zlib.compress(rows, 9)) + chunk(b"IEND", b"")
    path.write_bytes(b"\x89PNG\r\n\x1a\n" + parts)


def draw(path, pictures, columns=7):
    """pictures: (title, spectrum)"""
    cell = HEIGHT + WAVE + 22
    canvas = np.full((cell * -(-len(pictures) // columns), (WIDTH + 8) * columns, 3), 45, np.uint8)
    for i, (title, picture) in enumerate(pictures):
        y, x = i // columns * cell, i % columns * (WIDTH + 8) + 4
        write_text(canvas, x, y + 6, title[:28])
        canvas[y + 20:y + 20 + HEIGHT + WAVE, x:x + WIDTH] = picture
    path.parent.mkdir(exist_ok=True)
    write_png(path, canvas)
