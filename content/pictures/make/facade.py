"""A house in which a lamp stands in every window, still without its face: Animation/end_windows.svg. Run: python3 content/pictures/make/facade.py"""
import pathlib
import random

WIDTH, HEIGHT, ACROSS, DOWN, WIDE, TALL = 2560, 1080, 9, 4, 196, 172
random.seed(5)
out = []
brick = "".join(f"M{x + (y // 15 % 2) * 24} {y}h42v11h-42z" for y in range(0, HEIGHT, 15) for x in range(-24, WIDTH, 48) if random.random() < .16)
out.append(f'<path fill="#2d2a36" opacity=".7" d="{brick}"/>')
for row in range(DOWN):
    for column in range(ACROSS):
        x, y = column * 320 - WIDE / 2, 200 + row * 226 - TALL / 2
        curtain = random.choice(("#7a3a3c", "#3c5f68", "#8a6a3a", "#5c4468", "#4a6048"))
        out.append(f'<path fill="#0c0e16" d="M{x - 14:g} {y - 14:g}h{WIDE + 28}v{TALL + 22}h-{WIDE + 28}z"/><path fill="url(#room)" d="M{x:g} {y:g}h{WIDE}v{TALL}h-{WIDE}z"/>')
        # What else stands there tells who lives here.
        thing = random.randrange(5)
        foot = y + TALL
        out.append((f'<path fill="#4a2f22" d="M{x + 14:g} {foot:g}v-52h9v52zM{x + 25:g} {foot:g}v-60h11v60zM{x + 38:g} {foot:g}v-46h8v46z"/>',
                    f'<path fill="#2f4a36" d="M{x + 26:g} {foot - 26:g}c-26-20-18-50-10-60 8 14 12 28 12 44 4-24 14-38 26-44 2 22-8 50-22 60z"/><path fill="#7a4430" d="M{x + 14:g} {foot - 28:g}h30l-5 28h-20z"/>',
                    f'<path fill="#5a4a44" d="M{x + WIDE - 52:g} {foot:g}c-4-40 4-62 16-62l2-14 8 11 9-2 7-9 1 15c8 4 8 22 0 28 6 12 6 24 4 33z"/>', "", "")[thing])
        out.append(f'<g fill="{curtain}"><path d="M{x:g} {y:g}h{WIDE}v14h-{WIDE}z"/><path d="M{x:g} {y:g}h30c-2 56-9 100-20 {TALL - 10}h-10z"/><path d="M{x + WIDE:g} {y:g}h-30c2 56 9 100 20 {TALL - 10}h10z"/></g>'
                   f'<path fill="#05070c" opacity=".28" d="M{x + 12:g} {y:g}h6c-2 50-8 90-14 140h-4zM{x + WIDE - 12:g} {y:g}h-6c2 50 8 90 14 140h4z"/>')
        out.append(f'<circle cx="{x + WIDE / 2:g}" cy="{foot - 60:g}" r="112" fill="url(#air)" clip-path="url(#row{row})"/><use xlink:href="_parts.svg#lampkin-bare" transform="translate({x + WIDE / 2:g} {foot:g}) scale(.5)"/>')
        out.append(f'<path fill="#6d5a52" d="M{x - 22:g} {foot:g}h{WIDE + 44}v13h-{WIDE + 44}z"/><path fill="#ffcf8a" opacity=".7" d="M{x - 6:g} {foot:g}h{WIDE + 12}v3h-{WIDE + 12}z"/>')
clips = "".join(f'<clipPath id="row{row}"><path d="M0 {200 + row * 226 - TALL / 2:g}h{WIDTH}v{TALL}H0z"/></clipPath>' for row in range(DOWN))
svg = f"""<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 {WIDTH} {HEIGHT}" pixels="yes">
<!-- make/facade.py -->
<defs>
<linearGradient id="wall" x2="0" y2="1"><stop offset="0" stop-color="#14141f"/><stop offset="1" stop-color="#22202c"/></linearGradient>
<radialGradient id="room" cx=".5" cy=".62" r=".75"><stop offset="0" stop-color="#d98a3e"/><stop offset=".5" stop-color="#7d4a2a"/><stop offset="1" stop-color="#2c1c1c"/></radialGradient>
<radialGradient id="air"><stop offset="0" stop-color="#FFC65E" stop-opacity=".7"/><stop offset=".5" stop-color="#FFB040" stop-opacity=".3"/><stop offset="1" stop-color="#FFA030" stop-opacity="0"/></radialGradient>
{clips}
</defs>
<path fill="url(#wall)" d="M0 0h{WIDTH}v{HEIGHT}H0z"/>
{chr(10).join(out)}
</svg>
"""
(pathlib.Path(__file__).parent.parent / "Animation/end_windows.svg").write_text(svg)
