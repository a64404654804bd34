"""Draws the laundry room of Gannet House as the box on its ceiling sees it, by day and by night. Run: python3 content/pictures/make/laundry.py"""
import math
import pathlib
import random

WIDTH, HEIGHT = 1200, 800
EYE, DOWN, FOCUS = (0.35, 2.5, -.55), math.radians(27), 560


def see(x, y, z):
    """A point of the room (metres; x right, y up, z away from the driers) through the fish-eye lens."""
    dx, dy, dz = x - EYE[0], y - EYE[1], z - EYE[2]
    up, ahead = dy * math.cos(DOWN) + dz * math.sin(DOWN), dz * math.cos(DOWN) - dy * math.sin(DOWN)
    side = math.hypot(dx, up) or 1e-9
    r = FOCUS * math.atan2(side, ahead)
    return WIDTH / 2 + dx / side * r, HEIGHT / 2 - up / side * r


def path(*corners, parts=14):
    """A flat shape; its edges bend as they should."""
    points = []
    for a, b in zip(corners, corners[1:] + corners[:1]):
        points += [see(*(p + (q - p) * i / parts for p, q in zip(a, b))) for i in range(parts)]
    return "M" + " ".join(f"{x:.1f} {y:.1f}" for x, y in points) + "z"


def wall(z, left, bottom, right, top):
    return path((left, bottom, z), (right, bottom, z), (right, top, z), (left, top, z))


def floor(y, left, near, right, far):
    return path((left, y, near), (right, y, near), (right, y, far), (left, y, far))


def side(x, near, bottom, far, top):
    return path((x, bottom, near), (x, bottom, far), (x, top, far), (x, top, near))


def disc(x, y, z, r):
    return path(*[(x + r * math.cos(i / 48 * math.tau), y + r * math.sin(i / 48 * math.tau), z) for i in range(48)], parts=1)


def frame(x, y, z, metre=100):
    """Places flat drawings on a wall: `metre` units of them are one metre."""
    (ox, oy), (rx, ry), (ux, uy) = see(x, y, z), see(x + .01, y, z), see(x, y - .01, z)
    k = 100 / metre
    return f'transform="matrix({(rx - ox) * k:.3f} {(ry - oy) * k:.3f} {(ux - ox) * k:.3f} {(uy - oy) * k:.3f} {ox:.1f} {oy:.1f})"'


def fill(colour, shape, more=""):
    return f'<path fill="{colour}" {more}d="{shape}"/>'


def notice(mirrored=False):
    """The notice, 60 x 40 centimetres."""
    flip = ' transform="scale(-1 1)"' if mirrored else ""
    return (f'<g{flip}><path fill="#FBF5E2" d="M-33-22h66v44h-66z"/><path fill="#C4523C" d="M-33-22h66v7h-66z"/>'
            '<g text-anchor="middle" font-weight="bold" fill="#2C3A44">'
            '<g for="en" font-size="12.5"><text y="1">FOLD</text><text y="16">QUIETLY, PLEASE</text></g>'.replace('<text y="16">', '<text y="15" font-size="7">') +
            '<g for="cn tc"><text y="6" font-size="17">请轻声</text><text y="19" font-size="10">叠衣</text></g></g></g>')


def arm():
    """A raised forearm with a screwdriver, as it stands in the glass: the gull flies left."""
    return ('<g transform="scale(-1 1)">'
            '<path fill="#9FA9AD" d="M-1.5-70h3v22h-3z"/><path fill="#D9B04C" d="M-4-52h8v26h-8z"/>'
            '<path fill="#D6A07C" d="M-14 50C-20 24-16 4-10-12L10-12C17 4 22 24 18 50z"/><path fill="#B37A57" d="M5-12L10-12C17 4 22 24 18 50L9 50C13 26 12 6 5-12z"/>'
            '<path fill="#DFAA85" d="M-12-14c-5-9-3-20 6-22 8-2 16-1 18 6 1 7-1 16-5 19-6 3-14 2-19-3z"/><path fill="none" stroke="#8F5C41" stroke-width="1.2" d="M-11-29h15M-11-23h15M-10-17h14"/>'
            '<use xlink:href="_parts.svg#gull-tattoo" fill="#1C2C3B" transform="translate(0 18) rotate(-6) scale(.29)"/></g>')


