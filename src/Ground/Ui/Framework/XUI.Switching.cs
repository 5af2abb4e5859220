/*
 * Keeps named groups of pages and shows one page of a group while hiding the others, at once or
 * with a fade. Pages must be added to a group before switching, since SwitchUI visits only those.
 */
namespace Dravo.Client;

/// <summary>Pages of one screen of which one is shown.</summary>
public abstract partial class XUI
{
    private readonly Dictionary<string, List<string>> m_switchUIs = [];

    public void AddSwitchUI(string group, string uiName)
    {
        if (!m_switchUIs.TryGetValue(group, out List<string>? pages)) m_switchUIs.Add(group, pages = []);
        pages.Add(uiName);
    }

    public void SwitchUI(string group, string uiName) => SwitchUI(group, uiName, true);

    public void SwitchUI(string group, string uiName, bool instant)
    {
        bool isFound = false;
        foreach (string page in m_switchUIs.GetValueOrDefault(group) ?? [])
        {
            bool isShown = page == uiName;
            isFound |= isShown;
            if (Object.FindSubObjectRecursive(page) is { } go) FadePage(go, isShown, instant);
        }
        // A name outside the group still hides the group's pages before this is logged.
        if (!isFound) Log.Error("can find ui, name:" + uiName);
    }

    private static void FadePage(SceneObject go, bool active, bool instant)
    {
        if (instant)
        {
            go.SetActive(active);
        }
        else if (active)
        {
            go.SetActive(true);
            if (go.GetComponentInChildren<UiElement>() is { } element) element.Alpha = 0;
            // Without this the end of an earlier fade-out would hide the page again.
            TweenAlpha.Begin(go, 0.3f, 1).Finished = null;
        }
        else if (go.ActiveInHierarchy)
        {
            // The page stays active until the fade ends, so for 0.2 seconds it overlaps the new
            // one. A page that is hidden already is skipped.
            TweenAlpha.Begin(go, 0.2f, 0).Finished = () => go.SetActive(false);
        }
    }
}
