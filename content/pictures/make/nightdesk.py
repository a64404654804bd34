"""The window behind whoever calls from the Night Desk, as the year goes on: Call/110000.svg to 110003.svg. Run: python3 content/pictures/make/nightdesk.py"""
import pathlib
import random
from city import Camera, City, House, lights, save, WIDTH

out = pathlib.Path(__file__).parent.parent / "Call"
SCALE, TOP = .5, 30             # of the city behind the panes

# March: the last snow. April: rain. June: it hardly gets dark. September: mist, and the first leaves.
seasons = {
    "110000": dict(sky=("#0a1226", "#53648c"), haze="#5d6c92", left="#111a2c", right="#1d2940", roof="#b9c6dd", roof2="#66789c", lit=.24),
    "110001": dict(sky=("#0b171d", "#3d5a60"), haze="#3d5559", left="#0a1519", right="#132226", roof="#36525a", roof2="#17282d", lit=.3),
    "110002": dict(sky=("#262a5c", "#e39a86"), haze="#8a6f8e", left="#191b3a", right="#2b2c55", roof="#5d588c", roof2="#2c2b54", lit=.12),
    "110003": dict(sky=("#0d1722", "#4d6268"), haze="#50656a", left="#0e181f", right="#18262d", roof="#35505a", roof2="#18282f", lit=.26),
}


def weather(name):
    pick = random.Random(7)
    spots = [(pick.uniform(60, 1020), pick.uniform(60, 500)) for _ in range(110)]
    if name == "110000":
        return '<g fill="#f2f6ff" opacity=".8">' + "".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{pick.choice((1.5, 2, 3))}"/>' for x, y in spots) + "</g>"
    if name == "110001":
        return f'<path stroke="#b9d2d6" stroke-width="2" stroke-linecap="round" opacity=".4" d="{"".join(f"M{x:.0f} {y:.0f}l-5 {pick.randint(14, 34)}" for x, y in spots)}"/>'
    if name == "110002":
        return '<circle cx="176" cy="128" r="23" fill="#fff0cf"/>'
    return ('<rect x="40" y="300" width="1000" height="230" fill="url(#mist)"/><g fill="#d9953f">' +
            "".join(f'<path transform="translate({x} {y}) rotate({turn})" d="M0-13Q11-4 0 15Q-11-4 0-13z"/>' for x, y, turn in ((112, 410, 30), (196, 250, -50), (876, 180, 70), (985, 330, -20), (930, 430, 50), (76, 150, 80))) + "</g>")


# What stands on the sill: an icicle needs no jar.
sill = {
    "110000": '<path fill="#eaf1fc" d="M40 66H1040V78Q1030 80 1024 112 1018 82 1000 80 990 84 986 132 980 84 960 80 940 82 934 104 928 80 900 78H190Q180 82 174 120 168 82 150 80 140 84 134 146 128 84 108 80 92 82 86 108 80 80 40 78z" opacity=".8"/>',
    "110001": '<g stroke="#5d8a55" stroke-width="5" fill="none"><path d="M950 470Q944 420 930 380M956 470Q958 410 966 360M962 470Q974 430 996 400"/></g><g fill="#f2c84b"><circle cx="928" cy="374" r="19"/><circle cx="967" cy="350" r="20"/><circle cx="1000" cy="394" r="17"/></g><g fill="#d9822f"><circle cx="928" cy="374" r="8"/><circle cx="967" cy="350" r="9"/><circle cx="1000" cy="394" r="7"/></g><path fill="#a9c6cc" opacity=".75" d="M926 456h62l-7 78h-48z"/>',
    "110002": '<path fill="#e9dcc0" d="M908 506h104q-6 28-30 28h-44q-24 0-30-28z"/><g fill="#b8343f"><circle cx="930" cy="498" r="14"/><circle cx="956" cy="492" r="16"/><circle cx="984" cy="498" r="14"/><circle cx="968" cy="478" r="12"/></g><path fill="none" stroke="#5d8a55" stroke-width="4" d="M968 468q4-12 12-16M930 486q-4-10-12-12"/>',
    "110003": '<path fill="#c4652f" d="M906 500q0-42 52-42t52 42-26 36h-52q-26 0-26-36z"/><path fill="none" stroke="#8a3f20" stroke-width="4" d="M958 458v78M936 462q-14 36 0 74M980 462q14 36 0 74"/><path stroke="#6d7a45" stroke-width="8" stroke-linecap="round" d="M958 458q0-14 10-20"/>',
}


def ground(x, z):
    return max(0, z - 260) * .05


for name, season in seasons.items():
    sky, lit = season.pop("sky"), season.pop("lit")
    camera = Camera(height=46, horizon=520, focus=1150)
    city = City(camera, dict(season, pane="#16222f", pane2="#24384a", clear=70, fade=420), seed=5)
    city.blocks(ground, near=70, far=620, spread=lambda z: z * .9 + 20, turn=.36)
    for x, z, size, tall, top in ((-250, 420, 14, 50, 40), (290, 480, 14, 46, 36)):
        city.houses.append(House(x, ground(x, z), z, size, size, tall, top, "spire", turn=.36))
    houses = city.draw(0, 5000)
    pick = random.Random(3)
    seen = [w for w in city.windows if abs(w[0][1][0] - w[0][0][0]) > 4]
    panes, air = lights(pick.sample(seen, int(len(seen) * lit)))
    save(out / f"{name}.svg", [
        '<rect width="1080" height="680" fill="url(#wall)"/><g clip-path="url(#panes)"><rect x="40" y="60" width="1000" height="474" fill="url(#sky)"/>'
        f'<rect x="40" y="310" width="1000" height="224" fill="{season["right"]}"/>',
        f'<g transform="translate({540 - SCALE * WIDTH / 2} {TOP}) scale({SCALE})">', *houses, *panes, "</g>", weather(name), "</g>",
        '<path fill="none" stroke="#0a131e" stroke-width="14" d="M40 60H1040V534H40zM290 60V534M790 60V534M40 206H1040"/><path stroke="#2b4157" stroke-width="2" opacity=".8" d="M47 67V527M297 67V527M797 67V527M47 213H1033"/>',
        '<rect x="16" y="532" width="1048" height="18" fill="#2a3d50"/><rect x="16" y="532" width="1048" height="3" fill="#6f8797"/>', sill[name],
        '<circle cx="330" cy="230" r="520" fill="url(#glow)"/>'],
        f'{air}<clipPath id="panes"><path d="M40 60H1040V534H40z"/></clipPath><linearGradient id="wall" x2="0" y2="1"><stop offset="0" stop-color="#101c2b"/><stop offset="1" stop-color="#0a111b"/></linearGradient>'
        f'<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="{sky[0]}"/><stop offset=".55" stop-color="{sky[1]}"/></linearGradient>'
        f'<linearGradient id="mist" x2="0" y2="1"><stop offset="0" stop-color="#9fb6b8" stop-opacity="0"/><stop offset=".5" stop-color="#9fb6b8" stop-opacity=".3"/><stop offset="1" stop-color="#9fb6b8" stop-opacity=".08"/></linearGradient>'
        '<radialGradient id="glow"><stop offset="0" stop-color="#ffd48a" stop-opacity=".34"/><stop offset=".45" stop-color="#f0a54e" stop-opacity=".12"/><stop offset="1" stop-color="#f0a54e" stop-opacity="0"/></radialGradient>',
        note="make/nightdesk.py", view="0 0 1080 680")
