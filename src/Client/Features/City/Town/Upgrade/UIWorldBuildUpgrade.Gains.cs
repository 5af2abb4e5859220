/*
 * Fills the upgrade screen's list of gains with one row per column of the building, each showing
 * the value before and after; UpdateMain calls it.
 */
namespace Dravo.Client;

/// <summary>What changes with the next level.</summary>
public sealed partial class UIWorldBuildUpgrade
{
    private void ShowGains(BuildingRow? now, BuildingRow? next)
    {
        // The college's points follow from its level without the table: at level 5 it shows 4 and
        // 5. At the last level next is null, so other buildings show the same value twice.
        List<(string Title, string Before, string After)> gains = m_type == BUILD_TYPE.COLLEGE
            ? [("s_college_add_point", WidgetEx.Digits(m_buildLevel - 1), WidgetEx.Digits(m_buildLevel))]
            : [.. BuildingGains.Of(build_name).Select(gain => (gain.Title, gain.Read(now), gain.Read(next ?? now)))];
        xWidget<XList>("gains")!.Fill(gains, static (row, gain) =>
        {
            XChange change = row.Object.GetComponent<XChange>()!;
            row.GetWidget<Label>("title")!.SetTextKey(gain.Title);
            change.SetChange(gain.Before, gain.After, 1);
        });
    }
}
