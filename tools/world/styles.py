"""The tables "css" (styles of the blocks that code builds at run time) and "Atlas" (which picture page holds a sprite)."""
import signs
from books import HERE, IDS, read

CONTENT = HERE.parent.parent / 'content'
PAGE = 'atlas/kit'

# Style keys that name a widget template below cssRoot/.
TEMPLATES = dict(
    lbl_style='lbl', lbl_des='lbl', lbl_actor_name_fixed='lbl', lbl_countdown='lbl_countdown', btn_style='btn', viewbox_hero='viewbox',
    viewbox_list_style='viewbox_list', viewbox_list_100='viewbox_list', get_viewbox_list_style='get_viewbox_list', item_need_style='item_need',
    money_count='money_count', diamond_count='money_count', resouce_count='money_count', item_count='money_count',
    Icon_value='money_count', resource_list='resource_list', sacrifice_panel='sacrifice_panel')
DEFAULT = dict(TEMPLATES, min_width=0, min_height=0, align='left', font_size=15, overflow='ShrinkContent', auto_adjust_size=True, adjust_widget=False, padding=6, margin=0)

HEADING = dict(font_size=17, text_color='255.228.150', padding=8)
# A layout's own height leaves out the gaps between its rows; so rows below each other have no gaps but a least height.
TEXT = dict(font_size=15, overflow='ResizeHeight', max_width=420, padding=0)
SHEET = dict(padding=0, min_height=30)
TIP = dict(TEXT, max_width=298)
SMALL = dict(font_size=13)
# Names and values stand below each other in rows of their own: the widths make columns of them.
NAME = dict(font_size=15, text_color='210.200.230', min_width=130)
VALUE = dict(font_size=15, align='right', min_width=58)
ROW = dict(padding=10)
STYLES = [
    (HEADING, 'rank/top/title fetter/name aureole/header memory/header sacrifice/title union_mine/rule_title signin_title world_build/detail_title tip/item/hero_list_title'),
    (TIP, 'tip/item/desc_wrap tip/item/desc'),
    (TEXT, 'equip/item_desc fetter/desc match/desc union_mine/rule mail/content report/castle/desc evaluate/message push_desc sacrifice/text '
           'source/text recharge/text'),
    (dict(TEXT, padding=12), 'buff/desc'),
    (dict(NAME, min_width=92), 'memory/prop_name'),
    (dict(VALUE, min_width=50), 'memory/prop_value_short'),
    (dict(NAME, min_width=156), 'hero/prop_name grow_detail/prop_name'),
    (dict(VALUE, min_width=74), 'hero/prop_value_detail grow_detail/prop_value'),
    (NAME, 'equip/prop_name aureole/prop_name breach/prop_name mount/prop_name evaluate/name fetter/hero'),
    (VALUE, 'equip/prop_value aureole/prop_value breach/prop_value mount/prop_value evaluate/score '
            'evaluate/power tip/item/ncp world_build/detail_value'),
    (SHEET, 'hero/prop memory'),
    (ROW, 'act_reward memory/consume memory/item_need memory/money_need aureole/consume aureole/item_need aureole/money_need item_price daily_task push_item rank '
          'rank/top items resource parter_resource tip/item/hero_list buff/icon scorce_match_reward arena_nobility_reward world_resource/detail source/btn mail/line '
          'packet_viewbox_css soul_equip/soul_equip_vb_height_70 act_img_70 act_button_70 activity/score_value_70'),
    (dict(min_width=330), 'time_356_66'),
    (dict(min_width=90, align='right'), 'time_262_66'),
    (SMALL, 'evaluate/time signin_item_count world_build/detail_arrow recharge/small_details recharge/long_details recharge/title recharge/activity recharge/diamond'),
]


def css():
    rows = {'default': DEFAULT}
    for style, tags in STYLES:
        rows |= {tag: {'id': tag} | DEFAULT | style for tag in tags.split()}
    return rows


# Families of sprites that code names by number or colour; single names stand in content/style/sprites.json.
COLOURS = 'white green blue purple orange red gray'.split()
FAMILIES = [f'{kind}_{colour}' for kind in ('item_frame', 'skill_quality', 'sequip_quality', 'hero_quality', 'enchant_level', 'fragment_frame') for colour in COLOURS]
FAMILIES += [f'{kind}_{colour}_{n}' for kind in ('hero_quality', 'hero_circle_quality') for colour in COLOURS for n in range(1, 7)]
FAMILIES += [f'{name}{n}' for name, last in {'item_bg_': 8, 'enchant_star_': 6, 'Rank_No': 10, 'gift_': 6, 'guild_logo_': 8}.items() for n in range(1, last + 1)]
FAMILIES += [f'nobility_{n}' for n in range(32)]


def atlas():
    """Icons and faces are not among them: the game finds those in their folders."""
    painted = {path.stem for files in ('icons/*.json', 'portraits/*.webp') for path in CONTENT.glob(files)}
    named = [name for names in read(CONTENT / 'style/sprites.json').values() for name in names if not name.endswith('*')]
    names = [*(f'icon_{name}' for name in IDS), *named, *FAMILIES, *signs.sprites().values()]
    return {name: PAGE for name in names if name not in painted}
