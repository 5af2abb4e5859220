"""Guests whom many fight at once: world bosses for a band of levels, and the bosses of each guild.

A typical team takes about 200 of its stat points of health from a boss in the two minutes of a battle. So health is counted in such
battles, and the neighbours of the village do most of them.
"""
from stats import monster_factor, typical

BLOWS = 200                 # stat points of health that one team takes in a battle
BOSS_HEALTH = 15 * 6.75     # health that a boss's own row gives for one stat point
HITS_BACK = 1.3             # his attack and defences, measured by a typical hero

# Each has his own ways, so "bench bosses" says how hard he must hit to leave a team of his level with about six tenths of its health, and
# how much he must bear to fall after the planned number of battles.

# Level band, mark, monster, scene, his fists, what he bears, name.
WORLD = [
    (35, 49, '[C]', '323', 'youansenlin', 1.1, 1.12, 'Uncle Oakley'),
    (50, 64, '[B]', '343', 'rongyanshandi', 2.3, 0.78, 'Grandpa Gravel'),
    (65, 79, '[A]', '363', 'lava_cave', 0.75, 2.3, 'Cousin Cinder'),
    (80, 100, '[S]', '373', 'XingKongZhan', 0.88, 0.85, 'His Very Large Majesty'),
]
WORLD_BATTLES = 100
WORLD_PRIZES = [['5045', '1'], ['5045', '1'], ['5045', '2'], ['5045', '2']]

GUILD = [
    (24, '313', 'meadow', 1.45, 1.06, 'The Wobbling Wall'),
    (38, '353', 'dungeon', 1.1, 1.67, 'Sir Clank'),
    (52, '383', 'rongyanshandi', 1.9, 1.1, 'Pebbles'),
    (68, '363', 'lava_cave', 0.82, 2.45, 'The Draught'),
    (84, '373', 'XingKongZhan', 1, 0.84, "The Guild's Own Ogre"),
]
GUILD_BATTLES = 30
GUILD_PRIZES = [{'5045': 1}, {'5045': 1}, {'5045': 1}, {'5045': 2}, {'5045': 2}]

# A trophy buys what a diamond is worth. Three fights and their places bring about 25 a day.
TROPHIES = 4
# By place, up to which it holds; the last one is for everybody.
PLACES = ['1', '10', '3', '8', '10', '6', '50', '4', '1000000', '2']


def spawn(name, monster, level, battles, fists, bears):
    points = typical(level)
    factors = dict.fromkeys(('physical_defense', 'magical_defense'), monster_factor(points * HITS_BACK)) | {
        'attack': monster_factor(points * HITS_BACK * fists), 'max_hp': monster_factor(points * BLOWS * battles * bears / BOSS_HEALTH)}
    return {'id': name, 'heros': [monster], 'monster_id': monster, 'monster_factor': factors, 'dist': 20}


def tables():
    spawns, world, guild = {}, {}, {}
    for n, (low, high, tag, monster, scene, fists, bears, _) in enumerate(WORLD, 1):
        level = (low + high) // 2
        spawns[f'world_boss_{n}'] = spawn(f'world_boss_{n}', monster, level, WORLD_BATTLES, fists, bears)
        world[str(n)] = {'type': n, 'level_tag': tag, 'level_range': [low, high], 'level': level, 'map': scene, 'spawn_id': f'world_boss_{n}',
                         'name': f's_world_boss_{n}', 'items': WORLD_PRIZES[n - 1]}
    for n, (level, monster, scene, fists, bears, _) in enumerate(GUILD, 1):
        spawns[f'union_boss_{n}'] = spawn(f'union_boss_{n}', monster, level, GUILD_BATTLES, fists, bears)
        guild[str(n)] = {'id': str(n), 'level': level, 'map': scene, 'spawn_id': f'union_boss_{n}', 'name': f's_union_boss_{n}',
                         'items': [part for item, count in GUILD_PRIZES[n - 1].items() for part in (item, str(count))]}
    mails = {
        'world_boss': {'title': 's_letter_boss_title', 'sender_name': 's_letter_from_herald', 'text': 's_letter_boss', 'ps_count': 2},
        'union_boss': {'title': 's_letter_guild_boss_title', 'sender_name': 's_letter_from_porter', 'text': 's_letter_guild_boss', 'ps_count': 1},
    }
    misc = {'world_boss_every_hours': 4, 'world_boss_stay_minutes': 150, 'boss_battle_time': 120, 'world_boss_places': PLACES,
            'world_boss_trophies': TROPHIES, 'union_boss_times': 3, 'union_boss_score': 40}
    # From behind the team, far enough away for somebody very large.
    camera = {'back_boss': {'yaw': 90.0, 'min_yaw': 60.0, 'max_yaw': 120.0, 'see': 54.0, 'min_see': 48.0, 'max_see': 60.0,
                            'distance': 20.0, 'min_distance': 14.0, 'max_distance': 26.0}}
    return {'scene_camera': camera, 'spawn': spawns, 'world_boss': world, 'union_boss': guild, 'mail_template': mails, 'misc': misc}


def texts():
    names = {f's_world_boss_{n}': row[-1] for n, row in enumerate(WORLD, 1)} | {f's_union_boss_{n}': row[-1] for n, row in enumerate(GUILD, 1)}
    return names | {
        's_letter_boss_title': 'The big guest has left',
        's_letter_boss': '{0} waved goodbye. You came in at place {1}.',
        's_letter_guild_boss_title': 'Guild boss beaten',
        's_letter_guild_boss': '{0} asked for a break. The whole guild gets cake, you get this as well.',
    }
