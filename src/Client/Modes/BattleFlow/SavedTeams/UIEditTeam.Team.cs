/*
 * Draws the tabs of the kept teams and, below them, the team whose number is in No. UpdateTeamList
 * rebuilds the tabs from the saved teams and ends in ShowTeam, which a press on another tab calls
 * as well. ShowTeam reloads hero_list, and the hero slots, the power and the bonds are all drawn
 * from that list. The checks at the end decide whether a hero or the whole team can be used, for
 * the marks here and for the buttons in the other half of the class.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>The chosen team, each hero with whether he can come.</summary>
public sealed partial class UIEditTeam
{
    private void UpdateTeamList()
    {
        JsonTree teams = SavedTeams.All;
        XList list = xWidget<XList>("list")!;
        list.Resize(teams.Count);
        int i = 0;
        foreach (string key in teams.GetKeysArray())
        {
            SceneObject tab = list[i++].Object;
            // The tab carries its team's key as name, because ShowTeam finds the chosen tab by
            // comparing that name with No.
            tab.Name = key;
            tab.GetComponentInChildren<Label>()!.Text = Localization.Get(teams.GetString(key + ".name"));
            // Parsed outside the listener, so each tab keeps its own number; a key that is no
            // whole number would throw here.
            int number = int.Parse(key, CultureInfo.InvariantCulture);
            tab.SetListener(() =>
            {
                if (number == No) return;
                No = number;
                ShowTeam();
            });
        }
        ShowTeam();
    }

    private void ShowTeam()
    {
        // Compared as text: with No at 2 only the tab named "2" is selected. A No without a tab
        // selects none, and HeroesOf then gives an empty list.
        foreach (Widget tab in xWidget<XList>("list")!) tab.IsSelected = tab.Object.Name == No.ToString(CultureInfo.InvariantCulture);
        hero_list = SavedTeams.HeroesOf(No);
        // Sorted before drawing, since slot i shows hero i.
        FormationController.SortHeros(hero_list);
        XList list = xWidget<XList>("hero_list")!;
        list.Resize(hero_list.Count);
        for (int i = 0; i < hero_list.Count; i++) Draw(list[i].Object, hero_list[i]);
        xLabel("combat_power")!.SetInt(HeroController.GetTeamCombatPower(hero_list));
        xSubObject("hurt")!.SetActive(HeroStates.IsAnyLow(m_heroListState, hero_list));
        xSubObject("UseTeam")!.SetActive(m_showUseBtn);
        ShowBonds();
    }

    private void ShowBonds()
    {
        // The result may be null, and an empty list then stands in, so the count reads 0 and the
        // area for no bonds appears.
        List<JsonTree> bonds = FetterController.GetFetterByTeam(hero_list) ?? [];
        xLabel("fetter_count")!.Text = Localization.Get("s_fetter_count", bonds.Count);
        xSubObject("no_fetter_area")!.SetActive(bonds.Count == 0);
        xWidget<XList>("bonds")!.Fill(bonds, (row, bond) =>
        {
            (string hero, string friend) = (bond.GetString("hero_id"), bond.GetString("trigger_hero_id"));
            // The bond names its hero by "id", not by uid, so the record is looked up in the team
            // shown; the level depends on that record and the friend's id.
            int level = FetterController.GetActivateFetterLevel(hero_list.Find(one => one.GetString("id") == hero), friend);
            row.GetWidget<XViewBox>("hero")!.SetHeroIcon(hero);
            row.GetWidget<XViewBox>("friend")!.SetHeroIcon(friend);
            row.GetWidget<Label>("name")!.Text = $"{Localization.Get(bond.GetString("fetter_name"))} {WidgetEx.Level(level)}";
            row.GetWidget<Label>("gain")!.Text = FetterController.GetAttrNameByEffectID(level, bond.GetString("effect_id"));
        });
    }

    private void Draw(SceneObject place, HeroRecord hero)
    {
        XHeroPreviewer preview = place.GetComponent<XHeroPreviewer>()!;
        // Only the hero of type "master" gets a mount, the one in the player's own "ride"
        // property.
        if (hero.Type == "master") preview.SetMount(GlobalManager.main_actor!.GetPropController()!.GetString("ride"));
        preview.editTeamHero = hero;
        preview.SetPower(HeroController.GetCombatPower(hero));
        place.SetListener(() => UIHeroDetailTeam.Show(hero));
        place.GetWidget<Label>("name")!.SetHeroName(hero);
        string state = GetHeroState(hero);
        // A state that counts as kept gives its own text key, "s_hero_" plus the state. Otherwise
        // a hero who can't be used gets "s_no_use", and a usable one an empty string, which hides
        // the sign and leaves the model white.
        string absence = HeroStates.IsKept(state) ? "s_hero_" + state : ThisHeroCanUse(hero) ? "" : "s_no_use";
        SceneObject sign = place.FindSubObjectRecursive("state")!;
        sign.SetActive(absence.Length > 0);
        sign.GetComponentInChildren<Label>(includeInactive: true)!.SetTextKey(absence);
        place.GetWidget<XModelPreviewer>("view")!.Colour = absence.Length > 0 ? SKColors.Black : SKColors.White;
        SceneObject health = place.FindSubObjectRecursive("hp")!;
        // Health is known only from the state tree, so without one the bar is hidden and the
        // method ends before reading it.
        health.SetActive(m_heroListState is not null);
        if (m_heroListState is null) return;
        health.GetComponent<XSmoothSlideBar>()!.SetTargetValue(HeroStates.HealthOf(m_heroListState, hero), false);
    }

    private string GetHeroState(HeroRecord hero) => HeroStates.Of(m_heroListState, hero);

    /// <summary>
    /// An empty list lets every hero through, whatever his state. Otherwise his uid must be in the
    /// list and his state must be Free.
    /// </summary>
    private bool ThisHeroCanUse(JsonTree hero) =>
        m_canUseHeroList.Count == 0 || (m_canUseHeroList.Exists(other => other.GetString("uid") == hero.As<HeroRecord>().Uid) && GetHeroState(hero) == HeroStates.Free);

    /// <summary>
    /// The count is tested too, because TrueForAll is true for an empty list and a team without
    /// heroes would pass.
    /// </summary>
    private bool ThisTeamCanUse() => hero_list.Count > 0 && hero_list.TrueForAll(ThisHeroCanUse);
}
