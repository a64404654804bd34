"""Phax, the spa in the mountains, the evening after the fire: Desktop/110003.svg. Run: python3 content/pictures/make/phax.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, dial, lights, save, still_lit, WIDTH, HEIGHT
from peaks import fir, mountain, ridge, snow

TURN = .2
camera = Camera(height=40, horizon=390, focus=1360)
see = camera.see
palette = dict(left="#0b1b20", right="#122a2e", roof="#2a4a4c", roof2="#15302f", pane="#1c3a3e", pane2="#2c4f52",
               haze="#486a6c", clear=120, fade=700, moon=(-.7, .6, .35))
pick = random.Random(2)


def there(x, z):
    """Place on the hotel's ground, from the middle of its front."""
    c, s = math.cos(TURN), math.sin(TURN)
    return 6 + x * c - z * s, 116 + x * s + z * c


def valley(x, z):
    """The town lies below the terrace on which the hotel stands."""
    return -40 + max(0, z - 420) * .07


def hotel(x, z, width, depth, height, roof=0, kind="gable", across=0):
    px, pz = there(x, z)
    stone = dict(left="#1d2d2d", right="#34453f", roof="#28504a", roof2="#12332f", clear=240, foot=0)
    return House(px, 0, pz, width, depth, height, roof, kind, TURN + across * math.pi / 2, windows=False, colours=stone)


# --- the town ----------------------------------------------------------------------------------------------------

city = City(camera, palette, seed=21)
city.blocks(valley, near=230, far=1000, spread=lambda z: z * 1.15 + 40, turn=.5, height=lambda x, z: .7,
            keep=lambda x, z: abs(x + 60 + 40 * math.sin(z / 130)) < 210 + 50 * math.sin(z / 70))
city.houses.append(House(-215, valley(-215, 520), 520, 12, 12, 40, 26, "spire", turn=.3))
main, wing, kitchen, tower = hotel(0, 0, 50, 13, 16.5, 5), hotel(19, -15.5, 19, 12, 16.5, 4.6, across=1), hotel(-18.5, -14.5, 12, 16, 4.4, 2.4), hotel(-4, 2, 8, 8, 33, 12, "spire")
for part in (main, tower):
    part.distance += 12
city.chimney = lambda house, tone: []       # the hotel's would be as wide as its wings
front, shed, walls, spire = (city.house(part) for part in (wing, kitchen, main, tower))     # from the front to the back: what is hidden isn't drawn
del city.chimney
town = city.draw(0, 2000)
lit, lit_defs = lights(pick.sample([w for w in city.windows if 200 < w[1] < 600 and abs(w[0][1][0] - w[0][0][0]) > 2], 26), "#F0B060")

# --- the hotel's windows -----------------------------------------------------------------------------------------

NEAR, SIDE = ((-1, -1), (1, -1)), ((-1, 1), (1, 1))      # the long front; the wall of the wing that looks into the yard
GABLE = ((-1, 1), (-1, -1))


def box(house, wall, left, low, right, high, fill, extra=""):
    return f'<path fill="{fill}" {extra} d="{d(city.on_wall(house, *wall, (left, low), (right, low), (right, high), (left, high)))}"/>'


def window(house, wall, x, floor, look="dark"):
    low = 1.5 + floor * 4
    fill = {"dark": "#10262a", "lit": "url(#pane)", "burnt": "#050808", "lamp": "#3a3322"}[look]
    parts = [box(house, wall, x - .85, low - .25, x + .85, low, "#5c6c61"), box(house, wall, x - .75, low, x + .75, low + 2.2, "#1a2a29"),
             box(house, wall, x - .6, low + .05, x + .6, low + 2.05, fill)]
    if look != "burnt":
        parts.append(box(house, wall, x - .05, low, x + .05, low + 2.05, "#1a2a29"))
    if look == "lit":
        px, py = city.on_wall(house, *wall, (x, low + 1))[0]
        parts.insert(0, f'<circle cx="{px:.0f}" cy="{py:.0f}" r="56" fill="url(#air)"/>')
    return "".join(parts)


