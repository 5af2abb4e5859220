/*
 * Asks for a new guild name, checks it and the player's diamonds, and sends it after he has
 * confirmed the price. The button and the input field's Submitted both lead to __change_name. The
 * price is read once at the start and used for the label, its colour, the check and the question.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Another name for the player's guild, at a price.</summary>
[Screen("GuildChangeNameUI")]
public sealed class UIGuildChangeName : GuildScreen
{
    private int m_price;

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    public static void Show() => UIMgr.instance.ShowUI("GuildChangeNameUI");

    public override void OnStart()
    {
        base.OnStart();
        m_price = ConfigManager.misc.RenameUnionNameNeedDiamond;
        xLabel("UseCount")!.Text = WidgetEx.Times(m_price);
        xButton("btn_ok").SetListener(__change_name);
        xWidget<InputField>("input")!.Submitted = _ => __change_name();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Player.SetPropertyChangeEventListener("diamond", this, _ => __update_diamond());
        __update_diamond();
    }

    /// <summary>
    /// Having exactly the price is enough: at a price of 100, 99 diamonds give red and 100 give
    /// white.
    /// </summary>
    private void __update_diamond() =>
        xLabel("UseCount")!.TextColour = XColorTable.NameToColor(Player.GetInt("diamond") < m_price ? "red" : "white");

    private void __change_name()
    {
        string name = xWidget<InputField>("input")!.Text.Trim();
        if (name.Length == 0) UIMgr.instance.ShowMessage("s_input_is_empty");
        else if (Player.GetInt("diamond") < m_price) UIMgr.instance.ShowMessage("s_no_enough_diamond");
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_ensure_name", MarkedText.Escape(name), m_price), () => Change(name), null);
    }

    /// <summary>
    /// The callback also runs when the guild cannot be read again afterwards, because the change
    /// itself has been made by then.
    /// </summary>
    private void Change(string name) => GlobalManager.main_actor!.GetGuildController()!.changeName(name, () =>
    {
        UIMgr.instance.ShowMessage("s_change_team_name_sure");
        CloseUI();
    });
}
