"""The café in which somebody waits for the morning: Cafe/room.svg, face.svg, arm.svg, street.svg and inside.svg. Run: python3 content/pictures/make/cafe.py"""
import pathlib
import random
from city import save, snowy

out = pathlib.Path(__file__).parent.parent / "Cafe"
RIM, DARK = "#D99A58", "#0A121C"


def stops(name, kind, *colours, more=""):
    """A gradient; each colour as "place colour opacity"."""
    parts = [c.split() for c in colours]
    return f'<{kind}Gradient id="{name}" {more}>' + "".join(
        f'<stop offset="{at}" stop-color="{colour}"' + (f' stop-opacity="{opacity[0]}"' if opacity else "") + "/>" for at, colour, *opacity in parts) + f"</{kind}Gradient>"


def light(name, x, y, r, strength=1, colour="#FFC46E", flat=1):
    """Lamplight in the air: redder the farther, and no edge anywhere."""
    steps = ((0, colour, .62), (.08, colour, .44), (.2, "#FFA648", .27), (.38, "#F58F35", .14), (.62, "#E87A2A", .05), (1, "#E87A2A", 0))
    return stops(name, "radial", *(f"{at} {tone} {share * strength:.3f}" for at, tone, share in steps),
                 more=f'gradientUnits="userSpaceOnUse" cx="{x}" cy="{y / flat:.0f}" r="{r}" gradientTransform="scale(1 {flat})"')


def flakes(count, left, top, right, bottom, seed, sizes=(3, 4, 5, 7)):
    pick = random.Random(seed)
    dots = {}
    for _ in range(count):
        dots.setdefault((pick.choice(sizes), pick.choice((.35, .55, .8))), []).append(f"M{pick.uniform(left, right):.0f} {pick.uniform(top, bottom):.0f}h.01")
    return "".join(f'<path stroke="#EAF1FB" stroke-width="{size}" stroke-linecap="round" opacity="{share}" d="{"".join(d)}"/>' for (size, share), d in dots.items())


# In the room one sees from standing height: something s pixels to the millimetre has its foot at 274 + 1754 s.
def place(x, s, height=0):
    return f'transform="translate({x:.0f} {274 + (1754 - height) * s:.0f}) scale({s})"'


def chair_up(x, rim):
    """A bentwood chair, seat down on a table, its legs in the air. In millimetres."""
    legs = f"M{x - 150} -30L{x - 205} -440M{x + 150} -30L{x + 205} -440M{x - 80} -40L{x - 110} -400M{x + 80} -40L{x + 110} -400"
    return (f'<path fill="none" stroke="{DARK}" stroke-width="30" stroke-linecap="round" d="{legs}"/><ellipse cx="{x}" cy="-190" rx="150" ry="20" fill="none" stroke="{DARK}" stroke-width="18"/>'
            f'<ellipse cx="{x}" cy="-22" rx="200" ry="30" fill="{DARK}"/>'
            f'<path fill="none" stroke="{RIM}" stroke-width="7" stroke-linecap="round" opacity="{rim}" d="M{x + 163} -40L{x + 217} -436M{x + 92} -50L{x + 121} -396M{x + 40} -50C{x + 120} -48 {x + 180} -40 {x + 198} -26"/>')


def table_shut(x, s, rim=.55):
    """A table for the night."""
    back = "".join(f"M{a - 165} 0C{a - 190} 250 {a - 130} 400 {a} 400S{a + 190} 250 {a + 165} 0M{a - 90} 0C{a - 100} 180 {a - 70} 290 {a} 290S{a + 100} 180 {a + 90} 0" for a in (-190, 200))
    return (f'<g {place(x, s, 750)}><path fill="none" stroke="{DARK}" stroke-width="26" d="{back}"/><path fill="{DARK}" d="M-26 0H26L34 690C120 700 240 730 250 752H-250C-240 730-120 700-34 690z"/>'
            f'<ellipse cy="6" rx="420" ry="46" fill="{DARK}"/><path fill="none" stroke="{RIM}" stroke-width="7" opacity="{rim}" d="M60 -39C260 -34 400 -20 418 4"/>'
            f'{chair_up(-190, rim)}{chair_up(200, rim)}</g>')