def machine(x, open_=False):
    """A washing machine against the far wall."""
    z, w, h = 2.75, .31, .88
    parts = [fill("#B9C6C4", floor(h, x - w, z, x + w, z + .6)), fill("#E4EAE6", wall(z, x - w, .03, x + w, h)), fill("#C8D2CF", wall(z, x - w, .73, x + w, h)),
             fill("#7E8D90", wall(z, x - w + .05, .77, x - .06, .84)), fill("#5D6F76", disc(x + .2, .805, z, .035)),
             fill("#9DAAAA", disc(x, .4, z, .235)), fill("#22343F", disc(x, .4, z, .195))]
    return parts + [f'<g {frame(x, .4, z)}><path fill="#fff" opacity=".16" d="M-15-6C-12-14-4-18 4-17-4-13-10-6-12 4z"/></g>']


def room(night=False):
    pick = random.Random(5)
    out = [f'<path fill="#0B1418" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>']
    far, left, right = 3.35, -2.7, 2.9
    out += [fill("url(#wall)", wall(far, left, 0, right, 2.6)), fill("#A9BDB5", side(left, -.4, 0, far, 2.6)), fill("#93A9A4", side(right, -.4, 0, far, 2.6)),
            fill("#D9DFD4", path((left, 2.6, -.5), (right, 2.6, -.5), (right, 2.6, far), (left, 2.6, far), parts=40))]
    # tiles up to the shoulder, and the floor
    out.append(fill("#7FA39C", wall(far, left, 0, right, 1.25)))
    out.append('<path fill="none" stroke="#6B918B" stroke-width="1.5" d="' + "".join(wall(far, left, y, right, y) for y in (.95, 1.1, 1.25)) + "".join(wall(far, x / 5, .85, x / 5, 1.25) for x in range(-13, 15)) + '"/>')
    out.append(fill("#C3B79E", floor(0, left, -.5, right, far)))
    for i in range(-7, 8):
        for j in range(-2, 9):
            if (i + j) % 2:
                out.append(fill("#B2A68E", path(*[(min(max(i * .4 + a, left), right), 0, min(j * .4 + b, far)) for a, b in ((0, 0), (.4, 0), (.4, .4), (0, .4))], parts=3)))
    # window on the right wall, and its light
    out += [fill("#F7EBC4", side(right - .01, 1.1, 1.15, 2.2, 2.2)), fill("#6F8781", side(right - .02, 1.62, 1.15, 1.68, 2.2)), fill("#6F8781", side(right - .02, 1.1, 1.64, 2.2, 1.7))]
    sun = [path((a, 0, b), (a + .62, 0, b), (a + .62 - .3, 0, b + .62), (a - .3, 0, b + .62)) for a in (.75, 1.45) for b in (.75, 1.45)]
    out.append(fill("#FFE9AE", "".join(sun), 'opacity=".75" '))
    # pipes, a shelf with soap, the notice
    out.append('<path fill="none" stroke="#C98F4E" stroke-width="6" d="' + "M" + " ".join(f"{x:.1f} {y:.1f}" for x, y in (see(x / 10, 2.35, far - .03) for x in range(-27, 30))) + '"/>')
    out += [fill("#8A6A4A", floor(1.5, 1.0, far - .25, 2.3, far)), fill("#6E5238", wall(far - .25, 1.0, 1.46, 2.3, 1.5))]
    for x, colour, height in ((1.12, "#D46A4A", .26), (1.36, "#E8C25A", .2), (1.56, "#F1EDE0", .3), (1.84, "#5E8FA6", .24), (2.08, "#D46A4A", .2)):
        out.append(fill(colour, wall(far - .16, x, 1.5, x + .17, 1.5 + height)))
    out.append(f'<g {frame(-.75, 2.0, far - .02)}><g transform="scale(1.5)"><path fill="#4C625F" opacity=".4" d="M-31-19h66v44h-66z"/>{notice()}</g></g>')
    for x in (-1.95, -1.3, 1.0, 1.65, 2.3):
        out += machine(x)
    # the big one, and what is in its glass
    x, y, z, r = -.12, .72, 1.62, .52
    out += [fill("#B9C6C4", floor(1.4, x - .66, z, x + .66, z + 1)), fill("#EDF1EC", wall(z, x - .66, .03, x + .66, 1.4)), fill("#D2DBD7", wall(z, x - .66, 1.25, x + .66, 1.4)),
            fill("#7E8D90", wall(z, x - .58, 1.29, x - .2, 1.36)), fill("#5D6F76", disc(x + .5, 1.325, z, .045)), fill("#D46A4A", disc(x + .36, 1.325, z, .022)),
            fill("#8E9C9D", disc(x, y - .05, z, r + .075)), fill("#C9D2D0", disc(x, y - .05, z, r + .05)), fill("url(#glass)", disc(x, y - .05, z, r))]
    out.append(f'<clipPath id="pane"><path d="{disc(x, y - .05, z, r)}"/></clipPath><g clip-path="url(#pane)"><g {frame(x, y - .05, z)}>'
               '<path fill="#4E6A72" d="M-60-60h120v86h-120z"/><path fill="#3B545D" d="M-60 26h120v50h-120z"/><path fill="#5C7A80" d="M-52 8h24v30h-24zM-26 8h24v30h-24z"/>'
               f'<g transform="translate(-23-12) rotate(-3) scale(.56)">{notice(True)}</g>' + ("" if night else f'<g transform="translate(21 8) rotate(8) scale(1.02)">{arm()}</g>') +
               '<path fill="#EAF6F2" opacity=".15" d="M-48 8C-46-24-26-46 4-48-18-36-32-16-34 20z"/></g></g>')
    # the folding table with its towels
    out += [fill("#5B4330", floor(.0, -2.45, .75, -1.35, 1.95), 'opacity=".35" '), fill("#7A5A3E", wall(.8, -2.5, .74, -1.35, .8)), fill("#C79C6B", floor(.8, -2.5, .8, -1.35, 1.9))]
    for x, z, colours in ((-2.3, 1.1, ("#E9E2D0", "#5E8FA6", "#E9E2D0")), (-1.85, 1.25, ("#D46A4A", "#F1EDE0"))):
        for i, colour in enumerate(colours):
            y = .8 + .07 * i
            out += [fill(colour, wall(z - .18, x, y, x + .38, y + .065)), fill(colour, floor(y + .065, x, z - .18, x + .38, z + .22), 'opacity=".85" ')]
    if night:
        out.append(f'<path fill="#030A18" opacity=".76" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>')
        out.append(fill("#B4D8F6", side(right - .01, 1.1, 1.15, 1.62, 1.64) + side(right - .01, 1.68, 1.15, 2.2, 1.64) + side(right - .01, 1.1, 1.7, 1.62, 2.2) + side(right - .01, 1.68, 1.7, 2.2, 2.2), 'opacity=".7" '))
        out.append(fill("#B4D8F6", "".join(sun), 'opacity=".3" '))
    return "\n".join(out)


