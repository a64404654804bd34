"""Lets the three in the prologue's street walk: a step each in pictures/Canvas/walk, and its poses, which belong into faces/poses.yaml. Run: python3 content/pictures/make/walk.py"""
import math
import pathlib
import re

FRAMES, STEP, HIP, THIGH, SHIN = 6, 184, (10, -856), 398, 400
here = pathlib.Path(__file__).parent.parent / "Canvas"


def leg(phase, lift):
    """Half of the time a foot stands and the body goes on over it; then it swings forwards, to the left. From hip to ankle, and how the foot is turned."""
    if phase < .5:
        x, heel = -STEP + 4 * STEP * phase, max(0, phase - .34) / .16
        y, turn = -84 - 74 * heel ** 2, 6 * (1 - min(1, phase / .08)) - 34 * heel
    else:
        swing = (phase - .5) * 2
        x, y = STEP * math.cos(math.pi * swing), -84 - 74 * (1 - swing) ** 2 - 70 * math.sin(math.pi * swing)
        turn = -34 - 14 * math.sin(math.pi * swing) + 40 * swing ** 2
    hip = (HIP[0], HIP[1] - lift)
    dx, dy = x - hip[0], y - hip[1]
    far = min(math.hypot(dx, dy), THIGH + SHIN - 2)
    along = (THIGH ** 2 - SHIN ** 2 + far ** 2) / (2 * far)
    off = math.sqrt(max(0, THIGH ** 2 - along ** 2))
    knee = (hip[0] + dx / far * along - dy / far * off, hip[1] + dy / far * along + dx / far * off)      # bent forwards
    between = lambda a, b, share: f"{a[0] + (b[0] - a[0]) * share:.0f} {a[1] + (b[1] - a[1]) * share:.0f}"
    return f"M{hip[0]:.0f} {hip[1]:.0f}L{between(knee, hip, .3)}Q{knee[0]:.0f} {knee[1]:.0f} {between(knee, (x, y), .3)}L{x:.0f} {y:.0f}", round(turn)


# The legs look alike: after half of the time they have changed places, and the same pictures serve again.
for i in range(FRAMES):
    phase = i / FRAMES / 2
    lift = 14 * math.sin(2 * math.pi * phase) ** 2
    (far, far_foot), (near, near_foot) = leg(phase + .5, lift), leg(phase, lift)
    print(f"step{i + 1}: {{ view: side, face: side, neck: [-30, {-1470 - lift:.0f}], lean: 4, legs: [{far}, {near}], feet: [{far_foot}, {near_foot}], near: 60 -800 rest, far: -190 -830 rest }}")
    for person in (1, 2, 3):
        (here / "walk").mkdir(exist_ok=True)
        stands = (here / f"person{person}.svg").read_text()
        (here / f"walk/{person}-{i + 1}.svg").write_text(re.sub(r"<!--.*?-->", "<!-- make/walk.py -->", stands).replace('pose="walking"', f'pose="step{i + 1}"'))
