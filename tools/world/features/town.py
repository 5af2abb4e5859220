"""What is learned and brewed in the castle: lessons of the Wits College, drills of the Drill Hall, boxes of the Alchemy Tower.

Together a full college counts 2 % and a full hall 1.5 % of a hero's strength, as the economy plans for them.
"""
from books import read, table_path

ALL = (1, 2, 3, 4, 5, 6)
CLASSES = {1: 'Guardians', 2: 'Mages', 3: 'Warriors', 4: 'Archers', 5: 'Rogues', 6: 'Healers'}

# id, name, icon, prerequisite, highest level, what each level adds, what it says, what a level brings.
# Of a branch the first lesson is its root; ids from 100 above it stand on the right side, which comes last.
WORK = [
    (1000, 'Long Strides', 'boots', '', 10, 6.0, 'Teams march with longer legs.', 'Marches arrive {0} sooner.'),
    (1001, 'Green Thumbs', 'herb', 1000, 5, 0.02, 'The Kitchen Garden listens to whoever talks to it.', 'The garden yields {0} more.'),
    (1002, 'Patient Kettle', 'potion_green', 1001, 5, 0.04, 'A watched kettle boils after all.', 'The Alchemy Tower brews {0} faster.'),
    (1101, 'Good Jokes', 'bell', 1000, 5, 0.10, 'Guests of the Potato Tower laugh longer.', 'Tickling brings {0} more stamina.'),
    (1102, 'Soft Pillows', 'feather', 1101, 5, 0.10, 'Tired heroes at home sleep deeper.', 'Heroes at home recover {0} faster.'),
]

# The same for war: property, points a level, whom it teaches.
WAR = [
    (2000, 'Morning Whistle', 'horn', '', 5, ('attack', 6.0, ALL), 'Everybody is awake. Nobody is happy.'),
    (2001, 'Helmets On', 'helm', 2000, 5, ('max_hp', 130.0, (1, 3)), 'Guardians and warriors find out what the pot is for.'),
    (2002, 'Sharper Corners', 'sword', 2001, 5, ('attack', 9.0, (1, 3, 5)), 'Everything with an edge gets more of it.'),
    (2101, 'Read the Manual', 'book', 2000, 5, ('attack', 9.0, (2, 6)), 'Mages and healers read the small print, too.'),
    (2102, 'Two Breakfasts', 'bread', 2101, 5, ('max_hp', 90.0, ALL), 'The second one has jam.'),
]

# The drills of a class by what they train: attack, health, armour. Each with its icon.
DRILLS = {
    1: (('Shove Politely', 'round_shield'), ('Big Breakfast', 'sandwich'), ('Duck Behind It', 'shield')),
    2: (('Longer Words', 'book'), ('Thicker Robes', 'robe'), ('Never Blink', 'idea_bright')),
    3: (('Swing, Then Shout', 'sword'), ('Push-ups', 'cousin'), ('Left Foot First', 'boots')),
    4: (('Squint Better', 'bow'), ('Run in Circles', 'horseshoe'), ('Behind the Tree', 'grove')),
    5: (('Quiet Boots', 'kitchen_boots'), ('Afternoon Nap', 'yawn'), ('Not Where I Was', 'wind')),
    6: (('Sing Louder', 'song'), ('Warm Soup', 'pool'), ('Hold Hands', 'gloves')),
}
# What is trained, a share of it a level, and what it says. Armour lowers damage by points of a hundred instead.
TRAININGS = (
    ('attack', 0.0015, 'Attack of all {0}', 'Attack {{0}} up'),
    ('max_hp', 0.0015, 'Health of all {0}', 'Health {{0}} up'),
    ('dmg_decr', 0.0005, 'Armour of all {0}', 'Damage taken {{0}} less'),
)
DRILL_LEVELS = 10
FIXED, SHARE = 1, 2

# What goes in, and the hours until a box comes out.
BREWS = (('brew_box_1', 'brew_mushroom', 1), ('brew_box_2', 'brew_herb', 4), ('brew_box_3', 'brew_egg', 8))


def heroes(classes):
    return [key for key, row in read(table_path('object')).items() if row.get('type') in ('hero', 'master') and row['talent'] in classes]


def effect(key, property, unit, grow, levels):
    return {'id': key, 'effect_type': 'ObjectNumeric', 'numeric_type': property, 'unit': unit, 'buff_type': 1,
            'base_value_added': 0.0, 'level_grow': grow, 'max_level': levels}


