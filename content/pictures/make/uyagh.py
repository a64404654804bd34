"""Uyagh, the harbour town, at dusk: Desktop/110001.svg. Run: python3 content/pictures/make/uyagh.py"""
import pathlib
import random
from city import Camera, City, House, d, lights, save, still_lit, WIDTH, HEIGHT

camera = Camera(height=44, horizon=440, focus=1250)
palette = dict(left="#0a131b", right="#13202a", roof="#2b3d49", roof2="#142029", pane="#182834", pane2="#2c3f4b",
               haze="#3f4c56", clear=70, fade=700, moon=(.8, .5, .4))
pick = random.Random(8)


def shore(z):
    return 8 - (z - 90) * .34 + 14 * max(0, 1 - abs(z - 200) / 60)


city = City(camera, palette, seed=12)
city.blocks(lambda x, z: max(0, shore(z) - 22 - x) * .2, near=88, far=900, spread=lambda z: z * 1.15 + 40, turn=-.32,
            keep=lambda x, z: x < shore(z) - 17, height=lambda x, z: .72)
city.houses.append(House(-205, 0, 560, 11, 11, 46, 16, "spire", turn=-.32))
city.houses.append(House(shore(880) + 12, 0, 880, 7, 7, 40, 6, "spire", turn=.3, windows=False, colours=dict(left="#39464f", right="#4d5a62")))
town = city.draw(0, 2000)

quay = [camera.see(shore(z), 0, z) for z in range(50, 900, 10)]
land = "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in quay) + f"L0 {camera.horizon + 40}V{HEIGHT}z"
wall = "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in quay) + "L" + " ".join(f"{x:.0f} {y:.0f}" for x, y in [camera.see(shore(z), -2.5, z) for z in range(890, 40, -10)]) + "z"

ripples = {}
for _ in range(420):
    z = 70 * 14 ** pick.random()
    x, metre = pick.uniform(-.2, 1.2) * z, camera.focus / z
    px, py = camera.see(x, 0, z)
    ripples.setdefault(pick.choice((".05", ".09", ".14")), []).append(f"M{px:.0f} {py:.0f}h{pick.uniform(3, 14) * metre:.0f}")


def crane(x, z, reach):
    """A harbour crane as lines, its arm to one side."""
    def line(*points):
        return "M" + "L".join(f"{px:.0f} {py:.0f}" for px, py in (camera.see(x + a, b, z) for a, b in points))
    m = camera.focus / z
    return (f'<path fill="none" stroke="#1b262f" stroke-width="{1.1 * m:.1f}" d="{line((-6, 0), (-4, 22), (4, 22), (6, 0))}{line((-4, 22), (0, 38), (4, 22))}"/>'
            f'<path fill="none" stroke="#1b262f" stroke-width="{.6 * m:.1f}" d="{line((0, 38), (reach, 46), (0, 30), (-reach * .3, 27), (0, 38))}{line((reach, 46), (reach, 24))}{line((-5, 11), (5, 11))}"/>'
            f'<path fill="#1b262f" d="{d([camera.see(x + a, b, z) for a, b in ((-5, 20), (5, 20), (5, 27), (-5, 27))])}"/>')


pier = d([camera.see(x, y, z) for x, y, z in ((10, 2, 640), (520, 2, 640), (520, 2, 560), (10, 2, 560))])
pier_wall = d([camera.see(x, y, 560) for x, y in ((10, 2), (520, 2), (520, -3), (10, -3))])
sheds = [d([camera.see(x + a, b, 600) for a, b in ((0, 2), (60, 2), (60, 13), (30, 18), (0, 13))]) for x in (40, 118, 290, 372)]

# The Marigold, 96 metres, drawn in metres from the middle of her waterline (_parts.svg).
mx, my = camera.see(62, 0, 235)
m = camera.focus / 235
ship = '<use xlink:href="_parts.svg#marigold"/>'
reflection = "".join(f'<path fill="#ffc873" opacity="{.3 - i * .02:.2f}" d="M{-41 + pick.uniform(-1, 1):.1f} {3 + i * 1.7:.1f}h{9 + pick.uniform(-3, 3):.1f}v.35h-9z"/>' for i in range(12))

# Someone is at home in the Seamen's Mission, and in a few kitchens on the hill.
near_quay = [w for w in city.windows if 140 < w[1] < 420]
lit, lit_defs = lights(pick.sample(near_quay, 9), "#F0A54E")

