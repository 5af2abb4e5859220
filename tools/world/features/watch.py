"""What the guard of the pie can do when the player pays for it: much, because the weakest hero does it."""

AROUND = {'target_type': 8, 'target_type_params': [5, 24], 'target_filter_type': 1}


def skill(name, icon, diamonds, **rest):
    return {'id': name, 'skill_id': name, 'name': f's_{name}', 'desc': f's_{name}_desc', 'levelup_desc': '', 'icon': icon, 'skill_type': 2, 'skill_attr': 2, 'damage_type': 2,
            'skill_condition_type': 'action', 'activate_level': 1, 'execute_action_id': 'Attack2', 'prepare_action_keep_time': 0.42, 'sound_id': 'sound/battle_staff',
            'cd': 12.0, 'first_cd': 0, 'target_camp': 0, 'target_count': 8, 'attack_type': 'general', 'target_effect': {}, 'self_effect': {}, 'need_diamond': diamonds} | AROUND | rest


def fx(name):
    return {'1': {'id': name, 'begin_time': 0.0, 'interval': 0.0, 'target_type': 2}}


def tables():
    return {
        'skill': {
            'watch_pepper': skill('watch_pepper', 'sign:Shaker:E8702C', 5, execute_depth=12.0, execute_fx=fx('burn_flash')),
            'watch_lid': skill('watch_lid', 'sign:Pot:3A7AD0', 3, execute_depth=2.0, execute_fx=fx('thorns'), target_effect={'1': {'id': 'watch_lid', 'begin_time': 0.0}}),
            'watch_tea': skill('watch_tea', 'sign:Tea:5AA050', 4, execute_depth=0.0, execute_fx=fx('buff_up'), target_camp=1, is_include_self=True, target_count=7,
                               damage_type=4, target_effect={'1': {'id': 'watch_tea', 'begin_time': 0.0}}),
        },
        'effect': {
            'watch_lid': {'id': 'watch_lid', 'effect_type': 'Dizzy', 'keep_time': 3.0, 'fx_id': 'stun_stars', 'buff_type': 2},
            'watch_tea': {'id': 'watch_tea', 'effect_type': 'Heal', 'depth': 4.0, 'count': 4, 'keep_time': 4.0, 'fx_id': ''},
        },
    }


def texts():
    return {
        's_watch_pepper': 'Pepper for everybody', 's_watch_pepper_desc': 'Hurts all guests who are near.',
        's_watch_lid': 'Pot lid', 's_watch_lid_desc': 'A loud one. All guests who are near see stars for {dmg_watch_lid#keep_time} s.',
        's_watch_tea': 'Hot tea', 's_watch_tea_desc': 'Heals the guard and all helpers for {dmg_watch_tea#keep_time} s.',
    }
