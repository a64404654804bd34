"""The lake of Phax on Lamp Night, after dark, and the old lighthouse: Desktop/110005.svg. Run: python3 content/pictures/make/lake.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, lights, save, still_lit, WIDTH, HEIGHT
from peaks import fir, mountain, ridge, snow

camera = Camera(height=34, horizon=402, focus=1620)
see = camera.see
SHORE = 316                                    # metres to the other side
shore = see(0, 0, SHORE)[1]
palette = dict(left="#1b2742", right="#2c3b5c", roof="#c3d0e4", roof2="#7187ad", pane="#16203a", pane2="#22304f",
               haze="#7d83a8", clear=330, fade=900, moon=(-.7, .6, -.3))
pick = random.Random(5)


def slope(x, z):
    """The town climbs from the water."""
    return 1 + max(0, z - SHORE - 20) * (.17 + .05 * math.sin(x / 150))


# --- the town on the other side ------------------------------------------------------------------------------------

city = City(camera, palette, seed=8)
city.blocks(slope, near=SHORE + 8, far=760, spread=lambda z: 330 - (z - SHORE) * .35 + 40 * math.sin(z / 60), turn=.12, height=lambda x, z: .74)
city.houses.append(House(-128, slope(-128, 420), 420, 13, 13, 34, 30, "spire", turn=.12))
town = city.draw(0, 2000)
seen = [w for w in city.windows if abs(w[0][1][0] - w[0][0][0]) > 1.6]
lit, lit_defs = lights(pick.sample(seen, min(len(seen), 190)), "#FFB45A")
quay = "".join(f'<circle cx="{x:.0f}" cy="{shore - 9:.0f}" r="26" fill="url(#lantern)"/><path fill="#fff0cc" d="M{x - 2:.0f} {shore - 11:.0f}h4v5h-4z"/>'
               for x in (see(m, 0, SHORE)[0] for m in range(-330, 331, 33)))

# --- the lighthouse: dark since 2014, but for one window -------------------------------------------------------------

X, FOOT = 1590, 838
lighthouse = "".join(f'<use xlink:href="_parts.svg#{part}" transform="translate({X} {FOOT})"/>' for part in ("oldlight-rooms", "oldlight"))
back = f"M1318 {FOOT + 44}q60-52 182-58l110-12 260 10q190 14 300 4t410-36"
rock = (f'<path fill="url(#deep)" d="{back}V{FOOT + 190}l-160-26-150 20-190-30-170 26-180-34-150 22-130-30-120 10-60-40z"/>'
        f'<path fill="url(#drift)" d="{back}V{FOOT + 112}q-110 14-220 2q-110-14-230 4q-120 16-250 0q-110-12-230 2q-110 12-220-14q-66-12-102-68z"/>'
        f'<path fill="#8fa3c4" opacity=".5" d="M{X + 190} {FOOT + 2}q120 44 320 34t480 36v16q-260-42-480-34t-330-44z"/>')
mirror = f'<path fill="url(#shade)" d="M{X - 74} {FOOT + 60}h148l-20 {HEIGHT - FOOT - 60}h-108z"/><path fill="#7be79b" opacity=".22" d="M{X + 116} {FOOT + 128}h24l8 90h-40z"/>'

foot = f'<path fill="#aebcd6" d="M{X - 100} {FOOT + 8}q50-16 110-8t120-4 110 0v10q-100 16-190 10t-150-8z"/>'

# --- water ---------------------------------------------------------------------------------------------------------

panes = "".join(f'<path fill="#ffb765" opacity="{pick.uniform(.1, .42):.2f}" d="M{q[0][0] - 1:.0f} {2 * shore - q[0][1] + 4:.0f}h{max(3, q[1][0] - q[0][0] + 2):.0f}v{pick.randint(26, 120)}h-{max(3, q[1][0] - q[0][0] + 2):.0f}z"/>'
                for q, _ in pick.sample(seen, min(len(seen), 150)) if q[0][1] > shore - 90)
lamps = "".join(f'<path fill="url(#path)" opacity="{pick.uniform(.35, .75):.2f}" d="M{x - 4:.0f} {shore + 3:.0f}h8l{pick.randint(3, 7)} {pick.randint(90, 210)}h-{pick.randint(16, 22)}z"/>' for x in (see(m, 0, SHORE)[0] for m in range(-330, 331, 33)))
ripples = {}
for _ in range(1250):
    t = pick.random() ** 1.5
    y = shore + 5 + t * (HEIGHT - shore)
    ripples.setdefault(pick.choice(("#0f1830", "#0f1830", "#6f7ca6")), []).append(f"M{pick.uniform(-60, WIDTH):.0f} {y:.0f}h{20 + 130 * t * pick.random():.0f}v{1 + 3.4 * t:.1f}h-{10 + 60 * t:.0f}z")

# --- this side -----------------------------------------------------------------------------------------------------

bank = (f'<path fill="url(#drift)" d="M-10 {HEIGHT - 150}q190-42 400 6t420 84 330 70H-10z"/>'
        f'<path fill="#8fa3c4" opacity=".45" d="M-10 {HEIGHT - 66}q300-40 640 66H-10z"/>')


def tree(x, y, tall):
    """A fir with snow on its left side."""
    one = Camera(0, y, 100, x=0)
    shape = fir(one, (x - WIDTH / 2), 0, 100, tall, "#0e1729")
    white = "".join(f"M{x - tall * .2 * i / 5 * .96:.0f} {y - tall + tall * .96 * i / 5 - 2:.0f}q{tall * .06 * i / 5:.0f}-{tall * .06:.0f} {tall * .16 * i / 5:.0f}-{tall * .13:.0f}q-{tall * .02:.0f} {tall * .08:.0f} {tall * .03:.0f} {tall * .1:.0f}z" for i in range(1, 6))
    return shape + f'<path fill="#dfe8f4" opacity=".9" d="{white}"/>'


firs = "".join(tree(x, y, t) for x, y, t in ((52, 1000, 360), (168, 1028, 250), (-8, 1050, 300), (288, 1052, 170)))
boat = ('<g transform="translate(560 1002) rotate(5)"><path fill="#0a1122" opacity=".5" d="M-130 22h270l-20 14h-230z"/><path fill="#5a3a34" d="M-140 20q16-44 140-46 124 2 140 46z"/><path fill="#3a2528" d="M-140 20h280l-6 8h-268z"/>'
        '<path fill="#eef3fa" d="M-122 2q26-30 122-30t122 30q-30-12-62-8t-60-4-66 8-56 4z"/></g>')
flakes = {}
for _ in range(620):
    flakes.setdefault(pick.choice((2, 2.6, 3.4, 5)), []).append(f"M{pick.randint(0, WIDTH)} {pick.randint(0, HEIGHT)}h.01")
snowfall = "".join(f'<path stroke-width="{w}" d="{"".join(p)}"/>' for w, p in flakes.items())

far, middle = ridge(5, 402, 270), ridge(8, 420, 150, 7, .5)
defs = lit_defs + f"""
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#0b1230"/><stop offset=".14" stop-color="#17224c"/><stop offset=".25" stop-color="#2c3c74"/><stop offset=".35" stop-color="#4d629c"/></linearGradient>
<linearGradient id="far" x2="0" y2="1"><stop offset="0" stop-color="#6a78a8"/><stop offset="1" stop-color="#7b8cb8"/></linearGradient>
<linearGradient id="middle" x2="0" y2="1"><stop offset="0" stop-color="#465488"/><stop offset="1" stop-color="#66759f"/></linearGradient>
<linearGradient id="hill" gradientUnits="userSpaceOnUse" x1="0" y1="330" x2="0" y2="{shore:.0f}"><stop offset="0" stop-color="#a9b4d2"/><stop offset="1" stop-color="#5a6892"/></linearGradient>
<linearGradient id="water" gradientUnits="userSpaceOnUse" x1="0" y1="{shore:.0f}" x2="0" y2="{HEIGHT}"><stop offset="0" stop-color="#4a588c"/><stop offset=".22" stop-color="#2c3968"/><stop offset="1" stop-color="#0c142c"/></linearGradient>
<linearGradient id="path" x2="0" y2="1"><stop offset="0" stop-color="#ffd08a" stop-opacity=".9"/><stop offset="1" stop-color="#ffb45a" stop-opacity="0"/></linearGradient>
<linearGradient id="drift" x2="0" y2="1"><stop offset="0" stop-color="#c9d5e9"/><stop offset=".35" stop-color="#7f90b5"/><stop offset="1" stop-color="#2c3963"/></linearGradient>
<linearGradient id="deep" gradientUnits="userSpaceOnUse" x1="0" y1="{FOOT}" x2="0" y2="{FOOT + 150}"><stop offset="0" stop-color="#141c31"/><stop offset="1" stop-color="#101833" stop-opacity="0"/></linearGradient>
<linearGradient id="shade" x2="0" y2="1"><stop offset="0" stop-color="#8c9ac0" stop-opacity=".3"/><stop offset="1" stop-color="#8c9ac0" stop-opacity="0"/></linearGradient>
<radialGradient id="lantern"><stop offset="0" stop-color="#ffd9a0" stop-opacity=".7"/><stop offset=".4" stop-color="#ffc98a" stop-opacity=".16"/><stop offset="1" stop-color="#ffc98a" stop-opacity="0"/></radialGradient>
"""
out = pathlib.Path(__file__).parent.parent
stars = "".join(f"M{pick.randint(0, WIDTH)} {int(pick.random() ** 1.6 * 170)}h2v2h-2z" for _ in range(70))
hill = "M-10 {0:.0f}".format(shore) + "".join(f"L{see(x, 0, 780)[0]:.0f} {see(x, slope(x, 780) * max(0, 1 - (abs(x) / 640) ** 3), 780)[1]:.0f}" for x in range(-640, 641, 20)) + f"L{WIDTH + 10} {shore:.0f}z"
save(out / "Desktop/110005.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><path fill="#fff" opacity=".6" d="{stars}"/>',
    mountain(far, "url(#far)"), snow(far, 290, "#c9d5ec", pick), mountain(far, "none", "#4f5d92"), mountain(middle, "url(#middle)", "#3a4778"), f'<path fill="url(#hill)" d="{hill}"/>',
    *town, *lit, f'<rect y="{shore:.0f}" width="{WIDTH}" height="{HEIGHT - shore:.0f}" fill="url(#water)"/>', panes, lamps, quay,
    *(f'<path fill="{colour}" opacity=".3" d="{"".join(lines)}"/>' for colour, lines in ripples.items()),
    mirror, rock, lighthouse, foot, bank, boat, firs, f'<g fill="none" stroke="#fff" stroke-linecap="round" opacity=".55">{snowfall}</g>'], defs)
still_lit(out / "Desktop/110005", [w for w in city.windows if abs(w[0][0][0] - X) > 78], share=.3)       # none shines through the lighthouse
