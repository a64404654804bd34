#!/usr/bin/python3
"""Plays the scores in scores/ and writes Music/<id>.ogg.   ./compose.py  makes all,  ./compose.py 8  only that one.

A score is text. After the title come settings, then sections in the order in which they sound:

    tempo 80   beats 3        quarter notes a minute, quarters in a bar
    once                      ends, instead of going on at its start
    sung                      has words: ./sing.py makes it

    [verse]                   a section. [verse2 = verse] takes over all lines of an earlier one that it doesn't write itself
    level   40 .. 55          how loudly it is played (0 to 100), from .. to. Several levels are spread over the section
    tempo   76                from here on;   slow 1.2  stretches the last bar
    chords  D | Bm7 | G A7    bars are divided evenly among what stands in them
    piano   D5 - E5 | F#5     notes: - holds on, . is silence, D4+F#4 together. Written at the start of a line: the instrument
    piano   figure r 1 2 3    a figure is played on every chord: r its bass note, o an octave above that, f the fifth between,
                              1 2 3 ... its notes from below. Bars of a figure take turns
    strings pad               holds the chords, as voices that move as little as they can
    vibes-12 ...              a line louder or softer than the section; an instrument may have several lines
    harp    off               silent in a section that takes over another's lines
"""
import re, struct, subprocess, sys, tempfile
from pathlib import Path
import numpy as np
import soundfile
from scipy import signal
import measure, synth
from synth import NOTES, RATE

HERE = Path(__file__).resolve().parent
FONT = "/usr/share/sounds/sf3/MuseScore_General_Full.sf3"
LOUDNESS = -20

#            bank, program, dB that make it an equal among the others, place (-1 left .. 1 right), darkest and brightest Hz, share of the hall, middle of its chords, lets notes ring on
ORCHESTRA = {
    "piano":    (8, 0, +1, -.12, 40, 2600, .30, 62, True),      # with felt on the strings
    "grand":    (8, 0, +2, .1, 40, 5200, .34, 64, True),
    "vibes":    (0, 11, -1, .3, 120, 5000, .5, 69, True),
    "celesta":  (0, 8, -4, -.35, 250, 6000, .55, 76, True),
    "harp":     (0, 46, -1, .4, 70, 5000, .45, 64, True),
    "tines":    (0, 4, -5, .2, 60, 2800, .4, 62, False),
    "guitar":   (0, 24, 0, -.35, 90, 4200, .35, 60, False),
    "archtop":  (0, 26, +4, -.2, 70, 2600, .35, 57, True),       # a jazz guitar with old strings
    "kalimba":  (0, 108, -2, .25, 100, 3800, .45, 69, True),
    "strings":  (0, 49, -10, 0, 90, 4200, .5, 62, False),
    "violins":  (20, 49, -11, -.3, 180, 5200, .55, 72, False),
    "violas":   (30, 49, -8, .2, 120, 3800, .5, 60, False),
    "celli":    (40, 49, -8, .3, 60, 3200, .45, 50, False),
    "basses":   (50, 49, -6, .1, 35, 1500, .3, 38, False),
    "tremolo":  (0, 44, -12, -.1, 120, 3600, .5, 64, False),
    "pizz":     (0, 45, +1, -.25, 60, 4200, .4, 57, False),
    "cello":    (0, 42, -9, .15, 60, 3600, .45, 50, False),
    "clarinet": (0, 71, -3, -.2, 70, 3400, .42, 55, False),
    "bandoneon": (0, 23, -3, .3, 90, 1900, .55, 62, False),      # two piers away
    "trumpet":  (0, 59, -8, .3, 160, 2000, .65, 64, False),      # muted, in another room
    "horn":     (0, 60, -11, .35, 70, 2600, .55, 55, False),
    "oohs":     (0, 53, -9, 0, 150, 3200, .6, 62, False),
    "pad":      (0, 89, -8, 0, 70, 1900, .45, 60, False),
    "glass":    (0, 92, -7, .1, 200, 4200, .6, 69, False),
    "marimba":  (0, 12, -2, .25, 60, 4200, .35, 57, False),
    "bass":     (0, 32, -6, 0, 35, 1600, .12, 40, False),
    "tick":     (0, 115, -2, .3, 300, 5000, .35, 76, False),
    "drum":     (8, 116, 0, 0, 30, 700, .3, 36, False),
}
QUALITIES = {"": [0, 4, 7], "m": [0, 3, 7], "7": [0, 4, 7, 10], "m7": [0, 3, 7, 10], "maj7": [0, 4, 7, 11], "6": [0, 4, 7, 9], "m6": [0, 3, 7, 9],
             "sus2": [0, 2, 7], "sus4": [0, 5, 7], "7sus4": [0, 5, 7, 10], "9sus4": [2, 5, 7, 10], "add9": [0, 2, 4, 7], "madd9": [0, 2, 3, 7], "maj9": [2, 4, 7, 11], "m9": [2, 3, 7, 10],
             "9": [2, 4, 7, 10], "69": [2, 4, 7, 9], "m11": [3, 5, 7, 10], "dim": [0, 3, 6], "dim7": [0, 3, 6, 9], "m7b5": [0, 3, 6, 10], "aug": [0, 4, 8], "5": [0, 7, 12], "maj7#11": [4, 6, 7, 11]}


