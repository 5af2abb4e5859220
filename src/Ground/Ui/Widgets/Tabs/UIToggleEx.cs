/*
 * Treats each child that has a button as a tab. Clicks, SetTab and SetClickState go through
 * SwitchTo, which hands every active tab to Toggle; there the look, the page and currentTab
 * change. Click and SetTab remember the old tab before that and can run the listener after it.
 * RefreshTab must have seen a button before its clicks arrive here, so call it when tabs were
 * added after the start.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>A tab bar: of the children exactly the chosen one looks pressed and shows its page.</summary>
public sealed class UIToggleEx : Component
{
    private readonly List<Action> onToggle = [];
    private readonly HashSet<Button> m_hooked = [];

    /// <summary>The tab turned on last.</summary>
    public Button? currentTab { get; private set; }

    /// <summary>The tab before the latest click or choice.</summary>
    public string lastTabName { get; private set; } = "";

    public UIToggleEx SetListener(Action cb)
    {
        // A new listener replaces the old one; they don't add up.
        onToggle.Clear();
        onToggle.Add(cb);
        return this;
    }

    /// <summary>Hooks every tab that is not hooked yet; lists of tabs are built anew while the screen lives.</summary>
    public void RefreshTab()
    {
        m_hooked.RemoveWhere(static button => !button.IsAlive());
        foreach (SceneObject tab in Object.Children)
        {
            if (ButtonOf(tab) is not { } button)
            {
                Log.Error($"the tab bar {Object} has a child without a button: {tab.Name}");
                continue;
            }
            if (!m_hooked.Add(button)) continue;
            button.SetListener(Click);
            button.AutoReverts = false;
        }
    }

    public bool SetTab(string tabName, bool isFireEvent)
    {
        RefreshTab();
        // Must come before SwitchTo, which overwrites currentTab.
        RememberTab();
        // If no active tab has this name, all active ones are turned off, while currentTab keeps
        // its old value.
        bool isFound = SwitchTo(tab => tab.Name == tabName);
        if (!isFound) Log.Error("can not find the tab, tab name:" + tabName);
        if (isFireEvent) RunCallbacks();
        return isFound;
    }

    /// <summary>Only the looks.</summary>
    public void SetClickState(string tabName) => SwitchTo(tab => tab.Name == tabName);

    public bool SetTabEnable(string tabName, bool b)
    {
        if (FindTab(tabName) is not { } button) return false;
        // Enabling touches the look only if the tab is Disabled, so a chosen tab that is enabled
        // again stays pressed.
        if (!b) button.SetState(ButtonState.Disabled, force: true);
        else if (button.State == ButtonState.Disabled) button.SetState(ButtonState.Normal, force: true);
        button.IsInteractable = b;
        return true;
    }

    public bool SetTabState(string tabName, bool isPress)
    {
        // Affects only the look of this one button: its page, the other tabs and currentTab stay
        // as they are.
        if (FindTab(tabName) is not { } button) return false;
        if (isPress && button.State != ButtonState.Disabled) button.SetState(ButtonState.Pressed, force: true);
        return true;
    }

    public void Click()
    {
        RememberTab();
        // Relies on Button.Current being the clicked button, so this has to run as a button's
        // listener.
        Button? clicked = Button.Current;
        SwitchTo(tab => ButtonOf(tab) == clicked);
        RunCallbacks();
    }

    public void Toggle(Button btn, bool state)
    {
        btn.ToggleTarget?.SetActive(state);
        if (state)
        {
            btn.SetState(ButtonState.Pressed, force: true);
            // Turning a tab off leaves currentTab alone, so the result doesn't depend on whether
            // the old or the new tab comes first among the children.
            currentTab = btn;
        }
        else if (btn.State != ButtonState.Disabled)
        {
            btn.SetState(ButtonState.Normal, force: true);
        }
    }

    /// <summary>A bar on which the screen has chosen nothing begins with its first tab.</summary>
    protected override void OnStarted()
    {
        RefreshTab();
        // A tab chosen before the start is kept. The default tab is switched on without running
        // the listener.
        if (!currentTab.IsAlive() && Object.Children.FirstOrDefault(static tab => tab.ActiveSelf) is { } first) SwitchTo(tab => tab == first);
    }

    private bool SwitchTo(Func<SceneObject, bool> isChosen)
    {
        bool isFound = false;
        // Toggle shows and hides pages while this runs; the copy keeps the loop steady should the
        // children change.
        foreach (SceneObject tab in Object.Children.ToArray())
        {
            // A hidden tab neither matches nor changes, so SetTab returns false for its name.
            if (!tab.ActiveSelf) continue;
            bool isOn = isChosen(tab);
            isFound |= isOn;
            if (ButtonOf(tab) is { } button) Toggle(button, isOn);
        }
        return isFound;
    }

    private void RememberTab()
    {
        if (currentTab.IsAlive()) lastTabName = currentTab.Name;
    }

    private void RunCallbacks()
    {
        // The copy lets a callback call SetListener, which would otherwise change the list during
        // the loop and make it throw.
        foreach (Action callback in onToggle.ToArray()) callback();
    }

    private Button? FindTab(string tabName)
    {
        if (Object.Find(tabName) is { } tab) return ButtonOf(tab);
        Log.Error("can not find the tab, tab name:" + tabName);
        return null;
    }

    /// <summary>
    /// Inactive buttons are included, so that RefreshTab can hook a hidden tab before it is shown.
    /// </summary>
    private static Button? ButtonOf(SceneObject tab) => tab.GetComponentInChildren<Button>(includeInactive: true);
}
