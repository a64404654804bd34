"""Where the five lamps of the hunt stand, by the numbers of their servers: Tools/Servers/3300007.svg and so on. The lamp is in the same place in all of them. Run: python3 content/pictures/make/lamps.py"""
import math
import pathlib
import random

WIDTH, HEIGHT = 966, 788
X, Y = 483, 300                    # middle of the lamp's glass
pick = random.Random(11)
out = []


def put(colour, path, more=""):
    out.append(f'<path fill="{colour}" d="{path}"{" " + more if more else ""}/>')


def line(colour, width, path, more=""):
    out.append(f'<path fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" d="{path}"{" " + more if more else ""}/>')


def box(colour, x, y, w, h, more=""):
    put(colour, f"M{x:.1f} {y:.1f}h{w:.1f}v{h:.1f}h{-w:.1f}z", more)


def disk(colour, x, y, r, more=""):
    out.append(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r:.1f}" fill="{colour}"{" " + more if more else ""}/>')


def ground(top, bottom):
    out.append(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>')
    return f'<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{top}"/><stop offset="1" stop-color="{bottom}"/></linearGradient>'


def lamp(glass="#FFD27A", core="#FFF6D8", edge="#E08A2E", frame="#1B1613", shine="#FFB95C"):
    """It stands on whatever lies at Y + 74."""
    disk("url(#shine)", X, Y, 330)
    put(frame, f"M{X - 30} {Y - 62}h60l22 26h-104z")
    line(frame, 9, f"M{X - 18} {Y - 64}a18 17 0 0 1 36 0")
    put("url(#glass)", f"M{X - 46} {Y - 30}h92v84a14 14 0 0 1-14 14h-64a14 14 0 0 1-14-14z")
    line(frame, 7, f"M{X - 46} {Y - 32}h92v86a14 14 0 0 1-14 14h-64a14 14 0 0 1-14-14zM{X - 46} {Y + 12}h0")
    put("#FFFFFF", f"M{X} {Y - 8}c13 16 17 22 17 31a17 17 0 0 1-34 0c0-9 4-15 17-31z", 'opacity=".95"')
    put(edge, f"M{X} {Y + 14}c6 8 8 10 8 14a8 8 0 0 1-16 0c0-4 2-6 8-14z")
    box(frame, X - 54, Y + 66, 108, 9)
    return (f'<radialGradient id="glass"><stop offset="0" stop-color="{core}"/><stop offset=".6" stop-color="{glass}"/><stop offset="1" stop-color="{edge}"/></radialGradient>'
            f'<radialGradient id="shine"><stop offset="0" stop-color="{shine}" stop-opacity=".62"/><stop offset=".35" stop-color="{shine}" stop-opacity=".2"/><stop offset="1" stop-color="{shine}" stop-opacity="0"/></radialGradient>')


def save(server, defs):
    # Words and buttons lie on the lower part.
    out.append(f'<rect y="380" width="{WIDTH}" height="{HEIGHT - 380}" fill="url(#calm)"/>')
    defs += '<linearGradient id="calm" x2="0" y2="1"><stop offset="0" stop-color="#070D11" stop-opacity="0"/><stop offset=".25" stop-color="#070D11" stop-opacity=".72"/><stop offset="1" stop-color="#070D11" stop-opacity=".92"/></linearGradient>'
    with open(pathlib.Path(__file__).parent.parent / f"Tools/Servers/{server}.svg", "w") as file:
        file.write(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">\n<!-- make/lamps.py -->\n<defs>{defs}</defs>\n' + "\n".join(out) + "\n</svg>\n")
    out.clear()


# --- The relay house: brick, gas pipes, and racks of relays that still click ----------------------------------------------

defs = ground("#151D22", "#0D1215")
for y in range(0, 520, 26):
    for x in range(-40 + (y // 26 % 2) * 32, WIDTH, 64):
        if pick.random() < .5:
            warm = max(0, 1 - math.hypot(x + 30 - X, y - Y) / 420)
            colour = pick.choice(("#241E1C", "#2A211D", "#1E1B1B")) if warm < .45 else pick.choice(("#4A3120", "#553723", "#3E2B1F"))
            box(colour, x, y, 61, 23)
for x in (20, 156, 712, 848):                                   # racks
    box("#0A0F12", x - 6, 96, 116, 470)
    for shelf in range(9):
        y = 110 + shelf * 50
        box("#17242A", x, y, 104, 40)
        for relay in range(6):
            near = x > 400
            side = x + 4 + relay * 17
            box("#23363D", side, y + 5, 13, 30)
            box("#C8873E" if abs(x + 52 - X) < 300 else "#5D4A30", side + (0 if near else 10), y + 5, 3, 30, 'opacity=".8"')
            if pick.random() < .16:
                disk("#FFC873", side + 6.5, y + 12, 2.6)
for y, r in ((34, 13), (70, 9)):                                # gas
    box("#35474B", 0, y - r, WIDTH, 2 * r)
    box("#5A7073", 0, y - r + 3, WIDTH, 3)
    for x in range(90, WIDTH, 220):
        box("#2A383C", x, y - r - 4, 16, 2 * r + 8)
line("#35474B", 20, f"M{X + 150} 70V210")
disk("#7E3A2C", X + 150, 214, 26)
disk("#151D22", X + 150, 214, 15)
line("#7E3A2C", 6, f"M{X + 128} 214h44M{X + 150} 192v44")
box("#3A2A1E", X - 150, Y + 75, 300, 16)                        # its shelf
box("#6B4A2C", X - 150, Y + 75, 300, 4)
for x in (X - 120, X + 108):
    put("#2A1E16", f"M{x} {Y + 91}h12v50z")
save(3300007, defs + lamp())

# --- Berth 9: a pier in the fog, somebody's three cups, and a ferry that is late -----------------------------------------

defs = ground("#0E1626", "#2A3A4A")
for i in range(50):
    disk("#C7D6E6", pick.uniform(0, WIDTH), pick.uniform(0, 170), pick.uniform(.6, 1.6), f'opacity="{pick.uniform(.2, .7):.2f}"')
box("#16222E", 0, 330, WIDTH, HEIGHT)
for i in range(90):
    y = 336 + (i / 90) ** 1.6 * 330
    x = pick.uniform(-40, WIDTH)
    warm = max(0, 1 - abs(x + 30 - X) / 200)
    box("#C98B45" if pick.random() < warm * .7 else "#2C4050", x, y, pick.uniform(26, 110), 2.4, f'opacity="{pick.uniform(.25, .6):.2f}"')
put("#0D151D", "M700 326h190l-16 -26h-30v-22h-66v22h-62z")      # the ferry, far out
for x in range(716, 866, 15):
    box("#FFD48A", x, 308, 6, 5)
box("#FFD48A", 792, 284, 30, 5, 'opacity=".8"')
for i in range(3):                                              # fog
    put("#8FA3B8", f"M0 {312 + i * 18}C240 {292 + i * 22} 430 {336 + i * 12} {WIDTH} {304 + i * 20}v26C600 {350 + i * 16} 300 {318 + i * 20} 0 {344 + i * 16}z", 'opacity=".10"')
put("#2B2118", f"M{X - 66} 376h132L{X + 420} {HEIGHT}H{X - 420}z")
for i in range(16):
    share = (i / 16) ** 1.9
    y = 376 + share * (HEIGHT - 376)
    half = 66 + share * 354
    put("#4C3722" if i < 7 else "#3A2B1D", f"M{X - half:.0f} {y:.0f}h{2 * half:.0f}v{2 + share * 9:.0f}h{-2 * half:.0f}z", 'opacity=".85"')
for side in (-1, 1):
    for x, y, size in ((96, 392, 1), (168, 470, 1.7)):
        box("#1A1410", X + side * x - 9 * size, y - 46 * size, 18 * size, 62 * size)
        box("#8A6236", X + side * x - 9 * size * side - (3 if side > 0 else 0), y - 46 * size, 3, 62 * size, 'opacity=".7"')
    line("#6E5536", 3, f"M{X + side * 96} 356Q{X + side * 130} 410 {X + side * 168} 404")
put("#E9EEF2", f"M{X + 156} 386c0-15 12-21 25-19l18 9-14 4c0 10-7 15-15 15z")     # a gull, who has heard that there is food
disk("#0B1018", X + 186, 374, 1.8)
put("#F2B84B", f"M{X + 197} 375l10 2-10 3z")
box("#14100D", X - 10, Y + 75, 20, 60)                          # a post
box("#14100D", X - 62, Y + 75, 124, 10)
save(3300008, defs + lamp())

# --- The tower clock, from behind: the moon shines through its dial ---------------------------------------------------------

defs = ground("#0B0E16", "#11151E")
out.append(f'<circle cx="{X}" cy="270" r="318" fill="url(#dial)"/>')
defs += '<radialGradient id="dial"><stop offset="0" stop-color="#8FA9BE"/><stop offset=".8" stop-color="#4C6379"/><stop offset="1" stop-color="#36495C"/></radialGradient>'
for i in range(60):
    a = i * math.pi / 30
    inner = 262 if i % 5 == 0 else 288
    line("#1A2430", 9 if i % 5 == 0 else 3, f"M{X + inner * math.sin(a):.1f} {270 - inner * math.cos(a):.1f}L{X + 302 * math.sin(a):.1f} {270 - 302 * math.cos(a):.1f}")
out.append(f'<circle cx="{X}" cy="270" r="318" fill="none" stroke="#1A1512" stroke-width="16"/>')
for a, r, w in ((-.32, 230, 13), (-2.1, 160, 18)):              # slow, and seen from the wrong side
    line("#141B24", w, f"M{X} 270L{X + r * math.sin(a):.1f} {270 - r * math.cos(a):.1f}")


def wheel(x, y, r, teeth, colour, light):
    points = []
    for i in range(teeth * 4):
        a, radius = i * math.pi / (2 * teeth), r if i % 4 in (0, 1) else r - 13
        points.append(f"{x + radius * math.cos(a):.1f} {y + radius * math.sin(a):.1f}")
    hole = r * .7
    put(colour, "M" + "L".join(points) + f"zM{x - hole:.1f} {y}a{hole:.1f} {hole:.1f} 0 1 0 {2 * hole:.1f} 0a{hole:.1f} {hole:.1f} 0 1 0 {-2 * hole:.1f} 0z", 'fill-rule="evenodd"')
    for i in range(5):
        a = i * math.pi * .4 + r
        line(colour, 11, f"M{x} {y}L{x + hole * math.cos(a):.1f} {y + hole * math.sin(a):.1f}")
    disk(colour, x, y, r * .2)
    out.append(f'<circle cx="{x}" cy="{y}" r="{hole:.1f}" fill="none" stroke="{light}" stroke-width="3" opacity=".7"/>')


wheel(170, 330, 150, 28, "#2A2018", "#C08A4A")
wheel(816, 372, 178, 34, "#241C16", "#C08A4A")
wheel(322, 470, 84, 16, "#33261A", "#D89C55")
box("#1E1611", 0, Y + 75, WIDTH, 34)
box("#7A5430", 0, Y + 75, WIDTH, 4)
for x in range(40, WIDTH, 120):
    disk("#3D2C1E", x, Y + 93, 5)
save(3300009, defs + lamp())

# --- The keeper's flat: its lamp is the one of the first machine, and was green ------------------------------------------------

SCALE = .6
out.append(f'<g xmlns:xlink="http://www.w3.org/1999/xlink" transform="translate({X - 1525 * SCALE:.0f} {Y - 321 * SCALE:.0f}) scale({SCALE})"><use xlink:href="_parts.svg#keeper-room"/><use xlink:href="_parts.svg#keeper-book"/><use xlink:href="_parts.svg#keeper-awake"/></g>')
save(3300010, "")

# --- The north grid: the wires of nine cities come together here ------------------------------------------------------------

defs = ground("#0A1120", "#2B3346")
for i in range(60):
    disk("#C7D6E6", pick.uniform(0, WIDTH), pick.uniform(0, 260), pick.uniform(.6, 1.7), f'opacity="{pick.uniform(.2, .8):.2f}"')
put("#141B28", "M0 360L120 300 250 340 380 286 520 330 690 280 820 326 966 290V560H0z")
for x in range(10, WIDTH, 13):
    if pick.random() < .5:
        disk("#FFD48A", x, pick.uniform(348, 372), 1.5, 'opacity=".8"')


def pylon(x, foot, tall, colour):
    half = tall * .15
    top = foot - tall
    line(colour, tall / 70, f"M{x - half} {foot}L{x - half * .18} {top}H{x + half * .18}L{x + half} {foot}")
    for i in range(7):
        a, b = i / 7, (i + 1) / 7
        ha, hb = half * (1 - .82 * a), half * (1 - .82 * b)
        line(colour, tall / 130, f"M{x - ha} {foot - tall * a}L{x + hb} {foot - tall * b}M{x + ha} {foot - tall * a}L{x - hb} {foot - tall * b}")
    arms = []
    for share, wide in ((.94, .2), (.8, .27), (.66, .2)):
        y, w = foot - tall * share, tall * wide
        line(colour, tall / 80, f"M{x - w} {y}H{x + w}M{x - w} {y}L{x} {y - tall * .05}L{x + w} {y}")
        for side in (-1, 1):
            box("#8FA3B8", x + side * w - 2, y, 4, tall * .045)
            arms.append((x + side * w, y + tall * .045))
    return arms


far, near, right = pylon(300, 392, 190, "#33415A"), pylon(150, 470, 400, "#26324A"), pylon(824, 480, 430, "#26324A")
for a, b in zip(near, far):
    line("#4A5A75", 1.6, f"M{a[0]} {a[1]}Q{(a[0] + b[0]) / 2} {max(a[1], b[1]) + 30} {b[0]} {b[1]}")
for a, b in zip(far, right):
    line("#4A5A75", 1.6, f"M{a[0]} {a[1]}Q{(a[0] + b[0]) / 2} {max(a[1], b[1]) + 60} {b[0]} {b[1]}")
for a in near:
    line("#4A5A75", 2, f"M{a[0]} {a[1]}Q{a[0] - 90} {a[1] + 20} -20 {a[1] - 60}")
for a in right:
    line("#4A5A75", 2, f"M{a[0]} {a[1]}Q{a[0] + 70} {a[1] + 20} {WIDTH + 20} {a[1] - 60}")
put("#3A4557", "M0 462C240 446 700 446 966 464V788H0z")         # snow
put("#B98A5A", f"M{X - 230} 470C{X - 100} 448 {X + 100} 448 {X + 230} 470C{X + 110} 500 {X - 110} 500 {X - 230} 470z", 'opacity=".35"')
box("#1A212C", X - 84, Y + 75, 168, 120)                        # the cabinet of the main switch
box("#C08A4A", X - 84, Y + 75, 168, 4)
box("#0E141C", X - 66, Y + 96, 132, 84)
put("#F2B84B", f"M{X} {Y + 104}l24 42h-48z")
put("#0E141C", f"M{X + 4} {Y + 114}l-11 17h7l-4 12 12-17h-7z")
for x in range(-10, WIDTH, 44):                                 # the fence
    if abs(x - X) > 120:
        box("#0C121B", x, 424, 5, 90)
for y in (436, 466, 496):
    line("#0C121B", 2.4, f"M0 {y}H{X - 116}M{X + 116} {y}H{WIDTH}")
save(3300011, defs + lamp())
