/*
 * Lets rallies fight a guild's boss, where the damage counts whether the fight is won or lost.
 * ForTeam isn't overridden, so no single team can set out for him. Siege.End runs its checks even
 * after a lost fight because EveryBlowCounts is true, and Lose does the same as Win. Defenders
 * looks for the boss through the leader, but once the fight has begun Find goes by the guild noted
 * in the march, so a change of guild doesn't lose the damage.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>One of the bosses of a guild. Nobody beats him in one fight, so each counts for what it has taken from him.</summary>
internal sealed class GuildBossTarget : Target
{
    public override CASTLE_TYPE Type => CASTLE_TYPE.UNION_BOSS;

    public override bool EveryBlowCounts => true;

    public override DayLimit? Limit => GuildBosses.Limit(World.Tables);

    public override Destination? ForRally(PlayerCall call, string uid)
    {
        if (GuildBosses.Find(call, call.Player.Uid, uid) is not { } boss) return null;
        Refusal.When(boss.IsDead, "s_boss_dead");
        return new(boss.Visit.Uid, Type, boss.Name, boss.Monster.GetInt("level"), Land.PlaceOfCastle(World, boss.Visit.Book), Quality: int.Parse(boss.Visit.Row, CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// A rally must be there before the day ends. If the day turned at 00:00, an ArriveTime of
    /// 23:50 with a Way of 600 seconds would be refused, and one of 599 would pass.
    /// </summary>
    public override void SetOut(MarchWriter march) =>
        Refusal.When(march.IsRally && march.ArriveTime.AddSeconds(march.Way) >= World.Clock.StartOf(World.Clock.Day + 1), "s_boss_leaves_first");

    public override JsonTree? Defenders(WorldCall call, Party party) => GuildBosses.Find(call, party.Leader.Uid, party.TargetUid) is { IsDead: false } boss ? boss.Side() : null;

    public override bool IsGone(WorldCall call, Party party) => Find(call, party) is null;

    public override string Win(SiegeEnd end)
    {
        Party party = end.Party;
        // IsGone uses the same Find and has been asked just before, also for a lost fight.
        Boss boss = Find(end.Call, party)!;
        int counted = boss.Hit(party.Leader.Uid, end.Damage, end.Call.Now, [.. party.Owners.Where(owner => owner != party.Leader && party.IsPerson(owner)).Select(static owner => owner.Uid)]);
        (int Coins, int Sugar) earned = default;
        JsonTree partners = new JsonTree();
        // Pay goes only to those in Fighters, and only if there was damage. Partners who merely
        // came along are still listed, with a union_score of 0.
        foreach (PlayerWriter owner in party.Owners)
        {
            (int Coins, int Sugar) share = end.Damage > 0 && end.Fighters.Contains(owner) ? GuildBosses.Pay(owner) : default;
            if (owner == party.Leader) earned = share;
            else partners[owner.Uid] = Trees.Of(("name", owner.Role.Name), ("union_score", share.Sugar));
        }
        BossFights.Tell(end.Reply, party.Leader, boss, counted, earned.Coins, ("union_score", earned.Sugar));
        GuildBosses.HandOut(end.Call, boss);
        // With nothing earned this is null, which the report leaves out, and then the leader isn't
        // added to the partners' shares.
        end.Gains["resource"] = earned.Sugar > 0 ? Trees.Of(("union_score", earned.Sugar)) : null;
        end.Gains["rally_resource"] = Trees.Of(("partner_resources", partners));
        return "s_report_guild_boss";
    }

    public override string Lose(SiegeEnd end) => Win(end);

    private static Boss? Find(WorldCall call, Party party) => GuildBosses.FindFought(call, Guild.Find(call.World, new MarchWriter(party.Leader, party.Uid).FightsFor), party.TargetUid);
}
