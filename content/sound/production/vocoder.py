"""Takes a recorded voice apart into pitch, timbre and breath, and puts it together again with another pitch, pace or size of mouth."""
import numpy as np
from scipy import signal

RATE, HOP, FFT = 22050, 110, 1024      # one frame every 5 ms
BANDS = (0, 1000, 2500, 4500, 11025)


def pitch(x, low=130, high=520):
    """Hz for every frame, 0 where there is none: autocorrelation, then the smoothest road through the candidates."""
    frames, size = len(x) // HOP + 1, 2 * RATE // low
    padded = np.pad(signal.sosfilt(signal.butter(2, [60, 1200], "band", fs=RATE, output="sos"), x), size)
    lags = np.arange(RATE // high, RATE // low + 1)
    score = np.zeros((frames, len(lags)))
    for i in range(frames):
        part = padded[i * HOP + size // 2:i * HOP + size // 2 + size]
        spectrum = np.fft.rfft(part, 2 * size)
        same = np.fft.irfft(np.abs(spectrum) ** 2)[lags]
        energy = np.concatenate([[0], np.cumsum(part ** 2)])
        score[i] = same / (np.sqrt(energy[size - lags] * (energy[size] - energy[lags])) + 1e-3)
    score -= np.linspace(0, 0.08, len(lags))          # of two octaves, the higher
    cost, back = score[0], np.zeros((frames, len(lags)), int)
    jump = np.abs(np.subtract.outer(np.log(lags), np.log(lags))) * 4
    for i in range(1, frames):
        road = cost[None, :] - jump
        back[i] = road.argmax(1)
        cost = score[i] + road.max(1)
    at, path = int(cost.argmax()), []
    for i in range(frames - 1, -1, -1):
        path.append(at)
        at = back[i][at]
    path = np.array(path[::-1])
    power = np.sqrt(np.convolve(x ** 2, np.ones(2 * HOP) / (2 * HOP), "same")[::HOP][:frames])
    power = np.pad(power, (0, frames - len(power)))
    voiced = (score[np.arange(frames), path] > 0.5) & (power > 0.05 * power.max())
    return np.where(signal.medfilt(voiced.astype(float), 5) > 0, RATE / lags[path], 0.0)


def timbre(x, f0):
    """The spectral envelope (log power) of every frame, without the traces of the pitch."""
    padded, out = np.pad(x, FFT), np.zeros((len(f0), FFT // 2 + 1))
    quefrency, bins = np.arange(FFT) / RATE, np.arange(FFT // 2 + 1)
    quefrency = np.minimum(quefrency, quefrency[::-1] + 1 / RATE)
    for i, f in enumerate(f0):
        f = f or 300
        half = int(1.5 * RATE / f)
        window = np.hanning(2 * half + 1)
        part = padded[FFT + i * HOP - half:FFT + i * HOP + half + 1] * window
        power = np.abs(np.fft.rfft(part / np.sqrt((window ** 2).sum()), FFT)) ** 2 + 1e-9
        width = f * 2 / 3 * FFT / RATE / 2
        total = np.concatenate([[0], np.cumsum(np.concatenate([power[:0:-1], power, power[-2::-1]]))])
        centre = bins + len(power) - 1 + 0.5
        at = np.arange(len(total))
        power = (np.interp(centre + width, at, total) - np.interp(centre - width, at, total)) / (2 * width)
        cepstrum = np.fft.irfft(np.log(power + 1e-10)) * np.sinc(f * quefrency) * (1.3 - 0.3 * np.cos(2 * np.pi * f * quefrency))
        out[i] = np.fft.rfft(cepstrum).real
    return out


def breath(x, f0):
    """Share of noise in each band of each frame."""
    out = np.ones((len(f0), len(BANDS) - 1))
    for b in range(len(BANDS) - 1):
        y = np.pad(signal.sosfiltfilt(signal.butter(2, [max(BANDS[b], 60), min(BANDS[b + 1], 10900)], "band", fs=RATE, output="sos"), x), 1200)
        for i, f in enumerate(f0):
            if f:
                lag, middle = int(round(RATE / f)), 1200 + i * HOP
                best = 0
                for l in range(lag - 1, lag + 2):
                    a, c = y[middle - l - 60:middle + 60], y[middle - 60:middle + l + 60]
                    best = max(best, (a * c).sum() / np.sqrt((a * a).sum() * (c * c).sum() + 1e-12))
                out[i, b] = 1 - best
    return np.clip(out, 0.003, 1)


def impulse(log_power):
    """The shortest sound with this spectrum."""
    cepstrum = np.fft.irfft(log_power / 2)
    cepstrum[1:FFT // 2] *= 2
    cepstrum[FFT // 2 + 1:] = 0
    return np.exp(np.fft.rfft(cepstrum))


def mouth(envelope, size):
    """size > 1: a larger person. Moves every resonance down by that factor."""
    bins = np.arange(envelope.shape[1])
    return np.stack([np.interp(bins * size, bins, frame) for frame in envelope])


def sing(f0, envelope, noise_share, seed=1):
    """Sound from frames of pitch (0 = none), log spectrum and noise share."""
    random, out = np.random.default_rng(seed), np.zeros(len(f0) * HOP + 2 * FFT)
    edges = (np.array(BANDS[:-1]) + np.array(BANDS[1:])) / 2
    frequency = np.linspace(0, RATE / 2, FFT // 2 + 1)
    at = 0.0
    while at < len(f0) * HOP - 1:
        frame = int(at / HOP)
        f = f0[frame]
        step = RATE / f if f else HOP / 2
        noise = np.interp(frequency, edges, noise_share[frame]) if f else np.ones(len(frequency))
        start, shift = int(at), at - int(at)
        pulse = np.zeros(len(frequency), complex)
        if f:
            pulse = impulse(envelope[frame] + np.log(np.maximum(1 - noise, 1e-4))) * np.sqrt(step) * np.exp(-2j * np.pi * np.arange(len(frequency)) * shift / FFT)
            pulse[:int(60 * FFT / RATE)] = 0
        hiss = random.standard_normal(int(at + step) - start)
        pulse = pulse + impulse(envelope[frame] + np.log(noise)) * np.fft.rfft(hiss, FFT)
        out[start:start + FFT] += np.fft.irfft(pulse)
        at += step
    return out[:len(f0) * HOP]
