"""Speaks Chinese with the recorded syllables of gcin-voice: each is taken apart, and a whole sentence gets one melody, one rhythm, one breath."""
import json, re, subprocess
from functools import cache
from pathlib import Path
import numpy as np
import soundfile
from scipy import signal
from vocoder import HOP, RATE, breath, pitch, sing, timbre

HERE = Path(__file__).resolve().parent
BANK = Path("/usr/share/gcin-voice/ogg")
FRAME = HOP / RATE

INITIALS = dict(zip("b p m f d t n l g k h j q x zh ch sh r z c s".split(), "ㄅㄆㄇㄈㄉㄊㄋㄌㄍㄎㄏㄐㄑㄒㄓㄔㄕㄖㄗㄘㄙ"))
FINALS = {"a": "ㄚ", "o": "ㄛ", "e": "ㄜ", "ai": "ㄞ", "ei": "ㄟ", "ao": "ㄠ", "ou": "ㄡ", "an": "ㄢ", "en": "ㄣ", "ang": "ㄤ", "eng": "ㄥ", "er": "ㄦ",
          "i": "ㄧ", "ia": "ㄧㄚ", "ie": "ㄧㄝ", "iao": "ㄧㄠ", "iu": "ㄧㄡ", "ian": "ㄧㄢ", "in": "ㄧㄣ", "iang": "ㄧㄤ", "ing": "ㄧㄥ", "iong": "ㄩㄥ",
          "u": "ㄨ", "ua": "ㄨㄚ", "uo": "ㄨㄛ", "uai": "ㄨㄞ", "ui": "ㄨㄟ", "uan": "ㄨㄢ", "un": "ㄨㄣ", "uang": "ㄨㄤ", "ong": "ㄨㄥ",
          "ü": "ㄩ", "üe": "ㄩㄝ", "üan": "ㄩㄢ", "ün": "ㄩㄣ"}
BREAKS = {"，": .24, "、": .14, "；": .34, "：": .3, "。": .48, "？": .5, "！": .45, "……": .55, "—": .3, ",": .24, ".": .48, "?": .5, "!": .45, "…": .3}

def zhuyin(syllable):
    """"zhuang" -> "ㄓㄨㄤ\""""
    whole = {"yi": "i", "yu": "ü", "wu": "u", "yue": "üe", "yuan": "üan", "yun": "ün", "yin": "in", "ying": "ing", "you": "iu", "yong": "iong", "wei": "ui", "wen": "un", "weng": "ong", "ng": "en", "n": "en", "m": "en"}
    if syllable in whole: return FINALS[whole[syllable]]
    if syllable[0] == "y": return FINALS["i" + syllable[1:]]
    if syllable[0] == "w": return FINALS["u" + syllable[1:]]
    initial = re.match("(zh|ch|sh|[bpmfdtnlgkhjqxrzcs])?", syllable)[0]
    final = syllable[len(initial):]
    if initial in ("j", "q", "x"): final = re.sub("^u", "ü", final)
    if initial in ("zh", "ch", "sh", "r", "z", "c", "s") and final == "i": final = ""
    return INITIALS.get(initial, "") + (FINALS[final] if final else "")


@cache
def recorded(name):
    """The recording with the longest vowel, whatever its tone; None if there is none."""
    best = None
    for path in sorted(BANK.glob(f"{name}*/5.ogg")):
        if path.parent.name.rstrip("1234") != name: continue
        x = np.pad(soundfile.read(path)[0], (0, 4 * HOP))
        x = signal.resample_poly(x, 1, 2)          # they have 44100 samples a second, the vocoder half of that
        f0 = pitch(x)
        if best is None or (f0 > 0).sum() > (best[1] > 0).sum(): best = x, f0
    return best if best and (best[1] > 0).sum() > 18 else None


@cache
def names():
    return sorted({path.parent.name.rstrip("1234") for path in BANK.glob("*/5.ogg")}, key=len)


