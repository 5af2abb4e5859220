"""What the skills of the heroes do. Names and texts stand in heroes.json, cooldowns too.

Depths are shares of attack and keep to the budget of ../economy/guide/heroes.json.
"""
from attacks import cast, chain, cure, lance, rain, shot, strike, volley
from effects import (WHOLE_BATTLE, amount, both, burn, effect, freeze, heal, hold, less_damage, more_damage, number, one_hit, push, shield,
                     state, sting, stun, when)
from targets import (ALL, FRIENDS, FRONT_FRIEND, GROUP, MY_ROW, MYSELF, ONE, REAR_FOE, ROW, STRONGEST_FOE, STRONGEST_FRIEND,
                     TOUGHEST_GUARDIAN, WEAKEST_FOE, WEAKEST_FRIEND, any_foes, foes, foes_around, friends)

BEHIND = dict(teleport_target_type=2, teleport_begin_time=0.15)      # appears behind the first target
BELOW_HALF = dict(skill_condition_type='hp_condition_state', hp_condition_type=-1.0, hp_condition_percent=0.5)


# Passive skills that work for a whole row help six of a class to stand up to a mixed team. Guardians together guard the toughest of
# them: six can hold a place until time runs out, and one among others stays what he is.
def to_friends(*effects):
    """For an attack that also helps: the effects fly from the hero to the whole team."""
    return effect('Spread', attach_effect_id=list(effects), radius=[9, 60], target_count=0, start_fx_id='kind_spark')


GUARDIANS = {
    'knight_m_normal': strike(ONE, 'clang', 1.0),
    'knight_m_cd1': cast(MYSELF, '', less_damage(0.3, 5, fx='shield_bubble_on')),
    'knight_m_cd2': strike(ONE, 'clang', 1.2, stun(1)),
    'knight_m_rage': strike(ROW, 'clang', 1.5, me=[to_friends(shield(0.12, 8))]),
    'knight_m_passive': cast(TOUGHEST_GUARDIAN, '', less_damage(0.16)),

    'shield_maiden_f_normal': strike(ONE, 'sword_hit', 1.0),
    'shield_maiden_f_cd1': cast(WEAKEST_FRIEND, '', shield(0.2, 8)),
    'shield_maiden_f_cd2': cast(FRIENDS, 'buff_up', number('attack_speed', 200, 6)),
    'shield_maiden_f_rage': strike(ROW, 'clang', 1.6, push(2)),
    'shield_maiden_f_passive': cast(TOUGHEST_GUARDIAN, '', less_damage(0.16), heal(0.3, times=int(WHOLE_BATTLE / 3), seconds=WHOLE_BATTLE)),

    'bear_warden_normal': strike(ONE, 'quake', 1.15),
    'bear_warden_cd1': cast(MYSELF, 'buff_up', both(number('physical_defense', 0.4, 6, fx_id='leaves_round'), number('magical_defense', 0.4, 6))),
    'bear_warden_cd2': strike(ONE, 'thorns', 1.2, hold(3)),
    'bear_warden_rage': strike(foes_around(3), 'quake', 1.8, number('attack', -0.25, 6)),
    'bear_warden_passive': cast(TOUGHEST_GUARDIAN, '', less_damage(0.17)) | BELOW_HALF,

    'turtle_monk_normal': strike(ONE, 'splash', 0.85),
    'turtle_monk_cd1': cast(MYSELF, '', effect('ReflectDamage', depth=0.4, keep_time=3.0, fx_id='shield_bubble_on')),
    'turtle_monk_cd2': strike(ONE, 'debuff_down', 1.1, effect('ForbidSkillType', skill_type=[2], keep_time=3.0)),
    'turtle_monk_rage': cast(FRIENDS, 'group_heal', heal(0.16, times=6, seconds=6)),
    'turtle_monk_passive': cast(TOUGHEST_GUARDIAN, '', less_damage(0.15), effect('Bati')),
}