def room():
    houses, air = snowy(690, 110, .46)
    boards = "".join(f"M{x} 606V800" for x in range(20, 2560, 60))
    tiles = []
    for row in range(5):
        near, far = (1400 / (4667 - 300 * (row + 1)), 1400 / (4667 - 300 * row))
        for i in range(-17, 18):
            if (i + row) % 2:
                tiles.append("M" + "L".join(f"{1280 + a * 300 * s:.0f} {274 + 1754 * s:.0f}" for a, s in ((i, far), (i + 1, far), (i + 1, near), (i, near))) + "z")
    bottles = "".join(f'<path d="M{x} {y}v-{h}c0-12 {w / 3:.0f}-14 {w / 3:.0f}-26v-{n}h{w / 3:.0f}v{n}c0 12 {w / 3:.0f} 14 {w / 3:.0f} 26v{h}z"/>'
                      for x, y, w, h, n in ((1880, 250, 27, 44, 20), (1916, 250, 24, 56, 16), (1950, 250, 30, 38, 24), (2150, 250, 27, 50, 20), (2186, 250, 24, 40, 26), (2330, 250, 27, 52, 20)))
    cups = "".join(f'<use xlink:href="_parts.svg#cup" transform="translate({x} {y - 62 * s:.0f}) scale({s} -{s})"/>' for x, y, s in
                   ((2010, 250, .62), (2062, 250, .62), (2110, 250, .62), (2240, 250, .62), (2290, 250, .62), (1896, 368, .62), (1948, 368, .62), (2000, 368, .62), (2204, 368, .62), (2256, 368, .62), (2308, 368, .62), (1922, 334, .62), (1974, 334, .62), (2230, 334, .62), (2282, 334, .62)))
    lines = "".join(f"M{a} {y}l{w} {-w * slope:.0f}v9l{-w} {w * slope:.0f}z" for a, w, slope in ((34, 104, .055), (156, 104, .055), (312, 104, -.055), (436, 104, -.055)) for y in range(-104, 150, 26) if not (a == 156 and y < 22))
    save(out / "room.svg", [
        '<path fill="url(#wall)" d="M0 0h2560v800H0z"/><path fill="#0E1825" d="M0 600h2560v200H0z"/>'
        f'<path stroke="#070D15" stroke-width="3" d="{boards}"/><path fill="#1D2C3E" d="M0 590h2560v10H0z"/><path fill="#05090F" opacity=".6" d="M0 600h2560v8H0z"/>',
        f'<path fill="#121C29" d="M0 800h2560v280H0z"/><path fill="#1D2B3D" d="{"".join(tiles)}"/><path fill="url(#glow)" d="M0 800h2560v280H0z"/><path fill="url(#far)" d="M0 800h2560v120H0z"/>',
        # the street, where it snows
        '<path fill="#060B12" d="M244 116H1136V584H244z"/><g clip-path="url(#panes)"><path fill="url(#night)" d="M260 132H1120V568H260z"/>', *houses, flakes(90, 264, 136, 1116, 540, 4),
        '<path fill="url(#frost)" d="M260 430H1120V568H260z"/><path fill="#C3D2E8" d="M260 548C420 532 560 546 700 540S980 532 1120 546V568H260z"/></g>',
        '<path fill="#060B12" d="M536 132h14V568h-14zM830 132h14V568h-14zM260 226H1120v12H260z"/><path fill="#33506E" d="M536 132h3V568h-3zM830 132h3V568h-3zM260 226H1120v2H260zM257 132h3V568h-3z"/>'
        '<path fill="url(#sill)" d="M220 580H1160v22H220z"/><path fill="#05090F" opacity=".5" d="M236 602H1144v10H236z"/>',
        '<path fill="#9CB8DE" opacity=".05" d="M300 812L560 806 470 1080H80zM590 806L850 804 860 1080H540z"/>',
        # the counter: the waiter is asleep in the kitchen
        '<path fill="#070D15" d="M2430 300h130v500h-130z"/><path fill="#131F2D" d="M2440 310h120v490h-120z"/><circle cx="2520" cy="430" r="34" fill="#070D15"/><circle cx="2520" cy="430" r="27" fill="#2A3E55"/>',
        f'<g fill="#1E2E42">{bottles}</g><g fill="#2B3E55" color="#22344A">{cups}</g><path fill="#1A2838" d="M1850 250h540v9h-540zM1850 368h540v9h-540z"/><path fill="#3A5470" opacity=".7" d="M1850 250h540v2h-540zM1850 368h540v2h-540z"/>',
        '<path fill="#15202E" d="M1770 500h790v366h-790z"/><path fill="#0C141F" d="M1800 536h170v290h-170zM1990 536h170v290h-170zM2180 536h170v290h-170zM2370 536h170v290h-170z"/>'
        '<path fill="#1B2939" d="M1806 542h158v278h-158zM1996 542h158v278h-158zM2186 542h158v278h-158zM2376 542h158v278h-158z"/><path fill="url(#top)" d="M1746 484h814v22h-814z"/><path fill="#E0A25E" opacity=".75" d="M1746 484h420v3h-420z"/><path fill="#D99A58" opacity=".45" d="M1770 506h4v360h-4z"/>',
        # its machine
        '<g transform="translate(2160 484)"><path fill="url(#steel)" d="M-118 0V-16H118V0zM-108-16V-64H108V-16zM-122-66C-122-150-96-158 0-158S122-150 122-66z"/><path fill="#0A121C" d="M-92-62H92V-18H-92z"/><path fill="#5A7391" d="M-62-62h26v14h-26zM36-62h26v14H36z"/>'
        '<path stroke="#5A7391" stroke-width="7" stroke-linecap="round" d="M-49-46l-26 10M49-46l26 10"/><path fill="#2C4058" d="M-104-172H104v14H-104z"/><circle cy="-110" r="20" fill="#0D1724"/><circle cy="-110" r="15" fill="#8FA7C2"/><path stroke="#0D1724" stroke-width="3" d="M0-110l8-9"/>'
        '<path fill="none" stroke="#E9B678" stroke-width="5" stroke-linecap="round" opacity=".8" d="M-118-76C-116-130-104-150-60-152"/></g>',
        table_shut(500, .4, .5), table_shut(900, .34, .8),
        # a guest, and a chair for whoever comes
        '<path fill="none" stroke="#070C13" stroke-width="24" d="M1204 1100V620C1204 520 1476 520 1476 620V1100"/><path fill="url(#under)" d="M800 800h1080v280H800z"/><path fill="#0B121D" d="M1246 850H1316L1310 1100H1252zM1364 850H1434L1428 1100H1370z"/><path fill="none" stroke="#D99A58" stroke-width="4" opacity=".35" d="M1250 880L1256 1100M1430 880L1424 1100"/><path fill="none" stroke="#8A5A38" stroke-width="5" opacity=".8" d="M1216 620C1216 540 1464 540 1464 620"/>',
        '<g clip-path="url(#above)"><use xlink:href="figure:118" face="front" hat="-" hair="-" beard="-" clothes="coat navy" accent="brick" build="1" skin="grey" light="0 -1" rim="10" glow="#FFE0A0" near="204 -1100 sheet -6" far="-204 -1100 sheet 186" transform="translate(1340 1330) scale(.54)">'
        f'<g in="far"><path fill="url(#paper)" d="M-6-140L282-158 570-140 562 172 282 156 2 172z"/><path fill="#8C7A5C" opacity=".35" d="M282-158L570-140 562 172 282 156z"/><path fill="#2E2C30" d="M30-122l232-14v22l-232 14zM306-136l232 14v22l-232-14z"/><path fill="#9A8A70" d="{lines}"/><path fill="#5A5348" d="M156-94l104-6V4l-104 6z"/></g></use></g>',
        '<path fill="url(#wood)" d="M1010 816A330 46 0 0 0 1670 816V838A330 46 0 0 1 1010 838z"/><path fill="#0A0F16" d="M1322 882h36v200h-36z"/><ellipse cx="1340" cy="816" rx="330" ry="46" fill="url(#board)"/><path fill="none" stroke="#FFE2AE" stroke-width="3" opacity=".8" d="M1010 816A330 46 0 0 0 1670 816"/>',
        '<ellipse cx="1606" cy="824" rx="52" ry="9" fill="#2A140A" opacity=".5"/><g fill="#F2E6CC" color="#D8C7A2"><use xlink:href="_parts.svg#cup" transform="translate(1588 822)"/></g>',
        '<path fill="none" stroke="#05090F" stroke-width="24" d="M868 1090C850 900 850 750 930 742S1022 860 1030 1090"/><path fill="none" stroke="#05090F" stroke-width="15" d="M906 1090C896 930 896 820 938 816S990 900 994 1090"/>'
        '<path fill="none" stroke="#F0B46A" stroke-width="5" stroke-linecap="round" opacity=".85" d="M938 732C1010 734 1030 830 1041 1000M944 810C982 818 994 880 1000 1000"/>',
        # the lamp over it
        '<path stroke="#05090F" stroke-width="6" d="M1340 0V110"/><path fill="#0E1622" d="M1322 104h36l6 16h-48z"/><path fill="url(#shade)" d="M1246 186C1250 138 1290 118 1340 118S1430 138 1434 186z"/><path fill="none" stroke="#4C6A88" stroke-width="3" opacity=".7" d="M1250 176C1260 138 1296 122 1340 122"/>'
        '<ellipse cx="1340" cy="186" rx="94" ry="12" fill="#FFF3D0"/><ellipse cx="1340" cy="190" rx="34" ry="18" fill="#FFFDF2"/>',
        '<path fill="url(#cone)" d="M0 0h2560v1080H0z"/><path fill="url(#bulb)" d="M0 0h2560v1080H0z"/><path fill="url(#edge)" d="M0 0h2560v1080H0z"/>',
        '<circle cx="1340" cy="452" r="180" fill="url(#halo)"/><circle cx="1340" cy="452" r="92" fill="#14303C"/><circle cx="1340" cy="452" r="76" fill="#1C4452"/><circle cx="1340" cy="452" r="76" fill="none" stroke="#3F8EA0" stroke-width="17"/><circle cx="1340" cy="452" r="76" fill="none" stroke="#D8F8FF" stroke-width="9"/>',
    ], air + '<clipPath id="panes"><path d="M260 132H1120V568H260z"/></clipPath><clipPath id="above"><path d="M900 300H1800V830H900z"/></clipPath>'
        + stops("wall", "linear", "0 #0B1320", ".5 #1A283A", "1 #0A111B") + stops("far", "linear", "0 #05090F .7", "1 #05090F 0", more='x2="0" y2="1"')
        + stops("night", "linear", "0 #0A1328", "1 #5B7298", more='x2="0" y2="1"') + stops("frost", "linear", "0 #B9CCE8 0", "1 #B9CCE8 .34", more='x2="0" y2="1"')
        + stops("sill", "linear", "0 #3A536E", ".3 #1B2A3A", "1 #0E1722", more='x2="0" y2="1"') + stops("top", "linear", "0 #C48A52", ".35 #5B4438", "1 #1A2636")
        + stops("steel", "linear", "0 #6F7C88", ".25 #33465C", "1 #1A2738") + stops("paper", "linear", "0 #FFF6DE", "1 #D9C59C", more='x2="0" y2="1"')
        + stops("wood", "linear", "0 #3A2114", ".5 #8A5632", "1 #3A2114") + stops("board", "radial", "0 #EDB878", ".5 #C08450", "1 #7A4A2C") + stops("shade", "linear", "0 #45657C", ".5 #274054", "1 #152434", more='x2="0" y2="1"')
        + light("cone", 1340, 460, 760, .62, flat=1.15) + light("bulb", 1340, 190, 300, 1.1) + light("glow", 1340, 1010, 1100, 1.3, "#FFA850", flat=.42)
        + stops("edge", "radial", "0 #04070C 0", ".55 #04070C 0", "1 #04070C .75", more='gradientUnits="userSpaceOnUse" cx="1320" cy="900" r="1500" gradientTransform="scale(1 .6)"')
        + stops("under", "radial", "0 #04070C .8", ".5 #04070C .6", "1 #04070C 0", more='gradientUnits="userSpaceOnUse" cx="1340" cy="1120" r="420" gradientTransform="translate(0 140) scale(1 .87)"')
        + stops("halo", "radial", "0 #8FE4F2 .5", "1 #8FE4F2 0"), "Three days later, past three. The café never closes; the waiter is asleep in the kitchen. Its eyes are a picture of their own.")



