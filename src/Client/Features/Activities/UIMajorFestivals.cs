/*
 * Opens the festival lottery's screen with an empty argument tree.
 */
namespace Dravo.Client;

/// <summary>The festival lottery.</summary>
public sealed class UIMajorFestivals
{
    public static void Show() => UIMgr.instance.ShowUI("MajorFestivalsUI", new JsonTree());
}
