#!/usr/bin/env python3
"""Draws the things that boosters bring into a level: python3 assets/Art/make_world_boosters.py"""
from make_world_kit import *

LINE = 'stroke-linejoin="round" stroke-linecap="round"'


def stick(x, y, turn=0, length=84):
    """A stick of dynamite, its fuse side up."""
    top, low = -length / 2, length / 2
    body = f"M-13 {top + 6}Q-13 {top} 0 {top}Q13 {top} 13 {top + 6}V{low - 6}Q13 {low} 0 {low}Q-13 {low} -13 {low - 6}Z"
    return f'<g transform="translate({x} {y}) rotate({turn})">' + path(body, "url(#red)", f'stroke="#66041c" stroke-width="5" {LINE}') \
        + path(f"M-7 {top + 10}V{low - 14}", "none", f'stroke="#ffb0a0" stroke-width="5" {LINE}') + path(f"M-13 {top + 14}H13M-13 {low - 14}H13", "none", 'stroke="#ae0a2a" stroke-width="4"') + "</g>"


def main():
    rng = random.Random(5)
    sheet = Sheet("Boosters", {
        "red": lin(-13, 0, 13, 0, "0 #ff7a66, .45 #ec2338, 1 #ae0a2a"), "block": lin(-90, -60, 90, 70, "0 #ffdfa8, .4 #e2a25a, .75 #bb7638, 1 #8c4e26"), "face": lin(0, -60, 0, 60, "0 #fff0cc, .5 #eebb78, 1 #b87a42"),
        "wood": lin(-16, 0, 16, 0, "0 #ffc877, .45 #e08c42, 1 #a95528"), "gold": lin(-30, -50, 30, 50, "0 #fff3a0, .45 #ffcb2e, 1 #f08a12"), "rope": lin(0, 0, 0, 32, "0 #fff0c8, .5 #e8b878, 1 #a86a38"),
        "cold": rad(200, 200, 283, "0 #bff0ff 0, .62 #bff0ff 0, .8 #9ae2ff .28, 1 #5cc2ff .75"), "ice": lin(0, 0, 0, 40, "0 #ffffff, 1 #9ae2ff"), "soft": blur(3)})

    # The mallet of the booster bar, grown up. It turns about the end of its handle.
    handle = path("M-15 -40H15L19 268Q19 286 0 286Q-19 286 -19 268Z", "url(#wood)", f'stroke="#5c2a16" stroke-width="7" {LINE}') + path("M-8 70L-10 262", "none", f'stroke="#ffe0a8" stroke-opacity=".8" stroke-width="5" {LINE}')
    grip = "".join(path(f"M-19 {y}L19 {y + 12}", "none", f'stroke="#5c2a16" stroke-width="6" {LINE}') for y in (196, 216, 236, 256))
    head = path("M-92 -52Q-92 -64 -80 -64H80Q92 -64 92 -52V52Q92 64 80 64H-80Q-92 64 -92 52Z", "url(#block)", f'stroke="#5c2a16" stroke-width="8" {LINE}')
    head += "".join(path(f"M{60 * k} -68H{98 * k}Q{108 * k} -68 {108 * k} -56V56Q{108 * k} 68 {98 * k} 68H{60 * k}Z", "url(#face)", f'stroke="#5c2a16" stroke-width="8" {LINE}') for k in (-1, 1))
    head += path("M-26 -64H26V64H-26Z", "url(#gold)") + path("M-26 -62V62M26 -62V62", "none", f'stroke="#8a4208" stroke-width="6" {LINE}') + path("M0 -26L7 -9L25 -8L11 3L16 21L0 11L-16 21L-11 3L-25 -8L-7 -9Z", "#fff6c0", f'stroke="#8a4208" stroke-width="5" {LINE}')
    head += path("M-92 -46H-78M-50 -48H-34M80 -50H92", "none", f'stroke="#fff" stroke-width="8" {LINE}')
    sheet.part("Hammer", -120, -80, 240, 380, handle + grip + head, at=(0, 280))

    # One charge of the fuse, and the bundle at its end.
    spark = lambda x, y: path("M" + "L".join(f"{x + math.sin(math.pi * i / 8) * (15 if i % 2 == 0 else 7):.1f} {y - math.cos(math.pi * i / 8) * (15 if i % 2 == 0 else 7):.1f}" for i in range(16)) + "Z", "#ffb01f", f'stroke="#d83a10" stroke-width="3.5" {LINE}') + circle(x, y, 5, "#fff8c0")
    band = path("M-30 -5H30V11H-30Z", "#4a2410", f'stroke="#4a2410" stroke-width="4" {LINE}') + path("M-28 0H28", "none", f'stroke="#c88a4a" stroke-width="5" {LINE}')
    sheet.part("Charge", -44, -54, 88, 104, path("M0 -34Q2 -44 14 -44", "none", f'stroke="#4a2410" stroke-width="8" {LINE}') + path("M0 -34Q2 -44 14 -44", "none", f'stroke="#f2c07a" stroke-width="4" {LINE}') + stick(-16, 6, -5, 66) + stick(16, 6, 5, 66) + stick(0, 8, 0, 72) + band)
    big = f'<g transform="scale(1.25)">' + stick(-42, 8, -9) + stick(42, 8, 9) + stick(-22, 4, -4, 94) + stick(22, 4, 4, 94) + stick(0, 10, 0, 100) + path("M-56 -6Q0 8 56 -6V14Q0 28 -56 14Z", "#4a2410", f'stroke="#4a2410" stroke-width="5" {LINE}') + path("M-52 2Q0 16 52 2", "none", f'stroke="#ffcb2e" stroke-width="8" {LINE}') + "</g>"
    fuse = path("M0 -46C0 -76 26 -66 30 -86", "none", f'stroke="#4a2410" stroke-width="11" {LINE}') + path("M0 -46C0 -76 26 -66 30 -86", "none", f'stroke="#f2c07a" stroke-width="5" {LINE}')
    sheet.part("Dynamite", -90, -110, 180, 190, path("M-74 62Q0 88 74 62Q0 44 -74 62Z", "#1c0a28", 'fill-opacity=".4" filter="url(#soft)"') + fuse + big + spark(31, -88))

    # The fuse: a rope whose picture repeats.
    strands = "".join(path(f"M{x} 26C{x + 8} 26 {x + 8} 6 {x + 18} 6", "none", f'stroke="#8a5228" stroke-width="4" {LINE}') for x in range(-16, 68, 16))
    sheet.part("Rope", 0, 0, 64, 32, '<rect y="2" width="64" height="28" fill="#4a2410"/><rect y="6" width="64" height="20" fill="url(#rope)"/>' + strands + '<rect y="2" width="64" height="4" fill="#4a2410"/><rect y="26" width="64" height="4" fill="#4a2410"/>', 'data-own="1"')

    # Frost that grows from the edges of any screen, and its crystals.
    frost = '<rect width="400" height="400" fill="url(#cold)"/>'
    for side in range(4):
        spikes = ""
        for x in range(0, 400, 25):
            reach, lean = rng.uniform(14, 44), rng.uniform(-10, 10)
            spikes += f"M{x - 4} 0L{x + 12 + lean:.0f} {reach:.0f}L{x + 29} 0Z"
        frost += path(spikes, "url(#ice)", f'fill-opacity=".62" stroke="#fff" stroke-opacity=".8" stroke-width="2" {LINE} transform="rotate({side * 90} 200 200)"')
    sheet.part("Frost", 0, 0, 400, 400, frost, 'data-own="1" data-border="150,150,150,150"')
    flake = "".join(path("M0 0V-40M0 -16L-10 -26M0 -16L10 -26M0 -28L-8 -36M0 -28L8 -36", "none", f'stroke="#fff" stroke-width="6" {LINE} transform="rotate({a})"') for a in range(0, 360, 60))
    sheet.part("Flake", -48, -48, 96, 96, flake)


if __name__ == "__main__":
    main()
