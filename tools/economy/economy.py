#!/usr/bin/env python3
"""Writes the number tables of Dravo.

  economy.py          writes content/tables (as the client reads them), guide/ (numbers for those who
                      fill the other tables) and the road of a typical player for the server; checks them
  economy.py check    only checks

pace.py holds the pace and the income, stats.py the strength of things; tables come from these two.
Flat values (misc, formula, feature, vip ...) stand in plain.py. A new feature brings its rows in a module
of its own, features/<feature>.py.
"""
import sys

import checks
import files
import guide
import plain
import road
from pace import MAX_LEVEL, TEAM, day_of, deed_coins, day_when, need_exp, nice, price, stamina_recover, temple_an_hour
from stats import (AUREOLE_STAR, DEFENCE, ENCHANT_STEP, HP, STAR_GROWTH, quality_steps, skill_power, step_growth)

PROPERTIES = ('attack', 'physical_defense', 'magical_defense', 'max_hp')

# Shares of the coins that a player earns; the rest (0.08) stays for shops, searches and mistakes.
# Enchanting is paid again for each new set, which is what "craft" stands for.
COINS = {'skill': 0.24, 'quality': 0.17, 'enchant': 0.10, 'craft': 0.17, 'gem': 0.07, 'rune': 0.06,
        'aureole': 0.06, 'awake': 0.02, 'refine': 0.03}


def points(stat_points):
    """Stat points as the property map of an item, a star or a level."""
    return {'attack': round(stat_points), 'physical_defense': round(stat_points * DEFENCE),
            'magical_defense': round(stat_points * DEFENCE), 'max_hp': round(stat_points * HP)}


def actor_grow():
    return {str(level): {
        'need_exp': need_exp(level),
        'max_stamina': 240 + level,
        'stamina_recover': stamina_recover(level),
        'max_energy': 100,
        'max_hero_level': max(1, level),
        'max_friend': 20 + level // 2,
        'gift_stamina': 5 + level // 25,
        'deed_coins': deed_coins(level),
    } for level in range(0, MAX_LEVEL + 1)}


def hero_grow():
    """A little under the player's own curve, so that the team keeps up by fighting alone. Nothing leads out of the last level, so nobody is fed there."""
    return {str(level): {'level': level, 'need_exp': nice(0.85 * need_exp(level)) if level < MAX_LEVEL else 0} for level in range(0, MAX_LEVEL + 1)}


def level2quality():
    return {str(i): {'quality': q, 'sub_quality': s, 'quality_level': i} for i, (q, s) in enumerate(quality_steps(), 1)}


def memory():
    rows = {}
    for i, (quality, sub) in enumerate(quality_steps(), 1):
        row = {'id': str(i), 'quality': quality, 'sub_quality': sub, 'need_money': 0, 'need_item': [], 'need_frag_count': 0}
        if i > 1:
            days = (day_when('quality', i - 1), day_when('quality', i))
            keepsakes = max(2, nice(price('keepsakes', *days, 0.85, TEAM)))
            row['need_money'] = max(100, nice(price('coins', *days, COINS['quality'], TEAM)))
            row['need_item'] = [str(5030 + quality), str(keepsakes)]
            row['need_frag_count'] = nice(price('pieces', *days, 0.45, TEAM)) if i > 5 else 0
        row['n_cp_grow'] = dict.fromkeys(PROPERTIES, step_growth(i))
        rows[str(i)] = row
    return rows


