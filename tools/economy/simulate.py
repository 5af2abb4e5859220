#!/usr/bin/env python3
"""Plays the game on the tables: `simulate.py` prints the fights, then sixty days of a free player.

  simulate.py fights | days [number]
"""
import sys

import battle
import files
from pace import EXP_PER_STAMINA, INCOME, POINTS_A_LEVEL, STAMINA_A_DAY, TASK_EXP_A_DAY, TEAM
from stats import (EQUIP_LEVEL, EQUIP_SET, GEM_SET, RUNE_SET, aureole_points, innate, skill_power, small_bonds, typical)



def table(name):
    return files.read(files.table_path(name))


def advice(name):
    return files.read(files.guide_path(name))


GROW, HERO, MEMORY, SKILL = (table(name) for name in ('actor_grow', 'hero_grow', 'memory', 'skill_levelup'))
ENCHANT, ENCHANT_COST, AWAKE, AUREOLE = (table(name) for name in ('enchant_grow', 'enchant_cost', 'awake', 'aureole_star'))
FEATURE, CAMPAIGN, ITEMS = table('feature'), advice('campaign'), advice('items')
MISC = table('misc')


class Castle:
    """Two builders; the player looks in for half an hour a day and starts what he can pay."""

    NAMES = ('store', 'college', 'city_wall', 'blood_pool', 'battle_temple', 'nature_temple', 'prison')

    def __init__(self):
        self.rows = {name: table(name) for name in self.NAMES}
        self.level = dict.fromkeys(self.NAMES, 1) | {'prison': 0}
        self.stock, self.jobs, self.now = 2000.0, [], 0.0                       # wood stands for all three resources

    def wait(self, seconds):
        self.now += seconds
        made = self.rows['nature_temple'][str(self.level['nature_temple'])]['get_wood'] * seconds / 3600
        room = self.rows['store'][str(self.level['store'])]['wood_capacity']
        self.stock = max(self.stock, min(room, self.stock + made))              # rewards may fill it further, the temple not
        for end, name in [job for job in self.jobs if job[0] <= self.now]:
            self.jobs.remove((end, name))
            self.level[name] += 1

    def start(self):
        for name in sorted(self.NAMES, key=lambda name: (self.level[name], name != 'nature_temple')):
            row = self.rows[name].get(str(self.level[name] + 1))
            if row is None or len(self.jobs) >= MISC['castle_building_upgrade_queue'] or name in [job[1] for job in self.jobs]:
                continue
            needs = row['pre_build_condition']
            if self.stock >= row['wood_consume'] and all(self.level[self.NAMES[a - 1]] >= b for a, b in zip(needs[::2], needs[1::2])):
                self.stock -= row['wood_consume']
                self.jobs.append((self.now + max(0, row['need_time'] - MISC['build_free_diamond_seconds']), name))

    def play_a_day(self, rewards):
        self.stock += rewards
        for _ in range(30):
            self.start()
            self.wait(60)
        self.start()
        self.wait(86400 - 1800)

    def mean(self):
        return sum(self.level.values()) / len(self.level)


