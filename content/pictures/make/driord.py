"""Driord, the students' city, on a night in June: Desktop/110002.svg. Run: python3 content/pictures/make/driord.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, lights, save, still_lit, WIDTH, HEIGHT

camera = Camera(height=50, horizon=420, focus=1250)
palette = dict(left="#0c1622", right="#16243a", roof="#31445f", roof2="#182338", pane="#1d2d45", pane2="#334766",
               haze="#46527a", clear=90, fade=900, moon=(-.7, .55, -.35))
pick = random.Random(4)
NEAR, FAR = 158, 318                     # the river's two banks


def bank(x, z):
    """The river bends a little."""
    return z + x * .16 + 14 * math.sin(x / 90)


city = City(camera, palette, seed=7)
house = House(26, 0, bank(26, FAR) + 26, 104, 15, 12.5, 7, turn=.12)                   # Gannet House
tower = House(26, 0, bank(26, FAR) + 17, 10, 12, 23, 9, "spire", turn=.12)
city.houses += [house, tower, House(-150, 0, 470, 15, 15, 50, 24, "spire", turn=.2), House(-108, 0, 480, 64, 22, 24, 9, turn=.2), House(214, 0, 560, 12, 12, 44, 20, "spire", turn=.1)]
taken = [(26, 340, 78, 40), (-126, 475, 66, 34), (214, 560, 20, 20)]
city.blocks(lambda x, z: max(0, z - 420) * .035, near=52, far=760, spread=lambda z: z * 1.1 + 40, turn=.12,
            keep=lambda x, z: (z > bank(x, FAR) + 12 or z < bank(x, NEAR) - 16 and abs(x + 8) > 34) and all(abs(x - a) > w or abs(z - b) > h for a, b, w, h in taken),
            height=lambda x, z: .62 if z < NEAR else .74)
town = city.draw(0, 2000)
across = city.draw.__self__.windows

home = [w for w in across if abs(w[1] - house.distance) < 12 and 1180 < w[0][0][0] < 1650]
others = [w for w in across if w[1] > 330 and w not in home]
close = [w for w in across if 70 < w[1] < 150]
lit, lit_defs = lights(pick.sample(home, int(len(home) * .72)) + pick.sample(others, 26) + pick.sample(close, 3), "#FFB75E")


def shore(z, step):
    return [camera.see(x, 0, bank(x, z)) for x in range(-420, 421, step)]


near_bank, far_bank = shore(NEAR, 12), shore(FAR, 12)
land = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in near_bank) + f"L{WIDTH} {HEIGHT}H0z"
edge = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in near_bank)
quay = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in far_bank) + "L" + "L".join(f"{x:.0f} {y + 7:.0f}" for x, y in far_bank[::-1]) + "z"
beyond = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in far_bank) + f"L{WIDTH} {camera.horizon - 8}H0z"

ripples = {}
for _ in range(360):
    x = pick.uniform(-330, 330)
    z = pick.uniform(bank(x, NEAR) + 4, bank(x, FAR) - 6)
    px, py = camera.see(x, 0, z)
    ripples.setdefault(pick.choice((".06", ".11", ".18")), []).append(f"M{px:.0f} {py:.0f}h{pick.uniform(3, 11) * camera.focus / z:.0f}")

mirror = []
for quad, _ in home[::2]:
    x = (quad[0][0] + quad[1][0]) / 2
    top = camera.see(0, 0, bank((x - WIDTH / 2) * FAR / camera.focus, FAR))[1] + 9
    mirror.append(f"M{x - 3:.0f} {top:.0f}h6v{pick.uniform(14, 46):.0f}h-6z")

posts = []
for x in range(-300, 320, 22):
    z = bank(x, FAR) + 3
    (px, py), foot = camera.see(x, 5, z), camera.see(x, 0, z)
    posts.append(f'<path stroke="#0c1522" stroke-width="1" d="M{px:.0f} {py:.0f}V{foot[1]:.0f}"/><circle cx="{px:.0f}" cy="{py:.0f}" r="13" fill="url(#lamp)"/><circle cx="{px:.0f}" cy="{py:.0f}" r="1.5" fill="#ffe9b8"/>')

# The last ferry, in metres from the middle of its waterline
fx, fy = camera.see(-58, 0, 228)
m = camera.focus / 228
ferry = ('<path fill="#0d1622" d="M-17-3.200C-17-1-15 1-14 1H14C15 1 17-1 17-3.200z"/><path fill="#e6dcc6" d="M-16.800-3.800H16.800V-2.900H-16.800z" opacity=".8"/>'
         '<path fill="#2c3b54" d="M-11-3.800V-7.600H10V-3.800zM-6-7.600V-10.200H3V-7.600z"/><path fill="#ffd489" d="M-10-6.900h2.600v1.900h-2.600zM-6.500-6.900h2.600v1.900h-2.600zM-3-6.900h2.600v1.900H-3zM.5-6.900h2.600v1.900H.5zM4-6.900h2.600v1.900H4zM7.300-6.900h1.900v1.900H7.300zM-5-9.500h2v1.200h-2zM-2-9.500h2v1.200h-2z"/>'
         '<path fill="#b5523e" d="M4-12.600h3v5H4z"/><path stroke="#0d1622" stroke-width=".25" d="M-9-7.600V-12.500M13-3.800V-7.500"/><circle cx="-9" cy="-12.600" r="3.400" fill="url(#lamp)"/><circle cx="-9" cy="-12.600" r=".35" fill="#fff0cc"/>')
ferry = ferry.replace("00 ", " ").replace('00"', '"')
wake = "".join(f'<path fill="#ffd489" opacity="{.34 - i * .03:.2f}" d="M{-10 + pick.uniform(-1.5, 1.5):.1f} {2 + i * 1.1:.1f}h{18 + pick.uniform(-6, 2):.1f}v.3h-18z"/>' for i in range(10))

defs = lit_defs + """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#0a1226"/><stop offset=".2" stop-color="#1c2a50"/><stop offset=".32" stop-color="#46507e"/><stop offset=".395" stop-color="#9a7c92"/></linearGradient>
<radialGradient id="glow" cx=".3" cy=".39" r=".42" gradientTransform="matrix(1 0 0 .36 0 .25)"><stop offset="0" stop-color="#e0a086" stop-opacity=".6"/><stop offset="1" stop-color="#e0a086" stop-opacity="0"/></radialGradient>
<linearGradient id="river" x2="0" y2="1"><stop offset="0" stop-color="#8a7896"/><stop offset=".3" stop-color="#3b4672"/><stop offset="1" stop-color="#16203c"/></linearGradient>
<linearGradient id="far" x2="0" y2="1"><stop offset="0" stop-color="#5a5880"/><stop offset=".25" stop-color="#3f4a6c"/><stop offset="1" stop-color="#222d48"/></linearGradient>
<linearGradient id="land" x2="0" y2="1"><stop offset="0" stop-color="#18233a"/><stop offset="1" stop-color="#080d18"/></linearGradient>
<linearGradient id="haze" x2="0" y2="1"><stop offset="0" stop-color="#8f7894" stop-opacity="0"/><stop offset=".3" stop-color="#8f7894" stop-opacity=".55"/><stop offset="1" stop-color="#6a6890" stop-opacity="0"/></linearGradient>
<linearGradient id="cloud"><stop offset="0" stop-color="#2a3458" stop-opacity="0"/><stop offset=".5" stop-color="#2a3458" stop-opacity=".55"/><stop offset="1" stop-color="#2a3458" stop-opacity="0"/></linearGradient>
<linearGradient id="mirror" x2="0" y2="1"><stop offset="0" stop-color="#ffc46a" stop-opacity=".55"/><stop offset="1" stop-color="#ffc46a" stop-opacity="0"/></linearGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#ffe3a8" stop-opacity=".5"/><stop offset="1" stop-color="#ffe3a8" stop-opacity="0"/></radialGradient>
"""
stars = "".join(f"M{pick.randint(0, WIDTH)} {int(pick.random() ** 1.6 * 290)}h{pick.choice((1.5, 2, 2.5))}v2h-2z" for _ in range(90))
clouds = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{w}" ry="{h}" fill="url(#cloud)"/>' for x, y, w, h in ((700, 318, 620, 9), (1500, 286, 560, 10), (2100, 332, 480, 7), (300, 268, 420, 8)))
save(pathlib.Path(__file__).parent.parent / "Desktop/110002.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><path fill="#dfe6ff" opacity=".5" d="{stars}"/>{clouds}<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#glow)"/>',
    f'<rect y="{camera.horizon - 6}" width="{WIDTH}" height="{HEIGHT - camera.horizon + 6}" fill="url(#river)"/>',
    *(f'<path stroke="#c9bfe0" stroke-width="1.5" opacity="{o}" d="{"".join(r)}"/>' for o, r in ripples.items()),
    f'<path fill="url(#far)" d="{beyond}"/><path fill="#141d30" d="{quay}"/><path fill="url(#mirror)" d="{"".join(mirror)}"/>',
    f'<path fill="url(#land)" d="{land}"/><path fill="none" stroke="#2c3a58" stroke-width="5" d="{edge}"/>',
    *town, *lit, *posts, f'<rect y="{camera.horizon - 30}" width="{WIDTH}" height="120" fill="url(#haze)"/>',
    f'<g transform="translate({fx:.0f} {fy:.0f}) scale({m:.2f})">{wake}{ferry}</g>'], defs)
still_lit(pathlib.Path(__file__).parent.parent / "Desktop/110002", city.windows, share=.22)
