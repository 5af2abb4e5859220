namespace Dravo.Engine.Ui;

/// <summary>Something that is on or off; a click changes it.</summary>
public sealed class Toggle : Component
{
    private bool _value;

    [Layout]
    public bool Value
    {
        get => _value;
        set => Set(value, notify: true);
    }

    /// <summary>Of several with the same group, only one is on. 0 for none.</summary>
    [Layout]
    public int Group { get; set; }

    /// <summary>Called with the new value. Assigning it replaces what was there.</summary>
    public Action<bool>? Changed { get; set; }

    /// <summary>Shown while the toggle is on.</summary>
    [Layout]
    public SceneObject? Target { get; set; }

    public void Set(bool value, bool notify)
    {
        if (_value == value) return;
        _value = value;
        if (value && Group != 0) SwitchOthersOff();
        Show();
        if (notify && Changed is { } changed) Guard.Run(changed, c => c(value));
    }

    protected internal override void OnStarted() => Show();

    [Message]
    private void OnClick()
    {
        if (Group == 0 || !_value) Value = !_value;
    }

    private void Show()
    {
        if (Object.GetComponent<Widget>() is { } widget) widget.IsSelected = _value;
        if (Object.GetComponentInChildren<ToggleMark>(includeInactive: true)?.Object.GetComponent<Widget>() is { } mark) mark.IsSelected = _value;
        Target?.SetActive(_value);
    }

    private void SwitchOthersOff()
    {
        if (Object.Parent is not { } parent) return;
        foreach (Toggle other in parent.GetComponentsInChildren<Toggle>(includeInactive: true))
            if (other != this && other.Group == Group) other.Value = false;
    }
}

/// <summary>Marks the widget below a toggle that shows whether it is on: a switch or a check box.</summary>
public sealed class ToggleMark : Component;
