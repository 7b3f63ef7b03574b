"""Instruments and filters of a toy world: wood, rope, wool. A sound is a list of samples."""

import array
import math
import random
import subprocess

RATE = 32000
TAU = 2 * math.pi


def silence(seconds):
    return [0.0] * int(seconds * RATE)


def pitch(name):
    """Frequency of a note such as C4, F#5 or Bb3."""
    step = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}[name[0]]
    step += name.count("#") - name.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(name[-1]) - 4)


def add(target, sound, at=0.0, gain=1.0, wrap=False):
    """Lays a sound into another. With `wrap` what rings on after the end comes in at the start, as a loop needs it."""
    start = int(at * RATE)
    size = len(target)
    if not wrap and start + len(sound) > size:
        target.extend([0.0] * (start + len(sound) - size))
        size = len(target)
    for i, sample in enumerate(sound, start):
        target[i % size] += sample * gain
    return target


def tone(seconds, frequency, partials=((1, 1.0, 1.0),), decay=0.2, attack=0.002):
    """Decaying sines: (multiple, loudness, share of the decay time). The frequency may change over time."""
    result = silence(seconds)
    glide = frequency if callable(frequency) else lambda t: frequency
    phase = 0.0
    for i in range(len(result)):
        t = i / RATE
        phase += TAU * glide(t) / RATE
        rise = min(1.0, t / attack) if attack else 1.0
        result[i] = rise * sum(
            loud * math.sin(phase * multiple) * math.exp(-t / (decay * share)) for multiple, loud, share in partials)
    return fade(result)


def noise(seconds, seed=1, decay=None):
    chance = random.Random(seed)
    return [chance.uniform(-1, 1) * (math.exp(-i / RATE / decay) if decay else 1) for i in range(int(seconds * RATE))]


def band(sound, frequency, width=1.0):
    """What lies round a frequency, which may change over time. A smaller width rings longer."""
    center = frequency if callable(frequency) else lambda t: frequency
    low = mid = 0.0
    result = []
    for i, sample in enumerate(sound):
        f = 2 * math.sin(math.pi * min(center(i / RATE), RATE / 6) / RATE)
        low += f * mid
        mid += f * (sample - low - width * mid)
        result.append(mid * width)
    return result


def lowpass(sound, frequency):
    keep = math.exp(-TAU * frequency / RATE)
    last = 0.0
    result = []
    for sample in sound:
        last = sample + (last - sample) * keep
        result.append(last)
    return result


def shape(sound, points):
    """Loudness over time by straight lines through (seconds, gain)."""
    result = []
    place = 0
    for i, sample in enumerate(sound):
        t = i / RATE
        while place + 2 < len(points) and t >= points[place + 1][0]:
            place += 1
        (t0, g0), (t1, g1) = points[place], points[place + 1]
        result.append(sample * (g0 + (g1 - g0) * min(1.0, max(0.0, (t - t0) / (t1 - t0)))))
    return result


def fade(sound, seconds=0.01):
    """Ends without a click."""
    count = min(len(sound), int(seconds * RATE))
    for i in range(count):
        sound[-1 - i] *= i / count
    return sound


# --- instruments: (frequency, seconds) -> sound


def wood(frequency, seconds=0.5):
    """A marimba's bar."""
    return tone(seconds, frequency, ((1, 0.8, 1), (3.93, 0.22, 0.25), (9.2, 0.08, 0.08)), decay=0.22)


def thumb_piano(frequency, seconds=0.9):
    return tone(seconds, frequency, ((1, 0.75, 1), (2, 0.12, 0.7), (5.4, 0.14, 0.12)), decay=0.34)


def bell(frequency, seconds=1.0):
    return tone(seconds, frequency, ((1, 0.5, 1), (2.76, 0.2, 0.5), (5.4, 0.1, 0.25)), decay=0.35)


def bass(frequency, seconds=0.6):
    return tone(seconds, frequency, ((1, 0.9, 1), (2, 0.25, 0.5), (3, 0.08, 0.3)), decay=0.35, attack=0.008)


def rope(frequency, seconds=0.9, soft=0.5):
    """A plucked string: noise that runs round and loses its edge on each way."""
    chance = random.Random(int(frequency * 10))
    period = RATE / frequency
    line = lowpass([chance.uniform(-1, 1) for _ in range(int(period))], 1200 + 5000 * (1 - soft))
    middle = sum(line) / len(line)
    line = [sample - middle for sample in line]  # else the string would settle off its place
    keep = 0.5 ** (period / RATE / 0.22)  # half as loud every 0.22 s
    result = []
    last = 0.0
    for i in range(int(seconds * RATE)):
        sample = line[i % len(line)]
        line[i % len(line)] = keep * (0.5 * sample + 0.5 * last)
        last = sample
        result.append(sample * 1.6)
    return fade(result, 0.05)


def whistle(frequency, seconds=0.6):
    breath = band(noise(seconds, int(frequency)), frequency, 0.15)
    result = []
    phase = 0.0
    for i in range(int(seconds * RATE)):
        t = i / RATE
        swing = 1 + 0.006 * min(1.0, t * 3) * math.sin(TAU * 5.2 * t)
        phase += TAU * frequency * swing / RATE
        result.append(0.5 * math.sin(phase) + 0.06 * math.sin(2 * phase) + 0.25 * breath[i])
    end = max(seconds - 0.07, 0.05)
    return shape(result, [(0, 0), (0.045, 1), (end, 0.75), (seconds, 0)])


def wool(frequencies, seconds):
    """A soft chord that swells and sinks."""
    result = silence(seconds)
    for i in range(len(result)):
        t = i / RATE
        result[i] = sum(math.sin(TAU * f * t) + 0.3 * math.sin(TAU * f * 2.003 * t) for f in frequencies)
    return shape(result, [(0, 0), (seconds * 0.35, 1), (seconds * 0.7, 0.8), (seconds, 0)])


def shaker(seconds=0.07, seed=3):
    return band(noise(seconds, seed, 0.02), 5200, 0.9)


# --- files


def room(sound, amount=0.16, wrap=False):
    """A small wooden room. A loop is gone through twice, so that its end is still heard in its beginning."""
    size = len(sound)
    echo = [0.0] * size
    for delay, keep in ((0.0297, 0.62), (0.0371, 0.6), (0.0411, 0.58), (0.0437, 0.56)):
        length = int(delay * RATE)
        line = [0.0] * length
        for turn in range(2 if wrap else 1):
            last = turn == 1 or not wrap
            for i in range(size):
                place = i % length if not turn else (i + size) % length
                out = line[place]
                line[place] = sound[i] + out * keep
                if last:
                    echo[i] += out
    echo = lowpass(echo, 2600)
    return [dry + amount * wet for dry, wet in zip(sound, echo)]


def save(name, channels, peak, quality):
    """Writes an Ogg file whose loudest sample is `peak`."""
    loudest = max(max(abs(sample) for sample in channel) for channel in channels)
    frames = array.array("h", (int(32767 * peak / loudest * sample) for frame in zip(*channels) for sample in frame))
    subprocess.run(
        ["oggenc", "--quiet", "--raw", "--raw-rate", str(RATE), "--raw-chan", str(len(channels)), "--serial", "1",
         "--discard-comments", "-q", str(quality), "-o", name, "-"],
        input=frames.tobytes(), check=True)
