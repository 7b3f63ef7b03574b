"""The short sounds. Each function gives the sound of its name, with _ for -."""

import math

from synth import (RATE, TAU, add, band, bass, bell, fade, lowpass, noise, pitch, rope, shape, silence, thumb_piano,
                   tone, whistle, wood)


def knock(frequency, decay=0.05):
    """Something hard on wood."""
    return tone(decay * 6, frequency, ((1, 0.8, 1), (2.7, 0.35, 0.5), (5.1, 0.2, 0.25)), decay=decay, attack=0.0005)


def run(instrument, notes, step, gain=0.7):
    """Notes one after another, each ringing on."""
    result = []
    for i, note in enumerate(notes.split()):
        add(result, instrument(pitch(note)), i * step, gain)
    return result


def voice(seconds, glide, vowel=(750, 1250)):
    """A small creature: a buzz through two formants."""
    phase = 0.0
    buzz = []
    for i in range(int(seconds * RATE)):
        phase = (phase + glide(i / RATE) / RATE) % 1
        buzz.append(1 - 2 * phase)
    mouth = [a + 0.6 * b for a, b in zip(band(buzz, vowel[0], 0.25), band(buzz, vowel[1], 0.2))]
    return shape(mouth, [(0, 0), (0.015, 1), (seconds * 0.6, 0.7), (seconds, 0)])


def sweep(seconds, low, high, top=0.5):
    """Air that rushes past."""
    rise = lambda t: low + (high - low) * math.sin(math.pi * min(1, t / seconds)) ** 1.5
    return shape(band(noise(seconds, 7), rise, 0.5), [(0, 0), (seconds * top, 1), (seconds, 0)])


def click():
    return add(knock(820, 0.018), knock(1640, 0.008), 0, 0.4)


def pop():
    return tone(0.14, lambda t: 380 + 2600 * t, ((1, 1, 1),), decay=0.04)


def whoosh():
    return sweep(0.32, 350, 1700, 0.35)


def scratch():
    """One stroke of a coin over foil."""
    return shape(band(noise(0.13, 21), 3400, 0.7), [(0, 0), (0.02, 1), (0.07, 0.6), (0.13, 0)])


def throw():
    stretch = tone(0.2, lambda t: 190 + 900 * t, ((1, 0.6, 1), (2, 0.3, 0.7)), decay=0.09)
    return add(add([], stretch, 0, 0.7), sweep(0.34, 500, 2600, 0.4), 0.05, 1.1)


def stone_hit():
    result = add([], knock(240, 0.05), 0, 0.9)
    add(result, band(noise(0.05, 5, 0.012), 2100, 0.8), 0, 1.2)
    for at, frequency in ((0.07, 900), (0.115, 1150), (0.15, 1020)):  # crumbs
        add(result, knock(frequency, 0.009), at, 0.28)
    return result


def wood_thud():
    return add(knock(128, 0.08), band(noise(0.05, 2, 0.015), 600, 0.7), 0, 0.6)


def wood_crack():
    result = add([], knock(180, 0.06), 0.045, 0.9)
    for i, (at, frequency) in enumerate(((0, 1900), (0.018, 1300), (0.03, 2400), (0.047, 950), (0.085, 1500))):
        add(result, band(noise(0.04, 10 + i, 0.008), frequency, 0.35), at, 2.4)
    return add(result, knock(520, 0.02), 0.12, 0.4)


def rope_snap():
    result = band(noise(0.06, 4, 0.01), 2700, 0.5)
    add(result, rope(147, 0.5, soft=0.1), 0.004, 0.7)
    swing = tone(0.3, lambda t: 520 - 900 * t, ((1, 0.5, 1),), decay=0.08)
    return add(result, swing, 0.01, 0.5)


def rope_twang():
    return add(add([], knock(240, 0.03), 0, 0.6), rope(110, 0.4, soft=0.3), 0.004, 1.0)


def animal_fall():
    return fade(voice(0.7, lambda t: 760 - 560 * t, (700, 1150)), 0.2)


def animal_hit():
    squeak = voice(0.24, lambda t: 430 + 420 * math.sin(math.pi * min(1, t / 0.2)), (900, 1700))
    return add(add([], knock(160, 0.05), 0, 0.7), squeak, 0.02, 1.0)


def animal_laugh():
    result = []
    for i in range(5):
        start = 560 - 26 * i
        add(result, voice(0.11, lambda t, s=start: s - 500 * t, (820, 1350)), i * 0.125, 1 - 0.1 * i)
    return result


