"""Nine million lamps: News/c1_news_lampkin.svg. Run: python3 content/pictures/make/lampnight.py"""
import math
import pathlib
from city import Camera, City, lights, save

camera = Camera(height=46, horizon=330, focus=1150)
palette = dict(left="#0d1420", right="#172232", roof="#2d4158", roof2="#152335", pane="#1b2b3d", pane2="#24384e", haze="#4d5563", clear=80, fade=800)
city = City(camera, palette, seed=21)
city.blocks(lambda x, z: abs(x) * .1, near=120, far=800, spread=lambda z: z * .62 + 20, turn=.5)
houses = city.draw(0, 2000)
lit, defs = lights([w for w in city.windows if w[1] < 620 and 620 < w[0][0][0] < 1940 and abs(w[0][1][0] - w[0][0][0]) > 1.5 and hash((round(w[0][0][0]), 7)) % 3])
defs += ('<linearGradient id="sky" x2="0" y2="1"><stop offset="0" stop-color="#0a101b"/><stop offset=".3" stop-color="#3a4556"/></linearGradient>'
         '<linearGradient id="foot" x2="0" y2="1"><stop offset="0" stop-color="#0a0f18" stop-opacity="0"/><stop offset="1" stop-color="#0a0f18"/></linearGradient>')
here = pathlib.Path(__file__).parent.parent
save(here / "News/c1_news_lampkin.svg", [
    '<g transform="translate(-680 -90)"><rect width="2560" height="1080" fill="url(#sky)"/>', *houses, *lit, "</g>",
    '<rect y="420" width="1200" height="255" fill="url(#foot)"/><rect y="612" width="1200" height="63" fill="#241a17"/><rect y="608" width="1200" height="7" fill="#8a5e3c"/>',
    '<use xlink:href="_parts.svg#lampkin" transform="translate(930 616) scale(1.25)"/>'],
    defs, view="0 0 1200 675", more=' variants=":en small:en"')
