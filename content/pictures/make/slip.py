#!/usr/bin/env python3
"""Helen's bank slip: whole, in five strips of the same height; as the letter shows it, cut below the sum; and on her table, not signed yet."""
from pathlib import Path

PICTURES = Path(__file__).parents[1]
WIDTH, STRIP = 1200, 140
CUT = 4 * STRIP + 59  # just far enough down to leave the upper rims of the last line

ROWS = [
    ("Account", "户名", "H. Hanilton", "H. Hanilton"),
    ("Day", "日期", "1 November", "11月1日"),
    ("Sum", "金额", "12,000 crowns", "12000克朗"),
    ("For", "用途", "Hotel insurance, lungs, 3/12", "旅馆保险，肺，3/12"),
]
TAIWAN = {"用途": "摘要"}      # what a bank calls it there

DEFS = """
    <linearGradient id="sheet" x2="1" y2=".35"><stop offset="0" stop-color="#FBFAF2"/><stop offset=".52" stop-color="#F1F0E4"/><stop offset="1" stop-color="#E4E3D4"/></linearGradient>
    <linearGradient id="fold" x2="1"><stop offset="0" stop-color="#6B6A58" stop-opacity="0"/><stop offset=".5" stop-color="#6B6A58" stop-opacity=".34"/><stop offset=".52" stop-color="#fff" stop-opacity=".4"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>
    <pattern id="waves" width="60" height="20" patternUnits="userSpaceOnUse"><path fill="none" stroke="#8FB0BE" stroke-width="1.6" opacity=".5" d="M0 10q15-14 30 0t30 0M0 20q15-14 30 0t30 0"/></pattern>"""


def words(x, y, size, color, en, cn, font="sans", size_cn=0):
    """Both languages; the builder turns the Chinese into the traditional one. The typewriter knows no Chinese."""
    def text(languages, said, font, size=size):
        return f'<text for="{languages}" x="{x}" y="{y}" font-family="{font}" font-size="{size}" fill="{color}">{said}</text>'
    chinese = {"cn": cn, "tc": TAIWAN[cn]} if cn in TAIWAN else {"cn tc": cn}
    return text("en", en, font) + "".join(text(languages, said, "sans" if font == "mono" else font, size_cn or size) for languages, said in chinese.items())


def slip():
    high = 5 * STRIP
    out = [f'<path fill="url(#sheet)" d="M0 0H{WIDTH}V{high}H0z"/>',
           f'<path fill="#1F3F63" d="M0 0H{WIDTH}V{STRIP - 22}H0z"/><path fill="#C9A24C" d="M0 {STRIP - 22}H{WIDTH}v7H0z"/>',
           '<g transform="translate(104 59)"><circle r="39" fill="none" stroke="#F3EBD2" stroke-width="5"/><path fill="#F3EBD2" d="M-7-25h14v8H-7zM-15-13h30l5 25H-20zM-23 16h46v7h-46z"/></g>',
           words(176, 78, 50, "#F3EBD2", "Paid in", "入账凭单", "serif"),
           '<path fill="none" stroke="#F3EBD2" stroke-width="3" opacity=".5" d="M840 59q20-34 40 0t40 0 40 0 40 0 40 0 40 0 40 0M840 73q20-34 40 0t40 0 40 0 40 0 40 0 40 0 40 0M840 45q20-34 40 0t40 0 40 0 40 0 40 0 40 0 40 0"/>']
    for i, (label, label_cn, en, cn) in enumerate(ROWS, 1):
        top = i * STRIP
        if i % 2 == 1:
            out.append(f'<path fill="#DCE8EA" opacity=".7" d="M0 {top}H{WIDTH}v{STRIP}H0z"/>')
        out.append(f'<path fill="#9DB3BC" d="M0 {top + STRIP - 2}H{WIDTH}v2H0z"/>')
        out.append(words(64, top + 90, 34, "#5B7280", label, label_cn))
        out.append(words(250, top + 92, 52 if i == 4 else 66, "#1C2B36", en, cn, "mono", 46 if i == 4 else 0))
    out.append(f'<path fill="url(#waves)" opacity=".7" d="M930 {STRIP}H{WIDTH}v{3 * STRIP}H930z"/>')
    out.append(f'<path fill="url(#fold)" d="M586 0h34v{high}h-34z"/>')     # it was carried in a breast pocket
    return "\n  ".join(out)


def write(path, box, content, defs=""):
    file = PICTURES / f"{path}.svg"
    file.parent.mkdir(exist_ok=True)
    file.write_text(f"""<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="{box}" variants="_EN:en _CN:cn _TC:tc">
  <!-- Made by make/slip.py -->
  <defs>{DEFS}{defs}
  </defs>
  {content}
</svg>
""")


write("Image/event04/c4_slip", f"0 0 {WIDTH} {5 * STRIP}", slip())