class Player:
    """Thirty minutes a day, no payments. Six heroes are raised alike, so one stands for all."""

    def __init__(self):
        self.level, self.exp, self.stamina = 1, 0, GROW['1']['max_stamina']
        self.hero_level, self.hero_exp = 1, 0
        self.quality, self.star, self.breach, self.skill = 1, 1, 0, 1
        self.gear, self.enchant, self.gem, self.rune, self.aureole = 1, 0, 0, 0, 0
        self.bag = dict.fromkeys(INCOME, 0.0) | {'coins': 2000.0, 'keepsakes': 20.0, 'points': 60.0, 'pieces': 6.0}
        self.passed, self.heroes, self.new_hero, self.day = 0, 2, 0.0, 0
        self.castle, self.first_half_hour = Castle(), []
        self.spent, self.fights, self.lost = dict.fromkeys(('skill', 'quality', 'enchant', 'other'), 0.0), 0, 0

    def open(self, feature):
        return self.level >= FEATURE[feature]['limit_level'][0]

    def points(self):
        """Stat points of the average team hero."""
        equipment = EQUIP_SET[self.gear] * (1 + sum(ENCHANT[str(n)]['enchant_add_percent'] for n in range(self.enchant + 1)))
        total = innate(self.hero_level, self.quality, self.star) + equipment + GEM_SET[self.gem] + RUNE_SET[self.rune] + aureole_points(self.aureole)
        return total * (1 + small_bonds(self.day))

    def power(self):
        return round(self.points() * 5 + 5 * skill_power(self.skill))

    # ---- earning
    def gain_exp(self, amount):
        self.exp += amount
        while self.level < 100 and self.exp >= GROW[str(self.level)]['need_exp']:
            self.exp -= GROW[str(self.level)]['need_exp']
            self.stamina += GROW[str(self.level)]['stamina_recover']
            self.bag['points'] += POINTS_A_LEVEL
            self.level += 1

    def gain_hero_exp(self, amount):
        self.hero_exp += amount
        while self.hero_level < self.level and self.hero_exp >= HERO[str(self.hero_level)]['need_exp']:
            self.hero_exp -= HERO[str(self.hero_level)]['need_exp']
            self.hero_level += 1
        self.hero_exp = min(self.hero_exp, HERO[str(self.hero_level)]['need_exp'])

    def use_stamina(self, amount):
        """Two thirds of all income come with stamina, one third with tasks and the other modes."""
        self.stamina -= amount
        self.gain_exp(amount * EXP_PER_STAMINA)
        self.gain_hero_exp(amount * EXP_PER_STAMINA)
        for thing, income in INCOME.items():
            if thing not in ('points', 'diamond'):
                self.bag[thing] += 0.65 * income(self.level) * amount / STAMINA_A_DAY

    def campaign(self, seconds):
        """New levels while there is time; a closed dungeon is opened by sweeping old levels."""
        rows, defeats = list(CAMPAIGN.values()), 0
        while self.stamina >= 12:
            row = rows[self.passed] if self.passed < len(rows) else None
            if row is None or self.level < row['activate_level'] or seconds <= 0 or defeats >= 2:
                self.use_stamina(12)
            else:
                monster = 60 + 6 * row['monster_factor']['attack']
                won, length = expected_fight(self.points() / monster, row['type'] == 2)
                self.fights += 1
                seconds -= length / self.speed() + (25 if self.passed < 12 else 8)       # talk and first looks
                if self.day == 1 and 1800 - seconds >= 300 * (len(self.first_half_hour) + 1):
                    self.first_half_hour.append(f'{300 * (len(self.first_half_hour) + 1) // 60} min: level {self.level}, {self.passed} cleared')
                if won:
                    self.passed, defeats = self.passed + 1, 0
                    self.bag['gear'] += 2                       # a first clear always gives two pieces
                    self.use_stamina(row['need_stamina'])
                else:
                    defeats, self.lost, self.stamina = defeats + 1, self.lost + 1, self.stamina - 1
            self.spend()

    def speed(self):
        return FEATURE['CombatUI']['speed'] if self.open('CombatUI') else 1.5

    def other_modes(self):
        tasks = 0.5 + sum(0.1 for name in ('Babel', 'twm', 'Endless', 'BloodBattleUI', 'WorldMap') if self.open(name))
        self.gain_exp(TASK_EXP_A_DAY * (2.5 if self.day == 1 else 1))
        self.gain_hero_exp(TASK_EXP_A_DAY)
        for thing, income in INCOME.items():
            if thing not in ('points', 'diamond'):
                self.bag[thing] += 0.35 * income(self.level) * tasks
        self.bag['coins'] -= 0.14 * INCOME['coins'](self.level)                   # refining, mounts, skins, shops
        self.bag['diamond'] += INCOME['diamond'](self.level) * (4 if self.day == 1 else 1)

    # ---- spending: whatever can be paid, the smallest share of a day's income first
    def offers(self):
        bag_coins = INCOME['coins'](self.level)
        if self.quality < 35:
            row = MEMORY[str(self.quality + 1)]
            yield 'quality', {'coins': row['need_money'] * TEAM, 'keepsakes': int(row['need_item'][1]) * TEAM, 'pieces': row['need_frag_count'] * TEAM}
        if self.skill < self.hero_level and SKILL[str(self.skill)]['need_hero_quality_level'] <= self.quality:
            yield 'skill', {'coins': SKILL[str(self.skill)]['need_money'] * 4 * TEAM, 'points': 4 * TEAM}
        if self.gear < 7 and self.hero_level >= EQUIP_LEVEL[self.gear + 1]:
            yield 'gear', {'gear': 6 * TEAM, 'coins': 0.3 * bag_coins}
        if self.enchant < ENCHANT_COST[str(self.gear)]['max_enchant_level']:
            row, factor = ENCHANT[str(self.enchant)], ENCHANT_COST[str(self.gear)]['factor']
            yield 'enchant', {'coins': row['cost_money'] * factor * 6 * TEAM, 'energy': row['need_energy'] * factor * 6 * TEAM}
        if self.open('awak') and self.star < MISC['hero_max_star']:
            row = next(row for key, row in AWAKE.items() if key[0] == str(self.star) and row['lower_limit'] <= self.breach <= row['upper_limit'])
            if row['need_quality'] <= self.quality:
                yield 'breach', {'stones': int(row['need_item'][1]) * TEAM}
        if self.level >= MISC['atk_gem_need_levels'][0] and self.gem < 7:
            made_of = MISC['gem_need_item_count'] ** self.gem - (MISC['gem_need_item_count'] ** (self.gem - 1) if self.gem else 0)
            yield 'gem', {'gem': 12 * TEAM * made_of, 'coins': ITEMS[f'gem quality {self.gem + 1}']['need_money'] * 12 * TEAM}
        if self.open('RuneUI') and self.rune < 8:
            row = ITEMS[f'rune level {self.rune + 1}']
            yield 'rune', {'rune': row['compose_need_crystal'] * 12 * TEAM, 'coins': row['compose_need_money'] * 12 * TEAM}
        if self.open('aureole') and self.aureole < len(AUREOLE):
            row = list(AUREOLE.values())[self.aureole]
            if self.quality >= 11:
                yield 'aureole', {'halo': int(row['need_item'][1]) * TEAM, 'coins': row['need_money'] * TEAM, 'pieces': row['star_2'] * TEAM}

    def spend(self):
        while True:
            payable = [(max(n / max(1, INCOME[thing](self.level)) for thing, n in cost.items()), name, cost)
                       for name, cost in self.offers() if all(self.bag[thing] >= n for thing, n in cost.items())]
            if not payable:
                return
            _, name, cost = min(payable, key=lambda offer: offer[:2])
            for thing, n in cost.items():
                self.bag[thing] -= n
            self.spent[name if name in self.spent else 'other'] += cost.get('coins', 0)
            if name == 'breach':
                self.breach += 1
                if self.breach >= AWAKE[f'{self.star}1']['train_limit']:
                    self.star, self.breach = self.star + 1, 0
            else:
                setattr(self, name, getattr(self, name) + 1)

    def collect_heroes(self):
        """Gifts of the first days, then invitation pieces and draws: every tenth draw brings a hero."""
        self.heroes = max(self.heroes, {1: 6, 2: 7, 7: 9}.get(self.day, 0))
        self.new_hero += 0.30 * INCOME['pieces'](self.level) + 0.11 * 20          # own pieces, free draw of the day
        self.bag['pieces'] -= min(self.bag['pieces'], 0.30 * INCOME['pieces'](self.level))
        while self.bag['diamond'] >= 1080:
            self.bag['diamond'] -= 1080
            self.new_hero += 45
            self.bag['pieces'] += 60
        while self.heroes < 24 and self.new_hero >= (price := 10 if self.heroes < 10 else 30 if self.heroes < 18 else 80):
            self.new_hero -= price
            self.heroes += 1

    def play_a_day(self):
        self.day += 1
        if self.day > 1:
            self.stamina = min(self.stamina + 240, GROW[str(self.level)]['max_stamina'])
        self.stamina += 90
        self.bag['points'] += 120 if self.bag['points'] < 120 else 0
        self.bag['diamond'] -= 30 if self.day > 1 else 0                        # one stamina purchase
        self.stamina += 120 if self.day > 1 else 0
        minutes = 30 if self.day == 1 else 18                                   # the rest goes to tasks and other modes
        self.campaign(minutes * 60)
        self.other_modes()
        self.spend()
        self.collect_heroes()
        if self.open('Castle'):
            self.castle.play_a_day(rewards=500 + 100 * self.level)              # fields, tasks, caves


