/*
 * Shows either the guild's rallies or its mines, whichever tab is chosen. Opening, a change of
 * tab, the repeated glance and messages from elsewhere all end in Load, which asks for the list of
 * the current tab. The answer then fills that list anew, so no copy of it is kept here.
 */
namespace Dravo.Client;

/// <summary>What the guild does outside the gates: rallies, sugar mines and its own bosses.</summary>
[Screen("UnionMainUI")]
public sealed class UIUnionMain : GuildScreen
{
    public UIUnionMain()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    [Road("guild_marches", Feature = "GuildMainUI")]
    public static void Show()
    {
        // A player without a guild is led to the guild road instead, as there would be nothing to
        // load.
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length == 0) Roads.Open("guild");
        else UIMgr.instance.ShowUI("UnionMainUI");
    }

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("UnionMainUI");

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("kinds")!.SetListener(() => Load());
        // Differs from the other loads only in its options; the tab is read anew each time.
        Repeat(UIWorldMap.Glance, () => Load(AskOptions.Silent | AskOptions.Beside | AskOptions.Once));
        xButton("guild").SetListener(static () => Roads.Open("guild"));
        xButton("bosses").SetListener(static () => Roads.Open("union_boss"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The tab is set before Load, which reads it to decide what to ask for.
        xWidget<UIToggleEx>("kinds")!.SetTab("rallies", false);
        Load();
    }

    /// <summary>Something has changed about a rally.</summary>
    [Message] public void UpdateUnionRally() => Load();

    /// <summary>A team of the player that has joined one has arrived or turned round.</summary>
    [Message]
    public void SyncRelation(JsonTree data)
    {
        // Other relations, such as a march of the player's own, do not change this list and cause
        // no request.
        if (data.GetInt("relation.type") == (int)RELATION_TYPE.JOIN_JIJIE) Load();
    }

    private void Load(AskOptions options = AskOptions.None)
    {
        // Asked again here and not only in Show, because the repeated load can still come after
        // the player has left the guild.
        if (GlobalManager.main_actor!.GetMainActorController()!.gid.Length == 0) return;
        // Only the tab "mines" asks for mines; with no current tab the rallies are loaded.
        if (xWidget<UIToggleEx>("kinds")!.currentTab?.Name == "mines")
            GlobalManager.main_actor!.GetUnionMineController()!.GetUnionMineList(WhileShown<JsonTree>(reply => ShowMines(reply.GetSubJsonTreeList("list"))), options);
        else
            CastleController.GetAllJijieList(WhileShown<JsonTree>(reply =>
                ShowRallies([.. (reply.GetSubJsonTree("rallies") ?? JsonTree.Empty).Values.OfType<JsonTree>()])), options);
    }

    /// <summary>
    /// If the list is not found when the answer comes, the answer is dropped. Setting rallyInfo is
    /// what makes each row draw itself.
    /// </summary>
    private void ShowRallies(List<JsonTree> rallies) =>
        xWidget<XList>("rally_list")?.Fill(rallies, static (row, rally) => row.Object.GetComponentInChildren<XUnionRallyPanel>()!.rallyInfo = rally);

    private void ShowMines(List<JsonTree> mines) => xWidget<XList>("mine_list")?.Fill(mines, static (row, mine) =>
    {
        string owner = mine.GetString("owner_name");
        row.GetWidget<SpriteWidget>("icon")!.SetSpriteName(CastleIcons.OfPlace(CASTLE_TYPE.UNION_MINE, mine.GetInt("lvl")));
        row.GetWidget<Label>("name")!.Text = $"{Localization.Get("s_union_mine")} {UIUnionMineOccupied.GetLevelString(mine.GetInt("lvl"))}";
        // An empty owner name means that nobody holds the mine, and the row says so.
        row.GetWidget<Label>("owner")!.Text = owner.Length == 0 ? Localization.Get("s_empty") : owner;
        row.GetWidget<Label>("yield")!.SetInt(mine.GetInt("union_score"));
        row.GetWidget<Button>("see")!.SetListener(() => UIUnionMineOccupied.Show(mine));
    });
}
