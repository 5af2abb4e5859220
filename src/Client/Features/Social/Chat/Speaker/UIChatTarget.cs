/*
 * Shows the speaker of a message and offers to ask him for friendship. Show hands the whole
 * message over as the event's parameters, OnShow keeps it, and UpdateUI draws from it alone,
 * without asking the server. UpdateUI is also the callback of the friend request, so the button is
 * judged anew after it.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Who has said a message.</summary>
[Screen("ChatTargetUI")]
public sealed class UIChatTarget : XUI
{
    private JsonTree m_msg = JsonTree.Empty;

    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI("ChatTargetUI", msg);

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("uid", "n1-3", "name", "Pip", "level", 12, "head_id", "2", "id", "10003", "server_id", "1",
        "server_name", "s_nation_1", "gname", "Seven Spoons", "house", true));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_msg = e.ps;
        UpdateUI();
    }

    private void UpdateUI()
    {
        SceneObject actor = GlobalManager.main_actor!;
        string name = m_msg.GetString("name");
        xWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(m_msg.GetString("head_id")));
        xLabel("name")!.SetTyped(name);
        xLabel("level")!.Text = WidgetEx.LevelOf(m_msg.GetInt("level"));
        xLabel("server")!.SetTextKey(m_msg.GetString("server_name"));
        xLabel("gname")!.SetTyped(Localization.Get(m_msg.GetString("gname")));
        // Caption and number vanish together when the message has no id.
        foreach (string part in (string[])["lbl_id", "id"]) xSubObject(part)!.SetActive(m_msg.GetString("id").Length > 0);
        if (m_msg.GetString("id").Length > 0) xLabel("id")!.Text = m_msg.GetString("id");
        xSubObject("house")!.SetActive(m_msg.GetBool("house"));

        FriendController friends = actor.GetFriendController()!;
        SceneObject add = xSubObject("add_friend")!;
        // A request is offered only to somebody who is no friend yet and whose server_id equals
        // the player's own.
        add.SetActive(friends.GetFriend(m_msg.GetString("uid")) is null && m_msg.GetString("server_id") == actor.GetMainActorController()!.server_id);
        xSubObject("offers")!.SetActive(add.ActiveSelf);
        // The question is a text with markup, so the typed name is escaped before it goes in.
        add.SetListener(() => UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_make_sure_request_add_friend", MarkedText.Escape(name)),
            () => friends.RequestAddFriend(m_msg.GetString("uid"), UpdateUI), null));
    }
}
