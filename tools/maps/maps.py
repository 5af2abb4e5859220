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


FOOT = {"store": 1.5, "stall": 1.7, "barracks": 1.9, "prison": 1.9, "windmill": 1.5, "fountain": 1.4, "arch": 1.6, "timber_house": 1.5, "far_keep": 2.4, "colossus_head": 1.7,
        "alchemy_tower": 1.4, "portal_ring": 1.7, "star_gate": 1.8, "floating_island": 1.8, "flower": 0.09, "mushrooms": 0.11, "rock": 0.6}
SHORE = 0.45
LABELS = [[-75, -50], [75, -50], [-75, 95], [75, 95], [0, 30], [0, 95], [-75, 20], [75, 20]]


def distance(point, line):
    """From a point of the ground to a line of such points."""
    best = 99
    for (ax, ay), (bx, by) in zip(line, line[1:]):
        long = (bx-ax)**2 + (by-ay)**2
        t = min(1, max(0, ((point[0]-ax)*(bx-ax) + (point[1]-ay)*(by-ay)) / long)) if long else 0
        best = min(best, math.dist(point, [ax + (bx-ax)*t, ay + (by-ay)*t]))
    return best


def from_water(point, water):
    """How far a point of the ground is from the nearest shore; less than 0 in the water."""
    best = 99
    for shape in water:
        if "line" in shape: best = min(best, distance(point, [ground(*p) for p in smooth(shape["line"], 6)]) - shape["width"])
        else:
            (x, y), (wide, deep) = ground(*shape["at"]), shape["size"]
            reach = math.hypot((point[0]-x) / wide, (point[1]-y) / deep)
            best = min(best, (reach - 1) * min(wide, deep))
    return best


def with_ponds(water):
    """A river that ends within the land ends in a pond."""
    ponds = []
    for shape in water:
        for x, y in (shape["line"][0], shape["line"][-1]) if "line" in shape else ():
            if 0 < x < WIDTH and 0 < y < HEIGHT and from_water(ground(x, y), [other for other in water if other is not shape]) > -0.1:
                ponds.append({"at": [x, y], "size": [shape["width"] * 3.4, shape["width"] * 2]})
    return [*water, *ponds]


def settle(props, roads, water, places):
    """Things stand on dry ground beside the road, apart from each other and from the levels with their names: each goes to the nearest such place."""
    ways, taken = [[ground(*p) for p in road] for road in roads], []
    labels = [ground(x + dx, y + dy) for x, y in places for dx, dy in LABELS]
    for prop in props:
        if prop.pop("stays", False): continue
        if prop["prop"] == "boat":
            if from_water(ground(*prop["at"]), water) > 0: raise SystemExit(f"a boat stands on dry land at {prop['at']}")
            continue
        foot = FOOT.get(prop["prop"], 0.9) * prop["scale"]

        def is_free(at):
            on = ground(*at)
            return (from_water(on, water) > SHORE + foot and all(distance(on, way) > 0.5 + foot for way in ways) and all(math.dist(on, label) > foot + 0.1 for label in labels)
                    and all(math.dist(on, other) > foot + room for other, room in taken))
        near = ([round(prop["at"][0] + r * math.cos(a / 8 * math.pi)), round(prop["at"][1] + r * 0.7 * math.sin(a / 8 * math.pi))] for r in range(0, 420, 12) for a in range(16))
        found = next((at for at in near if 40 < at[0] < 1400 and 190 < at[1] < 860 and is_free(at)), None)
        if not found: raise SystemExit(f"there is no dry place for {prop['prop']} near {prop['at']}")
        prop["at"] = found
        taken.append((ground(*found), foot))


def line(points): return [round(v, 2) for x, y in points for v in ground(x, y)]


def make(name, biome, road, water=(), props=(), stops=None, more=None, roads=()):
    """stops: the places, if they are not to be spread evenly along the road; roads: others that lead to them."""
    curve = smooth(road)
    places = stops or along(curve, [i / (PLACES - 1) for i in range(PLACES)])
    water = with_ponds(water)
    if not stops:
        if any(from_water(ground(*p), water) < 0.3 for p in curve): raise SystemExit(f"the road of {name} runs through water")
        settle(props, [curve], water, places[1::2])
    elif roads:
        settle(props, [curve, *(smooth(way) for way in roads)], water, places)
    scene = json.loads(json.dumps(biome))
    scene["cameras"] = {"main": CAMERA}
    scene["ground"]["size"] = 62
    path = scene["ground"]["path"]
    # The road comes from somewhere and ends where the last level stands.
    path["area"] = [{"line": line(along(curve, [i / 44 for i in range(45)])), "width": path.pop("width", 0.42)}]
    path["area"] += [{"ellipse": [*ground(x, y), 0.85, 0.85]} for x, y in (stops or (places[0], places[-1]))]
    path["area"] += [{"line": line(smooth(way, 6)), "width": 0.3} for way in roads]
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
