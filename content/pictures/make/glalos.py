"""Glalos, where the newspapers are printed, on a foggy evening in November: Desktop/110004.svg. Run: python3 content/pictures/make/glalos.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, dial, lights, save, still_lit, WIDTH, HEIGHT

TURN, AT = -.24, (10, 102)
camera = Camera(height=34, horizon=352, focus=1400)
see = camera.see
palette = dict(left="#1a1118", right="#2a1b20", roof="#54373a", roof2="#281a20", pane="#382730", pane2="#4d363c",
               haze="#8a6a66", clear=70, fade=400, moon=(-.55, .75, -.35))
pick = random.Random(11)


def there(x, z):
    """Place on the printer's ground, from the middle of his house."""
    c, s = math.cos(TURN), math.sin(TURN)
    return AT[0] + x * c - z * s, AT[1] + x * s + z * c


city = City(camera, palette, seed=31)
brick = dict(left="#2a1a1c", right="#573430", roof="#5d3c3a", roof2="#2c1c21", clear=400, foot=0)
works = House(*there(0, 0)[:1], 0, there(0, 0)[1], 50, 17, 16.4, 6.5, turn=TURN, windows=False, colours=brick)
tower = House(-46, 0, 262, 13, 13, 58, 21, "spire", turn=.1, windows=False, colours=dict(clear=120))
city.houses += [tower, House(-14, 0, 268, 54, 18, 27, 8, turn=.1), House(176, 0, 420, 10, 10, 52, 24, "spire", turn=.2)]


def free(x, z):
    """Type Lane, the printer's yard, and the newspaper's square."""
    a, b = (x - AT[0]) * math.cos(TURN) + (z - AT[1]) * math.sin(TURN), -(x - AT[0]) * math.sin(TURN) + (z - AT[1]) * math.cos(TURN)
    return not (abs(a) < 39 and -64 < b < 22) and not (b < -12 and abs(a) < 44) and not (-64 < x < 36 and 236 < z < 292)


city.blocks(lambda x, z: 0, near=58, far=820, spread=lambda z: z * 1.12 + 30, turn=TURN, keep=free, height=lambda x, z: .68 if z < 200 else .8)


def fog(distance):
    """It lies in the streets, thicker the farther one looks."""
    y = see(0, 6, distance)[1]
    return f'<rect y="{y - 46:.0f}" width="{WIDTH}" height="130" fill="url(#fog)" opacity="{min(.8, distance / 560):.2f}"/>'


front_house = city.house(works)
town = city.draw(100, 2000, fog)
near = city.draw(0, 100)
lit, lit_defs = lights(pick.sample([w for w in city.windows if 130 < w[1] < 520 and abs(w[0][1][0] - w[0][0][0]) > 2], 24), "#F2A85A")

# --- the printer's front, metre by metre ---------------------------------------------------------------------------

NEAR = ((-1, -1), (1, -1))


def on(*points):
    return city.on_wall(works, *NEAR, *points)


def box(left, low, right, high, fill, extra=""):
    return f'<path fill="{fill}" {extra} d="{d(on((left, low), (right, low), (right, high), (left, high)))}"/>'


def arch(x, half, low, high, fill, extra=""):
    rim = [(x + half * math.cos(math.pi * i / 10), high + half * .62 * math.sin(math.pi * i / 10)) for i in range(11)]
    return f'<path fill="{fill}" {extra} d="{d(on((x - half, low), (x + half, low), *rim))}"/>'


def web(points):
    """Paper on its way through the machine."""
    line = " ".join(f"{x:.1f} {y:.1f}" for x, y in on(*points))
    return f'<path fill="none" stroke="#fff3d8" stroke-width="3.4" stroke-linejoin="round" d="M{line}"/>'


bays = (-20, -12, -4, 4, 12)
wall = [box(-25, 0, 25, .7, "#3d2726"), box(-25, 7.7, 25, 8.1, "#7c4f45"), box(-25, 15.9, 25, 16.4, "#7c4f45")]
wall += [arch(x, 3.25, .6, 4.7, "#7c4f45") + arch(x, 2.9, .9, 4.7, "url(#hall)") for x in bays]
rollers = ""
for x in bays:
    for dx, y, r in ((-1.5, 2.1, .78), (.2, 3.5, .6), (1.6, 2.1, .78)):
        (cx, cy), (ex, _) = on((x + dx, y), (x + dx + r, y))
        rollers += f'<circle cx="{cx:.1f}" cy="{cy:.1f}" r="{ex - cx:.1f}" fill="#5b2f1c"/><circle cx="{cx:.1f}" cy="{cy:.1f}" r="{(ex - cx) * .3:.1f}" fill="#c77b3a"/>'