LANTERN = 1910, 934


def lantern(lit):
    """Brass, and older than the café. Its glass alone is what lamp.svg lays over it."""
    glass = "M-60-212H60L68-36H-68z"
    posts = '<path fill="url(#brass)" d="M-64-214h10l-8 180h-12zM54-214h10l10 180H62zM-5-214H5V-36H-5z"/>'
    if lit:
        return (f'<g transform="translate({LANTERN[0]} {LANTERN[1]})"><path fill="url(#lit)" d="{glass}"/>{posts}<path fill="#FFF6DC" d="M-15-36V-92H15V-36z"/>'
                f'<path fill="#FFB648" d="M0-96C-34-116-26-150 0-196 28-150 34-116 0-96z"/><path fill="#FFFBE8" d="M0-98C-18-112-14-134 0-162 16-134 18-112 0-98z"/>'
                '<path fill="none" stroke="#FFE6B0" stroke-width="3" d="M-64-216H64M-76-34H76"/></g>')
    return (f'<g transform="translate({LANTERN[0]} {LANTERN[1]})"><ellipse cx="6" cy="2" rx="118" ry="13" fill="#04070C" opacity=".6"/>'
            '<path fill="none" stroke="#7A5C38" stroke-width="7" d="M-58-226C-92-340 92-340 58-226"/><path fill="url(#brass)" d="M-20-282H20L26-262H-26z"/><path fill="url(#brass)" d="M-26-262H26C34-240 54-228 74-212H-74C-54-228-34-240-26-262z"/>'
            f'<path fill="#1C2B3A" d="{glass}"/>{posts}<path fill="#8FA7C2" opacity=".16" d="M-52-206H-20L-34-42H-60z"/><path fill="#A99E86" d="M-15-36V-92H15V-36z"/><path fill="#7F7662" d="M4-36V-92H15V-36z"/><path stroke="#0A0F16" stroke-width="4" d="M0-90V-104"/>'
            '<path fill="url(#brass)" d="M-78-36H78L90-8Q90 0 82 0H-82Q-90 0-90-8z"/><path fill="#04070C" opacity=".35" d="M-86-14H86L90-8Q90 0 82 0H-82Q-90 0-90-8z"/><path fill="none" stroke="#9FD9E6" stroke-width="3" opacity=".5" d="M-72-212C-54-228-36-240-28-260M-78-36L-88-10"/></g>')


