"""What the tutorial's animals say: a babble as long as their words, and the same for the same words."""

import pathlib

from effects import voice
from synth import add, fade

CONTENT = pathlib.Path(__file__).parents[2] / "content"
VOWELS = ((800, 1250), (420, 2000), (340, 2300), (500, 950), (360, 800))  # a e i o u
MOST = 14  # syllables
STEP = 0.095  # seconds from one to the next

# Spoken without being a line of a guide: the rows 126 to 133 of the sound table, some praise, and the question for a name.
OTHERS = {**{str(text): str(text) for text in range(20265, 20273)}, "510021": "50270162"}
PRAISE = {"praise-1": "好准！", "praise-2": "就是这样！", "praise-3": "太棒啦！"}


def rows(path):
    return [line.split("\t") for line in path.read_text(encoding="utf-8").splitlines()]


def spoken():
    """The name of each voice with its Chinese words."""
    texts = {row[0]: row[1] for row in rows(CONTENT / "languages" / "tutorial.txt") if len(row) > 1}
    head, *guides = rows(CONTENT / "tables" / "tableNewbee.txt")
    column = head.index("talkContentID")
    named = {row[column]: row[column] for row in guides if row[column]} | OTHERS
    return {name: texts[text] for name, text in named.items() if text in texts} | PRAISE


def babble(words):
    letters = [letter for letter in words if letter.isalpha()][:MOST]
    result = []
    for place, letter in enumerate(letters):
        last = place == len(letters) - 1
        start = 470 + 35 * (ord(letter) // 5 % 5)
        slope = 0 if not last else 900 if words.endswith("？") else -700
        say = voice(0.17 if last else 0.085, lambda t: start + slope * t, VOWELS[ord(letter) % 5])
        add(result, say, place * STEP)
    return fade(result)
