"""What monsters, bosses and mounts do, and what they are made of. Names and texts stand in monsters.json.

Plain monsters have one cooldown skill of depth 1.3; bosses use everything their kind can do.
"""
from attacks import cast, chain, cure, rain, shot, strike, volley
from effects import (WHOLE_BATTLE, both, burn, effect, freeze, heal, hold, if_there, less_damage, more_damage, number, one_hit, push, shield, state, sting, stun, when)
from targets import (ALL, CLOSEST, FRIENDS, GROUP, MYSELF, ONE, REAR_FOE, ROW, STRONGEST_FOE, WEAKEST_FOE, any_foes, foes, foes_around, friends)

TANK, MAGE, WARRIOR, ARCHER, ROGUE, HEALER = 1, 2, 3, 4, 5, 6
BUILD = {   # the class whose values a kind has, and its size
    'green_slime': (WARRIOR, 0.8), 'king_slime': (WARRIOR, 1.15), 'tusk_boar': (WARRIOR, 1.0), 'grey_wolf': (ROGUE, 1.0), 'spotted_shroom': (TANK, 0.85),
    'death_cap': (MAGE, 1.05), 'goblin_raider': (WARRIOR, 0.9), 'goblin_bomber': (ARCHER, 0.85), 'goblin_shaman': (HEALER, 0.9), 'bog_ogre': (TANK, 1.2),
    'hill_cyclops': (TANK, 1.25), 'rock_golem': (TANK, 1.2), 'bone_soldier': (WARRIOR, 1.0), 'bone_archer': (ARCHER, 1.0), 'bone_mage': (MAGE, 1.0),
    'chest_mimic': (TANK, 0.95), 'dark_knight': (WARRIOR, 1.1), 'fire_imp': (ROGUE, 0.8), 'flame_spirit': (MAGE, 0.9), 'frost_spirit': (MAGE, 0.9),
    'salt_trader': (ARCHER, 0.95), 'snow_sentry': (HEALER, 1.0), 'hot_kettle': (MAGE, 0.9), 'proud_baker': (WARRIOR, 1.15), 'storm_bumble': (MAGE, 0.9),
    'hush_candle': (HEALER, 0.95), 'empty_chair': (TANK, 0.9),
    'elder_treant': (TANK, 1.35), 'ogre_king': (WARRIOR, 1.35), 'ember_drake': (MAGE, 1.3), 'bone_lord': (WARRIOR, 1.3),
}

# What rains on everybody leaves nobody out: each piece hits whom it falls on, not a neighbour.
ONE_EACH = (1, 1, 1)


def call(monster, count=1, **columns):
    """A skill that brings friends of a third of the caller's strength."""
    return dict(summon_monster_id=monster, summon_count=count, summon_pos=1, summon_prop_percent=0.3, summon_keep_time=25.0) | columns


def slowly(row, **columns):
    """Two seconds pass before it happens. Whoever stuns, freezes or pushes him meanwhile spares his friends the blow."""
    return row | {'execute_action_id': 'Channel', 'prepare_action_keep_time': 0.8, 'prepare_fx': {'1': {'id': 'ritual', 'begin_time': 0.0, 'target_type': 1}}} | columns


def wants_from(hero, share):
    """Only while that hero is in the team: hurts everybody for a while, and takes half of their strength for himself."""
    taken = effect('StealNumeric', numeric_type='attack', base_value_added=0.5, unit=2, count=1, keep_time=9.0)
    return cast(ALL, '', if_there(hero, both(taken, sting(share, 8, fx='mark_on'))), first_cd=3, cd=10.0)