def face():
    houses, air = snowy(330, -40, .86, .09)
    boards = "".join(f"M{x} 660V880" for x in range(24, 2560, 104))
    save(out / "face.svg", [
        '<path fill="url(#wall)" d="M0 0h2560v1080H0z"/><path fill="#0E1825" d="M0 650h2560v240H0z"/>'
        f'<path stroke="#070D15" stroke-width="5" d="{boards}"/><path fill="#22344A" d="M0 634h2560v16H0z"/><path fill="#05090F" opacity=".6" d="M0 650h2560v13H0z"/>',
        '<path fill="#060B12" d="M0 0H830V604H0z"/><g clip-path="url(#panes)"><path fill="url(#night)" d="M0 0H804V578H0z"/><g filter="url(#far)">', *houses, "</g>", flakes(46, 0, 60, 800, 540, 8, (8, 11, 15)),
        '<path fill="url(#frost)" d="M0 360H804V578H0z"/><path fill="#B4C5DE" d="M0 556C260 534 560 552 804 540V578H0z"/></g><path fill="#060B12" d="M330 0h24V578h-24z"/><path fill="#33506E" d="M330 0h5V578h-5z"/>'
        '<path fill="url(#sill)" d="M0 600H868V636H0z"/>',
        # its chair
        '<path fill="none" stroke="#05090F" stroke-width="42" d="M1042 900V600C1042 420 1518 420 1518 600V900"/><path fill="none" stroke="#6FB6C6" stroke-width="4" opacity=".5" d="M1064 590C1070 460 1490 460 1496 590"/>',
        '<use xlink:href="figure:118" face="front" hat="-" hair="-" beard="-" clothes="coat navy" accent="brick" build="1" skin="grey" light="0 -1" rim="8" glow="#8FE4F2" near="" far="-120 -830 pocket" transform="translate(1280 1830) scale(.94)"/>',
        '<path fill="url(#wood)" d="M0 880h2560v200H0z"/><path fill="#5F7F95" opacity=".8" d="M0 878h2560v4H0z"/><path fill="url(#shine)" d="M0 880h2560v200H0z"/>'
        '<path fill="none" stroke="#0C0F14" stroke-width="4" opacity=".35" d="M0 908C700 900 1800 914 2560 906M0 946C900 954 1700 938 2560 948"/>',
        '<ellipse cx="716" cy="942" rx="92" ry="12" fill="#04070C" opacity=".5"/><g fill="#B9BFC2" color="#8C979E"><use xlink:href="_parts.svg#cup" transform="translate(700 942) scale(1.79)"/></g>',
        lantern(False),
        '<path fill="url(#edge)" d="M0 0h2560v1080H0z"/>',
    ], air + '<clipPath id="panes"><path d="M0 0H804V578H0z"/></clipPath><filter id="far"><feGaussianBlur stdDeviation="5"/></filter>'
        + stops("wall", "linear", "0 #0B1320", ".5 #1B2A3D", "1 #0C141F") + stops("night", "linear", "0 #0A1328", "1 #5B7298", more='x2="0" y2="1"') + stops("frost", "linear", "0 #B9CCE8 0", "1 #B9CCE8 .34", more='x2="0" y2="1"')
        + stops("sill", "linear", "0 #3A536E", ".3 #1B2A3A", "1 #0E1722", more='x2="0" y2="1"') + stops("wood", "linear", "0 #3B3A42", ".5 #22232C", "1 #0D1017", more='x2="0" y2="1"')
        + stops("shine", "radial", "0 #8FE4F2 .34", "1 #8FE4F2 0", more='gradientUnits="userSpaceOnUse" cx="1280" cy="7600" r="620" gradientTransform="scale(1 .12)"')
        + stops("edge", "radial", "0 #04070C 0", ".5 #04070C 0", "1 #04070C .8", more='gradientUnits="userSpaceOnUse" cx="1280" cy="900" r="1560" gradientTransform="scale(1 .6)"')
        + stops("brass", "linear", "0 #B48A52", ".35 #6E5231", "1 #2E2318"), "Near enough to see that it is in no hurry. On the table stands an old lantern, not lit.")
    x, y = LANTERN
    save(out / "lamp.svg", ['<path fill="url(#wide)" d="M0 0h2560v1080H0z"/><path fill="url(#top)" d="M0 880h2560v200H0z"/>', lantern(True), '<path fill="url(#core)" d="M0 0h2560v1080H0z"/>'],
         stops("brass", "linear", "0 #FFD88E", ".35 #C78A42", "1 #7A4C22") + stops("lit", "linear", "0 #F2A544", ".55 #FFE7A8", "1 #FFC45A", more='x2="0" y2="1"')
         + light("wide", x, y - 130, 1500, 1.35) + light("top", x, y, 900, 1.2, "#FFB45A", flat=.16) + light("core", x, y - 130, 260, 1.2, "#FFF0C0"),
         "The lantern of face.svg is lit, and the room with it.")


