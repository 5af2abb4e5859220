/*
 * Fights guild and world bosses in computed battles and reports the damage to the server. FightAll
 * checks what is open and joins a guild if there is none yet; both kinds of boss then run through
 * the same Fight, which builds its request names from "Union" or "World". Wounds carry over from
 * one attack to the next, so Fittest chooses a new team before each.
 */
namespace Dravo.Client;

/// <summary>Joins a guild and has a go at its bosses and at the guest of the nation, as often as a day allows.</summary>
public static class RoadBosses
{
    public static void FightAll()
    {
        if (RoadHeroes.IsOpen("GuildMainUI"))
        {
            if (Orders.Record.GetString("guild.gid").Length == 0) Join();
            Fight("union_boss", "Union");
        }
        if (RoadHeroes.IsOpen("WorldBoss")) Fight("world_boss", "World");
    }

    private static void Join()
    {
        // A granted request need not mean membership, so the record is checked too, and the next
        // guild is asked while it shows none.
        foreach (JsonTree guild in Orders.Answer("guild/listGuilds")?.GetSubJsonTreeList("list") ?? [])
            if (Orders.Ask("guild/requestJoin", "gid", guild.GetString("uid")) && Orders.Record.GetString("guild.gid").Length > 0) return;
    }

    /// <summary>Who is refused here is of another level, beaten, or has been fought often enough.</summary>
    private static void Fight(string mode, string name)
    {
        // Goes through the list from its end and stays with one boss until the server refuses or
        // no hero is left. An empty team ends the loop before anything is asked.
        foreach (JsonTree boss in Orders.Answer($"monster/get{name}BossList")?.GetSubJsonTreeList("boss_list").AsEnumerable().Reverse() ?? [])
            while (Fittest(mode) is { Count: > 0 } team && Orders.Answer($"monster/attack{name}BossStart", "boss_uid", boss.GetString("uid"), "team", team) is { } begun)
            {
                BattleParameters ps = HeadlessBattle.Between(BattleHelper.InitPkDataByHeroes(Orders.Record, BattleHelper.ConvertToCompleteTeam(team, Orders.Record)!),
                    BattleHelper.InitPkDataByServerFormation(begun.GetSubJsonTree("monster")!, 0), limit: ConfigManager.misc.BossBattleTime);
                ps.HeroState = Wounds(mode).CopyTrees();
                FieldBattleState battle = HeadlessBattle.Start(ps);
                // Has to be read before the battle runs, as the damage is the difference: 5000
                // before and 1200 after are reported as 3800.
                int health = battle.bPlayerFormation!.GetHp();
                battle.RunToEnd();
                Orders.Ask($"monster/attack{name}BossOver", "boss_uid", boss.GetString("uid"), "result", battle.Result,
                    "hero_state", BattleState.GetHeroState(battle.aPlayerFormation!), "hp_dmg", health - battle.bPlayerFormation.GetHp());
            }
    }

    private static JsonTree Wounds(string mode) => GlobalManager.main_actor!.GetModeFormationController()!.GetModeFormationHeroState(mode);

    private static JsonTree Fittest(string mode)
    {
        JsonTree wounds = Wounds(mode), team = new JsonTree();
        // Takes the strongest whose state isn't "D", however hurt they are.
        foreach (string hero in RoadHeroes.ByStrength.Where(hero => wounds.GetString($"{hero}.S") != "D").Take(RoadPlayer.LargestTeam)) team[hero] = new JsonTree();
        return team;
    }
}
