"""The tables "object", "skill" and "effect": books and skill descriptions put together."""
import signs
import skills_heroes
import skills_monsters
from battle_tables import HARM
from books import HERO_IDS, HEROES, HOST_IDS, IDS, MONSTERS, MOUNT_IDS, book, boss_id, boss_skill, guide_path, read, skill_id
from targets import SELF

GUIDE = read(guide_path('heroes'))
SKILLS = skills_heroes.SKILLS | skills_monsters.SKILLS | {f'boss_{dungeon}_cd2': row for dungeon, row in skills_monsters.BOSS_SKILLS.items()}
HOST = book('host')
CLIPS = {'normal': 'Attack1', 'cd1': 'Attack2', 'cd2': 'Attack3', 'rage': 'Attack4', 'passive': 'Attack2'}
OPENS_AT = {'normal': 0, 'cd1': 1, 'rage': 1, 'cd2': 15, 'passive': 30}                # hero level
INVITATIONS = {1: 10, 2: 30, 3: 80}                                                    # pieces that bring a hero, by stars
# Heroes are heard when they strike, everybody where a blow lands; what takes strength makes heroes groan and monsters roar.
SOUNDS = {'tank': 'battle_step', 'warrior': 'battle_swing', 'assassin': 'battle_wind', 'archer': 'battle_step', 'mage': 'battle_wind', 'priest': 'battle_wind'}
# A level of a skill adds to each hit or heal; where there is none, its effects grow by themselves.
GROWTH = {('cd', 'damage'): 4, ('cd', 'heal'): 4, ('rage', 'damage'): 10, ('rage', 'heal'): 10}
NESTED = ('attach_effect_id', 'attacker_attach_effect_id', 'cast_effect', 'cast_effect_attacker', 'cast_effect_targets', 'end_effect', 'end_effect_sender', 'condition_hero_id')
ICONS = {'sword_hit': 'sword', 'scythe': 'sword', 'heavy_hit': 'hammer', 'ram': 'hammer', 'clang': 'hammer', 'knock': 'hammer', 'quake': 'hammer', 'goo': 'hammer', 'stab': 'dagger', 'arrow': 'bow',
         'venom_bolt': 'wand', 'shadow_bolt': 'wand', 'fire_bolt': 'rune_fire', 'burn_flash': 'rune_fire', 'ice_bolt': 'rune_frost', 'heal': 'potion_red',
         'group_heal': 'rune_life', 'buff_up': 'star', 'debuff_down': 'skull', 'dark_burst': 'skull', 'poison_cloud': 'potion_green',
         'coin_burst': 'coins', 'teleport_out': 'cape', 'thorns': 'book', 'ritual': 'book', 'bomb': 'bomb', 'orange': 'apple'}

LASTING = ('NoDmg', 'Wudi', 'ForbidSkillType', 'ReflectDamage')                                 # their grown value is how long they last

# Whoever can't move doesn't use what would take him somewhere else, but for a rage skill: a full ring that is refused would bother more.
GOING = ('Move', 'Teleport', 'TeleportBack', 'GoAndBackMove', 'JumpAndAttack')

SIGNS = signs.sprites()
# How much harder or softer somebody hits and heals than the book of numbers has it, so that all win equally often: see "bench rates".
TRIM = book('trim')


def trimmed(skill, depth):
    return round(depth * TRIM.get(skill.rsplit('_', 1)[0], 1), 3)


def growth_of(effect):
    """What a level of the skill adds: a thousandth to a share, a hundredth of a second to what lasts."""
    if effect.get('base_value_added') and effect['unit'] != 1:
        return {'level_grow': 0.001, 'max_level': 100}
    if effect['effect_type'] in LASTING:
        return {'keep_time': -1.0, 'base_value_added': effect['keep_time'], 'level_grow': 0.01, 'max_level': 100}
    return {}


def goes_elsewhere(does):
    own = does['self_effect'] + (does['target_effect'] if does['target_type'] == SELF else [])
    return does.get('execute_state') == 'Charge' or 'teleport_target_type' in does or any(effect['effect_type'] in GOING for effect in own)


