#!/usr/bin/python3
"""Makes Sound/<id>.ogg.  ./effects.py  makes all,  ./effects.py 2 16  only these.

All effects are one family: things on a desk at night (glass, wood, paper, felt) in one small room, tuned to
D, E, F#, A, B, which lie in the music. What a player hears a hundred times is short and quiet, and yet the desktop's
music must not cover it: `heard` sees to that.
"""
import sys
from pathlib import Path
import numpy as np
import compose, measure
from synth import *

OUT = Path(__file__).resolve().parent.parent / "Sound"
EFFECTS = {}
TICK, TOUCH, NOTICE, MOMENT, RING, BED = -34, -30, -27, -23, -25, -34   # loudest moment in LUFS, by purpose
ALONE = "film/", "phone/", "typing/", "../Music/"       # the desktop's music doesn't cover them, or they must stay alike


def effect(name, lufs, seconds, **take):
    def register(make):
        EFFECTS[str(name)] = (make, lufs, seconds, take)
        return make
    return register


def heard(x, lufs):
    """Makes a sound louder that the music would cover, by 5 dB at most. The more it matters, the further it stands out."""
    missing = 8 + .5 * (lufs - TICK) - measure.above_music(x)
    return x * min(10 ** (np.clip(missing, 0, 5) / 20), .89 / np.abs(x).max())


@effect("room", -40, 30, loop=True, tail=.8)
def room_at_night(s):
    """What is left when nothing sounds: air, and a street behind closed windows."""
    for side, seed in (-.8, 81), (.8, 83):
        drift = 1 + .25 * np.sin(2 * np.pi * time(30) / 15 + seed)
        s.add(murmur(30, 110, 130, seed) * drift, 0, 1, side).add(murmur(30, 420, 380, seed + 1) * (2 - drift), 0, .35, side)


@effect(1, MOMENT, 2.6, tail=1.2, wet=.3)
def computer_starts(s):
    s.add(felt("D2", .5), 0, .8).add(swell(hum("D3", 1.6, .3), .5, 1), 0, .12)
    for at, note, pan in (.12, "D5", -.3), (.3, "A5", .3), (.52, "E6", 0):
        s.add(glass(note, 1.8, .7), at, .4, pan)


@effect(2, RING, 3.2, tail=.7, wet=.22)
def call_rings(s):
    """A telephone with felt on its bells: two soft trills, then a breath."""
    for start, low, high in (0, "E5", "A5"), (.62, "D5", "F#5"):
        for i in range(7):
            fade = [.55, .8, 1, 1, .95, .85, .7][i]
            s.add(glass((low, high)[i % 2], .55, .62), start + i * .066, fade * .5, (-.25, .25)[i % 2])
        s.add(wood("D4", .09, .8), start, .25)


@effect(3, TOUCH, .75)
def clue_arrives(s):
    s.add(paper(.12, 1200, 6000, .7), 0, .5).add(wood("D4", .14, .6), .1, .5).add(glass("A5", .6, .6), .115, .45)


@effect(4, BED, 2.4, loop=True)
def picture_is_analysed(s):
    for i in range(8):
        s.add(wood(("A5", "E5")[i % 2], .05, .5), i * .3, .35, (i % 4 - 1.5) / 4)
    for i, note in enumerate(("D6", "E6", "A6", "E6")):
        s.add(glass(note, .8, .8), i * .6 + .15, .22, (-.4, .4)[i % 2])
    s.add(paper(2.4, 900, 2600, .5, 12), 0, .12)


@effect(5, NOTICE, 1.3, tail=.7)
def mail_arrives(s):
    """Through the mailbox, onto the mat."""
    s.add(paper(.16, 900, 5200, .8), 0, .7).add(wood("A3", .16, .5), .15, .6)
    s.add(glass("A5", .8, .6), .24, .42, -.2).add(glass("D6", 1, .6), .38, .42, .2)


@effect(7, TOUCH, .55)
def drawer_slides(s):
    s.add(paper(.3, 250, 1700, .35, 45), 0, 1).add(wood("D4", .12, .6), .27, .5)


@effect(8, TOUCH, .4)
def window_closes(s):
    s.add(paper(.1, 900, 4200, .2), 0, .45).add(wood("A4", .08, .6), .02, .4).add(wood("D4", .13, .6), .085, .5)


@effect(9, TICK + 2, .4)
def cricket_chirps(s):
    """Somebody has written: one chirp, far enough away to be kind."""
    for i in range(4):
        s.add(swell(hum(("E7", "F#7")[i > 2], .045, .12), .008, .03), i * .052, (.45, .7, .85, .5)[i], .15)
    s.add(glass("A5", .3, .8), .01, .12)


@effect(10, TICK - 1, .3)
def message_goes(s):
    s.add(paper(.13, 1800, 7500, .75), 0, .5, -.2).add(wood("E5", .06, .6), .1, .35, .2)


@effect(11, TOUCH, .5)
def tool_opens(s):
    s.add(paper(.05, 1500, 6500, .5), .01, .35).add(wood("D4", .09, .6), 0, .45).add(wood("A4", .08, .5), .06, .4).add(glass("E6", .4, .6), .07, .2)


@effect(14, TICK, .25)
def tab_opens(s):
    s.add(paper(.06, 2500, 8000, .3), 0, .6).add(wood("B4", .05, .5), .035, .35)


