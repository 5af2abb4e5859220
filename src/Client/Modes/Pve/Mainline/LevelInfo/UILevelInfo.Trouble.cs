namespace Dravo.Client;

/// <summary>Who of the enemies will trouble whom of the team, so that the player can choose who comes along.</summary>
public sealed partial class UILevelInfo
{
    private void ShowTrouble()
    {
        List<JsonTree> team = m_mainlineCtrl.GetOwnTeamHeros();
        LevelsRow level = Row;
        List<ObjectRow> foes = [.. Grudge.FoesOf(level)];
        xLabel("Trouble")!.Text = team.Count == 0 || foes.Count == 0 ? ""
            : Wish(level, team) ?? foes.Select(foe => Hunt(foe, team)).FirstOrDefault(static told => told is not null) ?? Localization.Get("s_chat_portable", Localization.Get(foes[^1].Name2), Localization.Get(foes[^1].Name2 + "_way"));
    }

    private static string? Wish(LevelsRow level, List<JsonTree> team) => Grudge.In(level) is { } grudge && team.Find(grudge.IsAbout)?.As<HeroRecord>() is { } hero
        ? Localization.Get("s_level_grudge", Localization.Get(grudge.Foe.Name2), Localization.Get(hero.Name2)) : null;

    /// <summary>Whom a foe seeks out with one of his skills; null if he takes whoever stands before him.</summary>
    private static string? Hunt(ObjectRow foe, List<JsonTree> team)
    {
        IEnumerable<SkillRow> skills = Grudge.SkillsOf(foe);
        // Of several in the last row a charge meets the first.
        HeroRecord last = team.Find(hero => hero.As<HeroRecord>().FormationRow == team[^1].As<HeroRecord>().FormationRow)!;
        bool isLastBehind = HeroController.GetHeroLineUpType(last.FormationRow) != HERO_LINEUP_TYPE.FRONT;
        string key = skills.Where(static skill => skill.TargetCamp == (int)TARGET_CAMP.ENEMY).Select(skill => (TARGET_FILTER_TYPE)skill.TargetFilterType switch
        {
            TARGET_FILTER_TYPE.TREAM_ATTACKER_DIR_MAX_Z when isLastBehind => "s_level_hunts_last",
            TARGET_FILTER_TYPE.MIN_HP_PERCENT => "s_level_hunts_hurt",
            _ => "",
        }).FirstOrDefault(static found => found.Length > 0) ?? "";
        return key.Length == 0 ? null : Localization.Get(key, Localization.Get(foe.Name2), Localization.Get(last.Name2));
    }
}
