"""The loops. Chords and melodies are written bar by bar; four beats make a bar."""

from synth import RATE, add, bass, pitch, room, rope, shaker, silence, thumb_piano, whistle, wood, wool

CHORDS = {
    "C": "C4 E4 G4 C5", "Dm": "D4 F4 A4 D5", "Em": "B3 E4 G4 B4", "F": "C4 F4 A4 C5", "G": "B3 D4 G4 B4",
    "Am": "C4 E4 A4 C5", "E": "B3 E4 G#4 B4", "Bb": "D4 F4 Bb4 D5", "Gm": "D4 G4 Bb4 D5", "C7": "C4 E4 G4 Bb4",
}


class Loop:
    def __init__(self, tempo, chords):
        self.beat = 60 / tempo
        self.chords = chords.split()
        self.seconds = len(self.chords) * 4 * self.beat
        self.sides = [silence(self.seconds), silence(self.seconds)]
        self.known = {}

    def play(self, instrument, note, at, gain, side=0.0, **options):
        """At a beat. The side goes from -1, left, to 1, right."""
        key = (instrument, note, tuple(options.items()))
        if key not in self.known:
            self.known[key] = instrument(pitch(note), **options)
        for channel, share in zip(self.sides, (1 - max(0, side), 1 + min(0, side))):
            add(channel, self.known[key], at * self.beat, gain * share, wrap=True)

    def melody(self, instrument, text, gain, side=0.0, held=False):
        """NOTE:BEATS, with - for a rest and | between bars."""
        at = 0.0
        for bar in text.strip().split("|"):
            end = at + 4
            for word in bar.split():
                note, beats = word.split(":")
                if note != "-":
                    options = {"seconds": round(float(beats) * self.beat * 0.95, 3)} if held else {}
                    self.play(instrument, note, at, gain, side, **options)
                at += float(beats)
            assert at == end, bar
        assert at == 4 * len(self.chords), at

    def broken_chords(self, instrument, order, gain, side=0.0):
        """Tones of each chord by number, evenly over the bar; - rests."""
        for bar, chord in enumerate(self.chords):
            tones = CHORDS[chord].split()
            for i, tone in enumerate(order):
                if tone != "-":
                    soft = 1.0 if i % 2 == 0 else 0.75
                    self.play(instrument, tones[int(tone)], bar * 4 + i * 4 / len(order), gain * soft, side)

    def bass_line(self, beats, gain):
        for bar, chord in enumerate(self.chords):
            root = chord[:2] if chord[1:2] in ("b", "#") else chord[0]
            fifth = {"C": "G", "D": "A", "E": "B", "F": "C", "G": "D", "A": "E", "Bb": "F"}[root]
            for i, beat in enumerate(beats):
                self.play(bass, (fifth + "2" if i % 2 else root + "2"), bar * 4 + beat, gain)

    def cloth(self, gain):
        """Long soft chords below everything."""
        for bar, chord in enumerate(self.chords):
            sound = wool([pitch(note) for note in CHORDS[chord].split()[:3]], 4.6 * self.beat)
            for channel in self.sides:
                add(channel, sound, bar * 4 * self.beat, gain, wrap=True)

    def shake(self, beats, gain, sound=None):
        sound = sound or shaker()
        for bar in range(len(self.chords)):
            for i, beat in enumerate(beats):
                for channel, share in zip(self.sides, (0.6, 1.0)):
                    add(channel, sound, (bar * 4 + beat) * self.beat, gain * (1 if i % 2 else 0.6) * share, wrap=True)

    def mix(self):
        return [room(side, wrap=True) for side in self.sides]


def home():
    loop = Loop(92, "C Am F G C Em F G F G Em Am Dm G C C")
    loop.melody(thumb_piano, """
        E5:1 G5:1 E5:.5 D5:.5 C5:1 | C5:.5 E5:.5 A5:2 -:1 | A5:1 G5:.5 F5:.5 E5:1 F5:1 | G5:1.5 D5:.5 D5:1 -:1 |
        E5:1 G5:1 C6:1 B5:.5 A5:.5 | G5:1.5 E5:.5 B4:1 -:1 | A4:.5 C5:.5 F5:1 E5:.5 D5:.5 C5:1 | D5:2.5 -:1.5 |
        C6:1 A5:1 F5:.5 A5:.5 C6:1 | B5:1.5 G5:.5 D5:1 -:1 | B5:1 G5:1 E5:.5 G5:.5 B5:1 | A5:1.5 E5:.5 C5:1 -:1 |
        F5:.5 A5:.5 D6:1 C6:.5 A5:.5 F5:1 | G5:1 F5:.5 D5:.5 B4:1 D5:1 | C5:1 E5:1 G5:.5 E5:.5 C5:1 | C5:1.5 -:2.5
        """, 0.55, 0.15)
    loop.broken_chords(rope, "02132132", 0.2, -0.45)
    loop.bass_line((0, 2), 0.34)
    loop.cloth(0.022)
    loop.shake((1, 3), 0.1)
    return loop.mix()