def arm():
    """Its other arm comes up from behind the table, with a lighter, as far as the lantern."""
    steps = 12
    reach = [(step, (step / (steps - 1)) ** 2 * (3 - 2 * step / (steps - 1))) for step in range(steps)]
    save(out / "arm.svg", [
        f'<use for="s{step}" xlink:href="figure:118" only="near" face="front" clothes="coat navy" skin="grey" build="1" light="0 -1" rim="8" glow="#8FE4F2" near="{170 + 335 * way:.0f} {-800 - 285 * way:.0f} grip {95 - 83 * way:.0f}" transform="translate(1280 1830) scale(.94)">'
        '<g in="near"><path fill="url(#brass)" d="M-30-60h60v120h-60z"/><path fill="#B0B8BA" d="M-24-86h48v28h-48z"/></g></use>' for step, way in reach
    ], stops("brass", "linear", "0 #F0CC80", "1 #8A5E28"), "Its other arm in face.svg: it comes up from behind the table, with a lighter, as far as the lantern.",
        pixels=False, view="1340 440 680 440", more=f' variants="{" ".join(f"{step + 1}:s{step}" for step in range(steps))}"')




def street():
    """The house is that of the title, from below."""
    houses, air = snowy(150, 250, .5, .04, 9)
    windows = "".join(f'<use xlink:href="#window" transform="translate({x} {y}) scale({s})"/>' for y, s in ((366, .86), (30, .86)) for x in (700, 990, 1280, 1570, 1860, 2210, 2500))
    steps = "".join(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{7 + (y - 850) / 14:.0f}" ry="{3 + (y - 850) / 36:.0f}" transform="rotate({turn} {x:.0f} {y:.0f})"/>'
                    for i in range(11) for x, y, turn in [(1790 - i * 17 - i * i * 3.4 + (9 if i % 2 else -9) * (1 + i / 8), 866 + i * 4 + i * i * 1.35, 70 if i < 3 else 58)])
    save(out / "street.svg", [
        '<path fill="url(#sky)" d="M0 0h2560v900H0z"/>', flakes(60, 0, 0, 560, 300, 6, (2, 2, 3)), *houses, '<path fill="url(#mist)" d="M0 400H560V900H0z"/>',
        # the house
        '<path fill="url(#side)" d="M470 0h76v900h-76z"/><path fill="#0A1320" opacity=".7" d="M488 70l38-10v230l-38 6zM488 410l38-6v220l-38 2z"/><path fill="url(#wall)" d="M546 0H2560V900H546z"/><path fill="url(#brick)" d="M546 0H2560V900H546z"/><path fill="#3D5A78" d="M546 0h4v900h-4z"/>',
        windows, '<path fill="url(#ledge)" d="M530 410H2560V432H530z"/><path fill="#D5E0F0" d="M528 412C524 398 600 402 700 400S900 392 1060 398 1300 404 1440 396 1720 392 1880 400 2200 394 2560 398V411C2300 414 2200 420 2100 412 1900 410 1700 420 1600 413 1400 410 1200 419 1100 412 900 410 700 418 640 412z"/><path fill="#04080E" opacity=".5" d="M546 432H2560V442H546z"/>',
        # the front of the café; what is behind its panes is inside.svg
        '<path fill="url(#front)" d="M820 452H1930V880H820z"/><path fill="#2A4056" d="M820 452h4v428h-4zM820 452H1930v3H820z"/><path fill="#0A121C" d="M856 462H1894V514H856z"/><path fill="url(#gold)" d="M856 462H1894V465H856zM856 511H1894V514H856z"/>'
        '<text x="1375" y="505" font-family="serif" font-weight="bold" font-size="38" letter-spacing="28" text-anchor="middle" fill="#E9C483">CAFÉ</text>',
        '<path fill="#060B12" d="M868 532H1692V824H868zM1722 532H1888V880H1722z"/><path fill="url(#door)" d="M1732 542H1878V880H1732z"/><path fill="#060B12" d="M1752 562H1858V760H1752z"/><path fill="url(#pane)" d="M1758 568H1852V754H1758z"/><path fill="#7A4422" opacity=".6" d="M1758 690H1852V754H1758z"/><path fill="#060B12" d="M1802 568h6v186h-6z"/>'
        '<circle cx="1746" cy="790" r="7" fill="#F2C27A"/><path fill="url(#ledge)" d="M852 824H1708V850H852z"/><path fill="#F6E2BC" d="M850 818C1100 808 1460 812 1710 816V828H850z"/><path fill="#0E1826" d="M868 850H1692V880H868z"/>',
        # snow, the light on it, and somebody who went in
        '<path fill="url(#snow)" d="M0 880C500 868 1900 872 2560 878V1080H0z"/><path fill="#E6EEF9" opacity=".7" d="M0 880C500 868 1900 872 2560 878V883C1900 877 500 873 0 885z"/>'
        '<path fill="url(#spill)" filter="url(#soft)" d="M880 884H1690L1990 1080H560z"/>'
        f'<g fill="#3A3F58" opacity=".55">{steps}</g>',
        '<path fill="url(#air2)" d="M0 0h2560v1080H0z"/><path fill="url(#edge)" d="M0 0h2560v1080H0z"/>',
    ], air + '''
<g id="window"><path fill="#111C2A" d="M-117-302h234V0h-234z"/><path fill="#22354A" d="M-117-302h7V0h-7z"/><path fill="#04080E" d="M-99-284H99V0H-99z"/><path fill="url(#glass)" d="M-91-276H91V-4H-91z"/><path fill="#5D7F9D" opacity=".1" d="M-91-120V-276H40zM55-276H80L-60-4H-91V-40z"/>
<path fill="#0D1622" d="M-4-276H4V-4H-4zM-91-186H91v8H-91z"/><path fill="#1F3145" d="M-4-276h2V-4h-2zM-91-186H91v2H-91z"/><path fill="url(#ledge)" d="M-132 0h264v20h-264zM-126-322h252l6 12v8h-264v-8z"/><path fill="#D5E0F0" d="M-134 2C-120-10-60-12 0-10S120-12 134 2V6H-134zM-128-320C-60-330 60-330 128-320V-316H-128z"/><path fill="#04080E" opacity=".6" d="M-120 20h240v7h-240z"/></g>
<pattern id="brick" width="48" height="24" patternUnits="userSpaceOnUse"><path fill="none" stroke="#22354A" stroke-width="1.2" opacity=".55" d="M0 .6H48M0 12.6H48M12 0V12M36 12V24"/></pattern><filter id="soft"><feGaussianBlur stdDeviation="14 5"/></filter>'''
        + stops("sky", "linear", "0 #060B18", ".6 #3A5176", "1 #4C6388", more='x2="0" y2="1"') + stops("mist", "linear", "0 #4C6388 0", "1 #1A2A42 .9", more='x2="0" y2="1"')
        + stops("side", "linear", "0 #31496A", "1 #16243A", more='x2="0" y2="1"') + stops("wall", "linear", "0 #0B1422", "1 #111D2E", more='x2="0" y2="1"')
        + stops("glass", "linear", "0 #2A4158", ".5 #14222F", "1 #0A121D", more='x2=".25" y2="1"') + stops("ledge", "linear", "0 #2C4359", ".35 #162433", "1 #0B131E", more='x2="0" y2="1"')
        + stops("front", "linear", "0 #1B3040", "1 #0E1B27", more='x2="0" y2="1"') + stops("gold", "linear", "0 #7E6038", ".45 #F0CB86", "1 #7E6038") + stops("door", "linear", "0 #5E3220", "1 #3A1E14")
        + stops("pane", "linear", "0 #C87A34", "1 #FFD58A", more='x2="0" y2="1"') + stops("snow", "linear", "0 #A9BBD8", ".3 #6C82A8", "1 #2C3C5C", more='x2="0" y2="1"')
        + stops("spill", "linear", "0 #FFD89A .95", ".5 #FFC26E .6", "1 #F5A04A .1", more='x2="0" y2="1"') + light("air2", 1280, 680, 1150, .42, "#FFA850")
        + stops("edge", "radial", "0 #04070C 0", ".55 #04070C 0", "1 #04070C .75", more='gradientUnits="userSpaceOnUse" cx="1280" cy="1060" r="1500" gradientTransform="scale(1 .62)"'),
        "The same café from the street. Somebody has left a light on.")