def lessons():
    rows = {}
    for key, _, icon, before, levels, grow, *_ in WORK:
        rows[str(key)] = lesson(key, 'res', icon, before, levels) | {'base_value': 0.0, 'add_grow': grow}
    for key, _, icon, before, levels, (_, _, classes), _ in WAR:
        rows[str(key)] = lesson(key, 'war', icon, before, levels) | {'effect_id': f'lesson_{key}', 'effect_hero': heroes(classes)}
    return rows


def lesson(key, branch, icon, before, levels):
    return {'id': str(key), 'branch': branch, 'name': f's_lesson_{key}', 'desc': f's_lesson_{key}_desc', 'levelup_desc': f's_lesson_{key}_level',
            'icon': icon, 'pre_id': str(before), 'need_point': levels}


def drills():
    """A row of three classes for each training, so the grid has six rows. Each needs the one before of its class."""
    hall = read(table_path('battle_temple'))
    skills, steps, effects = {}, {}, {}
    for kind, (property, grow, _, _) in enumerate(TRAININGS):
        for talent in CLASSES:
            row, place = 2 * kind + 1 + (talent - 1) // 3, (talent - 1) % 3 + 1
            key = row * 1000 + place
            for level in range(1, DRILL_LEVELS + 1):
                needed = min(len(hall), 1 + 3 * (level - 1) + 2 * kind)
                price = hall[str(max(2, needed))]
                steps[f'{key}{level:02}'] = {
                    'pre_id': [str(key - 2000), str(min(DRILL_LEVELS, level + 1))] if kind else [], 'need_building_level': needed,
                    'need_time': max(30, price['need_time'] * 2 // 5), **{f'cost_{good}': price[f'{good}_consume'] // 2 for good in ('wood', 'water', 'crystal')}}
            effects[f'drill_{key}'] = effect(f'drill_{key}', property, FIXED if property == 'dmg_decr' else SHARE, grow, DRILL_LEVELS)
            skills[str(key)] = {'id': key, 'name': f's_drill_{key}', 'desc': f's_drill_{property}_{talent}', 'levelup_desc': f's_drill_{property}',
                                'icon': DRILLS[talent][kind][1], 'talent': talent, 'effect_id': f'drill_{key}', 'upgrade_ids': [f'{key}{level:02}' for level in range(1, DRILL_LEVELS + 1)]}
    return skills, steps, effects


def tables():
    skills, steps, effects = drills()
    for key, _, _, _, levels, (property, grow, _), _ in WAR:
        effects[f'lesson_{key}'] = effect(f'lesson_{key}', property, FIXED, grow, levels)
    boxes = {box: {'id': box, 'name': f's_item_{box}', 'need_item_id': item, 'need_time': 3600 * hours} for box, item, hours in BREWS}
    return {'college_skill': lessons(), 'war_temple_skill': skills, 'war_temple_skill_upgrade': steps, 'effect': effects, 'alchemy': boxes}


# The buildings of Ninepenny: what they are called, and what they say of themselves.
BUILDINGS = {
    'store': ('Larder', 'Keeps wood, water and crystal. And one cheese.'), 'college': ('Wits College', 'Spend Wits on lessons for war and for work.'),
    'city_wall': ('City Wall', 'Makes every blow against your defenders softer.'), 'blood_pool': ('Broth House', 'Broth of wood, water and crystal salt. Heals tired heroes.'),
    'battle_temple': ('Drill Hall', 'Drills that help your whole army.'), 'nature_temple': ('Kitchen Garden', 'Grows wood, water and crystal. Nobody asks how.'),
    'prison': ('Potato Tower', 'Captured heroes peel potatoes here. Most ask for the recipe.'),
}


def texts():
    said = {}
    for key, (name, about) in BUILDINGS.items():
        said |= {f's_{key}': name, f's_{key}_tip_desc': about}
    for key, name, _, _, _, _, about, gain in WORK:
        said |= {f's_lesson_{key}': name, f's_lesson_{key}_desc': about, f's_lesson_{key}_level': gain}
    for key, name, _, _, _, (property, _, _), about in WAR:
        said |= {f's_lesson_{key}': name, f's_lesson_{key}_desc': about, f's_lesson_{key}_level': {'attack': 'Attack {0} up', 'max_hp': 'Health {0} up'}[property]}
    for kind, (property, _, about, gain) in enumerate(TRAININGS):
        said[f's_drill_{property}'] = gain.format()
        for talent, names in DRILLS.items():
            said[f's_drill_{(2 * kind + 1 + (talent - 1) // 3) * 1000 + (talent - 1) % 3 + 1}'] = names[kind][0]
            said[f's_drill_{property}_{talent}'] = about.format(CLASSES[talent].lower())
    return said
