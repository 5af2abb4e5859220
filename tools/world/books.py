"""The books of the world, and the row ids under which their people stand in the tables."""
import json
import pathlib
import sys

HERE = pathlib.Path(__file__).resolve().parent
sys.path.insert(0, str(HERE.parent / 'economy'))
import files  # noqa: E402  (the economy's file helpers serve both programs)

read, write, table_path, guide_path, write_features = files.read, files.write, files.table_path, files.guide_path, files.write_features
SERVER = files.SERVER
TEXTS = HERE.parent.parent / 'content/text'


def book(name):
    return json.loads((HERE / f'{name}.json').read_text(encoding='utf-8'))


HEROES, MONSTERS, ITEMS = book('heroes'), book('monsters'), book('items')

# Skill ids are the owner's id times ten plus the slot, so owners are numbers. Gaps leave room for newcomers.
HERO_IDS = {
    'knight_m': 100, 'shield_maiden_f': 101, 'bear_warden': 102, 'turtle_monk': 103,
    'berserker_m': 108, 'duelist_f': 109, 'dwarf_axeman': 110, 'lizard_lancer': 111,
    'captain_m': 116, 'elf_archer_f': 117, 'fox_scout_f': 118, 'ranger_m': 119,
    'wizard_m': 124, 'frost_witch_f': 125, 'star_seer_f': 126, 'flame_dancer_m': 127,
    'bishop_m': 131, 'druid_m': 132, 'sun_priestess_f': 133, 'winged_healer_f': 134,
    'cat_thief_f': 135, 'jester_m': 136, 'reaper_m': 137, 'shadow_f': 138,
}
HOST_IDS = {'host_m': 139, 'host_f': 140}
MONSTER_IDS = {
    'green_slime': 201, 'king_slime': 202, 'tusk_boar': 203, 'grey_wolf': 204, 'spotted_shroom': 205, 'death_cap': 206, 'goblin_raider': 207,
    'goblin_bomber': 208, 'goblin_shaman': 209, 'bog_ogre': 210, 'hill_cyclops': 211, 'rock_golem': 212, 'bone_soldier': 213, 'bone_archer': 214,
    'bone_mage': 215, 'chest_mimic': 216, 'dark_knight': 217, 'fire_imp': 218, 'flame_spirit': 219, 'frost_spirit': 220, 'elder_treant': 221,
    'ogre_king': 222, 'ember_drake': 223, 'bone_lord': 224, 'salt_trader': 225, 'snow_sentry': 226, 'hot_kettle': 227, 'proud_baker': 228,
    'storm_bumble': 229, 'hush_candle': 230, 'empty_chair': 231,
}
# Players own them by these numbers.
MOUNT_IDS = {'plains_horse': 501, 'war_ram': 502, 'grove_stag': 503, 'ridge_drake': 504}
BOSS_IDS = {f'boss_{boss["dungeon"]}': 300 + int(boss['dungeon']) for monster in MONSTERS for boss in monster.get('bosses', ())}
IDS = HERO_IDS | HOST_IDS | MONSTER_IDS | MOUNT_IDS | BOSS_IDS

SLOTS = {'normal': 1, 'cd1': 2, 'cd2': 3, 'rage': 4, 'passive': 5}

# What doesn't grow with a hero's level.
RATINGS = ('attack_speed', 'miss', 'hit', 'critical_attack', 're_crit', 'heal_output')


def bonus(prop, share, growth):
    """What an effect adds to a property: a share of it, or as many points of a rating, since each of them does about a thousandth."""
    unit, points = (1, 1000) if prop in RATINGS else (2, 1)
    return {'numeric_type': prop, 'unit': unit, 'buff_type': 1, 'base_value_added': round(share * points, 4), 'level_grow': round(growth * points, 4)}


def boss_id(dungeon):
    """The boss of dungeon 31 is row 331."""
    return BOSS_IDS[f'boss_{dungeon}']


def boss_skill(boss):
    """What only he does, as the texts of a skill."""
    return {'id': f'boss_{boss["dungeon"]}_cd2', 'skill_type': 2} | boss['skill'] if 'skill' in boss else None


def skill_id(name):
    """knight_m_cd1 stands in row 1002."""
    owner, slot = name.rsplit('_', 1)
    return str(IDS[owner] * 10 + SLOTS[slot])
