"""What the contests are worth: honour of the ladder, letters of the Noble Arena, zones and prizes of the Grand Cup."""

# Each of the first ten places is worth a fight; below them five places share the same honour.
LADDER = {'ladder_top_honor': [600, 540, 490, 450, 420, 395, 375, 355, 340, 325], 'ladder_most_honor': 300, 'ladder_least_honor': 150,
          'ladder_rise_honor': 30}
NOBLE = {'noble_tenth_diamonds': 2}

# Until which place, or which share of all players: honour, yawn stones.
NOBLE_WEEK = [('1', 1500, 12), ('2', 1200, 10), ('3', 1000, 8), ('10', 800, 6), ('50', 600, 4), ('0.1', 450, 3), ('0.3', 300, 2), ('1', 150, 1)]

ZONES = [(52, 69), (70, 84), (85, 100)]
CUP_DIAMONDS = [500, 300, 200, 120, 80]  # champion, second, best 4, 8, 16
CUP_CROWNS = [400, 300, 220, 160, 120]    # a crown buys what a diamond is worth
LEAGUE_SUGAR = {'won': 80, 'lost': 40}  # sugar lumps for each member, as many as two fights against a guild boss and one
CUP_SCORE = [('16', '31', 40, 6, 90), ('32', '-1', 20, 3, 60)]  # first and last place from 0, diamonds, yawn stones, crowns


def letter(name, places, **enclosed):
    return {'title': f's_{name}_title', 'sender_name': 's_contest_herald', 'text': f's_{name}_text', 'ps_count': places} | enclosed


def mails():
    rows = {'ladder_honor': letter('ladder_honor', 1), 'noble_seat': letter('noble_seat', 1)}
    for end, sugar in LEAGUE_SUGAR.items():
        rows[f'league_{end}'] = letter(f'league_{end}', 1, union_score=sugar)
    for n, (_, honor, stones) in enumerate(NOBLE_WEEK, 1):
        rows[f'noble_week_{n}'] = letter('noble_week', 1, honor=honor, item_list=['5040', str(stones)])
    for n, diamonds in enumerate(CUP_DIAMONDS):
        rows[f'cup_{n}'] = letter(f'cup_{n}', 0, king_score=CUP_CROWNS[n], item_list=['5019', str(diamonds), '5040', str(20 - 3 * n)])
    for n, (_, _, diamonds, stones, crowns) in enumerate(CUP_SCORE, 1):
        rows[f'cup_score_{n}'] = letter('cup_score', 1, king_score=crowns, item_list=['5019', str(diamonds), '5040', str(stones)])
    return rows


def zones():
    return {str(n): {'level_range': [low, high], 'need_money': 5000, 'reward': [f'cup_{place}' for place in range(len(CUP_DIAMONDS))],
                     'scores_match_reward': [part for i, (first, last, *_) in enumerate(CUP_SCORE, 1) for part in (first, last, f'cup_score_{i}')]}
            for n, (low, high) in enumerate(ZONES, 1)}


def tables():
    week = [part for n, (until, _, _) in enumerate(NOBLE_WEEK, 1) for part in (until, f'noble_week_{n}')]
    return {'misc': LADDER | NOBLE, 'mail_template': mails(), 'weekly_reward': {'arena': {'reward': week}}, 'world_rank_match': zones()}


def texts():
    return {
        's_contest_herald': 'The herald',
        's_ladder_honor_title': 'Honour of the day',
        's_ladder_honor_text': 'Place {0} on the ladder. Hold on tight, somebody is shaking it.',
        's_noble_seat_title': 'A better seat',
        's_noble_seat_text': 'You sit closer to the cake now: {0}.',
        's_league_won_title': 'Guild League: won',
        's_league_won_text': 'Your guild has beaten {0}. The bigger pie is yours, and here is your slice.',
        's_league_lost_title': 'Guild League: lost',
        's_league_lost_text': '{0} took the bigger pie home. Yours is small, but still warm.',
        's_noble_week_title': 'A noble week',
        's_noble_week_text': 'Place {0} in the Noble Arena. The judges needed both hands to count your stars.',
        's_cup_0_title': 'Champion of the Grand Cup',
        's_cup_0_text': 'Nobody is left to beat. Please wave, people have waited since Thursday.',
        's_cup_1_title': 'Second in the Grand Cup',
        's_cup_1_text': 'Only one was better, and he had to sit down afterwards.',
        's_cup_2_title': 'Among the best four',
        's_cup_2_text': 'A semi-final. Your spoon has been framed.',
        's_cup_3_title': 'Among the best eight',
        's_cup_3_text': 'Half of the last sixteen went home before you did.',
        's_cup_4_title': 'Among the best sixteen',
        's_cup_4_text': 'You were in the bracket. Your name is still on the wall, quite low.',
        's_cup_score_title': 'Score matches of the Grand Cup',
        's_cup_score_text': 'Place {0}. The next cup begins on Monday.',
    }
