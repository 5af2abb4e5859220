"""The letters that the server sends: who writes, what about, and what is enclosed. A letter may bring texts and gifts of its own."""

RANKS = range(1, 32)


def letter(name, sender, words=0, **enclosed):
    """words: how many texts the sender fills in, ps_0 and on."""
    return {'title': f's_letter_{name}_title', 'sender_name': f's_letter_from_{sender}', 'text': f's_letter_{name}', 'ps_count': words} | enclosed


def arena_wages():
    """Daily, by rank in the Noble Arena; a typical player gets 15 diamonds a day."""
    return {str(14100 + rank): letter('wages', 'herald', 1, ps_0=f's_nobility_{rank}', diamond=5 + rank, honor=20 + 10 * rank,
                                      item_list=[] if rank < 10 else ['5020', str(rank // 10)]) for rank in RANKS}


def tables():
    return {'mail_template': {
        'welcome': letter('welcome', 'bram', 1, item_list=['5004', '5', '5020', '2']),
        'parcel': letter('parcel', 'council', 1),
        'place': letter('place', 'herald', 2),
        'event': letter('event', 'tent', 1),
        'sorry': letter('sorry', 'council', 1),
        'guild_joined': letter('guild_joined', 'porter', 1),
        'guild_refused': letter('guild_refused', 'porter', 1),
        'guild_left': letter('guild_left', 'porter', 1),
        'guild_leader': letter('guild_leader', 'porter', 1),
        'guild_led': letter('guild_leader', 'porter', 1) | {'text': 's_guild_line_leads'},
        'guild_gift': letter('guild_gift', 'porter', 1),
        'answer': letter('answer', 'council', 2),
        'account': letter('account', 'council', 1),
        'waited': letter('waited', 'bram', 1),
    } | arena_wages()}


def texts():
    return {
        's_letter_from_bram': 'Bram Oakhand',
        's_letter_from_council': 'The Council',
        's_letter_from_herald': 'The Arena Herald',
        's_letter_from_tent': 'The Party Committee',
        's_letter_from_porter': 'The Guild Porter',
        's_letter_welcome_title': 'Your chair is ready',
        's_letter_welcome': 'Dear {0},\n\nI have put a chair at the end of the Table. It is the one that does not wobble.\n\n'
                            'The apples are for your heroes. They grow on them.\n\nBram',
        's_letter_parcel_title': 'A parcel for you',
        's_letter_parcel': '{0}\n\nThe string can be used again.',
        's_letter_place_title': 'Well done',
        's_letter_place': '{0}: you came in at place {1}. Somebody has polished a small cup, and there is something in it.',
        's_letter_event_title': 'You left this on the table',
        's_letter_event': '{0} is over, and this is yours. We have kept it for you.',
        's_letter_sorry_title': 'That was our mistake',
        's_letter_sorry': '{0}\n\nIt is mended now. Please take this for your trouble.',
        's_letter_guild_joined_title': 'The door is open',
        's_letter_guild_joined': '{0} has found a chair for you. Come in and say hello.',
        's_letter_guild_refused_title': 'No free chair',
        's_letter_guild_refused': '{0} has no chair for you at the moment. Other doors are open, and you can open one yourself.',
        's_letter_guild_left_title': 'Your cup stays on the shelf',
        's_letter_guild_left': 'You are no longer a member of {0}. Other guilds are looking for people.',
        's_letter_guild_leader_title': 'The big key',
        's_letter_guild_leader': 'You now lead {0}. The key sticks a little. Turn it left, then right.',
        's_letter_answer_title': 'An answer',
        's_letter_answer': 'You wrote to us: "{0}"\n\n{1}',
        's_letter_account_title': 'Somebody was at your lock',
        's_letter_account': '{0}\n\nIf that was you, all is well. If not, choose a new password at once: where you log in, under "Change password".',
        's_account_new_password': 'Your account has a new password.',
        's_account_new_address': 'Your account has a new e-mail address.',
        's_account_new_key': 'Another account now leads to your castle.',
        's_account_lost_key': 'An account no longer leads to your castle.',
        's_letter_waited_title': 'Home without a fight',
        's_letter_waited': 'Your team waited at {0} until its socks were cold. Nobody called it to battle, so it came home.',
        's_letter_guild_gift_title': 'From the guild tin',
        's_letter_guild_gift': '{0} has opened the biscuit tin. These are for you.',
        's_letter_wages_title': 'Today\'s wages',
        's_letter_wages': 'The Noble Arena pays everybody by seat. Yours is {0}.',
    }
