#!/usr/bin/python3
"""Length, loudness and loop seam of finished files: ./measure.py ../Music/*.ogg

The last figure says by how many dB a sound stands out of the desktop's music, where it stands out most. Below 0 nobody hears it.
"""
import sys
from functools import cache
from pathlib import Path
import numpy as np
import soundfile
from scipy import signal
import synth


def load(path):
    """Stereo, as it is heard: one channel comes from both sides."""
    x, rate = soundfile.read(path, always_2d=True)
    return np.tile(signal.resample_poly(x.T, synth.RATE, rate, axis=1) if rate != synth.RATE else x.T, (2 // x.shape[1], 1))


def integrated(x):
    """LUFS of the whole, quiet passages gated out (BS.1770)."""
    block, step = int(.4 * synth.RATE), int(.1 * synth.RATE)
    total = np.concatenate([[0], np.cumsum((synth.k_weighted(x) ** 2).sum(0))])
    power = np.array([(total[i + block] - total[i]) / block for i in range(0, len(total) - 1 - block, step)]) + 1e-12
    if not len(power): return -99
    level = -0.691 + 10 * np.log10(power)
    power, level = power[level > -70], level[level > -70]
    return -0.691 + 10 * np.log10(power[level > -0.691 + 10 * np.log10(power.mean()) - 10].mean()) if len(power) else -99


def spectrum(x, size=2048):
    """Power in each third of an octave from 100 Hz to 8 kHz, 43 times a second."""
    x = np.pad(x, ((0, 0), (size, size)))
    frames = np.lib.stride_tricks.sliding_window_view(x, size, axis=1)[:, ::size // 2]
    hz = np.fft.rfftfreq(size, 1 / synth.RATE)
    bands = [np.argmin(abs(hz - centre)) if centre < 250 else (hz >= centre * 2 ** (-1 / 6)) & (hz < centre * 2 ** (1 / 6)) for centre in 100 * 2 ** (np.arange(20) / 3)]
    power = np.zeros((frames.shape[1], len(bands)))
    for side in frames:
        for at in range(0, len(side), 1000):
            part = np.abs(np.fft.rfft(side[at:at + 1000] * np.hanning(size))) ** 2
            power[at:at + 1000] += np.stack([part[:, band] if np.ndim(band) == 0 else part[:, band].sum(1) for band in bands], 1)
    return power


@cache
def music():
    """What the desktop's music reaches in one moment out of five; a loud tone also covers soft ones far from it."""
    power = np.percentile(spectrum(load(Path(__file__).resolve().parent.parent / "Music/3.ogg")), 80, axis=0)
    return power + power.max() / 160


def above_music(x):
    return 10 * np.log10((spectrum(x) / music()).max() + 1e-9)


if __name__ == "__main__":
    print("seconds  LUFS  moment  peak dB  seam (jump from end to start, beside the usual step)  above the music")
    for path in sys.argv[1:]:
        x = load(path)
        seam, usual = np.abs(x[:, 0] - x[:, -1]).max(), np.percentile(np.abs(np.diff(x[:, :synth.RATE])), 99.5)
        print(f"{x.shape[1] / synth.RATE:7.3f} {integrated(x):6.1f} {synth.loudest_moment(x):6.1f} {20 * np.log10(np.abs(x).max() + 1e-9):7.1f}   {seam:.4f} / {usual:.4f} {above_music(x):6.1f}  {path}")