def expected_fight(ratio, boss):
    """Outcome and length from tables made by the battle model; `ratio` is a hero's strength over a monster's."""
    table = CURVE[boss]
    at = max(min(ratio, table[-1][0]), table[0][0])
    for (r0, w0, s0), (r1, w1, s1) in zip(table, table[1:]):
        if at <= r1:
            part = (at - r0) / (r1 - r0)
            return w0 + (w1 - w0) * part >= 0.5, s0 + (s1 - s0) * part


RATIOS = (0.5, 0.6, 0.7, 0.75, 0.8, 0.85, 0.9, 1.0, 1.2, 1.5, 2.0, 3.0)


def measure(boss):
    rows = []
    for ratio in RATIOS:
        enemy = (lambda: battle.monsters(1000, 6, 1500)) if boss else (lambda: battle.monsters(1000))
        won, seconds, *_ = battle.trials(lambda: battle.team(ratio * 1000), enemy, 12, 120 if boss else 90)
        rows.append((ratio, won, seconds))
    return rows


def print_fights():
    print('Strength of player : enemy      won   seconds   first rage   heroes alive')
    even = lambda x: (lambda: battle.team(1000 * x))
    for name, make, limit in (('team against team', lambda: battle.team(1000), 120), ('six monsters at 0.78', lambda: battle.monsters(780), 90),
                              ('boss with five guards', lambda: battle.monsters(850, 6, 1275), 120)):
        for ratio in (0.8, 0.9, 1.0, 1.1, 1.25):
            won, seconds, first, alive = battle.trials(even(ratio), make, 60, limit)
            print(f'{name:26} {ratio:4.2f}  {won:5.0%} {seconds:8.0f} {first:11.0f} {alive:13.0%}')
    print('\nFirst dungeon (new heroes, levels 1 to 4):')
    for n, row in enumerate(list(CAMPAIGN.values())[:8], 1):
        size, enemy = row['monsters'] + (n == 8), row['monster_factor']['attack'] * 6 + 60
        boss = 1.5 * enemy if n == 8 else 0
        won, seconds, first, alive = battle.trials(lambda: battle.team(typical(row['level']), size), lambda: battle.monsters(enemy, size, boss), 60)
        print(f'  11-{n}: {size} heroes against {size}{", one a boss" if n == 8 else ""}: won {won:.0%} in {seconds:.0f} s, {alive:.0%} alive')
    print('\nOne hero exchanged, equal strength (won):  ' + '  '.join(f'{battle.HEROES[t]["role"]:>8}' for t in battle.TEAM))
    for extra in '123456':
        cells = []
        for i, old in enumerate(battle.TEAM):
            mixed = battle.TEAM[:i] + (extra,) + battle.TEAM[i + 1:]
            make = lambda: [battle.Fighter(t, 1000) for t in mixed]
            cells.append('       -' if old == extra else f'{battle.trials(make, even(1), 60)[0]:8.0%}')
        print(f'  {battle.HEROES[extra]["role"]:>8} instead of                            ' + '  '.join(cells))


