using System.Numerics;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Engine.Ui;

namespace Dravo.Tests.Support;

/// <summary>The player's hand: it presses where a widget is seen, so what lies under something else can't be reached.</summary>
public sealed partial class GameDriver
{
    /// <summary>A widget of an open screen, by its name or a path of names.</summary>
    public SceneObject Widget(string screen, string path)
    {
        SceneObject? ui = UIMgr.instance.FindUI(screen);
        Assert.True(ui is { ActiveInHierarchy: true }, $"{screen} is not open");
        string[] parts = path.Split('/');
        SceneObject? at = ui!.FindSubObjectRecursive(parts[0]);
        for (int i = 1; i < parts.Length && at is not null; i++) at = at.FindSubObjectRecursive(parts[i]);
        return at ?? throw new InvalidOperationException($"{screen} has no {path}");
    }

    /// <summary>Waits until the screen is there and can be touched, and clicks.</summary>
    public void Click(string screen, string path)
    {
        WaitFor(screen);
        SceneObject target = Widget(screen, path);
        Vector3[] corners = target.GetComponentInChildren<Widget>()!.WorldCorners;
        Touch(UiRoot.Current!.ToPixels((corners[0] + corners[2]) / 2));
    }

    /// <summary>Touches the shade beside a pop-up.</summary>
    public void ClickBeside(string screen)
    {
        WaitFor(screen);
        Touch(new Vector2(4, 4));
    }

    private void Touch(Vector2 at)
    {
        World.Input.Report(new InputEvent(InputKind.PointerMove, at));
        World.Input.Report(new InputEvent(InputKind.PointerDown, at));
        Step();
        World.Input.Report(new InputEvent(InputKind.PointerUp, at));
        Step();
    }

    public void Type(string screen, string field, string text) => Widget(screen, field).GetComponent<InputField>()!.Text = text;

    public string TextOf(string screen, string label) => Widget(screen, label).GetComponentInChildren<Label>()!.Text;

    /// <summary>Until a screen has opened and nothing bars the way to it.</summary>
    public void WaitFor(string screen)
    {
        Until(() => UIMgr.instance.FindUI(screen) is { ActiveInHierarchy: true } ui && ui.GetComponent<XUI>()!.IsInitOver()
            && !UIMgr.instance.IsUIActive("NetworkLoadingUI") && !UIMgr.instance.IsUIActive("SceneLoadingUI"), what: screen);
        Run(0.3f); // its opening movement
    }

    public void WaitForState(string state) => Until(() => Root.currentState is { isStartOK: true } now && now.name == state, what: $"state {state}");
}
