"""Draws a night city in perspective as SVG: houses in blocks on rolling ground, mist between the rows.

A scene names a ground, a palette and what stands where; title.py is an example.
Metres in the city (x right, y up, z away), pixels in the picture. Verticals stay vertical.
"""
import math
import random

WIDTH, HEIGHT = 2560, 1080
CELL = 4  # pixels; what nearer houses hide is left out, cell by cell


def mix(a, b, t):
    """Colour between a and b; both "#rrggbb"."""
    t = max(0, min(1, t))
    parts = [(int(a[i:i + 2], 16), int(b[i:i + 2], 16)) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(p + (q - p) * t):02x}" for p, q in parts)


def d(points, digits=1, close="z"):
    """Path data, relative after the first point, to keep the files small."""
    def n(value):
        text = f"{value:.{digits}f}"
        text = text.rstrip("0").rstrip(".") if digits else text
        return "0" if text in ("-0", "") else text
    px, py = round(points[0][0], digits), round(points[0][1], digits)
    steps, out = [], f"M{n(px)} {n(py)}l"
    for x, y in points[1:]:
        dx, dy = round(x - px, digits), round(y - py, digits)
        px, py = px + dx, py + dy
        steps.append(f"{n(dx)} {n(dy)}")
    return out + " ".join(steps) + close


class Camera:
    def __init__(self, height, horizon, focus, x=0):
        self.height, self.horizon, self.focus, self.x = height, horizon, focus, x

    def see(self, x, y, z):
        k = self.focus / max(z, 1)
        return WIDTH / 2 + (x - self.x) * k, self.horizon + (self.height - y) * k


class House:
    """A box. `roof` is its height above the walls: flat (0), "gable" or "spire". `turn` is the angle seen from above."""

    def __init__(self, x, y, z, width, depth, height, roof=0, kind="gable", turn=0, windows=True, colours=None):
        self.x, self.y, self.z, self.width, self.depth, self.height = x, y, z, width, depth, height
        self.roof, self.kind, self.turn, self.windows, self.colours = roof, kind, turn, windows, colours or {}
        self.distance = math.hypot(x, z)

    def at(self, u, v, h):
        """Point of the house: u along the width and v along the depth, from -1 to 1, h metres above its ground."""
        u, v = u * self.width / 2, v * self.depth / 2
        c, s = math.cos(self.turn), math.sin(self.turn)
        return self.x + u * c - v * s, self.y + h, self.z + u * s + v * c


