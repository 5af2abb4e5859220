"""The table "fx": how the pictures of content/effects are shown in battle, and with which sound."""

# One-shot pictures on a fighter: seconds, attach point, sound.
FLASHES = {
    'sword_hit': (0.55, 'HitPoint', 'battle_sword'), 'heavy_hit': (0.9, 'HitPoint', 'battle_heavy'), 'stab': (0.5, 'HitPoint', 'battle_dagger'),
    'blue_slash': (0.55, 'HitPoint', 'battle_sword'), 'flame_slash': (0.6, 'HitPoint', 'battle_fire'), 'scythe': (0.6, 'HitPoint', 'battle_swing'),
    'quake': (0.9, 'HitPoint', 'battle_heavy'), 'splash': (0.8, 'HitPoint', 'battle_heavy'), 'goo': (0.8, 'HitPoint', 'hit_flesh'),
    'thorns': (1.0, 'Bottom', 'hit_wood'), 'thunder': (0.8, 'HitPoint', 'battle_lightning'), 'dark_burst': (1.0, 'HitPoint', 'battle_debuff'),
    'ice_burst': (1.1, 'Bottom', 'battle_ice'), 'coin_burst': (1.3, 'Bottom', 'ui_coins'), 'death_fade': (1.6, 'Bottom', 'battle_debuff'), 'level_up': (1.7, 'Bottom', 'battle_buff'),
    'heal': (1.3, 'Bottom', 'battle_heal'), 'buff_up': (1.2, 'Bottom', 'battle_buff'),
    'debuff_down': (1.2, 'Bottom', 'battle_debuff'), 'poison_cloud': (2.0, 'Bottom', 'battle_poison'), 'ritual': (2.0, 'Bottom', 'battle_summon'),
    'teleport_in': (1.0, 'Bottom', 'battle_wind'), 'teleport_out': (1.0, 'Bottom', 'battle_wind'), 'bleed': (1.1, 'HitPoint', ''),
}
# The same pictures under other names: picture, seconds, attach point, sound.
MORE_FLASHES = {
    'ram': ('heavy_hit', 0.9, 'HitPoint', 'hit_flesh'), 'clang': ('heavy_hit', 0.9, 'HitPoint', 'hit_metal'), 'knock': ('heavy_hit', 0.9, 'HitPoint', 'hit_wood'),
    'falling_stars': ('star_bolt', 0.96, 'HitPoint', 'battle_stun'), 'burn_flash': ('burn', 1.0, 'Bottom', 'battle_fire'),
    'group_heal': ('blessing', 1.5, 'Bottom', 'battle_heal'),
}
# Pictures that stay as long as their effect does: they repeat without a seam.
LASTING = {
    'shield_bubble_on': ('shield', 'Center'), 'stun_stars': ('stun_stars', 'Top'), 'freeze_block_on': ('ice_block', 'Bottom'),
    'roots_on': ('roots', 'Bottom'), 'poison_on': ('poison', 'Bottom'), 'burn_on': ('burn', 'Bottom'),
    'rage_aura_on': ('rage_aura', 'Bottom'), 'mark_on': ('mark', 'Top'), 'boss_halo': ('halo_boss', 'Bottom'),
    'aureole_1': ('halo_1', 'Bottom'), 'aureole_2': ('halo_2', 'Bottom'), 'aureole_3': ('halo_3', 'Bottom'), 'aureole_4': ('halo_4', 'Bottom'),
    'form_1': ('festive', 'Bottom'), 'form_2': ('stormy', 'Bottom'), 'form_3': ('golden', 'Bottom'),
}
# Some of them are heard when they begin.
BEGINNINGS = {'shield_bubble_on': 'battle_shield', 'freeze_block_on': 'battle_freeze', 'stun_stars': 'battle_stun', 'roots_on': 'hit_wood'}
# Flying things: picture, speed, sound. What a hit looks like is a part of the picture.
FLYING = {
    'arrow': ('arrow', 18.0, 'battle_bow'), 'fire_bolt': ('fire_bolt', 14.0, 'battle_fire'), 'ice_bolt': ('ice_bolt', 14.0, 'battle_ice'),
    'arcane_bolt': ('arcane_bolt', 14.0, 'battle_staff'), 'holy_bolt': ('holy_bolt', 14.0, 'battle_staff'), 'leaf_bolt': ('leaf_bolt', 14.0, 'battle_staff'),
    'star_bolt': ('star_bolt', 14.0, 'battle_staff'), 'shadow_bolt': ('shadow_bolt', 14.0, 'battle_staff'), 'venom_bolt': ('venom_bolt', 13.0, 'battle_poison'),
    'powder': ('poison_flask', 11.0, ''), 'bomb': ('fire_bomb', 11.0, ''),
    'soul': ('soul', 9.0, ''), 'kind_spark': ('wisp', 14.0, 'battle_buff'),
}
# Where it lands one hears it, too: health is taken there, and not when it sets out. What breaks or bursts is heard only there.
LANDINGS = {
    'arrow': 'hit_arrow', 'leaf_bolt': 'hit_wood', 'ice_bolt': 'hit_stone', 'fire_bolt': 'hit_flesh', 'arcane_bolt': 'hit_flesh', 'holy_bolt': 'hit_flesh',
    'star_bolt': 'hit_flesh', 'shadow_bolt': 'hit_flesh', 'venom_bolt': 'hit_flesh',
    'powder': 'battle_poison', 'bomb': 'battle_explosion', 'anchor': 'battle_land', 'arrow_rain': 'hit_arrow', 'thunderbolt': 'battle_lightning',
    'falling_star': 'battle_explosion', 'orange': 'hit_wood',
}