machine = ["".join(box(x - 2.9, .9, x + 2.9, 1.35, "#4a2617") for x in bays), rollers,
           *(web([(x - 2.9, 3.1), (x - 2.1, 2.75), (x - .9, 2.75), (x - .35, 4.0), (x + .7, 4.0), (x + 1.1, 2.75), (x + 2.2, 2.75), (x + 2.9, 3.1)]) for x in bays),
           "".join(box(x - .07, .9, x + .07, 6.3, "#4a2a22") + box(x - 2.9, 4.62, x + 2.9, 4.78, "#4a2a22") for x in bays)]
rooms = ""
for row in (9.2, 12.7):
    for i in range(12):
        x = -22.4 + i * 4.07
        rooms += box(x - .95, row - .25, x + .95, row, "#8a5a4c") + box(x - .8, row, x + .8, row + 2.3, "#2b1b20") + box(x - .66, row + .14, x + .66, row + 2.16, "#1b1218")
hx = -22.4 + 7 * 4.07      # Helen Hanilton lives above the printer's, and she is up
px, py = on((hx, 13.9))[0]
helen = (f'<circle cx="{px:.0f}" cy="{py:.0f}" r="105" fill="url(#air)"/>' + box(hx - .66, 12.84, hx + .66, 14.86, "url(#pane)") + box(hx - .05, 12.84, hx + .05, 14.86, "#6b3a22")
         + box(hx - .6, 12.84, hx - .2, 13.2, "#8a4a22") + box(hx + .18, 12.84, hx + .5, 13.6, "#5a2f1c"))     # a cup, and a plant
door = box(17.4, 0, 22.6, 4.9, "#7c4f45") + box(17.8, 0, 22.2, 4.6, "url(#hall)") + box(17.8, 4.2, 22.2, 4.6, "#4a2a22")

# --- the yard ------------------------------------------------------------------------------------------------------


def flat(points, fill, extra=""):
    return f'<path fill="{fill}" {extra} d="{d([see(there(x, z)[0], y, there(x, z)[1]) for x, y, z in points])}"/>'


def solid(x0, x1, y0, y1, z0, z1, face, side, top):
    """A box on the yard: its front, its left side, its top."""
    return (flat([(x0, y0, z0), (x0, y0, z1), (x0, y1, z1), (x0, y1, z0)], side) + flat([(x0, y1, z0), (x1, y1, z0), (x1, y1, z1), (x0, y1, z1)], top)
            + flat([(x0, y0, z0), (x1, y0, z0), (x1, y1, z0), (x0, y1, z0)], face))


yard = flat([(-60, 0, -70), (60, 0, -70), (60, 0, -8.5), (-60, 0, -8.5)], "url(#yard)")
pools = "".join(flat([(x - 2.7, 0, -8.5), (x + 2.7, 0, -8.5), (x + 5.5, 0, -27), (x - 4.5, 0, -27)], "url(#spill)") for x in (*bays, 20))
stones = {}
for _ in range(1500):       # wet cobbles
    x, z = pick.uniform(-44, 44), pick.uniform(-62, -9)
    (px, py), m = see(there(x, z)[0], 0, there(x, z)[1]), camera.focus / there(x, z)[1]
    stones.setdefault(pick.choice((".05", ".09", ".15")), []).append(f"M{px:.0f} {py:.0f}h{.55 * m:.0f}")


def roll(x, z, r=.95, long=2):
    """A roll of paper, lying; one sees its end."""
    (ax, ay), m = see(there(x, z)[0], r, there(x, z)[1]), camera.focus / there(x, z)[1]
    bx, by = see(there(x, z + long)[0], r, there(x, z + long)[1])
    q = r * m
    return (f'<path fill="#a98f7c" d="M{ax - q:.1f} {ay:.1f}L{bx - q * .97:.1f} {by:.1f}A{q:.1f} {q:.1f} 0 0 1 {bx + q * .97:.1f} {by:.1f}L{ax + q:.1f} {ay:.1f}z"/>'
            f'<circle cx="{ax:.1f}" cy="{ay:.1f}" r="{q:.1f}" fill="#dcc9ae"/><circle cx="{ax:.1f}" cy="{ay:.1f}" r="{q * .62:.1f}" fill="none" stroke="#b59f88" stroke-width="1"/><circle cx="{ax:.1f}" cy="{ay:.1f}" r="{q * .22:.1f}" fill="#4a3530"/>')


rolls = "".join(roll(x, z) for x, z in ((-19, -12.5), (-16.9, -12.5), (-14.8, -12.5))) + "".join(f'<g transform="translate(0 {-1.62 * camera.focus / there(x, -12.5)[1]:.1f})">{roll(x, -12.5)}</g>' for x in (-17.95, -15.85))
bundles = "".join(solid(x, x + 1, y, y + .55, z, z + .8, "#d9c9ac", "#8f7a69", "#efe3c8") + flat([(x + .44, y, z - .01), (x + .56, y, z - .01), (x + .56, y + .55, z - .01), (x + .44, y + .55, z - .01)], "#7a3a2c")
                  for x, y, z in ((17, 0, -12), (18.2, 0, -12), (19.4, 0, -12), (17.5, .55, -12), (18.8, .55, -12), (18.1, 1.1, -12)))

