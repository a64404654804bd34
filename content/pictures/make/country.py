"""The land of the Nine Cities at night: pictures/Country, and where its cities and roads lie, lands/ninecities.yaml. Run: python3 content/pictures/make/country.py"""
import math
import pathlib
import random
from city import d, save

WIDTH, HEIGHT, SOUTH = 1900, 900, 300      # below the drawing it goes on, for tall screens; in the west and the far south there is only the sea

# name: place, Chinese name, how far its lights spread
CITIES = {
    "Dreg": (470, 212, "德雷格", 62), "Uyagh": (352, 522, "乌亚格", 58), "Phax": (1350, 250, "帕克斯", 46), "Driord": (612, 640, "德里奥德", 60), "Tawilah": (560, 806, "塔维拉", 40),
    "Sultiarm": (846, 560, "苏提亚姆", 60), "Aridru": (1150, 716, "阿里德鲁", 52), "Gauti": (1068, 452, "高蒂", 60), "Glalos": (800, 282, "格拉洛斯", 64),
}
ROADS = [
    ("Dreg", (560, 190), (690, 310), "Glalos"), ("Dreg", (440, 330), (330, 400), "Uyagh"), ("Uyagh", (430, 560), (520, 590), "Driord"), ("Driord", (540, 710), (600, 760), "Tawilah"),
    ("Driord", (700, 610), (740, 620), "Sultiarm"), ("Glalos", (790, 380), (870, 470), "Sultiarm"), ("Glalos", (920, 280), (960, 420), "Gauti"), ("Sultiarm", (930, 560), (990, 500), "Gauti"),
    ("Gauti", (1160, 430), (1210, 300), "Phax"), ("Gauti", (1160, 520), (1080, 640), "Aridru"), ("Sultiarm", (930, 650), (1020, 690), "Aridru"),
]
COAST = [(352, -30), (338, 50), (250, 92), (262, 140), (352, 166), (398, 206), (382, 262), (284, 276), (204, 318), (172, 392), (222, 450), (288, 476), (296, 528), (250, 566), (318, 612), (400, 628),
         (470, 650), (396, 668), (300, 690), (232, 742), (262, 806), (352, 838), (430, 800), (498, 776), (520, 824), (604, 856), (700, 822), (780, 850), (838, 924), (930, 900), (958, 826), (1040, 812),
         (1102, 858), (1196, 836), (1262, 776), (1340, 806), (1380, 872), (1480, 880), (1520, 940), (1640, 940), (1640, -30)]
RIVER = [(1268, 330), (1216, 372), (1150, 384), (1110, 430), (1050, 500), (960, 520), (900, 590), (800, 606), (730, 596), (660, 672), (560, 690), (470, 652), (400, 644)]
STREAM = [(1330, 620), (1240, 640), (1190, 690), (1090, 680), (1000, 640), (910, 590)]


def rough(points, amount, rounds, seed, closed=True):
    """A line becomes a coast: every piece is broken in its middle, a little aside, again and again."""
    pick = random.Random(seed)
    for _ in range(rounds):
        out = []
        for a, b in zip(points, points[1:] + points[:1] if closed else points[1:]):
            length = math.dist(a, b)
            push = pick.gauss(0, amount) * length
            out += [a, ((a[0] + b[0]) / 2 + (b[1] - a[1]) / length * push, (a[1] + b[1]) / 2 - (b[0] - a[0]) / length * push)]
        points = out if closed else out + [points[-1]]
    return points


def smooth(points):
    """Path data of a soft curve through the middles of the pieces."""
    middles = [((a[0] + b[0]) / 2, (a[1] + b[1]) / 2) for a, b in zip(points, points[1:])]
    return f"M{points[0][0]:.0f} {points[0][1]:.0f}L{middles[0][0]:.0f} {middles[0][1]:.0f}" + "".join(
        f"Q{p[0]:.0f} {p[1]:.0f} {m[0]:.0f} {m[1]:.0f}" for p, m in zip(points[1:], middles[1:])) + f"L{points[-1][0]:.0f} {points[-1][1]:.0f}"


