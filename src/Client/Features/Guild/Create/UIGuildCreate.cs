/*
 * Lets the player choose a logo and a name for a guild and hands both to the guild controller. The
 * OK button and submitting the name field both lead to Found. ShowRule runs at each showing and
 * again when level or diamonds change, so the colours of the two requirements keep up with the
 * player.
 */
namespace Dravo.Client;

/// <summary>Founding a guild.</summary>
[Screen("GuildCreateUI")]
public sealed class UIGuildCreate : XUI
{
    private string m_logo = "";

    public UIGuildCreate() => modal = MODAL_TYPE.MODAL;

    public static void Show() => UIMgr.instance.ShowUI("GuildCreateUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_ok").SetListener(Found);
        xWidget<InputField>("name")!.Submitted = _ => Found();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["level", "diamond"], this, ShowRule);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Only an empty choice falls back to the first logo, so one picked earlier on this
        // instance is kept when it is shown again.
        if (m_logo.Length == 0) m_logo = GuildLogos.All[0];
        GuildLogos.Fill(xWidget<XList>("IconList")!, m_logo, logo => m_logo = logo);
        ShowRule();
    }

    private void ShowRule()
    {
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        int level = ConfigManager.misc.UnionCreateNeedLevel;
        int diamonds = ConfigManager.misc.UnionCreateNeedDiamond;
        xLabel("rule")!.Text = Localization.Get("s_union_create_rule", Coloured(level, player.level), Coloured(diamonds, player.diamond));
    }

    /// <summary>
    /// Having exactly enough counts as met: a need of 10 is green with 10 and red with 9.
    /// </summary>
    private static string Coloured(int need, int have) => $"[{(have < need ? "ff0000" : "00ff00")}]{need}[-]";

    private void Found()
    {
        // Trimming comes before the length check, so a name of nothing but spaces gets the message
        // too.
        string name = xWidget<InputField>("name")!.Text.Trim();
        if (name.Length == 0)
        {
            UIMgr.instance.ShowMessage("s_union_name_null_tip");
            return;
        }
        GlobalManager.main_actor!.GetGuildController()!.createGuild(name, m_logo, null);
    }
}
