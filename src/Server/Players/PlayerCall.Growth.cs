namespace Dravo.Server;

/// <summary>The player's own level and what each new one brings.</summary>
internal sealed partial class PlayerCall
{
    private const int SkillPointsOfLevel = 12;
    private const string DoubleUntil = "exp_multi_e_time";

    public void GainExperience(int amount)
    {
        var (level, experience) = (Player.Int("level"), Player.Int("exp") + amount);
        var highest = Tables.Misc("actor_max_level", 100);
        var before = level;
        while (level < highest && experience >= ExperienceOf(level)) experience -= ExperienceOf(level++);
        Player.Set("exp", level < highest ? experience : Math.Min(experience, ExperienceOf(level)));
        if (level > before) RaiseLevel(before, level);
    }

    /// <summary>Experience of a fight; it counts double while the player has bought himself that.</summary>
    public int GainFightExperience(int amount)
    {
        if (Player.Time(DoubleUntil, DateTime.MinValue) > Now) amount *= 2;
        GainExperience(amount);
        return amount;
    }

    public void DoubleExperience(TimeSpan length)
    {
        DateTime running = Player.Time(DoubleUntil, Now);
        Player.Set(DoubleUntil, (running > Now ? running : Now) + length);
    }

    /// <summary>Moves the player to a higher level, with the gifts of every level on the way.</summary>
    public void RaiseLevel(int from, int to)
    {
        Features.Regeneration.BringUpToDate(this);
        Player.Set("level", to);
        for (var level = from + 1; level <= to; level++)
        {
            Player.Add("stamina", Tables.Row("actor_grow", level)?.GetInt("stamina_recover", 0) ?? 0);
            Player.Add("skill_points", SkillPointsOfLevel);
        }
        FollowLevel();
    }

    /// <summary>Brings along what the record repeats from the row of the player's level.</summary>
    public void FollowLevel()
    {
        Player.Set("max_hero_level", Tables.Row("actor_grow", Player.Int("level"))?.GetInt("max_hero_level", 1) ?? 1);
        Features.Regeneration.BringUpToDate(this);
    }

    private int ExperienceOf(int level) => Tables.Row("actor_grow", level)?.GetInt("need_exp", 0) ?? int.MaxValue;
}
