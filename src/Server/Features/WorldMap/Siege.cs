namespace Dravo.Server.Features;

/// <summary>A fight before a target, the same course for all of them: for players who fight themselves and for neighbours alike.</summary>
internal static class Siege
{
    public const string Mode = "castle";

    /// <summary>What castles have taken from others, all in all.</summary>
    public const string LootBoard = "castle_loot";

    private const string Gone = "gone";
    private const string TooLate = "s_march_too_late";
    private const string Overtaken = "s_march_overtaken";

    private static readonly TimeSpan s_longestMatch = TimeSpan.FromMinutes(5);

    /// <summary>Begins a fight with those who are there now. Where there is nothing to be had any more the party goes home, and the reply says why.</summary>
    public static JsonTree? Meet(WorldCall call, Party party, JsonTree reply)
    {
        party.CountTeams();
        string holder = party.Target.Holder(party);
        if (party.Target.Defenders(call, party) is not { } defenders)
        {
            reply[Gone] = holder.Length > 0 ? Overtaken : TooLate;
            party.GoHome(call.Now);
            return null;
        }
        _ = new MarchWriter(party.Leader, party.Uid) { Rival = holder };
        party.StayForFight();
        return defenders;
    }

    /// <summary>A neighbour's march has arrived, and its teams fight without anybody at the screen.</summary>
    /// <param name="kind">Of the work that carries this out, with "fight" and "fought" for its two parts.</param>
    public static void FightAside(WorldCall call, PlayerWriter leader, string march, string kind, JsonTree what)
    {
        if (Marches.Find(leader, march) is null || Marches.StateOf(leader, march) != ATTACK_STATE.ARRIVE) return;
        Party party = new Party(call, leader, march);
        if (Meet(call, party, new JsonTree()) is not { } defenders) return;
        call.World.Matches.Begin(NameOf(march), party.Side(), defenders, false, $"{kind}.fought", what);
        // A server that ends meanwhile forgets the match. If they still stand there then, they begin anew.
        call.World.Due.Add(call, call.World.Clock.Present + s_longestMatch, $"{kind}.fight", what);
    }

    /// <summary>Whether a march fights without anybody at the screen: all who are there wait for its end, which may come later than it was due.</summary>
    public static bool IsFoughtAside(GameWorld world, string march) => world.Matches.IsRunning(NameOf(march));

    private static string NameOf(string march) => $"siege {march}";

    /// <summary>The last battle is over: prizes, the next state of the march, and the reports.</summary>
    /// <param name="reply">Takes what the leader's client shows of it; with "gone" it tells why a won fight brings nothing.</param>
    public static void End(WorldCall call, Party party, bool hasWon, List<JsonTree> battles, int damage, JsonTree reply)
    {
        Target target = party.Target;
        SiegeEnd end = new SiegeEnd(call, party, battles, damage, reply) { Fighters = party.UseTries() };
        string? text = hasWon || target.EveryBlowCounts ? InVain(call, party) : null;
        if (text is not null)
        {
            reply[Gone] = text;
            foreach (PlayerWriter owner in party.Owners) target.GiveBack(owner);
        }
        text ??= hasWon ? target.Win(end) : target.Lose(end);
        end.AddLoads();
        if (Marches.StateOf(party.Leader, party.Uid) == ATTACK_STATE.ARRIVE) party.GoHome(call.Now);
        end.Report(hasWon, text);
    }

    /// <summary>Why a fight that has counted brings nothing; null where it does.</summary>
    private static string? InVain(WorldCall call, Party party)
    {
        MarchWriter march = new MarchWriter(party.Leader, party.Uid);
        // Whoever was called away meanwhile, as from a guild that he has left, can't stay.
        if (march.State != ATTACK_STATE.ARRIVE) return "s_march_not_there";
        if (party.Target.Holder(party) is { Length: > 0 } holder && holder != march.Rival) return Overtaken;
        return party.Target.IsGone(call, party) ? TooLate : null;
    }
}
