"""The sign on each skill of a hero: a drawing of the Material set, in a colour that tells what the skill does."""
HUES = {'blow': 'D8503C', 'guard': '3A7AD0', 'help': 'E0A030', 'heal': '2F9A50', 'harm': '8A5AD0', 'fire': 'E8702C', 'ice': '2EA6D8'}

# Normal attack, two skills with a cooldown, ultimate, passive skill.
SIGNS = {
    'knight_m': 'Mace:blow DoorClosed:guard StairsDown:harm ShieldAccount:guard AlarmClock:guard',
    'shield_maiden_f': 'Spear:blow ShieldHalfFull:guard Bugle:help Waves:blow Water:heal',
    'bear_warden': 'Paw:blow ShieldStar:guard TeddyBear:harm SnowflakeVariant:ice PotSteam:guard',
    'turtle_monk': 'Hammer:blow Turtle:guard YinYang:harm Meditation:heal BagSuitcase:guard',
    'berserker_m': 'Sword:blow MusicNote:help MicrophoneVariant:fire WeatherTornado:blow HandClap:help',
    'duelist_f': 'Fencing:blow TimerSand:blow HatFedora:help LightningBolt:help ChessKnight:blow',
    'dwarf_axeman': 'Axe:blow ScrewMachineFlatTop:harm Anvil:fire AxeBattle:blow Certificate:heal',
    'lizard_lancer': 'Pitchfork:blow EmailFast:blow FountainPenTip:harm MailboxUp:help ClockCheck:help',
    'captain_m': 'BowArrow:blow Anchor:harm Rowing:help ArrowProjectileMultiple:blow Tea:guard',
    'elf_archer_f': 'ArrowProjectile:blow Sprout:harm Lungs:help ArrowProjectileMultiple:blow Binoculars:help',
    'fox_scout_f': 'BowArrow:blow Shaker:harm SignDirection:help Crosshairs:harm FootPrint:guard',
    'ranger_m': 'BowArrow:blow SpiderWeb:harm FoodApple:heal WeatherWindy:blow Hiking:guard',
    'wizard_m': 'MagicStaff:blow WeatherLightning:blow Help:harm WizardHat:help Notebook:help',
    'frost_witch_f': 'Cube:ice Snowflake:ice Stairs:harm IceCream:ice Kettle:guard',
    'star_seer_f': 'StarFourPoints:blow StarShooting:help Bed:harm Creation:blow Clover:help',
    'flame_dancer_m': 'Fire:fire HeatWave:fire PostLamp:help DanceBallroom:fire HandFrontRight:heal',
    'bishop_m': 'CommentQuote:blow MessageStar:heal CommentTextMultiple:harm HandsPray:heal Bell:help',
    'druid_m': 'PineTree:blow Tea:heal Sprout:harm FlowerTulip:heal Bird:guard',
    'sun_priestess_f': 'WhiteBalanceSunny:blow EggFried:heal Curtains:harm SunClock:guard WeatherSunsetUp:heal',
    'winged_healer_f': 'SilverwareSpoon:blow HomeHeart:heal Stethoscope:guard Trumpet:heal FruitCitrus:heal',
    'cat_thief_f': 'Paw:blow Sack:harm Cat:blow Numeric9Circle:blow Feather:guard',
    'jester_m': 'Knife:blow Gift:harm EmoticonLol:harm PartyPopper:blow DramaMasks:blow',
    'reaper_m': 'Grass:blow TimerSand:harm WeatherNight:blow DoorClosedLock:harm Church:heal',
    'shadow_f': 'KnifeMilitary:blow AccountEye:blow LightbulbOff:harm Ninja:blow Candle:guard',
    'host_m': 'TableFurniture:blow ArrowExpandHorizontal:blow ScriptText:harm SilverwareForkKnife:help DoorOpen:help',
}
SLOTS = ('normal', 'cd1', 'cd2', 'rage', 'passive')


def sprites():
    """Sprite name by skill."""
    made = {}
    for hero, words in SIGNS.items():
        for slot, word in zip(SLOTS, words.split(), strict=True):
            sign, hue = word.split(':')
            made[f'{hero}_{slot}'] = f'sign:{sign}:{HUES[hue]}'
    return made
