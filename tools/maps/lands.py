"""The lands of the campaign: each has a map for the levels of each of its dungeons and one that shows the whole area."""

ALL = [-23, -16, 23, 11]
WIDER = 1.5   # how much more room there is than in the middle part that every window shows


def tree(number, leaf, light, seed, scale=(0.42, 0.66), clumped=0.4, trunk="#6a4a3a"):
    return {"prop": "tree", "isFar": True, "number": round(number * WIDER), "within": ALL, "scale": list(scale), "spacing": 0.95, "clumped": clumped,
            "count": 150, "seed": seed, "fromPath": [0.95, 99], "fromShore": [0.4, 99], "colours": {"leaf": leaf, "leafLight": light, "trunk": trunk}}


def some(prop, number, seed=1, scale=(0.6, 1.0), colours=None, **more):
    rule = {"prop": prop, "number": round(number * WIDER), "within": ALL, "scale": list(scale), "fromPath": [0.35, 99], "fromShore": [0.4, 99], "seed": seed}
    if colours: rule["colours"] = colours
    return rule | more


def thing(prop, x, y, scale=1.0, turn=0, colours=None, **more):
    made = {"prop": prop, "at": [x, y], "scale": scale, "turn": [0, turn, 0]}
    if colours: made["colours"] = colours
    return made | more


PLAINS = {
    "title": "Map of the plains", "figureSize": 0.42,
    "sky": {"top": "#3f8fd0", "middle": "#9ad0ea", "horizon": "#ffe9c4"},
    "sun": {"direction": [-0.6, 0.72, 0.42], "colour": [1.08, 0.88, 0.62], "shadowReach": 19},
    "ambient": {"sky": [0.38, 0.47, 0.70], "ground": [0.30, 0.25, 0.26], "rim": [0.25, 0.34, 0.48]},
    "fog": {"colour": "#a9cfe4", "towardsSun": "#ffe0b0", "start": 30, "density": 0.012, "falloff": 0, "most": 0.5},
    "finish": {"glow": 0.38, "saturation": 1.08, "contrast": 0.26, "vignette": 0.34},
    "ground": {
        "tones": ["#3b7440", "#4a8a3e", "#66a548", "#86ba52"],
        "path": {"tones": ["#c79a62", "#dcb57c", "#ecca92"], "ragged": 0.12, "width": 0.36,
                 "flagstones": {"tones": ["#c3a584", "#e6cfa6"], "joint": "#a9794c", "stoneSize": 0.6, "coverage": 0.4}},
        "liquid": {"ragged": 0.48, "shallow": "#57ccd0", "deep": "#1a76b4", "shore": ["#e2c58c", "#f0dba8"], "shoreWidth": 0.4},
    },
    "scatter": [
        tree(46, "#4f9a3a", "#a5d052", 1), tree(16, "#d9789a", "#ffc2d4", 2, clumped=0.5), tree(12, "#c7742e", "#f2b54a", 3, clumped=0.5),
        some("pine", 44, 4, (0.45, 0.75), isFar=True, spacing=0.8, clumped=0.4, fromPath=[0.6, 99]),
        some("bush", 40, 5, (0.3, 0.5), spacing=0.6, clumped=0.3),
        some("rock", 18, 6, (0.22, 0.4), {"rock": "#a9a4ac"}, spacing=0.8),
        some("grass", 2600, 7, (0.5, 0.9), fromPath=[0.05, 99], variants=10),
        some("flower", 150, 8, isFar=True, clumped=0.45), some("flower", 150, 9, colours={"petal": "#ffcf4a", "heart": "#f08a3a"}, isFar=True, clumped=0.5),
        some("flower", 100, 10, colours={"petal": "#b79bff"}, isFar=True, clumped=0.5),
    ],
}

WOODS = PLAINS | {
    "title": "Map of the woods",
    "sun": {"direction": [0.62, 0.70, 0.40], "colour": [1.2, 0.84, 0.50], "shadowReach": 19},
    "ambient": {"sky": [0.40, 0.40, 0.58], "ground": [0.36, 0.24, 0.22], "rim": [0.40, 0.32, 0.30]},
    "fog": {"colour": "#f0cf9c", "towardsSun": "#ffdc9a", "start": 30, "density": 0.012, "falloff": 0, "most": 0.5},
    "ground": {
        "tones": ["#7a5232", "#966436", "#ae7c40", "#c4984c"],
        "path": {"tones": ["#c7a078", "#dcbc92", "#eed4ac"], "ragged": 0.14, "width": 0.36,
                 "flagstones": {"tones": ["#c9b09a", "#e9d6ba"], "joint": "#9a7250", "stoneSize": 0.6, "coverage": 0.35}},
        "liquid": {"ragged": 0.48, "shallow": "#7fc4c0", "deep": "#2f7a94", "shore": ["#a98a62", "#c9a878"], "shoreWidth": 0.4},
    },
    "scatter": [
        tree(60, "#c4562a", "#f7a53c", 1, (0.46, 0.74), 0.34, "#5f4238"), tree(34, "#d88a2a", "#ffd25a", 2, (0.46, 0.7), 0.34, "#5f4238"),
        tree(20, "#a83a34", "#e8603a", 3, (0.46, 0.7), 0.4, "#5f4238"), tree(16, "#8f9a3c", "#e2c94e", 4, clumped=0.4, trunk="#5f4238"),
        some("bush", 36, 5, (0.3, 0.5), {"leaf": "#b8722a", "leafLight": "#f0b045"}, spacing=0.6, clumped=0.3),
        some("mushrooms", 60, 6, (0.7, 1.3), isFar=True, spacing=0.5),
        some("rock", 20, 7, (0.22, 0.42), {"rock": "#8f8590", "moss": "#b98a3e"}, spacing=0.8),
        some("grass", 2200, 8, (0.5, 0.9), {"grass": "#a87234", "grassLight": "#e6bc5a"}, fromPath=[0.05, 99], variants=10),
        some("fallen_leaves", 420, 9, (0.6, 1.0), fromPath=[-1, 99], variants=8),
    ],
}

FLATS = PLAINS | {
    "title": "Map of the flats",
    "sun": {"direction": [0.42, 0.70, 0.50], "colour": [0.98, 0.72, 0.62], "shadowReach": 19},
    "ambient": {"sky": [0.40, 0.42, 0.68], "ground": [0.24, 0.28, 0.34], "rim": [0.34, 0.30, 0.46]},
    "fog": {"colour": "#a888a0", "towardsSun": "#e8a08a", "start": 29, "density": 0.02, "falloff": 0, "most": 0.5},
    "finish": {"glow": 0.6, "saturation": 1.14, "contrast": 0.28, "vignette": 0.38},
    "ground": {
        "tones": ["#35564a", "#43704e", "#5c8a52", "#7da05a"],
        "path": {"tones": ["#a58c6c", "#c0a67e", "#d8c094"], "ragged": 0.14, "width": 0.36,
                 "flagstones": {"tones": ["#a89a94", "#cfc0ac"], "joint": "#6a5448", "stoneSize": 0.6, "coverage": 0.5}},
        "liquid": {"ragged": 0.5, "shallow": "#5fc0b0", "deep": "#2a6a8a", "foam": "#bfe8d0", "shore": ["#5a5a44", "#7a7a54"], "shoreWidth": 0.35},
    },
    "scatter": [
        some("bare_tree", 26, 1, (0.5, 0.85), {"trunk": "#6a5468", "moss": "#8fae72"}, isFar=True, spacing=1.3, fromPath=[0.7, 99], fromShore=[0, 99]),
        tree(40, "#3f7a6a", "#8fc08a", 2, clumped=0.42, trunk="#5a4a58"), tree(14, "#7a5a9a", "#c79ae0", 3, clumped=0.46, trunk="#5a4a58"),
        some("mushrooms", 70, 4, (0.9, 2.0), {"cap": "#5fd8c8", "spots": "#d8fff0"}, isFar=True, spacing=0.6),
        some("mushrooms", 40, 5, (0.9, 2.0), {"cap": "#c07ae8", "spots": "#ffe0ff"}, isFar=True, spacing=0.6),
        some("reeds", 260, 6, (0.5, 0.9), isFar=True, fromShore=[-0.4, 0.3], variants=8), some("lily", 90, 7, (0.6, 1.1), isFar=True, spacing=0.5, fromShore=[-99, -0.3]),
        some("rock", 22, 8, (0.22, 0.42), {"rock": "#7a7a90", "moss": "#8fae6a"}, spacing=0.8),
        some("grass", 2200, 9, (0.5, 0.9), {"grass": "#46684a", "grassLight": "#96b068"}, fromPath=[0.05, 99], variants=10),
    ],
}

