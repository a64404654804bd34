#!/usr/bin/python3
"""Makes the voice clips of all calls and boards from the lines in content/.

./voices.py                 speaks what is new or was changed, removes clips whose line is gone
./voices.py 110001 failed   looks at these chapters or banks only
./voices.py event01_en/3    speaks this one again
./voices.py --table         only shows how long, fast and loud the clips are

A clip belongs to the words that it says, wherever their line stands; punctuation and letter case don't count.
voices.lock remembers of each clip how it was made, its seconds, syllables a second and loudness, and the words by which the
builder of the content finds it.
The speech model is no part of the project: README.md says which files it needs. LIGHT_SPEECH names their folder, if it isn't speech/.
"""
import hashlib, itertools, json, os, re, subprocess, sys, tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path
from queue import SimpleQueue
import numpy as np
from ruamel.yaml import YAML
from scipy import signal
import measure, synth

HERE = Path(__file__).resolve().parent
CONTENT, OUT, LOCK = HERE.parent.parent, HERE.parent / "Sound", HERE / "voices.lock"
MODEL = Path(os.environ.get("LIGHT_SPEECH", HERE / "speech")).resolve()
MADE_WITH = 3                # raise it when the way of speaking changes: everything is made again
CORES = 3
RATE = synth.RATE = 24000    # what the model speaks
LOUDNESS = -16
CALM = {"en": (2, 5.6), "cn": (2, 5.7)}      # syllables a second, of a person who has time


def bank(chapter):
    return "teach" if chapter == "110000" else "event" + chapter[-2:] if chapter.startswith("1100") else chapter


def read(path):
    return YAML(typ="safe", pure=True).load(path.read_text())       # other readers of YAML stumble over a question without quotes


CAST = read(HERE / "cast.yaml")
READINGS = json.loads((HERE / "speech/phonemes.json").read_text())["readings"]


def lines():
    """(bank, clip, [(speaker, text)]) of every spoken line; text has en and cn."""
    calls = [(path.stem, read(path)) for path in sorted((CONTENT / "talks").glob("*.yaml"))]
    for path in sorted((CONTENT / "chapters").glob("*/calls.yaml")):
        calls += [(str(row["ID"]), {"bank": bank(path.parent.name), **row}) for row in read(path) or []]
    texts = {key: text for path in (CONTENT / "texts").glob("*.yaml") for key, text in (read(path) or {}).items()}
    for name, call in calls:
        if call.get("voice") is None or "bank" not in call: continue
        speaker = CAST["speakers"].get(name, voice_of(call.get("speaker")))
        for i, text in enumerate(call["content"] + list(answers(call["content"]))):
            yield call["bank"], text.get("voice", call["voice"] + i), [(voice_of(text["speaker"]) if "speaker" in text else speaker, texts[text["text"]] if "text" in text else text)]
    for path in sorted((CONTENT / "boards").glob("*.yaml")):
        board = read(path)
        if "voice" in board: yield from ((board["bank"], board["voice"] + i, [("vididu", board[said])]) for i, said in enumerate(("wrong", "solved")))
    for path in sorted((CONTENT / "recordings").glob("*.yaml")):
        tape = read(path)
        yield tape["bank"], tape["voice"], [(tape["cast"][i % len(tape["cast"])], texts[line] if isinstance(line, str) else line) for i, line in enumerate(tape["lines"])]
    for path in sorted((CONTENT / "terminals").glob("*.yaml")):
        machine = read(path)
        for i, said in enumerate(machine["says"]): yield machine["bank"], machine["voice"] + i, [(machine["speaker"], said)]
    for path in sorted((CONTENT / "backstage").glob("*.yaml")):
        house = read(path)
        for said in [house["first"], *(folder["says"] for folder in house["folders"])]: yield house["bank"], said["voice"], [("house", texts[said["text"]])]
        for voice in house["voices"].values():
            for piece in voice["pieces"]: yield house["bank"], piece["voice"], [(voice["speaker"], piece)]
    for path in sorted((CONTENT / "shows").glob("*.yaml")):
        yield from on_air(read(path), {row["ID"]: row["message"] for row in read(CONTENT / "chapters" / path.stem / "clues.yaml")}, texts)
    for path in sorted((CONTENT / "chapters").glob("*/phonebook.yaml")):
        yield from telephone(path.parent)
    for clip in CAST["texts"]:
        yield clip["bank"], clip["voice"], [(clip["speaker"], texts[line]) for line in clip["lines"]]