WARRIORS = {
    'berserker_m_normal': strike(ONE, 'sword_hit', 1.2),
    'berserker_m_cd1': cast(MYSELF, '', number('attack_speed', 700, 5, fx_id='rage_aura_on')),
    'berserker_m_cd2': strike(ROW, 'flame_slash', 1.0, burn(0.08, 4)),
    'berserker_m_rage': strike(foes_around(3), 'flame_slash', 2.3, hits=3),
    'berserker_m_passive': cast(MYSELF, '', effect('ObjectNumericByHpLoss', numeric_type='attack', base_value_added=0.4, unit=2)),

    'duelist_f_normal': strike(ONE, 'blue_slash', 1.12),
    'duelist_f_cd1': strike(WEAKEST_FOE, 'blue_slash', 2.3, me=[state('Teleport', 0.1)]),
    'duelist_f_cd2': cast(MYSELF, 'buff_up', number('miss', 400, 6)),
    # Each flash strikes everybody who is left, so five foes take fifteen hits.
    'duelist_f_rage': strike(any_foes(5), 'blue_slash', 0.54, execute_state='FlashAttack'),
    'duelist_f_passive': cast(MYSELF, '', number('critical_attack', 120)),

    'dwarf_axeman_normal': strike(ONE, 'heavy_hit', 1.15),
    'dwarf_axeman_cd1': strike(ONE, 'heavy_hit', 1.9, number('physical_defense', -0.3, 6)),
    'dwarf_axeman_cd2': cast(MYSELF, '', number('attack', 0.25, 6, fx_id='rage_aura_on')),
    'dwarf_axeman_rage': strike(GROUP, 'quake', 1.9, state('HitFly', 0.7, distance=1, angle=55.0)),
    'dwarf_axeman_passive': cast(MYSELF, '', when('request_reborn', times=1, cast_effect=[effect('Reborn', base_value_added=0.3, unit=2)])),

    'lizard_lancer_normal': strike(ONE, 'stab', 1.4),
    # Delivered, and back in line: alone among all foes he would not last.
    'lizard_lancer_cd1': strike(REAR_FOE, 'heavy_hit', 1.8, stun(2), execute_state='Charge', is_bvr_skill=True,
                                bvr_skill_distance=[3, 30], me=[state('TeleportBack', 0.1)]),
    'lizard_lancer_cd2': strike(ONE, 'debuff_down', 2.4, number('attack', -0.2, 6)),
    'lizard_lancer_rage': chain(any_foes(4), 'lightning_chain', 2.3, effect('Flag', keep_time=5.0)),
    'lizard_lancer_passive': cast(MYSELF, '', *(
        effect('ChangeSkillProp', skill_id=skill, effect_id=number('cd', -1) | {'keep_time': 0.0}) for skill in ('lizard_lancer_cd1', 'lizard_lancer_cd2'))),
}

ARCHERS = {
    'captain_m_normal': shot(ONE, 'arrow', 1.1),
    'captain_m_cd1': rain(ONE, 'anchor', 1.9, hold(3)),
    'captain_m_cd2': cast(friends(3, order=12), 'buff_up', number('attack_speed', 400, 6)),
    'captain_m_rage': rain(any_foes(4), 'arrow_rain', 1.0, area=(3, 3, 2)),
    'captain_m_passive': cast(MY_ROW, '', both(number('physical_defense', 0.2), number('magical_defense', 0.2))),

    'elf_archer_f_normal': shot(ONE, 'arrow', 1.0),
    'elf_archer_f_cd1': shot(ONE, 'arrow', 1.4, sting(0.1, 5)),
    'elf_archer_f_cd2': cast(MYSELF, 'buff_up', amount('critical_mult', 0.5, 6), number('critical_attack', 150, 6)),
    'elf_archer_f_rage': shot(ALL, 'arrow', 1.3),
    'elf_archer_f_passive': cast(MY_ROW, '', number('hit', 1000)),

    'fox_scout_f_normal': shot(ONE, 'arrow', 1.1),
    'fox_scout_f_cd1': shot(GROUP, 'powder', 1.0, number('physical_defense', -0.2, 6)),
    'fox_scout_f_cd2': cast(MYSELF, 'teleport_out', state('TeleportBack', 0.1), number('attack_speed', 600, 5)),
    'fox_scout_f_rage': shot(STRONGEST_FOE, 'arrow', 4.6, more_damage(0.2, 6), state('NoMiss', 6, fx_id='mark_on')),
    'fox_scout_f_passive': cast(MY_ROW, '', number('miss', 200)),

    'ranger_m_normal': shot(ONE, 'arrow', 1.0),
    'ranger_m_cd1': strike(GROUP, 'thorns', 0.7, hold(3)),
    'ranger_m_cd2': cure(WEAKEST_FRIEND, 'heal', 1.2),
    'ranger_m_rage': lance(REAR_FOE, 'arrow_line', 1.8, push(2)),
    'ranger_m_passive': cast(MY_ROW, '', less_damage(0.16)),
}

