#!/usr/bin/python3
"""Sings the theme song, Music/9 in Chinese and Music/11 in English: the words of texts/song.yaml to the tune that the score hums.

The speech model is made to sing: it is told how long each sound lasts and how high it is. Every line of the song has two bars.
A syllable gets a note; where there are more syllables than notes, the longest note is shared, where there are fewer, one is drawn over two.
"""
import json, os, re, subprocess, tempfile
from pathlib import Path
import numpy as np
from scipy import signal
import compose, measure, synth
import voices          # its model, its words for names; sets the sample rate of speech

SPEECH, RATE = voices.RATE, 44100
SINGER = Path(tempfile.gettempdir()) / "light-singer.onnx"
SCORE, FIRST_BAR, LINE_BARS = "9 a light left on.txt", 4, 2
VOICES = {"en": {"af_heart": .7, "af_bella": .3}, "cn": {"zf_xiaobei": .6, "af_heart": .4}}
TRACKS = {"cn": 9, "en": 11}
UNIT = .025            # seconds
VOWELS, MARKS = "AIOQWYᵊaeiouyæɐɑɒɔəɚɛɜɪʊʌᵻɨ", "ː→↗↓↘ "
SILENT = " ptkfθsʃhʧʦʨɕʂꭧʰ"
OPEN = "ˈˌaAIWɑæɔOYɛeʌɐoɜəɚɒQᵊɪʊᵻiuyɨ"       # what is held: in English the mark of the stress, which already sounds like its vowel and not yet like the consonant after it


def teach():
    """A copy of the model in which durations, pitch and force come from outside."""
    import onnx
    model = onnx.load(voices.MODEL / "kokoro.onnx")
    for inner, name, shape in ("/encoder/Clip_output_0", "durations", [1, "sounds"]), ("/encoder/Squeeze_output_0", "pitch", [1, "frames"]), ("/encoder/Squeeze_1_output_0", "force", [1, "frames"]):
        for node in model.graph.node:
            for i, source in enumerate(node.input):
                if source == inner: node.input[i] = name
        value = lambda name: onnx.helper.make_tensor_value_info(name, onnx.TensorProto.FLOAT, shape)
        model.graph.input.append(value(name))
        model.graph.output.append(value(inner))
    onnx.save(model, SINGER)


def syllables(sounds):
    """Of each syllable: where its vowels begin and end, and where the syllable itself ends."""
    cores = [match.span() for match in re.finditer(f"[ˈˌ]?[{VOWELS}]+", sounds)]
    out = []
    for i, (start, end) in enumerate(cores):
        after = cores[i + 1][0] if i + 1 < len(cores) else len(sounds)
        between = sounds[end:after]
        if i + 1 == len(cores): coda = len(between)
        elif " " in between: coda = between.index(" ")
        else: coda = len(re.match("[→↗↓↘]?(?:.(?=.))?", between)[0])
        out.append((start, end, end + coda))
    return out


def shared(notes, count):
    """As many groups of notes as there are syllables."""
    groups = [[note] for note in notes]
    while len(groups) < count:
        i = max(range(len(groups)), key=lambda i: groups[i][0][1] - groups[i][0][0])
        start, end, key = groups[i][0]
        groups[i:i + 1] = [[(start, (start + end) / 2, key)], [((start + end) / 2, end, key)]]
    while len(groups) > count:
        i = min(range(len(groups) - 1), key=lambda i: groups[i + 1][-1][1] - groups[i][0][0])
        groups[i:i + 2] = [groups[i] + groups[i + 1]]
    return groups


