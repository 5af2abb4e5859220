"""What friends from outside bring: letters for a linked account, for invitations, and for the levels that invited friends reach."""
SENDER = 's_letter_from_council'

LEVELS = {'13201': (18, ('5021', 2)), '13202': (28, ('5021', 3)), '13203': (38, ('5021', 4)), '13204': (48, ('5021', 5, '5005', 5)),
          '13205': (58, ('5021', 6, '5005', 5)), '13206': (68, ('5021', 8, '5005', 10)), '13207': (78, ('5021', 10, '5005', 15))}


def letter(name, items, **more):
    return {'title': f's_letter_{name}_title', 'sender_name': SENDER, 'text': f's_letter_{name}', 'item_list': [str(part) for part in items]} | more


def tables():
    return {'mail_template': {'13220': letter('facebook', ('5021', 5, '5004', 10), ps_count=0, diamond=50),
                              '95019': {'item_list': ['5021', '10', '5020', '50'], 'diamond': 100}}
            | {key: letter('friend_level', items, ps_count=2) for key, (_, items) in LEVELS.items()}}


def texts():
    return {'s_letter_facebook_title': 'Linked', 's_letter_facebook': 'Your account and your castle have found each other. The kitchen sends its regards, and this.',
            's_letter_friend_level_title': 'Your friend is getting on', 's_letter_friend_level': '{0}, whom you have brought here, has reached level {1}. This is for your good eye.'}
