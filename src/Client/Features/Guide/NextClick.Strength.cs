namespace Dravo.Client;

/// <summary>Whether the team is strong enough for what comes next.</summary>
public static partial class NextClick
{
    /// <summary>With this share of the foes' power most fights are won. Below level 10 heroes know few skills and need more.</summary>
    private static float Promising => Player.GetMainActorController()!.level < 10 ? 0.9f : 0.8f;

    /// <summary>By about this share a level makes a hero stronger, and by about so much a piece of gear or a memory.</summary>
    private const float LevelWorth = 0.05f, PieceWorth = 20;

    /// <summary>The level that is to be won next, behind the first dungeon: until then nothing holds a new player up.</summary>
    private static LevelsRow? Ahead => Campaign.NewLevel is { DungeonId: not UILevelInfo.GuidedDungeon } level ? level : null;

    /// <summary>Without whom a foe of the next fight is after: he will stay at home.</summary>
    private static List<JsonTree> Fighters => Ahead is { } level && Grudge.In(level) is { } grudge ? Team.FindAll(hero => !grudge.IsAbout(hero)) : Team;

    internal static int TeamPower => HeroController.GetTeamCombatPower(Fighters);

    /// <summary>Nobody goes back into a lost fight as weak as he was, nor into one that he would lose.</summary>
    private static float PowerNeeded => GuideHand.instance.IsBeaten ? GuideHand.instance.PowerToTryAgain : Ahead is { } level ? Grudge.PowerOfFoes(level, level.Level, Fighters) * Promising : 0;

    /// <summary>Where others only have to come along, nobody needs to grow.</summary>
    private static bool IsTooWeak => TeamPower < PowerNeeded && !(GuideHand.instance.IsBeaten && IsTeamToChange);

    /// <summary>When everybody has eaten, dressed and remembered.</summary>
    private static float PowerFromHome => Fighters.Sum(static hero => HeroController.GetCombatPower(hero) * (1 + LevelWorth * (EnoughLevel - hero.As<HeroRecord>().Level))
        + PieceWorth * (Player.GetEquipController()!.FindBest(hero).Count + (CanRemember(hero) ? 1 : 0)));
}