def inside(x, y, polygon):
    return sum((a[1] > y) != (b[1] > y) and x < (b[0] - a[0]) * (y - a[1]) / (b[1] - a[1]) + a[0] for a, b in zip(polygon, polygon[1:] + polygon[:1])) % 2 == 1


river, stream = rough(RIVER, .08, 2, 5, closed=False), rough(STREAM, .08, 2, 5, closed=False)
coast = rough(COAST[:-2], .13, 4, 3, closed=False) + [(1548, 948), (1562, 974), (1590, 982), (1640, 1010)] + rough([(1660, 1016), (1760, 1090), (1850, 1076), (1940, 1120)], .13, 3, 2, closed=False) + [(1940, -30)]
land = d(coast, 0)
islands = [d(rough([(x - w, y), (x, y - h), (x + w, y), (x, y + h)], .16, 3, x), 0) for x, y, w, h in ((118, 230, 26, 15), (96, 560, 20, 30), (150, 610, 11, 8), (668, 892, 24, 9), (120, 846, 34, 18))]
pick = random.Random(11)


def mountain(x, y, tall, wide):
    """One side in the moon, one in the dark."""
    left, right, ridge = x - wide, x + wide * .9, x + wide * .16
    snow = "" if tall < 44 else (f'<path fill="#DCE6DA" d="M{x} {y - tall}L{x - wide * .34:.0f} {y - tall * .64:.0f}L{x - wide * .16:.0f} {y - tall * .7:.0f}L{x - wide * .04:.0f} {y - tall * .56:.0f}'
                                 f'L{x + wide * .07:.0f} {y - tall * .68:.0f}z"/><path fill="#7E9E9A" d="M{x} {y - tall}L{x + wide * .07:.0f} {y - tall * .68:.0f}L{x + wide * .2:.0f} {y - tall * .58:.0f}L{x + wide * .33:.0f} {y - tall * .64:.0f}z"/>')
    return (f'<path fill="#4A716A" d="M{left:.0f} {y}L{x} {y - tall}L{ridge:.0f} {y}z"/><path fill="#17332F" d="M{x} {y - tall}L{right:.0f} {y}H{ridge:.0f}z"/>{snow}')


peaks = []
for x, y, tall, wide in [(pick.uniform(1130, 1600), pick.uniform(70, 330), pick.uniform(34, 74), 0) for _ in range(64)] + [(pick.uniform(1280, 1590), pick.uniform(470, 660), pick.uniform(16, 32), 0) for _ in range(26)]:
    if math.dist((x, y), (1340, 290)) > 108 and math.dist((x, y), (1268, 330)) > 70 and (y < 330 or x > 1360) and x - 1130 > (y - 70) * .5:
        peaks.append((x, y, tall, tall * pick.uniform(.78, 1.05)))
far = random.Random(4)      # the east, where nobody lives
for x, y, tall in [(far.uniform(1590, 1900), far.uniform(70, 420), far.uniform(40, 78)) for _ in range(46)] + [(far.uniform(1580, 1900), far.uniform(420, 900), far.uniform(16, 40)) for _ in range(40)]:
    peaks.append((x, y, tall, tall * far.uniform(.78, 1.05)))
peaks = "".join(mountain(round(x), round(y), round(tall), wide) for x, y, tall, wide in sorted(peaks, key=lambda peak: peak[1]))

woods = {}
for _ in range(5200):
    x, y = pick.uniform(180, 1600), pick.uniform(0, 880)
    if math.sin(x / 83) + math.sin(y / 61 + x / 140) > .9 and inside(x, y, coast) and inside(x - 14, y + 8, coast) and all(math.dist((x, y), place[:2]) > 78 for place in CITIES.values()):
        woods.setdefault(pick.choice(("#10282A", "#16342F", "#2A5348")), []).append(f"M{x:.0f} {y:.0f}l-4 10h8z")

# --- what stands in the cities, 100 wide, on 0 0; brass in the lamplight ------------------------------------------------

LIGHT, BRASS, DARK, LAMP = "#F3DFAE", "#C9A45C", "#6E5630", "#FFE9B0"


def piece(colour, path):
    return f'<path fill="{colour}" d="{path}"/>'


