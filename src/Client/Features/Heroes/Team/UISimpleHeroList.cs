/*
 * Shows a team of heroes with its owner's name, title and combat power. Callers come in through
 * ShowHeroListUI with a list at hand, or through QueryAndShowActorFormation, which asks the server
 * first. Both pack their values into a tree that OnShow unpacks into fields; UpdateUI then fills
 * the slots through ShowHero.
 */
namespace Dravo.Client;

/// <summary>Somebody's team.</summary>
[Screen("SimpleHeroListUI")]
public sealed class UISimpleHeroList : XUI
{
    private string m_title_id = "", m_mount_id = "", m_name = "";
    private bool m_showCombatPower, m_showLevel, m_showHeroPower;
    private List<JsonTree> m_heroList = [];

    public UISimpleHeroList() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public string TitleID => m_title_id;

    public List<JsonTree> HeroList => m_heroList;

    public static void ShowHeroListUI(string mount_id, string name, List<JsonTree> heroList, string title_id,
        bool showCombatPower, bool showLevel, int hiddenCount, bool showHeroPower) => UIMgr.instance.ShowUI("SimpleHeroListUI", JsonTree.Create(
            "hero_list", heroList, "name", name, "title_id", title_id, "show_combat_power", showCombatPower, "show_level", showLevel,
            "hidden_count", hiddenCount, "show_hero_power", showHeroPower, "mount_id", mount_id));

    /// <summary>
    /// Takes the heroes of the first formation in the reply. If there are none, the list is empty
    /// and the screen opens with its slots hidden.
    /// </summary>
    public static void QueryAndShowActorFormation(string actor_uid, string mode) =>
        Server.Ask("/modelViewMgr/viewPlayerModeFormation", JsonTree.Create("uid", actor_uid, "mode", mode), reply =>
            ShowHeroListUI(reply.GetString("ride"), reply.GetString("name"), [.. (reply.GetSubJsonTree("formation.0.heroes") ?? JsonTree.Empty).Values.OfType<JsonTree>()],
                reply.GetString("title"), true, true, 0, true));

    [Sample]
    private static void OpenSample() =>
        ShowHeroListUI("", "Rowan", [.. GlobalManager.main_actor!.GetHeroController()!.Take(6)], "", true, true, 0, true);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree ps = e.ps;
        if (ps.Count == 0) return;
        // Anything but a list of trees under this key counts as an empty team.
        m_heroList = ps.GetObject("hero_list") as List<JsonTree> ?? [];
        (m_name, m_title_id, m_mount_id) = (ps.GetString("name"), ps.GetString("title_id"), ps.GetString("mount_id"));
        (m_showCombatPower, m_showLevel, m_showHeroPower) = (ps.GetBool("show_combat_power"), ps.GetBool("show_level"), ps.GetBool("show_hero_power"));
        Guard.Run(this, static screen => screen.UpdateUI());
    }

    public override void OnClickScreen() => CloseUI();

    private void UpdateUI()
    {
        int place = 0;
        // The layout fixes the number of slots. With three heroes and six slots the last three get
        // null and are hidden; heroes beyond the last slot are not drawn, though the team's combat
        // power still counts them.
        foreach (SceneObject element in xSubObject("hero_list")!.Children) ShowHero(element, place < m_heroList.Count ? m_heroList[place++] : null);
        xSubObject("combat_power")!.SetActive(m_showCombatPower);
        if (m_showCombatPower) xSubObject("combat_power")!.GetComponentInChildren<Label>()!.SetInt(HeroController.GetTeamCombatPower(m_heroList));
        xLabel("nameLbl")!.SetActorName(m_name);
        // Added behind the name, so the name must be set first; an empty title leaves it as it is.
        if (RankController.GetTitleName(m_title_id) is { Length: > 0 } title) xLabel("nameLbl")!.Text += $" {title}";
    }

    private void ShowHero(SceneObject element, HeroRecord? hero)
    {
        element.SetActive(hero is not null);
        if (hero is null) return;
        HeroController.Bind(hero);
        XHeroPreviewer model = element.GetComponentInChildren<XHeroPreviewer>(includeInactive: true)!;
        model.show_level = m_showLevel;
        // Only the master rides. The others get an empty mount explicitly, because a slot may have
        // held the master when the screen was last filled.
        model.SetMount(hero.Type == "master" ? m_mount_id : "");
        model.hero = hero;
        SceneObject power = element.FindSubObjectRecursive("hero_power_area")!;
        // A hero's power needs both flags: with the team's combat power hidden, the single ones
        // are hidden too and are not worked out below.
        power.SetActive(m_showHeroPower && m_showCombatPower);
        if (power.ActiveSelf) model.SetPower(HeroController.GetCombatPower(hero));
    }
}