def voice_of(face):
    """The drawn face speaks with her voice, whoever wears it."""
    return "vididu" if face in (None, "Rir") else face.lower()


def answers(said):
    """What is answered to replies, in the order in which it is written; the builder counts in the same way."""
    for line in said:
        for reply in line.get("replies", []) if isinstance(line, dict) else []:
            given = reply.get("answer", []) if isinstance(reply, dict) else []
            for answer in given if isinstance(given, list) else [given]:
                yield answer
                yield from answers([answer])


def on_air(show, clues, texts):
    """What is said on stage, and how the host reads every answer to every wish."""
    for scene in show["scenes"].values():
        for i, line in enumerate(scene["lines"]): yield "sean&van", scene["voice"] + i, [("sean" if line.get("by") == "host" else "van", line)]
    for i, wish in enumerate(show["wishes"]):
        for k, clue in enumerate(wish["answers"]):
            answer = texts.get(clues[clue], clues[clue]) if isinstance(clues[clue], str) else clues[clue]
            said = {language: wish["reading"][language].replace("{0}", answer if isinstance(answer, str) else answer[language]) for language in ("en", "cn")}
            yield "seanreadquestion", 3 * i + k, [("sean", said)]


def telephone(chapter):
    """What people say when the player rings them: each line belongs to the contact whose call leads to it."""
    rows, done = {row["ID"]: row for row in read(chapter / "phonelines.yaml")}, set()
    later = {name["phonebook"]: name["phonelines"] for name in read(chapter / "rules.yaml").get("names", {}).values() if {"phonebook", "phonelines"} <= set(name)}
    for contact in read(chapter / "phonebook.yaml"):
        ahead = [contact["reply"], *([later[contact["ID"]]] if contact["ID"] in later else [])]
        while ahead:
            if (at := ahead.pop()) in done: continue
            done.add(at)
            line = rows[at]
            more = line.get("replyBtn", [])
            ahead += more if isinstance(more, list) else [more]
            if "sound" in line: yield bank(chapter.name), line["sound"], [(CAST["speakers"].get(str(contact["ID"]), contact["head"]), line["frdreply"])]


PHRASES = re.compile("(" + "|".join(map(re.escape, sorted(CAST["directions"], key=len, reverse=True))) + ")")


def directed(speaker, text, language):
    """How a line is said: by which voice, and its phrases, each with its pace and the words as they sound."""
    text = text if isinstance(text, str) else text[language]
    voice = CAST["cast"][speaker][language]
    if text in CAST["alone"]: return {"voice": voice["voice"], "twin": False, "phrases": [[voice.get("pace", 1), CAST["alone"][text]]]}
    phrases = []
    for phrase in filter(str.strip, PHRASES.split(text)):
        direction = CAST["directions"].get(phrase, {})
        pace = voice.get("pace", 1) * direction.get("pace", 1)
        phrases.append([round(pace, 3), as_it_sounds(direction.get("say", phrase), language, text)])
    return {"voice": voice["voice"], "twin": "twin" in CAST["cast"][speaker], "phrases": phrases}