class Cover:
    """Which cells of the picture are hidden by what was drawn before (nearest first)."""

    def __init__(self):
        self.columns, self.rows = WIDTH // CELL, HEIGHT // CELL
        self.cells = bytearray(self.columns * self.rows)

    def cells_in(self, polygon, whole):
        xs, ys = [p[0] for p in polygon], [p[1] for p in polygon]
        for row in range(max(0, int(min(ys) // CELL)), min(self.rows, int(max(ys) // CELL) + 1)):
            lines = [row * CELL, row * CELL + CELL] if whole else [row * CELL + CELL / 2]
            spans = [self.span(polygon, y) for y in lines]
            if None in spans:
                continue
            left, right = max(s[0] for s in spans), min(s[1] for s in spans)
            first, last = (math.ceil(left / CELL), int(right // CELL)) if whole else (int(left // CELL), int(right // CELL) + 1)
            for column in range(max(0, first), min(self.columns, last)):
                yield row * self.columns + column

    @staticmethod
    def span(polygon, y):
        xs = [p[0] + (y - p[1]) * (q[0] - p[0]) / (q[1] - p[1])
              for p, q in zip(polygon, polygon[1:] + polygon[:1]) if (p[1] <= y) != (q[1] <= y)]
        return (min(xs), max(xs)) if xs else None

    def hides(self, polygon):
        return all(self.cells[c] for c in self.cells_in(polygon, whole=False))

    def add(self, polygon):
        for cell in self.cells_in(polygon, whole=True):
            self.cells[cell] = 1


class City:
    def __init__(self, camera, palette, seed=1):
        self.camera, self.palette, self.random = camera, palette, random.Random(seed)
        self.houses, self.cover = [], Cover()
        self.windows = []  # (quad, distance) of all that can be seen: for lights that go on and off

    def blocks(self, ground, near, far, spread, turn, keep=lambda x, z: True, height=lambda x, z: 1):
        """Fills the ground with blocks of houses; streets run along the angle `turn`."""
        pick = self.random
        c, s = math.cos(turn), math.sin(turn)
        reach = int(far / 17) + 30
        for i in range(-reach, reach):
            for j in range(-reach, reach):
                u, v = i * 17 + (i // 4) * 12, j * 15 + (j // 2) * 14
                x, z = u * c - v * s, u * s + v * c
                if near < z < far and abs(x) < spread(z) and keep(x, z):
                    tall = pick.choice([10, 13, 13, 16, 16, 19, 22]) * height(x, z)
                    along = pick.random() < .7
                    size = (16.9, 14) if along else (14, 16.9)
                    self.houses.append(House(x, ground(x, z), z, *size, tall, pick.choice([0, 4.5, 5.5, 6.5, 7]), turn=turn + (0 if along else math.pi / 2)))

    def draw(self, near, far, mist=None):
        """The houses between two distances as SVG elements. `mist(distance)` is laid between the rows."""
        groups, row = [], None
        for house in sorted((h for h in self.houses if near <= h.z < far), key=lambda h: h.distance):
            now = int(math.log(house.distance) * 5)
            if mist and row is not None and now != row:
                groups.append([mist(house.distance)])
            row = now
            groups.append(self.house(house))
        return [element for group in reversed(groups) for element in group]

    def house(self, h):
        see, shade = self.camera.see, self.palette | h.colours
        haze = 1 - math.exp(-max(0, h.distance - shade["clear"]) / shade["fade"])
        tint = self.random.uniform(-.12, .08)

        def tone(name):
            return mix(mix(shade[name], "#000000" if tint < 0 else "#8fa6c4", abs(tint)), shade["haze"], haze)

        faces = []  # (colour, corners in the city, corners of a wall for its windows)
        for u, v in ((0, -1), (1, 0), (0, 1), (-1, 0)):
            a, b = ((-v or u), (u or v)), ((v or u), (-u or v))
            wall = [h.at(*a, shade.get("foot", -4)), h.at(*b, shade.get("foot", -4)), h.at(*b, h.height), h.at(*a, h.height)]
            if h.roof and u and h.kind == "gable":
                wall.insert(3, h.at(u, 0, h.height + h.roof))
            normal = u * math.cos(h.turn) - v * math.sin(h.turn)
            faces.append(("left" if normal < 0 else "right", wall, (a, b)))
        if not h.roof:
            faces.append(("roof", [h.at(u, v, h.height) for u, v in ((-1, -1), (1, -1), (1, 1), (-1, 1))], None))
        elif h.kind == "spire":
            top = h.at(0, 0, h.height + h.roof)
            for a, b in (((-1, -1), (1, -1)), ((1, -1), (1, 1)), ((1, 1), (-1, 1)), ((-1, 1), (-1, -1))):
                faces.append(("?", [h.at(*a, h.height), h.at(*b, h.height), top], None))
        else:
            for v in (-1, 1):
                faces.append(("?", [h.at(-1.03, 0, h.height + h.roof), h.at(1.03, 0, h.height + h.roof),
                                    h.at(1.03, v * 1.07, h.height - .4), h.at(-1.03, v * 1.07, h.height - .4)], None))

        out, covered = [], []
        for colour, corners, wall in faces:
            light = self.light(corners, (h.x, h.y + h.height / 2, h.z))
            if light is None:
                continue
            polygon = [see(*p) for p in corners]
            covered.append(polygon)
            if self.cover.hides(polygon):
                continue
            colour = tone(colour) if colour != "?" else mix(tone("roof2"), tone("roof"), light)
            out.append(f'<path fill="{colour}" d="{d(polygon)}"/>')
            if wall and h.windows:
                out += self.panes(h, *wall, tone)
        if out and h.roof and h.kind == "gable" and self.camera.focus / h.distance > 1.5:
            out += self.chimney(h, tone)
        for polygon in covered:
            self.cover.add(polygon)
        return out

    def light(self, corners, centre):
        """How much moon falls on a face (0 to 1), None when it looks away from the viewer."""
        (ax, ay, az), (bx, by, bz), (cx, cy, cz) = corners[0], corners[1], corners[2]
        ux, uy, uz, vx, vy, vz = bx - ax, by - ay, bz - az, cx - ax, cy - ay, cz - az
        nx, ny, nz = uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx
        if nx * (ax - centre[0]) + ny * (ay - centre[1]) + nz * (az - centre[2]) < 0:
            nx, ny, nz = -nx, -ny, -nz
        if nx * (self.camera.x - ax) + ny * (self.camera.height - ay) - nz * az <= 0:
            return None
        mx, my, mz = self.palette.get("moon", (-.75, .6, .3))
        return max(0, min(1, .25 + (nx * mx + ny * my + nz * mz) / math.hypot(nx, ny, nz)))

    def on_wall(self, h, a, b, *points):
        """Points on the wall from corner a to corner b (u, v of House.at), given as (metres from its middle, height)."""
        half = math.dist(h.at(*a, 0), h.at(*b, 0)) / 2
        return [self.camera.see(*h.at(*((p + q) / 2 + (q - p) / 2 * x / half for p, q in zip(a, b)), y)) for x, y in points]

    def chimney(self, h, tone):
        if self.random.random() < .3:
            return []
        u, v, foot = self.random.uniform(-.8, .8), -.25, h.height + h.roof * .7
        corners = [self.camera.see(*h.at(u + w, v, y)) for w, y in ((-.07, foot + 4), (.07, foot + 4), (.07, foot), (-.07, foot))]
        return [f'<path fill="{tone("left")}" d="{d(corners)}"/>']

    def panes(self, h, a, b, tone):
        see, size = self.camera.see, self.camera.focus / h.distance  # pixels for a metre
        if size < 1.05:
            return []
        length = math.dist(h.at(*a, 0), h.at(*b, 0))
        columns, rows = max(1, int(length / 2.9)), int((h.height - 1) / 3.2)

        def point(metres, height):
            t = metres / length
            return see(*h.at(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, height))

        lots = {}
        for row in range(rows):
            low = 1.3 + row * 3.2
            for column in range(columns):
                middle = length * (column + .5) / columns
                quad = [point(middle - .6, low), point(middle + .6, low), point(middle + .6, low + 1.8), point(middle - .6, low + 1.8)]
                if quad[0][0] < 0 or quad[1][0] > WIDTH or quad[2][1] > HEIGHT or self.cover.hides(quad):
                    continue
                self.windows.append((quad, h.distance))
                if size > 3:
                    lots.setdefault(self.random.choice(("pane", "pane", "pane", "pane2")), []).append(d(quad, 1 if size < 9 else 0))
            if size <= 3:  # far away a row of windows is a dashed line
                line = [point(0, low + .9), point(length, low + .9)]
                if not self.cover.hides([line[0], line[1], (line[1][0], line[1][1] + 1), (line[0][0], line[0][1] + 1)]):
                    lots.setdefault("row", []).append(d(line, close=""))
        out = [f'<path fill="{tone(name)}" d="{"".join(quads)}"/>' for name, quads in lots.items() if name != "row"]
        if "row" in lots:
            step = math.dist(point(0, 0), point(length, 0)) / columns
            out.append(f'<path stroke="{tone("pane")}" stroke-width="{1.7 * size:.1f}" stroke-dasharray="{step * .42:.1f} {step * .58:.1f}" '
                       f'stroke-dashoffset="{-step * .29:.1f}" d="{"".join(lots["row"])}"/>')
        return out


def lights(windows, glow="#FFB454", panes=("#E59A45", "#FFD58A")):
    """Lit windows: the panes, and a little of their light in the air."""
    out = []
    for quad, distance in windows:
        x, y = sum(p[0] for p in quad) / 4, sum(p[1] for p in quad) / 4
        size = quad[0][1] - quad[3][1]
        out.append(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{size * 3.5:.0f}" fill="url(#air)"/><path fill="url(#pane)" d="{d(quad)}"/>')
    return out, (f'<radialGradient id="air"><stop offset="0" stop-color="{glow}" stop-opacity=".35"/><stop offset=".4" stop-color="{glow}" stop-opacity=".08"/>'
                 f'<stop offset="1" stop-color="{glow}" stop-opacity="0"/></radialGradient>'
                 f'<linearGradient id="pane" x2="0" y2="1"><stop offset="0" stop-color="{panes[0]}"/><stop offset="1" stop-color="{panes[1]}"/></linearGradient>')


def snowy(middle, top, scale, lit=.05, seed=5):
    """A town under snow, in which few are still up, for behind a window or a square; `middle` is where it lies across. Its houses, and what they need."""
    camera = Camera(height=40, horizon=470, focus=1050)
    city = City(camera, dict(left="#0d1728", right="#18263c", roof="#a9bcd8", roof2="#4c6285", pane="#15233a", pane2="#20324e", haze="#43587c", clear=60, fade=520), seed=seed)
    city.blocks(lambda x, z: max(0, z - 240) * .07 + abs(x) * .03, near=66, far=640, spread=lambda z: z * 1.1 + 20, turn=.4)
    for x, z, size, tall, roof in ((-150, 420, 14, 50, 40), (330, 500, 14, 46, 36)):
        city.houses.append(House(x, 20, z, size, size, tall, roof, "spire", turn=.4))
    houses = city.draw(0, 5000)
    pick = random.Random(3)
    seen = [w for w in city.windows if abs(w[0][1][0] - w[0][0][0]) > 5]
    panes, air = lights(pick.sample(seen, int(len(seen) * lit)))
    return [f'<g transform="translate({middle - WIDTH / 2 * scale:.0f} {top}) scale({scale})">', *houses, *panes, "</g>"], air


def still_lit(path, windows, layers=4, share=.34, seed=6):
    """Windows that go on at a chapter's end, over its wallpaper: path-lit1.svg and so on."""
    pick = random.Random(seed)
    windows = [w for w in windows if abs(w[0][1][0] - w[0][0][0]) * 3 > abs(w[0][0][1] - w[0][3][1])]     # not those seen from the side
    chosen = pick.sample(windows, int(len(windows) * share))
    for number in range(layers):
        panes, air = {}, []
        for quad, distance in chosen[number::layers]:
            size = abs(quad[0][1] - quad[3][1])
            panes.setdefault(pick.choice(("#E59A45", "#F5B765", "#FFD58A")), []).append(d(quad, 1 if size < 9 else 0))
            if size > 5:
                air.append(f'<circle cx="{quad[0][0]:.0f}" cy="{(quad[0][1] + quad[3][1]) / 2:.0f}" r="{size * 2.4:.0f}" fill="url(#air)"/>')
        save(f"{path}-lit{number + 1}.svg", [*air, *(f'<path fill="{colour}" d="{"".join(quads)}"/>' for colour, quads in panes.items())],
             '<radialGradient id="air"><stop offset="0" stop-color="#FFB454" stop-opacity=".24"/><stop offset="1" stop-color="#FFB454" stop-opacity="0"/></radialGradient>')


def dial(path, x, y, r, colour):
    """The face of a tower's clock, over its wallpaper: path-clock.svg. It has no hands; the game's tell the time."""
    save(f"{path}-clock.svg", [f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r:.1f}" fill="{colour}"/>'], pixels=False, view=f"{x - r:.1f} {y - r:.1f} {2 * r:.1f} {2 * r:.1f}")


def save(path, elements, defs="", note="", pixels=True, view=f"0 0 {WIDTH} {HEIGHT}", more=""):
    attribute = ' pixels="yes"' if pixels else ""
    attribute += more
    with open(path, "w") as file:
        file.write(f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="{view}"{attribute}>\n')
        file.write(f"<!-- {note} -->\n" * bool(note) + f"<defs>{defs}</defs>\n" * bool(defs))
        file.write("\n".join(elements) + "\n</svg>\n")