def sung(ask, sounds, voice, notes):
    """The sound of a line, and how many seconds before its first note it begins. Times of notes count from there."""
    natural = ask(sounds=sounds, voice=voice)["durations"]
    spoken = ask(sounds=sounds, voice=voice, durations=natural)
    parts = syllables(sounds)
    groups = shared(notes, len(parts))
    lengths = [1 if sign in MARKS else int(np.clip(natural[i + 1], 2, 4)) for i, sign in enumerate(sounds)]
    lead = 4 + sum(lengths[:parts[0][0]])
    at = lead
    for i, ((start, end, last), group) in enumerate(zip(parts, groups)):
        following = parts[i + 1][0] if i + 1 < len(parts) else last
        stops = lead + round((groups[i + 1][0][0] if i + 1 < len(groups) and groups[i + 1][0][0] - group[-1][1] < .25 else group[-1][1]) / UNIT)
        free = max(stops - at - sum(lengths[end:following]), 3 * (end - start))
        held = min(range(start, end), key=lambda k: OPEN.index(sounds[k]))
        for k in range(start, end): lengths[k] = min(4, free // 4)
        lengths[held] = free - sum(lengths[k] for k in range(start, end) if k != held)
        at += free + sum(lengths[end:following])
        if i + 1 < len(groups):            # a rest: waits on the space between the words
            rest = lead + round(groups[i + 1][0][0] / UNIT) - at
            if rest > 0: lengths[last if last < following else following - 1] += rest; at += rest
    durations = [4, *lengths, 8]

    time = np.arange(2 * sum(durations)) * UNIT / 2 - lead * UNIT
    line = [note for group in groups for note in group]
    key = np.full(len(time), float(line[0][2]))
    for (_, _, before), (start, _, after) in zip(line, line[1:]): key += (after - before) / (1 + np.exp(-(time - start + .02) / .018))      # slides into the next note
    for start, end, _ in line:
        if end - start > .5: key += np.where((time > start) & (time < end), .22 * np.clip((time - start - .3) / .5, 0, 1) * np.sin(2 * np.pi * 5.3 * (time - start)), 0)
    # Each sound is as strong as when it is spoken, however long it is held
    edges = lambda lengths: 2 * np.concatenate([[0], np.cumsum(lengths)])
    same_place = np.interp(np.arange(len(time)) + .5, edges(durations), edges(natural)) - .5
    force = np.interp(same_place, np.arange(len(spoken["force"])), spoken["force"])
    silent = np.repeat([sign in SILENT for sign in f" {sounds} "], 2 * np.array(durations))
    pitch = np.where(silent, 0, 440 * 2 ** ((key - 69) / 12))
    with tempfile.NamedTemporaryFile() as file:
        ask(sounds=sounds, voice=voice, durations=durations, pitch=pitch.tolist(), force=force.tolist(), file=file.name)
        return np.fromfile(file.name, "<f4").astype(float), lead * UNIT


def main():
    if not SINGER.exists(): teach()
    synth.RATE = RATE
    title, head, sections = compose.parse((compose.HERE / "scores" / SCORE).read_text())
    notes, swells, length = compose.play(head, sections)
    bar = float(head["beats"]) * 60 / float(head["tempo"])
    tune = sorted((start, end, key - 12) for start, end, key, _ in notes["oohs"])
    notes["oohs"] = [(start, end, key, loud - 12) for start, end, key, loud in notes["oohs"]]
    band = compose.mix(notes, swells, length, True)
    band *= 10 ** ((-21 - measure.integrated(band)) / 20)

    process = subprocess.Popen(["node", voices.HERE / "speech/sing.mjs", voices.MODEL, SINGER], stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True)
    def ask(**wish):
        print(json.dumps(wish), file=process.stdin, flush=True)
        return json.loads(process.stdout.readline())

    speaker = voices.Speaker()
    words = voices.read(voices.CONTENT / "texts/song.yaml")
    for language, track in TRACKS.items():
        singing = np.zeros((2, band.shape[1]))
        for i, text in enumerate(words.values()):
            begins, ends = bar * (FIRST_BAR + LINE_BARS * i), bar * (FIRST_BAR + LINE_BARS * (i + 1 if i + 1 < len(words) else i + 2))
            line = [(start - begins, min(end, ends) - begins, key) for start, end, key in tune if begins - .1 <= start < ends - .1]
            sounds = re.sub("[,.，。、“”]", "", speaker.speak(text[language], language, VOICES[language])[1]).strip()
            if language == "en": sounds = re.sub(f"(?<![ˈˌ{VOWELS}])(?=[{VOWELS}])", "ˌ", sounds)
            x, lead = sung(ask, re.sub(" +", " ", sounds), VOICES[language], line)
            x = signal.resample_poly(voices.on_the_line(x), RATE // 300, SPEECH // 300)
            at = int((begins - lead) * RATE)
            singing[:, at:at + len(x)] += x
        singing = signal.sosfilt(signal.butter(2, 160, "high", fs=RATE, output="sos"), singing)
        singing *= 10 ** ((-20 - measure.integrated(singing)) / 20)
        synth.write(compose.finish(band + singing * .75 + compose.hall(singing) * .45, True), compose.HERE.parent / "Music" / f"{track}.ogg", quality=3)
        if os.environ.get("ALONE"): synth.write(singing, Path(os.environ["ALONE"]) / f"{track}.ogg")
        print(track, title)
    process.kill()
    speaker.process.kill()


if __name__ == "__main__":
    main()
