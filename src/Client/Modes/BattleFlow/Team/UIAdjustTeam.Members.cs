/*
 * Decides who may join and keeps the team, the marks, the totals and the models of the line-up in
 * step. A click in the list takes a member out, or checks another hero and adds him; a click on a
 * model takes its hero out. Both changes write to s_team and then go through ShowChange, which
 * lays out the formation again, marks the hero's box and counts anew.
 */
namespace Dravo.Client;

/// <summary>Who may join, and the line-up as it will stand on the field.</summary>
public sealed partial class UIAdjustTeam
{
    private const string SameHero = "s_error_can_not_use_same_hero";
    private const float ModelScale = 0.8f;

    private readonly FormationJsontreePos[,] m_layout = new FormationJsontreePos[FormationLayout.Rows, FormationLayout.Columns];
    private SceneObject m_myteamModelPreviewer = null!;

    /// <param name="error">Why not, for the player; empty when he sees it anyway.</param>
    public bool IsCanFight(HeroRecord hero, out string error)
    {
        List<string> main = ConfigManager.misc.MainHeroId;
        string id = hero.Id;
        // All forms of the player's own hero are the same person.
        bool isThere = main.Contains(id) ? main.Exists(IsInTeamByID) : IsInTeamByID(id);
        error = isThere ? SameHero : "";
        return !isThere && GetHeroState(hero) == HeroStates.Free;
    }

    public bool IsCanFight(HeroRecord hero) => IsCanFight(hero, out _);

    /// <summary>Mines take experienced heroes only.</summary>
    public bool IsCanBattle(HeroRecord hero, out string error)
    {
        // The limit itself is enough: with 30, a hero of level 30 may come and one of 29 may not.
        int least = ConfigManager.misc.UnionMineAddHeroLevel;
        bool isExperienced = hero.Level >= least;
        // This is finished text with the level filled in, whereas IsCanFight gives out a text key.
        error = isExperienced ? "" : Localization.Get("s_union_mine_add_hero_level_tip", least);
        return isExperienced && GetHeroState(hero) == HeroStates.Free;
    }

    private void OnClickHero(JsonTree hero)
    {
        // Members leave without any check, so one who has become busy can still be taken out. For
        // a union mine the level is checked after IsCanFight has passed, and its error replaces
        // the empty one.
        if (IsInTeam(hero)) RemoveHeroFromTeam(hero);
        else if (IsCanFight(hero, out string error) && (s_teamParam != UnionMine || IsCanBattle(hero, out error))) AddHeroToTeam(hero);
        else if (error.Length > 0) UIMgr.instance.ShowMessage(error);
    }

    private void OnClickMyTeamHero(HeroRecord hero) => RemoveHeroFromTeam(hero);

    private void AddHeroToTeam(HeroRecord hero)
    {
        // Checked before the hero is put in, so with a limit of 6 the seventh is refused and the
        // team stays as it was.
        if (s_team.Count >= m_teamCountLimit)
        {
            ShowTeamMaxTip(m_teamCountLimit);
            return;
        }
        s_team[hero.Uid] = hero;
        ShowChange(hero);
    }

    private void RemoveHeroFromTeam(HeroRecord hero)
    {
        s_team.Remove(hero.Uid);
        ShowChange(hero);
    }

    private void ShowChange(HeroRecord hero)
    {
        UpdateMyTeamPreview();
        // A hero hidden by the filter has no box, and Mark then does nothing; his tick is drawn
        // from s_team when the list shows him again.
        Mark(m_heroUIDVbMap.GetValueOrDefault(hero.Uid), IsInTeam(hero));
        ShowTotals();
    }

    private void ShowTotals()
    {
        ShowHeroCount();
        xLabel("my_total_combat_power")!.SetInt(GetTeamCombatPower());
        bool isWeak = HeroStates.IsAnyLow(m_hero_states, Members);
        xSubObject("hurt")!.SetActive(isWeak);
        xSubObject("hint")!.SetActive(!isWeak);
    }

    private void ShowHeroCount() => xLabel("hero_count")!.Text = WidgetEx.Share(s_team.Count, m_teamCountLimit);

    private void UpdateMyTeamPreview()
    {
        FormationController.Layout(GetTeamHeros(), m_layout);
        SceneObject field = xSubObject("my_team")!;
        // Slots are named by their running number, row by row: with three columns, row 1 and
        // column 2 is slot "5".
        for (int row = 0; row < FormationLayout.Rows; row++)
            for (int column = 0; column < FormationLayout.Columns; column++)
                ShowPlace(field.Find((row * FormationLayout.Columns + column).ToString(CultureInfo.InvariantCulture))!, m_layout[row, column]);
    }

    private void ShowPlace(SceneObject slot, FormationJsontreePos place)
    {
        // An empty place must return before heroList[0] is read. Its slot keeps the old model,
        // hidden, for the next hero who stands there.
        slot.SetActive(place.Count > 0);
        if (place.Count == 0) return;
        HeroRecord hero = place.heroList[0];
        slot.SetListener(() => OnClickMyTeamHero(hero));
        // Inactive models are searched as well, so a slot that already has one doesn't get a
        // second copy.
        XModelPreviewer model = slot.GetComponentInChildren<XModelPreviewer>(includeInactive: true) ?? AddModel(slot);
        model.EnableCollider(false);
        model.PreviewHero(hero, ModelScale, "preview_formation");
    }

    private XModelPreviewer AddModel(SceneObject slot)
    {
        SceneObject copy = m_myteamModelPreviewer.Clone(slot);
        copy.SetActive(true);
        UIMgr.AdjustDepthRecursive(slot, true, 0);
        return copy.GetComponentInChildren<XModelPreviewer>(includeInactive: true)!;
    }
}