def rows():
    made = {name: dict(type='attach', res_path=f'effects/{name}', keep_time=time, src_bone=f'Attach_{bone}', sound=sound)
            for name, (time, bone, sound) in FLASHES.items()}
    made |= {name: dict(type='attach', res_path=f'effects/{picture}', keep_time=time, src_bone=f'Attach_{bone}', sound=sound)
             for name, (picture, time, bone, sound) in MORE_FLASHES.items()}
    made |= {name: dict(type='attach', res_path=f'effects/{picture}', keep_time=0.0, src_bone=f'Attach_{bone}', sound=BEGINNINGS.get(name, ''))
             for name, (picture, bone) in LASTING.items()}
    made |= {name: dict(type='fly', res_path=f'effects/{picture}', speed=speed, src_bone='Attach_MainHand', hit_fx='', sound=sound)
             for name, (picture, speed, sound) in FLYING.items()}
    made['powder'] |= {'angle': 35.0}
    made['bomb'] |= {'angle': 35.0}
    made |= {
        'arrow_line': dict(type='fly_collider', res_path='effects/great_arrow', speed=20.0, width=1.2, height=1.0, hit_fx='', sound='battle_crossbow'),
        'lightning_chain': dict(type='chain', res_path='effects/lightning_chain', keep_time=0.6, src_bone='Attach_MainHand', tgt_bone='Attach_HitPoint',
                                sound='battle_lightning'),
        'coin_chain': dict(type='chain', res_path='effects/coin_chain', keep_time=0.5, src_bone='Attach_MainHand', tgt_bone='Attach_HitPoint', sound='ui_coins'),
        'hot_jet': dict(type='chain', res_path='effects/hot_jet', keep_time=0.8, src_bone='AP_WCP_2', tgt_bone='Attach_HitPoint', sound='battle_heavy'),
        'anchor': dict(type='fall', res_path='effects/anchor', height=9.0, speed=16.0),
        'arrow_rain': dict(type='fall', res_path='effects/arrow', height=10.0, speed=18.0),
        'thunderbolt': dict(type='fall', res_path='effects/thunderbolt', height=9.0, speed=30.0),
        'falling_star': dict(type='fall', res_path='effects/meteor', height=10.0, speed=14.0),
        'orange': dict(type='fall', res_path='effects/falling_fruit', height=10.0, speed=12.0),
        'hot_floor': dict(type='scene', res_path='effects/burn', keep_time=0.9),
        'death_fade_at': dict(type='scene', res_path='effects/death_fade', keep_time=1.6),
        'small_shake': dict(type='screen_shake', intensity=[0.12], keep_time=0.25),
        'big_shake': dict(type='screen_shake', intensity=[0.3], keep_time=0.5),
        'angry_red': dict(type='color_hue', color1='255.120.120', keep_time=0.0),
        'leaves_round': dict(type='surround', res_path='effects/leaf_swirl', keep_time=0.0, src_bone='Attach_Center', surround_radius=0.8, surround_speed=220.0, surround_coor=0),
    }
    for name, sound in LANDINGS.items():
        made[name] |= {'hit_fx': f'{name}_lands'}
        made[f'{name}_lands'] = dict(type='scene', keep_time=1.0, sound=sound)
    return {name: {'id': name} | row for name, row in made.items()}
