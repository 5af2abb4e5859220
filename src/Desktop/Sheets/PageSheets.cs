using Dravo.Desktop.Shots;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>The places in which full pages stand, from the scenes <c>page_*</c>. <c>tools/backdrops/make</c> takes them for the game itself.</summary>
public static class PageSheets
{
    [Shot("page-arena")]
    public static WorldShot Arena() => Picture("arena");

    [Shot("page-camp")]
    public static WorldShot Camp() => Picture("camp");

    [Shot("page-cup")]
    public static WorldShot Cup() => Picture("cup");

    [Shot("page-garden")]
    public static WorldShot Garden() => Picture("garden");

    [Shot("page-hall")]
    public static WorldShot Hall() => Picture("hall");

    [Shot("page-kitchen")]
    public static WorldShot Kitchen() => Picture("kitchen");

    [Shot("page-market")]
    public static WorldShot Market() => Picture("market");

    [Shot("page-pantry")]
    public static WorldShot Pantry() => Picture("pantry");

    [Shot("page-study")]
    public static WorldShot Study() => Picture("study");

    [Shot("page-treasury")]
    public static WorldShot Treasury() => Picture("treasury");

    /// <summary>Long enough for steam to rise.</summary>
    private static WorldShot Picture(string place) => new("page_" + place, static (_, _) => { }, 5);
}
