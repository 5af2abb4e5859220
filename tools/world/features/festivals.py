"""What is on: a festival in each month, something for each part of the week, and what never ends. The same every year."""
LOGIN, LEVEL, COUNT, CODE = 17, 11, 24, 9
FIRST_DAY, FESTIVAL_DAYS = 8, 7

# Name, custom, deed, how often, what to do.
FESTIVALS = (
    ('First Spoon', 'Cook for the neighbour on your left.', 'friend.gift', 15, 'Send stamina {0} times'),
    ('Letter Week', 'Write to somebody you forgot.', 'chat.speak', 5, 'Say something in the chat {0} times'),
    ('Waking the Bear', 'Bring toast. Stand back.', 'mainline.win', 40, 'Win {0} campaign battles'),
    ('Jelly Day', 'Everybody hops. Kings too.', 'endless.wave', 40, 'Hold {0} waves in the Pie Watch'),
    ('Hat Parade', 'The bigger the hat, the shorter the speech.', 'twm.fight', 15, 'Fight {0} times in the Ladder Arena'),
    ('Lantern Night', 'Light one for someone who is far away.', 'friend.gift', 15, 'Send stamina {0} times'),
    ('Harbour Days', 'A boat race. Boats are not needed.', 'world_map.march', 12, 'Send out {0} teams'),
    ('The Long Lie-In', 'The sun gets up at ten. Once a year.', 'blood_battle.win', 12, 'Win {0} battles of the No-Nap March'),
    ('Pie Week', 'Ogres bake, giants judge, all eat.', 'endless.wave', 40, 'Hold {0} waves in the Pie Watch'),
    ('The Rattle Ball', 'The bonefolk dance and lose only a few fingers.', 'mainline.win', 40, 'Win {0} campaign battles'),
    ('Amber Supper', 'Say thanks to a tree.', 'alchemy.brew', 6, 'Start {0} brews in the Alchemy Tower'),
    ('The Empty Chair', 'Every table keeps one chair free. Somebody always comes.', 'lottery', 10, 'Invite {0} guests'),
)
GIFTS = ({'item_list': ['5004', '10']}, {'item_list': ['5020', '10']}, {'money': 5000}, {'item_list': ['5021', '2']}, {'item_list': ['5040', '3']},
         {'diamond': 20}, {'diamond': 50, 'item_list': ['5021', '5']})
LEVELS = ((10, 20), (20, 30), (30, 40), (40, 50), (50, 60), (60, 80), (80, 100), (100, 200))

# First week day from Monday, 1; days; deed; steps; name, text, what to do.
WEEK = {
    'week_skills': (1, 4, 'skill.train', (10, 30), 'Four quiet days', 'Time to practise. The neighbours have been warned.', 'Level up skills {0} times'),
    'week_friday': (5, 1, '', (1,), 'Mimi brings it back', 'On Fridays Mimi returns what she borrowed. It is always a little more.', ''),
    'week_walk': (6, 2, 'mainline.win', (10, 30), 'A long weekend walk', 'Good shoes, a sandwich, no plan.', 'Win {0} campaign battles'),
}


def row(kind, order, deed, pairs, gifts, **when):
    return {'type': kind, 'order': order, 'deed': deed, 'reward': [str(part) for pair in pairs for part in pair], 'mail_reward': gifts} | when


def steps(targets, gifts):
    return [(target, str(n)) for n, target in enumerate(targets, 1)], {str(n): gift for n, gift in enumerate(gifts, 1)}


def tables():
    rows = {}
    for month, (_, _, deed, often, _) in enumerate(FESTIVALS, 1):
        when = {'month': month, 'day': FIRST_DAY, 'days': FESTIVAL_DAYS}
        rows[f'festival_{month}'] = row(LOGIN, 90, '', *steps(range(1, FESTIVAL_DAYS + 1), GIFTS), **when)
        rows[f'custom_{month}'] = row(COUNT, 80, deed, *steps((often // 3, often), ({'item_list': ['5021', '2']}, {'diamond': 40, 'item_list': ['5040', '5']})), **when)
    for key, (day, days, deed, targets, _, _, _) in WEEK.items():
        gifts = ({'item_list': ['5021', '1'], 'money': 2000}, {'item_list': ['5021', '2', '5005', '5']})[:len(targets)]
        rows[key] = row(COUNT if deed else LOGIN, 60, deed, *steps(targets, gifts), week_day=day, days=days)
    rows['levels'] = row(LEVEL, 30, '=level', *steps([level for level, _ in LEVELS], [{'diamond': diamonds} for _, diamonds in LEVELS]))
    rows['code'] = row(CODE, 10, '', [], {})
    letter = {'title': 's_letter_festival_title', 'sender_name': 's_letter_from_tent', 'text': 's_letter_festival', 'ps_count': 1}
    return {'mail_template': {'festival': letter}, 'activity': {key: {'id': key, 'name': f's_act_{key}', 'desc': f's_act_{key}_desc'} | value for key, value in rows.items()}}


def texts():
    said = {'s_act_levels': 'A cake for each birthday', 's_act_levels_desc': 'Grow up, and the post brings something.',
            's_letter_festival_title': 'This is for you', 's_letter_festival': '{0}: you were there, and we saw it. Thank you.',
            's_act_code': 'Gift code', 's_act_code_desc': 'Codes stand on posters, in letters, and once on a cake.'}
    for month, (name, custom, _, _, goal) in enumerate(FESTIVALS, 1):
        said |= {f's_act_festival_{month}': name, f's_act_festival_{month}_desc': f'{custom} A gift for each day that you look in.',
                 f's_act_custom_{month}': f'{name}: the custom', f's_act_custom_{month}_desc': custom, f's_act_custom_{month}_goal': goal}
    for key, (_, _, _, _, name, about, goal) in WEEK.items():
        said |= {f's_act_{key}': name, f's_act_{key}_desc': about} | ({f's_act_{key}_goal': goal} if goal else {})
    return said
