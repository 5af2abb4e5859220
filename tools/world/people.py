"""Portraits, speech bubbles, tips, help and the other small tables that live on the books' texts."""
from books import HERO_IDS, HEROES, book

TIPS = book('tips')
HELP = book('help')
# Refused everywhere; each language's own words are in rude.json, since they may be harmless in another.
RUDE = r'fuck|\b(?:bull)?shit|\bcunt|\bbitch|\bwhore|nigger|faggot|\bwank|asshole|arsehole|hitler|\bnazis?\b'

# Portraits that have to be earned or bought: column, value.
EARNED = {'sun_priestess_f': ('need_level', 20), 'frost_witch_f': ('need_level', 40), 'reaper_m': ('need_babel_level', 30), 'duelist_f': ('need_babel_level', 60),
          'shield_maiden_f': ('diamond', 100), 'elf_archer_f': ('diamond', 100), 'shadow_f': ('diamond', 60), 'wizard_m': ('need_vip_level', 2)}
FIRST = {'1': ('host_m', 1), '2': ('host_f', 2)}


def portraits():
    """Rows of type 1 belong to the Host 139, those of type 2 to the Host 140. Row 1 stands in for unknown ones."""
    free = dict(cat='free', can_select=True, diamond=0, need_level=0, need_vip_level=0, need_babel_level=0, need_skin='')
    rows = {key: {'id': key, 'type': kind, 'res': sprite} | free for key, (sprite, kind) in FIRST.items()}
    for hero in HEROES:
        key, name = str(HERO_IDS[hero['id']]), hero['id']
        rows[key] = {'id': key, 'type': 1 if hero['gender'] == 'male' else 2, 'res': name} | free
        if name in EARNED:
            column, value = EARNED[name]
            rows[key] |= {'cat': 'diamond' if column == 'diamond' else 'earned', 'can_select': False, column: value}
    return rows


def speeches():
    return {str(HERO_IDS[hero['id']] * 10 + n): {'id': HERO_IDS[hero['id']] * 10 + n, 'desc': f's_hero_{hero["id"]}_say_{n}'}
            for hero in HEROES for n in (1, 2, 3)}


def tables():
    return {
        'actor_icon': portraits(), 'hero_speak': speeches(), 'hero_open': {}, 'script_fix': {},
        'tip': {tip['id']: {'id': tip['id'], 't_type': tip['t_type'], 'name': f's_tip_{tip["id"]}', 'desc': f's_tip_{tip["id"]}_desc', 'icon': tip.get('icon', '')} for tip in TIPS},
        # Tips about playing come most often; category 4 shows a fine item.
        'tip_category': {str(n): {'t_type': str(n), 'prob': prob} for n, prob in enumerate((50, 20, 20, 10), 1)},
        'help': {str(n): {'id': str(n), 'title': f's_help_{n}', 'desc': f's_help_{n}_text'} for n in range(1, len(HELP) + 1)},
        'bad_word': {key: {'id': key, 'words': words} for key, words in ({'bad_word': RUDE} | book('rude')).items()},
    }


def texts():
    made = {}
    for tip in TIPS:
        made |= {f's_tip_{tip["id"]}': tip['name'], f's_tip_{tip["id"]}_desc': tip['desc']}
    for n, topic in enumerate(HELP, 1):
        made |= {f's_help_{n}': topic['title'], f's_help_{n}_text': topic['text']}
    return made