BURNT, LAMP = 9.5, -13.5
rows = [box(main, NEAR, -25, 4.9 + floor * 4, 25, 5.15 + floor * 4, "#55645a") for floor in range(3)]
for floor in range(4):
    for i in range(13):
        x = -22.5 + i * 4
        if floor == 0 and x < -7 or x > 12.5:
            continue        # behind the kitchen, behind the wing
        look = "dark"
        if floor == 2 and abs(x - BURNT) < .1:
            look = "burnt"
        elif floor == 2 and abs(x + 14.5) < .1:
            look = "lamp"
        elif (floor, i) == (1, 1):
            look = "lit"
        rows.append(window(main, NEAR, x, floor, look))

# What the fire left: soot where the flames came out, thin at its edges, and boards across the hole.
burnt = []
for x, y, wide, tall in ((0, 11.6, 2.1, 1.7), (-.4, 12.6, 1.7, 2.6), (.7, 13.3, 1.4, 3)):
    (cx, cy), (rx, _), (_, ry) = city.on_wall(main, *NEAR, (BURNT + x, y), (BURNT + x + wide, y), (BURNT + x, y + tall))
    burnt.append(f'<ellipse cx="{cx:.1f}" cy="{cy:.1f}" rx="{rx - cx:.1f}" ry="{cy - ry:.1f}" fill="url(#soot)"/>')
burnt.append(box(main, NEAR, BURNT - .6, 9.55, BURNT + .6, 11.55, "#050808"))
for low, tilt in ((9.7, .12), (10.35, -.16), (11, .08)):
    burnt.append(f'<path fill="#6f6650" d="{d(city.on_wall(main, *NEAR, (BURNT - .8, low), (BURNT + .8, low + tilt), (BURNT + .8, low + tilt + .36), (BURNT - .8, low + .36)))}"/>')

yardside, gable = [], []
for floor in range(4):
    yardside += [window(wing, SIDE, x, floor) for x in (-7, -2.4, 2.2)]
    gable += [window(wing, GABLE, x, floor, "lit" if (floor, x) == (0, -3.2) else "dark") for x in (-3.2, 0, 3.2)]
yardside += [box(wing, SIDE, -9.5, 4.9 + f * 4, 9.5, 5.15 + f * 4, "#3c4b46") for f in range(3)]
gable += [box(wing, GABLE, -6, 4.9 + f * 4, 6, 5.15 + f * 4, "#55645a") for f in range(3)]

clock = city.on_wall(tower, *NEAR, (0, 29))[0]
m = camera.focus / tower.z
face = (f'<circle cx="{clock[0]:.0f}" cy="{clock[1]:.0f}" r="{4 * m:.0f}" fill="url(#moon)"/><circle cx="{clock[0]:.0f}" cy="{clock[1]:.0f}" r="{1.75 * m:.1f}" fill="#e8e2c0"/>'
        f'<path stroke="#12302A" stroke-width="{.17 * m:.1f}" stroke-linecap="round" fill="none" d="M{clock[0]:.1f} {clock[1] + 1.4 * m:.1f}V{clock[1]:.1f}l{-.75 * m:.1f} {.55 * m:.1f}"/>')      # half past seven

# --- the yard ----------------------------------------------------------------------------------------------------


def flat(points, fill, extra=""):
    return f'<path fill="{fill}" {extra} d="{d([see(there(x, z)[0], y, there(x, z)[1]) for x, y, z in points])}"/>'


def solid(x0, x1, y0, y1, z0, z1, near, side, top, left=True):
    """A box on the hotel's ground: its front, the side that is seen, its top."""
    s = x0 if left else x1
    return (flat([(s, y0, z0), (s, y0, z1), (s, y1, z1), (s, y1, z0)], side) + flat([(x0, y1, z0), (x1, y1, z0), (x1, y1, z1), (x0, y1, z1)], top)
            + flat([(x0, y0, z0), (x1, y0, z0), (x1, y1, z0), (x0, y1, z0)], near))


