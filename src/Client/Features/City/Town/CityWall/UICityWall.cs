namespace Dravo.Client;

/// <summary>The wall, which softens every blow against the castle's defenders.</summary>
[Screen("CityWallUI")]
public sealed class UICityWall() : UITownBuilding<CityWallRow>(BUILD_TYPE.CITY_WALL)
{
    protected override void UpdateDetail() => xLabel("dmg_decr")!.Text = LocalizationMgr.Habits.Percent(Row.DmgDecr, "0.00");
}