MAGES = {
    'wizard_m_normal': shot(ONE, 'arcane_bolt', 1.0),
    'wizard_m_cd1': rain(ONE, 'thunderbolt', 1.0, area=(3, 3, 3)),
    'wizard_m_cd2': strike(ONE, 'teleport_out', 1.6, state('Banish', 2)),
    'wizard_m_rage': strike(ALL, 'thunder', 1.5),
    'wizard_m_passive': cast(MY_ROW, '', number('rage_recover_value', 150)),

    'frost_witch_f_normal': shot(ONE, 'ice_bolt', 1.0),
    'frost_witch_f_cd1': shot(ONE, 'ice_bolt', 1.2, freeze(2)),
    'frost_witch_f_cd2': volley(any_foes(3), 'ice_bolt', 0.8, number('attack', -0.15, 6)),
    'frost_witch_f_rage': strike(ALL, 'ice_burst', 1.05, effect('Condition', condition_rate=0.3, attach_effect_id=[freeze(2)])),
    'frost_witch_f_passive': cast(MY_ROW, '', less_damage(0.18)),

    'star_seer_f_normal': shot(ONE, 'star_bolt', 0.95),
    'star_seer_f_cd1': cast(STRONGEST_FRIEND, 'buff_up', number('attack', 0.3, 6)),
    'star_seer_f_cd2': cast(ONE, 'falling_stars', stun(2)),
    'star_seer_f_rage': rain(any_foes(), 'falling_star', 0.95, target_overlay=10),
    'star_seer_f_passive': cast(MYSELF, '', when('use_skill_end', chance=0.2, cast_effect=[number('rage', 60)])),

    'flame_dancer_m_normal': shot(ONE, 'fire_bolt', 1.0),
    # The fire is a thing on the ground of its own; its pulses count as his.
    'flame_dancer_m_cd1': strike(GROUP, 'burn_flash', 0.3, summon_monster_id='landmine', summon_keep_time=5.0, summon_non_trackable=True,
                                 summon_effect_ids=[effect('DamageGenerator', depth=0.08, count=3, keep_time=5.0, radius=[3, 3], target_count=4,
                                                           hit_fx_id='hot_floor')]),
    'flame_dancer_m_cd2': cast(FRIENDS, 'buff_up', number('attack', 0.1, 6)),
    'flame_dancer_m_rage': strike(ALL, 'burn_flash', 0.78, burn(0.08, 2),
                                  me=[state('CircleMove', 0.9, path=[0.8, 0.0, 0.8, 0.0, 0.0, 1.6, -0.8, 0.0, 0.8])]),
    'flame_dancer_m_passive': cast(MYSELF, '', effect('SuckBlood', base_value_added=0.06, unit=2, count=9999)),
}

HEALERS = {
    'bishop_m_normal': shot(ONE, 'holy_bolt', 0.75),
    'bishop_m_cd1': cure(WEAKEST_FRIEND, 'heal', 1.4),
    'bishop_m_cd2': cast(ROW, 'debuff_down', effect('ForbidSkillType', skill_type=[2, 3], keep_time=4.0)),
    'bishop_m_rage': cure(FRIENDS, 'group_heal', 0.9),
    'bishop_m_passive': cast(FRIENDS, '', when('teamate_die', cast_effect=[number('rage', 150)])),

    'druid_m_normal': shot(ONE, 'leaf_bolt', 0.8),
    'druid_m_cd1': cast(WEAKEST_FRIEND, 'heal', heal(0.5, times=6, seconds=6)),
    'druid_m_cd2': strike(ONE, 'thorns', 1.2, hold(3)),
    'druid_m_rage': cast(FRIENDS, 'group_heal', heal(0.48, times=5, seconds=5)),
    'druid_m_passive': cast(MY_ROW, '', less_damage(0.12)),

    'sun_priestess_f_normal': shot(ONE, 'holy_bolt', 0.8),
    'sun_priestess_f_cd1': cure(WEAKEST_FRIEND, 'heal', 1.8, number('attack_speed', 300, 5)),
    'sun_priestess_f_cd2': strike(any_foes(3, order=12), 'debuff_down', 0.6, number('attack', -0.15, 6)),
    'sun_priestess_f_rage': cast(FRIENDS, '', state('NoDmg', 3, fx_id='shield_bubble_on')),
    'sun_priestess_f_passive': cast(MY_ROW, '', both(number('heal_output', 300, 20))),

    'winged_healer_f_normal': shot(ONE, 'holy_bolt', 0.75),
    # There and back again: the visit ends with a jump to her own place.
    'winged_healer_f_cd1': cure(WEAKEST_FRIEND, 'heal', 1.7, me=[
        state('GoAndBackMove', 1.0, go_time=0.3, delay_time=0.4, back_time=0.2, end_effect=[state('TeleportBack', 0.1)])]),
    'winged_healer_f_cd2': cast(FRONT_FRIEND, 'buff_up', effect('Bati', keep_time=6.0), less_damage(0.15, 6)),
    'winged_healer_f_rage': cure(FRIENDS, 'group_heal', 0.85, when('request_reborn', times=1, keep_time=8.0, overlay_type=2, cast_effect=[
        effect('Reborn', base_value_added=0.25, unit=2)])),
    'winged_healer_f_passive': cast(FRIENDS, '', effect('TimerTrigger', interval=4.0, keep_time=WHOLE_BATTLE, cast_effect=[heal(0.08)])),
}