yard = flat([(-25, 0, -34), (27, 0, -34), (27, 0, 6), (-25, 0, 6)], "url(#yard)")
px, pz = there(-9.3, -8.5)
pool = see(px, 0, pz)
light = (flat([(-12.5, 0, -40), (13, 0, -22), (13, 0, -6.5), (-12.5, 0, -6.5)], "url(#door)")
         + box(main, NEAR, -25, 0, 13, 16, "url(#wall)"))

# The kitchen's door stands open, as it did last night.
door = (box(main, NEAR, -10.5, 0, -8.2, 3.1, "#1a2a29"), box(main, NEAR, -10.2, 0, -8.5, 2.8, "url(#pane)"), box(main, NEAR, -10.5, 0, -10.2, 2.8, "#5a3c22"))

T0, T1, TZ = -2.5, 5.2, -11.5       # the grey truck, under the burnt window
truck = ("".join(flat([(T0 - 3 + i * .5, 0, TZ - .4), (T1 + .8, 0, TZ - .4), (T1 + 1.6, 0, TZ + 3), (T0 - 2.4, 0, TZ + 3)], "#050b0c", 'opacity=".35"') for i in range(2))
         + solid(T0, T1, .75, 3.7, TZ, TZ + 2.6, "url(#truck)", "#a5824f", "#59655f")
         + solid(T0 - 2.1, T0 - .1, .6, 2.75, TZ + .1, TZ + 2.5, "#59615b", "#94734a", "#515d59")
         + flat([(T0 - 1.8, 1.65, TZ + .08), (T0 - .5, 1.65, TZ + .08), (T0 - .5, 2.5, TZ + .08), (T0 - 1.65, 2.5, TZ + .08)], "#0d1719")
         + flat([(T0 - 2.12, 1.65, TZ + .35), (T0 - 2.12, 1.65, TZ + 2.25), (T0 - 2.12, 2.5, TZ + 2.25), (T0 - 2.12, 2.5, TZ + .35)], "#1b2526")
         + flat([(T0 - 2.14, .75, TZ + .9), (T0 - 2.14, .75, TZ + 1.7), (T0 - 2.14, 1.0, TZ + 1.7), (T0 - 2.14, 1.0, TZ + .9)], "#efe3c4"))
for x in (T0 - 1.1, T0 + 1.4, T1 - 1.4):
    (px, py), r = see(there(x, TZ - .02)[0], .52, there(x, TZ - .02)[1]), .55 * camera.focus / there(x, TZ)[1]
    truck += f'<circle cx="{px:.1f}" cy="{py:.1f}" r="{r:.1f}" fill="#0a1112"/><circle cx="{px:.1f}" cy="{py:.1f}" r="{r * .45:.1f}" fill="#3d4847"/>'

wall = (solid(-12.5, -3.6, 0, 2.2, -22.5, -21.9, "#2c3c38", "#22312e", "#52635a") + solid(4.4, 13, 0, 2.2, -22.5, -21.9, "#2c3c38", "#22312e", "#52635a")
        + "".join(solid(x, x + 1, 0, 3, -22.7, -21.7, "#374843", "#6a5a3e", "#5d6e64") for x in (-4.2, 3.8)))

# --- mountains, trees, steam -------------------------------------------------------------------------------------


far, middle, hills = ridge(5, 420, 235), ridge(8, 430, 130, 7, .5), ridge(12, 450, 74, 6, .4)


def wood(side, top, foot, reach, colour, seed):
    """A wooded hill that closes the valley on one side; its edge is treetops."""
    r, points = random.Random(seed), []
    for i in range(int(reach / 7)):
        t = i * 7 / reach
        y = top + (foot - top) * t ** 1.5 + 14 * math.sin(i / 17 + seed)
        points += [(i * 7, y), (i * 7 + 3.5, y - r.uniform(8, 19))]
    points += [(reach, 900), (0, 900)]
    return f'<path fill="{colour}" d="{d([(x if side < 0 else WIDTH - x, y) for x, y in points], 0)}"/>'