def skill_levelup():
    """Four skills of six heroes go up with every player level."""
    rows = {}
    for level in range(1, MAX_LEVEL + 1):
        top = min(level, MAX_LEVEL - 1)
        coins = price('coins', day_of(top), day_of(top + 1), COINS['skill'], TEAM * 4)
        rows[str(level)] = {
            'need_money': nice(max(2 * level, coins)),
            'need_skill_points': 1,
            'need_hero_quality_level': max(1, level // 4),
            'quality': min(6, 1 + level // 18),
            'level2power': skill_power(level),
        }
    return rows


ENCHANT_FACTOR = {1: 0.5, 2: 0.7, 3: 1.0, 4: 1.2, 5: 1.4, 6: 1.6, 7: 1.8, 8: 2.0}
ENCHANT_TOP = {1: 6, 2: 10, 3: 14, 4: 18, 5: 22, 6: 26, 7: 30, 8: 30}


def enchant_material(level):
    """What the step from this level takes. The last step, to level 30, has a material of its own."""
    if level >= 29:
        return ['5044', '1'] if level == 29 else []
    return [str(5041 + level // 10), str(1 + level % 10 // 3)] if level >= 5 else []


def enchant_grow():
    """36 pieces (six heroes, six slots) go up together; the factor of the quality worn then is taken out."""
    rows = {}
    for level in range(0, 31):
        at = min(level, 29)
        days = (day_when('enchant', at), day_when('enchant', at + 1))
        factor = 0.6 + 0.04 * at                      # about the factor of the quality worn at that time
        rows[str(level)] = {
            'enchant_level': level,
            'need_energy': max(10, nice(price('energy', *days, 0.85, TEAM * 6) / factor)),
            'cost_money': max(20, nice(price('coins', *days, COINS['enchant'], TEAM * 6) / factor)),
            'need_item': enchant_material(level),
            'enchant_add_percent': 0.0 if level == 0 else ENCHANT_STEP,
        }
    return rows


def enchant_cost():
    return {str(q): {'factor': ENCHANT_FACTOR[q], 'max_enchant_level': ENCHANT_TOP[q]} for q in range(1, 9)}


def awake():
    """Three bands of breaches for each star; the key begins with the star."""
    rows = {}
    for star in range(1, 7):
        days = (day_when('star', star), day_when('star', star + 1))
        breaches = 3 + 3 * star
        stones = price('stones', *days, 0.9, TEAM) / breaches
        for band in range(3):
            first = band * breaches // 3
            rows[f'{star}{band + 1}'] = {
                'lower_limit': first,
                'upper_limit': (band + 1) * breaches // 3 - 1,
                'need_item': ['5040', str(max(1, round(stones * (0.75 + 0.25 * band))))],
                'need_quality': (1, 5, 9, 13, 17, 21)[star - 1],
                'train_limit': breaches,
                'train_add': 1,
                'desc': f's_awake_desc_{star}',
            }
    return rows


def hero_awake_grow():
    return {str(star): {'grow': grow} for star, grow in STAR_GROWTH.items()}


def aureole_star():
    rows = {}
    steps = [step for step in quality_steps() if step >= (5, 0)]
    for star in range(1, 21):
        days = (day_when('aureole', star - 1), day_when('aureole', star))
        quality, sub = steps[min(star - 1, len(steps) - 1)]
        row = {
            'need_item': ['5045', str(max(5, nice(price('halo', *days, 0.9, TEAM))))],
            'need_money': nice(price('coins', *days, COINS['aureole'], TEAM)),
            'quality': quality, 'sub_quality': sub,
            'n_cp': points(AUREOLE_STAR + star),
        }
        row |= {f'{name}_percent': round(0.002 * star, 4) for name in PROPERTIES}
        row |= {f'star_{n}': max(1, nice(price('pieces', *days, 0.15, TEAM))) for n in range(0, 8)}
        rows[str(100 * ((star - 1) // 5 + 1) + (star - 1) % 5 + 1)] = row
    return rows


def aureole():
    return {str(n): {'name': f's_aureole_{n}', 'star_level_ids': [str(100 * n + s) for s in range(1, 6)],
                     'fx_id': f'aureole_{n}'} for n in range(1, 5)}


def sacrifice():
    """A slow way to use up left-over wood, water and crystal; costs add up from level 1."""
    rows, spent = {}, 0
    for level in range(1, MAX_LEVEL + 1):
        spent += 0 if level == 1 else nice(40 + 6 * level + 0.5 * level * level)
        rows[str(level)] = {'cost_wood': spent, 'cost_water': spent, 'cost_crystal': spent,
                            'max_hp': (level - 1) * 18, 'attack': round((level - 1) * 1.5),
                            # By turns, so that no step is for nothing.
                            'physical_defense': int((level - 1) * 0.6 + 0.4), 'magical_defense': int((level - 1) * 0.6)}
    return rows


def xilian_limit():
    """Refining caps by hero level; the full bonus is worth 2 to 4 % of a hero."""
    bands = ((45, 55), (56, 65), (66, 75), (76, 85), (86, 95), (96, 100))
    rows = {}
    for i, band in enumerate(bands, 1):
        cap = 10 * i * (i + 1)
        rows[str(i)] = {'id': i, 'level_range': list(band), 'attack_max': cap, 'physical_defense_max': round(cap * DEFENCE),
                        'magical_defense_max': round(cap * DEFENCE), 'cost_factor': float(i)}
    return rows


# ---- the castle ---------------------------------------------------------------------------------------
TOP_BUILDING = 30
START_LEVEL = {'prison': 0}


def build_seconds(level):
    """30 s for level 2, ten minutes at 5, two hours at 10, thirteen at 20, a day and a half at 30."""
    return 0 if level < 2 else nice(30 * (level - 1) ** 2.49)


def build_cost(level):
    if level < 2:
        return 0 if level == 0 else 50
    a_day = 24 * temple_an_hour(level - 1)
    return nice(a_day * (0.05 + 0.55 * build_seconds(level) / 86400))


def building(needs, **columns):
    """One building table. `needs` maps a building type to how many levels it may lag behind."""
    rows = {}
    for level in range(1, TOP_BUILDING + 1):
        condition = [n for type_, lag in needs.items() if level - lag > 1 for n in (type_, level - lag)]
        rows[str(level)] = {'level': level, 'wood_consume': build_cost(level), 'water_consume': build_cost(level),
                            'crystal_consume': build_cost(level), 'need_time': build_seconds(level),
                            'pre_build_condition': condition} | {name: give(level) for name, give in columns.items()}
    return rows


def buildings():
    room = lambda level: nice(36 * temple_an_hour(level) + 2 * build_cost(min(level + 1, TOP_BUILDING)) + 1500)
    store, college, wall, temple = 1, 2, 3, 6
    return {
        'store': building({temple: 2}, wood_capacity=room, water_capacity=room, crystal_capacity=room),
        'college': building({store: 1}, add_point=lambda level: 1),
        'city_wall': building({store: 1}, dmg_decr=lambda level: round(0.005 * level, 3)),
        'blood_pool': building({store: 1}, produce=lambda level: 20000 + nice(650 * level * level)),
        'battle_temple': building({store: 1, college: 2}, hp_recovery=lambda level: round(0.01 * level, 2)),
        'nature_temple': building({store: 1}, get_wood=temple_an_hour, get_water=temple_an_hour, get_crystal=temple_an_hour),
        'prison': building({store: 1, wall: 2}, captive_max_num=lambda level: 1 + level // 6,
                           captive_keep_time=lambda level: 4 + level // 5),
    }


def castle_resource():
    """Fields of the world map (type 2) and caves (type 4) in bands of ten levels; drops are id, count, weight."""
    rows = {}
    for band in range(10):
        low, high = band * 10 + 1, band * 10 + 10
        colour = min(7, 2 + band // 2)
        drops = {
            'wood_items': [str(5030 + colour), str(2 + band), '50', '5001', '5', '50'],
            'water_items': ['5045', str(2 + band), '50', '5001', '5', '50'],
            'crystal_items': ['5100', str(20 + 10 * band), '50', '5040', '2', '50'],
            'money_items': ['5020', '3', '50', '5004', str(5 + 3 * band), '50'],
        }
        for type_ in (2, 4):
            rows[str(type_ * 100 + band + 1)] = {'type': type_, 'level': [low, high]} | drops
    return rows


def tables():
    made = dict(actor_grow=actor_grow(), hero_grow=hero_grow(), level2quality=level2quality(), memory=memory(),
                skill_levelup=skill_levelup(), enchant_grow=enchant_grow(), enchant_cost=enchant_cost(),
                awake=awake(), hero_awake_grow=hero_awake_grow(), aureole=aureole(), aureole_star=aureole_star(),
                sacrifice=sacrifice(), xilian_limit=xilian_limit(), castle_resource=castle_resource())
    return made | buildings() | plain.tables()


if __name__ == '__main__':
    made = tables()
    if 'check' in sys.argv:
        made = {name: files.read(files.table_path(name)) for name in made}
    else:
        for name, rows in made.items():
            files.write(files.table_path(name), rows)
        for name, rows in guide.tables().items():
            files.write(files.guide_path(name), rows)
        files.write_features(files.HERE)
        files.write(files.SERVER / 'road.json', road.rows())
    sys.exit(checks.run(made))
