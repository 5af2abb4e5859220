/*
 * Wraps one scene object so that callers can search below it and change its button, label or
 * slider without handling those components. The button, label and slider are whatever
 * GetComponentInChildren yields, and their setters do nothing where there is none. Lookups that
 * return this type go through Of, so a mere search can add a component to the object found.
 */
namespace Dravo.Client;

/// <summary>The same helpers as seen from one object, for code that only holds that.</summary>
public sealed class ObjectScriptEx : Component
{
    /// <summary>
    /// Belongs to this component, so callers share stored values only while they hold the same
    /// instance.
    /// </summary>
    private readonly JsonTree m_ps = new();

    public SceneObject? FindSubObject(string name) => Object.FindSubObjectRecursive(name);

    public ObjectScriptEx? FindSubObjectEx(string name) => Of(FindSubObject(name));

    public void SetActive(bool a) => Object.SetActive(a);

    public bool IsActive() => Object.ActiveSelf;

    public int GetSubObjectCount() => Object.ChildCount;

    /// <summary>
    /// Direct children only, with k from 0 to GetSubObjectCount() - 1; FindSubObject searches
    /// deeper.
    /// </summary>
    public SceneObject GetSubObject(int k) => Object.Child(k);

    public ObjectScriptEx? GetSubObjectEx(int k) => Of(GetSubObject(k));

    public JsonTree? GetSubJsonTree(string name) => Object.GetPropController()?.GetSubJsonTree(name);

    public void SetButtonSprite(string name)
    {
        if (FindButton() is { } button) button.NormalSprite = name;
    }

    public void SetButtonEnable(bool e)
    {
        if (FindButton() is { } button) button.IsInteractable = e;
    }

    /// <summary>
    /// False without a button. SetButtonEnable changes only IsInteractable, so a button whose
    /// Enabled is false still counts as disabled after SetButtonEnable(true).
    /// </summary>
    public bool IsButtonEnabled() => FindButton() is { Enabled: true, IsInteractable: true };

    public ObjectScriptEx? FindButtonEx() => Of(FindButton()?.Object);

    public void SetUserData(string name, object? value) => m_ps.SetObject(name, value);

    public object? GetUserData(string name) => m_ps.GetObject(name);

    public string GetLabelText() => FindLabel()?.Text ?? "";

    public void SetLabelText(string text)
    {
        if (FindLabel() is { } label) label.Text = text;
    }

    public Label? FindLabel() => Object.GetComponentInChildren<Label>();

    /// <summary>
    /// Needs a descendant named "Value" that carries the label itself, and logs an error otherwise,
    /// unlike SetLabelText.
    /// </summary>
    public void SetXLabelText(string text)
    {
        if (FindSubObject("Value")?.GetComponent<Label>() is { } label) label.Text = text;
        else Log.Error("XLabel cannot find the label component name 'Value', please check your XLable ");
    }

    /// <summary>
    /// The slider gets a share, not the amount: 30 of 120 sets 0.25.
    /// </summary>
    public void SetProccessBar(float currentValue, float maxValue) => SetProccessBar(currentValue / maxValue);

    public void SetProccessBar(float f)
    {
        if (Object.GetComponentInChildren<Slider>() is { } slider) slider.Value = f;
    }

    public void RemoveAllChildren() => UIMgr.RemoveAllChildren(Object);

    private Button? FindButton() => Object.GetComponentInChildren<Button>();

    /// <summary>
    /// Passes null through, so a failed search gives null and adds nothing.
    /// </summary>
    private static ObjectScriptEx? Of(SceneObject? o) => o?.CheckAddComponent<ObjectScriptEx>();
}
