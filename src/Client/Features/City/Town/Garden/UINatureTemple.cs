/*
 * Shows for each of three resources the hourly yield with its bonus, and how full the store is.
 */
namespace Dravo.Client;

/// <summary>The Kitchen Garden: wood, water and crystal each hour, until the Larder is full.</summary>
[Screen("NatureTempleUI")]
public sealed class UINatureTemple() : UITownBuilding<NatureTempleRow>(BUILD_TYPE.NATURE_TEMPLE)
{
    protected override void UpdateDetail()
    {
        int lesson = m_townCtrl.PercentOf(CollegeSkillRow.Garden);
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"])
        {
            int hourly = Row.Tree.GetInt($"get_{resource}");
            // Whole numbers drop the fraction: 55 an hour with a lesson of 10 shows + 5, not 5.5.
            xLabel($"get_{resource}")!.Text = WidgetEx.Digits(hourly) + (lesson > 0 ? $" + {WidgetEx.Digits(hourly * lesson / 100)}" : "");
            (int have, int room) = (m_propCtrl.GetInt(resource), Room(resource));
            // The bar stops at 1 when the player has more than fits, while the text shows the true
            // amount. With no room it is 0, which avoids a division by zero.
            Slider shelf = xWidget<Slider>($"have_{resource}")!;
            (shelf.Value, shelf.Text) = (room > 0 ? Math.Min(1, have / (float)room) : 0, $"{WidgetEx.Digits(have)} / {WidgetEx.Digits(room)}");
        }
    }

    private int Room(string resource) => resource switch
    {
        "wood" => m_townCtrl.GetWoodMaxCapacity(),
        "water" => m_townCtrl.GetWaterMaxCapacity(),
        _ => m_townCtrl.GetCrystalMaxCapacity(),
    };
}
