"""Draws the Nine Cities in a row, for the first page of the browser: python3 ninecities.py > ../Browser/cities.svg"""
import random

WIDTH, HEIGHT, GROUND = 1240, 280, 262
FAR, MIDDLE, NEAR, LIGHT = "#E4E4D8", "#C3D2C8", "#3B7268", "#FFD88A"
random.seed(9)
out = []


def put(colour, path):
    out.append(f'<path fill="{colour}" d="{path}"/>')


def house(x, width, height, roof=0, colour=NEAR, lights=0.22):
    top = GROUND - height
    put(colour, f"M{x} {GROUND}V{top}l{width / 2:g} {-roof}l{width / 2:g} {roof}V{GROUND}z")
    if colour != NEAR:
        return
    for row in range(int(height // 17)):
        for column in range(int((width - 6) // 12)):
            if random.random() < lights:
                put(LIGHT, f"M{x + 7 + column * 12:g} {top + 9 + row * 17:g}h5v8h-5z")


def row(x, widths, heights, colour=NEAR, roof=(0, 12)):
    for _ in range(99):
        width = random.randint(*widths)
        if x + width > row.end:
            return
        house(x, width, random.randint(*heights), random.choice(roof), colour)
        x += width


# Hills and the towns behind.
put(FAR, f"M0 {HEIGHT}V176C90 150 150 168 240 158L318 62l38 46 26-28 72 96C540 190 640 140 760 158s180-22 290-8 130 4 190 18v{HEIGHT - 168}z")
row.end = WIDTH
row(0, (26, 54), (34, 78), MIDDLE, (0, 10, 16))

# Dreg: chimneys
row.end = 128
row(0, (26, 38), (30, 52))
for x, height in ((24, 116), (54, 134), (92, 104)):
    put(NEAR, f"M{x} {GROUND}l3 {-height}h9l3 {height}z")
    put(MIDDLE, f"M{x + 7} {GROUND - height - 8}c-10-14 14-18 6-32c18 8 14 26 6 32z")
# Uyagh: a crane, a ship
put(NEAR, f"M152 {GROUND}l8-94h7l8 94h-7l-2-26h-5l-2 26zM140 168h104v6H140zM162 150h5l62 18h-8z")
put(NEAR, "M232 174h2v34h-2zM182 240h92l-12 22h-70zM196 226h40v14h-40zM206 208h12v18h-12z")
put(LIGHT, "M202 230h6v6h-6zM214 230h6v6h-6z")
# Phax: a spa among peaks
row.end = 396
row(300, (24, 32), (26, 44), roof=(14, 20))
put(NEAR, f"M330 {GROUND}v-52c0-26 36-26 36 0v52zM346 180h4v14h-4z")
put(LIGHT, "M342 222c0-12 12-12 12 0v16h-12z")
# Driord: a dome and its columns
put(NEAR, f"M420 {GROUND}v-58h100v58zM436 204c0-46 68-46 68 0zM466 146h8v28h-8zM414 200h112v6H414z")
for x in range(430, 512, 16):
    put(MIDDLE, f"M{x} 212h6v44h-6z")
# Tawilah: salt and a windmill
put(NEAR, f"M536 {GROUND}l26-34 26 34zM570 {GROUND}l34-46 34 46zM650 {GROUND}l6-80h18l6 80z")
put(NEAR, "M662 182l-42-30 4-6 44 31 30-42 6 4-31 43 42 30-4 6-43-31-30 42-6-4z")
put(LIGHT, "M662 212h6v9h-6z")
# Sultiarm: a market
for i, x in enumerate(range(712, 812, 25)):
    put(NEAR, f"M{x} 236l12-22 13 22v{GROUND - 236}h-25z")
    put(LIGHT if i % 2 else MIDDLE, f"M{x + 6} 242h13v20h-13z")
# Aridru: the shells of the music hall
put(NEAR, f"M828 {GROUND}c0-62 26-88 62-96c-18 36-16 66-8 96zM872 {GROUND}c2-50 22-70 50-76c-14 28-12 52-6 76zM824 254h108v8H824z")
# Gauti: offices
row.end = 1074
row(944, (24, 34), (88, 168), roof=(0,))
# Glalos: the newspapers' clock
row.end = 1140
row(1082, (24, 30), (36, 60))
put(NEAR, f"M1142 {GROUND}V136l15-30 15 30v126z")
out.append('<circle cx="1157" cy="152" r="10" fill="#FFF6DF"/>')
put(NEAR, "M1156 145h2v8h5v2h-7z")
row.end = WIDTH
row(1176, (24, 34), (34, 62))

print(f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {WIDTH} {HEIGHT}">\n<!-- make/ninecities.py -->')
print("\n".join(out))
print(f'<path fill="#2F5F56" d="M0 {GROUND}h{WIDTH}v{HEIGHT - GROUND}H0z"/>\n</svg>')
