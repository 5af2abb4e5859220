namespace Dravo.Client;

/// <summary>Who had better come along, and who stays at home. The level's page, the guide's hand and the red point of "Change" all ask here.</summary>
/// <param name="level">Where the team is to fight; null if that is not known.</param>
internal sealed class TeamAdvice(LevelsRow? level)
{
    /// <summary>So much stronger than the weakest who fights is somebody at home who is missed.</summary>
    private const float Missed = 1.2f;

    private readonly Grudge? m_grudge = level is null ? null : Grudge.In(level);

    /// <summary>
    /// Who is to be pressed next: first whom a foe there is after, then who can take an empty chair, and last the weakest, if somebody far stronger
    /// waits at home, say since he was left there for one boss. Null if the team is as it should be.
    /// </summary>
    /// <param name="team">By uid.</param>
    public JsonTree? NextChange(JsonTree team)
    {
        List<JsonTree> heroes = GlobalManager.main_actor!.GetHeroController()!.GetOwnHeros(static _ => true);
        ILookup<bool, JsonTree> isIn = heroes.ToLookup(hero => team.ContainsKey(hero.As<HeroRecord>().Uid));
        if (team.Count > 1 && isIn[true].FirstOrDefault(IsHunted) is { } hunted) return hunted;
        if (isIn[false].Where(hero => !IsHunted(hero)).MaxBy(HeroController.GetCombatPower) is not { } best) return null;
        if (team.Count < UIAdjustTeam.TEAM_HERO_COUNT_MAX) return best;
        return isIn[true].MinBy(HeroController.GetCombatPower) is { } weakest && HeroController.GetCombatPower(best) > HeroController.GetCombatPower(weakest) * Missed ? weakest : null;
    }

    /// <summary>The team when all of this has been done.</summary>
    public JsonTree Follow(JsonTree team)
    {
        JsonTree changed = new JsonTree();
        foreach (string uid in team.Keys) changed[uid] = JsonTree.Empty;
        while (NextChange(changed)?.As<HeroRecord>().Uid is { } uid)
            if (!changed.Remove(uid)) changed[uid] = JsonTree.Empty;
        return changed;
    }

    private bool IsHunted(JsonTree hero) => m_grudge?.IsAbout(hero) == true;
}
