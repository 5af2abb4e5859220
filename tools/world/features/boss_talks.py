"""What bosses say before and after a battle, and what is said at the supper that ends each land. The lines stand in talks.json."""
from books import IDS, book, boss_id

MOST_CHARACTERS = 90
LEVELS = 8


def speaker(who):
    return str(boss_id(who) if who.isdigit() else IDS[who])


def won(dungeon, level, is_won=True):
    return [f'mainline.areas.{dungeon[:-1]}.dungeons.{dungeon}.levels.{dungeon}{level:02}.pass', str(int(is_won))]


def talks():
    """Name, number of the first step, when it is due, lines. Who has gone on to the next dungeon has missed what was said."""
    dungeons = book('talks')
    suppers = dungeons.pop('suppers')
    del dungeons['_comment']
    names = list(dungeons)
    for (dungeon, lines), after in zip(dungeons.items(), names[1:] + [None]):
        first, beaten = int(dungeon) * 10000 + 1, won(dungeon, LEVELS) + (won(after, 1, False) if after else [])
        yield f'boss_{dungeon}', first, won(dungeon, LEVELS - 1) + won(dungeon, LEVELS, False), lines[:-1]
        yield f'beaten_{dungeon}', first + 10, beaten, lines[-1:]
        if dungeon[-1] == '3':
            yield f'supper_{dungeon[:-1]}', first + 20, beaten, suppers[dungeon[:-1]]


def tables():
    types, steps = {}, {}
    for name, first, due, lines in talks():
        types[name] = {'id': name, 'first_id': str(first), 'is_force': False, 'check_time': ['dungeon_ui_show'], 'condition': ['property'], 'property': due}
        for n, (who, _) in enumerate(lines):
            steps[str(first + n)] = {'command': 'guide_ui_hero_dialog', 'hero_id': speaker(who), 'words': f's_talk_{name}_{n + 1}'}
    return {'guide_type': types, 'guide_list': steps}


def texts():
    said = {f's_talk_{name}_{n}': line for name, _, _, lines in talks() for n, (_, line) in enumerate(lines, 1)}
    assert all(len(line) <= MOST_CHARACTERS for line in said.values())
    return said
