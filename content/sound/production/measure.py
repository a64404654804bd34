#!/usr/bin/python3
"""Length, loudness and loop seam of finished files: ./measure.py ../Music/*.ogg"""
import sys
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


if __name__ == "__main__":
    print("seconds  LUFS  moment  peak dB  seam (jump from end to start, beside the usual step)")
    for path in sys.argv[1:]:
        x = load(path)
        seam, usual = np.abs(x[:, 0] - x[:, -1]).max(), np.percentile(np.abs(np.diff(x[:, :synth.RATE])), 99.5)
        print(f"{x.shape[1] / synth.RATE:7.3f} {integrated(x):6.1f} {synth.loudest_moment(x):6.1f} {20 * np.log10(np.abs(x).max() + 1e-9):7.1f}   {seam:.4f} / {usual:.4f}  {path}")