# Monsters have more attack and less health than heroes of their strength, so a heal of theirs is worth three times its depth.
SKILLS = {
    'green_slime_normal': strike(ONE, 'goo', 1.0),
    'green_slime_cd1': strike(GROUP, 'poison_cloud', 0.45, number('physical_defense', -0.15, 4)),

    'king_slime_normal': strike(ONE, 'goo', 1.0),
    # Jellies are in the way and no more: strong ones made the time run out.
    'king_slime_cd1': cast(MYSELF, 'ritual', me=[effect('Summon')], **call('green_slime', summon_prop_percent=0.08, summon_keep_time=12.0)),
    'king_slime_rage': strike(ROW, 'ram', 1.5, push(2)),

    'tusk_boar_normal': strike(ONE, 'ram', 1.0),
    'tusk_boar_cd1': strike(REAR_FOE, 'ram', 1.2, stun(1.5), execute_state='Charge', is_bvr_skill=True, bvr_skill_distance=[3, 30]),

    'grey_wolf_normal': strike(ONE, 'stab', 1.0),
    'grey_wolf_cd1': cast(friends(3, order=CLOSEST), '', number('attack', 0.15, 6, fx_id='rage_aura_on')),

    'spotted_shroom_normal': strike(ONE, 'knock', 1.0),
    'spotted_shroom_passive': cast(MYSELF, '', when('last_blood', times=1, cast_effect_attacker=[sting(0.3, 3)])),

    'death_cap_normal': shot(ONE, 'venom_bolt', 1.0),
    'death_cap_cd1': cast(ROW, 'poison_cloud', both(sting(0.08, 5), effect('BloodSacrifice', percent=0.05, keep_time=5.0), state('NoAutoRestoreHp', 5))),

    'goblin_raider_normal': strike(ONE, 'sword_hit', 1.0),
    'goblin_raider_cd1': strike(ONE, 'coin_burst', 1.2, effect('StealNumeric', numeric_type='physical_defense', base_value_added=0.2, unit=2, count=1, keep_time=6.0)),

    'goblin_bomber_normal': shot(ONE, 'bomb', 1.0),
    # The fuse burns for a second.
    'goblin_bomber_cd1': shot(foes(2, rows=1), 'bomb', 0.5, effect('Basic', keep_time=1.0, fx_id='burn_on', end_effect=[one_hit(0.4), push()])),

    'goblin_shaman_normal': shot(ONE, 'venom_bolt', 1.0),
    'goblin_shaman_cd1': cure(friends(with_self=False), 'group_heal', 0.35, effect('DamageTransfer', base_value_added=0.1, unit=2, keep_time=5.0)),
    'goblin_shaman_cd2': cast(STRONGEST_FOE, 'debuff_down', stun(2)),

    'bog_ogre_normal': strike(ONE, 'knock', 1.0),
    'bog_ogre_cd1': strike(GROUP, 'poison_cloud', 0.5, effect('Vortex', speed=3.0, keep_time=0.4)),

    'hill_cyclops_normal': strike(any_foes(1, 0) | {'target_range': [0, 1]}, 'knock', 1.0),
    'hill_cyclops_cd1': strike(ONE, 'quake', 1.2, effect('ConditionProperty', numeric_type='attack', cast_effect=[hold(2)]),
                               me=[effect('Move', distance=1, keep_time=0.6)], is_move_skill=True),

    'rock_golem_normal': strike(ONE, 'quake', 1.0),
    'rock_golem_passive': cast(MYSELF, '', less_damage(0.2) | {'numeric_type': 'physical_decrease_damage'}, effect('NoDirectDmg')),

    'bone_soldier_normal': strike(ONE, 'sword_hit', 1.0),
    'bone_soldier_passive': cast(MYSELF, '', when('request_reborn', times=1, cast_effect=[effect('Reborn', base_value_added=0.25, unit=2)])),

    'bone_archer_normal': shot(ONE, 'arrow', 1.0),
    'bone_archer_cd1': shot(STRONGEST_FOE, 'arrow', 1.0, effect('ForbidSkill', skill_attr=[2], keep_time=4.0),
                            effect('BlinkGoBack', end_effect=[number('attack', -0.1, 4)])),

    'bone_mage_normal': shot(ONE, 'shadow_bolt', 1.0),
    'bone_mage_cd1': volley(foes(3, rows=1), 'ice_bolt', 0.45, effect('MoonRite', end_effect=[number('magical_defense', -0.1, 5)])),

    'chest_mimic_normal': strike(ONE, 'stab', 1.0),
    'chest_mimic_cd1': strike(GROUP, 'coin_burst', 0.5),
    # One chest in ten likes the other side better.
    'chest_mimic_passive': cast(MYSELF, '', effect('Condition', condition_rate=0.1, attach_effect_id=[effect('ChangeCamp')])),

    'dark_knight_normal': strike(ONE, 'clang', 1.0),
    'dark_knight_cd1': cast(MYSELF, '', effect('ReflectAttack', depth=0.4, keep_time=5.0, hit_fx_id='heavy_hit', in_damage_type=[1], fx_id='shield_bubble_on')),

    'fire_imp_normal': strike(ONE, 'stab', 1.0),
    'fire_imp_cd1': shot(foes(3, rows=1), 'fire_bolt', 0.25, burn(0.06, 4)),

    'flame_spirit_normal': shot(ONE, 'fire_bolt', 1.0),
    'flame_spirit_passive': cast(MYSELF, '', when('be_damage', every=3, cast_effect_attacker=[one_hit(0.3)])),

    'frost_spirit_normal': shot(ONE, 'ice_bolt', 1.0),
    'frost_spirit_cd1': shot(ONE, 'ice_bolt', 1.0, freeze(2)),

    # One for each of the later lands, found nowhere else.
    'salt_trader_normal': shot(ONE, 'powder', 1.0),
    'salt_trader_cd1': slowly(cast(ALL, 'coin_burst', number('rage', -250)), first_cd=3),

    'snow_sentry_normal': shot(ONE, 'ice_bolt', 0.9),
    'snow_sentry_cd1': cast(FRIENDS, '', shield(0.12, 8), first_cd=2),

    'hot_kettle_normal': strike(ONE, 'hot_jet', 0.5),
    'hot_kettle_cd1': strike(ALL, 'burn_flash', 0.9, burn(0.1, 4), first_cd=14, cd=14.0),

    'proud_baker_normal': strike(ONE, 'heavy_hit', 1.0),
    'proud_baker_passive': cast(MYSELF, '', when('teamate_die', cast_effect=[number('attack', 0.25, WHOLE_BATTLE, fx_id='angry_red')])),

    'storm_bumble_normal': shot(ONE, 'arcane_bolt', 1.0),
    'storm_bumble_cd1': chain(any_foes(4), 'lightning_chain', 0.5, stun(1), first_cd=5),

    'hush_candle_normal': shot(ONE, 'fire_bolt', 0.9),
    'hush_candle_cd1': slowly(cast(ALL, 'debuff_down', effect('ForbidSkillType', skill_type=[3], keep_time=6.0)), first_cd=4),

    'empty_chair_normal': strike(ONE, 'knock', 0.8),
    'empty_chair_passive': cast(FRIENDS, '', when('request_reborn', times=1, cast_effect=[effect('Reborn', base_value_added=0.2, unit=2)])),

    'elder_treant_normal': strike(ONE, 'quake', 1.15),
    'elder_treant_cd1': strike(ROW, 'thorns', 0.8, hold(3)),
    'elder_treant_cd2': cast(MYSELF, 'heal', effect('DamageToHp', numeric_type='damage_to_hp', base_value_added=0.35, unit=2, keep_time=5.0, fx_id='shield_bubble_on')),
    'elder_treant_rage': rain(any_foes(), 'orange', 0.6, area=ONE_EACH, target_overlay=10),

    'ogre_king_normal': strike(ONE, 'knock', 1.1),
    'ogre_king_cd1': cast(MYSELF, '', number('attack', 0.3, 6, fx_id='rage_aura_on'), effect('Scale', scale=1.2, scale_speed=2.0, keep_time=6.0, fx_id='angry_red')),
    'ogre_king_cd2': cast(MYSELF, 'ritual', **call('bog_ogre', 2, summon_effect_ids=[effect('Death', keep_time=20.0)])),
    'ogre_king_rage': strike(ROW, 'quake', 1.5, state('Bounce', 0.8, height=2.0, floating_time=0.3)),

    'ember_drake_normal': shot(ONE, 'fire_bolt', 0.9, burn(0.06, 2)),
    'ember_drake_cd1': strike(ROW, 'burn_flash', 0.8, burn(0.1, 5)),
    'ember_drake_cd2': cast(MYSELF, 'teleport_out', state('Wudi', 3, fx_id='shield_bubble_on')),
    'ember_drake_rage': strike(ALL, 'burn_flash', 1.4, hits=3),

    'bone_lord_normal': strike(ROW, 'scythe', 0.7),
    'bone_lord_cd1': cast(MYSELF, 'ritual', **call('bone_soldier', 2)),
    'bone_lord_cd2': cast(ALL, 'debuff_down', state('CanNotBeHeal', 6)),
    'bone_lord_rage': strike(ALL, 'dark_burst', 0.9, number('rage', -300), me=[
        effect('StrikeAndReturn', depth=0.6, count=5, keep_time=1.5, percent=0.5, hit_fx_id='death_fade_at', complete_fx_id='soul'),
        effect('SweepingStrike', percent=[0.04, 0.06, 0.08, 0.1])]),

    # Mounts: what they add to the Host.
    'plains_horse_cd1': cast(MYSELF, 'buff_up', number('attack_speed', 400, 10, base_value_added=375, level_grow=25.0, max_level=10, max_val=625)),
    'war_ram_cd1': strike(ONE, 'ram', 1.0, push(1), execute_state='Charge'),
    'grove_stag_cd1': cure(FRIENDS, 'group_heal', 0.6),
    'ridge_drake_cd1': strike(ONE, 'debuff_down', 0.8, number('attack', -0.15, 6), execute_state='AbsorbStrike', execute_state_keep_time=0.5),
}

