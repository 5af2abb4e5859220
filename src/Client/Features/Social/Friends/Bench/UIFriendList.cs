/*
 * Lists the player's friends with the one action that is due for each: take a gift, give one, or
 * fight. UpdateUI redraws the whole list from the FriendController; it runs on show, when the
 * "friend" property changes, after a friendly battle, and as the callback of the requests sent
 * from here. Challenge leads through a check by the server and the team screen into the battle.
 */
namespace Dravo.Client;

/// <summary>All friends: gifts to take and to give, and friendly battles.</summary>
[Screen("FriendListUI")]
public sealed class UIFriendList : XUI
{
    private FriendController m_friendCtrl = null!;

    public UIFriendList()
    {
        m_mutexGroup = "Friend";
        m_clickThrough = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        m_friendCtrl = GlobalManager.main_actor!.GetFriendController()!;
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["friend"], this, UpdateUI);
        xButton("giveAllStamina").SetListener(() => m_friendCtrl.GiveAllStamina(UpdateUI));
        xButton("takeAllStamina").SetListener(() => m_friendCtrl.TakeAllStamina(UpdateUI));
        xButton("battle_report").SetListener(static () => UIBattleReport.Show("friend"));
        xButton("hired").SetListener(static () => UIMgr.instance.ShowUI("FriendHireHeroListUI"));
        // Searching happens on another tab of the surrounding window; if that window is not there,
        // the click does nothing.
        xButton("find").SetListener(static () => UIMgr.instance.FindUI("FriendMainUI")?.GetComponent<XUI>()?.xWidget<UIToggleEx>("FuncBtns")?.SetTab("AddFriend", true));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Fetched again on each show, so the rows work with the controller of the present
        // main_actor.
        m_friendCtrl = GlobalManager.main_actor!.GetFriendController()!;
        UpdateUI();
    }

    [Message] public void FriendCombatOverCallback() => UpdateUI();

    [Message]
    public void UpdateUI()
    {
        List<JsonTree> friends = m_friendCtrl.GetFriendListBySort();
        xWidget<XTitleLable>("FriendListInfo")!.SetText(WidgetEx.Share(friends.Count, m_friendCtrl.maxFriendCount));
        xSubObject("Tips")!.SetActive(friends.Count == 0);
        // The uid serves as the key of a row, so it has to be unique within the list.
        xWidget<XList>("FriendList")!.FillSteadily(friends, static friend => friend.GetString("uid"), FillRow);
    }

    private void FillRow(Widget row, JsonTree friend)
    {
        string uid = friend.GetString("uid");
        FriendRow.Fill(row, friend, "1");
        // The chat strip's pattern for a name and its words serves here for a caption and its
        // value.
        row.GetWidget<Label>("CombatChance")!.Text = Localization.Get("s_chat_portable", Localization.Get("s_win_chance"), m_friendCtrl.GetCombatChanceByUid(uid));
        ShowYellowDiamond(row, friend);
        bool canTake = m_friendCtrl.IsCanTakeStamina(friend);
        // Taking goes before giving, and giving before fighting, so exactly one of the three is
        // shown. A friend with a gift waiting shows only TakeStamina; once it is taken, the redraw
        // offers GiveStamina or else the fight.
        bool canGive = !canTake && m_friendCtrl.IsCanGiveStamina(friend);
        Offer(row, "TakeStamina", canTake, () => m_friendCtrl.TakeStamina(uid, UpdateUI));
        Offer(row, "GiveStamina", canGive, () => m_friendCtrl.GiveStamina(uid, UpdateUI));
        Button fight = Offer(row, "FriendCombat", !canTake && !canGive, () => Challenge(uid));
        fight.SetText($"{Localization.Get("s_challenge")} ({m_friendCtrl.GetCombatNumByUid(uid)})");
        row.GetWidget<Button>("DelFriend")!.SetListener(() =>
            FriendRow.Ask("s_make_sure_del_friend", friend, () => m_friendCtrl.DelFriend(uid, UpdateUI)));
    }

    /// <summary>
    /// Shows or hides one of the row's actions and returns its button. The button is searched among
    /// inactive objects too, because its place may just have been switched off.
    /// </summary>
    private static Button Offer(Widget row, string name, bool isShown, Action act)
    {
        SceneObject place = row.Object.FindSubObjectRecursive(name)!;
        place.SetActive(isShown);
        Button button = place.GetComponentInChildren<Button>(includeInactive: true)!;
        return button.SetListener(act)!;
    }

    /// <summary>Members of a club that exists on one platform only.</summary>
    private static void ShowYellowDiamond(Widget row, JsonTree friend)
    {
        SceneObject mark = row.Object.FindSubObjectRecursive("yellowDiamond")!;
        bool isMember = YellowDiamondController.IsOffered && friend.GetBool("qqinfo.is_yellow_vip");
        mark.SetActive(isMember);
        // For all others the mark is hidden, so its level, year sign and listener need no update.
        if (!isMember) return;
        mark.GetWidget<Label>("yellowLevel")!.SetTextKey(friend.GetString("qqinfo.yellow_vip_level"));
        mark.Find("year")!.SetActive(friend.GetBool("qqinfo.is_yellow_year_vip"));
        mark.SetListener(static () => Roads.Open("TencentYellowDiamondUI"));
        UITencentYellowDiamond.Explain(mark);
    }

    /// <summary>The ladder's team fights; the player may change it first.</summary>
    private void Challenge(string uid) => m_friendCtrl.isCanFriendCombat(JsonTree.Create("opponent_uid", uid), () =>
    {
        TwmController arena = GlobalManager.main_actor!.GetTwmController()!;
        UIAdjustTeam.ShowAdjustTeamUI(arena.team, null, _ =>
        {
            JsonTree team = UIAdjustTeam.GetTeam();
            if (team.Count > 0) arena.UpdateTeamConfig(team, () => arena.StartFriendCombat(m_friendCtrl.Opponent));
        });
    });
}
