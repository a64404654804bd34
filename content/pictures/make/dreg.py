"""Dreg, the industry town, at night: Desktop/110000.svg. Run: python3 content/pictures/make/dreg.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, save, still_lit, WIDTH, HEIGHT

camera = Camera(height=30, horizon=500, focus=1250)
palette = dict(left="#080d15", right="#0e1620", roof="#1c2a39", roof2="#0f1925", pane="#121c28", pane2="#1b2836",
               haze="#2b3542", clear=60, fade=520)
pick = random.Random(3)

bakery = House(-14, 0, 118, 20, 15, 9.5, 6, turn=.42, windows=False)
city = City(camera, palette, seed=5)


def square(x, z):
    """Free ground before the bakery, and the tram road that leads to it."""
    return not (abs(x + 14) < 27 and z < 150) and abs(x - 34 - (z - 120) * .45) > 9


city.blocks(lambda x, z: 0, near=85, far=900, spread=lambda z: z * 1.15 + 30, turn=.42, keep=square, height=lambda x, z: .62)
city.houses.append(bakery)
stacks = []
for x, z, tall in ((-330, 420, 88), (-270, 445, 74), (-215, 470, 92), (190, 520, 96), (262, 560, 80), (95, 700, 100), (-60, 760, 84), (470, 640, 90), (-560, 660, 96)):
    city.houses.append(House(x, 0, z, 70, 30, 17, turn=.42, windows=False))
    city.houses.append(House(x, 0, z - 4, 5.5, 5.5, tall, turn=.42, windows=False))
    stacks.append((x, z, tall))

near, far = city.draw(0, 300), city.draw(300, 2000)


def smoke(x, z, tall):
    """A ribbon that the wind carries to the right and that widens as it goes."""
    px, py = camera.see(x, tall, z)
    metre = camera.focus / z
    upper, lower = [], []
    drift = pick.uniform(.5, 1.1)
    for i in range(9):
        t = i / 8
        cx, cy = px + 210 * metre * t, py - 52 * metre * t ** .6 * drift
        half = (2 + 17 * t) * metre
        upper.append((cx, cy - half - 3 * metre * math.sin(i * 1.7)))
        lower.append((cx, cy + half * .7))

    def curve(points):
        return " ".join(f"{a[0]:.0f} {a[1]:.0f} {(a[0] + b[0]) / 2:.0f} {(a[1] + b[1]) / 2:.0f}" for a, b in zip(points, points[1:]))
    back = lower[::-1]
    return f'<path fill="url(#smoke)" d="M{px - 2 * metre:.0f} {py:.0f}Q{curve(upper)}L{back[0][0]:.0f} {back[0][1]:.0f}Q{curve(back)}z"/>'


# The bakery's front, metre by metre.
front, gable = ((-1, -1), (1, -1)), ((-1, 1), (-1, -1))


def box(wall, left, low, right, high, fill, extra=""):
    return f'<path fill="{fill}" {extra} d="{d(city.on_wall(bakery, *wall, (left, low), (right, low), (right, high), (left, high)))}"/>'


shop = [box(front, -8.6, .2, 8.6, 4.1, "#1d1512")]
for left, right in ((-8, -3.4), (-2.9, .6), (3.2, 8)):
    shop.append(box(front, left, .9, right, 3.5, "url(#oven)"))
    shop.append(box(front, left, 1.55, right, 1.7, "#7a3f1b", 'opacity=".7"'))
    for i in range(int((right - left) / .75)):  # loaves on the shelf
        shop.append(box(front, left + .2 + i * .75, 1.7, left + .75 + i * .75, 2.05, "#a85c24", 'opacity=".8"'))
shop.append(box(front, 1.1, .1, 2.7, 3.4, "#3a1f13"))
shop.append(box(front, 1.35, 1.2, 2.45, 3.1, "#f0a04a"))
shop.append(box(front, -8.6, 3.7, 8.6, 4.7, "#2b1a13"))
x0, y0 = city.on_wall(bakery, *front, (-4.6, 3.95))[0]
x1, y1 = city.on_wall(bakery, *front, (4.6, 3.95))[0]
angle = math.degrees(math.atan2(y1 - y0, x1 - x0))
shop.append(f'<text transform="translate({x0:.0f} {y0:.0f}) rotate({angle:.1f})" font-family="serif" font-size="8.500" letter-spacing="1.4" fill="#d9a15c">OLD MILL BAKERY</text>'.replace("8.500", "8.5"))
for left in (-7, -2.6, 1.8, 6.2):
    shop.append(box(front, left - .6, 5.9, left + .6, 7.8, "#17212d"))
shop.append(box(front, 1.2, 5.9, 2.4, 7.8, "#c98442"))
shop.append(box(gable, -.6, 5.9, .6, 7.8, "#17212d"))
gx, gy = city.on_wall(bakery, *front, (0, -.5))[0]
light = [f'<ellipse cx="{gx + 30:.0f}" cy="{gy + 44:.0f}" rx="330" ry="88" fill="url(#street)"/>']
halo = f'<circle cx="{gx:.0f}" cy="{gy - 30:.0f}" r="420" fill="url(#halo)"/>'

# Street lamps along the tram road, few and cold.
lamps = []
for z in range(130, 520, 52):
    x = 27 + (z - 120) * .45
    top, foot = camera.see(x, 6.5, z), camera.see(x, 0, z)
    size = camera.focus / z
    lamps.append(f'<path stroke="#0a1018" stroke-width="{.16 * size:.1f}" d="M{foot[0]:.0f} {foot[1]:.0f}L{top[0]:.0f} {top[1]:.0f}"/>'
                 f'<circle cx="{top[0]:.0f}" cy="{top[1]:.0f}" r="{4 * size:.0f}" fill="url(#lamp)"/><circle cx="{top[0]:.0f}" cy="{top[1]:.0f}" r="{.22 * size:.1f}" fill="#d7c7a4"/>')
rails = "".join(f'M{camera.see(33.2 + side + (60 - 120) * .45, 0, 60)[0]:.0f} {camera.see(0, 0, 60)[1]:.0f}L{camera.see(33.2 + side + 480 * .45, 0, 600)[0]:.0f} {camera.see(0, 0, 600)[1]:.0f}' for side in (0, 1.5))

beacons = [(camera.see(x, tall - 1, z - 6), camera.focus / z) for x, z, tall in stacks]
defs = """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#070b12"/><stop offset=".28" stop-color="#111925"/><stop offset=".47" stop-color="#2e3642"/><stop offset="1" stop-color="#2e3642"/></linearGradient>
<radialGradient id="foundry" cx=".58" cy=".46" r=".45" gradientTransform="matrix(1 0 0 .5 0 .23)"><stop offset="0" stop-color="#8a5a3c" stop-opacity=".5"/><stop offset="1" stop-color="#8a5a3c" stop-opacity="0"/></radialGradient>
<linearGradient id="ground" x2="0" y2="1"><stop offset="0" stop-color="#2b3542"/><stop offset=".2" stop-color="#111923"/><stop offset="1" stop-color="#0a0f16"/></linearGradient>
<linearGradient id="smoke"><stop offset="0" stop-color="#59616c" stop-opacity=".5"/><stop offset=".55" stop-color="#59616c" stop-opacity=".18"/><stop offset=".85" stop-color="#59616c" stop-opacity="0"/></linearGradient>
<linearGradient id="oven" x2="0" y2="1"><stop offset="0" stop-color="#ffd792"/><stop offset="1" stop-color="#e58a38"/></linearGradient>
<radialGradient id="street"><stop offset="0" stop-color="#e48d42" stop-opacity=".5"/><stop offset=".5" stop-color="#c87434" stop-opacity=".15"/><stop offset="1" stop-color="#c87434" stop-opacity="0"/></radialGradient>
<radialGradient id="halo"><stop offset="0" stop-color="#f0994a" stop-opacity=".3"/><stop offset=".3" stop-color="#e08a3c" stop-opacity=".1"/><stop offset="1" stop-color="#e08a3c" stop-opacity="0"/></radialGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#c8bfa2" stop-opacity=".35"/><stop offset="1" stop-color="#c8bfa2" stop-opacity="0"/></radialGradient>
<radialGradient id="beacon"><stop offset="0" stop-color="#e5484d" stop-opacity=".6"/><stop offset="1" stop-color="#e5484d" stop-opacity="0"/></radialGradient>
"""
here = pathlib.Path(__file__).parent.parent
save(here / "Desktop/110000.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><rect width="{WIDTH}" height="{HEIGHT}" fill="url(#foundry)"/>',
    f'<rect y="{camera.horizon}" width="{WIDTH}" height="{HEIGHT - camera.horizon}" fill="url(#ground)"/>',
    f'<path stroke="#3a4655" stroke-width="1.500" opacity=".6" d="{rails}"/>'.replace("1.500", "1.5"),
    *far,
    *(smoke(*s) for s in stacks),
    *(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{4 * m:.0f}" fill="url(#beacon)"/><circle cx="{x:.0f}" cy="{y:.0f}" r="{.5 * m:.1f}" fill="#ff8a80"/>' for (x, y), m in beacons),
    *light, *near, *lamps[::-1], *shop, halo], defs)
still_lit(here / "Desktop/110000", city.windows)
