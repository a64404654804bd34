"""The table on which deduction boards lie, under a lamp: Board/table.svg. Run: python3 content/pictures/make/table.py"""
import math
import pathlib
import random

WIDTH, HEIGHT = 2560, 1440
pick = random.Random(7)
svg = [f'''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">
  <!-- made by make/table.py -->
  <defs>
    <radialGradient id="lamp" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="translate(1280 640) scale(1330 860)"><stop offset="0" stop-color="#FFC681" stop-opacity=".66"/><stop offset=".3" stop-color="#F2AC64" stop-opacity=".54"/><stop offset=".62" stop-color="#CE7F42" stop-opacity=".29"/><stop offset=".82" stop-color="#9A5C36" stop-opacity=".09"/><stop offset="1" stop-color="#7A4E38" stop-opacity="0"/></radialGradient>
    <radialGradient id="night" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" gradientTransform="translate(1280 650) scale(1620 1040)"><stop offset=".45" stop-color="#070B12" stop-opacity="0"/><stop offset=".85" stop-color="#070B12" stop-opacity=".5"/><stop offset="1" stop-color="#05080E" stop-opacity=".82"/></radialGradient>
    <linearGradient id="moon" x1="1" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#9CC4E8" stop-opacity=".15"/><stop offset="1" stop-color="#7FA9D0" stop-opacity=".04"/></linearGradient>
    <linearGradient id="rim" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#E8BC86"/><stop offset=".3" stop-color="#66717D"/><stop offset="1" stop-color="#2A333D"/></linearGradient>
    <radialGradient id="tea" cx=".35" cy=".3" r=".8"><stop offset="0" stop-color="#8A5028"/><stop offset=".6" stop-color="#4A2917"/><stop offset="1" stop-color="#231510"/></radialGradient>
  </defs>''']
top = 0
while top < HEIGHT:
    high = pick.randint(210, 270)
    svg.append(f'<path fill="{pick.choice(("#1F2A36", "#1B2530", "#222E3B", "#1A232E"))}" d="M0 {top}h{WIDTH}v{high}H0z"/>')
    for _ in range(46):     # the grain
        y, wave, start = top + pick.uniform(6, high - 6), pick.uniform(1, 7), pick.uniform(0, 6.28)
        x, long = pick.uniform(-300, WIDTH - 300), pick.uniform(500, 2200)
        line = "L".join(f"{x + long * i / 8:.0f} {y + wave * math.sin(start + i * .7):.1f}" for i in range(9))
        colour = "#4A5D70" if pick.random() < .4 else "#0C1219"
        svg.append(f'<path fill="none" stroke="{colour}" stroke-opacity="{pick.uniform(.08, .34):.2f}" stroke-width="{pick.uniform(.8, 2.6):.1f}" stroke-linecap="round" d="M{line}"/>')
    svg.append(f'<path fill="#080C12" d="M0 {top + high - 3}h{WIDTH}v3H0z"/><path fill="#6C8196" fill-opacity=".25" d="M0 {top}h{WIDTH}v1.5H0z"/>')
    top += high
svg.append(f'<path fill="url(#lamp)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/><path fill="url(#night)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>')
# The moon, through a window of four panes.
svg.append('<path fill="url(#moon)" d="M2190 -20l150 0-70 150-150 0zM2364 -20l150 0-70 150-150 0zM2108 152l150 0-80 172-150 0zM2282 152l150 0-80 172-150 0z"/>')
# A mug that has stood elsewhere before, and a pencil.
svg.append('''<g fill="none" stroke="#060A0F" stroke-opacity=".5"><circle cx="2078" cy="1352" r="66" stroke-width="4"/><path d="M2018 1322a66 66 0 0 1 54-36" stroke-width="8"/></g>
<ellipse cx="2318" cy="1350" rx="122" ry="112" fill="#04070B" fill-opacity=".55"/>
<path fill="none" stroke="#3A4652" stroke-width="18" d="M2384 1366c60 22 84-34 6-76"/>
<circle cx="2300" cy="1326" r="94" fill="#2F3A46"/><circle cx="2300" cy="1326" r="90" fill="none" stroke="url(#rim)" stroke-width="10"/><circle cx="2300" cy="1326" r="78" fill="url(#tea)"/>
<path fill="none" stroke="#FFE3B8" stroke-opacity=".35" stroke-width="4" stroke-linecap="round" d="M2244 1304a62 62 0 0 1 34-34"/>
</svg>
''')
(pathlib.Path(__file__).parent.parent / "Board/table.svg").write_text("\n".join(svg))
