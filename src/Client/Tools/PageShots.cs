/*
 * Opens the sample of each screen that counts as a page, in order of name, on top of a complete
 * sample player in the city, and hands it to the film under its name. Then it goes through further
 * tabs and hands over each as page, tab row and tab.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Every full page that stands in a place of its own, with each of its tabs.</summary>
public static class PageShots
{
    /// <summary>The last tabs of long rows look like the first.</summary>
    private const int MostTabs = 6;

    [Shot("pages")]
    public static Film Pages() => new(Take);

    private static IEnumerator Take(Func<string, IEnumerator> look)
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return SampleScenes.City();
        foreach (string name in Screens.Names.Where(IsPage).Order())
        {
            UIMgr.instance.ResetAllUI();
            Screens.OpenSample(name);
            // Waits at least once, then again until the page is active and no request is awaited;
            // there is no upper limit.
            do yield return new WaitSeconds(1.5f);
            while (!UIMgr.instance.IsUIActive(name) || GlobalManager.requestMgr.isAwaited);
            yield return look(name);
            foreach (UIToggleEx tabs in UIMgr.instance.FindUI(name)!.GetComponentsInChildren<UIToggleEx>())
            {
                // The names are fixed before any tab is switched. The first visible tab is passed
                // over: of eight, the second to the sixth are taken.
                string[] others = [.. tabs.Object.Children.Where(static tab => tab.ActiveSelf).Select(static tab => tab.Name).Skip(1).Take(MostTabs - 1)];
                foreach (string tab in others)
                {
                    if (!tabs.IsAlive()) break;
                    tabs.SetTab(tab, true);
                    do yield return new WaitSeconds(1);
                    while (GlobalManager.requestMgr.isAwaited);
                    yield return look($"{name}-{tabs.Object.Name}-{tab}");
                }
            }
        }
    }

    /// <summary>
    /// Judged by a prototype built from the template, hidden widgets included, so the screen
    /// needn't be opened.
    /// </summary>
    private static bool IsPage(string name) =>
        UiTemplates.Has(name) && UiTemplates.CreatePrototype(name, Screens.TypeOf(name))!
            .GetComponentsInChildren<Widget>(includeInactive: true).Exists(static widget => Skins.IsPlace(widget.Style));
}
