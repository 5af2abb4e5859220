"""Guests whom many fight at once: world bosses for a band of levels, and the bosses of each guild.

A typical team takes about 200 of its stat points of health from a boss in the two minutes of a battle. So health is counted in such
battles, and the neighbours of the village do most of them.
"""
from stats import monster_factor, typical

BLOWS = 200                 # stat points of health that one team takes in a battle
BOSS_HEALTH = 15 * 6.75     # health that a boss's own row gives for one stat point
HITS_BACK = 1.3             # his attack and defences, measured by a typical hero

# Level band, mark, monster, scene, name.
WORLD = [
    (35, 49, '[C]', '323', 'youansenlin', 'Uncle Oakley'),
    (50, 64, '[B]', '343', 'rongyanshandi', 'Grandpa Gravel'),
    (65, 79, '[A]', '363', 'lava_cave', 'Cousin Cinder'),
    (80, 100, '[S]', '373', 'XingKongZhan', 'His Very Large Majesty'),
]
WORLD_BATTLES = 100
WORLD_PRIZES = [['5045', '2', '5040', '1'], ['5045', '3', '5040', '1'], ['5045', '4', '5040', '2'], ['5045', '5', '5040', '2']]

GUILD = [
    (24, '313', 'meadow', 'The Wobbling Wall'),
    (38, '353', 'dungeon', 'Sir Clank'),
    (52, '383', 'rongyanshandi', 'Pebbles'),
    (68, '363', 'lava_cave', 'The Draught'),
    (84, '373', 'XingKongZhan', "The Guild's Own Ogre"),
]
GUILD_BATTLES = 30
GUILD_PRIZES = [{'5045': 2}, {'5045': 2}, {'5045': 3}, {'5045': 3}, {'5045': 4}]

# Trophies by place, up to which it holds; the last one is for everybody.
PLACES = ['1', '60', '3', '45', '10', '30', '50', '20', '1000000', '10']


def spawn(name, monster, level, battles):
    points = typical(level)
    strength = monster_factor(points * HITS_BACK)
    health = monster_factor(points * BLOWS * battles / BOSS_HEALTH)
    factors = dict.fromkeys(('attack', 'physical_defense', 'magical_defense'), strength) | {'max_hp': health}
    return {'id': name, 'heros': [monster], 'monster_id': monster, 'monster_factor': factors, 'dist': 20}


def tables():
    spawns, world, guild = {}, {}, {}
    for n, (low, high, tag, monster, scene, _) in enumerate(WORLD, 1):
        level = (low + high) // 2
        spawns[f'world_boss_{n}'] = spawn(f'world_boss_{n}', monster, level, WORLD_BATTLES)
        world[str(n)] = {'type': n, 'level_tag': tag, 'level_range': [low, high], 'level': level, 'map': scene, 'spawn_id': f'world_boss_{n}',
                         'name': f's_world_boss_{n}', 'items': WORLD_PRIZES[n - 1]}
    for n, (level, monster, scene, _) in enumerate(GUILD, 1):
        spawns[f'union_boss_{n}'] = spawn(f'union_boss_{n}', monster, level, GUILD_BATTLES)
        guild[str(n)] = {'id': str(n), 'level': level, 'map': scene, 'spawn_id': f'union_boss_{n}', 'name': f's_union_boss_{n}',
                         'items': [part for item, count in GUILD_PRIZES[n - 1].items() for part in (item, str(count))]}
    mails = {
        'world_boss': {'title': 's_letter_boss_title', 'sender_name': 's_letter_from_herald', 'text': 's_letter_boss', 'ps_count': 2},
        'union_boss': {'title': 's_letter_guild_boss_title', 'sender_name': 's_letter_from_porter', 'text': 's_letter_guild_boss', 'ps_count': 1},
    }
    misc = {'world_boss_every_hours': 4, 'world_boss_stay_minutes': 150, 'boss_battle_time': 120, 'world_boss_places': PLACES,
            'world_boss_trophies': 30, 'union_boss_times': 3, 'union_boss_score': 40}
    # From behind the team, far enough away for somebody very large.
    camera = {'back_boss': {'yaw': 90.0, 'min_yaw': 60.0, 'max_yaw': 120.0, 'see': 66.0, 'min_see': 54.0, 'max_see': 78.0,
                            'distance': 20.0, 'min_distance': 14.0, 'max_distance': 26.0}}
    return {'scene_camera': camera, 'spawn': spawns, 'world_boss': world, 'union_boss': guild, 'mail_template': mails, 'misc': misc}


def texts():
    names = {f's_world_boss_{n}': row[-1] for n, row in enumerate(WORLD, 1)} | {f's_union_boss_{n}': row[-1] for n, row in enumerate(GUILD, 1)}
    return names | {
        's_letter_boss_title': 'The big guest has left',
        's_letter_boss': '{0} waved goodbye. You did more than most: place {1}.',
        's_letter_guild_boss_title': 'Guild boss beaten',
        's_letter_guild_boss': '{0} asked for a break. The whole guild gets cake, you get this as well.',
    }
