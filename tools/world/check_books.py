#!/usr/bin/env python3
"""Do the book of the world and the book of numbers agree? Prints what breaks; no line means all is well."""
import json
import pathlib
import re
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(HERE.parent / 'economy'))
from plain import ITEMS, SLOTS, WEARERS  # noqa: E402

ROLES = dict(tank='Guardian', mage='Mage', warrior='Warrior', archer='Archer', assassin='Rogue', priest='Healer')


def load(name):
    return json.loads((HERE.parent / name).read_text(encoding='utf-8'))


def campaign():
    levels, text = load('economy/guide/campaign.json'), (HERE / 'world.md').read_text(encoding='utf-8')
    dungeons = list(dict.fromkeys(row['dungeon_id'] for row in levels.values()))
    lands = re.findall(r'`(\d+)` [^:|`]+: ([^·|]+?) (?=[·|])', text[text.index('## The ten lands'):text.index('**Peoples:**')])
    bosses = {boss['dungeon']: boss['name'] for monster in load('world/monsters.json') for boss in monster.get('bosses', [])}
    if [dungeon for dungeon, _ in lands] != dungeons:
        yield f'world.md: the table of lands has other dungeons than campaign.json: {[d for d, _ in lands]}'
    for dungeon in sorted(set(dungeons) ^ set(bosses)):
        yield f'monsters.json: dungeon {dungeon} has no boss or does not exist'
    yield from (f'dungeon {d}: {name} in world.md, {bosses[d]} in monsters.json' for d, name in lands if bosses.get(d, name) != name)
    if list(load('world/levels.json')) != list(levels):
        yield 'levels.json: names do not fit the level ids'
    yield from (f'levels.json: level {level} has more than six foes, and its window shows no more' for level, row in load('world/levels.json').items() if len(row['foes']) > 6)


def items():
    world = load('world/items.json')
    rows, names = [item.get('row', item['id']) for item in world], [item['name'] for item in world]
    yield from (f'items.json: {key} stands there twice' for key in {k for k in rows + names if max(rows.count(k), names.count(k)) > 1})
    called = dict(zip(rows, names))
    used = set(re.findall(r'"(5\d{3}|GD)"', ''.join(p.read_text(encoding='utf-8') for p in (HERE.parent.parent / 'content/tables').glob('*/*.json') if p.stem not in ('skill', 'object', 'effect', 'ride', 'mount_type')))) - set(load('world/levels.json'))
    yield from (f'items.json: no item {row}' for row in sorted((used | set(ITEMS)) - set(rows)))
    yield from (f'plain.py: no item {row}' for row in sorted(used - set(ITEMS)))
    yield from (f'{row}: "{text}" in plain.py, "{called[row]}" in items.json' for row, text in ITEMS.items()
                if row in called and text.split(',')[0] != called[row])
    for quality in range(1, 8):
        have = {(item['slot'], item['category']) for item in world if item['type'] == 2 and item['quality'] == quality}
        if have != {(slot, code) for slot, codes in SLOTS.items() for code in codes} or not {c for _, c in have} <= set(WEARERS):
            yield f'items.json: equipment of quality {quality} does not fit the slots'
        lines = [f'G{e}{side}' for e in 'WFTEHDP' for side in 'AD'] + ['GHP', 'GATK', 'GPHD', 'GMAD']
        yield from (f'items.json: no gem {line}{quality}' for line in lines if f'{line}{quality}' not in rows)


def heroes():
    guide, world = load('economy/guide/heroes.json'), load('world/heroes.json')
    for hero in world:
        kit = guide[str(hero['talent'])]
        if ROLES[kit['role']] != hero['class'] or kit['damage_type'] != hero['damage'] or hero['star'] not in (1, 2, 3):
            yield f'{hero["id"]}: class, damage or stars'
        for skill, part in zip(hero['skills'][1:4], ('cd_1', 'cd_2', 'rage')):
            if abs(skill.get('cd', 0) - kit['skills'][part].get('cd', 0)) > 2:
                yield f'{skill["id"]}: cooldown {skill.get("cd")}, guide {kit["skills"][part]["cd"]}'
            mine, wanted = (s.get('execute_depth', 0) * s.get('targets', 1) for s in (skill, kit['skills'][part]))
            if mine * wanted > 0 and not 0.4 < mine / wanted < 2.5:                # harm and healing cannot be compared
                yield f'{skill["id"]}: depth × targets {mine:.1f}, guide {wanted:.1f}'
    joined = {(hero['joins'], hero['talent'], hero['star']) for hero in world if 'joins' in hero}
    if joined != {(h['joins'], h['talent'], h['star']) for h in guide['first heroes'][1:]}:         # the first is the Host
        yield f'the first heroes join in another order: {sorted(joined)}'


if __name__ == '__main__':
    broken = [*campaign(), *items(), *heroes()]
    print('\n'.join(broken) or 'The two books agree.')
    sys.exit(bool(broken))