EMBERS = PLAINS | {
    "title": "Map of the ember hills",
    "sun": {"direction": [-0.30, 0.80, 0.42], "colour": [1.05, 0.74, 0.60], "shadowReach": 19},
    "ambient": {"sky": [0.36, 0.32, 0.50], "ground": [0.56, 0.26, 0.18], "rim": [0.50, 0.26, 0.20]},
    "fog": {"colour": "#7a2c28", "towardsSun": "#c85a30", "start": 30, "density": 0.014, "falloff": 0, "most": 0.5},
    "finish": {"glow": 0.6, "saturation": 1.12, "contrast": 0.28, "vignette": 0.42},
    "ground": {
        "tones": ["#4a3440", "#5c404a", "#704e54", "#866064"],
        "path": {"tones": ["#a9847a", "#c4a092", "#dcbcaa"], "ragged": 0.14, "width": 0.36,
                 "flagstones": {"tones": ["#a98c8c", "#d0b2a8"], "joint": "#6a4444", "stoneSize": 0.6, "coverage": 0.7}},
        "liquid": {"ragged": 0.4, "shallow": "#ff8f1e", "deep": "#d83a10", "foam": "#5a2c28", "glow": 0.75, "shore": ["#3a1f24", "#5a2c2a"], "shoreWidth": 0.35},
    },
    "scatter": [
        some("basalt", 46, 1, (0.3, 0.7), {"rock": "#5a4456"}, spacing=1.2, clumped=0.3, fromPath=[0.7, 99]),
        some("spire", 22, 2, (0.5, 0.9), {"rock": "#6a4c58"}, spacing=1.3, fromPath=[0.8, 99]),
        some("crystal", 18, 3, (0.3, 0.6), {"crystal": "#ff8a4a"}, spacing=1), some("crystal", 12, 4, (0.3, 0.6), {"crystal": "#ff6a8a"}, spacing=1),
        some("bare_tree", 12, 5, (0.5, 0.8), {"trunk": "#3a2a34", "moss": "#8a4a3a"}, isFar=True, spacing=1.4, fromPath=[0.7, 99]),
        some("bare_rock", 130, 6, (0.12, 0.36), {"rock": "#6a5058"}, spacing=0.5), some("pebble", 260, 7, (0.4, 1.1), {"rock": "#9a7c76"}, fromPath=[-9, 99]),
    ],
}

CAVERN = PLAINS | {
    "title": "Map of the cavern",
    "sun": {"direction": [-0.30, 0.80, 0.42], "colour": [0.80, 0.92, 1.10], "shadowReach": 19},
    "ambient": {"sky": [0.36, 0.44, 0.74], "ground": [0.22, 0.36, 0.50], "rim": [0.30, 0.52, 0.64]},
    "fog": {"colour": "#2c5f8a", "towardsSun": "#5aa8c8", "start": 30, "density": 0.014, "falloff": 0, "most": 0.5},
    "finish": {"glow": 0.6, "saturation": 1.12, "contrast": 0.28, "vignette": 0.42},
    "ground": {
        "tones": ["#2f4068", "#3e5280", "#4e6696", "#627cae"],
        "path": {"tones": ["#8a9ecc", "#a4b6dc", "#c0d0ee"], "ragged": 0.12, "width": 0.36,
                 "flagstones": {"tones": ["#90a4d2", "#c4d4f2"], "joint": "#4a5c92", "stoneSize": 0.6, "coverage": 0.8}},
        "liquid": {"ragged": 0.4, "shallow": "#5ff0f0", "deep": "#1f7ad0", "foam": "#d8ffff", "glow": 0.4, "shore": ["#33456e", "#4a5f8e"], "shoreWidth": 0.35},
    },
    "scatter": [
        some("basalt", 40, 1, (0.3, 0.65), {"rock": "#4a5c8c"}, spacing=1.2, clumped=0.3, fromPath=[0.7, 99]),
        some("crystal", 34, 2, (0.35, 0.9), {"crystal": "#7fe0ff"}, spacing=1.1, fromPath=[0.6, 99]), some("crystal", 24, 3, (0.35, 0.8), {"crystal": "#b88aff"}, spacing=1.1, fromPath=[0.6, 99]),
        some("crystal", 12, 4, (0.35, 0.7), {"crystal": "#ff9ae0"}, spacing=1.1, fromPath=[0.6, 99]),
        some("mushrooms", 60, 5, (0.8, 1.8), {"cap": "#5fd8c8", "spots": "#d8fff0"}, isFar=True, spacing=0.6),
        some("bare_rock", 120, 6, (0.12, 0.36), {"rock": "#5a6ca0"}, spacing=0.5), some("pebble", 260, 7, (0.4, 1.1), {"rock": "#7a8cc0"}, fromPath=[-9, 99]),
    ],
}

DUNES = PLAINS | {
    "title": "Map of the dunes",
    "sun": {"direction": [-0.48, 0.80, 0.34], "colour": [1.20, 0.92, 0.58], "shadowReach": 19},
    "ambient": {"sky": [0.40, 0.46, 0.66], "ground": [0.42, 0.30, 0.24], "rim": [0.40, 0.38, 0.40]},
    "fog": {"colour": "#f2d8ac", "towardsSun": "#ffe6b0", "start": 30, "density": 0.012, "falloff": 0, "most": 0.5},
    "ground": {
        "tones": ["#d29a54", "#e2ae66", "#eec07c", "#f8d69a"],
        "path": {"tones": ["#b07c50", "#c08c60", "#d2a274"], "ragged": 0.16, "width": 0.36,
                 "flagstones": {"tones": ["#b98f74", "#dcbb98"], "joint": "#8a5a40", "stoneSize": 0.6, "coverage": 0.5}},
        "liquid": {"ragged": 0.48, "shallow": "#5fd0c4", "deep": "#1f86a8", "shore": ["#8fa852", "#d8c884"], "shoreWidth": 0.5},
    },
    "scatter": [
        some("palm", 26, 1, (0.42, 0.62), isFar=True, spacing=1.1, clumped=0.34, fromPath=[0.8, 99]),
        some("cactus", 46, 2, (0.3, 0.5), spacing=0.9, clumped=0.5, fromPath=[0.6, 99]),
        some("spire", 12, 3, (0.4, 0.8), {"rock": "#c8805a"}, spacing=1.6, fromPath=[1.0, 99]),
        some("broken_column", 12, 4, (0.3, 0.5), {"stone": "#e2bf98", "ivy": "#d8b070"}, spacing=1.4, fromPath=[0.7, 99]),
        some("bare_rock", 90, 5, (0.12, 0.4), {"rock": "#c89468"}, spacing=0.6), some("pebble", 240, 6, (0.4, 1.1), {"rock": "#c49a70"}, fromPath=[-9, 99]),
        some("grass", 420, 7, (0.5, 0.9), {"grass": "#b08a4a", "grassLight": "#e0c27a"}, fromPath=[0.05, 99], variants=8, clumped=0.5),
    ],
}

