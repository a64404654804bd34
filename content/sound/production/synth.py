"""The workshop in which every sound of the game is made: glass, wood, paper, felt and one small room.

A sound is a mono numpy array at RATE. `Take` lays sounds out in time and stereo, adds the room and writes the file.
"""
import subprocess
import numpy as np
from scipy import signal

RATE = 44100
NOTES = {n: i for i, n in enumerate(["C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"])}


def hz(note):
    """"A4" -> 440"""
    return 440.0 * 2 ** ((NOTES[note[:-1]] + 12 * int(note[-1]) - 57) / 12)


def time(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def noise(seconds, seed=1):
    return np.random.default_rng(seed).standard_normal(int(seconds * RATE))


def band(x, low, high, order=2):
    low, high = max(low, 10), min(high, RATE * 0.49)
    return signal.sosfilt(signal.butter(order, [low, high], "band", fs=RATE, output="sos"), x)


def struck(frequency, partials, seconds, attack=0.002):
    """Something solid that is struck once: partials are (ratio, loudness, seconds until it has faded)."""
    t = time(seconds)
    x = sum(a * np.exp(-6.9 * t / d) * np.sin(2 * np.pi * frequency * r * t) for r, a, d in partials if frequency * r < 16000)
    return x * np.minimum(1, t / attack) * np.minimum(1, (seconds - t) / 0.01)


def glass(note, seconds=0.9, soft=0.5):
    """A thin cup, touched with felt. soft: 0 bright, 1 round."""
    s = 1 - soft
    return struck(hz(note), [(1, 1, seconds), (1.003, .35, seconds * .8), (2.32, .28 * s, seconds * .45), (4.25, .16 * s, seconds * .22), (6.63, .08 * s, seconds * .12)],
                  seconds, 0.0015 + 0.004 * soft)


def wood(note, seconds=0.16, soft=0.4):
    """A small block: the desk, a drawer, a knuckle."""
    s = 1 - soft
    knock = band(noise(0.012, 7), 300, 3500) * np.linspace(1, 0, int(0.012 * RATE)) ** 2
    x = struck(hz(note), [(1, 1, seconds), (2.57, .4 * s, seconds * .5), (4.1, .22 * s, seconds * .3)], seconds, 0.001)
    x[:len(knock)] += knock * 0.5 * s
    return x


def paper(seconds, low=1500, high=7000, swell=0.3, grain=60, seed=3):
    """A sheet that moves: filtered noise in small creases. swell: where in time it is loudest."""
    t = time(seconds) / seconds
    shape = np.where(t < swell, t / max(swell, 1e-3), (1 - t) / (1 - swell)) ** 1.5
    creases = np.interp(time(seconds), np.linspace(0, seconds, max(3, int(grain * seconds))), np.random.default_rng(seed).uniform(0.25, 1, max(3, int(grain * seconds))))
    return band(noise(seconds, seed), low, high) * shape * creases


def felt(note="D2", seconds=0.25):
    """The soft thump under a heavy thing."""
    t = time(seconds)
    return np.sin(2 * np.pi * hz(note) * (t + 0.012 * (1 - np.exp(-t * 60)))) * np.exp(-6.9 * t / seconds) * np.minimum(1, t / 0.004)


def hum(note, seconds, colour=0.4):
    """A lamp, a wire, a machine that is on."""
    t = time(seconds)
    return sum(colour ** k * np.sin(2 * np.pi * hz(note) * (k + 1) * t + k) for k in range(5))


def swell(x, rise, fall):
    """Fade in and out, in seconds."""
    t, end = np.arange(len(x)) / RATE, len(x) / RATE
    return x * np.clip(t / rise, 0, 1) ** 2 * np.clip((end - t) / fall, 0, 1) ** 2


def room(x, seconds=0.5, bright=4500, seed=5):
    """The same small furnished room for everything. Returns its answer in stereo."""
    t = time(seconds)
    answer = [signal.fftconvolve(x, band(np.random.default_rng(seed + side).standard_normal(len(t)) * np.exp(-6.9 * t / seconds), 180, bright)) for side in (0, 1)]
    return np.stack(answer) / np.sqrt(RATE * seconds / 14)


def k_weighted(x):
    """What the ear hears of it (ITU-R BS.1770), for any sample rate."""
    shelf, low = 1681.97, 38.135
    k, vh = np.tan(np.pi * shelf / RATE), 10 ** (3.99984 / 20)
    vb, q = vh ** 0.499667, 0.707175
    a0 = 1 + k / q + k * k
    x = signal.lfilter([(vh + vb * k / q + k * k) / a0, 2 * (k * k - vh) / a0, (vh - vb * k / q + k * k) / a0], [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0], x)
    k, q = np.tan(np.pi * low / RATE), 0.500327
    a0 = 1 + k / q + k * k
    return signal.lfilter([1, -2, 1], [1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0], x)


def loudest_moment(stereo):
    """LUFS of the loudest 0.4 s. A short click counts with the silence around it, as the ear counts it."""
    power = (k_weighted(stereo) ** 2).sum(0)
    window = int(0.4 * RATE)
    total = np.cumsum(np.concatenate([np.zeros(window), power, np.zeros(window)]))
    return -0.691 + 10 * np.log10(max((total[window:] - total[:-window]).max() / window, 1e-12))


class Take:
    """Sounds laid out in time. `loop`: what still sounds at the end goes on at the start."""

    def __init__(self, seconds, wet=0.16, tail=0.5, loop=False):
        self.length, self.wet, self.tail, self.loop = int(seconds * RATE), wet, tail, loop
        self.mix = np.zeros((2, self.length + int(12 * RATE)))

    def add(self, sound, at=0.0, gain=1.0, pan=0.0):
        start = int(at * RATE)
        angle = (pan + 1) * np.pi / 4
        self.mix[0, start:start + len(sound)] += sound * gain * np.cos(angle)
        self.mix[1, start:start + len(sound)] += sound * gain * np.sin(angle)
        return self

    def finished(self, lufs):
        wet = room(self.mix.mean(0), self.tail)[:, :self.mix.shape[1]]
        x = self.mix + wet * self.wet * 2
        if self.loop:
            rest, x = x[:, self.length:], x[:, :self.length].copy()
            while rest.shape[1]:
                part = rest[:, :self.length]
                x[:, :part.shape[1]] += part
                rest = rest[:, self.length:]
        else:
            x = x[:, :self.length] * np.clip((self.length - np.arange(self.length)) / (0.03 * RATE), 0, 1)
        x = x * 10 ** ((lufs - loudest_moment(x)) / 20)
        peak = np.abs(x).max()
        return x * min(1, 0.89 / peak)

    def write(self, path, lufs):
        write(self.finished(lufs), path)


def write(stereo, path, quality=4):
    path.parent.mkdir(parents=True, exist_ok=True)
    pcm = (np.clip(stereo.T, -1, 1) * 32767).astype("<i2").tobytes()
    subprocess.run(["oggenc", "-Q", "-r", "-R", str(RATE), "-C", str(stereo.shape[0]), "-q", str(quality), "-s", "1", "-o", str(path), "-"], input=pcm, check=True)
