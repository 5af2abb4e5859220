"""What is on: a festival in each month, something for each part of the week, and what never ends. The same every year."""
LOGIN, LEVEL, COUNT, CODE, TENT_TYPE = 17, 11, 24, 9, 34
FIRST_DAY, FESTIVAL_DAYS = 8, 7

# Name, custom, deed, how often, what to do, the guest who grows with every draw, and his name.
FESTIVALS = (
    ('First Spoon', 'Cook for the neighbour on your left.', 'friend.gift', 40, 'Send stamina {0} {0:time|times}', 'bog_ogre', 1.0, 'Uncle Bog'),
    ('Letter Week', 'Write to somebody you forgot.', 'chat.speak', 5, 'Say something in the chat {0} {0:time|times}', 'ridge_drake', 0.7, 'The Post Drake'),
    ('Waking the Bear', 'Bring toast. Stand back.', 'mainline.win', 200, 'Win {0} campaign {0:battle|battles}', 'bear_warden', 1.0, 'The Bear'),
    ('Jelly Day', 'Everybody hops. Kings too.', 'endless.wave', 40, 'Hold {0} {0:wave|waves} in the Pie Watch', 'king_slime', 0.9, 'King Jelly'),
    ('Hat Parade', 'The bigger the hat, the shorter the speech.', 'twm.fight', 15, 'Fight {0} {0:time|times} in the Ladder Arena', 'spotted_shroom', 1.0, 'The Tallest Hat'),
    ('Lantern Night', 'Light one for someone who is far away.', 'friend.gift', 40, 'Send stamina {0} {0:time|times}', 'flame_spirit', 1.0, 'The Last Lantern'),
    ('Harbour Days', 'A boat race. Boats are not needed.', 'world_map.march', 12, 'Send out {0} {0:team|teams}', 'captain_m', 1.0, 'The Boatless Captain'),
    ('The Long Lie-In', 'The sun gets up at ten. Once a year.', 'blood_battle.win', 50, 'Win {0} {0:battle|battles} of the No-Nap March', 'sun_priestess_f', 1.0, 'The Sun at Ten'),
    ('Pie Week', 'Ogres bake, giants judge, all eat.', 'endless.wave', 40, 'Hold {0} {0:wave|waves} in the Pie Watch', 'ogre_king', 0.8, 'The Pie Judge'),
    ('The Rattle Ball', 'The bonefolk dance and lose only a few fingers.', 'mainline.win', 200, 'Win {0} campaign {0:battle|battles}', 'bone_soldier', 1.0, 'The Loose Dancer'),
    ('Amber Supper', 'Say thanks to a tree.', 'alchemy.brew', 6, 'Start {0} {0:brew|brews} in the Alchemy Tower', 'elder_treant', 0.8, 'Old Amber'),
    ('The Empty Chair', 'Every table keeps one chair free. Somebody always comes.', 'lottery', 40, 'Invite {0} {0:guest|guests}', 'frost_witch_f', 1.0, 'The Late Guest'),
)
# In the month of guests ten express invitations cost less; tools/economy/economy.md says what they are worth.
INVITING, TEN_COST = 12, 0.9
# Nobody is asked for what is not open yet.
LEVEL_OF = {'friend.gift': 6, 'chat.speak': 9, 'endless.wave': 18, 'twm.fight': 12, 'world_map.march': 16, 'blood_battle.win': 20, 'alchemy.brew': 14}
GIFTS = ({'item_list': ['5004', '10']}, {'item_list': ['5020', '10']}, {'money': 5000}, {'item_list': ['5021', '2']}, {'item_list': ['5040', '3']},
         {'diamond': 20, 'item_list': ['GD', '1']}, {'diamond': 50, 'item_list': ['5021', '5']})
LEVELS = ((10, 20), (20, 30), (30, 40), (40, 50), (50, 60), (60, 80), (80, 100), (100, 200))

# First week day from Monday, 1; days; deed; steps; name, text, what to do.
WEEK = {
    'week_skills': (1, 4, 'skill.train', (10, 30), 'Four quiet days', 'Time to practise. The neighbours have been warned.', 'Practise skills {0} {0:time|times}'),
    'week_friday': (5, 1, '', (1,), 'Mimi brings it back', 'On Fridays Mimi returns what she borrowed. It is always a little more.', ''),
    'week_walk': (6, 2, 'mainline.win', (30, 100), 'A long weekend walk', 'Good shoes, a sandwich, no plan.', 'Win {0} campaign {0:battle|battles}'),
}


# The tent. Coins or diamonds bring things out of a pond and feed the guest; prices in diamonds' worth.
TENT = {'price_1': 4, 'price_2': 30, 'free_1': 3, 'free_2': 1, 'culture_1': 10, 'culture_2': 60, 'max_lottery_times_1': 300, 'max_lottery_times_2': 100,
        'pond_1': 'tent_walk', 'pond_2': 'tent_party', 'typical': 900, 'level': 11, 'hide_on_ui': True}
