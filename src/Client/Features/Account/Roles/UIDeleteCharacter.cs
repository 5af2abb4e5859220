/*
 * Asks for a typed confirmation and then has the main actor's controller unbind the role. Show
 * passes the role and an optional callback, and OnShow keeps both for Delete. The rest happens
 * only when UnBindActor calls back: ImmigrationSelectServerUI gets its GetAllRoleList event, the
 * caller is notified and the window closes.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Gives up a role for good, after the player has typed the word for it.</summary>
[Screen("DeleteCharacterUI")]
public sealed class UIDeleteCharacter : XUI
{
    private JsonTree role_data = JsonTree.Empty;
    private Action? m_cb;

    public static void Show(JsonTree role, Action? cb) => UIMgr.instance.ShowUI("DeleteCharacterUI", JsonTree.Create("role", role, "cb", cb));

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("uid", "", "name", "Rowan of the Long Table", "level", "42", "nation_id", "1"), null);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Btn").SetListener(Delete);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        role_data = e.ps.GetSubJsonTree("role") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as Action;
        // Emptied at each showing, so a word typed for one role can't confirm the next.
        xWidget<InputField>("confirm")!.Text = "";
        // The name is escaped so that characters in it aren't read as markup.
        xLabel("Tip")!.Text = Localization.Get("s_del_actor_prompt",
            NationMgr.instance.GetNationName(role_data.GetString("nation_id")), MarkedText.Escape(role_data.GetString("name")), role_data.GetString("level"));
    }

    private void Delete()
    {
        // Only these two spellings pass; "Del" is refused.
        if (xWidget<InputField>("confirm")!.Text is not ("del" or "DEL"))
        {
            UIMgr.instance.ShowMessage("s_error_input");
            return;
        }
        GlobalManager.main_actor?.GetMainActorController()?.UnBindActor(role_data.GetString("uid"), () =>
        {
            UIMgr.instance.OnEvent("ImmigrationSelectServerUI", "GetAllRoleList", null);
            m_cb?.Invoke();
            CloseUI();
        });
    }
}