def battle():
    loop = Loop(118, "Am Am F G Am Am Dm E F G C Am Dm Em Am E")
    loop.melody(wood, """
        A5:.5 -:.5 E5:.5 C5:.5 A4:1 -:1 | A4:.5 C5:.5 E5:.5 G5:.5 E5:1 -:1 |
        F5:.5 -:.5 C5:.5 A4:.5 C5:1 -:1 | G5:.5 F5:.5 D5:.5 B4:.5 D5:1 -:1 |
        A5:.5 -:.5 E5:.5 C5:.5 A4:1 -:1 | A4:.5 C5:.5 E5:.5 A5:.5 C6:1 -:1 |
        D6:.5 C6:.5 A5:.5 F5:.5 D5:1 F5:1 | E5:1 G#5:1 B5:1 -:1 |
        A5:1 F5:.5 A5:.5 C6:1 -:1 | B5:1 G5:.5 B5:.5 D6:1 -:1 | C6:.5 B5:.5 G5:.5 E5:.5 G5:1 -:1 |
        A5:.5 G5:.5 E5:.5 C5:.5 E5:1 -:1 | D5:.5 F5:.5 A5:.5 F5:.5 D5:1 -:1 | E5:.5 G5:.5 B5:.5 G5:.5 E5:1 -:1 |
        A5:1 C6:.5 A5:.5 E5:1 C5:1 | B4:.5 D5:.5 E5:.5 G#5:.5 B5:1 -:1
        """, 0.5, 0.2)
    loop.broken_chords(rope, "0-21-213", 0.3, -0.4)
    loop.bass_line((0, 1.5, 3), 0.4)
    loop.shake((0.5, 1, 1.5, 2.5, 3, 3.5), 0.1)
    loop.shake((1, 3), 0.22, wood(pitch("C6"), 0.08))
    return loop.mix()


def map_():
    loop = Loop(104, "F F Bb C F Dm Gm C7 Bb C Am Dm Gm C7 F F")
    loop.melody(whistle, """
        C5:1 F5:1 A5:1.5 G5:.5 | F5:1.5 G5:.5 A5:1 -:1 | Bb5:1 A5:.5 G5:.5 F5:1 D5:1 | E5:1 G5:2 -:1 |
        C5:1 F5:1 A5:1.5 Bb5:.5 | A5:1 F5:1 D5:1 -:1 | G5:1 Bb5:1 A5:.5 G5:.5 D5:1 | E5:1 C5:2 -:1 |
        D6:1.5 C6:.5 Bb5:1 F5:1 | G5:1 C6:2 -:1 | C6:1.5 B5:.5 A5:1 E5:1 | F5:1 A5:2 -:1 |
        Bb5:1 A5:1 G5:.5 F5:.5 D5:1 | E5:1 G5:1 Bb5:1 G5:1 | F5:2 C5:1 A4:1 | F5:2 -:2
        """, 0.3, 0.15, held=True)
    loop.broken_chords(rope, "0-1-2-1-", 0.26, -0.45)
    loop.broken_chords(wood, "--3---3-", 0.16, 0.5)
    loop.bass_line((0, 2), 0.4)
    loop.cloth(0.015)
    loop.shake((0.5, 1.5, 2.5, 3.5), 0.07)
    return loop.mix()


def spring():
    loop = Loop(124, "C C Am G C Am G C")
    loop.melody(whistle, """
        E5:.5 G5:.5 A5:.5 C6:.5 G5:1 G5:1 | E5:.5 G5:.5 D5:.5 E5:.5 C5:1 -:1 | A5:1 C6:.5 A5:.5 G5:.5 E5:.5 A5:1 |
        G5:.5 E5:.5 D5:.5 E5:.5 G5:1 -:1 | C6:1 D6:.5 C6:.5 A5:.5 G5:.5 E5:1 | A5:.5 G5:.5 E5:.5 D5:.5 E5:1 A4:1 |
        D5:.5 E5:.5 G5:.5 A5:.5 G5:.5 E5:.5 D5:1 | C5:1 C6:1 C5:1 -:1
        """, 0.3, 0.15, held=True)
    loop.broken_chords(rope, "0-2-3-2-", 0.26, -0.45)
    loop.bass_line((0, 2), 0.4)
    loop.shake((1, 1.5, 3), 0.22, wood(pitch("G5"), 0.08))
    return loop.mix()


LOOPS = {"music-home": home, "music-battle": battle, "music-map": map_, "music-spring": spring}