def inside():
    """Behind the panes, 800 x 270: the camera goes so near that there is nothing else."""
    def shut(x, s):
        legs = "".join(f"M{a - 15} -4L{a - 21} -46M{a + 15} -4L{a + 21} -46M{a - 8} -5L{a - 11} -42M{a + 8} -5L{a + 11} -42" for a in (-20, 20))
        return (f'<g transform="translate({x} 800) scale({s})"><path fill="none" stroke="#5A2C14" stroke-width="3.4" stroke-linecap="round" d="{legs}"/><path fill="#5A2C14" d="M-44-4H44V2H-44zM-3 0H3V60H-3z"/></g>')
    bottles = "".join(f'<path d="M{x} 634v-{h}c0-5 3-6 3-11v-9h5v9c0 5 3 6 3 11v{h}z"/>' for x, h in ((1502, 20), (1517, 26), (1532, 18), (1580, 24), (1595, 19), (1640, 24)))
    cups = "".join(f"M{x} 664h14c0 7-1 12-5 12h-4c-4 0-5-5-5-12zM{x + 14} 666c6-1 6 6-1 6v-2c3 0 3-3 1-2z" for x in (1502, 1526, 1550, 1598, 1622))
    ring = '<circle cx="1280" cy="648" r="62" fill="url(#halo)"/><circle cx="1280" cy="648" r="35" fill="#14303C"/><circle cx="1280" cy="648" r="29" fill="#1C4452" stroke="#3F8EA0" stroke-width="7"/><circle cx="1280" cy="648" r="29" fill="none" stroke="#D8F8FF" stroke-width="3.800"/><path stroke="#D8F8FF" stroke-width="3.600" stroke-linecap="round" d="M1272 643v10M1288 643v10"/>'
    save(out / "inside.svg", [
        '<g clip-path="url(#panes)"><path fill="url(#room)" d="M876 540H1684V816H876z"/><path fill="#7A3E1C" opacity=".5" d="M876 706H1684V816H876z"/><path fill="#5E2E16" opacity=".45" d="M876 702H1684v5H876z"/>',
        f'<g fill="#8A4A20" opacity=".7">{bottles}<path d="M1490 634h176v4h-176zM1490 676h176v4h-176z"/><path d="{cups}"/><path d="M980 574h96v66h-96z"/></g><path fill="#F2B45C" opacity=".7" d="M987 581h82v52h-82z"/><path fill="#B4682E" opacity=".7" d="M987 633l26-30 20 18 14-12 22 24z"/>',
        '<path fill="#6A3418" d="M1470 738H1684V816H1470z"/><path fill="#FFC878" opacity=".8" d="M1462 734H1684v4H1462z"/>', shut(950, 1.15), shut(1110, .95),
        # its chair, itself, and the lantern on its table
        '<path fill="none" stroke="#3A1C10" stroke-width="6" d="M1238 800V728C1238 692 1322 692 1322 728V800"/>',
        '<use xlink:href="figure:118" face="front" hat="-" hair="-" beard="-" clothes="coat navy" skin="grey" air="#5A2E18 .35" light="1 .1" rim="16" glow="#FFE2A4" near="64 -982 flat 176" far="-350 -992 grip 174" transform="translate(1280 952) scale(.187)"><g in="far" fill="#C9A078" color="#8A6240"><use xlink:href="_parts.svg#cup" transform="translate(-34 46) scale(1.9)"/></g></use>',
        '<path fill="#5E3018" d="M1192 784H1428L1434 824H1186z"/><path fill="#3E1E0E" opacity=".5" d="M1230 784L1224 824H1236zM1300 784L1298 824H1310zM1376 784L1380 824H1390z"/><path fill="#4A2412" d="M1180 776H1440L1446 784H1174z"/><path fill="#FFD88E" d="M1180 775H1440v2.500H1180z"/>',
        '<g transform="translate(1378 776)"><path fill="none" stroke="#5A3A1C" stroke-width="2.400" d="M-12-45C-18-68 18-68 12-45"/><path fill="#6E4820" d="M-5-56H5L15-43H-15zM-16-7H16L18 0H-18z"/><path fill="url(#flame)" d="M-12-43H12L14-7H-14z"/><path fill="#FFFDF0" d="M0-14C-6-18-5-26 0-34 5-26 6-18 0-14z"/><path fill="#6E4820" d="M-13-43h2L-12-7h-3zM11-43h2L15-7h-3z"/></g>',
        '<path fill="url(#glow)" d="M876 540H1684V816H876z"/>', ring, "</g>",
        '<path fill="#060B12" d="M1076 532h9V824h-9zM1475 532h9V824h-9z"/><path fill="#E79A4A" opacity=".8" d="M1084 540h2V816h-2zM1474 540h2V816h-2z"/><path fill="#fff" opacity=".06" d="M876 816L1010 540H1060L926 816zM1500 816L1634 540H1660L1526 816z"/>',
    ], '<clipPath id="panes"><path d="M876 540H1684V816H876z"/></clipPath>' + stops("room", "radial", "0 #FFDC90", ".25 #F5B55C", ".6 #C9782F", "1 #6E371A", more='gradientUnits="userSpaceOnUse" cx="1378" cy="740" r="520"')
        + stops("flame", "linear", "0 #FFC25A", "1 #FFF3C8", more='x2="0" y2="1"') + light("glow", 1378, 752, 300, 1.1, "#FFE6A8") + stops("halo", "radial", "0 #8FE4F2 .6", "1 #8FE4F2 0"),
        "What can be seen of the café from the street.", pixels=False, view="868 532 824 292")


room()
face()
arm()
street()
inside()
