/*
 * Draws the four cards of the entry screen. UpdateUI calls Draw once per mode: it writes the parts
 * taken from the feature table, then hands the card to the Update method of that mode for the
 * player's own state. Those methods read the controllers that OnShow has stored, so they can't run
 * before it. Each ends in JoinButton, which sets the way in and whether it can be pressed.
 */
namespace Dravo.Client;

/// <summary>What each card shows.</summary>
public sealed partial class UIArenaEntry
{
    /// <summary>
    /// The mode name is both the name of the card and the key of its feature row. If either is
    /// missing, for instance because CheckUIState removed the card, nothing is drawn.
    /// </summary>
    private void Draw(string mode, Action<SceneObject> fill)
    {
        if (Object.FindSubObjectRecursive(mode) is not { } card || ConfigManager.tables.Row<FeatureRow>(mode) is not { } feature) return;
        card.GetWidget<SpriteWidget>("picture")!.SetSpriteName(feature.Icon);
        card.GetWidget<Label>("name")!.SetTextKey(feature.Name);
        card.GetWidget<Label>("about")!.SetTextKey("s_entry_about_" + mode);
        string condition = mode == "twm" ? "s_twm_cond_simple" : "s_arena_cond_simple_2";
        // An empty level list gives the default value here instead of an exception.
        card.GetWidget<Label>("condition")!.Text = Localization.Get(condition, feature.LimitLevel.FirstOrDefault());
        card.FindSubObjectRecursive("detail_area")!.SetActive(mode is "twm" or "ArenaUI");
        card.FindSubObjectRecursive("state")!.SetActive(mode is "BloodBattleUI" or "WorldRankMatchUI");
        card.ShowToday(mode);
        // Runs last, so what the mode sets itself wins over the common part.
        fill(card);
    }

    private void UpdateLadder(SceneObject card)
    {
        bool hasRank = m_twmCtrl.rank != 0;
        SceneObject details = card.FindSubObjectRecursive("detail_area")!;
        details.MutualActivate(hasRank ? "joined" : "not_joined");
        details.FindSubObjectRecursive("stars")!.SetActive(false);
        details.GetWidget<Label>("rank/val")!.SetInt(m_twmCtrl.rank);
        // A player without a rank has to be placed first: AssessTw asks the server for that and
        // then opens the ladder itself.
        Button join = JoinButton(card, m_twmCtrl.IsOpen(), hasRank ? UITwm.Show : () => m_twmCtrl.AssessTw(null));
        join.SetTextKey("s_start_match");
    }

    private void UpdateNoble(SceneObject card)
    {
        bool isOpen = m_arenaCtrl.IsOpen();
        SceneObject details = card.FindSubObjectRecursive("detail_area")!;
        details.MutualActivate(isOpen ? "joined" : "not_joined");
        details.GetWidget<Label>("stars/val")!.SetInt(m_arenaCtrl.stars_weekly);
        details.GetWidget<Label>("rank/val")!.Text = m_arenaCtrl.rank_desc;
        JoinButton(card, isOpen, UIArena.Show);
    }

    private void UpdateMarch(SceneObject card)
    {
        bool isOpen = m_featureCtrl.IsFeatureOpen("BloodBattleUI");
        card.GetWidget<Label>("desc")!.SetTextKey(isOpen ? "s_newbie_guide_list_word_16000" : "s_blood_battle_level_not_activate");
        card.FindSubObjectRecursive("countdown")!.SetActive(false);
        JoinButton(card, isOpen, static () => Roads.Open("BloodBattleUI"));
    }

    private void UpdateCup(SceneObject card)
    {
        JsonTree phase = GetWorldRankMatchTimeDesc();
        card.GetWidget<Label>("desc")!.Text = phase.GetString("desc");
        // UpdateUI is the countdown's callback, so the card can read the phase that follows.
        card.GetWidget<XCountdown>("countdown")!.StartCountdown(phase.GetTime("time"), XCountdown.MODE.D_H_M_S, UpdateUI);
        JoinButton(card, m_featureCtrl.IsFeatureOpen("WorldRankMatchUI"), static () => Roads.Open("WorldRankMatchUI"));
    }

    /// <summary>
    /// Returns the button so that a caller can still change its text, as the ladder does.
    /// </summary>
    private static Button JoinButton(SceneObject card, bool isOpen, Action enter)
    {
        Button join = card.GetWidget<Button>("join")!;
        join.IsInteractable = isOpen;
        join.SetListener(enter);
        return join;
    }
}
