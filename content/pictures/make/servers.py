"""Where the machines stand that one breaks into: Tools/vault.svg, Mason's cellar, and Tools/reception.svg, the Hotel Halcourt's house control. Run: python3 content/pictures/make/servers.py"""
import pathlib
import random

WIDTH, HEIGHT = 1232, 816
pick = random.Random(5)
out = []


def put(colour, path, more=""):
    out.append(f'<path fill="{colour}" d="{path}"{" " + more if more else ""}/>')


def save(name, defs):
    with open(pathlib.Path(__file__).parent.parent / f"Tools/{name}.svg", "w") as file:
        file.write(f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">\n<!-- make/servers.py -->\n<defs>{defs}</defs>\n' + "\n".join(out) + "\n</svg>\n")
    out.clear()


# --- Mason's cellar, where the evenings of others stand on shelves ------------------------------------------------------

put("url(#wall)", f"M0 0h{WIDTH}v{HEIGHT}H0z")
for y in range(0, 610, 26):                                     # bricks, some of them lighter
    for x in range(-40 + (y // 26 % 2) * 34, WIDTH, 68):
        if pick.random() < .3:
            put(pick.choice(("#2A3C42", "#22343A", "#1A292E")), f"M{x} {y}h65v23h-65z", 'opacity=".55"')
put("#0A1013", f"M0 0h{WIDTH}v30H0zM0 30C300 60 900 60 {WIDTH} 30V44C900 78 300 78 0 44z")          # the vault's edge
put("url(#floor)", f"M0 612h{WIDTH}v204H0z")

# The stairs, and the crack of light under the kitchen door.
put("url(#beam)", "M1060 200L800 640h420L1172 200z")
for i in range(9):
    x, y = 1150 - i * 34, 214 + i * 50
    put("#5A4A38", f"M{x - 60} {y}h{1232 - x + 60}v12H{x - 60}z")
    put("#1C1A18", f"M{x - 60} {y + 12}h{1232 - x + 60}v38H{x - 60}z")
put("#120E0B", "M1040 60h150v154h-150z")
put("#3A2A1E", "M1052 70h126v138h-126z")
put("#FFC873", "M1052 204h126v8h-126zM1176 70h6v142h-6z")
out.append('<circle cx="1112" cy="208" r="170" fill="url(#warm)"/>')

# Two shelves full of tapes.
for left, wide in ((30, 410), (470, 250)):
    put("#0B1114", f"M{left} 110h{wide}v520h-{wide}z", 'opacity=".72"')
    for board in range(5):
        y = 204 + board * 104
        x = left + 14
        while x < left + wide - 22:
            if pick.random() < .07:
                x += pick.choice((18, 30))
                continue
            tall = pick.choice((66, 66, 66, 70))
            colour = pick.choice(("#33454B", "#3D4B4C", "#2A3A42", "#4B4438", "#43373A", "#2F4A4A"))
            put(colour, f"M{x} {y - tall}h13v{tall}h-13z")
            put("#C9BFA4", f"M{x + 2} {y - tall + 8}h9v{pick.choice((26, 30, 34))}h-9z", 'opacity=".62"')
            x += 15
        put("#5E6C6C", f"M{left - 6} {y}h{wide + 12}v5H{left - 6}z")
        put("#1B2528", f"M{left - 6} {y + 5}h{wide + 12}v8H{left - 6}z")
    put("#3A484A", f"M{left - 8} 104h8v530h-8zM{left + wide} 104h8v530h-8z")

# Odd socks on a line: one of each pair.
out.append('<path fill="none" stroke="#8A9690" stroke-width="2" d="M0 106C380 146 760 146 1044 92"/>')
for i, colour in enumerate(("#B8553E", "#5B7F86", "#C9A45C", "#7C6A8E", "#8FA08E", "#A8716A")):
    x = 96 + i * 118
    y = 106 + 30 * (1 - ((x - 520) / 520) ** 2)
    put(colour, f"M{x} {y:.0f}h24v44c0 8 18 10 20 20 0 10-12 12-24 10-14-2-20-10-20-22z", 'opacity=".8"')
    put("#E9DFCB", f"M{x} {y:.0f}h24v7h-24z", 'opacity=".7"')
    put("#D8B27A", f"M{x + 9} {y - 7:.0f}h6v14h-6z")

# The table with the machine that answers the telephone line, and his tea.
put("#05090B", "M420 700h420v14H420z", 'opacity=".6"')
put("#4A3828", "M440 606h380v16H440z")
put("#2A2018", "M456 622h16v90h-16zM788 622h16v90h-16z")
put("url(#steel)", "M520 506h210v100H520z")
put("#0D1417", "M530 516h190v56H530z")
for x in (578, 672):
    out.append(f'<g transform="translate({x} 544) scale(.42)"><circle r="58" fill="#14121C"/><circle r="44" fill="#C9CFC8"/><path fill="#14121C" d="M-6-38h12v17h-12zM-6 21h12v17h-12zM-38-6h17v12h-17zM21-6h17v12h-17z"/><circle r="13" fill="#14121C"/></g>')
put("#6FF2B8", "M540 582h8v8h-8zM554 582h8v8h-8z")
put("#E5484D", "M704 582h8v8h-8z")
out.append('<circle cx="552" cy="586" r="60" fill="url(#green)"/>')
out.append('<g fill="#B8553E" color="#8E3F2E" transform="translate(776 606) scale(.62)"><use xlink:href="_parts.svg#cup"/></g>')

save("vault", """<linearGradient id="wall" x2="1"><stop offset="0" stop-color="#14212A"/><stop offset=".7" stop-color="#1E2E33"/><stop offset="1" stop-color="#33302A"/></linearGradient>
<linearGradient id="floor" x2="0" y2="1"><stop offset="0" stop-color="#1B2427"/><stop offset="1" stop-color="#070B0D"/></linearGradient>
<linearGradient id="steel" x2="0" y2="1"><stop offset="0" stop-color="#6E7F80"/><stop offset="1" stop-color="#38484B"/></linearGradient>
<linearGradient id="beam" x2="0" y2="1"><stop offset="0" stop-color="#FFC873" stop-opacity=".17"/><stop offset="1" stop-color="#FFC873" stop-opacity="0"/></linearGradient>
<radialGradient id="warm"><stop offset="0" stop-color="#FFC873" stop-opacity=".55"/><stop offset="1" stop-color="#FFB454" stop-opacity="0"/></radialGradient>
<radialGradient id="green"><stop offset="0" stop-color="#6FF2B8" stop-opacity=".3"/><stop offset="1" stop-color="#6FF2B8" stop-opacity="0"/></radialGradient>""")

# --- Behind the reception: keys, and a lamp for every room; one has burnt out -----------------------------------------

put("url(#wall)", f"M0 0h{WIDTH}v{HEIGHT}H0z")
for x in range(0, WIDTH, 88):
    put("#0A1614", f"M{x} 0h3v620h-3z", 'opacity=".5"')
put("#8A6A3E", f"M0 150h{WIDTH}v5H0z", 'opacity=".5"')

# The key board: what hangs there is not slept in.
put("#0B1211", "M46 116h440v470H46z", 'opacity=".5"')
put("#5A3E28", "M36 104h440v470H36z")
put("#3A2718", "M50 118h412v442H50z")
for floor in range(5):
    for room in range(8):
        x, y = 82 + room * 50, 152 + floor * 84
        put("#C9A45C", f"M{x - 4} {y - 4}h8v8h-8z")
        put("#EADFC4", f"M{x - 12} {y - 22}h24v11h-24z", 'opacity=".75"')
        if pick.random() < .6 and (floor, room) != (2, 5):
            put("#D9B25C", f"M{x - 6} {y + 4}h12v12h-12zM{x - 2} {y + 14}h4v24h-4zM{x + 2} {y + 30}h6v4h-6z")
            put("#7A2F38", f"M{x - 9} {y + 18}h7v18h-7z")

# House control: floors and rooms in lamps.
put("#05090A", "M548 138h372v300H548z", 'opacity=".6"')
put("url(#steel)", "M536 124h372v300H536z")
put("#0E1A1A", "M554 142h336v264H554z")
for floor in range(4):
    for room in range(9):
        x, y = 580 + room * 34, 174 + floor * 60
        burnt = (floor, room) == (1, 5)
        colour = "#1B1413" if burnt else pick.choice(("#2E4A44", "#2E4A44", "#6FF2B8", "#FFD48A"))
        put(colour, f"M{x} {y}h20v20h-20z")
        if burnt:
            out.append(f'<circle cx="{x + 10}" cy="{y + 10}" r="16" fill="none" stroke="#E5484D" stroke-width="3"/>')
    put("#5E7A74", f"M574 {y + 32}h298v2H574z")

# The desk, its bell, its lamp; past the door the manager's heels.
put("url(#door)", "M1000 96h170v524h-170z")
put("#2A1C12", "M984 80h16v540h-16zM1170 80h16v540h-16zM984 80h202v16H984z")
out.append('<use xlink:href="figure:odile" pose="standing" air="#0A1613 .8" light="-1 .2" near="60 -900 grip 180" far="" transform="translate(1092 640) scale(.27)"/>')
put("url(#desk)", f"M0 612h{WIDTH}v204H0z")
put("#C99A62", f"M0 606h{WIDTH}v7H0z")
out.append('<circle cx="690" cy="520" r="330" fill="url(#lamp)"/>')
put("#C9A45C", "M686 514h8v84h-8zM656 596h68v10h-68z")
put("#2F6B4C", "M630 520c0-34 24-44 60-44s60 10 60 44z")
put("#FFF0C8", "M634 520h112l-8 7h-96z")
put("#C9A45C", "M810 606c0-26 14-38 34-38s34 12 34 38zM840 558h8v12h-8z")
put("#6E5630", "M804 600h80v7h-80z")
put("#EADFC4", "M500 596l96-8 8 14-100 6z")

save("reception", """<linearGradient id="wall"><stop offset="0" stop-color="#14302C"/><stop offset="1" stop-color="#0C1B1B"/></linearGradient>
<linearGradient id="steel" x2="0" y2="1"><stop offset="0" stop-color="#6E7F78"/><stop offset="1" stop-color="#34443F"/></linearGradient>
<linearGradient id="desk" x2="0" y2="1"><stop offset="0" stop-color="#6B4630"/><stop offset="1" stop-color="#160E0C"/></linearGradient>
<linearGradient id="door" x2="0" y2="1"><stop offset="0" stop-color="#3A4A44"/><stop offset="1" stop-color="#8A7A58"/></linearGradient>
<radialGradient id="lamp"><stop offset="0" stop-color="#FFD48A" stop-opacity=".6"/><stop offset=".4" stop-color="#FFB95E" stop-opacity=".16"/><stop offset="1" stop-color="#FFB95E" stop-opacity="0"/></radialGradient>""")