def as_it_sounds(words, language, line):
    # The player's name is left out, with the comma that sets it off
    words = re.sub(r"^\{0\}[,，.。!！:：]\s*|[,，]\s*\{0\}(?=[,，.。!！?？…:：;；]|$)", "", words)
    for name, sound in sorted(CAST["names"][language].items(), key=lambda name: -len(name[0])):
        words = re.sub(rf"(?<![A-Za-z0-9/]){re.escape(name)}('s)?(?![A-Za-z0-9])", lambda hit: (sound[:-1] + "z/" if sound[-1] == "/" else sound + "'s") if hit[1] else sound, words)
    words = re.sub(r"(?<=\d),(?=\d{3})", "", words)
    words = re.sub("[《》]", "", words)
    strange = re.search(r"\{0\}|\d[.:]\d" if language == "en" else r"\{0\}|[A-Za-z0-9]+", re.sub(r"/[^/]+/|\[[\d.]+\]", "", words))
    if strange: raise SystemExit(f"Nobody can say \"{strange[0]}\" in \"{line}\". Give it a sound in cast.yaml, under `names` or with `say` under `directions`.")
    return words.strip()


class Speaker:
    """One running model."""
    def __init__(self):
        self.process = subprocess.Popen(["node", HERE / "speech/speak.mjs", MODEL], stdin=subprocess.PIPE, stdout=subprocess.PIPE, text=True)

    def say(self, part, language):
        """The sound, and how many syllables it has."""
        sound, syllables = [], 0
        for pace, phrase in part["phrases"]:
            if sound: sound.append(silence(.3))
            if phrase == "receiver": return receiver(), 0
            for i, piece in enumerate(re.split(r"\s*\[([\d.]+)\]\s*", phrase)):
                if i % 2:
                    sound.append(silence(float(piece)))
                    continue
                spoken, sounds = self.speak(piece, language, part["voice"], pace)
                sound.append(trimmed(spoken))
                syllables += len(re.findall("[\u4e00-\u9fff]", piece)) if language == "cn" else len(re.findall("[AIOQWYᵊaeiouæɐɑɒɔəɚɛɜɪʊʌᵻ]+", sounds))
        return (two_voices if part["twin"] else np.asarray)(np.concatenate(sound)), syllables

    def speak(self, text, language, voice, pace=1):
        """Samples as they come from the model, and the sounds that it made of the text."""
        with tempfile.NamedTemporaryFile() as file:
            print(json.dumps({"text": text, "language": language, "voice": voice, "pace": pace, "file": file.name}), file=self.process.stdin, flush=True)
            answer = json.loads(self.process.stdout.readline() or '{ "problem": "The speech model ended" }')
            if "problem" in answer: raise ValueError(answer["problem"])
            return np.fromfile(file.name, "<f4").astype(float), answer["sounds"]


def silence(seconds):
    return np.zeros(int(seconds * RATE))


def receiver():
    """Somebody lays it down."""
    x = silence(.6)
    for at, gain in ((.04, 1), (.15, .45)):
        noise = synth.band(synth.noise(.2), 400, 2600)
        t = np.arange(len(noise)) / RATE
        start = int(at * RATE)
        x[start:start + len(t)] += gain * (noise * np.exp(-t * 60) + .6 * np.sin(2 * np.pi * 165 * t) * np.exp(-t * 35))
    return x


def trimmed(x):
    """Without the silence around it; the last consonant stays."""
    level = np.sqrt(np.convolve(x ** 2, np.ones(240) / 240, "same"))
    loud = np.flatnonzero(level > .006 * level.max())
    x = x[max(0, loud[0] - 360):loud[-1] + 1200].copy()
    x[:240] *= np.linspace(0, 1, 240)
    x[-960:] *= np.linspace(1, 0, 960)
    return x


def two_voices(x):
    """The same words a hundredth of a second later, a little higher and an octave lower, quietly under them."""
    x = np.concatenate([x, silence(.05)])
    for cents, gain, late in (60, .22, .011), (-1200, .14, .017):
        other = subprocess.run(["sox", "-t", "f32", "-r", str(RATE), "-c", "1", "-", "-t", "f32", "-", "pitch", str(cents)],
                               input=x.astype("<f4").tobytes(), capture_output=True, check=True).stdout
        other = np.frombuffer(other, "<f4")[:len(x) - int(late * RATE)]
        x[int(late * RATE):int(late * RATE) + len(other)] += gain * other
    return x


