namespace Dravo.Client;

/// <summary>A screen for one place outside the gates. It asks for news whenever it comes back to the front, and closes when the place is gone.</summary>
public abstract class LandPlaceScreen : XUI
{
    /// <summary>Among the parameters: the place was shown with them before.</summary>
    private const string IsOld = "is_old";

    protected JsonTree m_castle_info = JsonTree.Empty;

    protected LandPlaceScreen()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree told = e.ps.GetSubJsonTree("castle_info") ?? JsonTree.Empty;
        if (e.ps.GetBool(IsOld))
        {
            m_castle_info = told;
            topFrame!.SetActive(false);
            return;
        }
        Fill(told);
        if (told.Count > 0) e.ps.SetBool(IsOld, true);
    }

    /// <summary>Back from a battle: what was told before it is old, and nobody sees the guards again whom he has just beaten.</summary>
    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        SyncData();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        SyncData();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("WorldMapUI", "OnEvent", null);
    }

    [Message]
    public void SyncData()
    {
        if (m_castle_info.GetString("uid") is not { Length: > 0 } uid) CloseUI();
        else Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", uid), info =>
        {
            if (info.GetString("uid").Length == 0) CloseUI();
            else Fill(info);
        }, options: AskOptions.Silent);
    }

    protected static void Show(string castle_uid, string screen) => CastleController.GetCastleDetailInfo(castle_uid, info =>
    {
        if (info.GetString("uid").Length > 0)
        {
            UIMgr.instance.ShowUI(screen, JsonTree.Create("castle_info", info));
            return;
        }
        UIMgr.instance.ShowMessage("s_land_empty");
        GlobalManager.main_actor!.GetCastleController()!.RemoveCastleFromSearchList(castle_uid);
        UIMgr.instance.OnEvent("WorldMapUI", "OnEvent", null);
    });

    /// <summary>Shows the place as the server told it last.</summary>
    protected abstract void UpdateUI();

    private void Fill(JsonTree castleInfo)
    {
        m_castle_info = castleInfo;
        topFrame!.SetActive(true);
        UpdateUI();
    }
}