posts = []
for z in range(110, 620, 44):
    top, foot, size = camera.see(shore(z) - 3, 5.5, z), camera.see(shore(z) - 3, 0, z), camera.focus / z
    posts.append(f'<path stroke="#0c151c" stroke-width="{.15 * size:.1f}" d="M{foot[0]:.0f} {foot[1]:.0f}L{top[0]:.0f} {top[1]:.0f}"/>'
                 f'<circle cx="{top[0]:.0f}" cy="{top[1]:.0f}" r="{3.4 * size:.0f}" fill="url(#lamp)"/><circle cx="{top[0]:.0f}" cy="{top[1]:.0f}" r="{.2 * size:.1f}" fill="#ecd9ac"/>')

lx, ly = camera.see(shore(880) + 12, 38, 880)
defs = lit_defs + """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#0a121b"/><stop offset=".2" stop-color="#18262f"/><stop offset=".33" stop-color="#3a4850"/><stop offset=".41" stop-color="#7a6359"/></linearGradient>
<radialGradient id="sun" cx=".62" cy=".41" r=".4" gradientTransform="matrix(1 0 0 .42 0 .238)"><stop offset="0" stop-color="#c98a5e" stop-opacity=".6"/><stop offset="1" stop-color="#c98a5e" stop-opacity="0"/></radialGradient>
<linearGradient id="sea" x2="0" y2="1"><stop offset="0" stop-color="#8a6c5c"/><stop offset=".07" stop-color="#4f5559"/><stop offset=".3" stop-color="#22323b"/><stop offset="1" stop-color="#0b151c"/></linearGradient>
<linearGradient id="land" x2="0" y2="1"><stop offset="0" stop-color="#3f4c56"/><stop offset=".25" stop-color="#1a262f"/><stop offset="1" stop-color="#0a1118"/></linearGradient>
<linearGradient id="cloud"><stop offset="0" stop-color="#2a343c" stop-opacity="0"/><stop offset=".4" stop-color="#2a343c" stop-opacity=".6"/><stop offset="1" stop-color="#2a343c" stop-opacity="0"/></linearGradient>
<linearGradient id="beam"><stop offset="0" stop-color="#ffe6b0" stop-opacity=".3"/><stop offset="1" stop-color="#ffe6b0" stop-opacity="0"/></linearGradient>
<linearGradient id="hull" x2="0" y2="1"><stop offset="0" stop-color="#0a1319" stop-opacity=".85"/><stop offset="1" stop-color="#0a1319" stop-opacity="0"/></linearGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#ecd9ac" stop-opacity=".4"/><stop offset="1" stop-color="#ecd9ac" stop-opacity="0"/></radialGradient>
"""
clouds = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{w}" ry="{h}" fill="url(#cloud)"/>' for x, y, w, h in ((1500, 330, 620, 9), (1900, 300, 480, 12), (900, 286, 560, 8), (2200, 362, 420, 6), (1250, 380, 380, 5), (500, 330, 420, 10)))
here = pathlib.Path(__file__).parent.parent
save(here / "Desktop/110001.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>{clouds}<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sun)"/>',
    f'<rect y="{camera.horizon}" width="{WIDTH}" height="{HEIGHT - camera.horizon}" fill="url(#sea)"/>',
    *(f'<path stroke="#c9a78f" stroke-width="1.5" opacity="{o}" d="{"".join(r)}"/>' for o, r in ripples.items()),
    f'<path fill="#2c373f" d="{pier}"/><path fill="#18232b" d="{pier_wall}"/>', *(f'<path fill="#202c35" d="{s}"/>' for s in sheds),
    *(crane(*c) for c in ((210, 580, 34), (265, 575, -30), (460, 585, 34))),
    f'<path fill="url(#land)" d="{land}"/><path fill="#0a1117" d="{wall}"/>',
    *town, *lit, *posts[::-1],
    f'<path fill="url(#beam)" d="M{lx:.0f} {ly:.0f}l620 -46v70z"/><circle cx="{lx:.0f}" cy="{ly:.0f}" r="46" fill="url(#lamp)"/><circle cx="{lx:.0f}" cy="{ly:.0f}" r="4" fill="#fff0cc"/>',
    f'<g transform="translate({mx:.0f} {my:.0f}) scale({m:.2f})"><path fill="url(#hull)" d="M-46 2H41L47 13H-48z"/>{ship}{reflection}</g>'], defs)
still_lit(here / "Desktop/110001", city.windows)
