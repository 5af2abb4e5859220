/*
 * Lets the player pick a sign and sends it through the guild controller. Show passes the present
 * logo along, a tap on a row replaces m_logo, and btn_change sends what m_logo holds when pressed.
 */
namespace Dravo.Client;

/// <summary>Another sign for the player's guild.</summary>
[Screen("GuildLogoUI")]
public sealed class UIGuildLogo : GuildScreen
{
    private string m_logo = "";

    public UIGuildLogo() => isNeedGoBack = true;

    public static void Show(string logo) => UIMgr.instance.ShowUI("GuildLogoUI", JsonTree.Create("logo", logo));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_logo = e.ps.GetString("logo");
        List<string> all = GuildLogos.All;
        GuildLogos.Fill(xWidget<XList>("IconList")!, all.Contains(m_logo) ? m_logo : all[0], logo => m_logo = logo);
        xButton("btn_change").SetListener(() => GlobalManager.main_actor!.GetGuildController()!.changeLogo(m_logo, CloseUI));
    }
}
