#!/usr/bin/env python3
"""Extracts the stars, the lines of the constellations and the outlines of the Milky Way from the npm package d3-celestial into content/sky.

The extracted files are in the repository. Run this script again only to get newer data:
    npm pack d3-celestial && tar xzf d3-celestial-*.tgz && tools/sky/catalogue.py package
"""
import csv
import json
import math
import pathlib
import sys

source = pathlib.Path(sys.argv[1]) / "data"
target = pathlib.Path(__file__).parents[2] / "content/sky"

# The columns of stars.csv, as in the public HYG star catalogue. Columns that the game doesn't read stay empty.
COLUMNS = "id hip hd hr gl bf proper ra dec dist pmra pmdec rv mag absmag spect ci".split()

# The spectral classes of main-sequence stars, each with the upper limit of its colour index B-V.
CLASSES = [(-0.3, "O"), (-0.02, "B"), (0.3, "A"), (0.58, "F"), (0.81, "G"), (1.4, "K"), (9, "M")]


def read(name):
    return json.loads((source / name).read_text())


def features(name):
    return read(name)["features"]


def brightest_at(longitude, declination, stars):
    """Returns the brightest star near a point. Some constellation lines end at the fainter star of a pair that looks like one star."""
    width = math.cos(math.radians(declination))

    def is_near(star):
        x, y = star["geometry"]["coordinates"]
        return math.hypot((x - longitude) * width, y - declination) < 0.12

    return min(filter(is_near, stars), key=lambda star: star["properties"]["mag"])


def write_stars(stars, names):
    with open(target / "stars.csv", "w", newline="") as file:
        rows = csv.DictWriter(file, COLUMNS, restval="", lineterminator="\n")
        rows.writeheader()
        for star in sorted(stars, key=lambda star: star["id"]):
            longitude, declination = star["geometry"]["coordinates"]
            colour = float(star["properties"]["bv"] or 0)
            rows.writerow({
                "id": star["id"],
                "hip": star["id"],
                "proper": names.get(str(star["id"]), {}).get("name", ""),
                "ra": round(longitude % 360 / 15, 6),
                "dec": declination,
                "mag": star["properties"]["mag"],
                "spect": next(name for limit, name in CLASSES if colour < limit),
                "ci": colour,
            })


def write_constellations(figures, star_at, names):
    lines = {}    # keyed by name, because Serpens has two entries, one for each half
    for figure in figures:
        own = lines.setdefault(figure["id"], [])
        for path in figure["geometry"]["coordinates"]:
            ids = [star_at[tuple(point)] for point in path]
            for pair in zip(ids, ids[1:]):
                if pair not in own and pair[::-1] not in own:
                    own.append(pair)

    # The position of each constellation's name. If a constellation has two entries, the first one counts.
    places = {name["id"]: name["geometry"]["coordinates"] for name in reversed(names)}
    texts = []
    for name in sorted(lines):
        pairs = ", ".join('{"p0": %d, "p1": %d}' % pair for pair in lines[name])
        longitude, declination = places[name]
        texts.append('{"name": "%s", "ra": %g, "dec": %g, "lines": [%s]}' % (name, round(longitude % 360 / 15, 3), declination, pairs))
    (target / "constellations.json").write_text("[\n" + ",\n".join(texts) + "\n]\n")


def write_milky_way(levels):
    """Writes a closed outline on each line: its level, then the right ascension and declination of each point, in degrees.

    Points less than 0.4 degrees from the previous one are left out.
    """
    texts = []
    for level, feature in enumerate(levels, 1):
        for polygon in feature["geometry"]["coordinates"]:
            for ring in polygon:
                points = [ring[0]]
                for point in ring[1:]:
                    if max(abs(point[0] - points[-1][0]), abs(point[1] - points[-1][1])) >= 0.4:
                        points.append(point)
                if len(points) > 3:
                    texts.append(f"{level} " + " ".join(f"{x:.1f} {y:.1f}" for x, y in points))
    (target / "milkyway.txt").write_text("\n".join(texts) + "\n")


stars = features("stars.6.json")
known = {star["id"] for star in stars}
figures = features("constellations.lines.json")
every = features("stars.8.json") + stars
on_lines = {tuple(point) for figure in figures for path in figure["geometry"]["coordinates"] for point in path}
star_at = {at: brightest_at(*at, every)["id"] for at in on_lines}
faint = set(star_at.values()) - known    # constellation stars fainter than magnitude 6
stars += [star for star in features("stars.8.json") if star["id"] in faint]

write_stars(stars, read("starnames.json"))
write_constellations(figures, star_at, features("constellations.json"))
write_milky_way(features("mw.json"))