SNOWS = PLAINS | {
    "title": "Map of the snows",
    "sun": {"direction": [-0.5, 0.74, 0.42], "colour": [1.04, 0.92, 0.78], "shadowReach": 19},
    "ambient": {"sky": [0.44, 0.54, 0.78], "ground": [0.34, 0.38, 0.50], "rim": [0.36, 0.46, 0.62]},
    "fog": {"colour": "#c8dcf2", "towardsSun": "#ffeed8", "start": 30, "density": 0.012, "falloff": 0, "most": 0.5},
    "ground": {
        "tones": ["#b4cde6", "#cfe0f0", "#e4eef8", "#f6faff"],
        "path": {"tones": ["#7d6258", "#93766a", "#ab8f80"], "ragged": 0.14, "width": 0.36,
                 "flagstones": {"tones": ["#8f8690", "#b4acb4"], "joint": "#5c4a48", "stoneSize": 0.6, "coverage": 0.5}},
        "liquid": {"ragged": 0.3, "shallow": "#a8e8f8", "deep": "#4a9ad0", "foam": "#f4ffff", "shore": ["#c8dcf0", "#e8f4ff"], "shoreWidth": 0.4},
    },
    "scatter": [
        some("pine", 120, 1, (0.45, 0.8), {"leaf": "#3f7a86", "leafLight": "#eaf6ff"}, isFar=True, spacing=0.75, clumped=0.36, fromPath=[0.7, 99]),
        some("snow_heap", 60, 2, (0.3, 0.6), spacing=0.8), some("rock", 26, 3, (0.24, 0.46), {"rock": "#7f8aa8", "moss": "#f4faff"}, spacing=0.9),
        some("crystal", 14, 4, (0.3, 0.55), {"crystal": "#9fe8ff"}, spacing=1.2, fromPath=[0.6, 99]), some("pebble", 160, 5, (0.4, 1.0), {"rock": "#a8b4cc"}, fromPath=[-9, 99]),
    ],
}

ORCHARDS = PLAINS | {
    "title": "Map of the orchards",
    "ground": PLAINS["ground"] | {"tones": ["#6f8a34", "#8aa23c", "#a9b84a", "#c9c65c"]},
    "scatter": [
        tree(70, "#5f9a34", "#e0583a", 1, (0.4, 0.56), 0.3), tree(26, "#c88a2a", "#ffd25a", 2, (0.4, 0.56), 0.4), tree(14, "#5f9a34", "#c8d84a", 3, (0.4, 0.56)),
        some("barrel", 26, 4, (0.3, 0.45), spacing=0.8), some("crate", 18, 5, (0.3, 0.4), spacing=0.9), some("bush", 30, 6, (0.3, 0.5), {"leaf": "#7a8a34", "leafLight": "#d8c850"}, spacing=0.6),
        some("grass", 2200, 7, (0.5, 0.9), {"grass": "#7f8f34", "grassLight": "#d8cf60"}, fromPath=[0.05, 99], variants=10),
        some("flower", 200, 8, colours={"petal": "#e8503a", "heart": "#ffd25a"}, isFar=True, clumped=0.45), some("fallen_leaves", 160, 9, (0.6, 1.0), fromPath=[-1, 99], variants=8),
    ],
}

GIANTS = PLAINS | {
    "title": "Map of the giants' lawn",
    "sun": {"direction": [0.5, 0.74, 0.42], "colour": [0.92, 0.96, 0.74], "shadowReach": 19},
    "ambient": {"sky": [0.34, 0.44, 0.60], "ground": [0.22, 0.30, 0.26], "rim": [0.34, 0.46, 0.52]},
    "fog": {"colour": "#5a7484", "towardsSun": "#a8b890", "start": 29, "density": 0.02, "falloff": 0, "most": 0.5},
    "finish": {"glow": 0.5, "saturation": 1.12, "contrast": 0.32, "vignette": 0.44},
    "ground": PLAINS["ground"] | {"tones": ["#26543a", "#34703e", "#4a8a46", "#68a450"],
                                  "path": {"tones": ["#84745a", "#a08e70", "#bca886"], "ragged": 0.18, "width": 0.36}},
    "scatter": [
        some("grass", 520, 1, (3.2, 6.0), {"grass": "#2f7a3a", "grassLight": "#a4d84e"}, isFar=True, spacing=0.4, clumped=0.4, fromPath=[0.8, 99], variants=10),
        some("flower", 46, 2, (3.4, 5.6), {"petal": "#ffd84a", "heart": "#c8642a"}, isFar=True, spacing=1.3, fromPath=[0.8, 99]),
        some("flower", 34, 3, (3.4, 5.6), {"petal": "#ff9ad0", "heart": "#ffd25a"}, isFar=True, spacing=1.3, fromPath=[0.8, 99]),
        some("mushrooms", 26, 4, (2.4, 4.4), {"cap": "#e8703a", "spots": "#fff2dc"}, isFar=True, spacing=1.4, fromPath=[0.8, 99]),
        some("rock", 30, 5, (0.4, 1.0), spacing=1.1, fromPath=[0.6, 99]),
        some("grass", 2000, 6, (0.6, 1.1), {"grass": "#2f6a3a", "grassLight": "#7fb84a"}, fromPath=[0.05, 99], variants=10),
    ],
}

STILLNESS = FLATS | {
    "title": "Map of the Hush",
    "sun": {"direction": [0.2, 0.8, 0.46], "colour": [0.78, 0.86, 0.86], "shadowReach": 19},
    "ambient": {"sky": [0.42, 0.48, 0.58], "ground": [0.26, 0.30, 0.32], "rim": [0.34, 0.42, 0.42]},
    "fog": {"colour": "#a8b8b8", "towardsSun": "#d0d8c8", "start": 27, "density": 0.03, "falloff": 0, "most": 0.6},
    "finish": {"glow": 0.5, "saturation": 0.9, "contrast": 0.26, "vignette": 0.40},
    "ground": {
        "tones": ["#5a6e62", "#6c8070", "#80947c", "#98aa8c"],
        "path": {"tones": ["#a8aca6", "#bcc0b8", "#d0d4ca"], "ragged": 0.02, "width": 0.38,
                 "flagstones": {"tones": ["#a8b0ac", "#dce0d4"], "joint": "#6a7470", "stoneSize": 0.5, "coverage": 1}},
        "liquid": {"ragged": 0.08, "shallow": "#8fb0ac", "deep": "#3f5a66", "shore": ["#8a948c", "#b0b8ac"], "shoreWidth": 0.3},
    },
    "scatter": [
        some("bare_tree", 40, 1, (0.5, 0.8), {"trunk": "#6a7078", "moss": "#8fa090"}, isFar=True, spacing=1.5, fromPath=[0.8, 99]),
        some("gravestone", 80, 2, (0.36, 0.5), {"stone": "#a4aca8"}, isFar=True, spacing=0.8, clumped=0.4, fromPath=[0.5, 99]),
        some("bush", 70, 3, (0.26, 0.36), {"leaf": "#4f6a5c", "leafLight": "#8aa48a"}, spacing=0.7), some("lamp", 22, 4, (0.4, 0.5), {"light": "#b8ffe0", "metal": "#6a7470"}, spacing=1.8),
        some("lily", 60, 5, (0.6, 1.0), isFar=True, spacing=0.6, fromShore=[-99, -0.3]), some("flower", 120, 6, (0.6, 0.9), {"petal": "#eef4ee", "heart": "#d8d8a0"}, isFar=True, clumped=0.4),
        some("grass", 1600, 7, (0.4, 0.6), {"grass": "#5f7a66", "grassLight": "#a8bc98"}, fromPath=[0.05, 99], variants=10),
    ],
}