class Effects:
    """Gives each effect of a skill its row: knight_m_cd1_1, knight_m_cd1_2 ..."""

    def __init__(self):
        self.rows = {f'grow_{slot}_{kind}': dict(id=f'grow_{slot}_{kind}', effect_type='ObjectNumeric', numeric_type=f'skill_{kind}_add', unit=1, buff_type=1,
                                                 base_value_added=0.0, level_grow=float(grow), max_level=100) for (slot, kind), grow in GROWTH.items()}

    def add(self, skill, effect, grows):
        name = f'{skill}_{1 + sum(row.startswith(skill + "_") for row in self.rows)}'
        row = self.rows[name] = {'id': name} | effect
        if 'depth' in effect:
            row['depth'] = trimmed(skill, effect['depth'])
        if effect['effect_type'] in HARM:
            row.setdefault('buff_type', 2)
        if grows:
            row |= growth_of(effect)
        for key in NESTED:
            if key in effect:
                row[key] = [self.add(skill, inner, grows) if isinstance(inner, dict) else str(IDS[inner]) for inner in effect[key]]
        for key in ('effect_id', 'complete_fx_id'):
            if isinstance(effect.get(key), dict):
                row[key] = self.add(skill, effect[key], grows)
        if effect['effect_type'] == 'ChangeSkillProp':
            row['skill_id'] = skill_id(effect['skill_id'])
        return name

    def tree(self, skill, effects, grows=False):
        return {str(n): {'id': self.add(skill, effect, grows), 'begin_time': 0.0} for n, effect in enumerate(effects, 1)}


def cooldown(slot, kit, text):
    part = {'cd1': 'cd_1', 'cd2': 'cd_2'}.get(slot)
    return {'cd': 0.0} if part is None else {'cd': float(text.get('cd', kit[part]['cd'])), 'first_cd': kit[part]['first_cd']}


def sound_of(name, slot, role):
    if slot == 'rage':
        return f'sound/battle_rage_{role}'
    is_hero = name in skills_heroes.SKILLS
    if slot == 'normal':
        return f'sound/{SOUNDS[role]}' if is_hero else ''
    return f'sound/voice_{role}_effort' if is_hero else 'sound/battle_roar'


def skill_row(owner, role, magical, kit, text, effects):
    """One row of "skill"; `text` is the skill as the book tells it."""
    name, slot = text['id'], text['id'].rsplit('_', 1)[1]
    does = SKILLS[name]
    passive = slot == 'passive'
    row = {
        'id': skill_id(name), 'skill_id': skill_id(name), 'name': f's_skill_{name}', 'desc': f's_skill_{name}_desc', 'levelup_desc': '', 'icon': '',
        'skill_type': text['skill_type'], 'skill_attr': 2 if magical else 1, 'damage_type': 2 if magical else 1,
        'skill_condition_type': 'state' if passive else 'action', 'activate_level': 0 if name.startswith('boss_') else OPENS_AT[slot],
        'execute_action_id': CLIPS[slot], 'prepare_action_keep_time': 0.42, 'sound_id': sound_of(name, slot, role),
    } | cooldown(slot, kit, text) | does
    fx = does['execute_fx'].get('1', {}).get('id', '')
    row['execute_depth'] = trimmed(name, does['execute_depth'])
    row['icon'] = SIGNS.get(name) or ICONS.get(fx, 'shield')
    grows = passive or (name in skills_heroes.SKILLS and does['execute_depth'] == 0)
    row['target_effect'] = effects.tree(name, does['target_effect'], grows)
    row['self_effect'] = effects.tree(name, does['self_effect'], grows and not passive)
    if 'summon_effect_ids' in does:
        row['summon_effect_ids'] = [effects.add(name, effect, False) for effect in does['summon_effect_ids']]
    if does.get('summon_monster_id', 'landmine') != 'landmine':
        row['summon_monster_id'] = str(IDS[does['summon_monster_id']])
    if slot in ('cd1', 'cd2', 'rage') and does['execute_depth'] > 0:
        kind = 'heal' if row['damage_type'] == 3 else 'damage'
        row['skill_effect_id'] = [f'grow_{slot.rstrip("12")}_{kind}']
        row['levelup_desc'] = f's_skill_levelup_{slot.rstrip("12")}_{kind}'
    if slot == 'rage':
        row |= {'shake_fx_id': 'small_shake', 'shake_delay': 0.1}
    elif goes_elsewhere(does):
        row['is_move_skill'] = True
    return row


def fighter(row_id, figure, kit, texts, **columns):
    """What heroes, monsters and bosses have in common."""
    return {
        'id': str(row_id), 'res_path': figure, 'icon': figure, 'name': '', 'name2': '', 'desc': '', 'formation_col': 0, 'scale': 1.0, 'quality': 1,
        'sub_quality': 0, 'star': 1, 'level': 1, 'behavior_id': 'fighter', 'talent': 0, 'formation_row': kit['formation_row'],
        'damage_type': kit['damage_type'], 'kill_recover_rage_value': kit['kill_recover_rage_value'],
        'skill': {skill_id(text['id']): {'skill_id': skill_id(text['id']), 'usable': True, 'level': 1} for text in texts},
        'n_cp': kit['n_cp'], 'n_cp_grow': kit['n_cp_grow'],
    } | columns


