#!/usr/bin/env python3
"""Lays out the maps of the campaign: scenes seen from high above, each with a road and the places of its levels.

    tools/maps/make        writes the scenes, takes their pictures and puts them into content/maps

A map is drawn by a road in coordinates of its middle part (0, 0 is the top left of 1440 x 960); everything else follows the biome.
The pictures are wider, for wide windows.
"""
import functools, json, math, os, random, sys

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


@functools.cache
def course(corners): return [ground(*p) for p in smooth(corners, 6)]


def from_water(point, water):
    """How far a point of the ground is from the nearest shore; less than 0 in the water."""
    best = 99
    for shape in water:
        if "line" in shape: best = min(best, distance(point, course(tuple(map(tuple, shape["line"])))) - shape["width"])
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


def shores(water, roads):
    """No pond is an egg: bays lie round it where they leave the road dry."""
    ways, bays = [[ground(*p) for p in road] for road in roads], []
    for number, shape in enumerate(water):
        if "line" in shape or min(shape["size"]) < 0.6: continue
        (x, y), (wide, deep) = shape["at"], shape["size"]
        for turn, size in ((0.4, 0.62), (2.5, 0.55), (4.3, 0.5)):
            angle = turn + number * 1.7
            bay = {"at": [round(x + wide * 46 * math.cos(angle)), round(y + deep * 34 * math.sin(angle))], "size": [round(wide * size, 2), round(deep * size, 2)]}
            if all(from_water(p, [bay]) > 0.75 for way in ways for p in way): bays.append(bay)
    return [*water, *bays]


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
            on, hidden = ground(*at), [ground(at[0], at[1] - foot * high) for high in (75, 150)]  # what stands behind it is no road either
            return (all(distance(place, way) > 0.45 for place in hidden for way in ways) and from_water(on, water) > SHORE + foot and all(distance(on, way) > 0.5 + foot for way in ways) and all(math.dist(on, label) > foot + 0.1 for label in labels)
                    and all(math.dist(on, other) > foot + room for other, room in taken))
        near = ([round(prop["at"][0] + r * math.cos(a / 8 * math.pi)), round(prop["at"][1] + r * 0.7 * math.sin(a / 8 * math.pi))] for r in range(0, 700, 12) for a in range(16))
        found = next((at for at in near if 40 < at[0] < 1400 and 190 < at[1] < 860 and is_free(at)), None)
        if not found: raise SystemExit(f"there is no dry place for {prop['prop']} near {prop['at']}")
        prop["at"] = found
        taken.append((ground(*found), foot))


def way_out(curve, water):
    """Where the end of a road goes on until it leaves the picture: the shortest and straightest dry way that doesn't come near the rest of the road. None if that lies round it."""
    end = curve[-1]
    ahead = unit([e - b for b, e in zip(curve[-4], end)])
    bent = [e + a * 110 for e, a in zip(end, ahead)]

    def effort(border):
        on = unit([b - e for b, e in zip(border, end)])
        return math.dist(border, end) * (1.6 - sum(a * b for a, b in zip(on, ahead)))
    rest = [ground(*p) for p in curve if math.dist(p, end) > 130]
    borders = [[x, y] for x in range(-300, 1741, 60) for y in (-90, 1050)] + [[x, y] for x in (-520, 1960) for y in range(150, 960, 45)]
    for border in sorted(borders, key=effort):
        aside = [(e + b) / 2 + s * 0.07 * (o - p) for e, b, s, o, p in zip(bent, border, (1, -1), reversed(border), reversed(bent))]
        way = smooth([end, bent, aside, border], 12)
        on = [ground(*p) for p in way]
        if all(from_water(p, water) > 0.5 for p in on) and all(distance(p, rest) > 1.5 for p in on): return way
    return None


def trodden(curve, width):
    """A road is nowhere as wide as a step further on."""
    chance = random.Random(5)
    places = [ground(*p) for p in along(curve, [i / 60 for i in range(61)])]
    return [{"ellipse": [round(x + chance.uniform(-0.12, 0.12), 2), round(y + chance.uniform(-0.1, 0.1), 2), *[round(width * chance.uniform(0.85, 1.3), 2)] * 2]} for x, y in places[1:-1]]


