"""Nine million windows, and the one that stays: Canvas/windows*.svg. Run: python3 content/pictures/make/windows.py"""
import math
import pathlib
import random
from city import Camera, City, House, lights, save, WIDTH, HEIGHT

out = pathlib.Path(__file__).parent.parent / "Canvas"
camera = Camera(height=62, horizon=330, focus=1150)
palette = dict(left="#0a111c", right="#111c2b", roof="#2b4159", roof2="#122033", pane="#17273a", pane2="#21364c", haze="#3c546b", clear=80, fade=950)


def ground(x, z):
    return 16 * math.sin(x / 210 + 1) + abs(x) * .06 + max(0, z - 500) * .02


city = City(camera, palette, seed=14)
city.blocks(ground, near=52, far=1300, spread=lambda z: z * 1.2 + 40, turn=.42)
for x, z, size, tall, top in ((-420, 620, 14, 48, 36), (210, 760, 13, 50, 36), (620, 900, 16, 52, 44), (-90, 1050, 16, 60, 46)):
    city.houses.append(House(x, ground(x, z), z, size, size, tall, top, "spire", turn=.42))


def mist(distance):
    metre = camera.focus / distance
    y = camera.horizon + camera.height * metre
    return "" if distance < 230 else f'<rect y="{y - 45 * metre:.0f}" width="{WIDTH}" height="{60 * metre:.0f}" fill="url(#mist)"/>'


houses = city.draw(0, 5000, mist)
pick = random.Random(11)
stars = "".join(f"M{pick.random() * WIDTH:.0f} {300 * pick.random() ** 1.5:.0f}h.01" for _ in range(260))
save(out / "windows.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><path stroke="#cfe0f2" stroke-width="1.8" stroke-linecap="round" opacity=".4" d="{stars}"/><rect y="390" width="{WIDTH}" height="690" fill="url(#street)"/>', *houses],
    '<linearGradient id="street" x2="0" y2="1"><stop offset="0" stop-color="#3c546b"/><stop offset=".2" stop-color="#16263a"/><stop offset="1" stop-color="#04080f"/></linearGradient><linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#050912"/><stop offset=".34" stop-color="#3c546b"/></linearGradient>'
    '<linearGradient id="mist" x2="0" y2="1"><stop offset="0" stop-color="#6f92b0" stop-opacity="0"/><stop offset=".6" stop-color="#6f92b0" stop-opacity=".07"/><stop offset="1" stop-color="#6f92b0" stop-opacity="0"/></linearGradient>')

seen = [w for w in city.windows if w[1] < 700 and abs(w[0][1][0] - w[0][0][0]) > 1.2]
last = min(seen, key=lambda w: math.hypot(w[0][0][0] - 1400, w[0][0][1] - 660))
groups = [[], [], [], []]
for window in seen:
    if window is not last and pick.random() < .8:
        groups[pick.randrange(4)].append(window)
for number, group in enumerate(groups, 1):
    save(out / f"windows-lit{number}.svg", *lights(group))
(x, y), size = last[0][3], 16 * (last[0][0][1] - last[0][3][1])
save(out / "windows-last.svg", *lights([last] * 2), pixels=False, view=f"{x - size:.0f} {y - size:.0f} {2 * size:.0f} {2 * size:.0f}")
print(len(seen), "windows in view; the last one at", round(x), round(y))
