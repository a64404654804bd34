"""A street that everybody crosses alone: Canvas/street.svg. Run: python3 content/pictures/make/street.py"""
import pathlib
import random
from city import Camera, City, House, d, save, WIDTH, HEIGHT

camera = Camera(height=3.2, horizon=600, focus=1050)
palette = dict(left="#141d2a", right="#141d2a", roof="#1b2838", roof2="#141f2c", pane="#1f2d3e", pane2="#2f4256", foot=0, haze="#45586b", clear=10, fade=130)
city = City(camera, palette, seed=4)
pick = random.Random(6)
for side in (-1, 1):
    z = 5
    while z < 260:
        wide = pick.choice((13, 15, 18))
        city.houses.append(House(side * 17.5, 0, z + wide / 2, 13, wide - .3, pick.choice((14, 17, 20, 23)), pick.choice((0, 5)), turn=0))
        z += wide
houses = city.draw(0, 400)

shops = []
for side in (-1, 1):
    z = 9
    while z < 130:
        wide = pick.choice((5, 6, 7))
        lit = pick.random() < .3
        quad = [camera.see(side * 10.97, y, zz) for zz, y in ((z, .5), (z + wide, .5), (z + wide, 2.9), (z, 2.9))]
        shops.append(f'<path fill="#0c131c" d="{d(quad)}"/>')
        shops.append(f'<path fill="{"url(#shop)" if lit else "#0c131c"}" opacity="{max(.15, .9 - z / 150):.2f}" d="{d(quad)}"/>')
        sign = [camera.see(side * 10.96, y, zz) for zz, y in ((z - .2, 3.1), (z + wide + .2, 3.1), (z + wide + .2, 3.8), (z - .2, 3.8))]
        shops.append(f'<path fill="{pick.choice(("#2d4a55", "#5a3030", "#3c4a34", "#4f4030"))}" opacity="{max(.1, .8 - z / 170):.2f}" d="{d(sign)}"/>')
        z += wide + 1.4

lamps = []
for z in (150, 110, 82, 60, 43, 30, 21):
    for side in (-1, 1):
        x = side * 7.4
        foot, top, arm, m = camera.see(x, 0, z), camera.see(x, 6.4, z), camera.see(x - side * 1.3, 6.6, z), camera.focus / z
        lamps.append(f'<path fill="none" stroke="#0a1018" stroke-width="{.13 * m:.1f}" d="M{foot[0]:.0f} {foot[1]:.0f}L{top[0]:.0f} {top[1]:.0f}L{arm[0]:.0f} {arm[1]:.0f}"/>'
                     f'<circle cx="{arm[0]:.0f}" cy="{arm[1]:.0f}" r="{2.6 * m:.0f}" fill="url(#lamp)"/><ellipse cx="{arm[0]:.0f}" cy="{arm[1]:.0f}" rx="{.3 * m:.1f}" ry="{.12 * m:.1f}" fill="#ffe9bd"/>'
                     f'<ellipse cx="{foot[0] - side * 1.3 * m:.0f}" cy="{foot[1]:.0f}" rx="{3.4 * m:.0f}" ry="{.5 * m:.0f}" fill="url(#lamp)"/>')


def strip(x0, x1, colour):
    a, b = camera.see(x0, 0, 400), camera.see(x1, 0, 400)
    c, e = camera.see(x1, 0, 6), camera.see(x0, 0, 6)
    return f'<path fill="{colour}" d="{d([a, b, c, e], 0)}"/>'


rain = "".join(f"M{pick.randint(0, WIDTH)} {pick.randint(0, HEIGHT)}l-7 {pick.randint(24, 50)}" for _ in range(260))
defs = """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#070b12"/><stop offset=".56" stop-color="#4c6074"/></linearGradient>
<linearGradient id="road" x2="0" y2="1"><stop offset="0" stop-color="#4c6074"/><stop offset=".12" stop-color="#25323f"/><stop offset="1" stop-color="#0a0f16"/></linearGradient>
<linearGradient id="path" x2="0" y2="1"><stop offset="0" stop-color="#4c6074"/><stop offset=".15" stop-color="#2a3644"/><stop offset="1" stop-color="#131b25"/></linearGradient>
<linearGradient id="shop" x2="0" y2="1"><stop offset="0" stop-color="#ffd894"/><stop offset="1" stop-color="#d98a3e"/></linearGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#ffdca0" stop-opacity=".4"/><stop offset="1" stop-color="#ffdca0" stop-opacity="0"/></radialGradient>
"""
save(pathlib.Path(__file__).parent.parent / "Canvas/street.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><rect y="600" width="{WIDTH}" height="480" fill="url(#road)"/>',
    strip(-11, -6.6, "url(#path)"), strip(6.6, 11, "url(#path)"), *(strip(x, x + .07, "#4e6073") for x in (-1.6, -.3, .3, 1.6)),
    *houses, *shops, *lamps, f'<path stroke="#c6d4e0" stroke-width="1.6" stroke-linecap="round" opacity=".22" d="{rain}"/>'], defs)