def on_the_line(x):
    """A good telephone: no rumble, and quiet words are as near as loud ones."""
    x = signal.sosfilt(signal.butter(2, 90, "high", fs=RATE, output="sos"), x)
    x = x / np.sqrt(np.mean(x ** 2))
    soft = 1 - np.exp(-1 / (.05 * RATE))
    level = np.sqrt(signal.lfilter([soft], [1, soft - 1], x ** 2))
    return x * np.clip(level, .35, 3) ** -.3


def make(speaker, name, parts):
    """Speaks a clip; returns seconds, syllables a second and loudness."""
    language = name.split("/")[0][-2:]
    spoken = [speaker.say(part, language) for part in parts]
    gap = silence(.38)
    x = np.concatenate([piece for sound, _ in spoken for piece in (gap, on_the_line(sound))][1:])
    pace = sum(syllables for _, syllables in spoken) / (np.count_nonzero(x) / RATE)
    x = np.concatenate([silence(.04), x, silence(.12)])
    quiet = 11 if parts[0]["phrases"][0][1] == "receiver" else 0
    loudness = lambda: max(measure.integrated(x[None]), synth.loudest_moment(x[None]) - 4) + 3 + quiet       # one channel is heard from both sides: 3 dB
    for _ in range(3):       # softening the peaks takes some of it away
        x = x * 10 ** ((LOUDNESS - loudness()) / 20)
        over = np.abs(x) > .7
        x[over] = np.sign(x[over]) * (.7 + .2 * np.tanh((np.abs(x[over]) - .7) / .2))
    synth.write(x[None], OUT / f"{name}.ogg", quality=2)
    return f"{len(x) / RATE:.2f} {pace:.1f} {loudness():.1f}"


def wanted_clips(wishes, made):
    """What each clip should be made of and the words it stands for, by name; in all banks or the wished ones."""
    wanted, used = [], set()
    banks = {bank(re.sub("(_en|_cn)?(/.*)?$", "", wish)) for wish in wishes}
    for place, number, parts in lines():
        used |= {text if isinstance(text, str) else text[language] for _, text in parts for language in ("en", "cn")}
        if not banks or place in banks: wanted.append((place, number, parts, {language: [directed(speaker, text, language) for speaker, text in parts] for language in ("en", "cn")}))
    for phrase in CAST["directions"]:
        if not any(phrase in text for text in used): print(f"Nobody says \"{phrase}\": its direction in cast.yaml can go", file=sys.stderr)
    clips, words = {}, {}
    for place, number, parts, said in numbered(wanted, made):
        for language in said:
            name = f"{place}_{language}/{number}"
            clips[name] = said[language]
            words[name] = digest(plain("".join(text if isinstance(text, str) else text[language] for _, text in parts)))
    return clips, words, banks


def numbered(wanted, made):
    """Lines whose clips are there keep them; the others take the number that they name, or the next free one."""
    taken, rest = {}, []
    for place, wished, parts, said in wanted:
        sums = {language: checksum(clip) for language, clip in said.items()}
        is_there = lambda number: all(made.get(f"{place}_{language}/{number}", [""])[0] == sums[language] for language in said)
        number = next(filter(is_there, [wished, *(int(name.split("/")[1]) for name in made if name.startswith(f"{place}_en/"))]), None)
        if number is None: rest.append((place, wished, parts, said, sums))
        else:
            taken[place, number] = sums
            yield place, number, parts, said
    for place, wished, parts, said, sums in rest:
        number = next(number for number in itertools.chain([wished], itertools.count()) if taken.get((place, number), sums) == sums)
        taken[place, number] = sums
        yield place, number, parts, said