def midi(note):
    name, octave = re.fullmatch(r"([A-G][#b]?)(-?\d)", note).groups()
    return pitch_class(name) + 12 * (int(octave) + 1)


def pitch_class(name):
    return NOTES[name[0]] + {"": 0, "#": 1, "b": -1}[name[1:]]


def chord(text):
    """"D/F#" -> (pitch class of the bass, pitch classes above)"""
    root, quality, _, below = re.fullmatch(r"([A-G][#b]?)([^/]*)(/([A-G][#b]?))?", text).groups()
    if quality not in QUALITIES: raise SystemExit(f"Unknown chord {text}")
    root = pitch_class(root)
    return pitch_class(below) % 12 if below else root % 12, [(root + i) % 12 for i in QUALITIES[quality]]


def voicing(classes, before, middle):
    """The chord's notes around the middle, as near as possible to those before, and none rubbing on its neighbour."""
    best = None
    for turn in range(len(classes)):
        for octave in -1, 0, 1:
            notes, last = [], 0
            for c in classes[turn:] + classes[:turn]:
                note = c + 12 * ((middle - 5) // 12 + octave)
                while note <= last: note += 12
                notes.append(note)
                last = note
            moved = sum(min(abs(n - b) for b in before) for n in notes) if before else 0
            cost = moved + 1.2 * abs(np.mean(notes) - middle) + 6 * (notes[-1] - notes[0] > 15) + 25 * (1 in np.diff(notes))
            if best is None or cost < best[0]: best = cost, notes
    return best[1]


class Section:
    def __init__(self, name, like):
        self.name, self.lines, self.settings = name, list(like.lines) if like else [], dict(like.settings) if like else {}
        self.taken = {instrument for instrument, *_ in self.lines}


def parse(text):
    title, *rest = [line.split(";")[0].rstrip() for line in text.splitlines()]
    head, sections = {}, []
    for line in filter(str.strip, rest):
        if line.startswith("["):
            name, _, like = line.strip("[]").partition("=")
            sections.append(Section(name.strip(), next(s for s in sections if s.name == like.strip()) if like else None))
            continue
        word, _, content = line.strip().partition(" ")
        content = content.strip()
        if not sections: head.update(zip(line.split()[::2], line.split()[1::2] + [""]))
        elif re.split(r"[+-]", word)[0] not in ORCHESTRA: sections[-1].settings[word] = content
        else:
            section, instrument = sections[-1], re.split(r"[+-]", word)[0]
            if instrument in section.taken:
                section.lines = [l for l in section.lines if l[0] != instrument]
                section.taken.discard(instrument)
            if content != "off": section.lines.append((instrument, float(word[len(instrument):] or 0), content))
    return title, head, sections


def slots(bar, length):
    """[(token, start, beats)], held notes joined"""
    tokens = bar.split()
    out = []
    for i, token in enumerate(tokens):
        if token == "-" and out: out[-1][2] += length / len(tokens)
        else: out.append([token, i * length / len(tokens), length / len(tokens)])
    return out


def play(head, sections, seed=1):
    """Notes per instrument: (start, end, key, loudness), in seconds; where held sounds swell in and out; and the length."""
    random, notes, swells, at = np.random.default_rng(seed), {}, {}, 0.0
    tempo, beats = float(head.get("tempo", 70)), float(head.get("beats", 4))
    for number, section in enumerate(sections):
        tempo = float(section.settings.get("tempo", tempo))
        bars = [bar.strip() for bar in section.settings["chords"].split("|")]
        starts = [at + i * beats * 60 / tempo for i in range(len(bars))]
        slow = float(section.settings.get("slow", 1))
        ends = starts[1:] + [starts[-1] + beats * 60 / tempo * slow]
        levels = [float(l) for l in section.settings.get("level", "45").split("..")]
        level = lambda bar: np.interp(bar / max(1, len(bars) - 1), np.linspace(0, 1, len(levels)) if len(levels) > 1 else [0], levels)
        when = lambda bar, beat: starts[bar] + (ends[bar] - starts[bar]) * beat / beats
        harmony = [(bar, start, length, chord(name)) for bar, text in enumerate(bars) for name, start, length in slots(text, beats)]

        for instrument, louder, content in section.lines:
            middle, rings = ORCHESTRA[instrument][7:9]
            out = notes.setdefault(instrument, [])
            holds = content.startswith("pad")
            def note(key, start, end, bar, accent=0, loose=.008):
                loud = (level(bar) * .5 + 24 if holds else level(bar)) + louder + accent + random.normal(0, 2.2)
                out.append((max(0, start + abs(random.normal(0, loose))), end, int(key), float(np.clip(loud, 8, 110))))

            if holds:
                before, held = None, {}
                for bar, start, length, (low, classes) in harmony:
                    now, end = when(bar, start), when(bar, start + length)
                    before = voicing(classes, before, middle)
                    for key in [k for k in held if k not in before]:
                        begun, in_bar = held.pop(key)
                        note(key, begun, now + .12, in_bar, loose=.02)
                    for key in before: held.setdefault(key, (now, bar))
                for key, (begun, bar) in held.items(): note(key, begun, ends[-1] + .1, bar, loose=.02)
            elif content.startswith("figure"):
                figure = [part.strip() for part in content[6:].split("|")]
                before, voicings = None, []
                for _, _, _, (low, classes) in harmony:
                    before = voicing(classes, before, middle)
                    voicings.append(before)
                for bar in range(len(bars)):
                    for token, start, length in slots(figure[bar % len(figure)], beats):
                        i = max(k for k, h in enumerate(harmony) if h[0] == bar and h[1] <= start + 1e-6)
                        _, from_beat, lasts, (low, classes) = harmony[i]
                        bass = low + 12 * ((middle - 14 - low) // 12)
                        fifth = next((bass + k for k in (7, 8, 6) if (bass + k) % 12 in classes), bass + 12)
                        end = when(bar, max(start + length, from_beat + lasts) if rings else start + length)
                        for n, sign in enumerate(token.split("+")):
                            if sign == ".": continue
                            key = {"r": bass, "o": bass + 12, "f": fifth}.get(sign)
                            if key is None:
                                tone = int(sign) - 1
                                key = voicings[i][tone % len(classes)] + 12 * (tone // len(classes))
                            note(key, when(bar, start) + n * .014, end, bar, 5 if start == 0 else -3)
            else:
                written = [bar.strip() for bar in content.split("|")]
                if len(written) != len(bars): raise SystemExit(f"[{section.name}] {instrument}: {len(written)} bars, the chords have {len(bars)}")
                sounding, melody = [], []
                for bar, text in enumerate(written):
                    for token, start, length in slots(text, beats) if text else []:
                        end = when(bar, start + length)
                        if token == "-":                                   # goes on from the bar before
                            for n in sounding: n[1] = end
                            continue
                        sounding = [] if token == "." else [[when(bar, start) + n * .016, end, midi(name), bar, start] for n, name in enumerate(token.split("+"))]
                        melody += sounding
                for start, end, key, bar, beat in melody:
                    note(key, start, end + (.15 if rings else .04), bar, (key - middle) * .25 + (3 if beat == 0 else 0), .012)
        pads = lambda s: {instrument for instrument, _, content in s.lines if content.startswith("pad")}
        for instrument in notes:
            here = swells.setdefault(instrument, [])
            if instrument not in pads(section): continue
            if instrument not in pads(sections[number - 1]): here.append((at, starts[min(2, len(starts) - 1)], 25, 112))
            if instrument not in pads(sections[(number + 1) % len(sections)]): here.append((starts[max(0, len(starts) - 2)], ends[-1], 112, 30))
            here.append((ends[-1], ends[-1], 112, 112))
        at = ends[-1]
    return notes, swells, at


def stem(instrument, notes, swells, seconds):
    """One instrument, played by the synthesiser."""
    bank, program = ORCHESTRA[instrument][:2]
    events = [(0, 0, bytes([0xB0, 0, bank])), (0, 0, bytes([0xC0, program]))]
    for start, end, first, last in swells:
        events += [(t, 1, bytes([0xB0, 11, int(np.interp(t, (start, end), (first, last)))])) for t in np.arange(start, end + .05, .05)]
    for start, end, key, loud in notes:
        events += [(start, 2, bytes([0x90, key, int(loud)])), (max(end, start + .05), 1, bytes([0x80, key, 0]))]
    track, last = b"\0\xFF\x51\x03\x0F\x42\x40", 0                          # one beat is a second, a tick a millisecond
    for time, _, message in sorted(events, key=lambda e: (round(e[0] * 1000), e[1])):
        ticks = round(time * 1000) - last
        last += ticks
        track += bytes([0x80 | ticks >> s & 127 for s in (21, 14, 7) if ticks >> s] + [ticks & 127]) + message
    track += b"\x90\x4E\xFF\x2F\0"
    with tempfile.TemporaryDirectory() as folder:
        song, wave = Path(folder, "song.mid"), Path(folder, "song.wav")
        song.write_bytes(b"MThd" + struct.pack(">IHHH", 6, 0, 1, 1000) + b"MTrk" + struct.pack(">I", len(track)) + track)
        subprocess.run(["fluidsynth", "-o", "synth.dynamic-sample-loading=1", "-ni", "-q", "-r", str(RATE), "-g", "0.5", "-R", "0", "-C", "0", "-O", "float", "-T", "wav", "-F", wave, FONT, song], check=True, capture_output=True)
        x = soundfile.read(wave)[0].T
    size = int(seconds * RATE)
    return np.pad(x, ((0, 0), (0, max(0, size - x.shape[1]))))[:, :size]


def hall(x, seconds=2.6, seed=9):
    t = synth.time(seconds)
    random = np.random.default_rng(seed)
    answer = []
    for side in range(2):
        late = sum(synth.band(random.standard_normal(len(t)), low, high) * np.exp(-6.9 * t / (seconds * share)) for low, high, share in ((120, 900, 1), (900, 2600, .75), (2600, 5500, .45)))
        late *= np.minimum(1, t / .03)
        answer.append(signal.fftconvolve(x[side], np.concatenate([np.zeros(int(.018 * RATE)), late]))[:x.shape[1]])
    return np.stack(answer) / np.sqrt(RATE * seconds / 14)


def mix(notes, swells, length, once):
    """All instruments in one hall. A piece that goes round carries its last echo into its first bar."""
    total = length + 7
    dry, wet = np.zeros((2, int(total * RATE))), np.zeros((2, int(total * RATE)))
    for instrument, played in notes.items():
        gain, place, low, high, share = ORCHESTRA[instrument][2:7]
        x = stem(instrument, played, swells[instrument], total) * 10 ** (gain / 20)
        x = signal.sosfilt(signal.butter(1, low, "high", fs=RATE, output="sos"), signal.sosfilt(signal.butter(2, high, fs=RATE, output="sos"), x))
        x *= np.array([[np.cos((place + 1) * np.pi / 4)], [np.sin((place + 1) * np.pi / 4)]]) * np.sqrt(2)
        dry += x * (1 - share * .4)
        wet += x * share
    x = dry + hall(wet) * 1.1
    size = int(length * RATE)
    if once:
        x = x * np.clip((x.shape[1] - np.arange(x.shape[1])) / (2.5 * RATE), 0, 1)
        return x[:, :np.flatnonzero(np.abs(x).max(0) > np.abs(x).max() / 2000)[-1]]
    x[:, :x.shape[1] - size] += x[:, size:]
    return x[:, :size]


def finish(x, once):
    """Quiet passages stay quiet, but the player never reaches for the volume."""
    power = (synth.k_weighted(x) ** 2).sum(0)
    step = RATE // 10
    slow = power[:len(power) // step * step].reshape(-1, step).mean(1) + 1e-9
    window = np.hanning(81) / np.hanning(81).sum()                              # 4 s to each side
    slow = np.convolve(np.pad(slow, 40, "edge" if once else "wrap"), window, "valid")
    ride = (slow / np.median(slow)) ** -.25
    x = x * np.interp(np.arange(x.shape[1]) / step, np.arange(len(ride)) + .5, np.clip(ride, .5, 1.8), period=None if once else len(ride))
    for _ in range(2):
        x = x * 10 ** ((LOUDNESS - measure.integrated(x)) / 20)
        over = np.abs(x) > .6
        x[over] = np.sign(x[over]) * (.6 + .3 * np.tanh((np.abs(x[over]) - .6) / .3))
    return x


if __name__ == "__main__":
    for path in sorted((HERE / "scores").glob("*.txt"), key=lambda p: int(p.stem.split()[0])):
        track = path.stem.split()[0]
        if sys.argv[1:] and track not in sys.argv[1:]: continue
        title, head, sections = parse(path.read_text())
        if "sung" in head: continue         # by sing.py
        notes, swells, length = play(head, sections)
        synth.write(finish(mix(notes, swells, length, "once" in head), "once" in head), HERE.parent / "Music" / f"{track}.ogg", quality=3)
        print(f"{track:>3}  {int(length // 60)}:{length % 60:04.1f}  {title}")
