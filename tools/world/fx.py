"""The table "fx": how the pictures of content/effects are shown in battle, and with which sound."""

# One-shot pictures on a fighter: seconds, attach point, sound.
FLASHES = {
    'sword_hit': (0.55, 'HitPoint', 'battle_sword'), 'heavy_hit': (0.9, 'HitPoint', 'battle_heavy'), 'stab': (0.5, 'HitPoint', 'battle_dagger'),
    'coin_burst': (1.3, 'Bottom', 'ui_coins'), 'death_fade': (1.6, 'Bottom', 'battle_debuff'), 'level_up': (1.7, 'Bottom', 'battle_buff'),
    'heal': (1.3, 'Bottom', 'battle_heal'), 'group_heal': (1.7, 'Bottom', 'battle_heal'), 'buff_up': (1.2, 'Bottom', 'battle_buff'),
    'debuff_down': (1.2, 'Bottom', 'battle_debuff'), 'poison_cloud': (2.0, 'Bottom', 'battle_poison'), 'summon_circle': (2.0, 'Bottom', 'battle_summon'),
    'teleport_in': (1.0, 'Bottom', 'battle_wind'), 'teleport_out': (1.0, 'Bottom', 'battle_wind'), 'bleed': (1.1, 'HitPoint', ''),
}
# The same pictures under other names: picture, seconds, attach point, sound.
MORE_FLASHES = {
    'cast_flash': ('cast_glow', 1.0, 'MainHand', 'battle_staff'), 'burn_flash': ('burn', 1.0, 'Bottom', 'battle_fire'),
    'ice_burst': ('freeze_block', 1.0, 'Bottom', 'battle_ice'), 'lightning_hit': ('lightning_chain', 0.8, 'HitPoint', 'battle_lightning'),
}
# Pictures that stay as long as their effect does.
LASTING = {
    'shield_bubble_on': ('shield_bubble', 'Center'), 'stun_stars': ('stun_stars', 'Top'), 'freeze_block_on': ('freeze_block', 'Bottom'),
    'roots_on': ('summon_circle', 'Bottom'), 'poison_on': ('poison_cloud', 'Center'), 'burn_on': ('burn', 'Bottom'),
    'rage_aura_on': ('rage_aura', 'Bottom'), 'mark_on': ('debuff_down', 'Top'), 'boss_halo': ('rage_aura', 'Bottom'),
    'aureole_1': ('buff_up', 'Bottom'), 'aureole_2': ('level_up', 'Bottom'), 'aureole_3': ('rage_aura', 'Bottom'), 'aureole_4': ('group_heal', 'Bottom'),
}
# Flying things: picture, speed, what the hit looks like, sound.
FLYING = {
    'arrow': ('arrow', 18.0, 'bleed', 'battle_bow'), 'fire_bolt': ('fire_bolt', 14.0, '', 'battle_fire'), 'ice_bolt': ('ice_bolt', 14.0, '', 'battle_ice'),
    'spark': ('cast_glow', 14.0, '', 'battle_staff'), 'powder': ('poison_cloud', 11.0, '', 'battle_poison'), 'bomb': ('burn', 11.0, '', 'battle_explosion'),
    'soul': ('death_fade', 9.0, '', ''), 'kind_spark': ('heal', 16.0, '', 'battle_buff'),
}


def rows():
    made = {name: dict(type='attach', res_path=f'effects/{name}', keep_time=time, src_bone=f'Attach_{bone}', sound=sound)
            for name, (time, bone, sound) in FLASHES.items()}
    made |= {name: dict(type='attach', res_path=f'effects/{picture}', keep_time=time, src_bone=f'Attach_{bone}', sound=sound)
             for name, (picture, time, bone, sound) in MORE_FLASHES.items()}
    made |= {name: dict(type='attach', res_path=f'effects/{picture}', keep_time=0.0, src_bone=f'Attach_{bone}') for name, (picture, bone) in LASTING.items()}
    made |= {name: dict(type='fly', res_path=f'effects/{picture}', speed=speed, src_bone='Attach_MainHand', hit_fx=hit, sound=sound)
             for name, (picture, speed, hit, sound) in FLYING.items()}
    made['powder'] |= {'angle': 35.0}
    made['bomb'] |= {'angle': 35.0}
    made |= {
        'arrow_line': dict(type='fly_collider', res_path='effects/arrow', speed=20.0, width=1.2, height=1.0, hit_fx='', sound='battle_crossbow'),
        'lightning_chain': dict(type='chain', res_path='effects/lightning_chain', keep_time=0.3, src_bone='Attach_MainHand', tgt_bone='Attach_HitPoint',
                                color1='cyan', color2='white', sound='battle_lightning'),
        'coin_chain': dict(type='chain', res_path='effects/coin_burst', keep_time=0.3, src_bone='Attach_MainHand', tgt_bone='Attach_HitPoint',
                           color1='yellow', color2='orange', sound='ui_coins'),
        'anchor': dict(type='fall', res_path='effects/heavy_hit', height=9.0, speed=16.0, sound='battle_heavy'),
        'arrow_rain': dict(type='fall', res_path='effects/arrow', height=10.0, speed=18.0, sound='battle_bow'),
        'thunderbolt': dict(type='fall', res_path='effects/lightning_chain', height=9.0, speed=30.0, sound='battle_lightning'),
        'falling_star': dict(type='fall', res_path='effects/meteor', height=10.0, speed=14.0, sound='battle_explosion'),
        'orange': dict(type='fall', res_path='effects/meteor', height=10.0, speed=12.0, sound='hit_wood'),
        'hot_floor': dict(type='scene', res_path='effects/burn', keep_time=0.9),
        'death_fade_at': dict(type='scene', res_path='effects/death_fade', keep_time=1.6),
        'small_shake': dict(type='screen_shake', intensity=[0.12], keep_time=0.25),
        'big_shake': dict(type='screen_shake', intensity=[0.3], keep_time=0.5),
        'angry_red': dict(type='color_hue', color1='255.120.120', keep_time=0.0),
        'leaves_round': dict(type='surround', res_path='effects/cast_glow', keep_time=0.0, src_bone='Attach_Center', surround_radius=0.8, surround_speed=220.0, surround_coor=0),
    }
    return {name: {'id': name} | row for name, row in made.items()}