ROGUES = {
    'cat_thief_f_normal': strike(ONE, 'stab', 1.05, hits=2),
    'cat_thief_f_cd1': strike(ONE, 'coin_burst', 2.4, effect('StealNumeric', numeric_type='attack', base_value_added=0.15, unit=2, count=1, keep_time=8.0)),
    # The leap carries the blows itself: one where she lands, one as she leaves.
    'cat_thief_f_cd2': cast(WEAKEST_FOE, '', me=[state('JumpAndAttack', 0.8, attach_effect_id=[one_hit(1.1, fx_id='stab')],
                                                       complete_fx_id=one_hit(1.2, fx_id='stab'))]),
    'cat_thief_f_rage': strike(ONE, 'stab', 4.8, hits=9),
    'cat_thief_f_passive': cast(MYSELF, '', number('miss', 100)) | BELOW_HALF,

    'jester_m_normal': strike(ONE, 'stab', 1.0),
    'jester_m_cd1': shot(foes(2, rows=1), 'powder', 1.0, sting(0.08, 4)),
    'jester_m_cd2': cast(ONE, 'coin_burst', state('LeanBackAndDizzy', 2, fx_id='stun_stars')),
    'jester_m_rage': chain(any_foes(6), 'coin_chain', 1.2, state('Bounce', 0.5, height=1.2, floating_time=0.2)),
    'jester_m_passive': cast(MYSELF, '', when('last_blood', times=1, cast_effect_attacker=[one_hit(3.0)])),

    'reaper_m_normal': strike(ONE, 'scythe', 1.42),
    'reaper_m_cd1': strike(ONE, 'dark_burst', 2.3, number('rage', -150), effect('CastFxToSender', hit_fx_id='soul', keep_time=3.0,
                                                                                 end_effect_sender=[number('rage', 100)])),
    'reaper_m_cd2': strike(REAR_FOE, 'scythe', 3.0) | BEHIND,
    'reaper_m_rage': strike(foes_around(3), 'scythe', 2.3, effect('Kill_Percent', base_value_added=0.12, unit=2),
                            me=[effect('TakeSoul', attach_effect_id=[heal(1.0)], radius=[9, 9], start_fx_id='death_fade_at', complete_fx_id='soul', keep_time=3.0)]),
    'reaper_m_passive': cast(MYSELF, '', when('kill', cast_effect=[heal(1.2)])),

    'shadow_f_normal': strike(ONE, 'stab', 1.0, hits=2),
    'shadow_f_cd1': strike(STRONGEST_FOE, 'stab', 2.3) | BEHIND,
    'shadow_f_cd2': strike(ONE, 'stab', 2.0, number('attack', -0.15, 6)),
    'shadow_f_rage': strike(ALL, 'stab', 0.41, execute_state='FlashAttack'),
    'shadow_f_passive': cast(MYSELF, '', state('Wudi', 4, fx_id='shield_bubble_on')),
}

HOST = {
    'host_m_normal': strike(ONE, 'heavy_hit', 1.0),
    'host_m_cd1': strike(foes(2), 'heavy_hit', 1.1, state('LeanBack', 0.4)),
    'host_m_cd2': strike(ONE, 'heavy_hit', 1.9),
    'host_m_rage': strike(ROW, 'heavy_hit', 1.7, me=[to_friends(number('attack', 0.12, 6))]),
    'host_m_passive': cast(FRIENDS, '', number('attack', 0.03)),
}

SKILLS = GUARDIANS | WARRIORS | ARCHERS | MAGES | HEALERS | ROGUES | HOST
