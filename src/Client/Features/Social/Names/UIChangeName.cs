/*
 * Asks for a new name for the player or a hero and has the server set it. ShowActor and ShowHero
 * pass the kind of name in the event, and OnShow keeps it along with the price. The button and the
 * input field both lead to Ask, which checks the name and the diamonds and, once the player
 * confirms, calls Rename.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>A new name for the player or a hero, at a price.</summary>
[Screen("ChangeNameUI")]
public sealed class UIChangeName : XUI
{
    public enum NAME_TYPE { ACTOR = 0, HERO = 1 }

    private NAME_TYPE m_type;
    private string m_hero_uid = "";
    private int m_need_diamond;

    public UIChangeName() => isNeedGoBack = true;

    private static PropController? Player => GlobalManager.main_actor?.GetPropController();

    /// <summary>
    /// Without a player the purse counts as empty, so a price above 0 cannot be paid.
    /// </summary>
    private bool CanPay => (Player?.GetInt("diamond") ?? 0) >= m_need_diamond;

    public static void ShowActor() => UIMgr.instance.ShowUI("ChangeNameUI", JsonTree.Create("type", NAME_TYPE.ACTOR));

    public static void ShowHero(string hero_uid) => UIMgr.instance.ShowUI("ChangeNameUI", JsonTree.Create("type", NAME_TYPE.HERO, "hero_uid", hero_uid));

    [Sample]
    private static void OpenSample() => ShowActor();

    public override void OnStart()
    {
        base.OnStart();
        xButton("sure").SetListener(Ask);
        xWidget<InputField>("change_name")!.Submitted = _ => Ask();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = e.ps.GetEnum<NAME_TYPE>("type");
        m_hero_uid = e.ps.GetString("hero_uid");
        m_need_diamond = ConfigManager.misc.RenameNeedDiamond;
        xWidget<InputField>("change_name")!.Text = "";
        // Diamonds may be gained or spent while the screen is open; the colour of the price
        // follows.
        Player?.SetPropertyChangeEventListener("diamond", this, _ => ShowPrice());
        ShowPrice();
    }

    private void ShowPrice()
    {
        Label price = xLabel("consume_value")!;
        price.SetInt(m_need_diamond);
        price.TextColour = CanPay ? null : XColorTable.NameToColor("red");
    }

    private void Ask()
    {
        string name = xWidget<InputField>("change_name")!.Text.Trim();
        // The first complaint wins, and an empty text means none. A bad name is reported before a
        // lack of diamonds.
        string complaint = name.Length == 0 ? "s_actor_name_can_not_empty"
            : BadWordManager.Instance.isBadWord(name) ? "s_is_bad_word_tip"
            : CanPay ? "" : "s_no_enough_diamond";
        if (complaint.Length > 0)
        {
            UIMgr.instance.ShowMessage(complaint);
            return;
        }
        // Only the question gets the escaped name; Rename sends it as typed, apart from the
        // trimmed ends.
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_ensure_name", MarkedText.Escape(name), m_need_diamond), () => Rename(name), null);
    }

    /// <summary>The new name comes back with the reply's changes. Until then the player may need another one.</summary>
    private void Rename(string name)
    {
        // The request for a hero carries the new name as "name2", not "name", and needs the hero's
        // uid.
        if (m_type == NAME_TYPE.ACTOR) Ask("/rename/updateActorName", JsonTree.Create("name", name), CloseUI);
        else Ask("/hero/rename_hero", JsonTree.Create("name2", name, "hero_uid", m_hero_uid), CloseUI);
    }
}