# What only this one boss does.
BOSS_SKILLS = {
    # The first two bosses want what one of the first friends carries: with him in the team they are the strongest, without him they are beaten easily.
    '11': wants_from('fox_scout_f', 0.45),
    '12': wants_from('cat_thief_f', 0.1),
    '13': cast(ALL, 'goo', hold(5)),
    '21': slowly(strike(WEAKEST_FOE, 'stab', 2.6)),
    '22': slowly(cure(FRIENDS, 'group_heal', 0.6)),
    '31': strike(ROW, 'coin_burst', 0.6, number('rage', -200)),
    '32': slowly(strike(ALL, 'quake', 0.8, stun(1))),
    '33': slowly(cure(FRIENDS, 'group_heal', 0.8)),
    '41': cast(MYSELF, 'ritual', **call('bone_soldier', 2, summon_prop_percent=0.2)),
    '42': slowly(shot(ALL, 'bomb', 1.1)),
    '43': strike(ROW, 'quake', 0.9, push(2), me=[less_damage(0.3, 6, fx='shield_bubble_on')]),
    '51': slowly(strike(ROW, 'ice_burst', 1.3, freeze(2))),
    '52': slowly(strike(any_foes(3), 'ice_burst', 0.9, freeze(2))),
    '53': slowly(cast(MYSELF, 'heal', heal(1.5))),
    '61': cast(FRIENDS, 'buff_up', number('attack_speed', 600, 8, fx_id='rage_aura_on')),
    '62': slowly(strike(ALL, 'burn_flash', 0.6, burn(0.12, 5))),
    '71': cast(STRONGEST_FOE, 'debuff_down', more_damage(0.35, 6), state('NoMiss', 6, fx_id='mark_on')),
    '72': strike(REAR_FOE, 'heavy_hit', 1.6, stun(2), execute_state='Charge', is_bvr_skill=True, bvr_skill_distance=[3, 30]),
    '81': slowly(strike(ALL, 'quake', 1.1, push())),
    '82': cast(ALL, 'goo', hold(3)),
    '83': chain(any_foes(6), 'lightning_chain', 0.9),
    '91': slowly(shot(WEAKEST_FOE, 'arrow', 3.0)),
    '92': slowly(cast(ALL, 'debuff_down', number('rage', -300))),
    '93': strike(STRONGEST_FOE, 'teleport_out', 0.8, state('Banish', 3)),
    '101': strike(WEAKEST_FOE, 'teleport_out', 1.2, state('Banish', 3)),
    '102': slowly(rain(any_foes(), 'falling_star', 1.1, area=ONE_EACH)),
}
