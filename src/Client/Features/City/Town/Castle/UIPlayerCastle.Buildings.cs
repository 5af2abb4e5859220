namespace Dravo.Client;

/// <summary>The buildings of the player's own castle.</summary>
public sealed partial class UIPlayerCastle
{
    [Message]
    public void UpdateMyInfoArea()
    {
        // In silence: a sign that comes and goes would bring this screen to the front, which draws it again.
        m_castleCtrl.GetAllHeroState((int)CASTLE_TYPE.PLAYER, WhileShown<JsonTree>(states =>
        {
            needHeal = NeedHeal(states);
            CheckHandle();
        }), AskOptions.Silent);
        foreach (TownBuilding building in TownBuilding.All) ShowBuilding(xSubObject($"MyView/{building.Name}")!, building);
        CheckHandle();
    }

    /// <summary>Red dots on what could grow now, and on the Broth House while somebody is hurt.</summary>
    [Message]
    public void CheckHandle()
    {
        if (!IsMine) return;
        foreach ((string name, object? ready) in m_townCtrl.CheckAllHandele())
            xSubObject($"MyView/{name}")!.ShowGuidePoint(ready is true || (needHeal && name == TownBuilding.BloodPool.Name));
    }

    public static bool NeedHeal(JsonTree allHeros) => allHeros.Values.OfType<JsonTree>().Any(CastleController.NeedsHeal);

    public static bool GetHeroCanRestoreState(JsonTree state) => CastleController.IsHome(state);

    /// <summary>For testers: what the server would tell of the castles' ranking, in the log.</summary>
    public static void TestGetCastleRankInfo() => Server.Ask("/castle/getCastleRankInfo", null, static reply => Log.Info(reply.ToString()));

    private void ShowBuilding(SceneObject card, TownBuilding building)
    {
        card.GetWidget<Label>("level")!.Text = WidgetEx.Level(m_townCtrl.LevelOf(building.Type));
        card.SetListener(() => OpenBuilding(building));
        bool isGrowing = m_townCtrl.GetBuildInUpgradeCD(building.Type);
        card.FindSubObjectRecursive("progress")!.SetActive(isGrowing);
        if (!isGrowing) return;
        DateTime end = m_townCtrl.GetBuildUpgradeEndCD(building.Type);
        int total = (int)(end - m_townCtrl.GetBuildUpgradeStartCD(building.Type)).TotalSeconds;
        // One that is over already is checked a second later, like all others.
        int remaining = Math.Max(1, XDateEx.SecondsTo(end));
        card.GetWidget<XCountDownSlideBar>("progress")!.StartCountDown(remaining, total, false);
        card.GetWidget<XCountdown>("countdown")!.StartCountdown(remaining, () => m_townCtrl.BuildUpgradeFinish(building.Type, () => Celebrate(building)));
    }

    private void OpenBuilding(TownBuilding building)
    {
        bool isFull = building == TownBuilding.Store && m_townCtrl.storelevel >= (ConfigManager.tables.Table<StoreRow>().Count);
        if (isFull) UIMaxStroeLevel.ShowMaxStoreLevelUI();
        else m_townCtrl.GoToUIByBuildType(building.Type);
    }

    private void Celebrate(TownBuilding building)
    {
        if (!Object.ActiveInHierarchy) return;
        UpdateMyInfoArea();
        if (!m_townCtrl.GetBuildInUpgradeCD(building.Type)) UIMgr.instance.ShowMessage("s_castle_upgrade_success");
    }
}
