/*
 * Lists two kinds of records in one XList: guests the player holds, read from "prison.my_captive",
 * and own heroes held elsewhere, read from "prison.captive". The name of the chosen tab lives in
 * m_type, and UpdateList picks ShowGuests or ShowMissed by it. Both take their records through
 * Records, which drops the expired ones, and draw heroes through ShowHero. Countdowns, tab changes
 * and server replies lead back to UpdateList, which fills the list anew.
 */
namespace Dravo.Client;

/// <summary>The Potato Tower: guests who peel, and the player's own heroes who peel elsewhere.</summary>
[Screen("PrisonUI")]
public sealed class UIPrison() : UITownBuilding<PrisonRow>(BUILD_TYPE.PRISON)
{
    private const string Guests = "capture";

    private UIToggleEx m_funcTab = null!;
    private HeroController m_heroCtrl = null!;
    /// <summary>
    /// Keeps the tab between two showings, since OnShow selects it again from here.
    /// </summary>
    private string m_type = Guests;

    public override void OnStart()
    {
        m_heroCtrl = GlobalManager.main_actor!.GetHeroController()!;
        m_funcTab = xWidget<UIToggleEx>("FuncTab")!;
        base.OnStart();
        m_funcTab.SetListener(() =>
        {
            m_type = m_funcTab.currentTab!.Name;
            UpdateList();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_funcTab.SetTab(m_type, true);
    }

    public void UpdateList()
    {
        if (m_type == Guests) ShowGuests();
        else ShowMissed();
    }

    protected override void UpdateDetail() => UpdateList();

    private void ShowGuests()
    {
        List<JsonTree> guests = Records("prison.my_captive");
        // A tower that was higher once may hold more than it has places.
        int cells = Math.Max(Row.CaptiveMaxNum, guests.Count);
        // Free places count as cells, so the empty text needs a tower without places and without
        // guests.
        xSubObject("empty")!.SetActive(cells == 0);
        Object.GetWidget<Label>("empty_text")!.SetTextKey("s_prison_none");
        xWidget<XList>("list")!.Fill(Enumerable.Range(0, cells).ToList(), (row, i) =>
        {
            // With 3 places and 1 guest, row 0 shows the guest and rows 1 and 2 show as free; with
            // 3 places and 5 guests there are 5 rows and none is free.
            row.GetWidget<Widget>("free")!.Object.SetActive(i >= guests.Count);
            row.GetWidget<Widget>("show")!.Object.SetActive(i < guests.Count);
            if (i < guests.Count) ShowGuest(row.Object, guests[i]);
        });
    }

    private void ShowGuest(SceneObject row, JsonTree guest)
    {
        row.FindSubObjectRecursive("capture")!.SetActive(true);
        string uid = guest.GetString("hero_uid");
        ShowHero(row, guest.GetSubJsonTree("hero") ?? JsonTree.Empty, guest);
        row.GetWidget<Label>("playerName")!.SetActorName(guest.GetString("name"));
        // A guest tickled on Monday at 10:00 rests until Tuesday at 10:00, and both buttons are
        // off until then. Without a "torture_time" the minimum date lies in the past, so he counts
        // as rested.
        DateTime again = guest.ContainsKey("torture_time") ? guest.GetTime("torture_time").AddDays(1) : DateTime.MinValue;
        bool isTired = again > GlobalManager.serverUTCTime;
        (Button tickle, Button release) = (row.GetWidget<Button>("Detain")!, row.GetWidget<Button>("Release")!);
        tickle.IsInteractable = release.IsInteractable = !isTired;
        // Whoever leaves before can't be tickled again.
        bool staysOn = isTired && again < guest.GetTime("e_time");
        row.FindSubObjectRecursive("again")!.SetActive(staysOn);
        if (staysOn) row.GetWidget<XCountdown>("time")!.StartCountdown(again, XCountdown.MODE.D_H_M_S, UpdateList);
        tickle.SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_detain_sure"), () => m_townCtrl.Torture(uid, () => Tell("s_torture_success")), null));
        release.SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_release_sure"), () => m_townCtrl.CaptiveRelease(uid, () => Tell("s_release_success")), null));
    }

    private void ShowMissed()
    {
        List<JsonTree> missed = Records("prison.captive");
        xSubObject("empty")!.SetActive(missed.Count == 0);
        Object.GetWidget<Label>("empty_text")!.SetTextKey("s_prison_nobody_missed");
        xWidget<XList>("list")!.Fill(missed, (row, record) =>
        {
            row.GetWidget<Widget>("free")!.Object.SetActive(false);
            row.GetWidget<Widget>("show")!.Object.SetActive(true);
            row.Object.FindSubObjectRecursive("capture")!.SetActive(false);
            if (m_heroCtrl.IsOwnHeroByUID(record.GetString("hero_uid"))) ShowHero(row.Object, m_heroCtrl.GetHeroByUID(record.GetString("hero_uid"))!, record);
        });
    }

    private void ShowHero(SceneObject row, HeroRecord hero, JsonTree record)
    {
        if (!hero.Tree.frozen) HeroController.Bind(hero);
        row.GetWidget<XModelPreviewer>("ModelPreviewer")!.PreviewHero(hero, 1);
        row.GetWidget<XHeroNameLabel>("heroName")!.hero = hero;
        // When the time runs out UpdateList reads the records again, and the filter in Records
        // leaves this one out.
        row.GetWidget<XCountdown>("countdown")!.StartCountdown(record.GetTime("e_time"), XCountdown.MODE.D_H_M_S, UpdateList);
    }

    /// <summary>
    /// A missing path gives an empty list, and a record that ends exactly at the server's present
    /// time is already left out.
    /// </summary>
    private List<JsonTree> Records(string path) => [.. (m_propCtrl.GetSubJsonTree(path) ?? JsonTree.Empty).Values.OfType<JsonTree>().Where(static record => record.GetTime("e_time") > GlobalManager.serverUTCTime)];

    private void Tell(string text)
    {
        UIMgr.instance.ShowMessage(text);
        // The reply may come after the screen was hidden; then the message still shows but the
        // list isn't drawn.
        if (Object.ActiveInHierarchy) UpdateList();
    }
}
