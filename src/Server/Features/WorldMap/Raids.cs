using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>
/// Neighbours who come for what lies in a player's Larder. They set out only while he is there, whether his game or the server was off
/// otherwise: so nobody comes home to a plundered castle, and castles at rest cost nothing.
/// </summary>
internal sealed class Raids : Module
{
    /// <summary>Marches against a player: who sends them, by uid of the march.</summary>
    private const string Incoming = $"{PlayerWriter.Hidden}.incoming";

    private const string Next = $"{PlayerWriter.Hidden}.next_raid";
    private const int FirstHours = 3;
    private const int MostHours = 12;

    /// <summary>A client looks in more often.</summary>
    private static readonly TimeSpan s_longestSilence = TimeSpan.FromMinutes(10);

    /// <summary>In percent of the guards, whom the wall helps: one visitor in six comes in.</summary>
    private const int LeastPower = 75;
    private const int MostPower = 110;

    public override void LookIn(PlayerCall call, JsonTree news)
    {
        PlayerWriter player = call.Player;
        call.Role.LookedIn = call.Now;
        if (!player.Has("castle") || player.Time(Next, DateTime.MinValue) > call.Now || Coming(call, player).Count > 0) return;
        // Nobody was at home when somebody wanted to come: it won't take him long again.
        int minutes = player.Has(Next) ? 30 + World.Dice.Below(120) : 60 * FirstHours + World.Dice.Below(60 * (MostHours - FirstHours));
        player.Set(Next, call.Now.AddMinutes(minutes));
        World.Due.Add(call, call.Now.AddMinutes(minutes), "raid.come", Trees.Of(("owner", player.Uid)));
    }

    /// <summary>Whoever lives in the castle that a march goes to sees it coming.</summary>
    public static void Warn(WorldCall call, PlayerWriter raider, string march)
    {
        string owner = new MarchWriter(raider, march).Record.TUid;
        if (call.World.Roles.FindPerson(owner) is null) return;
        PlayerWriter warned = call.Other(owner);
        // Those who have turned round meanwhile are forgotten, also while he is away.
        Coming(call, warned);
        warned.Set($"{Incoming}.{march}", raider.Uid);
        // What changes in his record reaches him at once.
        if (warned.Has("castle")) warned.Set("castle.visitor", march);
    }

    /// <summary>Whoever came for somebody has turned round, and the owner of the castle sees that, too.</summary>
    public static void Pass(WorldCall call, string target, string march)
    {
        if (call.World.Roles.FindPerson(target) is null) return;
        PlayerWriter owner = call.Other(target);
        if (!owner.Has($"{Incoming}.{march}")) return;
        owner.Remove($"{Incoming}.{march}");
        // Any other value tells his program to look again.
        if (owner.Has("castle")) owner.Set("castle.visitor", owner.Text("castle.visitor") == march ? "" : march);
    }

    /// <summary>Marches against a player, each with its owner. Whoever has turned round or left the game no longer comes, nor does anybody follow into another nation.</summary>
    public static List<(PlayerWriter Owner, string March)> Coming(WorldCall call, PlayerWriter player)
    {
        List<(PlayerWriter Owner, string March)> coming = [];
        foreach (string march in player.Keys(Incoming))
        {
            string raider = player.Text($"{Incoming}.{march}");
            if (call.World.Roles.Find(raider)?.Nation == player.Role.Nation && call.Other(raider) is var owner && Marches.Find(owner, march) is not null && Marches.StateOf(owner, march) != ATTACK_STATE.RETURN_HOME) coming.Add((owner, march));
            else player.Remove($"{Incoming}.{march}");
        }
        return coming;
    }

    [Due("raid.come")]
    private void Come(WorldCall call, JsonTree what)
    {
        if (World.Roles.Find(what.GetString("owner")) is not { } role) return;
        // The owner may be away for good, so his castle is left alone until he looks in. While a computer sleeps he still seems to be connected.
        bool hasSlept = World.Clock.Present - call.Now > s_longestSilence;
        if (hasSlept || (!World.Gateway.IsConnected(role.Uid) && role.LookedIn < call.Now - s_longestSilence)) return;
        PlayerWriter owner = call.Other(role.Uid);
        owner.Remove(Next);
        if (Castles.IsSafe(owner) || !IsWorthIt(owner)) return;
        int wanted = PowerOfVisitor(Castles.Defenders(World, owner), World.Dice.Below(100));
        if (Company.WithPower(World, role, [wanted], one => World.Village.Has(one.Uid)) is not [var one]) return;
        PlayerWriter raider = call.Other(one.Uid);
        if (raider.Keys(Marches.Root).Count > 0) return;
        string march = Marches.Start(raider, CastleTarget.Of(World, role), PlayerCard.Strongest(raider.Record.Tree));
        World.Due.Add(call, new MarchWriter(raider, march).ArriveTime, "raid.fight", Trees.Of(("owner", owner.Uid), ("raider", raider.Uid), ("march", march)));
    }

    [Due("raid.fight")]
    private void Fight(WorldCall call, JsonTree what)
    {
        if (World.Roles.Has(what.GetString("raider"))) Siege.FightAside(call, call.Other(what.GetString("raider")), what.GetString("march"), "raid", what);
    }

    [Due("raid.fought")]
    private void End(WorldCall call, JsonTree what)
    {
        if (!World.Roles.Has(what.GetString("raider"))) return;
        PlayerWriter raider = call.Other(what.GetString("raider"));
        if (Marches.Find(raider, what.GetString("march")) is null) return;
        Siege.End(call, new Party(call, raider, what.GetString("march")), what.GetString("match.winner") == "a", what.GetSubJsonTreeList("match.battles"), 0, new JsonTree());
    }

    /// <param name="luck">From 0 to 99.</param>
    public static int PowerOfVisitor(JsonTree defenders, int luck) => defenders.GetInt("t_cp") * (LeastPower + (MostPower - LeastPower) * luck / 100) / 100;

    private static bool IsWorthIt(PlayerWriter owner) => ((ReadOnlySpan<string>)["wood", "water", "crystal"]).ToArray().Any(resource => Castles.Loot(owner, resource) > 0);
}
