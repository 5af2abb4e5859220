namespace Dravo.Server.Features;

/// <summary>The end of a fight before a target, which decides what it brings and what its report tells.</summary>
/// <param name="damage">What the other side has lost in health.</param>
/// <param name="reply">What the leader's client shows.</param>
internal sealed class SiegeEnd(WorldCall call, Party party, List<JsonTree> battles, int damage, JsonTree reply)
{
    private const string Own = "resource";
    private const string Partners = "rally_resource";

    // They need their names when the march itself may have gone.
    private readonly List<string> _place = [party.Record.TName, $"{party.Record.TLevel}"];

    public WorldCall Call => call;
    public Party Party => party;
    public List<JsonTree> Battles => battles;
    public int Damage => damage;
    public JsonTree Reply => reply;

    /// <summary>Those for whom it was one of the fights that they have on a day. Who has fought elsewhere on the way only came along.</summary>
    public required List<PlayerWriter> Fighters { get; init; }

    /// <summary>The player whom it was against, if there was one.</summary>
    public string Enemy { get; set; } = "";

    /// <summary>What the report shows besides its text: "items", "captive_hero", and what is paid at once. Loads of marches come by themselves.</summary>
    public JsonTree Gains { get; } = new();

    /// <summary>Sends home who gathers there, with what he has by now, and tells him who has come.</summary>
    public void Expel(string uid, string march, string text, List<string> words)
    {
        if (march.Length == 0 || !call.World.Roles.Has(uid)) return;
        PlayerWriter leader = call.Other(uid);
        if (Marches.Find(leader, march) is null || Marches.StateOf(leader, march) != ATTACK_STATE.GUARD) return;
        Party beaten = new Party(call, leader, march);
        beaten.LeaveField();
        beaten.GoHome(call.Now);
        SiegeReport.Send(call, new BattleReport(call.World, party.Leader.Uid, uid, true, battles), battles.Count, text, words, beaten.Owners);
    }

    public void AddLoads()
    {
        if (new MarchWriter(party.Leader, party.Uid).Load is not { Count: > 0 } load) return;
        Gains[Own] = load;
        Gains[Partners] = Trees.Of(("partner_resources", party.PartnerLoads()));
    }

    /// <summary>One report for everybody who was there.</summary>
    public void Report(bool hasWon, string text) => SiegeReport.Send(call, new BattleReport(call.World, party.Leader.Uid, Enemy, hasWon, battles), battles.Count, text, _place, party.Owners, Gains);
}
