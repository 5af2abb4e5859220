/*
 * Lists friends who can be invited, sends invitations to the ticked ones and hands out the reward
 * once the target is reached. Refresh empties the screen, asks for the record and, if the server
 * doesn't know the friends yet, tells it of them first; Fill then draws everything. m_selected
 * holds the ticked part of m_shown, and whatever changes either ends in ShowButtons, which sets
 * the invite button and the toggle for all from their counts.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Invites friends from Facebook. Enough of them bring a reward.</summary>
[Screen("FBInviteUI")]
public sealed class UIFBInvite : XUI
{
    private const string Reward = "95019";
    private const int MostShown = 25;

    private readonly List<JsonTree> m_selected = [];
    private List<JsonTree> m_shown = [];

    public UIFBInvite() => isNeedGoBack = true;

    private static FacebookController Facebook => GlobalManager.main_actor!.GetFacebookController()!;

    private XList Rows => xWidget<XList>("invite_list")!;

    private Toggle All => xWidget<Toggle>("all_toggle")!;

    public override void OnStart()
    {
        base.OnStart();
        xButton("invite").SetListener(Invite);
        xButton("Take").SetListener(() => Facebook.TakeTargetReward(new JsonTree(), () =>
        {
            // The reward is shown even if the screen has been closed meanwhile; only the refresh
            // needs it open.
            UIFlowTip.FlowGetRewards(Vector3.Zero, FacebookController.GetMailReward(Reward), "flow_item", null);
            if (Object.IsAlive()) Refresh();
        }));
        xButton("rules").SetListener(static () => UIMgr.instance.ShowUI("FBInviteRuleUI"));
        All.Changed = SelectAll;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    private void Refresh()
    {
        // Emptied before the question goes out, so that nobody can invite from the old list while
        // the answer is on its way.
        m_selected.Clear();
        m_shown = [];
        Rows.Resize(0);
        ShowButtons();
        Facebook.GetFacebookInfo(new JsonTree(), () =>
        {
            if (!Object.IsAlive()) return;
            if (Facebook.FB_Info.GetBool("is_init")) Fill();
            else TellFriends();
        });
    }

    /// <summary>The server wants to know the player's friends once.</summary>
    private void TellFriends() => SocialFacebookQarvo.instance.GetFBUserGameFriends(players => SocialFacebookQarvo.instance.GetFBUserInviteFriends(others =>
        Facebook.InitInviteFriends(JsonTree.Create("game_friends", others.GetSubJsonTreeList("data"), "friends", players.GetSubJsonTreeList("data")), () => Facebook.GetFacebookInfo(new JsonTree(), () =>
        {
            if (Object.IsAlive()) Fill();
        }))));

    private void Fill()
    {
        (int now, int target) = (Facebook.FB_CurPro, Facebook.FB_AllPro);
        Slider progress = xWidget<Slider>("Invite_progress")!;
        (progress.Value, progress.Text) = (target > 0 ? (float)now / target : 0, WidgetEx.Share(now, target));
        xWidget<XRewardRow>("RewardList")!.SetRewards(FacebookController.GetMailReward(Reward));
        // With a target of 5, the button works from 5 on, if the reward isn't taken yet and the
        // account is bound. A target of 0 keeps it shut, though 0 of 0 would look reached.
        xButton("Take")!.IsInteractable = target > 0 && now >= target && !Facebook.FB_Info.GetBool("is_take") && Facebook.FB_IsBind;
        m_shown = [.. Facebook.FB_Info.GetSubJsonTreeList("invite_list").Take(MostShown)];
        m_selected.Clear();
        m_selected.AddRange(m_shown);
        Rows.Fill(m_shown, (row, friend) =>
        {
            row.GetWidget<Label>("name")!.Text = MarkedText.Escape(friend.GetString("name"));
            Toggle toggle = row.GetWidget<Toggle>("toggle")!;
            // Set without notice, so that drawing a row doesn't run Select.
            toggle.Set(true, notify: false);
            toggle.Changed = isOn => Select(friend, isOn);
        });
        ShowButtons();
    }

    private void Select(JsonTree friend, bool isOn)
    {
        string id = friend.GetString("id");
        // Removed first in both cases, so a friend is not in the list twice.
        m_selected.RemoveAll(one => one.GetString("id") == id);
        if (isOn) m_selected.Add(friend);
        ShowButtons();
    }

    private void SelectAll(bool isOn)
    {
        m_selected.Clear();
        if (isOn) m_selected.AddRange(m_shown);
        foreach (Widget row in Rows) row.GetWidget<Toggle>("toggle")!.Set(isOn, notify: false);
        ShowButtons();
    }

    private void ShowButtons()
    {
        xButton("invite")!.IsInteractable = m_selected.Count > 0;
        // On only if all shown friends are ticked: 25 of 25 sets it, 24 of 25 or an empty list
        // clears it. Without notice, or SelectAll would run and undo a single choice.
        All.Set(m_selected.Count > 0 && m_selected.Count == m_shown.Count, notify: false);
    }

    private void Invite()
    {
        // A copy, since the ticks can change before the answers come; Facebook and the server have
        // to get the same friends.
        List<JsonTree> invited = [.. m_selected];
        SocialFacebookQarvo.instance.Invite(invited.ConvertAll(static friend => friend.GetString("id")), _ => Facebook.FacebookInvite(JsonTree.Create("friends", invited), () =>
        {
            if (Object.IsAlive()) Refresh();
            GlobalManager.instance.eventService.FireEvent("invite_update", JsonTree.Empty);
        }));
    }
}
