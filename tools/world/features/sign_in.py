"""The calendar of gifts: one list for each month, the same every year. A missed day is not lost, the cells follow the count."""
YEARS = range(2024, 2125)
DAYS = 31
MAREN = '101'

# Seven days go round; the big ones have a date of their own. Item, count.
WEEK = (('5004', 10), ('5020', 10), ('5060', 2), ('5021', 1), ('5019', 50), ('5040', 3), ('5005', 5))
BIG = {14: ('5019', 100), 21: ('5021', 10), 28: ('5019', 100)}
MONTH = ('5062', '5041', '5061', '5002', '5064', '5065', '5062', '5066', '5061', '5023', '5002', '5021')  # first day: the month's own gift

# Who is VIP of that rank gets the day's gift twice.
VIP = {3: 1, 10: 1, 14: 2, 17: 2, 24: 3, 28: 4}


def cell(month, day):
    item, count = (MONTH[month - 1], 2) if day == 1 else BIG.get(day) or WEEK[(day + month) % 7]
    return {'hero_id': MAREN if day == 7 else '', 'rewards': [] if day == 7 else [item, str(count)], 'vip': VIP.get(day, 0)}


def tables():
    return {'signin': {f'{year}_{month}': {'begin_id': month * 100 + 1} for year in YEARS for month in range(1, 13)},
            'signin_list': {str(month * 100 + day): cell(month, day) for month in range(1, 13) for day in range(1, DAYS + 1)},
            'misc': {'signin_series_rewards': ['5021', '2', '5020', '10']}}