NIGHT = CAVERN | {
    "title": "Map of the star bridge",
    "sun": {"direction": [0.46, 0.78, 0.32], "colour": [0.80, 0.84, 1.08], "shadowReach": 19},
    "ambient": {"sky": [0.42, 0.40, 0.76], "ground": [0.36, 0.26, 0.52], "rim": [0.44, 0.40, 0.72]},
    "fog": {"colour": "#3a2f80", "towardsSun": "#7a5ac0", "start": 30, "density": 0.016, "falloff": 0, "most": 0.5},
    "ground": {
        "tones": ["#2a2660", "#383276", "#48408e", "#5c52a6"],
        "path": {"tones": ["#a8a0e0", "#c0b8f0", "#dcd6ff"], "ragged": 0.04, "width": 0.38,
                 "flagstones": {"tones": ["#a49cdc", "#e4deff"], "joint": "#5a4ea8", "stoneSize": 0.5, "coverage": 1}},
        "liquid": {"ragged": 0.3, "shallow": "#4fa8f0", "deep": "#2a2aa8", "foam": "#a8d4ff", "glow": 0.35, "shore": ["#3a3280", "#5a4eaa"], "shoreWidth": 0.35},
    },
    "scatter": [
        some("crystal", 40, 1, (0.35, 0.9), {"crystal": "#b88aff"}, spacing=1.1, fromPath=[0.6, 99]), some("crystal", 26, 2, (0.35, 0.8), {"crystal": "#7fe0ff"}, spacing=1.1, fromPath=[0.6, 99]),
        tree(34, "#5a6ac8", "#b8c8ff", 3, (0.4, 0.6), 0.4, "#4a4480"), tree(16, "#8a4ac0", "#e8b0ff", 4, (0.4, 0.6), 0.4, "#4a4480"),
        some("lamp", 24, 5, (0.4, 0.55), {"light": "#9fe8ff", "metal": "#c8a45a"}, spacing=1.8), some("bare_rock", 90, 6, (0.12, 0.34), {"rock": "#6a62b0"}, spacing=0.6),
        some("flower", 220, 7, (0.7, 1.2), {"petal": "#e8f0ff", "heart": "#ffe07a"}, isFar=True, clumped=0.5),
    ],
}

# How a road can lie: in three turns to the upper right; around a lake into the middle; or up and down between rivers.
TURNS = ([[215, 730], [480, 760], [800, 735], [1080, 735], [1225, 650], [1090, 560], [800, 575], [480, 565], [270, 480], [370, 380], [690, 385], [960, 395], [1165, 345]],
         [{"line": [[-460, 655], [140, 620], [340, 650], [620, 655], [900, 648], [1010, 650]], "width": 0.5}, {"at": [1010, 650], "size": [1.5, 0.6]}])
AROUND = ([[220, 735], [520, 768], [860, 750], [1150, 715], [1232, 575], [1180, 420], [960, 362], [680, 348], [400, 368], [238, 470], [320, 585], [520, 612], [675, 600]],
          [{"at": [985, 555], "size": [2.0, 1.7]}, {"at": [900, 515], "size": [1.3, 0.9]}])
BETWEEN = ([[232, 345], [225, 540], [245, 700], [395, 765], [545, 700], [560, 540], [580, 400], [720, 345], [870, 400], [885, 560], [905, 700], [1050, 765], [1195, 690], [1215, 530], [1200, 365]],
           [{"line": [[380, -60], [410, 150], [385, 340], [400, 520]], "width": 0.52}, {"at": [392, 530], "size": [1.25, 0.8]}, {"at": [420, 560], "size": [1.1, 0.75]},
            {"line": [[740, 1180], [700, 850], [735, 690], [722, 560]], "width": 0.52}, {"at": [712, 520], "size": [1.3, 0.8]}, {"at": [745, 556], "size": [1.2, 0.85]}])
ROUGH = ([[215, 710], [430, 760], [660, 730], [760, 620], [980, 600], [1060, 735], [1230, 735], [1235, 560], [1120, 465], [900, 470], [660, 490], [420, 550], [235, 465], [330, 360], [600, 355], [890, 340]],
         [{"at": [545, 640], "size": [1.6, 0.8]}, {"at": [905, 685], "size": [0.9, 0.75]}, {"line": [[-460, 590], [130, 600], [300, 640], [545, 640]], "width": 0.45},
          {"at": [800, 412], "size": [3.4, 0.34]}, {"line": [[800, 412], [1050, 400], [1300, 380], [1900, 300]], "width": 0.4}, {"at": [120, 300], "size": [1.8, 1.6]}, {"at": [1340, 850], "size": [1.6, 1.6]}])
# Up a hill in bends that get shorter; along two lakes like the letter S; up a flight of terraces and back above them; or once round everything.
HAIRPINS = ([[215, 745], [480, 768], [800, 752], [1080, 762], [1232, 690], [1120, 615], [860, 622], [590, 625], [420, 570], [500, 492], [700, 488], [900, 492], [1010, 440], [930, 362], [740, 345]],
            [{"line": [[-460, 560], [60, 540], [225, 600]], "width": 0.45}, {"at": [235, 605], "size": [1.5, 0.8]}, {"at": [1255, 440], "size": [1.3, 1.2]}])
LAKES = ([[215, 745], [212, 560], [290, 400], [470, 345], [625, 420], [655, 570], [700, 715], [850, 768], [1060, 760], [1215, 660], [1228, 480], [1110, 360], [930, 350], [850, 470], [900, 590]],
         [{"at": [425, 590], "size": [1.7, 1.6]}, {"line": [[425, 620], [440, 780], [380, 1180]], "width": 0.5}, {"at": [1060, 540], "size": [0.95, 0.9]}, {"line": [[765, -60], [740, 120], [745, 300]], "width": 0.42}, {"at": [745, 310], "size": [0.75, 0.6]}])
STAIRS = ([[215, 755], [400, 768], [510, 700], [610, 640], [770, 655], [850, 740], [1010, 768], [1180, 740], [1230, 610], [1130, 520], [960, 500], [800, 480], [620, 500], [430, 530], [270, 480], [290, 370], [480, 345], [700, 350], [880, 350]],
          [{"line": [[-460, 640], [60, 655], [330, 640]], "width": 0.45}, {"at": [330, 638], "size": [1.35, 0.72]}, {"line": [[1900, 380], [1400, 400], [1130, 405]], "width": 0.45}, {"at": [1110, 408], "size": [1.35, 0.72]}])
RING = ([[560, 768], [390, 760], [250, 690], [212, 560], [265, 430], [420, 360], [620, 342], [840, 342], [1040, 368], [1190, 450], [1232, 580], [1170, 700], [1010, 762], [830, 740], [760, 640]],
        [{"at": [520, 560], "size": [2.3, 1.3]}, {"at": [960, 560], "size": [1.5, 1.0]}])
