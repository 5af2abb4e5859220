using System.Diagnostics;

namespace Dravo.Client;

/// <summary>
/// Plays for a player who isn't there: presses where a widget is seen, so what lies under something else can't be reached.
/// </summary>
public static class PlayerHand
{
    /// <summary>Seconds that a screen may take to come, by the game's clock and by the real one: a quick game outruns its loading.</summary>
    private const float Patience = 60;

    /// <summary>Opening movements are over then.</summary>
    private const float OpeningTime = 0.3f;

    /// <summary>A widget of an open screen by a path of names, each somewhere below the one before.</summary>
    public static SceneObject Find(string screen, string path)
    {
        if (UIMgr.instance.FindUI(screen) is not { ActiveInHierarchy: true } at) throw new InvalidOperationException($"{screen} is not open");
        foreach (string part in path.Split('/'))
            at = at.FindSubObjectRecursive(part) ?? throw new InvalidOperationException($"{screen} has no {path}");
        return at;
    }

    /// <summary>The middle of a widget in pixels.</summary>
    public static Vector2 PlaceOf(SceneObject widget)
    {
        Vector3[] corners = widget.GetComponentInChildren<Widget>()!.WorldCorners;
        return UiRoot.Current!.ToPixels((corners[0] + corners[2]) / 2);
    }

    /// <summary>The screen is there and nothing that loads bars the way to it.</summary>
    public static bool IsReady(string screen) =>
        UIMgr.instance.FindUI(screen) is { ActiveInHierarchy: true } ui && ui.GetComponent<XUI>() is { IsUnseen: false } xui && xui.IsInitOver()
        && !UIMgr.instance.IsUIActive("NetworkLoadingUI") && !UIMgr.instance.IsUIActive("SceneLoadingUI");

    public static void Type(string screen, string field, string text) => Find(screen, field).GetComponent<InputField>()!.Text = text;

    /// <summary>The button of the open message box at a place, counted from 0.</summary>
    public static SceneObject Answer(int index) => Find("MessageBox", "btnList").Child(index);

    public static IEnumerator WaitFor(string screen)
    {
        yield return Until(() => IsReady(screen), screen);
        yield return new WaitSeconds(OpeningTime);
    }

    public static IEnumerator Click(string screen, string path)
    {
        yield return WaitFor(screen);
        yield return Click(Find(screen, path));
    }

    public static IEnumerator ClickAnswer(int index)
    {
        yield return WaitFor("MessageBox");
        yield return Click(Answer(index));
    }

    public static IEnumerator Until(Func<bool> holds, string what)
    {
        GameClock clock = World.Current.Clock;
        (double start, long realStart) = (clock.UnscaledTime, Stopwatch.GetTimestamp());
        while (!holds())
        {
            if (clock.UnscaledTime - start > Patience && Stopwatch.GetElapsedTime(realStart).TotalSeconds > Patience) throw new TimeoutException($"{what} has not come");
            yield return null;
        }
    }

    /// <summary>Touches the shade beside a pop-up.</summary>
    public static IEnumerator ClickBeside(string screen)
    {
        yield return WaitFor(screen);
        yield return Touch(new Vector2(4, 4));
    }

    public static IEnumerator Click(SceneObject widget) => Touch(PlaceOf(widget));

    /// <param name="at">In pixels.</param>
    public static IEnumerator Touch(Vector2 at)
    {
        PlayerInput input = World.Current.Input;
        input.Report(new InputEvent(InputKind.PointerMove, at));
        input.Report(new InputEvent(InputKind.PointerDown, at));
        yield return null;
        yield return null;
        input.Report(new InputEvent(InputKind.PointerUp, at));
        yield return null;
    }
}
