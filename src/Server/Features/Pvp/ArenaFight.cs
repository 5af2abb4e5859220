namespace Dravo.Server.Features;

/// <summary>Contests between the teams that two players have lined up, on the ground of the arenas.</summary>
internal static class ArenaFight
{
    public const string Arena = "jingjichang";

    /// <param name="contest">Under which it is open.</param>
    /// <param name="formation">The mode whose teams fight.</param>
    /// <param name="name">What its replays are called.</param>
    /// <param name="series">What a series is told besides.</param>
    /// <returns>The uid of its report.</returns>
    public static string Challenge(this PlayerCall call, string contest, string opponent, string formation, string name, JudgedBattleRecord? series = null)
    {
        JsonTree card = PlayerCard.Of(call.World, opponent, formation);
        call.Reply["opponent"] = card;
        JudgedBattleRecord battles = series ?? new();
        (battles.SceneName, battles.BgmName, battles.CombatName) = (Arena, "bgm_arena", name);
        (battles.MaxBattleTime, battles.NeedRecord) = (call.Tables.Misc.ArenaMaxBattleTime, true);
        return call.Open(contest, opponent, PlayerCard.Own(call.World, call.Player.Uid, formation), card, battles);
    }
}
