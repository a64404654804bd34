"""A wall of screens full of voices: Animation/event2_screens.svg. Run: python3 content/pictures/make/screens.py"""
import math
import pathlib
import random

pick = random.Random(12)
out = ['''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 2560 1080" pixels="yes">
<!-- made by make/screens.py -->
<defs>
<linearGradient id="glass" x2=".3" y2="1"><stop offset="0" stop-color="#12303A"/><stop offset="1" stop-color="#081418"/></linearGradient>
<linearGradient id="warm" x2=".3" y2="1"><stop offset="0" stop-color="#4A3418"/><stop offset="1" stop-color="#1A1008"/></linearGradient>
<linearGradient id="desk" x2="0" y2="1"><stop offset="0" stop-color="#1E3038"/><stop offset="1" stop-color="#05090C"/></linearGradient>
<radialGradient id="air" cx=".5" cy=".42" r=".62"><stop offset="0" stop-color="#5BD1E6" stop-opacity=".16"/><stop offset=".55" stop-color="#5BD1E6" stop-opacity="0"/><stop offset=".55" stop-color="#020406" stop-opacity="0"/><stop offset="1" stop-color="#020406" stop-opacity=".85"/></radialGradient>
</defs>
<path fill="#04080B" d="M0 0h2560v1080H0z"/>''']
left = 60
while left < 2500:
    wide, top = pick.choice((230, 300, 380)), 60 + pick.choice((0, 20, 40))
    while top < 800:
        high = pick.choice((130, 170, 210))
        if top + high > 850:
            break
        live = pick.random() < .16
        out.append(f'<path fill="#0D171C" d="M{left} {top}h{wide}v{high}H{left}z"/><path fill="url(#{"warm" if live else "glass"})" d="M{left + 8} {top + 8}h{wide - 16}v{high - 16}H{left + 8}z"/>')
        middle, phase, voice = top + high / 2, pick.uniform(0, 9), pick.uniform(14, 30)
        bars = ""
        for i in range(int((wide - 44) / 7)):
            loud = abs(math.sin(i / voice * 9 + phase) * math.sin(i / 3.1 + phase)) * pick.uniform(.3, 1) * (high / 2 - 24) + 2
            bars += f"M{left + 24 + i * 7} {middle - loud:.0f}v{2 * loud:.0f}"
        out.append(f'<path stroke="{"#FFC56B" if live else pick.choice(("#5BD1E6", "#3E9DB0", "#2C7484"))}" stroke-width="3.4" stroke-linecap="round" d="{bars}"/>')
        top += high + 10
    left += wide + 10
out.append('<path fill="url(#desk)" d="M0 860h2560v220H0z"/><path fill="#6FA9B8" opacity=".4" d="M0 860h2560v4H0z"/><path fill="url(#air)" d="M0 0h2560v1080H0z"/></svg>\n')
(pathlib.Path(__file__).parent.parent / "Animation/event2_screens.svg").write_text("\n".join(out))