defs = '''<defs>
<linearGradient id="wall" x2="0" y2="1"><stop offset="0" stop-color="#DCE5D8"/><stop offset="1" stop-color="#B9CBC0"/></linearGradient>
<linearGradient id="glass" x2="1" y2="1"><stop offset="0" stop-color="#5F7F86"/><stop offset="1" stop-color="#2A4049"/></linearGradient>
<radialGradient id="lens" gradientUnits="userSpaceOnUse" cx="600" cy="400" r="640"><stop offset=".7" stop-color="#060B0E" stop-opacity="0"/><stop offset=".93" stop-color="#060B0E" stop-opacity=".72"/><stop offset="1" stop-color="#060B0E"/></radialGradient>
</defs>'''
out = (f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {WIDTH} {HEIGHT}" variants=":cn _en:en _TC:tc /Email/c2_still_EN:en /Email/c2_still_CN:cn /Email/c2_still_TC:tc">\n'
       f'<!-- Made by make/laundry.py. What a close look finds in it stands in closeups/110002.yaml. -->\n{defs}\n{room()}\n<path fill="url(#lens)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>\n</svg>\n')
(pathlib.Path(__file__).parent.parent / "Image/c2_still.svg").write_text(out)

# The opening of the chapter: the same eye at night.
moon = '<radialGradient id="moon" cx=".62" cy=".66" r=".45"><stop offset="0" stop-color="#9CC4E8" stop-opacity=".16"/><stop offset="1" stop-color="#9CC4E8" stop-opacity="0"/></radialGradient></defs>'
(pathlib.Path(__file__).parent.parent / "Animation/event2_laundry.svg").write_text(
    f'<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {WIDTH} {HEIGHT}" variants="_EN:en _CN:cn _TC:tc">\n<!-- Made by make/laundry.py -->\n{defs.replace("</defs>", moon)}\n'
    f'{room(night=True)}\n<path fill="url(#moon)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/><path fill="url(#lens)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>\n</svg>\n')