LAY = {"pingyuanhuangmo": (TURNS, ""), "youansenlin": (HAIRPINS, ""), "shuijingdigong": (ROUGH, ""), "rongyanshandi": (BETWEEN, "across"), "dungeon": (RING, ""),
       "saltglass": (AROUND, ""), "frostfork": (LAKES, "down"), "applefell": (HAIRPINS, "down"), "thunderlawn": (AROUND, "across"), "hush": (ROUGH, "across"), "starbridge": (LAKES, "across down")}


def turned(points, how):
    """The same way seen in a mirror: "across", "down", or both."""
    return [[1440 - x if "across" in how else x, 1110 - y if "down" in how else y] for x, y in points]


def road(lay): return turned(lay[0][0], lay[1])


def water(lay):
    return [shape | ({"line": turned(shape["line"], lay[1])} if "line" in shape else {"at": turned([shape["at"]], lay[1])[0]}) for shape in lay[0][1]]


# Where each thing would like to stand; it takes the nearest dry place that is free.
THINGS = {
    "pingyuanhuangmo": [
        thing("store", 590, 478, 0.5, 16), thing("stall", 740, 480, 0.62, -14), thing("stall", 830, 485, 0.55, 20, {"cloth": "#e8a03a"}), thing("campfire", 465, 500, 0.6),
        thing("fence", 1010, 490, 0.6, 4), thing("windmill", 1290, 300, 0.5), thing("banner", 1230, 290, 0.6, -10), thing("barrel", 690, 510, 0.5), thing("crate", 790, 512, 0.45, 20),
        thing("boat", 1010, 650, 0.42, 30), thing("fountain", 130, 420, 0.55), thing("arch", 1320, 560, 0.4, -20)],
    "youansenlin": [
        thing("barracks", 760, 495, 0.5, -10), thing("hanging_lamp", 640, 520, 0.6), thing("hanging_lamp", 900, 500, 0.6, 180), thing("obelisk", 180, 300, 0.55, 0, {"stone": "#a99c94", "rune": "#ffb43a"}),
        thing("broken_wall", 1080, 480, 0.5, 12, {"stone": "#a99c94"}, size=[2.4, 1.1, 0.6]), thing("broken_column", 400, 470, 0.5), thing("campfire", 330, 480, 0.6), thing("fence", 520, 500, 0.6),
        thing("alchemy_tower", 150, 570, 0.42), thing("barrel", 690, 530, 0.5)],
    "shuijingdigong": [
        thing("boat", 545, 638, 0.5, 24, {"wood": "#7a5a4c", "sail": "#d8a0b0", "foresail": "#7a5a98"}), thing("boat", 830, 411, 0.4, -20, {"wood": "#7a5a4c", "sail": "#8fd0c0", "foresail": "#5a7a98"}),
        thing("cauldron", 1010, 300, 0.9), thing("hanging_lamp", 760, 590, 0.55), thing("hanging_lamp", 1120, 700, 0.55, 180), thing("hanging_lamp", 330, 640, 0.55),
        thing("crystal", 1290, 480, 0.9, 0, {"crystal": "#7fe0ff"}), thing("crystal", 140, 700, 0.7, 0, {"crystal": "#b88aff"}), thing("broken_column", 1180, 330, 0.5), thing("store", 480, 465, 0.42, 12, {"roof": "#7a5a98"})],
    "rongyanshandi": [
        thing("colossus_head", 1290, 330, 0.6, -16, {"stone": "#8a6a72", "trim": "#b8803a"}), thing("arch", 190, 300, 0.5, 10, {"stone": "#9a7a80", "ivy": "#5a3a44", "ivyLight": "#7a4a4c"}),
        thing("brazier", 520, 500, 0.7), thing("brazier", 840, 660, 0.7), thing("cauldron", 640, 665, 0.7), thing("prison", 1300, 620, 0.42)],
    "dungeon": [
        thing("portal_ring", 1300, 300, 0.5, -16), thing("column", 560, 480, 0.5), thing("broken_column", 700, 490, 0.5), thing("column", 840, 470, 0.5), thing("brazier", 330, 655, 0.7),
        thing("arch", 120, 330, 0.5, 14), thing("brazier", 890, 660, 0.7), thing("colossus_head", 1310, 560, 0.5, -20)],
}
BIOMES = {"pingyuanhuangmo": PLAINS, "youansenlin": WOODS, "shuijingdigong": FLATS, "rongyanshandi": EMBERS, "dungeon": CAVERN,
          "saltglass": DUNES, "frostfork": SNOWS, "applefell": ORCHARDS, "thunderlawn": GIANTS, "hush": STILLNESS, "starbridge": NIGHT}

THINGS |= {
    "saltglass": [thing("colossus_head", 170, 320, 0.7, 14, {"stone": "#d8b088"}), thing("stall", 850, 478, 0.62, 16, {"cloth": "#2f9ab0"}), thing("stall", 700, 480, 0.62, -14, {"cloth": "#e8643a"}),
                  thing("obelisk", 1290, 420, 0.6, 0, {"stone": "#d8a878"}), thing("broken_column", 600, 490, 0.5, 0, {"stone": "#e2bf98"}), thing("campfire", 975, 500, 0.6), thing("chest", 1010, 480, 0.6)],
    "frostfork": [thing("timber_house", 680, 495, 0.62, 10), thing("crooked_tower", 150, 300, 0.8, 0), thing("hanging_lamp", 800, 520, 0.6), thing("campfire", 1110, 480, 0.6), thing("fence", 920, 500, 0.6), thing("far_keep", 1300, 560, 0.5)],
    "applefell": [thing("windmill", 150, 330, 0.5), thing("stall", 920, 500, 0.62, 10, {"cloth": "#d83a34"}), thing("stall", 800, 500, 0.62, -10, {"cloth": "#e8a03a"}), thing("fruit_table", 600, 660, 0.7),
                  thing("banner", 560, 500, 0.6, 0, {"cloth": "#d83a34"}), thing("timber_house", 1310, 610, 0.62, -14)],
    "thunderlawn": [thing("mushrooms", 140, 300, 8, 0, {"cap": "#d8584a", "spots": "#fff2dc"}), thing("mushrooms", 880, 490, 6, 40, {"cap": "#e8803a", "spots": "#fff2dc"}), thing("rock", 1310, 330, 2.2),
                    thing("boat", 455, 560, 0.45, 30), thing("flower", 740, 480, 9, 0, {"petal": "#b79bff", "heart": "#ffe07a"})],
    "hush": [thing("boat", 895, 638, 0.5, -24, {"wood": "#6a7078", "sail": "#d0d8d0", "foresail": "#a8b4b0"}), thing("arch", 430, 300, 0.55, 0, {"stone": "#b4bab4", "ivy": "#7a8a78", "ivyLight": "#a0ae94"}),
             thing("column", 680, 590, 0.5, 0, {"stone": "#b4bab4"}), thing("fountain", 150, 480, 0.5), thing("far_keep", 960, 465, 0.5, 0, {"wall": "#a8b4b4", "roof": "#5a6a7c", "rock": "#7a868a"})],
    "starbridge": [thing("star_gate", 1290, 260, 0.5), thing("portal_ring", 130, 330, 0.5, 14), thing("obelisk", 760, 500, 0.55, 0, {"stone": "#a49cdc", "rune": "#9fe8ff"}), thing("lamp", 560, 660, 0.7, 0, {"light": "#9fe8ff"}),
                   thing("lamp", 900, 655, 0.7, 0, {"light": "#9fe8ff"}), thing("arch", 1320, 600, 0.5, -14, {"stone": "#a49cdc", "ivy": "#5a6ac8", "ivyLight": "#b8c8ff"})],
}

