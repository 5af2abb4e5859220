namespace Dravo.Server.Features;

/// <summary>What fights against bosses have in common: heroes keep the wounds of a day, and so does the boss.</summary>
internal sealed class BossFights : Module
{
    private static readonly string[] s_modes = [BossVisit.OfWorld, BossVisit.OfGuild];

    // All are well again in the morning.
    public override void StartDay(PlayerWriter player)
    {
        foreach (string heroes in s_modes.Select(Heroes))
            foreach (string hero in player.Keys(heroes)) player.Remove($"{heroes}.{hero}.state");
    }

    public static void Begin(PlayerCall call, Boss boss, int limit)
    {
        PlayerWriter player = call.Player;
        string mode = boss.Visit.Table;
        Refusal.When(boss.IsDead, "s_boss_dead");
        JsonTree team = Formations.CheckTeam(player, call.Body.GetSubJsonTree("team"));
        Refusal.When(team.Count == 0, "s_at_last_select_a_hero");
        foreach (string hero in team.Keys) Refusal.When(player.Text($"{Heroes(mode)}.{hero}.state.S") == "D", "s_hero_not_ready");
        player.UseToday(Tries(mode), limit, "s_boss_times_used_up");
        foreach (string hero in team.Keys)
            if (player.Tree($"{Heroes(mode)}.{hero}.state") is { } state) team[hero] = Trees.Of(("state", state));
        HeroRecord monster = boss.Side();
        call.Reply["monster"] = monster;
        call.Open(mode, boss.Visit.Uid, PlayerCard.Own(call.World, player.Uid, team), monster,
            new() { SceneName = boss.Row.Map, CombatName = "s_" + mode, MaxBattleTime = call.Tables.Misc.BossBattleTime, NeedRecord = mode == BossVisit.OfWorld });
    }

    public static void End(PlayerCall call, string mode)
    {
        if (call.Reports(mode, call.Body.GetString("boss_uid"))) call.EndBattle();
    }

    /// <summary>Counts a fight, whether the player has brought it to its end or not.</summary>
    /// <param name="boss">Null where nobody knows any more what has happened to him.</param>
    /// <returns>The damage that counts: none if somebody else has beaten him meanwhile.</returns>
    public static int Count(PlayerCall call, string mode, Boss? boss, ContestEnd end)
    {
        PlayerWriter player = call.Player;
        foreach ((string hero, object? state) in end.States)
            if (end.IsOfToday && player.Has($"hero.{hero}")) player.Set($"{Heroes(mode)}.{hero}.state", state);
        player.Did("boss.fight", of: mode);
        return boss?.Hit(player.Uid, end.Damage, call.Now) ?? 0;
    }

    /// <summary>Tells the player what his fight was worth: the damage that counts, his place by now, and what he has earned.</summary>
    /// <param name="score">What only such bosses pay with.</param>
    public static void Tell(JsonTree reply, PlayerWriter player, Boss boss, int damage, int coins, (string Name, int Count) score)
    {
        reply["damage"] = damage;
        reply["rank"] = boss.PlaceOf(player.Uid);
        reply["boss_state"] = boss.State();
        reply["money"] = coins;
        reply["get_money"] = coins;
        reply["total_money"] = player.AddToday($"{PlayerWriter.Hidden}.boss.coins_{boss.Visit.Table}", coins);
        reply[score.Name] = score.Count;
    }

    public static int CoinsOf(PlayerWriter player) => player.Tables.Need<ActorGrowRow>($"{player.Int("level")}").DeedCoins;

    /// <summary>Neighbours whose levels lie in a band.</summary>
    public static IEnumerable<string> Between(GameWorld world, string nation, int lowest, int highest) =>
        world.Village.In(nation).Walkers.Where(one => one.Level >= lowest && one.Level <= highest).Select(static one => one.Uid);

    /// <summary>Counts the fights of a day against bosses of a kind.</summary>
    public static string Tries(string mode) => $"boss.{mode}";

    private static string Heroes(string mode) => $"mode_form.{mode}.0.heroes";
}
