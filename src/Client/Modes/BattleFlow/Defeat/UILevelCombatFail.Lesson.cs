/*
 * Picks the advice on the defeat screen from the combat statistics and the player's progress.
 * ShowLesson passes side b to ShowWorstFoe and the keys of side a, the heroes who fought, to
 * NextStep. NextStep returns a text, a link and a hero, and the first rule that fits wins. In the
 * campaign it asks OtherTeam for a change of team before it looks at the single heroes. The click
 * on the step then follows the link, changes the team or returns to the city.
 */
namespace Dravo.Client;

/// <summary>What a defeat teaches: who hurt the team most and how he fights, and the one step that helps now.</summary>
public sealed partial class UILevelCombatFail
{
    private const int LargestTeam = 6;

    /// <summary>What marks a hero for whom something can be done, the best first, and the link that leads there.</summary>
    private static readonly (string Point, string Link, string Text)[] s_steps =
    [
        ("equips", "GoToHeroList", "s_defeat_step_equip"), ("memory", "GoToMemory", "s_defeat_step_memory"), ("skill", "GoToSkill", "s_defeat_step_skill"),
        ("awake", "GoToHeroLevelUp", "s_defeat_step_awake"), ("aureole", "GoToHalo", "s_defeat_step_halo"),
    ];

    private void ShowLesson()
    {
        JsonTree battle = CombatStatMgr.instance.GetCombatStat();
        ShowWorstFoe([.. (battle.GetSubJsonTree("b") ?? JsonTree.Empty).Values.OfType<JsonTree>()]);
        (string text, string link, JsonTree? about) = NextStep([.. (battle.GetSubJsonTree("a") ?? JsonTree.Empty).GetKeys()]);
        SceneObject step = xSubObject("Step")!;
        step.GetWidget<Label>("text")!.Text = text;
        // The pair decides the click: a link is followed, a hero without a link means a change of
        // team, and neither means going home.
        step.SetListener(link.Length > 0 ? () => Follow(link, about) : about is null ? ReturnCity : () => ChangeTeam(about));
    }

    private void ShowWorstFoe(JsonTree[] foes)
    {
        SceneObject shown = xSubObject("Foe")!;
        // A total of 0, also from an empty list, hides the panel and keeps the share below from
        // dividing by zero.
        int all = foes.Sum(static foe => foe.GetInt("dmg.val"));
        shown.SetActive(all > 0);
        if (all == 0) return;
        JsonTree worst = foes.MaxBy(static foe => foe.GetInt("dmg.val"))!;
        ObjectRow row = ConfigManager.tables.Row<ObjectRow>(worst.GetString("id")) ?? new();
        worst.prototype = row;
        XViewBox box = shown.GetWidget<XViewBox>("face")!;
        (box.showLevel, box.showTip, box.showStar) = (false, false, false);
        box.SetHero(worst);
        // The share is a whole percentage with the fraction dropped: 300 of 900 damage gives 30000
        // / 900 = 33.
        shown.GetWidget<Label>("name")!.Text = Localization.Get("s_defeat_worst", worst.GetString("name"), 100 * worst.GetInt("dmg.val") / all);
        // Not every foe needs such a text; the label is hidden when the key does not exist.
        string way = row.Name2 + "_way";
        Label told = shown.GetWidget<Label>("way")!;
        told.Object.SetActive(LocalizationMgr.Exists(way));
        told.Text = Localization.Get(way);
    }

    /// <returns>What to do, the way to it, and the hero whom it is about.</returns>
    private (string Text, string Link, JsonTree? Hero) NextStep(List<string> fought)
    {
        HeroController heroes = GlobalManager.main_actor!.GetHeroController()!;
        if (m_type == Mainline && !GlobalManager.main_actor!.GetPropController()!.GetBool("lottery.has_invited")) return (Localization.Get("s_defeat_step_first_invitation"), "GoToLottery", null);
        if (m_type == Mainline && fought.Count > 0 && OtherTeam(heroes) is { } other) return other;
        GuideController marks = GlobalManager.main_actor!.GetGuideController()!;
        JsonTree[] team = [.. heroes.Where(hero => fought.Contains(hero.As<HeroRecord>().Uid))];
        bool hasQuests = marks.IsNeedHandle("actor.daily");
        // The steps form the outer loop, so an equips mark on the last hero comes before a memory
        // mark on the first. While daily quests wait, only the equips step is tried, and the
        // quests themselves come next.
        foreach ((string point, string link, string text) in hasQuests ? s_steps[..1] : s_steps)
            if (Array.Find(team, hero => marks.IsNeedHandle($"actor.hero.{hero.As<HeroRecord>().Uid}.{point}"))?.As<HeroRecord>() is { } hero) return (Told(text, hero), link, hero);
        if (hasQuests) return (Localization.Get("s_defeat_step_quests"), "GoToQuests", null);
        // Who has invited everybody can only practise.
        bool canInvite = m_type != Mainline && heroes.GetNoActivateHeros(static _ => true).Count > 0;
        return (Localization.Get(canInvite ? "s_defeat_step_invite" : "s_defeat_step_practise"), canInvite ? "GoToLottery" : "", null);
    }

    /// <summary>Whoever is in the team stays at home next time, and whoever is not comes along.</summary>
    private void ChangeTeam(HeroRecord hero)
    {
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        JsonTree team = campaign.team ?? new JsonTree();
        // Remove tells whether he was in the team, so one call serves both suggestions of
        // OtherTeam: a member goes, and anyone else is added.
        if (!team.Remove(hero.Uid)) team[hero.Uid] = hero;
        campaign.UpdateTeam(team, _ => ReturnCity());
    }

    /// <summary>In the campaign another choice of who fights helps at once.</summary>
    private static (string Text, string Link, JsonTree? Hero)? OtherTeam(HeroController heroes)
    {
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        // Without a row for the level there is no grudge; then nobody is asked to leave, and no
        // idle hero is ruled out.
        Grudge? grudge = ConfigManager.tables.Row<LevelsRow>(campaign.levelInfo.GetString("level_id")) is { } row ? Grudge.In(row) : null;
        // Asks for more than one member, so that the advice never empties the team.
        if (grudge is not null && campaign.team?.Count > 1 && heroes.FirstOrDefault(hero => campaign.IsInTeam(hero) && grudge.IsAbout(hero))?.As<HeroRecord>() is { } wanted)
            return (Localization.Get("s_defeat_step_leave", Localization.Get(grudge.Foe.Name2), Localization.Get(wanted.Name2)), "", wanted);
        // A team of 5 can get the strongest idle hero, a team of 6 cannot. If there is no team at
        // all, the comparison with null is false and NextStep goes on to its other rules.
        if (campaign.team?.Count < LargestTeam && heroes.Where(hero => !campaign.IsInTeam(hero) && grudge?.IsAbout(hero) != true).MaxBy(HeroController.GetCombatPower) is { } idle)
            return (Told("s_defeat_step_team", idle), "", idle);
        return null;
    }

    private static string Told(string text, HeroRecord hero) => Localization.Get(text, Localization.Get(hero.Name2));
}
