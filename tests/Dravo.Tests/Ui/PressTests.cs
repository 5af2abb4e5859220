using Dravo.Engine.Ui;

namespace Dravo.Tests.Ui;

/// <summary>Lays beside each other what one sees and what takes a press there, on all screens and over the city.</summary>
[Collection("client")]
[TakesLong]
public sealed class PressTests
{
    /// <summary>Between two presses, and how far beside a thing one still means it; in design pixels.</summary>
    private const float Step = 12, Beside = 20;

    private const float Nearest = -20;

    private readonly HashSet<string> _faults = [];
    private int _presses;

    [Fact]
    public void A_press_reaches_what_one_sees_there()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        foreach (string screen in Screens.Names.Order(StringComparer.Ordinal))
        {
            UIMgr.instance.ResetAllUI();
            Screens.OpenSample(screen);
            if (!player.Game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver())) continue;
            player.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
            player.Game.Run(1);
            player.Game.TakeErrors();
            if (UIMgr.instance.FindUI(screen) is not { ActiveInHierarchy: true } ui) continue;
            foreach (TouchArea area in ui.GetComponentsInChildren<TouchArea>().Where(static area => area.Enabled)) LookBeside(area);
            foreach (Widget plate in ui.GetComponentsInChildren<Widget>().Where(static widget => widget.Skin?.Paint is not null && IsSeen(widget))) LookAtCard(plate);
            if (screen != "MainUI") continue;
            // The nearer the camera, the more houses lie below the hub's bars.
            ((CameraCityState)GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!.current_state!).Pitch(Nearest);
            player.Game.Run(1);
            foreach (Widget plate in ui.GetComponentsInChildren<Widget>().Where(static widget => (widget.Skin?.Paint is not null && IsSeen(widget)) || IsBar(widget))) LookThrough(plate);
        }
        Assert.True(_presses > 5000, $"only {_presses} presses");
        Assert.True(_faults.Count == 0, $"{_faults.Count} faults\n{string.Join('\n', _faults)}");
    }

    /// <summary>Where it shows nothing it must not stand in the way of what one sees.</summary>
    private void LookBeside(TouchArea area)
    {
        // A page as a whole may take clicks everywhere, and a list passes them on.
        if (area.Object.GetComponent<Widget>() is not { IsVisible: true } whole || area.Object.GetComponent<ScrollLayout>() is not null) return;
        if (whole.Width > UiRoot.Current!.Size.X * 0.95f && whole.Height > UiRoot.Current.Size.Y * 0.95f) return;
        Widget[] seen = [.. area.Object.GetComponentsInChildren<Widget>().Where(IsSeen)];
        foreach (Vector3 at in Places(whole))
            if (!Array.Exists(seen, widget => IsNear(widget, at)) && Taker(at) == area.Object && Behind(area, at) is { } meant)
                _faults.Add($"{area.Object.Path} isn't seen and takes presses from {meant}");
    }

    /// <summary>Where one thing on it answers and fills most of it, one presses the card.</summary>
    private void LookAtCard(Widget card)
    {
        if (card.Object.GetComponentsInChildren<TouchArea>().Where(static area => area.Enabled && Does(area.Object)).ToArray() is not [var only] || only.Object == card.Object) return;
        Widget part = only.Object.GetComponent<Widget>()!;
        if (part.Skin?.Button is null && part.Width * part.Height * 3 > card.Width * card.Height && Places(card).Any(at => !IsNear(part, at) && Taker(at) is { } taker && !Does(taker)))
            _faults.Add($"of the {card.Style} {card.Object.Path} only {part.Object.Path[card.Object.Path.Length..]} answers");
    }

    /// <summary>Buttons in a row or column: whoever misses one of them by a hair means no house.</summary>
    private static bool IsBar(Widget widget) =>
        widget.IsVisible && widget.Object.Name != "Plates" && widget.Object.Children.Count(static child => child.ActiveSelf && child.GetComponent<Button>() is not null) > 2;

    private void LookThrough(Widget plate)
    {
        foreach (Vector3 at in Places(plate))
            if (Taker(at) is { } taker && HouseAt(taker, at) is { } house) _faults.Add($"a press on the {plate.Style} {plate.Object.Path} opens {house}");
    }

    private static IEnumerable<Vector3> Places(Widget widget)
    {
        Vector3[] corners = widget.WorldCorners;
        for (float x = corners[0].X + Step / 2; x < corners[2].X; x += Step)
            for (float y = corners[0].Y + Step / 2; y < corners[2].Y; y += Step) yield return new Vector3(x, y, 0);
    }

    private SceneObject? Taker(Vector3 at)
    {
        _presses++;
        return UiInput.Pick(UiRoot.Current!.ToPixels(at));
    }

    private string? Behind(TouchArea area, Vector3 at)
    {
        area.Enabled = false;
        SceneObject? next = Taker(at);
        area.Enabled = true;
        return next is null ? null : HouseAt(next, at) ?? (Does(next) ? next.Path : null);
    }

    private static string? HouseAt(SceneObject taker, Vector3 at) =>
        taker.GetComponent<UIEventForward>() is null ? null : GlobalManager.Raycast("3DUI", GlobalManager.mainCamera!.ScreenPointToRay(UiRoot.Current!.ToPixels(at)), out _)?.Name;

    private static bool Does(SceneObject o) => o.GetComponent<TouchEvents>() is { Click: not null } or { Press: not null } || o.GetComponent<Button>() is { IsInteractable: true, Clicked.Count: > 0 };

    private static bool IsSeen(Widget widget) => widget.IsVisible && (widget.Skin?.Paint is not null || widget switch
    {
        Label label => label.Text.Length > 0,
        SpriteWidget sprite => sprite.Sprite.Length > 0,
        _ => widget.GetType() != typeof(Widget),
    });

    private static bool IsNear(Widget widget, Vector3 at)
    {
        Vector3[] corners = widget.WorldCorners;
        return at.X > corners[0].X - Beside && at.X < corners[2].X + Beside && at.Y > corners[0].Y - Beside && at.Y < corners[2].Y + Beside;
    }
}
