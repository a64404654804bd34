"""The Nine Cities at dusk, side by side, with a mast for a lamp in each: Animation/end_dusk.svg. Run: python3 content/pictures/make/dusk.py"""
import math
import pathlib
import random

WIDTH, HEIGHT, SHORE = 2560, 1080, 800
FAR, MIDDLE, NEAR, EDGE = "#8a5a62", "#4d3a52", "#1d1a2c", "#f0a262"
# Where the lamps hang; Flow/Ending/EAendVideo.cs lights them.
LAMPS = [(150, 470), (432, 520), (712, 430), (990, 505), (1275, 455), (1552, 520), (1830, 440), (2112, 400), (2400, 470)]
random.seed(12)
out = []


def put(colour, path, more=""):
    out.append(f'<path fill="{colour}" d="{path}"{more}/>')


def house(x, wide, tall, roof=0, colour=NEAR, ground=SHORE):
    top = ground - tall
    put(colour, f"M{x:g} {ground}V{top:g}l{wide / 2:g} {-roof:g}l{wide / 2:g} {roof:g}V{ground}z")
    if colour != NEAR: return
    # The west still glows on every edge that looks there.
    put(EDGE, f"M{x + wide / 2:g} {top - roof:g}l{wide / 2:g} {roof:g}v3l{-wide / 2:g} {-roof:g}z", ' opacity=".55"')
    panes = [f"M{x + 9 + c * 17:g} {top + 14 + r * 24:g}h7v11h-7z" for r in range(int((tall - 12) // 24)) for c in range(int((wide - 12) // 17)) if random.random() < .5]
    if panes: put("#2f2a42", "".join(panes))


def row(x, end, widths, heights, roofs=(0, 18), colour=NEAR, ground=SHORE):
    while x < end:
        wide = random.randint(*widths)
        house(x, min(wide, end - x), random.randint(*heights), random.choice(roofs), colour, ground)
        x += wide


def hills(colour, base, rise, seed):
    random.seed(seed)
    waves = [(random.uniform(.6, 1) * rise / (i + 1), (i + 1) * random.uniform(1.4, 2.2), random.uniform(0, 6)) for i in range(4)]
    line = " ".join(f"{x} {base - sum(a * math.sin(f * x / 520 + p) for a, f, p in waves):.0f}" for x in range(0, WIDTH + 1, 40))
    put(colour, f"M0 {HEIGHT}L{line} {WIDTH} {HEIGHT}z")


hills("#a96a62", 640, 46, 4)
row(0, WIDTH, (26, 70), (70, 150), (0, 14, 24), FAR, 770)
hills(MIDDLE, 748, 20, 9)
row(0, WIDTH, (30, 64), (60, 118), (0, 16, 26), MIDDLE)

# Dreg: chimneys, and their smoke
row(0, 280, (44, 66), (62, 104))
for x, tall in ((44, 250), (236, 216), (262, 176)):
    put(NEAR, f"M{x} {SHORE}l6-{tall}h18l6 {tall}z"); put(EDGE, f"M{x + 22} {SHORE - tall}h3l5 {tall}h-3z", ' opacity=".5"')
    put(MIDDLE, f"M{x + 10} {SHORE - tall - 10}c-26-34 30-40 10-84c54 26 34 56 14 84z", ' opacity=".7"')
# Uyagh: a crane, a ship
row(292, 380, (36, 48), (54, 92))
put(NEAR, f"M500 {SHORE}l16-190h14l16 190h-14l-5-56h-9l-5 56zM470 {SHORE - 196}h214v10H470zM514 {SHORE - 230}h11l130 34h-24z"); put("none", "M660 610v70", f' stroke="{NEAR}" stroke-width="3"')
put(NEAR, f"M390 {SHORE - 40}h200l-26 48H414zM420 {SHORE - 76}h84v40h-84zM440 {SHORE - 112}h24v40h-24z"); put(EDGE, f"M390 {SHORE - 40}h200l-2 4H392z", ' opacity=".5"')
# Phax: a spa among its peaks
put(MIDDLE, f"M580 {SHORE}l120-250 46 70 40-46 120 226z"); put("#e9b491", "M700 550l-24 50 16-8 12 14 14-16 16 6zM786 574l-20 22 12 2 8-8 10 12 10-4z", ' opacity=".8"')
row(640, 860, (34, 50), (46, 82), (24, 34)); put(NEAR, f"M730 {SHORE}v-96c0-48 66-48 66 0v96z")
# Driord: a dome on its columns
row(872, 918, (40, 46), (60, 96)); row(1066, 1120, (40, 52), (60, 92))
put(NEAR, f"M912 {SHORE}v-104h160v104zM926 698c0-92 132-92 132 0zM984 588h16v40h-16z"); put(EDGE, "M1000 630c34 4 56 30 58 68h-4c-4-34-24-58-54-64z", ' opacity=".5"')
put("#2f2a42", "".join(f"M{x} 716h9v84h-9z" for x in range(926, 1060, 24)))
# Tawilah: salt, and a mill
put("#55485c", f"M1130 {SHORE}l62-74 60 74zM1196 {SHORE}l76-98 80 98z"); put("#b98377", "M1272 702l80 98h-30z", ' opacity=".6"')
put(NEAR, f"M1356 {SHORE}l14-170h36l14 170zM1382 640l-86-62 8-12 90 64 60-84 12 8-62 86 86 62-8 12-88-64-62 84-12-8z")
# Sultiarm: a market
row(1440, 1700, (40, 60), (74, 120), (0, 20))
for x in range(1436, 1690, 50): put(NEAR, f"M{x} {SHORE - 46}l25-40 25 40v46h-50z"); put("#5a3f52", f"M{x + 10} {SHORE - 40}h30v40h-30z")
# Aridru: the shells of the music hall
put(NEAR, f"M1716 {SHORE}c0-120 54-178 130-194c-36 74-32 132-16 194zM1806 {SHORE}c4-100 46-142 106-154c-30 56-26 104-12 154zM1704 {SHORE - 16}h224v16h-224z"); put(EDGE, "M1846 606c-36 74-32 132-16 194h-5c-14-62-16-124 21-194zM1912 646c-30 56-26 104-12 154h-5c-12-50-14-102 17-154z", ' opacity=".5"')
# Gauti: offices
row(1944, 2240, (46, 64), (150, 330), (0,))
# Glalos: the newspapers' clock
row(2252, 2560, (42, 62), (66, 120)); put(NEAR, f"M2300 {SHORE}V560l30-34 30 34v240z"); out.append('<circle cx="2330" cy="592" r="20" fill="#f7d9a6"/>'); put(NEAR, "M2328 578h4v15h11v4h-15z")

for x, y in LAMPS:
    put(NEAR, f"M{x - 4} {SHORE}V{y + 66}h8V{SHORE}zM{x - 30} {y + 62}h60v7h-60z"); put(EDGE, f"M{x + 2} {SHORE}V{y + 70}h2V{SHORE}z", ' opacity=".6"')

# The water keeps what is left of the light.
shimmer = "".join(f"M{random.randint(0, WIDTH)} {y}h{random.randint(30, 190)}v2.500h-{random.randint(30, 60)}z" for y in range(SHORE + 14, HEIGHT, 7) for _ in range(5))
svg = f"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">
<!-- make/dusk.py -->
<defs>
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#10142a"/><stop offset=".3" stop-color="#3a2f52"/><stop offset=".5" stop-color="#8e5266"/><stop offset=".63" stop-color="#e28a58"/><stop offset=".72" stop-color="#f6bd76"/></linearGradient>
<linearGradient id="water" x2="0" y2="1"><stop offset="0" stop-color="#5b3b50"/><stop offset=".35" stop-color="#2a2138"/><stop offset="1" stop-color="#0b0d18"/></linearGradient>
<linearGradient id="foot" gradientUnits="userSpaceOnUse" x1="0" y1="620" x2="0" y2="{SHORE}"><stop offset="0" stop-color="#e28a58" stop-opacity="0"/><stop offset="1" stop-color="#b5685c" stop-opacity=".3"/></linearGradient>
</defs>
<path fill="url(#sky)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>
<path fill="#fff" opacity=".6" d="{''.join(f'M{random.randint(0, WIDTH)} {random.randint(110, 330)}h2.500v2.500h-2.500z' for _ in range(70))}"/>
<path fill="#c9705e" opacity=".5" d="M300 452c160-26 330-20 520-4-130 12-360 22-520 4zM1420 410c210-22 420-18 640 2-190 14-460 18-640-2zM980 520c120-14 250-12 360 0-110 10-250 12-360 0z"/>
{chr(10).join(out)}
<path fill="url(#foot)" d="M0 620h{WIDTH}v180H0z"/>
<path fill="url(#water)" d="M0 {SHORE}h{WIDTH}v{HEIGHT - SHORE}H0z"/><path fill="{EDGE}" opacity=".5" d="M0 {SHORE}h{WIDTH}v3H0z"/><path fill="#f0a262" opacity=".12" d="{shimmer}"/>
</svg>
"""
(pathlib.Path(__file__).parent.parent / "Animation/end_dusk.svg").write_text(svg)