def box(x, wide, tall, roof=0):
    """A house: its front in the light, its side in the dark, and lamps in it."""
    front = piece(BRASS, f"M{x} 0v{-tall}h{wide * .64:.0f}V0z") + piece(DARK, f"M{x + wide * .64:.0f} 0v{-tall}h{wide * .36:.0f}V0z")
    front += piece(LIGHT, f"M{x - 2} {-tall}l{wide * .32 + 2:.0f} {-roof}l{wide * .32:.0f} {roof}z") + piece(DARK, f"M{x + wide * .32:.0f} {-tall - roof}h{wide * .36:.0f}l{wide * .36:.0f} {roof}h{-wide * .4:.0f}z") if roof else piece(LIGHT, f"M{x} {-tall}h{wide}v3h{-wide}z")
    return front + piece(LAMP, "".join(f"M{x + column} {-row}h3v4h-3z" for row in range(9, tall - 2, 9) for column in range(4, int(wide * .64) - 3, 7) if pick.random() < .6))


THINGS = {
    "Dreg": box(-44, 40, 20, 8) + box(4, 36, 24) + "".join(piece(BRASS, f"M{x} 0l2 {-tall}h5l2 {tall}z") + piece(DARK, f"M{x + 5} 0v{-tall}h2l2 {tall}z") + f'<circle cx="{x + 4}" cy="{-tall - 2}" r="2.5" fill="#E5484D"/>'
                                                           + f'<path fill="none" stroke="#B9C6BC" stroke-width="6" stroke-linecap="round" opacity=".3" d="M{x + 6} {-tall - 9}c4-10 16-6 24-14"/>' for x, tall in ((-34, 62), (-12, 74), (24, 56))),
    "Uyagh": piece(BRASS, "M30 0l5-46h5l5 46h-4l-2-16h-3l-2 16zM16-50h64v4H16zM36-58h5l34 12h-9z") + piece(DARK, "M20-46h2v16h-2z") + piece(BRASS, "M-50 0l3-52h10l3 52z") + piece(DARK, "M-41 0v-52h4l3 52z") + piece(LIGHT, "M-50-52h16v4h-16z") + piece(LAMP, "M-46-61h8v9h-8z")
             + piece(LAMP, "M-46-57l-60-20v32z").replace("<path", '<path opacity=".25"') + piece(DARK, "M-26-8h48l-8 12h-34z") + piece(BRASS, "M-18-16h20v8h-20z"),
    "Phax": box(-40, 30, 22, 12) + box(14, 30, 24, 13) + piece(BRASS, "M-16 0v-26c0-24 36-24 36 0V0z") + piece(DARK, "M6-44c10 2 14 8 14 18V0H8z") + piece(LIGHT, "M0-54h4v10h-4z") + piece(LAMP, "M-4 0v-14c0-8 12-8 12 0V0z")
            + '<path fill="none" stroke="#DDEBE2" stroke-width="4" stroke-linecap="round" opacity=".4" d="M-24-48c-6-10 6-14 0-24M30-48c-6-10 6-14 0-24"/>',
    "Driord": piece(BRASS, "M-46 0v-30h92V0z") + piece(DARK, "M22 0v-30h24V0z") + piece(LIGHT, "M-50-34h100v5H-50z") + piece(BRASS, "M-26-34c0-36 52-36 52 0z") + piece(DARK, "M6-60c14 4 20 14 20 26H12z") + piece(LIGHT, "M-2-74h4v14h-4z") + piece(LAMP, "".join(f"M{x}-24h5V0h-5z" for x in range(-40, 20, 12))),
    "Tawilah": piece("#E9EFE6", "M-50 0l18-22L-14 0zM-26 0L-4-30 18 0z") + piece("#9FB3AC", "M-32-22L-14 0h-10zM-4-30L18 0H4z") + piece(BRASS, "M24 0l5-44h12l5 44z") + piece(DARK, "M36 0v-44h5l5 44z") + f'<path stroke="{LIGHT}" stroke-width="3" d="M35-46l-24-18M35-46l18-24M35-46l24 18M35-46l-18 24"/>' + piece(LAMP, "M32-28h5v7h-5z"),
    "Sultiarm": "".join(piece((BRASS, LIGHT, "#B8553E")[i % 3], f"M{x}-14l14-{20 + 6 * (i % 2)} 14 {20 + 6 * (i % 2)}V0H{x}z") + piece(DARK, f"M{x + 14}-{34 + 6 * (i % 2)}l14 {20 + 6 * (i % 2)}V0h-9z").replace("<path", '<path opacity=".7"') + piece(LAMP, f"M{x + 7} 0v-10h7V0z") for i, x in enumerate((-52, -28, -2, 24))),
    "Aridru": piece(BRASS, "M-44 0c0-42 18-60 44-66-12 24-10 46-4 66z") + piece(DARK, "M0-66c-12 24-10 46-4 66h-10c-4-24 0-46 14-66z") + piece(LIGHT, "M-6 0c0-34 14-48 38-54-10 20-8 38-4 54z") + piece(DARK, "M32-54c-10 20-8 38-4 54h-8c-4-20 0-40 12-54z") + piece(LAMP, "M-34 0c0-16 6-24 14-28-4 10-4 20-2 28zM4 0c0-12 4-18 10-22-2 8-2 16 0 22z") + piece(BRASS, "M-50-3h94v4h-94z"),
    "Gauti": box(-42, 22, 46) + box(24, 20, 54) + box(-18, 20, 78) + box(4, 22, 62),
    "Glalos": box(-48, 38, 26) + box(12, 36, 32) + piece(BRASS, "M-10 0v-66L0-82l10 16V0z") + piece(DARK, "M3 0v-78l7 12V0z") + f'<circle cy="-56" r="8" fill="{LAMP}"/><path stroke="{DARK}" stroke-width="1.8" d="M0-56v-5M0-56h4"/>',
}


