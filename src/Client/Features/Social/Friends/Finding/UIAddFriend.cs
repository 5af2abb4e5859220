/*
 * Searches for players, shows suggested ones and lists the player's own open requests. OnShow and
 * OnNewDay go through LookAround, which draws and then asks for suggestions if there are none;
 * everything else calls UpdateUI directly. The FriendController does the asking and calls UpdateUI
 * back, and a change of "friend.my_requests" redraws as well.
 */
namespace Dravo.Client;

/// <summary>Finding friends by name, by number or by a look around, and the requests that are on their way.</summary>
[Screen("AddFriendUI")]
public sealed class UIAddFriend : XUI
{
    private FriendController m_friendCtrl = null!;

    /// <summary>
    /// Needs both an empty list and a refresh that is allowed now. While the player has to wait for
    /// the next refresh this is false, even if nobody is listed.
    /// </summary>
    private bool IsNobodyFoundYet => FriendRow.Of(m_friendCtrl.GetSuggestedFriendList()).Count == 0 && m_friendCtrl.IsCanRefresh();

    public UIAddFriend()
    {
        m_mutexGroup = "Friend";
        m_clickThrough = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["friend.my_requests"], this, UpdateUI);
        xButton("Search").SetListener(Search);
        // Submitting the field does the same as the Search button.
        xWidget<InputField>("FriendName")!.Submitted = _ => Search();
        xSubObject("codes")!.SetActive(ShareController.IsOffered);
        xSubObject("link")!.SetActive(FacebookController.IsOffered);
        xSubObject("bring")!.SetActive(FacebookController.IsOffered && FacebookController.IsInviting);
        xButton("Refresh").SetListener(() => m_friendCtrl.RefreshSuggestedFriend(UpdateUI));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_friendCtrl = GlobalManager.main_actor!.GetFriendController()!;
        LookAround();
    }

    /// <summary>It is the first time again.</summary>
    public override void OnNewDay() => LookAround();

    /// <summary>Who looks for the first time finds somebody at once.</summary>
    private void LookAround()
    {
        UpdateUI();
        // The callback is UpdateUI and not LookAround, so a refresh that finds nobody does not set
        // off another one.
        if (IsNobodyFoundYet) m_friendCtrl.RefreshSuggestedFriend(UpdateUI);
    }

    private void Search()
    {
        InputField field = xWidget<InputField>("FriendName")!;
        string name = field.Text.Trim();
        // Blanks alone count as no name: "  " is trimmed to "" and only brings the message.
        if (name.Length == 0) UIMgr.instance.ShowMessage("s_pls_input_friend_name");
        else m_friendCtrl.SearchFriendAndFriend(name, () =>
        {
            // Runs only after the friend request itself has gone through. If the search finds
            // nobody or the player declines, the name stays in the field to be corrected.
            field.Text = "";
            UpdateUI();
        });
    }

    private void UpdateUI()
    {
        // The property listener can fire while the screen is hidden; OnShow draws everything
        // anyway.
        if (!IsActive()) return;
        List<(string Uid, JsonTree Player)> own = FriendRow.Of(m_friendCtrl.GetMyFriendRequestList());
        xSubObject("RequestFriendTips")!.SetActive(own.Count == 0);
        // The hint and the list take turns, and a hidden list is not filled.
        xSubObject("RequsetFriendList")!.SetActive(own.Count > 0);
        if (own.Count > 0) xWidget<XList>("RequsetFriendList")!.Fill(own, FillOwn);
        // Whom he sees stays until others are found.
        if (!IsNobodyFoundYet) xWidget<XList>("SuggestFriendList")!.Fill(FriendRow.Of(m_friendCtrl.GetSuggestedFriendList()), FillSuggested);
    }

    private void FillOwn(Widget row, (string Uid, JsonTree Player) request)
    {
        FriendRow.Fill(row, request.Player);
        row.GetWidget<Button>("CancelRequset")!.SetListener(() =>
            FriendRow.Ask("s_make_sure_cancel_friend_request", request.Player, () => m_friendCtrl.CancelRequestAddFriend(request.Uid, UpdateUI)));
    }

    private void FillSuggested(Widget row, (string Uid, JsonTree Player) suggested)
    {
        FriendRow.Fill(row, suggested.Player);
        Button add = row.GetWidget<Button>("AddFriend")!;
        // The button is off for friends and for those already asked. Without a request list the
        // lookup gives null, and null != true holds, so the player can still be asked.
        add.IsInteractable = m_friendCtrl.GetFriend(suggested.Uid) is null && m_friendCtrl.GetMyFriendRequestList()?.ContainsKey(suggested.Uid) != true;
        add.SetListener(() => m_friendCtrl.RequestAddFriend(suggested.Uid, UpdateUI));
    }
}
