/*
 * Lists the requests from other players, to be accepted or refused one by one or cleared at once.
 * UpdateUI rebuilds the page from FriendController; it runs when the page opens, when
 * "friend.requests" changes and as the callback of the three actions.
 */
namespace Dravo.Client;

/// <summary>Players who would like to be friends.</summary>
[Screen("FriendRequestUI")]
public sealed class UIFriendRequest : XUI
{
    private FriendController m_friendCtrl = null!;

    public UIFriendRequest()
    {
        m_mutexGroup = "Friend";
        m_clickThrough = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["friend.requests"], this, UpdateUI);
        // m_friendCtrl is set only in OnShow; the lambda reads it at the press, not here.
        xButton("DelAll").SetListener(() => m_friendCtrl.ClearAllRequest(UpdateUI));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_friendCtrl = GlobalManager.main_actor!.GetFriendController()!;
        UpdateUI();
    }

    private void UpdateUI()
    {
        List<(string Uid, JsonTree Player)> requests = FriendRow.Of(m_friendCtrl.GetFriendRequestList());
        xWidget<XTitleLable>("RequestInfo")!.SetText(WidgetEx.Digits(requests.Count));
        xSubObject("Tips")!.SetActive(requests.Count == 0);
        xButton("DelAll")!.IsInteractable = requests.Count > 0;
        // The uid tells which row belongs to which request when the list is filled again.
        xWidget<XList>("RequestList")!.FillSteadily(requests, static request => request.Uid, (row, request) =>
        {
            FriendRow.Fill(row, request.Player);
            row.GetWidget<Button>("OK")!.SetListener(() => m_friendCtrl.AgreeAddFriend(request.Uid, UpdateUI));
            // Refusing asks first, accepting does not.
            row.GetWidget<Button>("Refuse")!.SetListener(() =>
                FriendRow.Ask("s_make_sure_refuse_friend_request", request.Player, () => m_friendCtrl.RefuseAddFriend(request.Uid, UpdateUI)));
        });
    }
}
