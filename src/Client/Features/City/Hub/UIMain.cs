/*
 * Opens the hub and keeps it current. OnStart fetches the player's controllers; without a player
 * it stops early, m_propCtrl stays null, and OnShow then does nothing beyond its base call. OnShow
 * registers the listeners and refreshes everything, after which property changes, guide nodes and
 * messages update single areas. UpdateUI is the wide refresh, also used on a new day and after a
 * payment. The ticker started in OnStart runs SmartUpdate for the news.
 */
namespace Dravo.Client;

/// <summary>
/// The hub over the city: who the player is, what waits for him, and a way to everything. What no widget takes goes to the
/// city's camera.
/// </summary>
[Screen("MainUI")]
public sealed partial class UIMain : XUI
{
    private const float TickerInterval = 20;

    /// <summary>
    /// One callback for each property, kept for the life of the screen so that each showing
    /// registers the same one again.
    /// </summary>
    private readonly Dictionary<string, CsCallbackFunc> m_propertyCallbacks = [];
    private PropController? m_propCtrl;
    private MainActorController? m_mainActorCtrl;
    private GuideController? m_guideCtrl;
    private string m_uid = "";
    private int m_oldPower;
    private int m_mails = int.MaxValue; // those that waited before the hub was open are no news

    public UIMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor is not { } actor) return;
        m_propCtrl = actor.GetPropController()!;
        m_mainActorCtrl = actor.GetMainActorController()!;
        m_guideCtrl = actor.GetGuideController();
        m_uid = m_propCtrl.GetString("uid");
        // Taken before the first showing, so that UpdatePower finds no gain and does not count up
        // on opening.
        m_oldPower = m_mainActorCtrl.Power;
        actor.GetChatController()?.ClearBoardMsg();
        BindButtons();
        m_waitInterval = TickerInterval;
        StartSmartUpdate();
        ShowActivityPush();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (m_propCtrl is null) return;
        Listen();
        ShowClub();
        TakeCamera();
        if (!UIMgr.instance.IsUIActive("PortableChatUI")) UIMgr.instance.ShowUI("PortableChatUI");
        // Folded before UpdateUI, because CheckGuidePoint puts a point on the arrow only while the
        // menu is folded.
        xWidget<XUIPopupController>("Basic")!.Show(false);
        UpdateUI();
        m_guideCtrl?.OnMainUIShow();
        UpdateNextFunction();
        ShowDoubleExp();
        UpdateActivityList();
        CheckTopButtons();
        BuildingPlate.ShowAll(xSubObject("Plates")!);
        SyncTasks();
    }

    public override void OnNewDay() => UpdateUI();

    public override void OnForeground()
    {
        base.OnForeground();
        TakeCamera();
        // Makes up for the t_cp listener, which skips changes while another screen is in front.
        // m_oldPower still holds the value last shown, so the label counts up from there.
        UpdatePower();
    }

    /// <summary>Touches that no widget takes turn the camera.</summary>
    private void TakeCamera()
    {
        topFrame!.GetComponent<UIEventForward>()!.target = GlobalManager.mainCamera?.Object;
        CityStateV2.TakeCamera();
    }

    private void UpdateUI()
    {
        // The light goes on while the day stored for this player differs from the game's day.
        // Nothing here turns it off; HideGiftPackageLight does that.
        if (GlobalManager.gameDate.DayOfYear != World.Current.Device.Store.GetInt(m_uid + "daily_gift_package"))
            xSubObject("GiftPackage/light")?.SetActive(true);
        UpdateName();
        UpdateLevel();
        UpdateHead();
        UpdatePower();
        UpdateMailBox();
        UpdateVip();
        CheckGuidePoint();
        UpdateCampaign();
        UpdateHeroList();
        RechargeMcard();
    }

    /// <summary>Registering again replaces what was registered at the last showing.</summary>
    private void Listen()
    {
        On("head_id", UpdateHead);
        On("vip_exp", UpdateVip);
        // A new level can also open roads and change the next function, the campaign note and the
        // plates, so it needs more than UpdateLevel, which is enough for "exp".
        On("level", UpdateForLevel);
        On("mail_count", UpdateMailBox);
        On("exp", UpdateLevel);
        On("t_cp", () =>
        {
            if (UIMgr.instance.FrontUI == this) UpdatePower(); // else it counts up when he is back
        });
        On("pay.history.times", UpdateUI);
        On("name", UpdateName);
        foreach (string worn in (string[])["ride", "skin", "title"]) On(worn, UpdateHeroList);
        On("exp_multi_e_time", ShowDoubleExp);
        foreach (string node in s_listenedNodes) m_guideCtrl?.SetEventListener(node, this, OnGuidePoint);
        GlobalManager.main_actor?.GetEventController()?.SetEventListener("new_chat", this, OnGuidePoint, false);
    }

    /// <summary>
    /// The first action given for a property stays: later calls with the same name register the
    /// stored callback and ignore the new action. Give each property one action that covers all it
    /// has to do.
    /// </summary>
    private void On(string property, Action cb)
    {
        if (!m_propertyCallbacks.TryGetValue(property, out CsCallbackFunc? known)) m_propertyCallbacks[property] = known = _ => cb();
        m_propCtrl!.SetPropertyChangeEventListener(property, this, known);
    }

    /// <summary>
    /// Whichever node or chat message raised the event, all points are worked out again, since one
    /// node can count for several widgets.
    /// </summary>
    private void OnGuidePoint(XEvent e) => CheckGuidePoint();

    private void UpdateForLevel()
    {
        UpdateLevel();
        UpdateCampaign();
        UpdateNextFunction();
        CheckTopButtons();
        BuildingPlate.ShowAll(xSubObject("Plates")!);
    }
}
