/*
 * Handles fights in caves, which cost stamina and one of the day's tries. IsNear takes both when
 * the team sets out. At the end Siege.End calls either GiveBack, where the fight was in vain, or
 * Win or Lose, which book the stamina as spent.
 */
namespace Dravo.Server.Features;

/// <summary>A cave with monsters and treasures. It lies so near that a team is back before anybody misses it.</summary>
internal sealed class CaveTarget : LandTarget
{
    public const string Times = "castle.cave_times";

    public override CASTLE_TYPE Type => CASTLE_TYPE.CAVE_MONSTER;

    public override bool IsFar => false;

    public override void StartDay(PlayerWriter player)
    {
        if (player.Has("castle")) player.Set(Times, player.Tables.Misc.MaxCaveTimes);
    }

    /// <summary>
    /// The same limit as upwards in LandTarget.ForTeam, so caves are open equally far above and
    /// below the player's level.
    /// </summary>
    protected override int MostBelow => World.Tables.Misc.ResourceMaxLevelDiff;

    protected override bool IsNear(PlayerCall call, Land land, JsonTree team)
    {
        PlayerWriter player = call.Player;
        // All that can be refused for the team or its tries comes before the try is taken. This
        // method changes the player, so it may run only once for each setting out.
        Refusal.Unless(TeamWishes.Accepts(call.Tables.Row<FormationReqRow>(land.Wish), team.GetKeys().ConvertAll(hero => call.Tables.Need<ObjectRow>(player.Text($"hero.{hero}.id")).Tree)), "s_hero_req_tip");
        Refusal.When(player.Int(Times) < 1, "s_no_cave_times");
        player.Deposit("stamina", call.Tables.Misc.CaveNeedStamina);
        player.Add(Times, -1);
        return true;
    }

    public override void GiveBack(PlayerWriter player)
    {
        player.Add("stamina", player.Tables.Misc.CaveNeedStamina);
        // The day may have turned during the fight and filled the tries up again: with a most of
        // 3, a player who has 3 stays at 3.
        player.Set(Times, Math.Min(player.Int(Times) + 1, player.Tables.Misc.MaxCaveTimes));
    }

    public override string Win(SiegeEnd end)
    {
        Spend(end);
        // Siege.End has asked IsGone just before, so the land is there; it is looked up before
        // Clear empties it.
        Land land = Find(end.Party)!;
        LandBook.Clear(end.Call, land);
        PlayerWriter player = end.Party.Leader;
        player.GiveItems(land.Treasures);
        JsonTree items = new JsonTree();
        foreach ((string id, int count) in Bag.Pairs(land.Treasures)) items[id] = count;
        end.Reply["items"] = end.Gains["items"] = items;
        player.Did("world_map.cave", of: land.Kind);
        return "s_report_cave_won";
    }

    public override string Lose(SiegeEnd end)
    {
        Spend(end);
        return "s_report_cave_lost";
    }

    /// <summary>Until the fight is over its price may still come back.</summary>
    private static void Spend(SiegeEnd end) => end.Party.Leader.Did(Deeds.Paid, end.Call.Tables.Misc.CaveNeedStamina, "stamina");
}