def town(name):
    """A city with its lights; the darker the farther from its middle."""
    x, y, _, spread = CITIES[name]
    turn, lots = pick.uniform(-.5, .5), {}
    for _ in range(spread * 8):
        u, v = pick.gauss(0, spread * .62), pick.gauss(0, spread * .36)
        u, v = (round(u / 9) * 9, v) if pick.random() < .5 else (u, round(v / 7) * 7)        # most stand along streets
        px, py = x + u * math.cos(turn) - v * math.sin(turn), y - 8 + u * math.sin(turn) * .6 + v * math.cos(turn)
        if inside(px, py, coast):
            lots.setdefault(pick.choice(((.5, 1.6), (.7, 2), (.95, 2.4))), []).append(f"M{px:.0f} {py:.0f}h.01")
    return [f'<ellipse cx="{x}" cy="{y}" rx="{spread * 2}" ry="{spread * 1.35:.0f}" fill="url(#glow)"/>',
            *(f'<path stroke="#FFD48A" stroke-width="{wide}" stroke-linecap="round" opacity="{light}" d="{"".join(points)}"/>' for (light, wide), points in lots.items()),
            f'<g transform="translate({x} {y})"><ellipse cy="1" rx="56" ry="5" fill="#07110F" opacity=".45"/>{THINGS[name]}</g>']


defs = """
<radialGradient id="sea" gradientUnits="userSpaceOnUse" gradientTransform="scale(1600 900)" cx=".55" cy=".5" r=".55"><stop offset="0" stop-color="#16343D"/><stop offset=".6" stop-color="#0D222B"/><stop offset="1" stop-color="#081720"/></radialGradient>
<linearGradient id="land" gradientUnits="userSpaceOnUse" gradientTransform="matrix(1470 0 0 1040 170 -30)" x1="0" y1="1" x2="1" y2="0"><stop offset="0" stop-color="#14312C"/><stop offset=".6" stop-color="#1E423B"/><stop offset="1" stop-color="#335850"/></linearGradient>
<clipPath id="ashore"><path d="LAND"/></clipPath>
""".replace("LAND", land)
shallow = "".join(f'<path fill="none" stroke="#6FA09A" stroke-width="{w}" stroke-linejoin="round" opacity="{o}" d="{land}{"".join(islands)}"/>' for w, o in ((64, .05), (42, .06), (22, .08), (8, .12)))
grid = "".join(f"M{x} 0V{HEIGHT + SOUTH}" for x in range(100, WIDTH, 200)) + "".join(f"M100 {y}H{WIDTH}" for y in range(50, HEIGHT + SOUTH, 200))
here = pathlib.Path(__file__).parent.parent
(here / "Country").mkdir(exist_ok=True)
shores = [
    f'<rect width="{WIDTH}" height="{HEIGHT + SOUTH}" fill="url(#sea)"/><path stroke="#9CC0B4" opacity=".06" d="{grid}"/>{shallow}',
    f'<path fill="#050E12" opacity=".5" transform="translate(5 7)" d="{land}{"".join(islands)}"/><path fill="url(#land)" stroke="#86AC9B" stroke-width="1.5" d="{land}{"".join(islands)}"/>']
