"""A small battle model: damage, heal, rage and cooldowns follow the rules of the client.

No grid: everybody hits what stands in front. Good enough for lengths, win chances and the rhythm of skills.
"""
import random

import files

FORMULA = files.read(files.table_path('formula'))
HEROES = files.read(files.guide_path('heroes'))
STEP, ACTION, WALK, RAGE_FREEZE = 0.1, 0.9, 2.5, 1.2          # seconds
TEAM = ('1', '3', '5', '4', '2', '6')                         # tank, warrior, assassin, archer, mage, priest


def rate(name, value):
    f = FORMULA
    return max(0, value) / (f[f'{name}_factor_1'] + max(0, value)) * f[f'{name}_factor_3']


class Fighter:
    """`points` are stat points; a monster has one plain skill, a hero the three of his class."""

    def __init__(self, talent, points, skill_level=1, monster=False, toughness=1.0):
        row = HEROES[talent]
        self.cp = {key: value * points / 60 if key in row['n_cp_grow'] else value for key, value in row['n_cp'].items()}
        self.cp['max_hp'] *= toughness
        self.row = row['formation_row']
        self.hp = self.cp['max_hp']
        self.rage, self.busy_until = 0, WALK if self.row < 4 else WALK / 2
        self.normal_at = 0.0
        self.rage_skill = None if monster else row['skills']['rage']
        skills = [{'execute_depth': 1.3, 'targets': 1, 'cd': 11, 'first_cd': 6}] if monster else [row['skills']['cd_1'], row['skills']['cd_2']]
        self.skills = [[skill['first_cd'], skill] for skill in skills]

    alive = property(lambda self: self.hp > 0)

    def gain_rage(self, amount):
        self.rage = min(self.cp['max_rage'], self.rage + amount)


def hit(attacker, target, depth, chance):
    s, t = attacker.cp, target.cp
    if rate('miss', t['miss'] - s['hit']) >= chance.random():
        return
    c = FORMULA['atk_c_factor']
    share = max(0.05, c * s['attack'] / (c * s['attack'] + (t['physical_defense'] + t['magical_defense']) / 2))
    mult = 2 if rate('critical_attack', s['critical_attack'] - t['re_crit']) >= chance.random() else 1
    damage = min(target.hp, share * s['attack'] * depth * mult * chance.uniform(0.99, 1.01))
    target.hp -= damage
    target.gain_rage(max(1, damage / t['max_hp'] * t['behit_rage_recover_factor'] * t['max_rage']))
    if not target.alive:
        attacker.gain_rage(60)


def act(fighter, skill, friends, enemies, chance):
    depth, targets = skill['execute_depth'], skill['targets']
    if depth < 0:
        heal = fighter.cp['attack'] * -depth * (1 + rate('heal', fighter.cp['heal_output']))
        for friend in sorted(friends, key=lambda f: f.hp / f.cp['max_hp'])[:targets]:
            friend.hp = min(friend.cp['max_hp'], friend.hp + heal)
        return
    front = min(enemy.row for enemy in enemies)
    near = [enemy for enemy in enemies if enemy.row <= front + 1]
    first = chance.choice(near)
    for target in ([first] + [enemy for enemy in enemies if enemy is not first])[:targets]:
        hit(fighter, target, depth, chance)


def fight(a, b, limit=120, seed=None):
    """Returns (won by a, seconds seen by the player, seconds of each rage skill of side a, share of a's heroes alive)."""
    chance, now, frozen, rages, began = random.Random(seed), 0.0, 0.0, [], len(a)
    plain = {'execute_depth': 1.0, 'targets': 1}
    speed = FORMULA['attack_speed_cd_max']
    while now < limit:
        everybody = [(f, a, b) for f in a] + [(f, b, a) for f in b]
        chance.shuffle(everybody)
        for fighter, friends, enemies in everybody:
            enemies = [enemy for enemy in enemies if enemy.alive]
            if not enemies:
                return friends is a, now + frozen, rages, sum(f.alive for f in a) / began
            if not fighter.alive or now < fighter.busy_until:
                continue
            friends = [friend for friend in friends if friend.alive]
            if fighter.rage_skill and fighter.rage >= fighter.cp['max_rage']:
                skill, fighter.rage = fighter.rage_skill, 0
                frozen += RAGE_FREEZE
                if fighter in a:
                    rages.append(now)
            else:
                ready = next((slot for slot in fighter.skills if now >= slot[0]), None)
                if ready:
                    ready[0], skill = now + ready[1]['cd'], ready[1]
                elif now >= fighter.normal_at:
                    v = fighter.cp['attack_speed']
                    fighter.normal_at = now + speed * (1 - v / (FORMULA['attack_speed_factor_1'] + v) * FORMULA['attack_speed_factor_2'])
                    skill = plain
                else:
                    continue
            act(fighter, skill, friends, enemies, chance)
            fighter.busy_until = now + ACTION
            fighter.gain_rage(fighter.cp['attack_rage_recover'])
        now += STEP
    return False, limit + frozen, rages, sum(f.alive for f in a) / began


def team(points, size=6):
    return [Fighter(talent, points) for talent in TEAM[:size]]


def monsters(points, count=6, boss_points=0, toughness=3.0):
    """Monsters of mixed kinds; a boss stands in front, with `toughness` times the HP of his strength."""
    kinds = ('3', '1', '5', '4', '2', '4')
    side = [Fighter(kinds[i % 6], points, monster=True) for i in range(count - bool(boss_points))]
    return side + ([Fighter('3', boss_points, monster=True, toughness=toughness)] if boss_points else [])


def trials(make_a, make_b, count=120, limit=120):
    """(win chance, mean seconds, mean first rage skill, mean share alive after a win)"""
    fights = [fight(make_a(), make_b(), limit, seed) for seed in range(count)]
    won = [f for f in fights if f[0]]
    first = [f[2][0] for f in fights if f[2]]
    return (len(won) / count, sum(f[1] for f in fights) / count, sum(first) / max(1, len(first)), sum(f[3] for f in won) / max(1, len(won)))
