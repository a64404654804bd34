#!/usr/bin/python3
"""Makes the voice clips of all calls from the lines in content/.

./voices.py                 makes what is new or was changed, removes clips whose line is gone
./voices.py event01_en/3    makes this one again
voices.lock remembers from which words and which voice each clip was made.
"""
import hashlib, json, os, re, subprocess, sys, tempfile
os.environ["OPENBLAS_NUM_THREADS"] = "1"      # one clip per core is faster
from multiprocessing import Pool
from pathlib import Path
import numpy as np
import soundfile
import yaml
from scipy import signal
import mandarin, measure, synth, vocoder

HERE = Path(__file__).resolve().parent
CONTENT, OUT, LOCK = HERE.parent.parent, HERE.parent / "Sound", HERE / "voices.lock"
CAST = yaml.safe_load((HERE / "cast.yaml").read_text())
MADE_WITH = 2          # raise it when the way of speaking changes: everything is made again
LOUDNESS = -16


def lines():
    """(bank, clip, speaker, text) of every spoken line; text has en and cn."""
    calls = [(path.stem, yaml.safe_load(path.read_text())) for path in sorted((CONTENT / "talks").glob("*.yaml"))]
    for path in sorted((CONTENT / "chapters").glob("*/calls.yaml")):
        bank = "teach" if path.parent.name == "110000" else "event0" + path.parent.name[-1]
        calls += [(str(row["ID"]), {"bank": bank, **row}) for row in yaml.safe_load(path.read_text()) or []]
    for name, call in calls:
        if call.get("voice") is None or "bank" not in call: continue
        speaker = CAST["speakers"].get(name, CAST["speakers"].get(str(call.get("ID")), "vididu"))
        answers = [r["answer"] for line in call["content"] for r in line.get("replies", []) if "answer" in r]
        for i, text in enumerate(call["content"] + answers):
            yield call["bank"], call["voice"] + i, [(speaker, text)]
    texts = {key: text for path in (CONTENT / "texts").glob("*.yaml") for key, text in (yaml.safe_load(path.read_text()) or {}).items()}
    for r in CAST["recordings"]:
        yield r["bank"], r["clip"], [(r["speakers"][i % len(r["speakers"])], texts[f"{r['texts']}{i + 1:02}"]) for i in range(r["lines"])]


def spoken(text, language):
    """The line as it is said: the player's name is left out, other names are spelled by ear."""
    text = text if isinstance(text, str) else text[language]
    text = re.sub(r"^\{0\}[,，.。!！:：]\s*|\s*[,，、]?\s*\{0\}", "", text)
    for name, sound in CAST["names"][language].items(): text = re.sub(rf"(?<![A-Za-z]){name}(?![A-Za-z])", sound, text)
    return text[:1].upper() + text[1:]


def english(text, voice):
    with tempfile.TemporaryDirectory() as folder:
        words, wave = Path(folder, "t.txt"), Path(folder, "t.wav")
        words.write_text(text.replace("...", ", ").strip(" ,"))
        if voice["engine"] == "slt":
            subprocess.run(["text2wave", "-eval", "(voice_cmu_us_slt_arctic_hts)", words, "-o", wave], check=True)
        else:
            subprocess.run(["flite", "-voice", voice["engine"], "-f", words, "-o", wave], check=True)
        x, rate = soundfile.read(wave)
    x = signal.resample_poly(x, vocoder.RATE, rate)
    f0 = vocoder.pitch(x, 70, 380)
    melody = np.where(f0 > 0, voice["pitch"] * (np.maximum(f0, 1) / np.median(f0[f0 > 0])) ** voice["range"], 0)
    slower = np.linspace(0, len(f0) - 1, int(len(f0) * voice["pace"])).round().astype(int)
    return melody[slower], vocoder.timbre(x, f0)[slower], vocoder.breath(x, f0)[slower]


def speak(speaker, text, language):
    person = CAST["cast"][speaker]
    voice = person[language]
    f0, envelope, noise = (english if language == "en" else mandarin.speak)(text, voice)
    envelope = vocoder.mouth(envelope, voice["mouth"])
    x = vocoder.sing(f0, envelope, noise)
    if "twin" in person:     # the same words a moment later, out of a smaller and a larger mouth, both perfectly calm
        for size, gain, late in (.86, .4, .013), (1.22, .33, .021):
            other = vocoder.sing(f0 * (1.004 if size < 1 else .5), vocoder.mouth(envelope, size), np.minimum(noise * 2, 1), 2)
            x[int(late * vocoder.RATE):] += gain * other[:len(other) - int(late * vocoder.RATE)]
    return trimmed(x)


def trimmed(x):
    loud = np.flatnonzero(np.abs(x) > 0.01 * np.abs(x).max())
    return x[max(0, loud[0] - 200):loud[-1] + 1200]


def on_the_line(x):
    """A good telephone line: no rumble, no hiss, everything equally near."""
    rate = vocoder.RATE
    x = signal.sosfilt(signal.butter(2, [130, 7800], "band", fs=rate, output="sos"), x)
    x = x / (np.sqrt(np.mean(x ** 2)) + 1e-9)
    level = np.sqrt(signal.lfilter([1 - np.exp(-1 / (.03 * rate))], [1, -np.exp(-1 / (.03 * rate))], x ** 2)) + .05
    x = np.tanh(x * np.maximum(level, .3) ** -.25 * .18) / .18
    silence = lambda seconds: np.zeros(int(seconds * rate))
    return np.concatenate([silence(.04), x, silence(.14)])


def make(job):
    name, language, parts = job
    gap = np.zeros(int(.38 * vocoder.RATE))
    x = np.concatenate([piece for speaker, text in parts for piece in (gap, on_the_line(speak(speaker, text, language)))][1:])
    synth.RATE = vocoder.RATE
    level = max(measure.integrated(x[None]), synth.loudest_moment(x[None]) - 5)
    x *= 10 ** ((LOUDNESS - 3 - level) / 20)       # one channel is heard from both sides: 3 dB
    over = np.abs(x) > .8
    x[over] = np.sign(x[over]) * (.8 + .18 * np.tanh((np.abs(x[over]) - .8) / .18))
    synth.write(x[None], OUT / f"{name}.ogg", quality=0)
    return name, len(x) / vocoder.RATE


if __name__ == "__main__":
    before = dict(line.split() for line in LOCK.read_text().splitlines()) if LOCK.exists() else {}
    now, jobs = {}, []
    for bank, clip, parts in lines():
        for language in "en", "cn":
            name = f"{bank}_{language}/{clip}"
            if name in now: raise SystemExit(f"Two lines want clip {name}: {parts[0][1]}")
            said = [(speaker, spoken(text, language)) for speaker, text in parts]
            voices = [{"twin": CAST["cast"][s].get("twin"), **CAST["cast"][s][language]} for s, _ in said]
            now[name] = hashlib.sha1(json.dumps([MADE_WITH, said, voices], ensure_ascii=False).encode()).hexdigest()[:12]
            wanted = name in sys.argv[1:] if sys.argv[1:] else before.get(name) != now[name] or not (OUT / f"{name}.ogg").exists()
            if wanted: jobs.append((name, language, said))
    with Pool(5) as pool:
        for name, seconds in pool.imap_unordered(make, jobs):
            print(f"{seconds:6.2f} s  {name}")
    for gone in before.keys() - now.keys(): (OUT / f"{gone}.ogg").unlink(missing_ok=True)
    LOCK.write_text("".join(f"{name} {now[name]}\n" for name in sorted(now, key=lambda n: (n.split("/")[0], int(n.split("/")[1])))))