VX, VZ = 7, -21       # the van waits for the evening paper
van = (flat([(VX - 2.8, 0, VZ - .6), (VX + 6.6, 0, VZ - .6), (VX + 7, 0, VZ + 2.8), (VX - 2.4, 0, VZ + 2.8)], "#120b10", 'opacity=".5"')
       + solid(VX, VX + 6, .55, 3.1, VZ, VZ + 2.4, "#7d3a34", "#4d2426", "#a35a4c") + solid(VX - 2, VX, .55, 2.3, VZ + .1, VZ + 2.3, "#6d312e", "#45201f", "#8c4a40")
       + flat([(VX - 1.6, 1.45, VZ + .08), (VX - .4, 1.45, VZ + .08), (VX - .4, 2.1, VZ + .08), (VX - 1.5, 2.1, VZ + .08)], "#1b1218")
       + flat([(VX + .5, 1.3, VZ - .02), (VX + 5.5, 1.3, VZ - .02), (VX + 5.5, 1.55, VZ - .02), (VX + .5, 1.55, VZ - .02)], "#e9d9ba"))
for x in (VX - 1, VX + 4.7):
    (cx, cy), m = see(there(x, VZ - .05)[0], .5, there(x, VZ)[1]), camera.focus / there(x, VZ)[1]
    van += f'<circle cx="{cx:.1f}" cy="{cy:.1f}" r="{.5 * m:.1f}" fill="#0e090c"/><circle cx="{cx:.1f}" cy="{cy:.1f}" r="{.2 * m:.1f}" fill="#5a4644"/>'


def lantern(x, z):
    (tx, ty), (fx, fy), m = see(there(x, z)[0], 5.6, there(x, z)[1]), see(there(x, z)[0], 0, there(x, z)[1]), camera.focus / there(x, z)[1]
    return (f'<ellipse cx="{fx:.0f}" cy="{fy:.0f}" rx="{8 * m:.0f}" ry="{2.6 * m:.0f}" fill="url(#street)"/><path stroke="#120b10" stroke-width="{.17 * m:.1f}" d="M{fx:.0f} {fy:.0f}L{tx:.0f} {ty:.0f}"/>'
            f'<circle cx="{tx:.0f}" cy="{ty:.0f}" r="{4.6 * m:.0f}" fill="url(#lamp)"/><path fill="#ffe2a6" d="M{tx - .26 * m:.1f} {ty:.1f}l{.08 * m:.1f} {-.7 * m:.1f}h{.36 * m:.1f}l{.08 * m:.1f} {.7 * m:.1f}z"/>')


def bin_(x, z, lamp=None, lean=0):
    """What people have put out tonight."""
    (px, py), m = see(there(x, z)[0], 0, there(x, z)[1]), camera.focus / there(x, z)[1]
    w, h = .62 * m, 1.25 * m
    out = f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="{w * 1.3:.1f}" ry="{w * .4:.1f}" fill="#0e080c" opacity=".6"/><ellipse cx="{px:.1f}" cy="{py - h:.1f}" rx="{w:.1f}" ry="{w * .36:.1f}" fill="#100a0e"/>'
    if lamp:
        out += f'<g transform="translate({px:.1f} {py - h + .12 * m:.1f}) rotate({lean}) scale({m * .0052:.4f})">' + ('<circle cy="-118" r="330" fill="url(#air)"/>' if lamp == "lit" else "") + f'<use xlink:href="_parts.svg#lampkin-shape"{"" if lamp == "lit" else " opacity=%s.42%s" % (chr(34), chr(34))}/></g>'
    out += f'<path fill="url(#tin)" d="M{px - w:.1f} {py - h:.1f}A{w:.1f} {w * .36:.1f} 0 0 0 {px + w:.1f} {py - h:.1f}L{px + w * .84:.1f} {py:.1f}A{w * .84:.1f} {w * .3:.1f} 0 0 1 {px - w * .84:.1f} {py:.1f}z"/>'
    return out + "".join(f'<path fill="none" stroke="#1d1419" stroke-width="1" opacity=".7" d="M{px - w * (1 - t * .16):.1f} {py - h * (1 - t):.1f}A{w:.1f} {w * .36:.1f} 0 0 0 {px + w * (1 - t * .16):.1f} {py - h * (1 - t):.1f}"/>' for t in (.12, .5, .9))


