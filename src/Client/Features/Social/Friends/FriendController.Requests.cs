/*
 * Sends the player's wishes about friends to the server under "/friend/" and runs the caller's
 * callback after the reply. Several methods check the local state first; if that fails they show a
 * message, send nothing and leave the callback alone. Send serves the requests that need only a
 * uid, and Tell joins a success message to the callback. Screens usually pass their UpdateUI, so
 * they redraw with the new state.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>What the player asks of his friends. A callback runs when it has happened.</summary>
public sealed partial class FriendController
{
    /// <summary>
    /// The size goes by the level of whoever receives: GiveStamina passes the friend's level,
    /// TakeStamina the player's own.
    /// </summary>
    private static int GiftFor(int level) => Friendship.GiftFor(ConfigManager.tables, level);

    public void RequestAddFriend(string uid, Action? cb)
    {
        // A full list is refused here, without asking the server.
        if (isFriendCountMax) UIMgr.instance.ShowMessage("s_error_friend_count_is_max");
        else Send("requestAddFriend", uid, () =>
        {
            // Two who ask each other are friends at once.
            UIMgr.instance.ShowMessage(GetFriend(uid) is null ? "s_request_add_friend_success" : "s_are_friends_now");
            cb?.Invoke();
        });
    }

    public void CancelRequestAddFriend(string uid, Action? cb) => Send("cancelRequestAddFriend", uid, cb);

    public void DelFriend(string uid, Action? cb) => Send("delFriend", uid, cb);

    public void AgreeAddFriend(string uid, Action? cb) => Send("agreeAddFriend", uid, cb);

    public void RefuseAddFriend(string uid, Action? cb) => Send("refuseAddFriend", uid, cb);

    public void ClearAllRequest(Action? cb) => Server.Ask("/friend/clearAllAddFriendRequest", null, () => cb?.Invoke());

    public void GiveStamina(string uid, Action? cb)
    {
        // Looked up once before the request; the check and the success message both use this
        // entry.
        JsonTree friend = GetFriend(uid) ?? JsonTree.Empty;
        if (!IsCanGiveStamina(friend)) UIMgr.instance.ShowMessage("s_error_give_stamina_tomorrow");
        else Send("giveStamina", uid, () => Tell(cb, "s_give_friend_stamina_success", MarkedText.Escape(friend.GetString("name")), GiftFor(friend.GetInt("level"))));
    }

    public void GiveAllStamina(Action? cb)
    {
        // HasVip explains a refusal itself, so nothing more is needed when it says no.
        if (HasVip("friend_give_all_stamina_vip_level"))
            Server.Ask("/friend/giveAllStamina", null, reply => Tell(cb, "s_give_n_friend_stamina", reply.GetInt("count")));
    }

    public void TakeStamina(string uid, Action? cb)
    {
        if (!IsCanTakeStamina(GetFriend(uid) ?? JsonTree.Empty))
        {
            UIMgr.instance.ShowMessage("s_error_stamina_had_get");
            return;
        }
        Server.Ask("/friend/takeStamina", JsonTree.Create("uid", uid), () =>
        {
            // Without a callback there is no tip either; the request has been carried out all the
            // same.
            if (cb is null) return;
            UIFlowTip.FlowGetResourceTip("stamina", Vector3.Zero, GiftFor(GlobalManager.main_actor!.GetMainActorController()!.level), "flow_resource_tip");
            cb();
        }, ExplainLimit);
    }

    public void TakeAllStamina(Action? cb)
    {
        if (HasVip("friend_take_all_stamina_vip_level"))
            Server.Ask("/friend/takeAllStamina", null, reply =>
                Tell(cb, reply.GetInt("count") > 0 ? "s_take_n_friend_stamina" : "s_take_no_friend_stamina", reply.GetInt("count")), ExplainLimit);
    }

    /// <summary>
    /// The callback runs only for a player who was found. A reply without "info" brings a message
    /// with the escaped name instead.
    /// </summary>
    public void SearchFriend(string name, Action<JsonTree>? cb) => Server.Ask("/friend/searchFriend", JsonTree.Create("name", name), reply =>
    {
        if (reply.GetSubJsonTree("info") is { } found) cb?.Invoke(found);
        else UIMgr.instance.ShowMessage(Localization.Get("s_can_not_found_user", MarkedText.Escape(name)));
    });

    /// <summary>Finds somebody and asks him, if the player means it.</summary>
    public void SearchFriendAndFriend(string name_or_id, Action? cb)
    {
        // The first complaint that fits is shown, and the search is not sent. Only the player's
        // own name is caught here; if he types his number, the uid in the reply gives him away
        // below.
        string? complaint = isFriendCountMax ? "s_error_friend_count_is_max"
            : isRequestFriendCountMax ? "s_error_request_friend_count_is_max"
            : name_or_id == m_propCtrl.GetString("name") ? "s_error_can_not_add_yourself_as_friend" : null;
        if (complaint is not null)
        {
            UIMgr.instance.ShowMessage(complaint);
            return;
        }
        // From here on the uid decides, not what was typed. The callback is passed on to
        // RequestAddFriend, so it runs only after the player has agreed and the request has
        // succeeded.
        SearchFriend(name_or_id, found =>
        {
            string uid = found.GetString("uid");
            // A friend's name may be somebody else's here, where he has moved away.
            if (uid == m_propCtrl.GetString("uid")) UIMgr.instance.ShowMessage("s_error_can_not_add_yourself_as_friend");
            else if (GetFriend(uid) is not null) UIMgr.instance.ShowMessage("s_error_is_your_friend");
            else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_make_sure_request_add_friend", MarkedText.Escape(found.GetString("name"))), () => RequestAddFriend(uid, cb), null);
        });
    }

    public void RefreshSuggestedFriend(Action? cb)
    {
        if (!IsCanRefresh()) UIMgr.instance.ShowMessage("s_error_refresh_later");
        else Server.Ask("/friend/refreshSuggestFriends", null, () => cb?.Invoke());
    }

    public void TakeBrokerage(Action? cb)
    {
        // Read before the request, so that the tip shows the sum that was there when the player
        // asked, whatever brokerage holds after the reply.
        int money = brokerage;
        Server.Ask("/friend/takeBrokerage", null, () =>
        {
            if (cb is null) return;
            UIFlowTip.FlowGetResourceTip("money", Vector3.Zero, money, "flow_resource_tip");
            cb();
        });
    }

    /// <param name="msg">"opponent_uid".</param>
    public void isCanFriendCombat(JsonTree msg, Action? cb) => Server.Ask("/friend/isCanFriendCombat", msg, reply =>
    {
        // Set before the callback, because the friend list reads Opponent when it starts the
        // battle. A reply without an opponent leaves an empty tree, not the one of the last
        // challenge.
        Opponent = reply.GetSubJsonTree("opponent") ?? new JsonTree();
        cb?.Invoke();
    });

    /// <summary>
    /// The method is the last part of the path: "delFriend" goes to "/friend/delFriend".
    /// </summary>
    private static void Send(string method, string uid, Action? cb) =>
        Server.Ask("/friend/" + method, JsonTree.Create("uid", uid), () => cb?.Invoke());

    /// <summary>
    /// A caller without a callback gets no message either. The message comes before the callback.
    /// </summary>
    private static void Tell(Action? cb, string text, params object[] words)
    {
        if (cb is null) return;
        UIMgr.instance.ShowMessage(Localization.Get(text, words));
        cb();
    }

    /// <summary>
    /// Compares the player's level with the one set under this key and shows the needed level if
    /// his is too low. Reaching it exactly is enough: if 3 is needed, 3 passes and 2 gets the tip.
    /// </summary>
    private bool HasVip(string key)
    {
        int level = ConfigManager.misc.Tree.GetInt(key);
        bool has = m_propCtrl.GetInt("vip_level") >= level;
        if (!has) UIMgr.instance.ShowMessage(Localization.Get("s_friend_open_vip_tip", level));
        return has;
    }

    /// <summary>
    /// One error takes maxFriendCount as an argument for its text and is localized here; all others
    /// go to ShowMessage as they came.
    /// </summary>
    private void ExplainLimit(string error) => UIMgr.instance.ShowMessage(
        error == "s_error_take_stamina_tomorrow" ? Localization.Get(error, maxFriendCount) : error);
}
