/*
 * Shows the club's entry and badge where the club is offered. ShowClub runs at each showing of the
 * hub and listens to three properties; a change in any of them runs ShowYellowDiamond, which reads
 * them all again.
 */
namespace Dravo.Client;

/// <summary>The club of a platform: a way to its gifts, and a badge for members. Elsewhere both stay hidden.</summary>
public sealed partial class UIMain
{
    private void ShowClub()
    {
        if (!YellowDiamondController.IsOffered) return;
        xSubObject("yellow")!.SetActive(true);
        foreach (string told in (string[])["is_yellow_vip", "is_yellow_year_vip", "yellow_vip_level"]) On($"qqinfo.{told}", ShowYellowDiamond);
        ShowYellowDiamond();
    }

    private void ShowYellowDiamond()
    {
        SceneObject badge = xSubObject("yellowDiamond")!;
        bool isMember = m_propCtrl!.GetBool("qqinfo.is_yellow_vip");
        badge.SetActive(isMember);
        // Year and level are filled in for members only; for others the badge is already hidden.
        if (!isMember) return;
        badge.FindSubObjectRecursive("year")!.SetActive(m_propCtrl.GetBool("qqinfo.is_yellow_year_vip"));
        badge.GetWidget<Label>("yellowLevel")!.SetTextKey(m_propCtrl.GetString("qqinfo.yellow_vip_level"));
        badge.SetListener(static () => UITencentYellowDiamond.Show(false));
        UITencentYellowDiamond.Explain(badge);
    }
}