def checksum(parts):
    """Changes when the clip has to be made again."""
    read = [sound for word, sound in READINGS.items() if any(word in phrase for part in parts for _, phrase in part["phrases"])]
    heard = [{**part, "phrases": [[pace, plain(phrase)] for pace, phrase in part["phrases"]]} for part in parts]
    return digest(json.dumps([MADE_WITH, heard, read], ensure_ascii=False))


def plain(words):
    """The builder finds a line's clip in the same way."""
    return re.sub(r"[\W_]+", "", words).lower()


def digest(text):
    return hashlib.sha1(text.encode()).hexdigest()[:12]


def check_model():
    missing = [str(MODEL / name) for name in ("kokoro.onnx", "voices", "node_modules") if not (MODEL / name).exists()]
    if missing: raise SystemExit(f"Missing: {', '.join(missing)}\nThe speech model is not part of the project. README.md here says how to get it; LIGHT_SPEECH can name the folder where it is.")


def show(made):
    """The table of all clips, strange ones marked."""
    strange = 0
    for name, (_, *numbers, _) in made.items():
        seconds, pace, level = map(float, numbers)
        low, high = CALM[name.split("/")[0][-2:]]
        odd = "" if (low <= pace or seconds < 1.5) and pace <= high and abs(level - LOUDNESS) < 2 else "  <- not as a calm person speaks"
        strange += odd != ""
        print(f"{seconds:6.2f} s {pace:5.1f} syllables/s {level:6.1f} LUFS  {name}{odd}")
    print(f"{len(made)} clips, {strange} strange")


def main():
    made = {}
    for name, *rest in map(str.split, LOCK.read_text().splitlines()):
        made[name] = rest if made.get(name, rest) == rest else [""]       # two people made it: a merge keeps both lines
    if sys.argv[1:] == ["--table"]: return show(made)
    clips, words, banks = wanted_clips(sys.argv[1:], made)
    sums = {name: checksum(parts) for name, parts in clips.items()}
    again = {wish for wish in sys.argv[1:] if "/" in wish}
    there = {entry[0]: (name, entry) for name, entry in made.items() if (OUT / f"{name}.ogg").exists()}
    changed = [name for name in clips if name in again or not (again or made.get(name, [""])[0] == sums[name] and (OUT / f"{name}.ogg").exists())]
    moved = {name: ((OUT / f"{there[sums[name]][0]}.ogg").read_bytes(), there[sums[name]][1]) for name in changed if sums[name] in there and name not in again}
    for name, (sound, entry) in moved.items():      # the same words under another number need no new clip
        (OUT / f"{name}.ogg").parent.mkdir(exist_ok=True)
        (OUT / f"{name}.ogg").write_bytes(sound)
        made[name] = entry
    jobs = [name for name in changed if name not in moved]
    if jobs: check_model()

    speakers, problems = SimpleQueue(), []
    started = [Speaker() for _ in range(min(CORES, -(-len(jobs) // 2)))]
    for speaker in started: speakers.put(speaker)

    def work(name):
        speaker = speakers.get()
        try:
            made[name] = [sums[name], *make(speaker, name, clips[name]).split()]
            print(*made[name][1:], name, flush=True)
        except ValueError as problem:
            problems.append(f"{name}: {problem}")
        finally:
            speakers.put(speaker)

    try:
        with ThreadPoolExecutor(max(1, len(started))) as pool: list(pool.map(work, jobs))
    finally:
        for speaker in started: speaker.process.kill()
        for gone in [name for name in made if name not in clips and (not banks or name.split("/")[0][:-3] in banks)]:
            (OUT / f"{gone}.ogg").unlink(missing_ok=True)
            del made[gone]
        for name in clips:
            if name in made and made[name][0] == sums[name]: made[name] = [*made[name][:4], words[name]]
        LOCK.write_text("".join(" ".join([name, *made[name]]) + "\n" for name in sorted((name for name in made if len(made[name]) == 5), key=lambda name: (name.split("/")[0], int(name.split("/")[1])))))
    if problems: raise SystemExit("\n".join(problems))


if __name__ == "__main__":
    main()