def spliced(name):
    """The beginning of one syllable and the vowel of another, for the few that were not recorded."""
    initial = name[0] if name[0] in INITIALS.values() else ""
    rest = name[len(initial):]
    vowel = next(n for n in names() if n.endswith(rest) and n != name and len(n) <= len(rest) + 1 and recorded(n))
    noise, envelope, start = syllable(vowel)
    if not initial: return noise[start:], envelope[start:], 0
    begin = next(n for n in sorted(names(), key=lambda n: n[1:2] != rest[0]) if n[0] == initial and n != name and recorded(n))
    first_noise, first, first_start = syllable(begin)
    keep = first_start or 12                       # m, n, l are voiced: their first 60 ms
    return np.vstack([first_noise[:keep], noise[start:]]), np.vstack([first[:keep], envelope[start:]]), first_start


@cache
def syllable(name):
    """A recorded syllable, cut to what sounds: (noise share, timbre, first voiced frame). Its own melody is not used, so any tone will do."""
    if not recorded(name): return spliced(name)
    x, f0 = recorded(name)
    envelope, noise = timbre(x, f0), breath(x, f0)
    power = 10 * np.log10([np.mean(x[max(0, i * HOP - HOP):i * HOP + HOP] ** 2) + 1e-9 for i in range(len(f0))])
    voiced = np.flatnonzero(f0)
    loud = np.median(power[voiced])
    start = voiced[0]
    first = np.flatnonzero(power > loud - 38)[0]
    if start - first < 6: first = start = max(first, np.flatnonzero(power > loud - 15)[0])
    last = min(voiced[-1], np.flatnonzero(power > loud - 12)[-1])
    # One loudness for all, and no fading towards the end, as if something followed
    level = np.convolve(np.pad(power, 4, "edge"), np.ones(9) / 9, "valid")
    lift = np.where(np.arange(len(f0)) > start + 8, np.clip(loud - level, -6, 7), 0) * .7 - loud - 12
    noise[start:last + 1] = np.where(f0[start:last + 1, None] > 0, noise[start:last + 1], .3)
    return noise[first:last + 1], (envelope + lift[:, None] * np.log(10) / 10)[first:last + 1], start - first


def stretched(frames, count):
    at = np.linspace(0, len(frames) - 1, count)
    low = at.astype(int)
    high = np.minimum(low + 1, len(frames) - 1)
    return frames[low] + (at - low)[:, None] * (frames[high] - frames[low])


TONES = {0: (-1.5, -3.5), 1: (4, 4), 2: (-3.5, 3.5), 3: (-5, -6.5), 4: (5.5, -4.5)}   # where each tone begins and aims at, in semitones


def melody(tones, lengths, last_of_phrase, question):
    """The voice is a weight on a spring that is pulled from tone to tone, so one colours the next."""
    out, state, speed, push = [], TONES[tones[0]][0] * .6, 0.0, 0.0
    total, done, strength = sum(lengths), 0, 48.0
    for i, (tone, length) in enumerate(zip(tones, lengths)):
        begin, end = TONES[tone]
        if tone == 3 and last_of_phrase[i]: begin, end = -6.5, -4
        if tone == 0 and i: begin = end = {3: 0.5, 4: -5, 1: -2, 2: -1, 0: -3.5}[tones[i - 1]]
        weak = .6 if tone == 0 else 1
        for k in range(length):
            share = k / length
            target = begin + (end - begin) * min(1, share * 1.15) + 1.2 - 3.6 * (done + k) / total
            if question: target += 3 * max(0, (done + k) / total - .7) / .3
            s = strength * weak
            for _ in range(2):                      # third order, critically damped
                dt = FRAME / 2
                push += dt * (s ** 3 * (target - state) - 3 * s * s * speed - 3 * s * push)
                speed += dt * push
                state += dt * speed
            out.append(state)
        done += length
    return np.array(out)


