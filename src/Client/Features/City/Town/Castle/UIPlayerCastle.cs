namespace Dravo.Client;

/// <summary>
/// A player's castle. Of one's own: the seven buildings, who defends them, and the umbrella over it all. Of somebody else's:
/// what an attack would bring.
/// </summary>
[Screen("PlayerCastleUI")]
public sealed partial class UIPlayerCastle : XUI
{
    private TownController m_townCtrl = null!;
    private PropController m_propCtrl = null!;
    private HeroController m_heroCtrl = null!;
    private CastleController m_castleCtrl = null!;
    private MainActorController m_actorCtrl = null!;
    private JsonTree m_castle_info = JsonTree.Empty;
    private string castleUID = "";
    private bool needHeal;

    public UIPlayerCastle() => isNeedGoBack = true;

    private bool IsMine => m_castle_info.GetString("uid") == m_propCtrl.GetString("uid");

    /// <param name="main">Whether the player comes from his city, not from the map.</param>
    public static void Show(string castle_uid, bool main) => CastleController.GetCastleDetailInfo(castle_uid,
        info => UIMgr.instance.ShowUI("PlayerCastleUI", JsonTree.Create("castle_info", info, "main", main)));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetMainActorController()!.uid, main: true);

    public override void OnStart()
    {
        base.OnStart();
        SceneObject actor = GlobalManager.main_actor!;
        (m_townCtrl, m_propCtrl, m_heroCtrl) = (actor.GetTownController()!, actor.GetPropController()!, actor.GetHeroController()!);
        (m_castleCtrl, m_actorCtrl) = (actor.GetCastleController()!, actor.GetMainActorController()!);
        xButton("umbrella").SetListener(static () => UIMgr.instance.ShowUI("UmbrellaUI", new JsonTree()));
        xButton("ruleBtn").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.PLAYER_CASTLE));
        xButton("adjust_defense_team").SetListener(EditDefense);
        foreach (TownBuilding building in TownBuilding.All)
            m_propCtrl.SetPropertyChangeEventListener(building.LevelPath, this, _ => OnLevelChange());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // A screen that is opened by its name alone asks for the player's own castle.
        if (e.ps.GetSubJsonTree("castle_info") is { } info) m_castle_info = info;
        else Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", m_actorCtrl.uid), Hold);
        UpdateUI();
    }

    /// <summary>Back from a battle or another place: what was told then is old.</summary>
    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        if (e.ps.HaveProperty("castle_info")) SyncData();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        UpdateUI();
    }

    /// <summary>Asks for the castle again; one that is gone closes its screen.</summary>
    [Message]
    public void SyncData()
    {
        if (m_castle_info.GetString("uid") is { Length: > 0 } uid) Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", uid), Hold, Leave);
        else CloseUI();
    }

    [Message]
    public void UpdateUI()
    {
        castleUID = m_castle_info.GetString("uid");
        if (castleUID.Length == 0) return;
        string owner = IsMine ? m_propCtrl.GetString("name") : m_castle_info.GetString("name");
        xLabel("Title")!.Text = Localization.Get("s_castle_title", Localization.Get(owner));
        xLabel("union_name")!.SetTyped(m_castle_info.GetString("union_name"));
        UpdateDefenseTeam();
        ProtectCountDown();
        xSubObject("umbrella")!.SetActive(IsMine);
        xSubObject("MyView")!.SetActive(IsMine);
        xSubObject("OtherPlayerView")!.SetActive(!IsMine);
        if (IsMine) UpdateMyInfoArea();
        else __update_other_player_view();
    }

    public void ProtectCountDown()
    {
        DateTime end = m_castle_info.GetTime("protect_time", DateTime.MinValue);
        xSubObject("protection")!.SetActive(end > GlobalManager.serverUTCTime);
        xWidget<XCountdown>("protect_time")?.StartCountdown(end, ProtectCountDown);
    }

    /// <summary>Its owner has moved away.</summary>
    private void Leave(string why)
    {
        UIMgr.instance.ShowMessage(why);
        CloseUI();
    }

    private void Hold(JsonTree info)
    {
        m_castle_info = info;
        UpdateUI();
    }

    private void OnLevelChange()
    {
        if (Object.ActiveInHierarchy && IsMine) UpdateMyInfoArea();
    }
}
