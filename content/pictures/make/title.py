"""The title scene: Title/*.svg. Run: python3 content/pictures/make/title.py"""
import math
import pathlib
import random
from city import Camera, City, House, lights, save, WIDTH, HEIGHT

out = pathlib.Path(__file__).parent.parent / "Title"
out.mkdir(exist_ok=True)

camera = Camera(height=70, horizon=400, focus=1150)
palette = dict(left="#080f1b", right="#0e1928", roof="#2f4a66", roof2="#122134", pane="#17273b", pane2="#27405a",
               haze="#354f69", clear=100, fade=1050)


def river(z):
    return -90 + 70 * math.sin(z / 230)


def ground(x, z):
    side = max(0, abs(x - river(z)) - 40)
    return side * .13 + max(0, z - 600) * .02 + 14 * math.sin(x / 170) * min(1, side / 150)


city = City(camera, palette, seed=9)
city.blocks(ground, near=95, far=1300, spread=lambda z: z * 1.15 + 40, turn=.5, keep=lambda x, z: abs(x - river(z)) > 27)
for x, z, size, tall, top in ((-330, 560, 13, 45, 34), (120, 700, 12, 48, 30), (430, 820, 15, 52, 40), (-620, 900, 16, 50, 44), (-20, 1050, 16, 60, 46), (260, 420, 9, 34, 20)):
    city.houses.append(House(x, ground(x, z), z, size, size, tall, top, "spire", turn=.5))


def mist(distance):
    if distance < 230:
        return ""
    metre = camera.focus / distance
    y = camera.horizon + camera.height * metre
    return f'<rect y="{y - 45 * metre:.0f}" width="{WIDTH}" height="{60 * metre:.0f}" fill="url(#mist)"/>'


defs = ('<linearGradient id="mist" x2="0" y2="1"><stop offset="0" stop-color="#6f92b0" stop-opacity="0"/>'
        '<stop offset=".6" stop-color="#6f92b0" stop-opacity=".07"/><stop offset="1" stop-color="#6f92b0" stop-opacity="0"/></linearGradient>')
city.cover.add([(1650, 0), (WIDTH, 0), (WIDTH, HEIGHT), (1650, HEIGHT)])  # the house of window.svg stands there
near, middle, far = city.draw(0, 330, mist), city.draw(330, 620, mist), city.draw(620, 5000, mist)

banks = [[camera.see(river(z) + side, 0, z) for z in range(60, 1500, 30)] for side in (-20, 20)]
water = "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in banks[0] + banks[1][::-1]) + "z"
streets = ('<linearGradient id="street" x2="0" y2="1"><stop offset="0" stop-color="#547086"/><stop offset=".03" stop-color="#3c5871"/><stop offset=".18" stop-color="#1a2b3f"/><stop offset="1" stop-color="#04080f"/></linearGradient>'
           '<linearGradient id="water" x2="0" y2="1"><stop offset="0" stop-color="#6d8fae"/><stop offset=".5" stop-color="#3a5775"/><stop offset="1" stop-color="#22384f"/></linearGradient>')
save(out / "far.svg", [f'<rect y="400" width="{WIDTH}" height="680" fill="url(#street)"/>', f'<path fill="url(#water)" d="{water}"/>', *far], defs + streets, view="0 210 1660 870")
save(out / "middle.svg", middle, defs, view="0 330 1660 750")
save(out / "near.svg", near, defs, view="0 400 1660 680")

# Windows that go on and off: each lies over the layer that it is named after.
pick = random.Random(5)
for layer, near_end, far_end in (("near", 100, 330), ("middle", 330, 620)):
    windows = [w for w in city.windows if near_end < w[1] < far_end and 60 < w[0][0][0] < 1500 and abs(w[0][1][0] - w[0][0][0]) > 2]
    for number, window in enumerate(pick.sample(windows, 9), 1):
        (x, y), size = window[0][3], 4 * (window[0][0][1] - window[0][3][1])
        save(out / f"{layer}-light{number}.svg", *lights([window]), pixels=False, view=f"{x - size:.0f} {y - size:.0f} {2 * size:.0f} {2 * size:.0f}")

# The night on which nobody hangs up: no lamps, but a telephone behind every other window.
for layer, near_end, far_end in (("near", 100, 330), ("middle", 330, 620)):
    held = [w for w in city.windows if near_end < w[1] < far_end and abs(w[0][1][0] - w[0][0][0]) > 2 and pick.random() < .55]
    save(out / f"{layer}-telephones.svg", *lights(held, "#5BD1E6", ("#2E7F90", "#A9EEFA")), view="0 330 1660 750")

stars = random.Random(4)
points = {}
for _ in range(420):
    x, y = stars.random() * WIDTH, 330 * stars.random() ** 1.4
    points.setdefault(stars.choice((.12, .2, .2, .35, .6)), []).append(f"M{x:.0f} {y:.0f}h.01")
save(out / "sky.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#night)"/>',
    *(f'<path stroke="#cfe0f2" stroke-width="{1.2 + light * 1.6:.1f}" stroke-linecap="round" opacity="{light}" d="{"".join(p)}"/>' for light, p in points.items()),
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#dawn)"/>'],
    '<linearGradient id="night" x2="0" y2="1"><stop offset="0" stop-color="#050912"/><stop offset=".2" stop-color="#0d1827"/><stop offset=".38" stop-color="#34506a"/><stop offset="1" stop-color="#34506a"/></linearGradient>'
    '<radialGradient id="dawn" cx=".47" cy=".4" r=".42" gradientTransform="matrix(1 0 0 .55 0 .18)"><stop offset="0" stop-color="#86a5b8" stop-opacity=".5"/><stop offset="1" stop-color="#86a5b8" stop-opacity="0"/></radialGradient>', view="0 0 1660 560")
print(len(city.houses), "houses,", len(city.windows), "windows")
