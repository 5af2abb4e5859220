using System.Reflection;

namespace Dravo.Tests.Ui;

/// <summary>A hand on every screen of a player who owns everything: it presses, holds, draws and lets go as a player's does.</summary>
[Collection("client")]
[TakesLong]
public sealed class HandTests
{
    private const float Draw = 60;

    /// <summary>Longer than a held button waits before it begins.</summary>
    private const float Held = 1.5f;

    private readonly List<string> _faults = [];

    private GameDriver Game { get; set; } = null!;

    [Fact]
    public void Whatever_can_be_drawn_or_held_follows_the_hand()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        Game = player.Game;
        player.Do(SampleScenes.City());
        Dictionary<string, int> tried = [];
        foreach (string screen in Screens.Names.Order(StringComparer.Ordinal))
        {
            // Each of a kind that a screen has; a scroll view comes last, since it takes the others along.
            Try<XModelPreviewer>(screen, TryFigure, tried);
            Try<Slider>(screen, TrySlider, tried);
            Try<XRepeatButton>(screen, TryHeldButton, tried);
            Try<ScrollBar>(screen, TryBar, tried);
            Try<ScrollView>(screen, TryRow, tried);
            Game.TakeErrors();
        }
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults\n{string.Join('\n', _faults)}");
        foreach ((string kind, int count) in tried) Assert.True(count > 2, $"only {count} of {kind}");
    }

    /// <summary>Only the row around a widget gets its drags, unless the widget says that it takes them.</summary>
    [Fact]
    public void Every_widget_that_listens_for_drags_takes_them()
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        Type[] listeners = [.. Floors.All.Append(typeof(Widget).Assembly).Distinct().SelectMany(static floor => floor.GetTypes())
            .Where(static type => type.GetMethod("OnDrag", Own)?.IsDefined(typeof(MessageAttribute)) == true)];
        Assert.Contains(typeof(ScrollBar), listeners);
        // The camera gets what nobody else takes.
        Assert.DoesNotContain(listeners, static type => type != typeof(ScrollView) && type != typeof(CameraController) && type.GetProperty("TakesDrags", Own) is null);
    }

    private void Try<T>(string screen, Func<T, string?> touch, Dictionary<string, int> tried) where T : Component
    {
        if (!Open(screen)) return;
        foreach (T one in UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<T>())
        {
            if (!one.IsAlive() || !one.Object.ActiveInHierarchy) continue;
            tried.TryAdd(typeof(T).Name, 0);
            string name = one.Object.Path;
            if (touch(one) is not { } result) continue;
            tried[typeof(T).Name]++;
            if (result.Length > 0) _faults.Add($"{screen}: {name} {result}");
        }
    }

    private bool Open(string screen)
    {
        UIMgr.instance.ResetAllUI();
        Screens.OpenSample(screen);
        bool isOpen = Game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver());
        Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
        Game.Run(0.5f);
        return isOpen && UIMgr.instance.IsUIActive(screen);
    }

    /// <returns>None where a hand can't reach it.</returns>
    private static Vector2? PlaceOf(SceneObject widget)
    {
        if (!widget.ActiveInHierarchy || widget.GetComponent<Widget>() is null) return null;
        Vector2 at = PlayerHand.PlaceOf(widget);
        return UiInput.Pick(at) == widget ? at : null;
    }

    private string? TryFigure(XModelPreviewer preview)
    {
        if (PlaceOf(preview.Object) is not { } at || !Game.Waits(() => preview.figure is not null, seconds: 1)) return null;
        if (ScrollView.At(preview.Object) is { } view && view.Progress(view.CanMoveHorizontally).Share < 1) return null; // there it is the list that moves
        Quaternion before = preview.figure!.LocalRotation;
        Game.Drag(at, at + new Vector2(Draw, 0));
        return preview.figure is { } figure && figure.LocalRotation == before ? "can't be turned" : "";
    }

    private string? TrySlider(Slider slider)
    {
        if (!slider.IsDraggable || PlaceOf(slider.Object) is not { } at) return null;
        float before = slider.Value;
        Game.Drag(at, at + new Vector2(Draw, 0));
        float after = slider.Value;
        Game.Drag(at, at - new Vector2(Draw, 0));
        return before == after && after == slider.Value ? "can't be drawn" : "";
    }

    private string? TryBar(ScrollBar bar)
    {
        ScrollView view = ScrollView.At(bar.Object.Parent)!;
        if (view.Progress(isHorizontal: false).Share >= 1 || PlaceOf(bar.Object) is not { } at) return null;
        Vector3 before = view.Object.LocalPosition;
        Game.Drag(at, at - new Vector2(0, Draw));
        return view.Object.LocalPosition == before ? "can't be drawn" : "";
    }

    /// <summary>It stops when the pointer leaves or draws, and has done its work when the player lets go.</summary>
    private string? TryHeldButton(XRepeatButton button)
    {
        if (PlaceOf(button.Object) is null) return null;
        (int ticks, int clicks) = (0, 0);
        button.SetListener(_ => ticks++);
        TouchEvents.Of(button.Object).Click = _ => clicks++;
        button.Object.GetComponent<Button>()?.Clicked.Clear();
        List<string> faults = [];

        Hold(Vector2.Zero);
        if (PlaceOf(button.Object) is null) return null; // the screen has closed by itself
        if (ticks == 0) faults.Add("does nothing while it is held");
        if (clicks > 0) faults.Add("clicks once more when it is let go");
        if (Hold(new Vector2(0, 2 * Draw)) is > 0 and var gone) faults.Add($"goes on {gone} times when the pointer has left");
        if (Hold(new Vector2(0, 12)) is > 0 and var drawn) faults.Add($"works {drawn} times while it is drawn");
        return string.Join(", ", faults);

        // How often it works once the pointer has gone there.
        int Hold(Vector2 away)
        {
            Game.Run(Held); // a list that was drawn comes back
            if (PlaceOf(button.Object) is not { } at) return 0;
            Game.PressAt(at);
            if (away != Vector2.Zero) Game.DrawTo(at + away);
            int before = ticks;
            Game.Run(Held);
            Game.LetGo();
            return ticks - before;
        }
    }

    /// <summary>Wherever the hand takes a row, the row follows; and once it rests, it stays below the pointer.</summary>
    private string? TryRow(ScrollView view)
    {
        List<SceneObject> kinds = [.. Reachable(view).DistinctBy(static o => o.Name)];
        if (kinds.Count == 0) return null;
        Vector2 ahead = view.CanMoveHorizontally ? new Vector2(-4 * Draw, 0) : new Vector2(0, 4 * Draw);
        bool isLonger = view.Progress(view.CanMoveHorizontally).Share < 1;
        foreach (SceneObject one in kinds)
        {
            if (PlaceOf(one) is not { } at || one.GetComponent<InputField>() is not null || one.GetComponent<Slider>() is { IsDraggable: true }) continue;
            Vector3 before = view.Object.LocalPosition;
            Game.PressAt(at);
            Game.DrawTo(at + ahead);
            bool hasMoved = view.Object.LocalPosition != before;
            Game.LetGo();
            if (isLonger && !hasMoved) return $"isn't moved by {one.Name}";
            Game.Run(1.5f);
            Vector3 rest = view.Object.LocalPosition;
            Game.PointAt(at);
            Game.Step(10);
            if (Vector3.Distance(view.Object.LocalPosition, rest) > 1) return "moves away under the pointer that has come to press what is there";
            // Back, so that the next one is in view.
            view.ResetPosition();
            Game.Step(2);
        }
        return "";
    }

    private static IEnumerable<SceneObject> Reachable(ScrollView view) =>
        view.Object.GetComponentsInChildren<TouchArea>().Select(static area => area.Object).Where(static o => PlaceOf(o) is not null);
}
