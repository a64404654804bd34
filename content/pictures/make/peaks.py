"""Mountains and firs, for cities that have them."""
import random
from city import d, WIDTH


def ridge(seed, base, tall, steps=8, rough=.56):
    """A line of peaks: each stretch is broken in its middle, again and again."""
    r, heights, swing = random.Random(seed), [.3, .95, .45, .8, .35, 1, .4], .32
    for _ in range(steps - 3):
        heights = [h for a, b in zip(heights, heights[1:]) for h in (a, (a + b) / 2 + r.uniform(-swing, swing))] + heights[-1:]
        swing *= rough
    return [(-20 + i * (WIDTH + 60) / (len(heights) - 1), base - tall * max(.02, h)) for i, h in enumerate(heights)]


def mountain(points, fill, shade=""):
    """Its faces turn away from the last light on one side of every peak."""
    out = [f'<path fill="{fill}" d="{d(points + [(WIDTH + 40, 640), (-20, 640)], 0)}"/>']
    for i in range(2, len(points) - 2):
        x, y = points[i]
        if shade and y == min(p[1] for p in points[max(0, i - 3):i + 4]):
            j = i
            while j < len(points) - 1 and points[j + 1][1] > points[j][1] - 2:
                j += 1
            deep = points[j][1] - y
            out.append(f'<path fill="{shade}" d="{d([*points[i:j + 1], (x + deep * .55, y + deep * 1.5), (x + deep * .1, y + deep * .95), (x + deep * .22, y + deep * .5)], 0)}"/>')
    return "".join(out)


def snow(points, line, fill, pick):
    """Lies above a height; its lower edge follows the gullies."""
    out, run = [], []
    for x, y in points + [(0, 9999)]:
        if y < line:
            run.append((x, y))
        elif len(run) > 2:
            edge = [(px, py + (line - py) * pick.choice((.15, .3, .55, .9))) for i, (px, py) in enumerate(run)]
            out.append(d(run + edge[::-1], 0))
            run = []
        else:
            run = []
    return f'<path fill="{fill}" d="{"".join(out)}"/>'


def fir(camera, x, y, z, tall, colour):
    (px, py), size = camera.see(x, y, z), tall * camera.focus / z
    half, out = size * .2, f"M{px:.1f} {py - size:.1f}"
    tiers = 5
    for side in (1, -1):
        steps = range(1, tiers + 1) if side > 0 else range(tiers, 0, -1)
        for i in steps:
            wide, low = half * i / tiers, py - size + size * .96 * i / tiers
            a, b = (px + side * wide, low), (px + side * wide * .55, low - size * .03)
            out += "".join(f"L{p[0]:.1f} {p[1]:.1f}" for p in ((a, b) if side > 0 else (b, a)))
    return f'<path fill="{colour}" d="{out}z"/>'