def print_days(last):
    player = Player()
    print('day level power  of plan campaign heroes quality star skill gear+enchant gems runes halo castle  coins left fights lost')
    for day in range(1, last + 1):
        player.play_a_day()
        if day == 1:
            print('first day, ' + '; '.join(player.first_half_hour))
        if day <= 7 or day % 7 == 0 or day in (10, 30, 60, last):
            p = player
            print(f'{day:3} {p.level:5} {p.power():6} {p.points() / typical(p.level):7.0%} {p.passed:8} {p.heroes:6} {p.quality:7} {p.star:4} {p.skill:5} '
                  f'{p.gear:5}+{p.enchant:<7} {p.gem:4} {p.rune:5} {p.aureole:4} {p.castle.mean():6.1f} {round(p.bag["coins"]):11,} {p.fights:6} {p.lost:4}')
    total = sum(player.spent.values())
    print('coins went to: ' + ', '.join(f'{name} {coins / total:.0%}' for name, coins in player.spent.items()),
          '| left over:', ', '.join(f'{name} {n / INCOME[name](player.level):.0f} d' for name, n in player.bag.items() if name not in ('coins', 'diamond', 'wood', 'water', 'crystal')))


if __name__ == '__main__':
    if 'days' not in sys.argv:
        print_fights()
    if 'fights' not in sys.argv:
        CURVE = {False: measure(False), True: measure(True)}
        print()
        print_days(int(sys.argv[2]) if len(sys.argv) > 2 else 60)