save(here / "Country/south.svg", shores, defs, note="make/country.py", view=f"0 {HEIGHT} {WIDTH} {SOUTH}")
save(here / "Country/land.svg", [
    *shores,
    '<g clip-path="url(#ashore)">',
    *(f'<path fill="{colour}" d="{"".join(trees)}"/>' for colour, trees in woods.items()),
    *(f'<path fill="none" stroke="{colour}" stroke-width="{wide}" stroke-linecap="round" stroke-linejoin="round" d="{smooth(way)}"/>'
      for colour, more in (("#7FA398", 2.5), ("#1B4250", 0)) for way, wide in ((stream, 5), (river, 7), (river[28:], 11))),
    f'<path fill="#1B4250" stroke="#86AC9B" stroke-width="1.5" d="{d(rough([(1232, 322), (1262, 296), (1300, 312), (1292, 342), (1256, 352)], .1, 3, 8), 0)}"/>', peaks, "</g>"],
     defs, note="make/country.py", view=f"0 0 {WIDTH} {HEIGHT}")

glow = '<radialGradient id="glow"><stop offset="0" stop-color="#FFC873" stop-opacity=".5"/><stop offset=".5" stop-color="#FFB454" stop-opacity=".14"/><stop offset="1" stop-color="#FFB454" stop-opacity="0"/></radialGradient>'
# Somebody else has lit its windows: the houses stand dark in a red light.
taken = {LIGHT: "#6A6470", BRASS: "#3B3A48", DARK: "#22222E", LAMP: "#FF7A6C", "#E9EFE6": "#5F6070", "#9FB3AC": "#3A3C4A", "#B8553E": "#4A3E48", "#FFD48A": "#FF6A5E", "#FFC873": "#FF5A4E", "#FFB454": "#E5484D"}
for name, (x, y, _, spread) in CITIES.items():
    wide, tall = spread * 2, max(96, round(spread * 1.35))
    lit = town(name)
    for suffix, colours in (("", {}), ("-red", taken)):
        def paint(text):
            for old, new in colours.items():
                text = text.replace(old, new)
            return text
        save(here / f"Country/{name.lower()}{suffix}.svg", [paint(part) for part in lit], paint(glow), view=f"{x - wide} {y - tall} {2 * wide} {2 * tall}", pixels=False)


def way(points):
    """A road as points that lie close enough for a wheel."""
    bends = [points[0], *points, points[-1]]
    out = []
    for a, b, c, e in zip(bends, bends[1:], bends[2:], bends[3:]):
        for i in range(8):
            t = i / 8
            out += [round(.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - o) * t * t + (3 * q - p - 3 * r + o) * t ** 3)) for p, q, r, o in zip(a, b, c, e)]
    return out + list(points[-1])


with open(here.parent / "lands/ninecities.yaml", "w") as file:
    file.write("# Written by pictures/make/country.py. Places and roads lie in the drawing Country/land, from its upper left corner.\ncities:\n")
    for name, (x, y, chinese, _) in CITIES.items():
        file.write(f"  {name.lower()}: {{ at: [{x}, {y}], name: {{ en: {name}, cn: {chinese} }} }}\n")
    file.write("roads:\n")
    for first, *bends, last in ROADS:
        file.write(f"  - {way([CITIES[first][:2], *bends, CITIES[last][:2]])}\n")
