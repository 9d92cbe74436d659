#!/usr/bin/env python3
"""Writes the sprites of the constellations on the title screen. North is up and east on the left, as in the sky:

    tools/sprites/figures.py And Aql Cyg Her Lib UMi Vir > content/sprites/sky/figures.xml
"""
import csv
import json
import math
import sys
from pathlib import Path

SIZE = 440    # width and height of each sprite, in canvas units
sky = Path(__file__).parents[2] / "content/sky"
stars = {int(row["id"]): (math.radians(float(row["ra"]) * 15), math.radians(float(row["dec"])), float(row["mag"]))
         for row in csv.DictReader((sky / "stars.csv").open())}
figures = {figure["name"]: [(line["p0"], line["p1"]) for line in figure["lines"]] for figure in json.loads((sky / "constellations.json").read_text())}


def unit(ra, dec):
    return (math.cos(dec) * math.cos(ra), math.cos(dec) * math.sin(ra), math.sin(dec))


def dot(a, b):
    return sum(x * y for x, y in zip(a, b))


def places(ids):
    """Returns the positions of a constellation's stars in its sprite, by star id.

    The stars are projected onto a plane that touches the sky in the middle of the constellation.
    """
    middle = [sum(axis) for axis in zip(*(unit(*stars[id][:2]) for id in ids))]
    ra, dec = math.atan2(middle[1], middle[0]), math.atan2(middle[2], math.hypot(*middle[:2]))
    east, north = (-math.sin(ra), math.cos(ra), 0), (-math.sin(dec) * math.cos(ra), -math.sin(dec) * math.sin(ra), math.cos(dec))
    flat = {id: (-dot(unit(*stars[id][:2]), east), -dot(unit(*stars[id][:2]), north)) for id in ids}
    left, right = min(x for x, _ in flat.values()), max(x for x, _ in flat.values())
    top, bottom = min(y for _, y in flat.values()), max(y for _, y in flat.values())
    scale = (SIZE - 60) / max(right - left, bottom - top)
    return {id: ((x - (left + right) / 2) * scale, (y - (top + bottom) / 2) * scale) for id, (x, y) in flat.items()}


print("<!-- The constellations on the title screen. tools/sprites/figures.py writes this file. -->\n<sprites>")
print('    <template name="glow" size="1"><g transform="scale($size)"><circle r="10" fill="#9DB2FF" opacity="0.18"/>'
      '<circle r="5.5" fill="#C9D5FF" opacity="0.35"/><circle r="2.6" fill="#FFFFFF"/></g></template>')
for name in sys.argv[1:]:
    lines = [line for line in figures[name] if line[0] in stars and line[1] in stars]
    at = places({id for line in lines for id in line})
    path = "".join(f"M{at[a][0]:.0f} {at[a][1]:.0f}L{at[b][0]:.0f} {at[b][1]:.0f}" for a, b in lines)
    print(f'    <sprite name="info-{name.lower()}" size="{SIZE}" density="1">')
    print(f'        <path d="{path}" fill="none" stroke="#6F86F5" stroke-width="2" opacity="0.85"/>')
    for id, (x, y) in sorted(at.items()):
        print(f'        <glow size="{max(0.8, 2.2 - stars[id][2] * 0.3):.1f}" transform="translate({x:.0f} {y:.0f})"/>')
    print("    </sprite>")
print("</sprites>")