def animal_sleep():
    breath = band(noise(0.9, 8), lambda t: 380 + 260 * t, 0.3)
    return shape(breath, [(0, 0), (0.5, 0.8), (0.9, 0)])


def coin():
    return add(add([], bell(pitch("B5"), 0.25), 0, 0.6), bell(pitch("E6"), 0.55), 0.07, 0.9)


def star():
    return run(bell, "G5 C6 E6 G6", 0.06, 0.6)


def notice():
    return add(add([], wood(pitch("E5")), 0, 0.8), wood(pitch("A5")), 0.13, 0.9)


def countdown():
    return add(knock(660, 0.03), wood(pitch("E5"), 0.2), 0, 0.4)


def countdown_end():
    return add(add(knock(880, 0.03), wood(pitch("A5"), 0.5), 0, 0.8), bell(pitch("A5"), 0.6), 0, 0.5)


def win():
    result = run(thumb_piano, "G4 C5 E5", 0.13)
    for note in "C4 E5 G5 C6".split():
        add(result, thumb_piano(pitch(note), 1.2), 0.42, 0.6)
        add(result, rope(pitch(note) / 2, 1.2), 0.42, 0.3)
    add(result, star(), 0.62, 0.35)
    return result


def lose():
    result = []
    for at, note, length in ((0, "G4", 0.26), (0.28, "F#4", 0.26), (0.56, "F4", 0.75)):
        f = pitch(note)
        last = length > 0.5
        add(result, voice(length, lambda t, f=f, w=last: f * (1 - (0.05 * t if w else 0)) * (
            1 + (0.02 * math.sin(TAU * 6 * t) if w else 0)), (500, 950)), at, 0.8)
        add(result, bass(f / 2, length), at, 0.5)
    return result


def level_up():
    result = run(thumb_piano, "C5 E5 G5 C6", 0.085)
    add(result, run(bell, "E6 G6 C7", 0.07, 0.4), 0.34)
    return add(result, rope(pitch("C4"), 1.0), 0.34, 0.6)


def chest_open():
    creak = voice(0.28, lambda t: 95 + 190 * t + 25 * math.sin(TAU * 17 * t), (420, 1100))
    result = add([], creak, 0, 0.5)
    add(result, wood_thud(), 0.27, 0.6)
    return add(result, run(bell, "C6 E6 G6 B6 D7", 0.055, 0.45), 0.3)


def heal():
    result = run(thumb_piano, "F5 A5 C6", 0.09, 0.6)
    return add(result, whistle(pitch("C6"), 0.5), 0.1, 0.25)


def fire():
    flame = shape(lowpass(noise(0.6, 6), 900), [(0, 0), (0.08, 1), (0.25, 0.6), (0.6, 0)])
    for i in range(6):
        add(flame, band(noise(0.02, 20 + i, 0.004), 1800 + 300 * i, 0.5), 0.06 + 0.07 * i, 0.9)
    return flame


def ice():
    return add(run(bell, "E7 B6 G#6 D7 F#6", 0.045, 0.5), band(noise(0.1, 9, 0.02), 4200, 0.4), 0, 0.8)


def thunder():
    result = band(noise(0.09, 11, 0.02), 2500, 0.9)
    rumble = shape(lowpass(noise(0.9, 12), 170), [(0, 0), (0.05, 1), (0.3, 0.5), (0.9, 0)])
    return add(result, rumble, 0.03, 3.5)


def splash():
    """Something falls softly into a cloud."""
    return fade(add(lowpass(noise(0.35, 13, 0.09), 700), tone(0.2, lambda t: 260 - 500 * t, decay=0.06), 0, 0.4))


def firecracker():
    return add(band(noise(0.16, 17, 0.025), 1800, 1.2), lowpass(noise(0.3, 18, 0.07), 260), 0, 2.5)


# name: loudest sample
LOUDNESS = {
    "scratch": 0.35,
    "click": 0.45, "pop": 0.5, "whoosh": 0.4, "throw": 0.6, "stone-hit": 0.75, "wood-thud": 0.7, "wood-crack": 0.75,
    "rope-snap": 0.7, "animal-hit": 0.65, "animal-laugh": 0.55, "animal-sleep": 0.25, "coin": 0.5, "star": 0.55,
    "notice": 0.55, "countdown": 0.55, "countdown-end": 0.6, "win": 0.75, "lose": 0.65, "level-up": 0.7,
    "chest-open": 0.65, "heal": 0.5, "fire": 0.55, "ice": 0.5, "thunder": 0.75, "splash": 0.5,
    "rope-twang": 0.65, "animal-fall": 0.55, "firecracker": 0.7,
}


def make(name):
    return fade(globals()[name.replace("-", "_")]())
