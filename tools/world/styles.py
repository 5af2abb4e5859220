"""The tables "css" (styles of the blocks that code builds at run time) and "Atlas" (which picture page holds a sprite)."""
from books import HERE, IDS, ITEMS

CONTENT = HERE.parent.parent / 'content'
PAGE = 'atlas/kit'

# Style keys that name a widget template below cssRoot/.
TEMPLATES = dict(
    lbl_style='lbl', lbl_des='lbl', lbl_actor_name_fixed='lbl', lbl_countdown='lbl_countdown', btn_style='btn', btn_source='btn', viewbox_hero='viewbox',
    viewbox_list_style='viewbox_list', viewbox_list_100='viewbox_list', get_viewbox_list_style='get_viewbox_list', item_need_style='item_need',
    money_count='money_count', money_count_150='money_count', diamond_count='money_count', resouce_count='money_count', item_count='money_count',
    Icon_value='money_count', resource_list='resource_list', random_box_item_list='viewbox_list', sacrifice_panel='sacrifice_panel')
DEFAULT = dict(TEMPLATES, min_width=0, min_height=0, align='left', font_size=20, overflow='ShrinkContent', auto_adjust_size=True, adjust_widget=False, padding=6, margin=0)

HEADING = dict(font_size=24, text_color='255.228.150', padding=8)
TEXT = dict(font_size=20, overflow='ResizeHeight', max_width=420)
SMALL = dict(font_size=18)
NAME = dict(font_size=20, text_color='210.200.230')
VALUE = dict(font_size=20, align='right')
ROW = dict(padding=10)
STYLES = [
    (HEADING, 'rank/top/title fetter/name aureole/header memory/header sacrifice/title union_mine/rule_title signin_title world_build/detail_title tip/item/hero_list_title'),
    (TEXT, 'tip/item/desc_wrap tip/item/desc equip/item_desc fetter/desc match/desc union_mine/rule mail/content report/castle/desc evaluate/message push_desc sacrifice/text '
           'source/text buff/desc recharge/text'),
    (NAME, 'hero/prop_name equip/prop_name memory/prop_name aureole/prop_name breach/prop_name mount/prop_name grow_detail/prop_name evaluate/name fetter/hero'),
    (VALUE, 'hero/prop_value_detail equip/prop_value memory/prop_value_short aureole/prop_value breach/prop_value mount/prop_value grow_detail/prop_value evaluate/score '
            'evaluate/power tip/item/ncp world_build/detail_value'),
    (ROW, 'act_reward hero/prop memory memory/consume memory/item_need memory/money_need aureole/consume aureole/item_need aureole/money_need item_price daily_task push_item rank '
          'rank/top items resource parter_resource tip/item/hero_list buff/icon scorce_match_reward arena_nobility_reward world_resource/detail source/btn mail/line '
          'packet_viewbox_css soul_equip/soul_equip_vb_height_70 act_img_70 act_button_70 activity/score_value_70'),
    (SMALL, 'evaluate/time signin_item_count world_build/detail_arrow time_356_66 time_262_66 recharge/small_details recharge/long_details recharge/title recharge/activity recharge/diamond'),
]


def css():
    rows = {'default': DEFAULT}
    for style, tags in STYLES:
        rows |= {tag: {'id': tag} | DEFAULT | style for tag in tags.split()}
    return rows


COLOURS = 'white green blue purple orange red gray'.split()
# Sprites that code names itself.
FRAMES = [f'{kind}_{colour}' for kind in ('item_frame', 'skill_quality', 'sequip_quality', 'hero_quality', 'enchant_level', 'fragment_frame') for colour in COLOURS]
FRAMES += [f'item_frame_{colour}_uncommon' for colour in ('blue', 'orange', 'purple', 'red')]
FRAMES += [f'{kind}_{colour}_{n}' for kind in ('hero_quality', 'hero_circle_quality') for colour in COLOURS for n in range(1, 7)]
FRAMES += [f'item_bg_{n}' for n in range(1, 9)] + [f'enchant_star_{n}' for n in range(1, 7)] + [f'Rank_No{n}' for n in range(1, 4)] + [f'gift_{n}' for n in range(1, 7)]
FRAMES += [f'nobility_{n}' for n in range(32)] + [f'guild_logo_{n}' for n in range(1, 9)] + [f'mark-{scene}' for scene in ('meadow', 'autumn_forest', 'swamp')]
FRAMES += [f'ProgressBar{n}_{colour}' for n in (1, 6, 8) for colour in ('Green', 'Red')] + [f'icon_latency_{n}' for n in (1, 2, 3)]
FRAMES += '''item_bg fragment_bg sequip_bg skill_vb_bg hero_circle_vb_bg artifact_bg app_background null_button head_icon_2 icon_gray icon_tick Icon_coin Icon_diamond Icon_stamina
    Icon_Fragment Icon_Lock2 Tip_Icon_New_Hero arena_honor blood_battle_score world_boss_score union_score king_score wujinjifen_1 icon_adventure_medal icon_energy icon_wood icon_water
    icon_crystal icon_jinbi1 chengbao_icon_wood chengbao_icon_water chengbao_icon_crystal EXP Button5_Color1 Button5_Color2 i-301 i-304 i-311 i-321 MainUI_Icon_Email icon_treasure
    talent_tank talent_mage talent_warrior talent_archer talent_assassin talent_priest e_water e_fire e_thunder e_earth e_holy e_dark e_poison'''.split()


def atlas(feature_icons):
    painted = [path.stem for folder in ('icons', 'people') for path in sorted((CONTENT / folder).glob('*.json'))]
    portraits = [f'icon_{name}' for name in IDS]
    return dict.fromkeys([*painted, *portraits, *FRAMES, *feature_icons, *sorted({item['icon'] for item in ITEMS})], PAGE)