# What lies behind the first part of a land: another way, another hour, other trees and other things to see.
HOURS = {   # where the sun stands, and what it and the sky do to the colours of the land
    "morning": ([-0.72, 0.56, -0.30], (1.0, 1.0, 1.12), (0.96, 1.04, 1.16)),
    "evening": ([0.78, 0.44, 0.30], (1.22, 0.80, 0.58), (1.06, 0.86, 1.12)),
    "night": ([0.34, 0.80, 0.42], (0.46, 0.58, 0.98), (0.66, 0.76, 1.22)),
    "rain": ([-0.20, 0.90, 0.30], (0.58, 0.70, 0.80), (1.0, 1.12, 1.24)),
}
SPOTS = [[430, 255], [1010, 255], [720, 490], [1245, 600], [185, 620], [560, 480], [900, 490], [1010, 480], [420, 480], [640, 660], [840, 660]]


def part(way, how, hour, things, more=(), less=1.0, **changes):
    """things: from the nearest to the eye on; more: what grows only here; less: how much of all else grows here, too."""
    return {"lay": (way, how), "hour": hour, "things": [thing(what, *spot, *rest) for (what, *rest), spot in zip(things, SPOTS)], "more": list(more), "less": less, "changes": changes}


PARTS = {
    "pingyuanhuangmo": [
        part(BETWEEN, "", "morning", [("windmill", 0.85), ("windmill", 0.7), ("windmill", 0.5), ("store", 0.6, 14), ("windmill", 0.6), ("fence", 0.6), ("barrel", 0.6), ("crate", 0.5)],
             [some("flower", 700, 21, (0.8, 1.2), {"petal": "#ffdc5a", "heart": "#e8a03a"}, isFar=True, clumped=0.3), some("fence", 16, 22, (0.5, 0.6), spacing=2)], 0.55, tones=["#7a8f34", "#98a83e", "#bcc04c", "#dcd066"]),
        part(LAKES, "across", "evening", [("mushrooms", 5, 0, {"cap": "#5fc84a", "spots": "#d8ffb0"}), ("arch", 0.5, -20), ("fountain", 0.6), ("mushrooms", 4, 0, {"cap": "#5fc84a", "spots": "#d8ffb0"}), ("column", 0.5)],
             [some("mushrooms", 90, 21, (1.0, 2.4), {"cap": "#7fdc5a", "spots": "#e8ffc0"}, isFar=True, spacing=0.7), some("lily", 80, 22, (0.6, 1.1), isFar=True, spacing=0.5, fromShore=[-99, -0.3]),
              some("reeds", 200, 23, (0.5, 0.9), isFar=True, fromShore=[-0.4, 0.3], variants=8)], 0.6, tones=["#2f6a44", "#3c8048", "#549a4c", "#74b458"])],
    "youansenlin": [
        part(STAIRS, "", "rain", [("mushrooms", 8), ("mushrooms", 7, 30), ("mushrooms", 3), ("mushrooms", 7, 60), ("mushrooms", 6), ("fruit_table", 0.7), ("hanging_lamp", 0.6)],
             [some("mushrooms", 80, 21, (1.2, 2.4), {"cap": "#d8483a", "spots": "#fff2dc"}, isFar=True, spacing=1.1, fromPath=[0.7, 99]), some("mushrooms", 34, 22, (1.2, 2.2), {"cap": "#8a5ab0", "spots": "#f0dcff"}, isFar=True, spacing=1.1, fromPath=[0.7, 99])],
             0.6, tones=["#4a5a34", "#64703c", "#848446", "#a49a54"]),
        part(RING, "across", "evening", [("broken_wall", 0.6, 12, {"stone": "#a99c94"}), ("obelisk", 0.8, 0, {"stone": "#a99c94", "rune": "#ffb43a"}), ("broken_column", 0.6), ("arch", 0.5, -20), ("crooked_tower", 0.8), ("campfire", 0.6), ("column", 0.5)],
             [tree(22, "#8a2f2a", "#d8503a", 21, (0.7, 0.95), 0.3, "#4f3830"), some("gravestone", 20, 22, (0.4, 0.5), spacing=1.4)], 0.7)],
    "shuijingdigong": [
        part(AROUND, "down", "night", [("hanging_lamp", 0.8), ("hanging_lamp", 0.8, 180), ("hanging_lamp", 0.7), ("store", 0.55, 12, {"roof": "#7a5a98"}), ("hanging_lamp", 0.7), ("lamp", 0.7), ("lamp", 0.7), ("campfire", 0.6)],
             [some("lamp", 34, 21, (0.45, 0.6), {"light": "#ffd88a", "metal": "#6a5a58"}, spacing=1.8), some("reeds", 900, 22, (0.7, 1.3), isFar=True, clumped=0.35, variants=8)], 0.6),
        part(HAIRPINS, "across", "morning", [("cauldron", 1.6), ("cauldron", 1.3), ("store", 0.5, 12, {"roof": "#7a5a98"}), ("cauldron", 1.2), ("colossus_head", 0.5), ("cauldron", 1.0), ("crystal", 0.8, 0, {"crystal": "#ff9ae0"}), ("campfire", 0.6)],
             [some("cauldron", 16, 21, (0.5, 0.9), spacing=2), some("crystal", 26, 22, (0.3, 0.7), {"crystal": "#ffb05a"}, spacing=1.2)], 0.5, tones=["#5a4e44", "#74644e", "#907c5a", "#ac986c"])],
    "saltglass": [
        part(TURNS, "across", "morning", [("stall", 0.9, 14, {"cloth": "#2f9ab0"}), ("stall", 0.9, -14, {"cloth": "#e8643a"}), ("stall", 0.7, 10, {"cloth": "#8a5ac8"}), ("store", 0.6, -10), ("stall", 0.8, 16, {"cloth": "#e8a03a"}), ("fountain", 0.5), ("stall", 0.6, -10, {"cloth": "#3aa05a"}), ("fruit_table", 0.7), ("barrel", 0.6)],
             [some("palm", 40, 21, (0.42, 0.66), isFar=True, spacing=0.9, clumped=0.4, fromPath=[0.8, 99]), some("crate", 24, 22, (0.3, 0.45), spacing=0.9), some("grass", 900, 23, (0.5, 0.9), {"grass": "#7f9a4a", "grassLight": "#c8d07a"}, clumped=0.4, variants=8)], 0.6),
        part(STAIRS, "down", "evening", [("colossus_head", 1.3, 14, {"stone": "#d8a078"}), ("colossus_head", 1.0, -16, {"stone": "#d8a078"}), ("fallen_column", 0.6), ("colossus_head", 0.8, -20, {"stone": "#c89068"}), ("obelisk", 0.8, 0, {"stone": "#d8a878"}), ("broken_column", 0.6), ("campfire", 0.6)],
             [some("column", 20, 21, (0.4, 0.6), {"stone": "#d8a880", "ivy": "#c89868"}, spacing=1.8), some("spire", 20, 22, (0.5, 1.0), {"rock": "#b86a4a"}, spacing=1.6, fromPath=[1.0, 99])], 0.6, tones=["#b8744a", "#cc8a5a", "#dca06c", "#ecba84"],
             path=DUNES["ground"]["path"] | {"tones": ["#f0d4a4", "#f6deb4", "#fceac8"], "flagstones": {"tones": ["#e8cca4", "#fff0d4"], "joint": "#b8825a", "stoneSize": 0.6, "coverage": 0.5}})],
    "frostfork": [
        part(RING, "down", "night", [("timber_house", 1.0, 14), ("timber_house", 0.8, -14), ("timber_house", 0.7, 10), ("lamp", 0.8), ("snow_heap", 1.4), ("lamp", 0.7), ("campfire", 0.7), ("barrel", 0.6)],
             [some("lamp", 26, 21, (0.45, 0.6), {"light": "#ffd88a", "metal": "#5a6478"}, spacing=1.8), some("crystal", 40, 22, (0.3, 0.8), {"crystal": "#9fe8ff"}, spacing=1.1, fromPath=[0.6, 99])], 0.6),
        part(STAIRS, "across down", "evening", [("crooked_tower", 1.3), ("crooked_tower", 1.0), ("broken_wall", 0.6), ("timber_house", 0.7, -14), ("crooked_tower", 0.9), ("broken_column", 0.6), ("hanging_lamp", 0.6)],
             [some("basalt", 36, 21, (0.3, 0.7), {"rock": "#7a86a8"}, spacing=1.3, fromPath=[0.7, 99]), some("spire", 22, 22, (0.5, 1.0), {"rock": "#8a94b4"}, spacing=1.4, fromPath=[0.9, 99])], 0.5)],
    "rongyanshandi": [
        part(STAIRS, "across", "morning", [("alchemy_tower", 0.7), ("cauldron", 1.4), ("brazier", 0.9), ("prison", 0.5), ("cauldron", 1.2), ("brazier", 0.8), ("barrel", 0.6), ("crate", 0.6), ("brazier", 0.8)],
             [some("brazier", 22, 21, (0.5, 0.7), spacing=1.9), some("crate", 30, 22, (0.3, 0.45), spacing=0.9), some("barrel", 26, 23, (0.3, 0.45), spacing=0.9)], 0.6, tones=["#6a4438", "#845646", "#a06e58", "#bc8a70"]),
        part(LAKES, "", "night", [("colossus_head", 0.9, 14, {"stone": "#5a4a5c", "trim": "#b8803a"}), ("arch", 0.8, -16, {"stone": "#6a5668", "ivy": "#5a3a44", "ivyLight": "#7a4a4c"}), ("coin_heap", 0.8), ("coin_heap", 1.2), ("chest", 0.9), ("coin_heap", 0.7), ("brazier", 0.8)],
             [some("crystal", 44, 21, (0.4, 1.0), {"crystal": "#ff7a3a"}, spacing=1.1, fromPath=[0.6, 99]), some("spire", 30, 22, (0.7, 1.3), {"rock": "#4a3648"}, spacing=1.5, fromPath=[1.0, 99])], 0.7)],
    "applefell": [
        part(BETWEEN, "across down", "evening", [("windmill", 0.8), ("barracks", 0.6, -14), ("fruit_table", 0.8), ("store", 0.65, 10), ("stall", 0.8, 10, {"cloth": "#e8a03a"}), ("barrel", 0.7), ("fruit_table", 0.7), ("campfire", 0.6)],
             [some("grass", 2600, 21, (1.0, 1.7), {"grass": "#c8963a", "grassLight": "#f4d87a"}, fromPath=[0.3, 99], clumped=0.34, variants=10), some("fence", 16, 22, (0.5, 0.6), spacing=2)], 0.4, tones=["#a88434", "#c09a3e", "#d8b450", "#e8cc6c"]),
        part(AROUND, "across down", "rain", [("barracks", 0.7, 10), ("temple", 0.4, -14), ("banner", 0.9, 0, {"cloth": "#d83a34"}), ("far_keep", 0.5), ("arch", 0.6, 14), ("banner", 0.8, 0, {"cloth": "#d83a34"}), ("fruit_table", 0.8), ("barrel", 0.7)],
             [some("banner", 26, 21, (0.5, 0.7), {"cloth": "#d83a34"}, spacing=1.8), some("rock", 40, 22, (0.3, 0.7), {"rock": "#a09a94"}, spacing=1.0)], 0.6)],
    "thunderlawn": [
        part(BETWEEN, "down", "morning", [("flower", size, 0, {"petal": petal, "heart": "#c8642a"}) for size, petal in zip((14, 13, 8, 13, 14, 9, 8, 9, 8, 11, 11), ("#ffd84a", "#ff9ad0", "#ffd84a", "#fff0c0") * 3)],
             [some("flower", 400, 21, (1.6, 2.6), {"petal": "#ffc83a", "heart": "#b8581e"}, isFar=True, clumped=0.5, fromPath=[0.4, 99])], 0.4, tones=["#5a8a2c", "#78a236", "#9cbc44", "#c0d058"]),
        part(ROUGH, "down", "rain", [("rock", 3.4), ("rock", 3.0, 40), ("fence", 1.2), ("mushrooms", 6, 0, {"cap": "#5a7ac8", "spots": "#e8f0ff"}), ("mushrooms", 5, 0, {"cap": "#5a7ac8", "spots": "#e8f0ff"}), ("fence", 1.1)],
             [some("mushrooms", 50, 21, (2.2, 4.0), {"cap": "#5a78c0", "spots": "#e0ecff"}, isFar=True, spacing=1.6, fromPath=[1.5, 99]), some("rock", 50, 22, (0.6, 1.4), {"rock": "#7a8494"}, spacing=1.3, fromPath=[1.2, 99])], 0.5, tones=["#2a4a4a", "#386052", "#4c7a5a", "#669466"])],
    "hush": [
        part(RING, "across down", "night", [("temple", 0.55, 10), ("obelisk", 0.8, 0, {"stone": "#a8b0b8", "rune": "#9fe8ff"}), ("column", 0.6), ("column", 0.7), ("obelisk", 0.7, 0, {"stone": "#a8b0b8", "rune": "#9fe8ff"}), ("broken_column", 0.6), ("lamp", 0.7, 0, {"light": "#9fe8ff"}), ("column", 0.5)],
             [some("column", 44, 21, (0.4, 0.6), {"stone": "#a8b0b8", "ivy": "#6a7a78"}, spacing=1.6), some("lamp", 30, 22, (0.45, 0.55), {"light": "#9fe8ff", "metal": "#6a7480"}, spacing=1.7)], 0.5),
        part(TURNS, "down", "evening", [("far_keep", 0.8, 0, {"wall": "#b8aca8", "roof": "#6a4a58", "rock": "#7a767a"}), ("arch", 0.7, -16, {"stone": "#b8aca8"}), ("fruit_table", 0.8), ("fountain", 0.7), ("column", 0.7), ("brazier", 0.8), ("brazier", 0.8), ("fruit_table", 0.7), ("brazier", 0.7)],
             [some("brazier", 40, 21, (0.45, 0.6), spacing=1.6), some("lamp", 40, 22, (0.4, 0.55), {"light": "#ffd88a", "metal": "#6a5a58"}, spacing=1.5)], 0.5, tones=["#5e5a5c", "#726c68", "#8c8478", "#a89e8c"])],
    "starbridge": [
        part(ROUGH, "across down", "evening", [("stall", 1.0, 14, {"cloth": "#ff9ad0"}), ("store", 0.7, -14, {"roof": "#8a6ae0"}), ("fruit_table", 0.9), ("stall", 0.9, 10, {"cloth": "#8fe0ff"}), ("chest", 1.6), ("fruit_table", 0.8), ("lamp", 0.7, 0, {"light": "#ffd8f0"})],
             [tree(40, "#d87ac0", "#ffd0ec", 21, (0.4, 0.64), 0.4, "#6a4480"), some("mushrooms", 60, 22, (1.4, 3.0), {"cap": "#ffb0d8", "spots": "#fff4fa"}, isFar=True, spacing=0.8)], 0.5, tones=["#4a3c7c", "#5e4c92", "#7660a8", "#9078c0"]),
        part(HAIRPINS, "across down", "morning", [("star_gate", 0.8), ("portal_ring", 0.8, -14), ("fruit_table", 0.9), ("star_gate", 0.5), ("obelisk", 0.8, 0, {"stone": "#a49cdc", "rune": "#ffe07a"}), ("lamp", 0.7, 0, {"light": "#ffe07a"}), ("column", 0.6), ("lamp", 0.7, 0, {"light": "#ffe07a"})],
             [some("lamp", 50, 21, (0.45, 0.6), {"light": "#ffe07a", "metal": "#c8a45a"}, spacing=1.5), some("column", 26, 22, (0.4, 0.6), {"stone": "#c0b8f0", "ivy": "#8a7ad8"}, spacing=1.8), some("crystal", 60, 23, (0.3, 0.7), {"crystal": "#ffe07a"}, spacing=1.1, fromPath=[0.6, 99])], 0.4, tones=["#1e2e64", "#2a4080", "#3c589c", "#5474b8"])],
}


