"""Cities from above, at night, for the tracking tool: Tools/driord.svg, Tools/phax.svg. Run: python3 content/pictures/make/streets.py driord
The way of somebody's telephone through their streets goes into content/routes/: Mason Toney's through Driord, the fifth van's through Phax."""
import heapq
import math
import pathlib
import random
import sys

WIDTH, HEIGHT = 2000, 1300
CITY = sys.argv[1]
RIVER = {"driord": (560, 750), "phax": (-420, 130)}[CITY]       # before everything bends; in Phax it is the lake
QUAY = 15
pick = random.Random({"driord": 11, "phax": 24}[CITY])
out = []                                  # (how far down, drawing)


def bend(p):
    """Nobody ever built a straight street here."""
    x, y = p
    return x + 34 * math.sin(y / 210 + 1) + 12 * math.sin(y / 90), y + 62 * math.sin(x / 390 + .9) + 16 * math.sin(x / 130) + (x - 1000) * .05


def along(a, b, step=26):
    n = max(1, round(math.dist(a, b) / step))
    return [(a[0] + (b[0] - a[0]) * i / n, a[1] + (b[1] - a[1]) * i / n) for i in range(n + 1)]


def path(points, closed=True):
    return "M" + "L".join(f"{x:.0f} {y:.0f}" if not closed else f"{x:.1f} {y:.1f}" for x, y in points) + ("z" if closed else "")


def area(p):
    return abs(sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(p, p[1:] + p[:1]))) / 2


def middle(p):
    return sum(x for x, _ in p) / len(p), sum(y for _, y in p) / len(p)


def clip(p, at, normal):
    """The part of a convex shape on that side of a line."""
    side = [(x - at[0]) * normal[0] + (y - at[1]) * normal[1] for x, y in p]
    kept = []
    for i, a in enumerate(p):
        b, s, t = p[(i + 1) % len(p)], side[i], side[(i + 1) % len(p)]
        if s >= 0: kept.append(a)
        if (s >= 0) != (t >= 0): kept.append((a[0] + (b[0] - a[0]) * s / (s - t), a[1] + (b[1] - a[1]) * s / (s - t)))
    return kept


def cut(p, gap, jitter):
    """Halves a convex shape across its length; gives both parts and the line between them."""
    a, b = max(zip(p, p[1:] + p[:1]), key=lambda e: math.dist(*e))
    turn = math.atan2(b[1] - a[1], b[0] - a[0]) + pick.uniform(-jitter, jitter)
    n = math.cos(turn), math.sin(turn)
    reach = [x * n[0] + y * n[1] for x, y in p]
    d = min(reach) + (max(reach) - min(reach)) * pick.uniform(.4, .6)
    at = n[0] * d, n[1] * d
    line = [q for q in clip(p, at, n) if abs(q[0] * n[0] + q[1] * n[1] - d) < .01]
    half = gap / 2
    parts = clip(p, (at[0] + n[0] * half, at[1] + n[1] * half), n), clip(p, (at[0] - n[0] * half, at[1] - n[1] * half), (-n[0], -n[1]))
    return parts, line


# --- streets and blocks ---

streets, blocks = [], []                  # (from, to, width)


