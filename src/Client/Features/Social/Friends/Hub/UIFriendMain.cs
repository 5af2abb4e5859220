namespace Dravo.Client;

/// <summary>The friends, with a page for each tab. The pages are screens of their own.</summary>
[Screen("FriendMainUI")]
public sealed class UIFriendMain : XUI
{
    /// <summary>Tab, its page, and the red point that it shows.</summary>
    private static readonly (string Tab, string Screen, string Point)[] s_pages =
    [
        ("FriendList", "FriendListUI", "actor.friend.friendList"),
        ("Request", "FriendRequestUI", "actor.friend.requset"),
        ("AddFriend", "AddFriendUI", "actor.friend.addFriend"),
    ];

    public UIFriendMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private UIToggleEx Tabs => xWidget<UIToggleEx>("FuncBtns")!;

    public override void OnStart()
    {
        base.OnStart();
        Tabs.SetListener(() =>
        {
            string tab = Tabs.currentTab!.Object.Name;
            UIMgr.instance.ShowUI(Array.Find(s_pages, page => page.Tab == tab).Screen);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Tabs.SetTab("FriendList", true);
        GlobalManager.main_actor!.GetGuideController()?.SetEventListener("actor.friend", this, _ => ShowPoints());
        ShowPoints();
        // Friends rise and change their names while the player is there.
        GlobalManager.main_actor!.GetSyncController()?.Sync();
    }

    private void ShowPoints()
    {
        GuideController? guide = GlobalManager.main_actor!.GetGuideController();
        foreach ((string tab, _, string point) in s_pages) xSubObject(tab)!.ShowGuidePoint(guide?.IsNeedHandle(point) == true);
    }
}