def cat(x, z):
    """Grey, and missing since Monday."""
    (px, py), m = see(there(x, z)[0], 0, there(x, z)[1]), camera.focus / there(x, z)[1]
    return (f'<g transform="translate({px:.1f} {py:.1f}) scale({m:.2f})"><ellipse rx=".5" ry=".12" fill="#0e080c" opacity=".6"/><path fill="#8d8084" d="M-.3 0C-.38-.4-.2-.62-.14-.74L-.2-1.06l.14.1h.14l.14-.1L.16-.74C.2-.56.36-.3.3 0z"/>'
            '<path fill="none" stroke="#8d8084" stroke-width=".1" stroke-linecap="round" d="M.26-.06C.62-.04.66-.3.52-.42"/></g>')


ROW = -32
bins = lantern(-19, ROW + 1) + bin_(-16.7, ROW, "lit", -12) + bin_(-15, ROW - .3) + bin_(-13.3, ROW, "lit", 9) + bin_(-11.6, ROW - .4, "lit", 20) + cat(-9.7, ROW - .6)

clock = city.on_wall(tower, *NEAR, (0, 49))[0]
m = camera.focus / tower.z
face = (f'<circle cx="{clock[0]:.0f}" cy="{clock[1]:.0f}" r="{17 * m:.0f}" fill="url(#moon)"/><circle cx="{clock[0]:.0f}" cy="{clock[1]:.0f}" r="{4.6 * m:.1f}" fill="#ffeecb"/>'
        f'<path stroke="#4a2f30" stroke-width="{.6 * m:.1f}" stroke-linecap="round" d="M{clock[0]:.1f} {clock[1] - 3.6 * m:.1f}V{clock[1] + 2.5 * m:.1f}"/>')       # six

defs = lit_defs + """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#140e18"/><stop offset=".18" stop-color="#2d1e2a"/><stop offset=".34" stop-color="#7d5a58"/></linearGradient>
<radialGradient id="glow" cx=".44" cy=".33" r=".42" gradientTransform="matrix(1 0 0 .5 0 .165)"><stop offset="0" stop-color="#e0a070" stop-opacity=".55"/><stop offset="1" stop-color="#e0a070" stop-opacity="0"/></radialGradient>
<linearGradient id="ground" x2="0" y2="1"><stop offset="0" stop-color="#8a6a66"/><stop offset=".25" stop-color="#3a2930"/><stop offset="1" stop-color="#140d13"/></linearGradient>
<linearGradient id="fog" x2="0" y2="1"><stop offset="0" stop-color="#a07c72" stop-opacity="0"/><stop offset=".5" stop-color="#a07c72" stop-opacity=".4"/><stop offset="1" stop-color="#a07c72" stop-opacity="0"/></linearGradient>
<linearGradient id="hall" x2="0" y2="1"><stop offset="0" stop-color="#d98a3e"/><stop offset="1" stop-color="#ffd38a"/></linearGradient>
<linearGradient id="yard" x2="0" y2="1"><stop offset="0" stop-color="#35252b"/><stop offset="1" stop-color="#150d13"/></linearGradient>
<linearGradient id="spill" x2="0" y2="1"><stop offset="0" stop-color="#ffb35a" stop-opacity=".42"/><stop offset="1" stop-color="#ffb35a" stop-opacity="0"/></linearGradient>
<linearGradient id="tin"><stop offset="0" stop-color="#6a5557"/><stop offset=".4" stop-color="#463539"/><stop offset="1" stop-color="#23181d"/></linearGradient>
<radialGradient id="street"><stop offset="0" stop-color="#ffc47a" stop-opacity=".42"/><stop offset="1" stop-color="#ffc47a" stop-opacity="0"/></radialGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#ffd9a0" stop-opacity=".55"/><stop offset=".4" stop-color="#ffc98a" stop-opacity=".14"/><stop offset="1" stop-color="#ffc98a" stop-opacity="0"/></radialGradient>
<radialGradient id="moon"><stop offset="0" stop-color="#ffdfae" stop-opacity=".6"/><stop offset=".35" stop-color="#ffd09a" stop-opacity=".2"/><stop offset="1" stop-color="#ffd09a" stop-opacity="0"/></radialGradient>
"""
out = pathlib.Path(__file__).parent.parent
dial(out / "Desktop/110004", *clock, 4.6 * m, "#ffeecb")
save(out / "Desktop/110004.svg", [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><rect width="{WIDTH}" height="{HEIGHT}" fill="url(#glow)"/>',
    f'<rect y="{camera.horizon}" width="{WIDTH}" height="{HEIGHT - camera.horizon}" fill="url(#ground)"/>',
    *town, *lit, face, yard, *(f'<path stroke="#e0ab86" stroke-width="1.5" opacity="{o}" d="{"".join(r)}"/>' for o, r in stones.items()), *front_house, *wall, *machine, rooms, helen, door, pools, rolls, bundles, van, bins, *near], defs)
still_lit(out / "Desktop/110004", city.windows, share=.22)
