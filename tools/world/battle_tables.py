"""Small tables of the battle: behaviours, cameras, floating texts, kinds of effects."""
BUFFS = '''Basic ObjectNumericByHpLoss Heal Scale DamageDecrease DamagePercentDecrease ReflectAttack ReflectDamage Teleport TeleportBack DamageToHp SuckBlood Bati
    Wudi NoDirectDmg NoDmg Summon Flag Reborn TimerTrigger CombatEventTrigger Condition ConditionProperty ChangeSkillProp Move Charge Fuse CircleMove GoAndBackMove
    JumpAndAttack AbsorbStrike FlashAttack StrikeAndReturn TakeSoul DamageGenerator Spread Composite Death ChangeCamp'''.split()
# Harm that a fighter in super armour shrugs off.
SHAKEN_OFF = 'LeanBack LeanBackAndDizzy HitBack Dizzy Bounce Frozen Banish HitFly ForbidSkill ForbidSkillType NoMove Vortex StealNumeric'.split()
HARM = SHAKEN_OFF + 'BlinkGoBack MoonRite Kill_Percent Curse DamageMulti CanNotBeHeal NoMiss NoAutoRestoreHp CastFxToSender SweepingStrike BloodSacrifice DamageTransfer ObjectNumeric'.split()

GOOD, BAD = 'green', '255.140.60'


def effect_kinds():
    rows = {kind: {'id': kind, 'buf_type': 'buf', 'bati_immunity': False} for kind in BUFFS}
    return rows | {kind: {'id': kind, 'buf_type': 'debuf', 'bati_immunity': kind in SHAKEN_OFF} for kind in HARM}


def behaviour():
    """Rows 11, 12 and endless_a are the waves, the guard and the helpers of Pie Watch."""
    free = dict(auto_use_skill=True, auto_use_cd_skill=True, auto_use_active_skill=True, no_move=False, alert_radius=90.0, call_radius=0.0, goback_dis=0.0, def_mode=False)
    return {
        'fighter': free,
        'landmine': free | dict(auto_use_skill=False, no_move=True, no_dmg=True, no_restore_hp=True),
        '11': free, '12': free | dict(no_move=True, alert_radius=9.0), 'endless_a': free | dict(def_mode=True, goback_dis=4.0, alert_radius=12.0),
        'ai_skill_view': free | dict(auto_use_active_skill=False),
    }


def cameras():
    """yaw turns round the field, see is the angle from straight above."""
    def view(yaw, see, distance, turn=0, tilt=0, zoom=0):
        return {'yaw': float(yaw), 'min_yaw': float(yaw - turn), 'max_yaw': float(yaw + turn), 'see': float(see), 'min_see': float(see - tilt),
                'max_see': float(min(88, see + tilt)), 'distance': float(distance), 'min_distance': float(distance - zoom), 'max_distance': float(distance + zoom)}
    return {
        'arena_side': view(0, 63, 20, turn=35, tilt=12, zoom=5), 'side': view(0, 63, 15, turn=35, tilt=12, zoom=5),
        'side_45': view(45, 66, 17, turn=35, tilt=14, zoom=6), 'back': view(90, 62, 16, turn=30, tilt=12, zoom=5),
        'back_endless': view(90, 50, 22, zoom=6), 'side_endless': view(20, 56, 20, turn=25, tilt=10, zoom=6),
        'zhucheng': view(270, 51, 26) | {'min_yaw': 235.0, 'max_yaw': 305.0, 'min_see': 36.0, 'max_see': 66.0, 'min_distance': 13.0, 'max_distance': 30.0},
    }


# What is heard when a blow was no common one, by a part of its text's name. Whoever has a thick skin is spared some of each blow: that stays silent.
BLOWS = {'critical_dmg': 'hit_critical', 'flow_miss': 'battle_miss', 'flow_wudi': 'hit_shield', 'flow_block': 'hit_shield', 'flow_no_direct_dmg': 'hit_shield',
         'flow_reflect': 'hit_metal', 'flow_bati': 'hit_stone'}


def floating_texts(properties):
    """Numbers stand alone; words come from the dictionary."""
    def text(colour, size, good='', bad='', form=0, template='flow_buf'):
        return dict(buf_text=good, debuf_text=bad or good, buf_color=colour, debuf_color=BAD, font_size=size, flow_type=form, template=template)
    rows = {
        'flow_physical_dmg_to_me': text('255.116.104', 26, template='flow_enemy_dmg'), 'flow_magical_dmg_to_me': text('255.116.172', 26, template='flow_enemy_dmg'),
        'flow_physical_dmg_to_enemy': text('white', 26, template='flow_enemy_dmg'), 'flow_magical_dmg_to_enemy': text('170.220.255', 26, template='flow_enemy_dmg'),
        'flow_physical_critical_dmg_to_me': text('255.100.86', 52, 's_flow_critical', template='flow_enemy_dmg'),
        'flow_magical_critical_dmg_to_me': text('255.104.164', 52, 's_flow_critical', template='flow_enemy_dmg'),
        'flow_physical_critical_dmg_to_enemy': text('255.200.60', 52, 's_flow_critical', template='flow_enemy_dmg'),
        'flow_magical_critical_dmg_to_enemy': text('120.200.255', 52, 's_flow_critical', template='flow_enemy_dmg'),
        'flow_cure': text('120.255.120', 26), 'auto_recover_hp': text('120.255.120', 20), 'active_skill': text('255.210.80', 28), 'auto_skill': text('255.235.170', 17),
    }
    words = {
        'flow_miss': 'white', 'flow_wudi': '255.230.120', 'flow_bati': '255.200.120', 'flow_block_physical_dmg': '180.210.255', 'flow_no_direct_dmg': '180.210.255',
        'flow_absorb_blood': GOOD, 'flow_absorb_physical_dmg': '180.210.255', 'flow_absorb_magic_dmg': '200.180.255', 'flow_mutil_physical_dmg': BAD,
        'flow_mutil_magic_dmg': BAD, 'flow_reflect_dmg': '255.210.120', 'flow_reflect_attack': '255.210.120', 'flow_damage_to_hp': GOOD, 'flow_suck_blood': GOOD,
        'flow_can_not_be_heal': BAD, 'flow_kill_recover_rage': '255.210.80', 'flow_strike_and_return_heal_hp': GOOD, 'flow_mieshi_atk': BAD, 'flow_mieshi_dmg': BAD,
        'no_move': BAD,
    }
    rows |= {name: text(colour, 17, f's_{name}') for name, colour in words.items()}
    rows['flow_kill_recover_rage'] |= text('255.210.80', 17, 's_kill_add_rage', form=1)
    rows |= {name: text(GOOD, 17, name, name) for name in properties}
    for name in rows:
        rows[name]['sound'] = next((sound for part, sound in BLOWS.items() if part in name), '')
    return {name: {'id': name} | row for name, row in rows.items()}


def tables(properties):
    return {'effect_buf_type': effect_kinds(), 'behavior': behaviour(), 'scene_camera': cameras(), 'effect_flow_tip': floating_texts(properties)}
