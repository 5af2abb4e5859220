"""What the land outside the gate holds: fields, caves and their guards, level by level.

A typical player sends two teams to fields and looks into three caves a day; together they bring the day of "World Map" in
guide/modes.json. A full field takes eight hours, smaller ones less for less.
"""
import files
from pace import nice
from stats import monster_factor, typical

STRENGTH = files.read(files.HERE / 'strength.json')
FIELD_GUARDS, CAVE_GUARDS = 0.82, 0.93                  # of what the Chair Tower has at that level: second teams march, too

# A level for each team that may be out at once.
MARCHES = [1, 1, 40, 70]

# Nobody visits beginners, nor whoever has just lost a fight at home.
UMBRELLAS = {'umbrella_until_level': 25, 'umbrella_after_defeat_hours': 8}

# Hours of gathering by the quality of a field.
FIELD_HOURS = [1, 2, 4, 6, 8]

# Sugar mines from the richest down: lumps for everybody who has held one, the level of its moles, and how many teams they are.
MINES = {'union_mine_sugar': [90, 70, 50, 35], 'union_mine_levels': [75, 60, 45, 30], 'union_mine_teams': [3, 2, 2, 1], 'union_mine_times': 2}

# What helpers add, in percent.
BUFFS = {'buff_harvest_percent': 20, 'buff_lunch_percent': 10}

# Elite caves let nobody in without one of these: talent, and what the sign at the door says.
WISHES = {'tank': (1, 'Only with a guardian. The ceiling drips.'), 'mage': (2, 'Only with a mage. Somebody has to light the stairs.'),
          'archer': (4, 'Bring an archer. The door handle is high up.'), 'healer': (6, 'No entry without a healer. House rules.')}


def factors(level, share):
    """Guards are of the tower's kinds, so they are as strong as its common floors of these ten levels."""
    first = (level - 1) // 10 * 10
    floors = [STRENGTH[f'tower_{floor}'] for floor in range(first + 1, first + 10)]
    points = typical(level) * share * sum(floor['strength'] for floor in floors) / len(floors)
    health = sum(floor['health'] for floor in floors) / len(floors)
    return dict.fromkeys(('attack', 'physical_defense', 'magical_defense'), monster_factor(points)) | {'max_hp': monster_factor(points * health)}


def land():
    """One row a level. The day's wood, water and crystal of the plan come from two full fields of one resource each."""
    rows = {}
    for level in range(1, 101):
        band = (level - 1) // 10
        rows[str(level)] = {
            'resource': nice(126 * level + 100), 'coins': nice(500 + 100 * level), 
            'field_guards': factors(level, FIELD_GUARDS), 'cave_guards': factors(level, CAVE_GUARDS),
            'cave_exp': ['5005' if band < 3 else '5006', str(2 + band if band < 3 else min(band, 4 + band // 4))],
            'cave_money': ['5060' if band < 3 else '5061', str(1 + band // 3)],
            'cave_spirit': ['5100', str(13 + 2 * band)],
            'cave_elite': ['5002', str(1 + band // 2), 'chest_silver' if band < 6 else 'chest_gold', '1'],
        }
    return rows


def tables():
    return {
        'formation_req': {f'wish_{name}': {'req_talent': {str(talent): 1}, 'desc': f's_wish_{name}'} for name, (talent, _) in WISHES.items()},
        'land': land(),
        'misc': {'castle_march_queue': MARCHES, 'field_hours': FIELD_HOURS, 'cave_need_stamina': 10, 'land_size': 64} | MINES | BUFFS | UMBRELLAS,
    }


def texts():
    return {f's_wish_{name}': text for name, (_, text) in WISHES.items()}