def hero_object(hero, kit):
    name = hero['id']
    return fighter(HERO_IDS[name], name, kit, hero['skills'], type='hero', main_actor=True, name=f's_hero_{name}_title', name2=f's_hero_{name}',
                   desc=f's_hero_{name}_story', talent=hero['talent'], e_type=str(hero['e_type']), gender=1 if hero['gender'] == 'male' else 2,
                   damage_type=hero['damage'], star=hero['star'], fragment_id=f'invite_{name}', activate_item_count=INVITATIONS[hero['star']],
                   decompose_item=[f'invite_{name}', str(round(0.6 * INVITATIONS[hero['star']]))], hero_speak=[HERO_IDS[name] * 10 + n for n in (1, 2, 3)])


def host_object(name, kit):
    return fighter(HOST_IDS[name], name, kit, HOST['skills'], type='master', main_actor=True, name='s_host', name2='s_host', desc='s_host_story',
                   talent=HOST['talent'], e_type=str(HOST['e_type']), gender=1 if name == 'host_m' else 2, fragment_id='', activate_item_count=0, hero_speak=[])


def stronger(values):
    """A boss: 1.5 times attack and defences, 4.5 times the health."""
    factors = {'attack': 1.5, 'physical_defense': 1.5, 'magical_defense': 1.5, 'max_hp': 4.5}
    return {key: round(value * factors.get(key, 1), 2) for key, value in values.items()}


def monster_objects(monster):
    name = monster['id']
    talent, scale = skills_monsters.BUILD[name]
    kit = GUIDE[str(talent)]
    text = f's_boss_kind_{name}' if monster['kind'] == 'boss' else f's_monster_{name}'
    common = dict(type='monster', main_actor=False, talent=talent, e_type=str(monster['e_type']), quality=0, monster_quality=1, quality_level_show=1)
    plain = [skill for skill in monster['skills'] if skill['id'].rsplit('_', 1)[1] in ('normal', 'cd1', 'passive')]
    yield fighter(IDS[name], name, kit, plain, name=text, name2=text, desc=f'{text}_desc', scale=scale, **common)
    for boss in monster.get('bosses', ()):
        text, row = f's_boss_{boss["dungeon"]}', boss_id(boss['dungeon'])
        own = boss_skill(boss)
        faithful = [skill for skill in monster['skills'] if skill['id'] != 'chest_mimic_passive']      # no boss changes sides
        yield fighter(row, name, kit, faithful + [own] * (own is not None), name=text, name2=text, desc=f'{text}_line', scale=round(scale * 1.25, 2), monster_type='boss', **common) | {
            'monster_quality': 5, 'n_cp': stronger(kit['n_cp']), 'n_cp_grow': stronger(kit['n_cp_grow'])}


def summons():
    kit = GUIDE['3']
    return {'landmine': fighter('landmine', 'landmine', kit, (), type='landmine', icon='landmine', main_actor=False, behavior_id='landmine', is_not_create_corpse=True,
                                show_name=False, show_blood_bar=False)}


def tables():
    effects, skills, objects = Effects(), {}, summons()

    def learn(owner, role, magical, kit, texts):
        for text in texts:
            skills[skill_id(text['id'])] = skill_row(owner, role, magical, kit, text, effects)

    for hero in HEROES:
        kit = GUIDE[str(hero['talent'])]
        learn(hero['id'], kit['role'], hero['damage'] == 'MAG', kit['skills'], hero['skills'])
        objects[str(HERO_IDS[hero['id']])] = hero_object(hero, kit)
    kit = GUIDE[str(HOST['talent'])]
    learn('host_m', kit['role'], False, kit['skills'], HOST['skills'])
    objects |= {str(row): host_object(name, kit) for name, row in HOST_IDS.items()}
    calm = GUIDE['monsters']['skill']
    for monster in MONSTERS:
        kit = GUIDE[str(skills_monsters.BUILD.get(monster['id'], (3,))[0])]
        own = [skill for boss in monster.get('bosses', ()) if (skill := boss_skill(boss))]
        learn(monster['id'], kit['role'], kit['damage_type'] == 'MAG', {'cd_1': calm, 'cd_2': calm | {'first_cd': 9}}, monster['skills'] + own)
        if monster['id'] not in MOUNT_IDS:
            objects |= {row['id']: row for row in monster_objects(monster)}
    return {'object': objects, 'skill': skills, 'effect': effects.rows}