def nearest(p, street):
    (ax, ay), (bx, by), _ = street
    t = max(0, min(1, ((p[0] - ax) * (bx - ax) + (p[1] - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2)))
    return ax + (bx - ax) * t, ay + (by - ay) * t


def build(p, width=20.):
    if area(p) < pick.uniform(7500, 15000): return blocks.append(p)
    parts, line = cut(p, width, .13)
    if len(line) != 2 or min(map(len, parts)) < 3: return blocks.append(p)
    ends = [min((nearest(q, s) for s in streets), key=lambda n: math.dist(n, q)) for q in line]
    ends = [e if math.dist(e, q) < 16 else q for e, q in zip(ends, line)]
    streets.append((*ends, width))
    for part in parts: build(part, max(8, width * .86))


top, bottom = RIVER[0] - QUAY, RIVER[1] + QUAY
for y in (RIVER[0] - QUAY / 2, RIVER[1] + QUAY / 2): streets.append(((-200, y), (2200, y), QUAY))
if top > 0: build([(-120, -140), (2120, -140), (2120, top), (-120, top)])
build([(-120, bottom), (2120, bottom), (2120, 1460), (-120, 1460)])

# --- houses ---

PARKS = [(980, 250), (520, 960), (1660, 330), (160, 380)]
ROOFS = ["#1d2a3f", "#202e45", "#1a2639", "#24334b", "#1e2c42"]


def house(p):
    h = pick.choice((7, 8, 9, 10, 12)) + (14 if pick.random() < .02 else 0)
    p = [bend(q) for q in p]
    if sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(p, p[1:] + p[:1])) < 0: p.reverse()
    drawn, lit = "", []
    for a, b in zip(p, p[1:] + p[:1]):
        if b[0] >= a[0]: continue         # it faces away
        drawn += f'<path fill="{"#0c1421" if b[1] > a[1] else "#111b2b"}" d="{path([a, b, (b[0], b[1] - h), (a[0], a[1] - h)])}"/>'
        for x, y in along(a, b, 6)[1:-1]:
            if pick.random() < .2: lit.append(f"M{x - 1:.1f} {y - h * .72:.1f}h2.200v3h-2.200z")
    roof = [(x, y - h) for x, y in p]
    drawn += f'<path fill="{pick.choice(ROOFS)}" stroke="#33455f" stroke-width=".6" d="{path(roof)}"/>'
    if lit: drawn += f'<path fill="#ffcf7d" d="{"".join(lit)}"/>'
    out.append((max(y for _, y in p), drawn))


def lots(p, court, depth=0):
    if area(p) < pick.uniform(420, 1100):
        if area(p) > 90 and (court is None or math.dist(middle(p), court) > 22): house(p)
        return
    for part in cut(p, 1.6, .06)[0]:
        if len(part) > 2: lots(part, court, depth + 1)


