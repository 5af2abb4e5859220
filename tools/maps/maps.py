#!/usr/bin/env python3
"""Lays out the maps of the campaign: scenes seen from high above, each with a road and the places of its levels.

    tools/maps/make        writes the scenes, takes their pictures and puts them into content/maps

A map is drawn by a road in coordinates of its middle part (0, 0 is the top left of 1440 x 960); everything else follows the biome.
The pictures are wider, for wide windows.
"""
import json, math, os, sys

WIDTH, HEIGHT = 1440, 960
CAMERA = {"from": [0, 24, 17.5], "to": [0, 0, -0.6], "fieldOfView": 32}
ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content")
PLACES = 16


def sub(a, b): return [p - q for p, q in zip(a, b)]
def cross(a, b): return [a[1]*b[2]-a[2]*b[1], a[2]*b[0]-a[0]*b[2], a[0]*b[1]-a[1]*b[0]]
def unit(a):
    length = math.sqrt(sum(p * p for p in a))
    return [p / length for p in a]


def ground(x, y):
    """The place on the ground that a point of the picture shows."""
    forward = unit(sub(CAMERA["to"], CAMERA["from"]))
    right = unit(cross(forward, [0, 1, 0]))
    up = cross(right, forward)
    high = math.tan(math.radians(CAMERA["fieldOfView"] / 2))
    across, along = (x / WIDTH * 2 - 1) * high * WIDTH / HEIGHT, (1 - y / HEIGHT * 2) * high
    ray = [f + r * across + u * along for f, r, u in zip(forward, right, up)]
    way = -CAMERA["from"][1] / ray[1]
    return [round(CAMERA["from"][0] + ray[0] * way, 2), round(CAMERA["from"][2] + ray[2] * way, 2)]


def smooth(corners, steps=10):
    """A curve through all corners."""
    ends = [corners[0], *corners, corners[-1]]
    curve = []
    for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
        for i in range(steps):
            t = i / steps
            curve.append([0.5 * (2*q + (r-p)*t + (2*p-5*q+4*r-s)*t*t + (3*q-p-3*r+s)*t*t*t) for p, q, r, s in zip(a, b, c, d)])
    return curve + [corners[-1]]


def along(curve, shares):
    """Points at shares of the curve's length."""
    lengths = [0]
    for a, b in zip(curve, curve[1:]): lengths.append(lengths[-1] + math.dist(a, b))
    found = []
    for share in shares:
        want, i = share * lengths[-1], 1
        while i < len(lengths) - 1 and lengths[i] < want: i += 1
        t = (want - lengths[i-1]) / max(1e-6, lengths[i] - lengths[i-1])
        found.append([curve[i-1][k] + (curve[i][k] - curve[i-1][k]) * t for k in (0, 1)])
    return found


def line(points): return [round(v, 2) for x, y in points for v in ground(x, y)]


def make(name, biome, road, water=(), props=(), stops=None, more=None):
    """stops: the places, if they are not to be spread evenly along the road."""
    curve = smooth(road)
    places = stops or along(curve, [i / (PLACES - 1) for i in range(PLACES)])
    scene = json.loads(json.dumps(biome))
    scene["cameras"] = {"main": CAMERA}
    scene["ground"]["size"] = 62
    path = scene["ground"]["path"]
    # The road comes from somewhere and ends where the last level stands.
    path["area"] = [{"line": line(along(curve, [i / 44 for i in range(45)])), "width": path.pop("width", 0.42)}]
    path["area"] += [{"ellipse": [*ground(x, y), 0.85, 0.85]} for x, y in (stops or (places[0], places[-1]))]
    if water:
        scene["ground"]["liquid"] |= {"area": [
            {"line": line(smooth(shape["line"], 6)), "width": shape["width"]} if "line" in shape
            else {"ellipse": [*ground(*shape["at"]), *shape["size"]]} for shape in water]}
    else:
        scene["ground"].pop("liquid", None)
    scene["props"] = [{**prop, "at": [ground(*prop["at"])[0], prop.get("high", 0), ground(*prop["at"])[1]]} for prop in props]
    for prop in scene["props"]: prop.pop("high", None)
    # Levels need room around them, and something that stands in front would hide them.
    scene["scatter"] = [{"spacing": 0, **rule} for rule in scene["scatter"]]
    scene |= more or {}
    write(f"scenes/map_{name}.json", scene)
    write(f"maps/{name}.json", {"places": [round(v) for place in places for v in place]})


def write(path, data):
    path = os.path.join(ROOT, path)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, "w") as file:
        def text(value, depth=0):  # two levels unfolded
            if depth < 2 and isinstance(value, (dict, list)) and value and not isinstance(next(iter(value)), int):
                items = value.items() if isinstance(value, dict) else [(None, v) for v in value]
                pad = "  " * (depth + 1)
                rows = [pad + (json.dumps(k) + ": " if k is not None else "") + text(v, depth + 1) for k, v in items]
                ends = "{}" if isinstance(value, dict) else "[]"
                return ends[0] + "\n" + ",\n".join(rows) + "\n" + "  " * depth + ends[1]
            return json.dumps(value)
        file.write(text(data) + "\n")


sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from lands import lands  # noqa: E402  (the maps themselves)

for land in lands: make(**land)
