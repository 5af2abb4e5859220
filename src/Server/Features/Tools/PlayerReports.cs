using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>The battles of any player, for testers who look into a complaint.</summary>
internal sealed class PlayerReports : Module
{
    private const string Cup = "king_arena";

    private static readonly Dictionary<string, string[]> s_lists = new()
    {
        ["twm"] = ["arena"],
        ["arena"] = ["nobility"],
        ["castle"] = ["castle"],
        [Cup] = ["rank_arena_stage", "rank_arena_score"],
    };

    [TesterCommand("combatReport")]
    private void Send(PlayerCall call)
    {
        Refusal.Unless(s_lists.TryGetValue(call.Body.GetString("mode"), out string[]? lists), "s_error_input");
        string reader = call.Body.GetString("id").Trim() is { Length: > 0 } asked ? Find(asked).Uid : call.Player.Uid;
        List<object?> reports = [.. lists!.SelectMany(list => World.Database.Run(db => BattleReport.Of(db, reader, list)).GetAwaiter().GetResult())];
        call.Reply["info"] = call.Body.GetString("mode") == Cup ? Trees.Of(("uid", reader), ("reports", reports)) : reports;
    }

    /// <summary>By his id in the records, by the number that his own page shows, or by his name, which may look like another one's number.</summary>
    private Role Find(string player) =>
        World.Roles.FindPerson(player) ?? World.Roles.People.FirstOrDefault(role => $"{role.Id}" == player)
        ?? World.Roles.People.FirstOrDefault(role => role.Name.Equals(player, StringComparison.OrdinalIgnoreCase)) ?? throw new Refusal("s_player_gone");
}