woods = [wood(1, 365, 480, 1010, "url(#wood)", 3), wood(-1, 380, 470, 900, "url(#wood)", 4), wood(1, 470, 740, 960, "url(#wood2)", 5)]

slope = "M" + " ".join(f"{x:.0f} {y:.0f}" for x, y in [see(x, 0 - max(0, abs(x - 5) - 40) * .16, 128 - max(0, abs(x - 5) - 30) * .22) for x in range(-150, 160, 5)]) + f"L{WIDTH} {HEIGHT}H0z"
firs = []
for _ in range(330):
    x, z = pick.uniform(-150, 150), pick.uniform(46, 150)
    if -31 < x - 5 < 37 and z < 122 or abs(see(x, 0, z)[0] - WIDTH / 2) > WIDTH / 2 + 80 or -31 < x - 5 < 37:
        continue
    firs.append((z, x, -max(0, abs(x - 5) - 40) * .16, pick.uniform(7, 13)))
behind = [fir(camera, x, y, z, t, pick.choice(("#0d2326", "#10292b", "#0b1f22"))) for z, x, y, t in sorted(firs, reverse=True) if z > 96]
before = [fir(camera, x, y, z, t, pick.choice(("#071316", "#0a181b", "#06100f"))) for z, x, y, t in sorted(firs, reverse=True) if z <= 96]


def steam(x, z, wide, tall):
    """Hot water meets the night."""
    (px, py), metre = see(x, valley(x, z) + 8, z), camera.focus / z
    out = [f'<ellipse cx="{px:.0f}" cy="{py:.0f}" rx="{wide * 1.6 * metre:.0f}" ry="{wide * .34 * metre:.0f}" fill="url(#bath)"/>']
    for i in range(9):
        t = i / 8
        out.append(f'<ellipse cx="{px + (math.sin(i * 1.3) * 4 + 16 * t * t) * metre:.0f}" cy="{py - tall * t * metre:.0f}" rx="{wide * (.55 + .9 * t) * metre:.0f}" ry="{tall * .17 * metre:.0f}" fill="url(#steam)" opacity="{(1 - t) ** .7:.2f}"/>')
    return "".join(out)


lx, ly = city.on_wall(main, *NEAR, (-14.5, 9.6))[0]
little = (f'<circle cx="{lx:.0f}" cy="{ly - 9:.0f}" r="30" fill="url(#air)"/><use xlink:href="_parts.svg#lampkin-shape" transform="translate({lx:.1f} {ly:.1f}) scale(.075)"/>')