def trees(p, many):
    x0, x1, y0, y1 = min(x for x, _ in p), max(x for x, _ in p), min(y for _, y in p), max(y for _, y in p)
    for _ in range(many):
        q = pick.uniform(x0, x1), pick.uniform(y0, y1)
        if all((b[0] - a[0]) * (q[1] - a[1]) - (b[1] - a[1]) * (q[0] - a[0]) > 5 * math.dist(a, b) for a, b in zip(p, p[1:] + p[:1])):
            x, y = bend(q)
            r = pick.uniform(4, 7.5)
            out.append((y, f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="#0e1f22"/><circle cx="{x - 1:.0f}" cy="{y - 3:.0f}" r="{r * .85:.1f}" fill="{pick.choice(("#23463f", "#1f3f3b", "#2a4f45"))}"/>'))


ground, green = [], []
parks = [min(blocks, key=lambda b: math.dist(middle(b), at)) for at in PARKS]
yard = parks[2] if CITY == "phax" else None


def switchyard(p):
    """The grid of nine cities begins here: rows of masts behind a fence, a red lamp on each."""
    (x0, y0), (x1, y1) = (min(q[i] for q in p) for i in (0, 1)), (max(q[i] for q in p) for i in (0, 1))
    fence = path([bend(q) for a, b in zip(p, p[1:] + p[:1]) for q in along(a, b)[:-1]])
    out.append((bend((x0, y0))[1], f'<path fill="#141d2b" stroke="#8ea3c0" stroke-width="2.500" stroke-dasharray="3 3" d="{fence}"/>'))
    rows = [[bend((x, y)) for x in range(int(x0) + 16, int(x1) - 10, 21)] for y in range(int(y0) + 18, int(y1) - 8, 22)]
    for row in rows:
        wire = path([(x, y - 17) for x, y in row], False)
        masts = "".join(f"M{x - 4:.0f} {y:.0f}L{x:.0f} {y - 20:.0f}L{x + 4:.0f} {y:.0f}M{x - 6:.0f} {y - 14:.0f}h12" for x, y in row)
        lamps = "".join(f"M{x - 1:.0f} {y - 23:.0f}h2.500v2.500h-2.500z" for x, y in row)
        out.append((row[0][1], f'<path fill="none" stroke="#93a9c8" stroke-width="1.300" d="{masts}{wire}"/><path fill="#ff6a55" d="{lamps}"/>'))


for block in blocks:
    if sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(block, block[1:] + block[:1])) < 0: block.reverse()
    shape = path([bend(q) for a, b in zip(block, block[1:] + block[:1]) for q in along(a, b)[:-1]])
    if block is yard:
        ground.append(shape)
        switchyard(block)
    elif block in parks:
        green.append(shape)
        trees(block, int(area(block) / 130))
    else:
        ground.append(shape)
        lots(block, middle(block) if area(block) > 6000 else None)
        if area(block) > 6000: trees([(middle(block)[0] + 18 * math.cos(a), middle(block)[1] + 18 * math.sin(a)) for a in (0, 1.6, 3.1, 4.7)], 9)

# --- bridges, lamps, water ---

bridges = {"driord": [300, 1500], "phax": []}[CITY]
for x in bridges:
    streets.append(((x, RIVER[0] - QUAY / 2), (x, RIVER[1] + QUAY / 2), 16))
shore = [[bend((x, y)) for x in range(-200, 2221, 20)] for y in RIVER]
water = path(shore[0] + shore[1][::-1])
ripples = {}
for _ in range(900):
    x, y = bend((pick.uniform(-60, 2060), pick.uniform(RIVER[0] + 8, RIVER[1] - 8)))
    ripples.setdefault(pick.choice((".10", ".18", ".30")), []).append(f"M{x:.0f} {y:.0f}h{pick.uniform(4, 22):.0f}")
mirror = []
for x in range(-40, 2060, 34):
    for y, way in ((RIVER[0] + 5, 1), (RIVER[1] - 5, -1)):
        px, py = bend((x, y))
        mirror += [f"M{px - 3:.0f} {py + i * 7 * way:.0f}h{6 - i:.0f}" for i in range(1, 5)]
lamps = []
for a, b, width in streets:
    for i, (x, y) in enumerate(along(a, b, 34 if width > 12 else 58)[1:-1]):
        lamps.append(bend((x, y + (width / 2 - 2) * (1 if i % 2 else -1))))

# --- his way ---

PIER, OTHER = (1010, RIVER[0] - QUAY / 2), (1180, RIVER[1] + QUAY / 2)
crossings = {i: {0., 1.} for i in range(len(streets))}


def share(p, street):
    return math.dist(p, street[0]) / math.dist(street[0], street[1])


for i, s in enumerate(streets):
    for j, t in enumerate(streets):
        for p in s[:2]:
            if i != j and math.dist(p, nearest(p, t)) < 1: crossings[j].add(round(share(p, t), 5))
for i, p in enumerate((PIER, OTHER)): crossings[i].add(share(p, streets[i]))
graph = {}


def node(p):
    return next((n for n in graph if math.dist(n, p) < 1.2), None) or graph.setdefault(p, {}) is None or p


for i, s in enumerate(streets):
    spots = [node((s[0][0] + (s[1][0] - s[0][0]) * t, s[0][1] + (s[1][1] - s[0][1]) * t)) for t in sorted(crossings[i])]
    for a, b in zip(spots, spots[1:]):
        if a != b: graph[a][b] = graph[b][a] = math.dist(a, b)


def way(start, end):
    a, b = (min(graph, key=lambda n: math.dist(n, p)) for p in (start, end))
    best, queue = {a: 0}, [(0, a, [a])]
    while queue:
        far, at, been = heapq.heappop(queue)
        if at == b: return been
        for to, more in graph[at].items():
            if far + more < best.get(to, 1e9):
                best[to] = far + more
                heapq.heappush(queue, (far + more, to, been + [to]))
    raise SystemExit(f"no way from {start} to {end}")


def bent(way):
    points = [bend(p) for a, b in zip(way, way[1:]) for p in along(a, b, 40)[:-1]] + [bend(way[-1])]
    return [round(v) for p in points for v in p]


def crowd():
    """Other telephones, on their ways."""
    inside = [n for n in graph if 40 < n[0] < 1960 and -40 < n[1] < 1300]
    while True:
        walk = way(pick.choice(inside), pick.choice(inside))
        if 5 < len(walk) < 16: yield bent(walk)


def gathering(at):
    """People who stand about where he gets lost."""
    for _ in range(22):
        x, y = at[0] + pick.gauss(0, 42), at[1] + pick.gauss(0, 11)
        yield [round(v) for v in (*bend((x, y)), *bend((x + pick.uniform(-24, 24), y + pick.uniform(-5, 5))))]


def write(number, title, legs, finds, crowds, more=""):
    (pathlib.Path(__file__).parent.parent.parent / f"routes/{number}.yaml").write_text(f"""# {title}. Made by pictures/make/streets.py, in units of the drawing from its upper left corner
map: {CITY}
{more}legs:
{"".join(f"  - {{ {end + ': 1, ' if end else ''}way: {bent(leg)} }}{chr(10)}" for leg, end in legs)}finds: {{ {finds}: {bent(legs[-1][0])[-2:]} }}
crowd:
{"".join(f"  - {one}{chr(10)}" for one in crowds)}""")


people = crowd()
if CITY == "driord":
    ferry = [PIER, (1025, RIVER[0] + 50), (1150, RIVER[1] - 50), OTHER]
    lane = 1390, 1000
    legs = [(way((800, 70), PIER), "search"), (ferry, "weak"), (way(OTHER, lane), "search"), (way(lane, (1420, 1110)), "")]
    crowds = [next(people) for _ in range(110)] + [*gathering(PIER), *gathering(legs[2][0][-1])]
    write(3600002, "Mason Toney's evening", legs, 10111, crowds, "call: 3700048\n")
    crossing = path([bend(p) for p in ferry], False)
    piers = "".join(f'<path fill="none" stroke="#5b6f8c" stroke-width="12" d="{path([a, b], False)}"/>' for a, b in ((bend((PIER[0], RIVER[0] - 4)), bend((PIER[0] + 5, RIVER[0] + 26))), (bend((OTHER[0], RIVER[1] + 4)), bend((OTHER[0] - 8, RIVER[1] - 26)))))
else:
    fence = min(yard, key=lambda q: q[0] + q[1])
    legs = [(way((1180, 850), fence), "search"), (way(fence, max(yard, key=lambda q: q[0] - q[1])), "")]
    write(3600001, "The van that has no stops", legs, 10636, [next(people) for _ in range(90)] + [*gathering(legs[0][0][-1])],
          'missing: { 10476: { en: "His badge is in one of Tom\'s letters.", cn: 他的工牌在Tom的一封信里。 } }\n')
    crossing = piers = ""
spans = "".join(f'<path fill="none" stroke="#0a1220" stroke-width="24" d="{path([bend(p) for p in along((x, RIVER[0] - 8), (x, RIVER[1] + 14))], False)}"/><path fill="none" stroke="#3b4d69" stroke-width="17" d="{path([bend(p) for p in along((x, RIVER[0] - 8), (x, RIVER[1] + 8))], False)}"/>' for x in bridges)

drawing = f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH * 1.4:.0f} {HEIGHT * 1.4:.0f}" pixels="yes">
<!-- {CITY.title()} from above, at night. Made by make/streets.py -->
<defs><radialGradient id="glow"><stop offset="0" stop-color="#ffc765" stop-opacity=".34"/><stop offset="1" stop-color="#ffc765" stop-opacity="0"/></radialGradient>
<linearGradient id="water" x2=".3" y2="1"><stop offset="0" stop-color="#0c2238"/><stop offset="1" stop-color="#0a1a2e"/></linearGradient></defs>
<g transform="scale(1.4)"><path fill="#2b3d58" d="M0 0H{WIDTH}V{HEIGHT}H0z"/>
<path fill="#0f1826" d="{"".join(ground)}"/><path fill="#16302f" d="{"".join(green)}"/>
<path fill="url(#water)" stroke="#425777" stroke-width="3" d="{water}"/>
{"".join(f'<path stroke="#7fa6cc" stroke-width="1.500" opacity="{o}" d="{"".join(d)}"/>' for o, d in ripples.items())}
<path stroke="#ffcf7d" stroke-width="2" opacity=".4" d="{"".join(mirror)}"/>
<path fill="none" stroke="#9fc0de" stroke-width="2" stroke-dasharray="3 9" stroke-linecap="round" opacity=".6" d="{crossing}"/>
{piers}{spans}
{"".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="17" fill="url(#glow)"/>' for x, y in lamps)}
<path fill="#ffe0a0" d="{"".join(f"M{x - 1:.0f} {y - 1:.0f}h2v2h-2z" for x, y in lamps)}"/>
{"".join(d for _, d in sorted(out, key=lambda o: o[0]))}</g>
</svg>
'''
(pathlib.Path(__file__).parent.parent / f"Tools/{CITY}.svg").write_text(drawing)