PONDS = {  # Thing, how many, weight.
    'tent_walk': (('5004', 10, 20), ('5020', 10, 20), ('5048', 2, 15), ('5047', 3, 15), ('5046', 1, 10), ('5032', 4, 10), ('5033', 4, 10), ('5021', 1, 3)),
    'tent_party': (('5040', 4, 20), ('5021', 2, 15), ('5045', 7, 15), ('5046', 8, 10), ('5048', 15, 10), ('invite_shadow_f', 5, 6), ('invite_wizard_m', 5, 6), ('invite_captain_m', 5, 6), ('5040', 12, 3)),
}
GROWTH = (200, 300, 450, 600, 800, 1000, 1250, 1500, 1900, 0)   # culture to the next level; each makes the prizes 5 % larger
PRIZES = ((0, 0, 300, 20), (1, 1, 200, 15), (2, 2, 150, 12), (3, 9, 100, 8), (10, 29, 60, 5), (30, 99, 30, 2))   # first and last place, diamonds, stamps


def tent(month, guest, scale):
    prizes = [str(part) for n, (first, last, _, _) in enumerate(PRIZES, 1) for part in (first, last, f'tent_{n}')]
    return {'type': TENT_TYPE, 'order': 70, 'entity': {'res_path': guest, 'scale': scale, 'res_name': f's_guest_{month}'}, 'reward': prizes} | TENT


def slogan(month):
    """What other screens say and do while it is on."""
    return {'shop_tip': f's_act_custom_{month}_desc'} | ({'diamond_lottery_discount': TEN_COST} if month == INVITING else {})


def row(kind, order, deed, pairs, gifts, **when):
    return {'type': kind, 'order': order, 'deed': deed, 'reward': [str(part) for pair in pairs for part in pair], 'mail_reward': gifts} | when


def steps(targets, gifts):
    return [(target, str(n)) for n, target in enumerate(targets, 1)], {str(n): gift for n, gift in enumerate(gifts, 1)}


def tables():
    rows = {}
    for month, (_, _, deed, often, _, guest, scale, _) in enumerate(FESTIVALS, 1):
        when = {'month': month, 'day': FIRST_DAY, 'days': FESTIVAL_DAYS}
        rows[f'festival_{month}'] = row(LOGIN, 90, '', *steps(range(1, FESTIVAL_DAYS + 1), GIFTS), **when, model_preview=guest, slogan=slogan(month))
        rows[f'tent_{month}'] = tent(month, guest, scale) | when | {'slogan': {'d_lottery_get_sc': f's_act_festival_{month}'}}
        rows[f'custom_{month}'] = row(COUNT, 80, deed, *steps((often // 3, often), ({'item_list': ['5021', '2']}, {'diamond': 40, 'item_list': ['5040', '5']})), **when, level=LEVEL_OF.get(deed, 1))
    for key, (day, days, deed, targets, _, _, _) in WEEK.items():
        gifts = ({'item_list': ['5021', '1'], 'money': 2000}, {'item_list': ['5021', '2', '5005', '5']})[:len(targets)]
        rows[key] = row(COUNT if deed else LOGIN, 60, deed, *steps(targets, gifts), week_day=day, days=days)
    rows['levels'] = row(LEVEL, 30, '=level', *steps([level for level, _ in LEVELS], [{'diamond': diamonds} for _, diamonds in LEVELS]))
    rows['code'] = row(CODE, 10, '', [], {})
    letter = {'title': 's_letter_festival_title', 'sender_name': 's_letter_from_tent', 'text': 's_letter_festival', 'ps_count': 1}
    places = {f'tent_{n}': {'diamond': diamonds, 'item_list': ['5021', str(stamps)]} for n, (_, _, diamonds, stamps) in enumerate(PRIZES, 1)}
    ponds = {name: {'id': name, 'category': 'icp', 'items': [str(part) for thing in things for part in thing]} for name, things in PONDS.items()}
    growth = {str(level): {'level': level, 'need_exp': need, 'add_percent': round(0.05 * (level - 1), 2)} for level, need in enumerate(GROWTH, 1)}
    return {'mail_template': {'festival': letter} | places, 'item_group': ponds, 'act_lottery_grow': growth, 'activity': {key: {'id': key, 'name': f's_act_{key}', 'desc': f's_act_{key}_desc'} | value for key, value in rows.items()}}


def texts():
    said = {'s_act_levels': 'A cake for each birthday', 's_act_levels_desc': 'Grow up, and the post brings something.',
            's_letter_festival_title': 'This is for you', 's_letter_festival': 'This is for “{0}”. Thank you for joining in.',
            's_act_finished': f'The tent is empty. There is a festival from the {FIRST_DAY}th to the {FIRST_DAY + FESTIVAL_DAYS - 1}th of each month.',
            's_act_code': 'Gift code', 's_act_code_desc': 'Codes are on posters, in letters, and once on a cake.'}
    for month, (name, custom, _, _, goal, _, _, guest) in enumerate(FESTIVALS, 1):
        said |= {f's_act_festival_{month}': name, f's_act_festival_{month}_desc': f'{custom} A gift for each day that you look in.',
                 f's_act_custom_{month}': f'{name}: the custom', f's_act_custom_{month}_desc': custom, f's_act_custom_{month}_goal': goal,
                 f's_act_tent_{month}': name, f's_act_tent_{month}_desc': f'{custom} Whoever draws feeds the guest.', f's_guest_{month}': guest}
    for key, (_, _, _, _, name, about, goal) in WEEK.items():
        said |= {f's_act_{key}': name, f's_act_{key}_desc': about} | ({f's_act_{key}_goal': goal} if goal else {})
    return said
