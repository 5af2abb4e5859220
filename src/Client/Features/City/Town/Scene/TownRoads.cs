namespace Dravo.Client;

/// <summary>The ways from the city into buildings of the castle that have a house of their own.</summary>
internal static class TownRoads
{
    [Road("college", Feature = TownBuilding.Feature)]
    public static void EnterCollege() => GlobalManager.main_actor?.GetTownController()?.GoToUIByBuildType((int)BUILD_TYPE.COLLEGE);

    [Road("nature_temple", Feature = TownBuilding.Feature)]
    public static void EnterGarden() => GlobalManager.main_actor?.GetTownController()?.GoToUIByBuildType((int)BUILD_TYPE.NATURE_TEMPLE);
}