defs = lit_defs + """
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#06121a"/><stop offset=".17" stop-color="#0f2a33"/><stop offset=".3" stop-color="#2c5557"/><stop offset=".4" stop-color="#93a184"/></linearGradient>
<radialGradient id="west" cx=".36" cy=".33" r=".4" gradientTransform="matrix(1 0 0 .5 0 .165)"><stop offset="0" stop-color="#f0cf94" stop-opacity=".55"/><stop offset="1" stop-color="#f0cf94" stop-opacity="0"/></radialGradient>
<linearGradient id="far" x2="0" y2="1"><stop offset="0" stop-color="#3b6064"/><stop offset="1" stop-color="#6c8a80"/></linearGradient>
<linearGradient id="middle" x2="0" y2="1"><stop offset="0" stop-color="#27474c"/><stop offset="1" stop-color="#4d7070"/></linearGradient>
<linearGradient id="hills" x2="0" y2="1"><stop offset="0" stop-color="#1c383c"/><stop offset="1" stop-color="#3c5e60"/></linearGradient>
<linearGradient id="ground" x2="0" y2="1"><stop offset="0" stop-color="#3c5e60"/><stop offset=".45" stop-color="#1a3135"/><stop offset="1" stop-color="#081215"/></linearGradient>
<linearGradient id="wood" x2="0" y2="1"><stop offset="0" stop-color="#1f4044"/><stop offset=".5" stop-color="#2f5355"/><stop offset="1" stop-color="#1a3135"/></linearGradient>
<linearGradient id="wood2" x2="0" y2="1"><stop offset="0" stop-color="#173338"/><stop offset="1" stop-color="#122529"/></linearGradient>
<linearGradient id="slope" x2="0" y2="1"><stop offset="0" stop-color="#17302f"/><stop offset="1" stop-color="#060e10"/></linearGradient>
<linearGradient id="yard" x2="0" y2="1"><stop offset="0" stop-color="#1b2c2b"/><stop offset="1" stop-color="#0e1a1b"/></linearGradient>
<linearGradient id="truck"><stop offset="0" stop-color="#7d7b6b"/><stop offset="1" stop-color="#3f4b4a"/></linearGradient>
<radialGradient id="soot"><stop offset="0" stop-color="#050909" stop-opacity=".7"/><stop offset="1" stop-color="#050909" stop-opacity="0"/></radialGradient>
<radialGradient id="wall" gradientUnits="userSpaceOnUse" cx="POOLX" cy="POOLY" r="250"><stop offset="0" stop-color="#ffb85c" stop-opacity=".4"/><stop offset="1" stop-color="#e8923c" stop-opacity="0"/></radialGradient>
<radialGradient id="door" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="330" gradientTransform="translate(POOLX POOLY) scale(1 .42)"><stop offset="0" stop-color="#ffb85c" stop-opacity=".6"/><stop offset=".45" stop-color="#e8923c" stop-opacity=".2"/><stop offset="1" stop-color="#e8923c" stop-opacity="0"/></radialGradient>
<radialGradient id="moon"><stop offset="0" stop-color="#efe6c0" stop-opacity=".4"/><stop offset="1" stop-color="#efe6c0" stop-opacity="0"/></radialGradient>
<radialGradient id="steam"><stop offset="0" stop-color="#c7dcd2" stop-opacity=".22"/><stop offset="1" stop-color="#c7dcd2" stop-opacity="0"/></radialGradient>
<radialGradient id="bath"><stop offset="0" stop-color="#8fe0d0" stop-opacity=".55"/><stop offset="1" stop-color="#58b0a8" stop-opacity="0"/></radialGradient>
""".replace("POOLX", f"{pool[0]:.0f}").replace("POOLY", f"{pool[1]:.0f}")
stars = "".join(f"M{pick.randint(0, WIDTH)} {int(pick.random() ** 1.6 * 210)}h{pick.choice((1.5, 2, 2.5))}v2h-2z" for _ in range(80))
out = pathlib.Path(__file__).parent.parent
land = [
    f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/><path fill="#dff2ea" opacity=".5" d="{stars}"/><rect width="{WIDTH}" height="{HEIGHT}" fill="url(#west)"/>',
    mountain(far, "url(#far)"), snow(far, 268, "#8fa9a0", pick), mountain(far, "none", "#20454c"), mountain(middle, "url(#middle)", "#21424a"), mountain(hills, "url(#hills)"),
    f'<rect y="430" width="{WIDTH}" height="{HEIGHT - 430}" fill="url(#ground)"/>',
    *woods[:2], *town, *lit, woods[2], steam(-70, 330, 16, 60), steam(-190, 420, 12, 44), steam(170, 480, 14, 52), f'<path fill="url(#slope)" d="{slope}"/>', *behind]
dial(out / "Desktop/110003", *clock, 1.75 * m, "#e8e2c0")
save(out / "Desktop/110003.svg", [*land, yard, *spire, face, *walls, *rows, *burnt, little, light, *shed, *door, truck, *front, *yardside, *gable, wall, *before], defs)

# --- the night before, for the newspaper -------------------------------------------------------------------------

fx, fy = city.on_wall(main, *NEAR, (BURNT, 11))[0]


def flame(x, y, wide, tall, lean, colour):
    return (f'<path fill="{colour}" d="M{x - wide:.0f} {y:.0f}C{x - wide * 1.6:.0f} {y - tall * .4:.0f} {x - wide * .3 + lean * .4:.0f} {y - tall * .55:.0f} {x + lean:.0f} {y - tall:.0f}'
            f'C{x + wide * .7 + lean * .5:.0f} {y - tall * .6:.0f} {x + wide * 1.7:.0f} {y - tall * .35:.0f} {x + wide:.0f} {y:.0f}z"/>')


