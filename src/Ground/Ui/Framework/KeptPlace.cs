using System.Numerics;

namespace Dravo.Client;

/// <summary>Where the player is on a screen: the tabs that he has chosen, and how far he has scrolled.</summary>
internal sealed class KeptPlace(SceneObject screen)
{
    private readonly (UIToggleEx Bar, string Tab)[] m_tabs =
        [.. screen.GetComponentsInChildren<UIToggleEx>().Where(static bar => bar.currentTab.IsAlive()).Select(static bar => (bar, bar.currentTab!.Name))];

    private readonly (ScrollView View, Vector3 Place)[] m_scrolled =
        [.. screen.GetComponentsInChildren<ScrollView>().Select(static view => (view, view.Object.LocalPosition))];

    /// <summary>After the screen has begun anew. What is no longer there is let go.</summary>
    public void GoBack()
    {
        foreach (var (bar, tab) in m_tabs)
            if (bar.IsAlive()) bar.GoBackTo(tab);
        foreach (var (view, place) in m_scrolled)
        {
            if (!view.IsAlive()) continue;
            Vector3 by = place - view.Object.LocalPosition;
            view.Move(new Vector2(by.X, by.Y));
            view.Restrict(instant: true);
        }
    }
}
