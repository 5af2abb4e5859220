"""Gifts for staying a while: minutes to wait, and what comes then."""
ONLINE = ((2, {'item': ['5021', '2']}), (5, {'item': ['5004', '5']}), (10, {'item': ['5020', '20']}), (20, {'diamond': 10}), (30, {'item': ['5040', '5']}))


def tables():
    return {'online_reward': {str(n): {'minutes': minutes, 'reward': reward} for n, (minutes, reward) in enumerate(ONLINE, 1)}}
