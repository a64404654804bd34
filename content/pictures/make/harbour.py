"""The harbour of Uyagh on Lamp Night, twenty to twelve: Boat/harbour.svg and sea.svg. Run: python3 content/pictures/make/harbour.py"""
import pathlib
import random
from city import Camera, City, House, lights, save, WIDTH, HEIGHT

out = pathlib.Path(__file__).parent.parent / "Boat"
camera = Camera(height=15, horizon=552, focus=1300)
palette = dict(left="#0c1626", right="#15233a", roof="#9db2d0", roof2="#445b7e", pane="#14223a", pane2="#1e304c", haze="#3b5273", clear=280, fade=620, foot=-6)
QUAY = 330      # where the town begins, across the water


def hill(x, z):
    """High on the left; on the right one sees the open sea."""
    return (z - QUAY) * max(0, min(.13, .07 - x / 2600)) + 2


city = City(camera, palette, seed=14)
city.blocks(hill, near=QUAY, far=900, spread=lambda z: z * 1.1 + 20, turn=-.2, keep=lambda x, z: x < 26 + (z - QUAY) * .08, height=lambda x, z: .72)
city.houses.append(House(-120, hill(-120, 560), 560, 13, 13, 44, 26, "spire", turn=-.2))
light = (92, 430)
city.houses.append(House(light[0], 0, light[1], 7, 7, 34, 6, "spire", turn=.3, windows=False, colours=dict(left="#3c5068", right="#5a7290")))
town = city.draw(0, 5000)

pick = random.Random(4)
awake = [w for w in city.windows if abs(w[0][1][0] - w[0][0][0]) > 1.6]
lit, lit_defs = lights(pick.sample(awake, int(len(awake) * .2)), "#FFB454")
stars = {}
for _ in range(260):
    stars.setdefault(pick.choice((.15, .25, .4, .7)), []).append(f"M{pick.random() * WIDTH:.0f} {420 * pick.random() ** 1.3:.0f}h.01")

shore = camera.see(0, 0, QUAY)[1]


def ripples(count, top, bottom, seed, width=WIDTH):
    """Short strokes, longer the nearer they are."""
    dice, lines = random.Random(seed), {}
    for _ in range(count):
        near = dice.random() ** 1.2
        y = top + (bottom - top) * near
        lines.setdefault((dice.choice((".08", ".14", ".22")), 1.5 + round(near * 2)), []).append(f"M{dice.uniform(-60, width):.0f} {y:.0f}h{dice.uniform(20, 60) * (.5 + 2.4 * near):.0f}")
    return "".join(f'<path stroke="#A9C2E0" stroke-width="{thick}" stroke-linecap="round" opacity="{o}" d="{"".join(d)}"/>' for (o, thick), d in lines.items())


# What the windows throw on the water: broken, and wider the nearer.
glints = []
for x in [pick.uniform(20, 1400) for _ in range(46)]:
    reach = pick.uniform(20, 110)
    for i in range(int(reach / 7)):
        wide = pick.uniform(3, 9) + i * .5
        glints.append(f"M{x + pick.uniform(-5, 5) - wide / 2:.0f} {shore + 7 + i * 7:.0f}h{wide:.0f}")
lx, ly = camera.see(light[0], 37, light[1])
save(out / "harbour.svg", [
    f'<rect width="{WIDTH}" height="600" fill="url(#sky)"/>',
    *(f'<path stroke="#DCE8F6" stroke-width="{1.4 + o * 1.8:.1f}" stroke-linecap="round" opacity="{o}" d="{"".join(d)}"/>' for o, d in stars.items()),
    f'<rect y="{camera.horizon}" width="{WIDTH}" height="{HEIGHT - camera.horizon}" fill="url(#sea)"/>',
    f'<path fill="url(#beam)" d="M{lx:.0f} {ly:.0f}l-900 -70v-46zM{lx:.0f} {ly:.0f}l900 26v40z"/>',
    *town, *lit, f'<path fill="#0A1220" d="M0 {shore - 4:.0f}H{camera.see(84, 0, QUAY)[0]:.0f}V{shore + 5:.0f}H0z"/><path fill="#B9CBE4" opacity=".8" d="M0 {shore - 7:.0f}H{camera.see(84, 0, QUAY)[0]:.0f}V{shore - 4:.0f}H0z"/>',
    f'<rect y="{shore + 4:.0f}" width="{WIDTH}" height="90" fill="url(#foot)"/>', ripples(260, 600, 1060, 3),
    f'<path stroke="#FFC470" stroke-width="2.5" stroke-linecap="round" opacity=".42" d="{"".join(glints)}"/>',
    f'<circle cx="{lx:.0f}" cy="{ly:.0f}" r="70" fill="url(#air)"/><circle cx="{lx:.0f}" cy="{ly:.0f}" r="5" fill="#FFF3D2"/>'],
    lit_defs + '<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#060B17"/><stop offset=".5" stop-color="#16263F"/><stop offset="1" stop-color="#4F6D90"/></linearGradient>'
    '<linearGradient id="sea" x2="0" y2="1"><stop offset="0" stop-color="#4B688B"/><stop offset=".12" stop-color="#2A4162"/><stop offset=".45" stop-color="#142540"/><stop offset="1" stop-color="#070F1D"/></linearGradient>'
    '<linearGradient id="foot" x2="0" y2="1"><stop offset="0" stop-color="#070F1D" stop-opacity=".65"/><stop offset="1" stop-color="#070F1D" stop-opacity="0"/></linearGradient>'
    '<radialGradient id="beam" gradientUnits="userSpaceOnUse" '
    f'cx="{lx:.0f}" cy="{ly:.0f}" r="900"><stop offset="0" stop-color="#FFE9B8" stop-opacity=".34"/><stop offset="1" stop-color="#FFE9B8" stop-opacity="0"/></radialGradient>',
    "Everybody has left a light on.")

save(out / "sea.svg", [ripples(130, 10, 290, 8, 2800)], note="The swell; two of them, one before the other.", pixels=False, view="0 0 2800 300")