fire = [f'<circle cx="{fx:.0f}" cy="{fy - 20:.0f}" r="210" fill="url(#blaze)"/>', flame(fx, fy + 14, 13, 92, 16, "#d8452a"), flame(fx - 7, fy + 12, 8, 62, -6, "#f08a35"), flame(fx + 4, fy + 13, 8, 54, 10, "#ffc861"), flame(fx, fy + 13, 5, 28, 2, "#fff0bf")]
smoke = "".join(f'<ellipse cx="{fx + 14 + i * i * 2.1:.0f}" cy="{fy - 88 - i * 27:.0f}" rx="{20 + i * 13}" ry="{17 + i * 8}" fill="#0a1012" opacity="{.62 - i * .055:.2f}"/>' for i in range(10))
engine = (solid(1.5, 9.5, .7, 3, -28, -25.4, "#a32a2a", "#7c1f22", "#c44a40") + solid(-1, 1.4, .6, 2.7, -27.9, -25.5, "#b53030", "#8a2426", "#cf5a4c")
          + flat([(-.7, 1.6, -27.95), (1, 1.6, -27.95), (1, 2.4, -27.95), (-.7, 2.4, -27.95)], "#16252a") + flat([(1.5, 1.5, -28.05), (9.5, 1.5, -28.05), (9.5, 1.85, -28.05), (1.5, 1.85, -28.05)], "#f1e6c8"))
bx, by = see(there(.2, -26.7)[0], 3.1, there(.2, -26.7)[1])
engine += f'<circle cx="{bx:.0f}" cy="{by:.0f}" r="66" fill="url(#blue)"/><circle cx="{bx:.0f}" cy="{by:.0f}" r="4" fill="#dff2ff"/>'
people = ""
for x, z, colour in sorted(((-14, -31.6, 0), (-12.9, -32, 1), (-11.2, -31.2, 2), (-9.8, -33.4, 0), (-9, -33, 1), (-7.1, -31.8, 1), (-5.6, -34, 2), (-4.7, -33.5, 0), (-3.9, -34.2, 1), (-2.2, -32.4, 2), (-15.6, -33.6, 2)), key=lambda who: -who[1]):     # eleven
    (px, py), m = see(there(x, z)[0], 0, there(x, z)[1]), camera.focus / there(x, z)[1]
    people += (f'<ellipse cx="{px:.1f}" cy="{py:.1f}" rx="{.5 * m:.1f}" ry="{.12 * m:.1f}" fill="#04090a"/><path fill="{("#b9b3a0", "#8c6f5e", "#7f95a0")[colour]}" '
               f'd="M{px - .36 * m:.1f} {py:.1f}q0 {-1.4 * m:.1f} {.36 * m:.1f} {-1.4 * m:.1f}t{.36 * m:.1f} {1.4 * m:.1f}z"/><circle cx="{px:.1f}" cy="{py - 1.5 * m:.1f}" r="{.17 * m:.1f}" fill="#c79a78"/>')
blaze = """<radialGradient id="blaze"><stop offset="0" stop-color="#ff9a40" stop-opacity=".75"/><stop offset=".35" stop-color="#e8602a" stop-opacity=".25"/><stop offset="1" stop-color="#e8602a" stop-opacity="0"/></radialGradient>
<radialGradient id="blue"><stop offset="0" stop-color="#7fc4ff" stop-opacity=".8"/><stop offset="1" stop-color="#3f8fe0" stop-opacity="0"/></radialGradient>"""
save(out / "News/c3_news_fire.svg", [*land, yard, *spire, *walls, *rows, *shed, truck, *front, *yardside, *gable, wall, *before,
     f'<rect width="{WIDTH}" height="{HEIGHT}" fill="#03080b" opacity=".46"/>', smoke, *fire, engine, people], defs + blaze, view="940 515 1000 562", more=' variants=":en small:en"')
still_lit(out / "Desktop/110003", city.windows, share=.22)
