"""The table on which deduction boards lie, under a lamp: Board/table.svg. Run: python3 content/pictures/make/table.py"""
import math
import pathlib
import random

WIDTH, HEIGHT = 2560, 1440
pick = random.Random(7)
svg = [f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">
  <!-- made by make/table.py -->
  <defs>
    <radialGradient id="lamp" cx=".5" cy=".44" r=".62"><stop offset="0" stop-color="#FFC98A" stop-opacity=".5"/><stop offset=".35" stop-color="#E29A52" stop-opacity=".3"/><stop offset=".7" stop-color="#8A5A38" stop-opacity=".1"/><stop offset="1" stop-color="#5A3A28" stop-opacity="0"/></radialGradient>
    <radialGradient id="night" cx=".5" cy=".46" r=".72"><stop offset=".3" stop-color="#070A10" stop-opacity="0"/><stop offset=".75" stop-color="#070A10" stop-opacity=".55"/><stop offset="1" stop-color="#05070C" stop-opacity=".9"/></radialGradient>
  </defs>''']
top = 0
while top < HEIGHT:
    high = pick.randint(210, 270)
    svg.append(f'<path fill="{pick.choice(("#3A2920", "#35251D", "#3E2C22", "#31221B"))}" d="M0 {top}h{WIDTH}v{high}H0z"/>')
    for _ in range(46):     # the grain
        y, wave, start = top + pick.uniform(6, high - 6), pick.uniform(1, 7), pick.uniform(0, 6.28)
        x, long = pick.uniform(-300, WIDTH - 300), pick.uniform(500, 2200)
        line = "L".join(f"{x + long * i / 8:.0f} {y + wave * math.sin(start + i * .7):.1f}" for i in range(9))
        colour = "#6B4C38" if pick.random() < .4 else "#1D130F"
        svg.append(f'<path fill="none" stroke="{colour}" stroke-opacity="{pick.uniform(.08, .34):.2f}" stroke-width="{pick.uniform(.8, 2.6):.1f}" stroke-linecap="round" d="M{line}"/>')
    svg.append(f'<path fill="#140D0A" d="M0 {top + high - 3}h{WIDTH}v3H0z"/><path fill="#7A5842" fill-opacity=".25" d="M0 {top}h{WIDTH}v1.5H0z"/>')
    top += high
svg.append('<g fill="none" stroke="#150D0A" stroke-opacity=".45"><circle cx="2080" cy="1230" r="74" stroke-width="5"/><path d="M2012 1190a74 74 0 0 1 60-36" stroke-width="9"/></g>')
svg.append(f'<path fill="url(#lamp)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/><path fill="url(#night)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/></svg>\n')
(pathlib.Path(__file__).parent.parent / "Board/table.svg").write_text("\n".join(svg))
