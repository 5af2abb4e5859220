namespace Dravo.Server.Players;

/// <summary>The player's own level and what each new one brings.</summary>
internal static class Growth
{
    private const int SkillPointsOfLevel = 12;
    private const string DoubleUntil = "exp_multi_e_time";

    public static void GainExperience(this PlayerWriter player, int amount)
    {
        (int level, int experience) = (player.Int("level"), player.Int("exp") + amount);
        int highest = player.Tables.Misc.ActorMaxLevel;
        int before = level;
        while (level < highest && experience >= ExperienceOf(player, level)) experience -= ExperienceOf(player, level++);
        player.Set("exp", level < highest ? experience : Math.Min(experience, ExperienceOf(player, level)));
        if (level > before) player.RaiseLevel(before, level);
    }

    /// <summary>Experience of a fight; it counts double while the player has bought himself that.</summary>
    public static int GainFightExperience(this PlayerWriter player, int amount)
    {
        if (player.Time(DoubleUntil, DateTime.MinValue) > player.Now) amount *= 2;
        player.GainExperience(amount);
        return amount;
    }

    public static void DoubleExperience(this PlayerWriter player, TimeSpan length)
    {
        DateTime running = player.Time(DoubleUntil, player.Now);
        player.Set(DoubleUntil, (running > player.Now ? running : player.Now) + length);
    }

    /// <summary>Moves the player to a higher level, with the gifts of every level on the way.</summary>
    public static void RaiseLevel(this PlayerWriter player, int from, int to)
    {
        Regeneration.BringUpToDate(player);
        player.Set("level", to);
        for (int level = from + 1; level <= to; level++)
        {
            player.Add("stamina", player.Tables.Row<ActorGrowRow>(level)?.StaminaRecover ?? 0);
            player.Add("skill_points", SkillPointsOfLevel);
        }
        player.FollowLevel();
        player.Did(Deeds.LevelUp, to - from);
    }

    /// <summary>Brings along what the record repeats from the row of the player's level.</summary>
    public static void FollowLevel(this PlayerWriter player)
    {
        player.Set("max_hero_level", player.Tables.Row<ActorGrowRow>(player.Int("level"))?.MaxHeroLevel ?? 1);
        Regeneration.BringUpToDate(player);
    }

    private static int ExperienceOf(PlayerWriter player, int level) => player.Tables.Row<ActorGrowRow>(level)?.NeedExp ?? int.MaxValue;
}