def phrase(words, voice, question, final, seed):
    """One stretch without a pause."""
    syllables = [(s, t, i == len(word) - 1 and len(word) > 1, i == 0) for word in words for i, (s, t) in enumerate(word)]
    tones = [t for _, t, _, _ in syllables]
    for i in range(len(tones) - 1):                # a low tone before a low tone rises
        if tones[i] == 3 and tones[i + 1] == 3 and not (i + 2 < len(tones) and tones[i + 2] == 3 and syllables[i + 1][3]): tones[i] = 2
    random = np.random.default_rng(seed)
    parts, lengths = [], []
    for i, (name, _, word_end, _) in enumerate(syllables):
        noise, envelope, voiced = syllable(zhuyin(name))
        seconds = .19 * (0.68 if tones[i] == 0 else 1) * (1.06 if word_end else 1) * random.uniform(.96, 1.04)
        if i == len(syllables) - 1: seconds *= 1.42 if final else 1.28
        elif i == len(syllables) - 2: seconds *= 1.08
        seconds *= voice["pace"]
        consonant = min(voiced, int(min(voiced * FRAME, .095) * (.5 + .5 * voice["pace"]) / FRAME))
        vowel = max(int(seconds / FRAME) - consonant // 2, 14)
        both = np.hstack([noise, envelope])
        both = np.vstack([stretched(both[:voiced], consonant)] * (consonant > 0) + [stretched(both[voiced:], vowel)])
        both[:, 4:] += (-.5 if tones[i] == 0 else 0) - .6 * i / len(syllables)
        parts.append((both, consonant))
        lengths.append(len(both))
    f0 = melody(tones, lengths, [i == len(tones) - 1 for i in range(len(tones))], question)
    f0 += np.convolve(random.standard_normal(len(f0) + 40), np.hanning(41) / 6, "valid") * .25 * voice["life"]
    at = 0
    frames = np.vstack([p for p, _ in parts])
    pitches = voice["pitch"] * 2 ** (f0 * voice["range"] / 12)
    for i, (part, consonant) in enumerate(parts):
        pitches[at:at + consonant] = 0
        if i and not consonant:                    # vowel into vowel, or into m, n, l: no seam
            width = min(7, len(part) // 3, lengths[i - 1] // 3)
            frames[at - width:at + width] = stretched(frames[[at - width, at + width - 1]], 2 * width)
        at += len(part)
    frames[-10:, 4:] -= np.linspace(0, 3.5, 10)[:, None]
    return pitches, frames[:, 4:], frames[:, :4]


def numbers(text):
    """38400 -> 三万八千四百; digits in codes one by one."""
    digits = "零一二三四五六七八九"
    def read(n):
        if n >= 10000: return read(n // 10000) + "万" + (("零" if n % 10000 < 1000 else "") + read(n % 10000) if n % 10000 else "")
        out = ""
        for value, name in (1000, "千"), (100, "百"), (10, "十"):
            if n >= value:
                out += ("" if value == 10 and n < 20 and not out else digits[n // value]) + name
                n %= value
                if 0 < n < value // 10: out += "零"
        return out + (digits[n] if n else "")
    text = re.sub(r"(?<=\d),(?=\d{3})", "", text)
    text = re.sub(r"(\d{4})(?=年)|0\d+|\d{6,}", lambda m: "".join(digits[int(d)] for d in m[0]), text)
    return re.sub(r"\d+", lambda m: read(int(m[0])) or "零", text)


@cache
def read(text):
    heard = subprocess.run(["node", HERE / "pinyin.mjs"], input=numbers(text) + "\n", capture_output=True, text=True, check=True).stdout
    return json.loads(heard)[0]


def speak(text, voice):
    """voice: pitch (Hz), range, pace, life. Returns frames of pitch, timbre and noise share."""
    out, words, seed = [], [], len(text)
    tokens = read(text) + ["。"]
    for i, token in enumerate(tokens):
        if isinstance(token, list):
            words.append(token)
            continue
        if re.search("[A-Za-z]", token): raise ValueError(f'Tell cast.yaml how "{token}" is said in Chinese: {text}')
        gap = max([seconds for sign, seconds in BREAKS.items() if sign in token], default=0)
        if not gap or not words: continue
        out.append(phrase(words, voice, "？" in token, gap > .4, seed + i))
        silence = int(gap * voice["pace"] / FRAME)
        out.append((np.zeros(silence), np.full((silence, out[0][1].shape[1]), -25.0), np.ones((silence, 4))))
        words = []
    return [np.concatenate(part) for part in zip(*out[:-1])]