@effect(15, -27, 12, loop=True, tail=1.5, wet=.3)
def night_air(s):
    """Sleeping street: wind far off, a lamp that hums, one drop now and then."""
    t = time(12)
    wind = np.fft.irfft(np.fft.rfft(noise(12, 11)) * (lambda f: np.exp(-((f - 260) / 190) ** 2))(np.fft.rfftfreq(len(t), 1 / RATE)), len(t))
    s.add(wind * (.6 + .4 * np.sin(2 * np.pi * t / 12)), 0, 1.2, -.3).add(np.roll(wind, len(t) // 3) * (.6 - .4 * np.sin(2 * np.pi * t / 12)), 0, 1.2, .3)
    s.add(sum(a * np.sin(2 * np.pi * f * t) for f, a in ((100, 1), (200, .5), (300, .2))) * (1 + .15 * np.sin(2 * np.pi * t / 4)), 0, .05)
    for at, note, pan in (2.1, "E6", -.5), (6.7, "B5", .4), (9.3, "D6", .1):
        s.add(glass(note, .5, .8), at, .05, pan)


@effect(16, TOUCH + 1, .22)
def menu_click(s):
    """Heard over the music: it has its tick where the felt of the piano has nothing."""
    s.add(wood("A5", .05, .1), 0, .6).add(paper(.016, 1800, 7500, .1, 200), 0, .9).add(wood("D5", .07, .4), .012, .35)


@effect(18, MOMENT, 5.5, tail=2.4, wet=.4)
def title(s):
    """A match, the lamp takes, the first notes of the song."""
    s.add(paper(.35, 1800, 9000, .12, 90), 0, .55).add(paper(1.2, 200, 1400, .2, 30), .2, .5).add(felt("D2", .9), .42, .8)
    s.add(swell(hum("D3", 4, .35), .6, 3), .42, .09)
    for at, note, pan in (.55, "A4", -.3), (.95, "D5", .2), (1.35, "E5", -.1), (1.95, "F#5", .1):
        s.add(glass(note, 3, .7), at, .42, pan)
    s.add(glass("A5", 2.8, .85), 2.0, .16, .4).add(glass("D6", 2.6, .9), 2.06, .1, -.4)


@effect(20, TICK - 3, .2)
def next_line(s):
    s.add(wood("D5", .045, .7), 0, .5).add(paper(.05, 1800, 5000, .3), 0, .25)


@effect(21, TOUCH, .35)
def clue_into_lock(s):
    s.add(wood("D4", .1, .4), 0, .6).add(wood("A5", .03, .2), .07, .25).add(wood("B5", .03, .2), .11, .25)


@effect(22, MOMENT, 3, tail=1.6, wet=.32)
def board_solved(s):
    s.add(felt("D2", .5), 0, .6)
    for i, note in enumerate(("D4", "A4", "D5", "F#5", "A5")):
        s.add(glass(note, 2.3, .6), i * .085, .36, (i - 2) / 4)
    s.add(glass("E6", 1.8, .85), .62, .13)


@effect(23, TOUCH, .3)
def reply_chosen(s):
    for at, note in (0, "D5"), (.055, "A5"):
        s.add(wood(note, .05, .35), at, .4).add(paper(.014, 1800, 7000, .1, 200), at, .45)


@effect(24, TICK + 2, .45)
def clue_taken(s):
    """Lifted off the page."""
    s.add(paper(.07, 2200, 8000, .6), 0, .5).add(glass("E6", .35, .55), .04, .35).add(glass("A6", .25, .7), .065, .14)


@effect(25, TOUCH, .8)
def boxes_appear(s):
    for i, note in enumerate(("A5", "D6", "E6")):
        s.add(glass(note, .4, .6), i * .09, .4, i * .3 - .3).add(wood("A4", .04, .5), i * .09, .2)


@effect(26, TICK - 2, .12)
def lock_clicks(s):
    s.add(wood("B5", .03, .2), 0, .5).add(wood("D5", .03, .3), .018, .4)


@effect(30, TOUCH, .45)
def lock_stays_shut(s):
    s.add(wood("D4", .1, .6), 0, .6).add(wood("A#3", .16, .6), .13, .7)


def ship(s, note, seconds):
    t = time(seconds)
    s.add(swell(sum(.6 ** k * np.sin(2 * np.pi * hz(note) * (k + 1) * t + .3 * np.sin(t * 9)) for k in range(6)), .35, 1.2), 0, .4)


@effect(29, MOMENT, 4.5, tail=2.6, wet=.7)
def ship_horn(s):
    ship(s, "D2", 3)


@effect(31, TOUCH, 1)
def caption(s):
    s.add(wood("D4", .1, .7), 0, .3).add(glass("D5", .8, .8), .02, .4)


@effect(32, TOUCH, 1)
def last_caption(s):
    s.add(wood("D4", .1, .7), 0, .3).add(glass("A4", .8, .8), .02, .4)


@effect(33, TOUCH, .4)
def card_dropped(s):
    s.add(paper(.06, 1500, 6000, .8), 0, .6).add(wood("E4", .1, .5), .05, .6)


@effect(34, TICK, .25)
def value_changes(s):
    s.add(wood("E5", .05, .4), 0, .4).add(glass("B5", .2, .7), .005, .2)


@effect(35, NOTICE, 1.5)
def turn_is_counted(s):
    for i in range(12):
        s.add(wood(("A4", "B4", "D5")[i % 3], .04, .4), i * .065 + .0022 * i * i, .4, (i % 3 - 1) / 3)
    s.add(glass("D5", .4, .6), 1.1, .4)


@effect(36, TOUCH, .6)
def city_answered(s):
    s.add(wood("A3", .14, .5), 0, .6).add(glass("E5", .5, .6), .01, .35)


@effect(37, TICK, .3)
def control_button(s):
    s.add(wood("D4", .07, .35), 0, .6).add(wood("D5", .03, .4), .03, .2)


@effect(38, MOMENT, 3.2, tail=2, wet=.4)
def all_reports_read(s):
    s.add(felt("D2", .8), 0, .8)
    for i, note in enumerate(("D4", "A4", "A#4", "E5")):
        s.add(glass(note, 2.4, .75), i * .03, .36, (i - 1.5) / 3)


@effect(39, RING, 5.5, tail=.8)
def call_rings_on_stream(s):
    """The same telephone, a tone lower and too regular."""
    for start in 0, 1.8, 3.6:
        for i in range(14):
            s.add(glass(("D5", "G5")[i % 2], .5, .5), start + i * .066, .5, (-.25, .25)[i % 2])


@effect(40, MOMENT, 2.2, tail=1.4, wet=.35)
def lantern_falls(s):
    """A boot, a lantern, water."""
    s.add(wood("D3", .2, .3), 0, 1).add(glass("B6", .5, 0), .01, .3).add(glass("F6", .4, 0), .05, .25)
    s.add(paper(.9, 200, 2200, .12, 35), .62, 1.4).add(felt("A1", .5), .62, .9)


@effect(41, NOTICE, 1.9, tail=1.4, wet=.5)
def van_vanishes(s):
    t = time(.5)
    s.add(np.sin(2 * np.pi * (880 * t - 700 * t * t)) * (1 - t / .5) ** 2, 0, .3).add(wood("D4", .08, .6), .47, .4).add(glass("D4", 1, .9), .48, .3)


@effect(42, TICK, .3)
def streamer_writes(s):
    s.add(glass("D6", .2, .6), 0, .3).add(wood("D5", .05, .5), 0, .4)


@effect(43, NOTICE, .9)
def lighter(s):
    s.add(wood("B6", .03, 0), 0, .4).add(paper(.07, 2500, 11000, .1, 200), .01, .8).add(paper(.6, 250, 1800, .15, 40), .08, .5)


@effect(44, BED, 10, loop=True, tail=1.2, wet=.3)
def night_cafe(s):
    t = time(10)
    shape = lambda low, high: (lambda f: np.exp(-((f - low) / high) ** 2))(np.fft.rfftfreq(len(t), 1 / RATE))
    s.add(np.fft.irfft(np.fft.rfft(noise(10, 21)) * shape(420, 300), len(t)), 0, 1)
    for at, note, pan in (1.2, "B6", .5), (1.34, "D7", .5), (4.8, "A6", -.5), (7.9, "E6", .2):
        s.add(glass(note, .3, .3), at, .12, pan)
    for i in range(10):
        s.add(wood("D5", .04, .7), i + .1, .05, -.6)


@effect(45, BED + 4, 5, loop=True, tail=1)
def going_home(s):
    """Something runs along a wire, away from here."""
    for i in range(20):
        s.add(wood(("D4", "A4", "D4", "B4")[i % 4], .06, .5), i * .25, .5, np.sin(i * np.pi / 10) * .7)
    t = time(5)
    s.add(sum(a * np.sin(2 * np.pi * f * t) for f, a in ((73.4, 1), (146.8, .5), (220.2, .3))) * (1 + .3 * np.sin(2 * np.pi * t * .4)), 0, .12)


for key, note in enumerate(("A5", "B5", "G5", "A5", "F#5")):
    @effect(f"typing/{key}", TICK - 1, .12)
    def key_pressed(s, key=key, note=note):
        s.add(wood(note, .028, .35), 0, .5, key * .06 - .12).add(wood("D4", .04, .7), .004, .3).add(paper(.02, 2500, 8000, .2, 200, key), 0, .3)


@effect("typing/5", TICK, .5)
def text_finished(s):
    s.add(wood("D5", .05, .5), 0, .4).add(glass("D6", .4, .75), .03, .2)


# Before the story: a door, the news

@effect("film/door", NOTICE, 2.6, tail=1.4, wet=.35)
def door_opens(s):
    s.add(wood("D4", .1, .3), 0, .7).add(wood("A3", .08, .4), .09, .6)                        # the latch
    creak = struck(hz("E4"), [(1, 1, 1.2), (2.02, .5, .9), (3.1, .3, .6)], 1.1, .2) * (np.sin(2 * np.pi * 19 * time(1.1)) > 0)
    s.add(band(creak, 250, 1600), .35, .12).add(swell(murmur(2, 420, 260, 63), .8, .9), .4, .7)      # a room, and someone in it


@effect("film/line", TOUCH, .9)
def news_opens(s):
    """A white line is drawn, and a window snaps open."""
    t = time(.5)
    s.add(np.sin(2 * np.pi * (300 * t + 500 * t * t)) * (t / .5) ** 2, 0, .12).add(wood("A4", .06, .3), .5, .6).add(paper(.05, 1800, 7000, .2), .5, .5)


@effect("film/flood", MOMENT - 2, 5, tail=.8, wet=.25)
def news_floods_in(s):
    """The same windows, too many of them."""
    random = np.random.default_rng(64)
    for i in range(70):
        at = 4.6 * (i / 70) ** .6
        s.add(wood(("A4", "B4", "E5", "D5", "A#4")[random.integers(5)], .05, .3), at, .35, random.uniform(-.9, .9)).add(paper(.05, 1800, 7000, .2, 60, i), at, .3, random.uniform(-.9, .9))
    s.add(swell(hum("A#2", 5, .6), 3.5, .4), 0, .12)


@effect("film/dark", MOMENT, 3, tail=2, wet=.35)
def power_fails(s):
    t = time(1.6)
    s.add(felt("A1", .8), 0, 1).add(np.sin(2 * np.pi * (220 * t - 62 * t * t)) * (1 - t / 1.6), 0, .2).add(wood("D5", .05, .2), 1.75, .4)


# Deduction boards: paper, pins and thread

@effect("board/lamp", TOUCH, .5)
def lamp_is_switched_on(s):
    s.add(wood("B5", .03, .2), 0, .6).add(wood("E5", .04, .3), .045, .5).add(glass("A6", .35, .8), .05, .08)


@effect("board/paper", TICK + 1, .3)
def paper_is_laid(s):
    s.add(paper(.14, 900, 5200, .75), 0, .6).add(wood("D4", .07, .8), .12, .3)


@effect("board/pin", TICK + 2, .22)
def pin_is_stuck(s):
    s.add(wood("A4", .06, .35), .004, .6).add(wood("E6", .02, .2), 0, .25).add(glass("D6", .18, .8), .01, .12)


@effect("board/unpin", TICK, .16)
def pin_is_pulled(s):
    s.add(paper(.05, 2500, 8000, .6), 0, .4).add(wood("D5", .035, .5), .02, .3)


@effect("board/thread", TICK + 2, .35)
def thread_is_tied(s):
    s.add(paper(.12, 1800, 6500, .8, 120), 0, .35).add(glass("A4", .3, .9), .1, .4).add(wood("B4", .04, .4), .1, .4)


@effect("board/wheel", TICK + 1, .5)
def number_wheel_turns(s):
    """A few teeth of brass, the last of which holds."""
    for i, at in enumerate((0, .07, .13, .19, .26)):
        s.add(wood("E5", .02, .3), at, .22 + .03 * i)
    s.add(wood("A4", .06, .5), .4, .6).add(glass("E6", .12, .9), .4, .07)


@effect("board/right", NOTICE - 1, 1.1, tail=.7)
def answer_holds(s):
    """The thread is pulled tight."""
    s.add(wood("D4", .1, .5), 0, .6).add(glass("D5", .9, .7), .02, .4, -.15).add(glass("A5", .9, .75), .09, .34, .15)


@effect("board/wrong", TOUCH, .45)
def answer_gives_way(s):
    s.add(wood("D4", .12, .7), 0, .6).add(felt("A#2", .3), .02, .5).add(wood("A3", .14, .8), .11, .5)


@effect("hacker/2", NOTICE, 1.6, tail=1.2, wet=.4)
def line_breaks(s):
    s.add(paper(.5, 600, 7000, .1, 25), 0, .8).add(felt("D2", .4), .45, .9).add(glass("A#4", .9, .7), .46, .3)


@effect("hacker/4", MOMENT, 2.4, tail=1.6, wet=.3)
def machine_crashes(s):
    for i in range(9):
        s.add(wood(("D5", "C5", "A#4")[i % 3], .05, .2), i * .05, .5)
    s.add(felt("A1", 1.2), .48, 1).add(paper(1, 150, 1500, .05, 30), .48, .6)


@effect("hacker/7", NOTICE - 2, 2, loop=True, tail=.9)
def alarm(s):
    """Glass again, but the wrong notes, and it won't stop."""
    for i in range(4):
        s.add(glass(("A#4", "E5")[i % 2], .7, .3), i * .5, .5, (-.3, .3)[i % 2])
    s.add(felt("D2", .3), 0, .7).add(felt("D2", .3), 1, .7)


@effect("hacker/8", NOTICE, 1.4, tail=1)
def repair_begins(s):
    s.add(wood("D4", .1, .5), 0, .5)
    for i, note in enumerate(("D5", "E5", "A5")):
        s.add(glass(note, .8, .65), .1 + i * .12, .35, i * .3 - .3)


@effect("hacker/tear", NOTICE, .75, tail=.6, wet=.2)
def paper_is_torn(s):
    """A page of a picture book, not of a newspaper: thick, and in one pull."""
    s.add(paper(.42, 700, 8500, .75, 160, 12), 0, 1.3).add(paper(.3, 250, 1600, .8, 60, 13), .05, .8).add(wood("D4", .06, .8), .4, .25)


@effect("hacker/crack", MOMENT, 1.6, tail=1.2, wet=.35)
def glass_cracks(s):
    s.add(felt("D2", .3), 0, .9).add(wood("B6", .03, 0), 0, .9).add(paper(.05, 2500, 12000, .1, 300, 4), .005, 1)
    random = np.random.default_rng(17)
    for at in np.sort(random.uniform(.04, .7, 14)): s.add(glass(("B6", "F6", "D7", "A#6")[random.integers(4)], .16, 0), at, .22 * (1 - at), random.uniform(-.8, .8))


@effect("hacker/dark", NOTICE - 2, 4.2, tail=1.5, wet=.35)
def red_light_swells(s):
    """The machine breathes in once, and holds it."""
    s.add(swell(hum("D2", 4.1, .55), 2, 2), 0, .5).add(swell(hum("D#2", 4.1, .5), 2.2, 1.8), 0, .22)
    for at in 0, 1, 2, 3: s.add(felt("D1", .3), at, .8).add(felt("D2", .14), at, .3)


# Breaking in: what one hears of one's own nerves

@effect("invade/heart", NOTICE + 1, .7)
def heart_beats(s):
    s.add(felt("E1", .22), 0, 1).add(felt("E2", .12), 0, .5).add(felt("D1", .26), .2, .7).add(felt("D2", .12), .2, .3)


@effect("invade/symbol", TICK + 2, .18)
def symbol_is_found(s):
    s.add(wood("B5", .03, .2), 0, .5).add(glass("E6", .15, .7), .004, .2)


@effect("invade/in", MOMENT, 2.2, tail=1.4, wet=.4)
def door_opens(s):
    """A bolt, a heavy leaf, and the air of another room."""
    s.add(wood("D4", .08, .3), 0, .7).add(wood("A3", .14, .4), .09, .8).add(felt("E1", .9), .12, 1)
    s.add(paper(1.1, 200, 1400, .4, 20), .1, .5).add(swell(hum("E2", 1.6, .4), .3, 1.1), .2, .12)


@effect("invade/wiped", NOTICE, 1.5, tail=.8)
def recording_is_wiped(s):
    """A voice runs backwards into nothing."""
    for i in range(14): s.add(glass(("E6", "D6", "B5", "A5")[i % 4], .12, .6), .6 - .6 * (1 - i / 14) ** 2, .12 + .02 * i, (i % 3 - 1) / 3)
    s.add(paper(.7, 500, 6000, .95, 40), 0, .7).add(felt("E2", .5), .7, 1).add(wood("E4", .08, .5), .7, .4)


@effect("invade/creak", NOTICE - 3, 1.1, tail=.9, wet=.6)
def chair_creaks(s):
    """Old wood, one room away."""
    t = time(.5)
    pitch = hz("D3") * (1 + .25 * t / .5 + .03 * np.sin(t * 40))
    s.add(band(np.sign(np.sin(2 * np.pi * np.cumsum(pitch) / RATE)) * np.sin(np.pi * t / .5) ** 2, 250, 1500), 0, .4).add(felt("D2", .3), .42, .7).add(wood("A3", .1, .7), .45, .4)


@effect("invade/right", NOTICE - 2, .8, tail=.5)
def step_is_passed(s):
    s.add(wood("E4", .08, .4), 0, .6).add(glass("B5", .5, .6), .02, .3, -.2).add(glass("E6", .6, .6), .09, .3, .2)


# Public Calm's game: cards of good thick paper, and everything rises or sinks

@effect("opinion/spread", TOUCH, .9)
def card_is_spread(s):
    """One tells it to the next."""
    s.add(paper(.12, 1500, 6500, .3), 0, .5)
    for i, note in enumerate(("D5", "F#5", "A5", "D6")): s.add(glass(note, .45, .6), .05 + i * .07, .34 - .05 * i, (-.2, .3, -.5, .7)[i])


@effect("opinion/hush", TOUCH + 2, .8)
def card_is_hushed(s):
    """A drawer with felt in it."""
    s.add(paper(.26, 300, 2200, .6, 50), 0, .8).add(felt("D2", .3), .2, .7).add(wood("A4", .1, .5), .21, .5).add(glass("D5", .4, .9), .22, .25)


@effect("opinion/headline", TICK + 1, .35)
def headline_moves(s):
    """A letter board: two lines change places."""
    s.add(wood("A5", .03, .3), 0, .4).add(paper(.1, 1400, 5000, .5, 90), .02, .35).add(wood("E5", .04, .4), .12, .5).add(wood("D5", .05, .5), .17, .4)


@effect("opinion/group", TOUCH, 1.1)
def group_wakes(s):
    """Six keyboards, one after the other, then all at once."""
    random = np.random.default_rng(42)
    for i in range(22):
        at = .85 * (i / 22) ** .7
        s.add(wood(("A5", "B5", "E5", "F#5")[random.integers(4)], .025, .3), at, .3 + .012 * i, random.uniform(-.8, .8)).add(paper(.014, 2500, 8000, .2, 200, i), at, .3)
    s.add(glass("E5", .5, .7), .02, .2, -.2).add(glass("F#5", .5, .7), .1, .2, .2)


# Inside the little lamp: brass plates, warm glass, and something that holds still

@effect("digging/open", TICK + 2, .3)
def plate_is_lifted(s):
    s.add(wood("B5", .03, .1), 0, .5).add(struck(hz("A6"), [(1, .5, .12), (2.76, .4, .08), (5.4, .2, .05)], .15), .004, .25).add(paper(.05, 2000, 7000, .3), .03, .3).add(wood("E5", .04, .5), .09, .35)


@effect("digging/mark", TICK + 2, .3)
def part_is_marked(s):
    """A little flag of tin."""
    s.add(wood("D5", .05, .4), 0, .5).add(glass("E6", .22, .4), .03, .28).add(wood("A5", .025, .2), .06, .3)


@effect("digging/felt", MOMENT, 2.3, tail=1.4, wet=.35)
def it_felt_that(s):
    """The wire jumps, then it listens."""
    t = time(.28)
    s.add(wood("B6", .03, 0), 0, .8).add(np.sign(np.sin(2 * np.pi * 98 * t)) * (1 - t / .28) ** 2, .005, .14).add(paper(.12, 2500, 10000, .05, 220), .005, .8)
    s.add(felt("D1", .5), .02, 1).add(felt("D2", .3), .02, .8)
    s.add(swell(hum("D#3", 1.9, .35), .5, .8), .3, .1).add(swell(hum("A3", 1.9, .3), .7, .8), .3, .07).add(glass("D#5", 1.2, .8), .95, .3)


# Behind Wellnigh's back door: heavy card, thick carpet

@effect("backstage/folder", TOUCH, .8)
def folder_opens(s):
    s.add(paper(.32, 250, 2400, .45, 35), 0, .9).add(wood("D4", .12, .7), .28, .5).add(felt("D2", .2), .28, .5).add(paper(.1, 1500, 6000, .4), .34, .3)


@effect("backstage/report", TOUCH, .6)
def report_is_taken_out(s):
    """One sheet, of the paper that one buys for letters that matter."""
    s.add(paper(.2, 1100, 6500, .7, 70), 0, .9).add(paper(.16, 700, 3600, .3, 50, 8), .16, .7).add(wood("E4", .07, .8), .3, .35)


# The old telephone

@effect("phone/lift", TOUCH, .6)
def handset_is_lifted(s):
    s.add(wood("A4", .07, .3), 0, .5).add(wood("E5", .05, .3), .05, .35).add(glass("A5", .5, .7), .03, .12).add(paper(.3, 300, 1800, .4, 30), .08, .4)


@effect("phone/dial", TICK + 3, .62)
def number_is_dialled(s):
    """The finger winds the wheel up, and it runs back."""
    s.add(paper(.2, 500, 2600, .7, 90), 0, .7).add(wood("D5", .05, .3), .2, .5)
    for i in range(8): s.add(wood(("B5", "A5")[i % 2], .03, .25), .25 + i * .036, .32)
    s.add(wood("A4", .07, .4), .55, .5)


@effect("phone/tone", NOTICE - 3, 1.3, tail=.3, wet=.05)
def it_rings_there(s):
    """What one hears while it rings in somebody else's room."""
    s.add(swell(band(hum("A4", 1, .12) * (1 + .25 * np.sin(2 * np.pi * 25 * time(1))), 300, 2400), .03, .06), 0, .4)


@effect("phone/down", TOUCH, .7)
def handset_is_laid_down(s):
    s.add(felt("D2", .2), 0, .8).add(wood("D4", .1, .4), 0, .6).add(wood("A4", .07, .4), .06, .4).add(glass("E6", .6, .7), .02, .16)


# Openings of the chapters: one sound for the whole scene, in step with its pictures

@effect("duel/hum", BED, 12, loop=True, tail=1, wet=.2)
def first_machine_hums(s):
    """Sean went to sleep to it."""
    t = time(12)
    breath = 1 + .22 * np.sin(2 * np.pi * t / 6)
    s.add(hum("D2", 12, .45) * breath, 0, .5).add(np.sin(2 * np.pi * 220 * t) * (2 - breath), 0, .03, .4)


@effect("duel/lake", BED, 14, loop=True, tail=1, wet=.25)
def lake_at_night(s):
    """Small waves against a stone wall. One hears it only when nothing hums."""
    for start, side, seed in (0, -.5, 61), (3.1, .4, 62), (6.8, -.2, 63), (10.2, .5, 64):
        s.add(swell(murmur(3.4, 340, 260, seed), .9, 2.2), start, 1, side).add(swell(murmur(1.2, 1300, 700, seed + 9), .2, .9), start + .8, .25, side)


def played(s, instrument, notes):
    """A few notes of the orchestra: (at, note, seconds, loudness)."""
    x = compose.stem(instrument, [(at, at + long, compose.midi(note), loud) for at, note, long, loud in notes], [], notes[-1][0] + notes[-1][2] + 4)
    for side, place in enumerate((-.7, .7)): s.add(x[side] * 10 ** (compose.ORCHESTRA[instrument][2] / 20), 0, 16, place)


def murmur(seconds, centre, width, seed):
    """Air, water, fire: noise around one pitch."""
    f = np.fft.rfftfreq(int(seconds * RATE), 1 / RATE)
    return np.fft.irfft(np.fft.rfft(noise(seconds, seed)) * np.exp(-((f - centre) / width) ** 2), int(seconds * RATE))


@effect("../Music/animation/0", -13.7, 19, tail=2, wet=.35)
def telephone_at_nine(s):
    for start in 0, 1.05:
        for i in range(11): s.add(glass(("E6", "A5")[i % 2], .5, .35), start + i * .055, .22, .1)
    s.add(wood("D4", .1, .3), 2.0, .7).add(wood("A4", .06, .3), 2.09, .5)                    # lifted
    for i in range(6): s.add(wood(("B5", "A5")[i % 2], .04, .3), 2.6 + i * .9, .35, -.5)      # the clock, until the light goes
    s.add(paper(.12, 900, 5000, .7), 10.35, 1).add(wood("D4", .14, .5), 10.45, .8)            # a photograph on the table
    played(s, "celli", [(2.4, "D3", 5.5, 48), (2.4, "A3", 5.5, 42), (8.4, "Bb2", 5, 50), (8.4, "F3", 5, 44), (14.9, "G2", 3.4, 56), (14.9, "D3", 3.4, 48)])
    played(s, "piano", [(3.4, "A4", 1, 42), (4.6, "D5", 1, 44), (5.2, "E5", 3, 44), (10.9, "A4", 1, 46), (11.9, "D5", 1, 48), (12.6, "E5", 2, 48), (14.9, "F5", 3, 58), (15.9, "Bb3", 3, 44)])
    s.add(swell(murmur(1.7, 2600, 1500, 31), 1.5, .15), 13.3, .9)                             # white


@effect("../Music/animation/1", -15, 25.5, tail=1.6, wet=.35)
def laundry_at_night(s):
    drum = lambda seconds, seed: murmur(seconds, 150, 90, seed) * (.7 + .3 * np.sin(2 * np.pi * 1.1 * time(seconds)))
    s.add(swell(drum(10.5, 41), 1, 2), 0, 3).add(swell(drum(8, 42), 1.5, 2), 10.2, 2)
    for i in range(17): s.add(felt("A1", .22), .5 + i * .909, .35 if i < 10 else .2, -.3)      # something with buttons goes round
    for at in 6, 6.3, 6.6, 6.9: s.add(wood("B6", .025, 0), at, .5, .5)                        # the little light
    for at, note in (1.7, "E6"), (4.4, "D6"), (12.6, "E6"), (15.2, "B5"): s.add(glass(note, .25, .7), at, .1, .6)
    played(s, "oohs", [(11.6, "A4", .8, 60), (12.5, "D5", .8, 62), (13.4, "E5", .5, 60), (13.9, "F#5", 1.9, 62), (16, "E5", 1.6, 50)])      # she sings while she folds
    s.add(swell(hum("G2", 6.5, .5), 1.2, 2), 18.9, .12)
    for i in range(20): s.add(wood(("A6", "B6", "D7")[i % 3], .02, .1), 19 + i * .19 + .05 * (i % 4), .2, (i % 7 - 3) / 3)
    s.add(paper(.35, 200, 1500, .4, 30), 22.85, .8).add(wood("D3", .2, .5), 23.15, .9)        # a man rolls his chair up
    played(s, "basses", [(23.1, "Eb2", 2, 60)])


@effect("../Music/animation/2", -15, 13, tail=1.8, wet=.35)
def light_of_a_fire(s):
    fire = murmur(8.5, 240, 200, 51) * np.interp(time(8.5), np.linspace(0, 8.5, 60), np.random.default_rng(5).uniform(.5, 1, 60))
    s.add(fire * np.interp(time(8.5), [0, 2, 3.5, 8.42, 8.5], [0, .3, .5, 1, 0]), 0, 3)
    random = np.random.default_rng(8)
    for at in np.sort(random.uniform(.5, 8.4, 60)): s.add(paper(.02 + .03 * random.random(), 1500, 9000, .1, 300, int(at * 99)), at, .2 + .5 * random.random(), random.uniform(-.8, .8))
    played(s, "celli", [(3.5, "D2", 4.9, 50), (6.3, "Eb3", 2.1, 46)])
    played(s, "piano", [(8.55, "A5", 4, 50), (8.6, "D4", 4, 36)])                             # morning
    s.add(swell(murmur(4.4, 500, 300, 52), 1.5, 1.5), 8.6, .35)


@effect("../Music/animation/3", -17, 9.8, tail=1.2, wet=.4)
def trains(s):
    """The platform of the prologue: two trains run through, a third comes."""
    for i, start in enumerate((0, 4, 8)):
        long = 2.4 if i < 2 else 1.6
        place = np.interp(time(long), [0, long], [-.8, .8])
        rumble = murmur(long, 130, 110, 61 + i) * 1.4 + murmur(long, 900, 700, 71 + i) * .5
        x = rumble * np.interp(time(long), [0, .25, .8, long], [0, .8, 1, 0])
        s.add(x * (1 - place) / 2, start, 2, -.8).add(x * (1 + place) / 2, start, 2, .8)
        for k in range(int(long / .23)): s.add(wood("D3", .05, .6), start + .1 + k * .23, .5, -.7 + k * .14).add(wood("A3", .04, .5), start + .17 + k * .23, .35, -.7 + k * .14)


# Public Calm: the news, and how it ends

@effect("film/news", NOTICE, 3.6, tail=1.6, wet=.3)
def the_news_begins(s):
    """It is exactly six, and everybody is to know it."""
    for i in range(3): s.add(swell(hum("A5", .09 if i < 2 else .3, .06), .004, .03), i * .42, .3)
    played(s, "vibes", [(1.0, "F#5", .4, 62), (1.2, "E5", .4, 60), (1.4, "D5", .4, 62), (1.6, "A5", 1.6, 70)])
    played(s, "pizz", [(1.0, "D3", .3, 70), (1.4, "A2", .3, 66), (1.6, "D3", .5, 74)])
    s.add(paper(.16, 900, 5200, .7), 1.75, .3)


@effect("film/bins", BED + 6, 7, tail=1.2, wet=.3)
def lamps_in_the_bins(s):
    """A lid, a cat, a street. Whoever lies in there hums."""
    s.add(swell(murmur(7, 260, 180, 101), .4, 1.5), 0, 1.6)
    for at, note, gain in (.15, "A4", 1), (.24, "D5", .6), (.31, "G4", .45), (.37, "A4", .3): s.add(struck(hz(note), [(1, 1, .3), (1.58, .7, .25), (2.9, .5, .18), (4.7, .3, .1)], .35), at, .35 * gain, .4)
    for at, note, pan in (1.7, "E6", -.5), (3.1, "D6", .1), (4.6, "E6", .5): s.add(glass(note, .5, .7), at, .1, pan).add(wood("B6", .02, 0), at + .05, .14, pan)
    s.add(swell(hum("D3", 6, .3), 1.5, 2), .8, .04)


@effect("film/switches", BED + 6, 7, tail=1.4, wet=.4)
def nine_bulbs_are_tried(s):
    """In step with them: each a relay, none stays on."""
    s.add(swell(hum("D2", 7, .45), .6, 1.5), 0, .12)
    for i in range(9):
        at, pan = 1 + i * .45, i / 5 - .8
        s.add(wood("D4", .06, .2), at, .8, pan).add(wood("A5", .02, .1), at + .02, .4, pan).add(glass(("D5", "E5", "F#5", "A5", "B5", "D6", "E6", "F#6", "A6")[i], .8, .7), at + .02, .2, pan)


@effect("film/off", NOTICE, 2.2, tail=1.4, wet=.4)
def studio_lights_go_out(s):
    for at, note, pan in (0, "D4", -.5), (.32, "A3", .1), (.7, "D3", .5): s.add(wood(note, .12, .3), at, .8, pan).add(felt("D2", .3), at, .5, pan)
    t = time(1.1)
    s.add(np.sin(2 * np.pi * (147 * t - 34 * t * t)) * (1 - t / 1.1) ** 2, .7, .1)


@effect("film/page", TOUCH, 1.2, tail=.8, wet=.25)
def page_is_turned(s):
    """Thick paper with pictures on it, and a hand that has time."""
    s.add(paper(.5, 500, 4200, .6, 40, 14), 0, .9).add(paper(.2, 900, 5200, .3, 60, 15), .42, .5).add(wood("D4", .09, .8), .55, .25)


@effect("film/out", NOTICE, .7)
def window_goes_out(s):
    """As a screen does: a click, and what is left runs into a point."""
    t = time(.42)
    s.add(wood("D4", .09, .4), 0, .6).add(np.sin(2 * np.pi * (620 * t - 560 * t * t)) * (1 - t / .42) ** 2, .01, .12).add(glass("A4", .5, .9), .02, .2)


for lamp, note in enumerate(("D5", "E5", "F#5", "A5", "B5", "D6", "E6", "F#6", "A6")):
    @effect(f"film/lamp{lamp}", NOTICE, 1.9, tail=1.4, wet=.35)
    def lamp_lights(s, lamp=lamp, note=note):
        """From west to east, each a little higher."""
        s.add(wood("B5", .03, .1), 0, .35, lamp / 5 - .8).add(paper(.05, 2500, 9000, .1, 200, lamp), 0, .2, lamp / 5 - .8)
        s.add(glass(note, 1.7, .65), .03, .42, lamp / 5 - .8).add(swell(hum("D4", 1.4, .3), .2, 1), .05, .03)


@effect("film/lit", TICK + 2, .5)
def another_window_lights(s):
    s.add(wood("B5", .025, .2), 0, .4).add(glass("E6", .4, .6), .005, .3)


@effect("film/turn", MOMENT, 2.8, tail=1.8, wet=.4)
def all_look_up(s):
    """Thirty-six little necks, and nothing after it."""
    random = np.random.default_rng(36)
    for at in np.sort(random.uniform(0, .42, 36)): s.add(wood(("D5", "A4", "E5", "D#5")[random.integers(4)], .035, .3), at, .3, random.uniform(-.9, .9))
    s.add(felt("D1", .6), .45, 1).add(felt("D2", .4), .45, .8)
    for i, note in enumerate(("D4", "A4", "D#5", "E5")): s.add(glass(note, 2.1, .8), .45 + i * .01, .26, (i - 1.5) / 3)


if __name__ == "__main__":
    for name in sys.argv[1:] or EFFECTS:
        make, lufs, seconds, take = EFFECTS[name]
        s = Take(seconds, **take)
        make(s)
        x = s.finished(lufs)
        write(x if s.loop or name.startswith(ALONE) else heard(x, lufs), OUT / f"{name}.ogg")
