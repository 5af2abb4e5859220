namespace Dravo.Server.Features;

/// <summary>Contests between the teams that two players have lined up, on the ground of the arenas.</summary>
internal static class ArenaFight
{
    public const string Arena = "jingjichang";

    /// <param name="contest">Under which it is open.</param>
    /// <param name="formation">The mode whose teams fight.</param>
    /// <param name="name">What its replays are called.</param>
    /// <param name="series">"most_battles" and "team_by_team" of a series.</param>
    /// <returns>The uid of its report.</returns>
    public static string Challenge(this PlayerCall call, string contest, string opponent, string formation, string name, params ReadOnlySpan<(string Key, object? Value)> series)
    {
        JsonTree card = PlayerCard.Of(call.World, opponent, formation);
        call.Reply["opponent"] = card;
        return call.Open(contest, opponent, PlayerCard.Own(call.World, call.Player.Uid, formation), card,
            [("scene_name", Arena), ("bgm_name", "bgm_arena"), ("max_battle_time", call.Tables.Misc.ArenaMaxBattleTime), ("combat_name", name), ("need_record", true), .. series]);
    }
}