def biome_of(name, number, part):
    """The biome of a land as this part of it looks at this hour."""
    biome, (direction, sun, sky) = BIOMES[name], HOURS[part["hour"]]

    def tinted(colour, tint): return [round(a * b, 3) for a, b in zip(colour, tint)]
    return biome | {
        "title": f'{biome["title"]}, part {number}',
        "sun": biome["sun"] | {"direction": direction, "colour": tinted(biome["sun"]["colour"], sun)},
        "ambient": {side: tinted(colour, sky) for side, colour in biome["ambient"].items()},
        "ground": biome["ground"] | part["changes"],
        "scatter": [rule | {"seed": rule["seed"] + 100 * number, "number": round(rule["number"] * (part["less"] if rule["prop"] != "grass" else 1))} for rule in biome["scatter"]] + part["more"]}


# An area has a place for each of its dungeons. Its road comes from beyond the picture and goes on.
AREAS = {
    "pingyuanhuangmo": ([[330, 610], [720, 500], [1110, 610]], [("stall", 1.3), ("windmill", 0.75), ("fountain", 1.0)], 820),
    "youansenlin": ([[330, 400], [720, 510], [1110, 605]], [("obelisk", 0.9), ("barracks", 0.8), ("alchemy_tower", 0.6)], 850),
    "shuijingdigong": ([[330, 470], [720, 600], [1110, 470]], [("store", 0.8), ("broken_column", 1.1), ("cauldron", 1.8)], 300),
    "rongyanshandi": ([[330, 605], [720, 530], [1110, 400]], [("brazier", 1.6), ("prison", 0.8), ("colossus_head", 0.8)], 840),
    "dungeon": ([[330, 540], [720, 400], [1110, 605]], [("arch", 0.7), ("column", 1.0), ("portal_ring", 0.7)], 700),
    "saltglass": ([[330, 440], [720, 590], [1110, 480]], [("obelisk", 0.9), ("stall", 1.3), ("colossus_head", 0.9)], 830),
    "frostfork": ([[330, 620], [720, 500], [1110, 380]], [("fence", 1.2), ("timber_house", 0.9), ("crooked_tower", 0.9)], 840),
    "applefell": ([[330, 480], [720, 610], [1110, 500]], [("stall", 1.3), ("windmill", 0.7), ("barracks", 0.8)], 320),
    "thunderlawn": ([[330, 600], [720, 430], [1110, 590]], [("flower", 12), ("mushrooms", 8), ("rock", 2.2)], 800),
    "hush": ([[330, 500], [720, 500], [1110, 500]], [("arch", 0.7), ("timber_house", 0.8), ("fountain", 0.9)], 800),
    "starbridge": ([[330, 620], [720, 520], [1110, 400]], [("portal_ring", 0.7), ("floating_island", 0.7), ("star_gate", 0.7)], 830),
}