def clearing(x, y):
    return [{"ellipse": [round(x + right, 2), round(y + down, 2), wide, deep]} for right, down, wide, deep in ((0, 0, 0.82, 0.6), (-0.38, 0.2, 0.5, 0.42), (0.42, -0.16, 0.5, 0.46), (0.2, 0.34, 0.44, 0.3))]


def wayside(scatter):
    """What grows over the edge of a road, and the stones that lie there: as elsewhere in the land, but more of it."""
    beside = {"grass": {"number": 2600, "scale": [0.5, 0.9], "fromPath": [-0.05, 0.2], "clumped": 0.35}, "pebble": {"number": 1300, "scale": [0.5, 1.5], "fromPath": [-0.1, 0.12], "clumped": 0.46}}
    like = {rule["prop"]: rule for rule in scatter if rule.get("scale", [0, 0])[1] < 1.2}
    stones = next((rule["colours"] for rule in scatter if rule["prop"] in ("pebble", "bare_rock", "rock") and "colours" in rule), {"rock": "#b9a58a"})
    like["pebble"] = {"prop": "pebble", "within": scatter[0]["within"], "fromShore": [0.3, 99], "colours": stones}
    return [like[prop] | more | {"seed": 60 + i} for i, (prop, more) in enumerate(beside.items()) if prop in like]


def line(points): return [round(v, 2) for x, y in points for v in ground(x, y)]


def make(name, biome, road, water=(), props=(), stops=None, more=None, roads=()):
    """stops: the places, if they are not to be spread evenly along the road; roads: others that lead to them."""
    curve = smooth(road)
    places = stops or along(curve, [i / (PLACES - 1) for i in range(PLACES)])
    ways = [smooth(way, 6) for way in roads]
    water = with_ponds(water)
    if not stops:
        water = shores(water, [curve])
        apart = min((max(abs(a[0] - b[0]) / 150, abs(a[1] - b[1]) / 125), a, b) for i, a in enumerate(places[1::2]) for b in places[1::2][i+1:])
        if apart[0] < 1.03: raise SystemExit(f"two levels of {name} are too close: {apart}")
        if any(from_water(ground(*p), water) < 0.3 for p in curve): raise SystemExit(f"the road of {name} runs through water")
        ways = [way for way in (way_out(curve[::-1], water), way_out(curve, water)) if way]
        settle(props, [curve, *ways], water, places[1::2])
    elif roads:
        settle(props, [curve, *ways], water, places)
    scene = json.loads(json.dumps(biome))
    scene["cameras"] = {"main": CAMERA}
    scene["ground"] |= {"size": 62, "points": 4096}
    path = scene["ground"]["path"]
    path["edge"] = 0.14  # a road is as wide here as the soft edge of a battlefield
    width = path.pop("width", 0.42)
    path["area"] = [{"line": line(along(curve, [i / 100 for i in range(101)])), "width": width * 0.9}, *trodden(curve, width)]
    path["area"] += [shape for place in stops or places[-1:] for shape in clearing(*ground(*place))]
    path["area"] += [{"line": line(way), "width": 0.28} for way in ways]
    if water:
        scene["ground"]["liquid"] |= {"finer": 2.2, "area": [
            {"line": line(smooth(shape["line"], 6)), "width": shape["width"]} if "line" in shape
            else {"ellipse": [*ground(*shape["at"]), *shape["size"]]} for shape in water]}
    else:
        scene["ground"].pop("liquid", None)
    scene["props"] = [{**prop, "at": [ground(*prop["at"])[0], prop.get("high", 0), ground(*prop["at"])[1]]} for prop in props]
    for prop in scene["props"]: prop.pop("high", None)
    # Levels need room around them, and something that stands in front would hide them.
    scene["scatter"] = [{"spacing": 0, **rule} for rule in scene["scatter"] + wayside(scene["scatter"])]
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
