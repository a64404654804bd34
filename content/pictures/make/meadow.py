#!/usr/bin/env python3
"""Draws the summer night behind the login of the chat, and the grass under its list of friends: ./meadow.py"""
import random
from pathlib import Path

WIDTH, HEIGHT = 720, 600
PICTURES = Path(__file__).resolve().parent.parent / "Chat"
rnd = random.Random(7)


def blade(x, foot, height, lean, breadth):
    """One blade of grass, from its foot to its tip."""
    tip_x, tip_y = x + lean, foot - height
    return f"M{x - breadth:.0f} {foot}Q{x - breadth / 2 + lean * .2:.0f} {foot - height * .6:.0f} {tip_x:.0f} {tip_y:.0f}Q{x + breadth + lean * .3:.0f} {foot - height * .5:.0f} {x + breadth:.0f} {foot}z"


def row(colour, foot, height, count, width=WIDTH):
    blades = "".join(blade(rnd.uniform(-10, width + 10), foot, height * rnd.uniform(.45, 1), rnd.gauss(0, 16), rnd.uniform(2, 4.5)) for _ in range(count))
    return f'<path fill="{colour}" d="{blades}"/>'


stars = "".join(f'<circle cx="{rnd.uniform(10, WIDTH - 10):.0f}" cy="{rnd.uniform(8, 250):.0f}" r="{rnd.choice((.8, 1, 1.4))}" opacity="{rnd.uniform(.25, .8):.2f}"/>' for _ in range(46))


def fireflies(*places):
    return "".join(f'<circle cx="{x}" cy="{y}" r="{r * 5}" opacity=".1"/><circle cx="{x}" cy="{y}" r="{r * 2.4}" opacity=".22"/><circle cx="{x}" cy="{y}" r="{r}"/>' for x, y, r in places)


flies = fireflies((62, 430, 2.6), (118, 350, 1.8), (655, 400, 2.6), (610, 470, 1.8), (676, 300, 1.6), (40, 290, 1.5), (566, 540, 2.2), (160, 520, 2.2))

(PICTURES / "meadow.svg").write_text(f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}">
  <defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#0E1F22"/><stop offset=".7" stop-color="#1B3B33"/><stop offset="1" stop-color="#2A5340"/></linearGradient></defs>
  <rect width="{WIDTH}" height="{HEIGHT}" fill="url(#sky)"/>
  <g fill="#EAF3DF">{stars}</g>
  <g fill="#F1F7E4"><circle cx="606" cy="92" r="62" opacity=".06"/><circle cx="606" cy="92" r="44" opacity=".08"/><circle cx="606" cy="92" r="29"/></g>
  <path fill="#19362D" d="M0 432C140 380 250 420 380 404S620 372 720 418V600H0z"/>
  {row("#173329", 600, 190, 90)}
  {row("#12291F", 600, 130, 130)}
  {row("#0C1D16", 600, 80, 170)}
  <g fill="#F6D36B">{flies}</g>
</svg>
''')

(PICTURES / "grass.svg").write_text(f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 356 240">
  {row("#1B3528", 240, 210, 44, 356)}
  {row("#172E22", 240, 140, 60, 356)}
  {row("#12251B", 240, 80, 80, 356)}
  <g fill="#F6D36B">{fireflies((70, 96, 1.8), (262, 60, 1.5), (306, 150, 2.2), (130, 176, 1.6))}</g>
</svg>
''')