def area(name):
    """water: how far down a river crosses the land."""
    stops, landmarks, water = AREAS[name]
    (first, middle, last) = stops
    road = [[-460, first[1] + 60], [-40, first[1] + 80], first, [(first[0] + middle[0]) / 2, (first[1] + middle[1]) / 2 - 25], middle,
            [(middle[0] + last[0]) / 2, (middle[1] + last[1]) / 2 + 25], last, [1490, last[1] + 80], [1900, last[1] + 60]]
    river = [[-460, water + 40], [100, water + 20], [480, water - 60], [760, water - 50], [1040, water + 20], [1500, water + 60], [1900, water + 70]]
    return {"name": f"{name}-area", "biome": BIOMES[name], "road": road, "stops": stops, "water": [{"line": river, "width": 0.8}],
            "props": [thing(what, x, y - 150, size) for (what, size), (x, y) in zip(landmarks, stops)]}


# The land around a player's castle: it stands at the first place, and roads lead to all others.
WORLD = [[720, 470], [955, 440], [490, 455], [560, 285], [765, 265], [975, 275], [1130, 365], [1130, 530], [925, 620], [700, 655], [470, 630], [255, 575]]
WORLD_ROADS = [[[720, 500], [840, 480], [955, 440], [1050, 390], [1130, 365]], [[955, 440], [985, 350], [975, 275], [870, 255], [765, 265]], [[720, 500], [600, 490], [490, 455], [510, 360], [560, 285]],
               [[720, 500], [730, 580], [700, 655], [810, 660], [925, 620], [1040, 590], [1130, 530]], [[700, 655], [580, 660], [470, 630], [360, 590], [255, 575]]]
WORLD_THINGS = [thing("castle", 720, 440, 0.42, stays=True), thing("windmill", 370, 480, 0.45), thing("timber_house", 640, 370, 0.45, 14), thing("timber_house", 830, 380, 0.45, -12), thing("stall", 620, 560, 0.5, 10),
                thing("fence", 830, 560, 0.6), thing("barracks", 1050, 470, 0.4, -14), thing("far_keep", 1290, 250, 0.5, keepFree=2.2), thing("far_keep", 160, 420, 0.5, keepFree=2.2), thing("alchemy_tower", 1260, 640, 0.45), thing("boat", 420, 820, 0.5, 20),
                thing("arch", 1250, 440, 0.4, -20), thing("campfire", 800, 720, 0.6), thing("temple", 400, 250, 0.35)]
WORLD_WATER = [{"line": [[-460, 800], [60, 800], [420, 815], [800, 830], [1200, 860], [1900, 900]], "width": 0.9}, {"line": [[1060, -60], [1065, 100], [1180, 190], [1260, 330], [1320, 520], [1330, 700], [1290, 870]], "width": 0.24}]

lands = [{"name": "world", "biome": PLAINS | {"title": "Map of the world"}, "road": [[-460, 660], [-60, 640], *reversed(WORLD_ROADS[4][2:])], "roads": WORLD_ROADS[:4] + [WORLD_ROADS[4][:3]],
          "stops": WORLD, "water": WORLD_WATER, "props": WORLD_THINGS}]
lands += [{"name": f"{name}-1", "biome": biome, "road": road(LAY[name]), "water": water(LAY[name]), "props": THINGS[name]} for name, biome in BIOMES.items()]
lands += [{"name": f"{name}-{number}", "biome": biome_of(name, number, part), "road": road(part["lay"]), "water": water(part["lay"]), "props": part["things"]}
          for name, parts in PARTS.items() for number, part in enumerate(parts, 2)]
lands += [area(name) for name in BIOMES]
