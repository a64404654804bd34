"""A jetty on the lake of Phax, on Lamp Night: Animation/event5_pier.svg, and what moves there. Run: python3 content/pictures/make/pier.py"""
import math
import pathlib
import random
from city import Camera, City, House, d, lights, save, WIDTH, HEIGHT
from peaks import mountain, ridge, snow

out = pathlib.Path(__file__).parent.parent / "Animation"
pick = random.Random(12)
HORIZON, SHORE = 452, 330

# --- the other side: the town, and a lighthouse that has been dark for years -----------------------------------------------

camera = Camera(height=10, horizon=HORIZON, focus=1300)
shore = camera.see(0, 0, SHORE)[1]
palette = dict(left="#0d1830", right="#16233f", roof="#8d9fc4", roof2="#3d4f78", pane="#111c34", pane2="#1b2a48", haze="#34466c", clear=260, fade=620, foot=-6, moon=(-.8, .5, -.2))
city = City(camera, palette, seed=21)
city.blocks(lambda x, z: (z - SHORE) * max(.02, .15 - abs(x + 40) / 2600) + 1, near=SHORE + 6, far=760, spread=lambda z: z * 1.1 + 20, turn=.14, height=lambda x, z: .7)
city.houses.append(House(74, 12, 470, 12, 12, 36, 26, "spire", turn=.14))
town = city.draw(0, 5000)
awake = [w for w in city.windows if abs(w[0][1][0] - w[0][0][0]) > 1.6]
lit = pick.sample(awake, len(awake) // 14)
panes, pane_defs = lights(lit, "#E8A45A", ("#B9824C", "#D9AE74"))

LIGHTHOUSE, FOOT, TALL = 668, 560, .44
rock = f"M{LIGHTHOUSE - 250} {FOOT + 14}l34-12 26-4 40-14 60-8 60-4 90 2 44 8 30 4 50 16 36 4 28 8z"
lighthouse = f'<use xlink:href="_parts.svg#oldlight" transform="translate({LIGHTHOUSE} {FOOT - 8}) scale({TALL})"/>'


# --- water: what stands behind it, upside down, broken by the swell ----------------------------------------------------------

def swell(count, top, bottom, dice, keep=lambda x, y: 1):
    """Crests as thin lenses, wider and further apart the nearer they are."""
    waves = []
    for _ in range(count):
        t = dice.random() ** 1.7
        y = top + (bottom - top) * t
        x, wide, high = dice.uniform(-80, WIDTH), (14 + 190 * t) * dice.uniform(.5, 1.3), (1.2 + 9 * t) * dice.uniform(.6, 1.2)
        if dice.random() < keep(x + wide / 2, y):
            waves.append(f"M{x:.0f} {y:.0f}q{wide / 2:.0f}-{high:.1f} {wide:.0f} 0q-{wide / 2:.0f} {high * .6:.1f}-{wide:.0f} 0z")
    return "".join(waves)


columns = []
for quad, _ in lit:
    x = quad[0][0]
    for i in range(pick.randint(4, 13)):
        columns.append(f"M{x + pick.uniform(-4, 4) - i * .5:.0f} {shore + 6 + i * 8 + pick.uniform(-2, 2):.0f}h{3 + i * .9:.0f}")

# --- the jetty, in metres: x along it, z away from us; its boards are .58 m below the eye -------------------------------------

NEAR, FAR, END, EYE = 1.9, 3.4, -.62, .58


def deck(x, z, up=0):
    return WIDTH / 2 + 1300 * x / z, HORIZON + 1300 * (EYE - up) / z


boards, seams, ends = [], [], []
x = END
while x < 3.5:
    wide = pick.uniform(.13, .17)
    edge = pick.uniform(-.03, .03)
    boards.append(f'<path fill="{pick.choice(("#3f4761", "#394159", "#454d68", "#363d55"))}" d="{d([deck(x, NEAR), deck(x + wide, NEAR), deck(x + wide, FAR + edge), deck(x, FAR + edge)])}"/>')
    seams.append(d([deck(x, NEAR), deck(x + .012, NEAR), deck(x + .012, FAR), deck(x, FAR)]))
    ends.append(f"M{deck(x, NEAR)[0]:.0f} {deck(x, NEAR)[1]:.0f}v30")
    x += wide


def drift(inner, outer, seed, rough=.1):
    """Snow between a straight edge of the jetty and a line that the wind drew."""
    dice, wind = random.Random(seed), []
    x = END
    while x < 3.6:
        wind.append(deck(x, inner + dice.uniform(-rough, rough)))
        x += dice.uniform(.14, .3)
    points = wind[::-1]
    curve = f"M{points[0][0]:.0f} {points[0][1]:.0f}"
    for a, b in zip(points, points[1:]):
        curve += f"Q{a[0]:.0f} {a[1]:.0f} {(a[0] + b[0]) / 2:.0f} {(a[1] + b[1]) / 2:.0f}"
    first, last = deck(END, outer), deck(3.6, outer)
    return curve + f"L{points[-1][0]:.0f} {points[-1][1]:.0f}L{first[0]:.0f} {first[1]:.0f}L{last[0]:.0f} {last[1]:.0f}z"


behind, before = drift(2.86, FAR + .04, 3, .12), drift(2.03, NEAR - .01, 9, .05)
(left, low), (_, high) = deck(END, NEAR), deck(END, FAR)


def post(x, z, tall, wide=.15):
    """With its cap of snow."""
    (px, foot), (_, top) = deck(x, z), deck(x, z, tall)
    half = 650 * wide / z
    return (f'<path fill="#0a1020" opacity=".45" d="M{px - half * 1.5:.0f} {foot:.0f}q{half * 1.5:.0f}-{half * .5:.0f} {half * 3:.0f} 0q-{half * 1.5:.0f} {half * .6:.0f}-{half * 3:.0f} 0z"/>'
            f'<path fill="url(#post)" d="M{px - half:.0f} {top:.0f}h{2 * half:.0f}V{foot:.0f}q-{half:.0f} {half * .4:.0f}-{2 * half:.0f} 0z"/>'
            f'<path fill="#C6D3EA" d="M{px - half * 1.12:.0f} {top + 4:.0f}q0-{half * .9:.0f} {half * 1.12:.0f}-{half * .95:.0f}t{half * 1.12:.0f} {half * .95:.0f}q-{half * .4:.0f} {half * .34:.0f}-{half * .8:.0f} 2t-{half * .7:.0f} {half * .2:.0f}-{half * .74:.0f}-{half * .2:.0f}z"/>')


posts = [(-.46, .5), (.86, .46), (2.18, .5)]
ropes = []
for (a, ta), (b, tb) in zip(posts, posts[1:] + [(3.5, .46)]):
    (ax, ay), (bx, by) = deck(a, 3.2, ta - .1), deck(b, 3.2, tb - .1)
    ropes.append(f"M{ax:.0f} {ay:.0f}Q{(ax + bx) / 2:.0f} {(ay + by) / 2 + 92:.0f} {bx:.0f} {by:.0f}")
ropes = "".join(ropes)

hang, x = f"M{left:.0f} {low - 6:.0f}H{WIDTH}V{low + 8:.0f}", WIDTH
while x > left + 150:
    wide = pick.randint(60, 150)
    hang += f"q-{wide / 2:.0f} {pick.randint(6, 22)} -{wide} {pick.randint(-2, 2)}"
    x -= wide
hang += f"Q{(x + left) / 2:.0f} {low + 24:.0f} {left:.0f} {low + 4:.0f}z"

far = ridge(31, HORIZON - 4, 250)
back = ridge(8, HORIZON, 120, 7, .5)
stars = {}
for _ in range(190):
    stars.setdefault(pick.choice((.2, .35, .6)), []).append(f"M{pick.random() * WIDTH:.0f} {340 * pick.random() ** 1.3:.0f}h.01")

defs = pane_defs + f"""
<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#060B1C"/><stop offset=".55" stop-color="#16244A"/><stop offset="1" stop-color="#4A5F8C"/></linearGradient>
<linearGradient id="far" x2="0" y2="1"><stop offset="0" stop-color="#33456F"/><stop offset="1" stop-color="#47598A"/></linearGradient>
<linearGradient id="water" x2="0" y2="1"><stop offset="0" stop-color="#43578A"/><stop offset=".1" stop-color="#2A3B66"/><stop offset=".38" stop-color="#13203F"/><stop offset="1" stop-color="#050A18"/></linearGradient>
<linearGradient id="dark" x2="0" y2="1"><stop offset="0" stop-color="#0A1328" stop-opacity=".8"/><stop offset="1" stop-color="#0A1328" stop-opacity="0"/></linearGradient>
<linearGradient id="rock" x2="0" y2="1"><stop offset="0" stop-color="#8598C0"/><stop offset=".45" stop-color="#33446E"/><stop offset="1" stop-color="#0F1931"/></linearGradient>
<linearGradient id="drift" gradientUnits="userSpaceOnUse" x1="0" y1="{high:.0f}" x2="0" y2="{low:.0f}"><stop offset="0" stop-color="#7F92BA"/><stop offset="1" stop-color="#AFC0DE"/></linearGradient>
<linearGradient id="beam" gradientUnits="userSpaceOnUse" x1="0" y1="{low:.0f}" x2="0" y2="{low + 100:.0f}"><stop offset="0" stop-color="#2C3450"/><stop offset="1" stop-color="#10162A"/></linearGradient>
<linearGradient id="depth" gradientUnits="userSpaceOnUse" x1="{left:.0f}" y1="0" x2="{WIDTH}" y2="0"><stop offset="0" stop-color="#060B1A" stop-opacity="0"/><stop offset=".5" stop-color="#060B1A" stop-opacity=".15"/><stop offset="1" stop-color="#060B1A" stop-opacity=".7"/></linearGradient>
<linearGradient id="post"><stop offset="0" stop-color="#5A678C"/><stop offset=".35" stop-color="#2E3753"/><stop offset="1" stop-color="#0E1425"/></linearGradient>
<linearGradient id="under" x2="0" y2="1"><stop offset="0" stop-color="#03060F" stop-opacity=".2"/><stop offset="1" stop-color="#03060F" stop-opacity=".6"/></linearGradient>
<clipPath id="lake"><path d="M0 {shore:.0f}H{WIDTH}V{HEIGHT}H0z"/></clipPath>"""
jetty = d([deck(END, NEAR), deck(3.6, NEAR), deck(3.6, FAR), deck(END, FAR)])
save(out / "event5_pier.svg", [
    f'<rect width="{WIDTH}" height="{HORIZON + 60}" fill="url(#sky)"/>',
    *(f'<path stroke="#DCE8F6" stroke-width="{1.4 + o * 2:.1f}" stroke-linecap="round" opacity="{o}" d="{"".join(p)}"/>' for o, p in stars.items()),
    mountain(far, "url(#far)", "#22315A"), snow(far, 330, "#8FA3CC", pick), mountain(back, "#22325A", "#1A284C"),
    f'<rect y="{shore:.0f}" width="{WIDTH}" height="{HEIGHT - shore:.0f}" fill="url(#water)"/>',
    *town, *panes,
    f'<rect y="{shore - 2:.0f}" width="{WIDTH}" height="120" fill="url(#dark)"/><path fill="#A9BBDA" opacity=".55" d="M0 {shore - 5:.0f}H{WIDTH}v4H0z"/>',
    f'<path stroke="#E0A868" stroke-width="2.6" stroke-linecap="round" opacity=".4" d="{"".join(columns)}"/>',
    f'<g opacity=".3" clip-path="url(#lake)"><use xlink:href="_parts.svg#oldlight" transform="translate({LIGHTHOUSE} {FOOT + 16}) scale({TALL} -{TALL * .9})"/></g>',
    f'<path fill="#060C1C" opacity=".7" d="M{LIGHTHOUSE - 256} {FOOT + 12}h512l-30 14-60 4-50 12-70-2-80 8-70-8-60-2-50-14z"/><path fill="url(#rock)" d="{rock}"/>', lighthouse,
    f'<path fill="#A9BADA" d="M{LIGHTHOUSE - 118} {FOOT}l34-14 46-6 60-2 70 6 30 14-40-4-60 8-50-6-40 6z"/>',
    f'<path fill="#0A1430" opacity=".55" d="{swell(520, shore + 10, 1060, pick)}"/>', f'<path fill="#8CA3D0" opacity=".16" d="{swell(300, shore + 10, 1060, pick)}"/>',
    # the jetty
    f'<path fill="url(#under)" d="M{left - 70:.0f} {HEIGHT}L{left - 24:.0f} {low + 20:.0f} {deck(END, FAR)[0] - 26:.0f} {high + 12:.0f}h60L{left + 20:.0f} {HEIGHT}z"/>',
    *boards, f'<path fill="#0B1122" d="{"".join(seams)}"/>',
    f'<path fill="url(#drift)" d="{behind}"/><path fill="url(#drift)" d="{before}"/>',
    f'<path fill="url(#beam)" d="M{left:.0f} {low:.0f}H{WIDTH}V{HEIGHT}H{left:.0f}z"/><path fill="#0A0F1E" opacity=".8" d="M{left:.0f} {low + 30:.0f}H{WIDTH}v5H{left:.0f}z"/><path stroke="#0A0F1E" stroke-width="4" opacity=".8" d="{"".join(ends)}"/><path fill="none" stroke="#0A0F1E" stroke-width="2.5" opacity=".5" d="M{left:.0f} {low + 62:.0f}q400 6 800 0t960 2M{left + 90:.0f} {low + 80:.0f}q300-5 700 0t1060-3"/>',
    f'<path fill="#C2D0E9" d="{hang}"/>',
    "".join(post(x, 3.2, tall) for x, tall in posts),
    f'<path fill="none" stroke="#0C1224" stroke-width="13" d="{ropes}"/><path fill="none" stroke="#5E6A8C" stroke-width="8" d="{ropes}"/><path fill="none" stroke="#C6D3EA" stroke-width="4" opacity=".8" transform="translate(0 -5)" d="{ropes}"/>',
    f'<path fill="url(#depth)" d="{jetty}"/>'],
    defs, "The lake of Phax. A lantern stands on the jetty; its light is a drawing of its own.")

# --- what lives: the swell, and the lantern's light on it, on boards, snow and a post ------------------------------------------

X, Y = 1150, 800        # its foot
glow = random.Random(5)


def lake(x, y):
    """Open water, some way from the jetty: these crests are never still."""
    return y < high - 24 and x < 1960 or x < left + (low - min(y, low)) * (deck(END, FAR)[0] - left) / (low - high) - 110


def near_light(x, y):
    return lake(x, y) * max(0, 1 - math.hypot((x - X) / 700, (y - Y) / 300)) ** .7


save(out / "event5_pier_swell.svg", [f'<path fill="#93AAD6" opacity=".24" d="{swell(700, 580, 1060, glow, lake)}"/>'], note="Crests on the lake of event5_pier.", view="0 560 1960 520")
save(out / "event5_pier_glints.svg", [
    f'<path fill="{colour}" opacity="{o}" d="{swell(count, 560, 1000, glow, lambda x, y: near_light(x, y) * share)}"/>' for colour, o, count, share in (("#E08A3C", .3, 2600, .9), ("#FFB655", .5, 1500, .7), ("#FFE2A0", .75, 700, .5))],
    note="The same, where they turn towards the lantern.", view="400 540 1560 540")
px, py = deck(-.46, 3.2)
top = deck(-.46, 3.2, .47)[1]
save(out / "event5_pier_glow.svg", [
    f'<path fill="url(#pool)" d="{jetty}"/><path fill="url(#warm)" d="{behind}"/><path fill="url(#warm)" d="{before}"/><path fill="url(#warm)" d="M{left + 4:.0f} {low - 6:.0f}h900v14h-906z"/>',
    f'<path fill="url(#side)" d="M{px - 18:.0f} {top:.0f}h48V{py + 6:.0f}h-48z"/><path fill="none" stroke="url(#warm)" stroke-width="6" opacity=".8" d="{ropes}"/>'],
    f'<radialGradient id="pool" gradientUnits="userSpaceOnUse" cx="{X}" cy="{Y}" r="640" gradientTransform="translate(0 {Y * .66:.0f}) scale(1 .34)"><stop offset="0" stop-color="#FFC06A" stop-opacity=".8"/><stop offset=".18" stop-color="#EE9C48" stop-opacity=".5"/><stop offset=".5" stop-color="#D07C34" stop-opacity=".2"/><stop offset="1" stop-color="#B8662A" stop-opacity="0"/></radialGradient>'
    f'<radialGradient id="warm" gradientUnits="userSpaceOnUse" cx="{X}" cy="{Y - 20}" r="600"><stop offset="0" stop-color="#FFE2AC" stop-opacity=".95"/><stop offset=".2" stop-color="#FFC37A" stop-opacity=".75"/><stop offset=".5" stop-color="#E8995A" stop-opacity=".34"/><stop offset="1" stop-color="#C87C50" stop-opacity="0"/></radialGradient>'
    '<linearGradient id="side"><stop offset="0" stop-color="#FFB45C" stop-opacity="0"/><stop offset="1" stop-color="#FFC87C" stop-opacity=".85"/></linearGradient>',
    "What the lantern lights on the jetty of event5_pier.", view="840 480 1160 420")