# On the tablecloth of a restaurant, beside a spoon.
EDGE = 60
write("Email/c4_slip", f"{-EDGE} {-EDGE} {WIDTH + 2 * EDGE} {CUT + 2 * EDGE}", f"""<path fill="url(#cloth)" d="M-100-100H1400V900H-100z"/><path fill="url(#weave)" d="M-100-100H1400V900H-100z"/>
  <path fill="#3D2C22" opacity=".32" d="M-8 10L{WIDTH + 18} 14V{CUT + 8}L-8 {CUT + 18}z"/>
  <g clip-path="url(#cut)">{slip()}</g>""", f"""
    <clipPath id="cut"><path d="M0 0H{WIDTH}V{CUT - 5}L{WIDTH * .54:.0f} {CUT}v4L0 {CUT + 7}z"/></clipPath>
    <linearGradient id="cloth" x2="1" y2="1"><stop offset="0" stop-color="#C98F6A"/><stop offset="1" stop-color="#8E5741"/></linearGradient>
    <pattern id="weave" width="14" height="14" patternUnits="userSpaceOnUse"><path stroke="#5E3526" stroke-width="1.4" opacity=".28" d="M0 0H14M0 0V14"/></pattern>""")

# On the kitchen table, under the lamp: her pencil, the plant that she brought home, his pen. He can't sign yet.
LEAVES = [(turn, .92 - i % 3 * .12, ("#4E7A45", "#3C6540", "#6A9650")[i % 3]) for i, turn in enumerate(range(10, 370, 40))]
write("Image/event04/c4_board_slip", "0 0 1200 675", f"""<path fill="url(#table)" d="M0 0h1200v675H0z"/>
  <path fill="none" stroke="#1E1009" stroke-width="4" opacity=".5" d="M0 150C300 142 700 158 1200 148M0 356C400 364 800 348 1200 358M0 560C300 552 800 568 1200 560"/>
  <path fill="url(#light)" d="M0 0h1200v675H0z"/>
  <g transform="translate(96 150) rotate(68)"><path fill="#120904" opacity=".5" d="M4 10H300l34 8-34 10H4z"/><path fill="#E6A92E" d="M0 0H290V22H0z"/><path fill="#F6CC62" d="M0 0H290V7H0z"/><path fill="#C98A2A" d="M0 15H290v7H0z"/><path fill="#F1D9B0" d="M290 0L326 11 290 22z"/><path fill="#2A2622" d="M314 7.500L326 11 314 14.500z"/><path fill="#B9BDBB" d="M-18 0H0V22H-18z"/><path fill="#C8665C" d="M-38 1H-18V21H-38q-6-10 0-20z"/></g>
  <g transform="translate(1074 214)"><circle cx="10" cy="16" r="96" fill="#120904" opacity=".5"/><circle r="92" fill="#B5603C"/><circle r="78" fill="#8E452A"/><circle r="74" fill="#2C1C14"/>
  {"".join(f'<g transform="rotate({turn}) scale({size})"><path fill="{leaf}" d="M0 0C-30-40-34-90 0-138 34-90 30-40 0 0z"/><path fill="none" stroke="#DDEBB4" stroke-width="3" opacity=".5" d="M0-8V-120"/></g>' for turn, size, leaf in LEAVES)}</g>
  <g transform="translate(236 14) rotate(2.500) scale(.6)"><path fill="#120904" opacity=".5" d="M-8 14H1216V868H-8z"/>{slip()}
  <path fill="url(#sheet)" d="M0 700H1200V850H0z"/><path fill="#5B7280" d="M250 806H1010v3H250z"/>{words(64, 800, 34, "#5B7280", "Signed", "签名")}</g>
  <g transform="translate(330 622) rotate(-9)"><path fill="#120904" opacity=".5" d="M-4 14Q2 4 20 6L290 4 352 15 290 30 20 32Q0 32-4 14z"/>
  <path fill="#D8AE55" d="M276-10L318-3 344 0 318 3 276 10z"/><path fill="#8A5E28" d="M276 2L344 0 318 3 276 10z"/><path stroke="#5E3F1A" stroke-width="1.5" d="M306 0H342"/>
  <path fill="#1B2C44" d="M0-12Q6-16 16-16H262L280-11V11L262 16H16Q6 16 0 12-6 0 0-12z"/><path fill="#4A6688" d="M14-11H264V-6H12z"/><path fill="#0F1A2A" d="M2 8H280V11L262 16H16Q6 16 2 8z"/><path fill="#D8AE55" d="M146-16.500h9v33h-9zM262-16l6 1.500v29l-6 1.500z"/></g>
  <path fill="url(#night)" d="M0 0h1200v675H0z"/>""", """
    <linearGradient id="table" x2="0" y2="1"><stop offset="0" stop-color="#5B3A26"/><stop offset="1" stop-color="#3A2318"/></linearGradient>
    <radialGradient id="light" cx=".42" cy=".4" r=".62"><stop offset="0" stop-color="#FFD08A" stop-opacity=".5"/><stop offset=".55" stop-color="#F2A24C" stop-opacity=".14"/><stop offset="1" stop-color="#F2A24C" stop-opacity="0"/></radialGradient>
    <radialGradient id="night" cx=".45" cy=".5" r=".8"><stop offset=".5" stop-color="#0B0808" stop-opacity="0"/><stop offset="1" stop-color="#0B0808" stop-opacity=".7"/></radialGradient>""")
