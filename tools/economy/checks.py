"""Says what in the number tables cannot be right."""


def rules(t):
    """Rules between rows and tables; each yields a sentence when it is broken."""
    for table in ('actor_grow', 'hero_grow'):
        if list(t[table]) != [str(n) for n in range(0, 101)]:
            yield f'{table}: rows 0 to 100 without gaps'
        needs = [row['need_exp'] for row in t[table].values()][:-1]
        if needs != sorted(needs) or min(needs) < 1:
            yield f'{table}: need_exp must rise and never be 0'
    if list(t['memory']) != list(t['level2quality']) or len(t['memory']) != 35:
        yield 'memory: one row for each of the 35 quality levels'
    for key, row in t['level2quality'].items():
        if (row['quality'], row['sub_quality']) != (t['memory'][key]['quality'], t['memory'][key]['sub_quality']):
            yield f'memory {key}: another step than level2quality'
    if t['level2quality']['11'] | {'quality_level': 0} != {'quality': 5, 'sub_quality': 0, 'quality_level': 0}:
        yield 'level2quality: row 11 must be the first orange step (fetter colours)'
    if list(t['enchant_grow']) != [str(n) for n in range(max(row['max_enchant_level'] for row in t['enchant_cost'].values()) + 1)]:
        yield 'enchant_grow: rows from 0 to the top level'
    if any(row['need_energy'] < 1 for row in t['enchant_grow'].values()):
        yield 'enchant_grow: need_energy above 0'
    for star in range(1, t['misc']['hero_max_star']):
        rows = [row for key, row in t['awake'].items() if key[0] == str(star)]
        covered = [n for row in rows for n in range(row['lower_limit'], row['upper_limit'] + 1)]
        if covered != list(range(rows[0]['train_limit'])) or len({row['need_item'][0] for row in rows}) != 1:
            yield f'awake: star {star} must cover each breach with one item'
    for key, row in t['feature'].items():
        if not row['limit_level']:
            yield f'feature {key}: limit_level'
    levels = [row['limit_level'][0] for row in t['feature'].values()]
    if levels != sorted(levels):
        yield 'feature: rows in the order of their levels'
    for key, value in t['formula'].items():
        if not value:
            yield f'formula {key} is 0'
    for table, key in (('aureole', 'star_level_ids'),):
        for row in t[table].values():
            if not set(row[key]) <= set(t['aureole_star']):
                yield 'aureole: a star without a row'
    yield from castle(t)


def castle(t):
    """Builds a whole castle: every level must be reachable, and its price must fit into the store."""
    names = ('store', 'college', 'city_wall', 'blood_pool', 'battle_temple', 'nature_temple', 'prison')
    now = dict.fromkeys(range(1, 8), 1) | {7: 0}
    moved = True
    while moved:
        moved = False
        for type_, name in enumerate(names, 1):
            row = t[name].get(str(now[type_] + 1))
            if row is None:
                continue
            condition = row['pre_build_condition']
            if all(now[a] >= b for a, b in zip(condition[::2], condition[1::2])):
                room = t['store'][str(now[1])]['wood_capacity']
                if row['wood_consume'] > room:
                    yield f'{name} {now[type_] + 1} costs {row["wood_consume"]}, the store holds {room}'
                now[type_] += 1
                moved = True
    if min(now.values()) < len(t['store']):
        yield f'castle: stuck at {now}'


def run(tables):
    wrong = list(rules(tables))
    print('\n'.join(wrong) or f'{len(tables)} tables, {sum(map(len, tables.values()))} rows: all good')
    return 1 if wrong else 0
