namespace Dravo.Engine.Ui;

/// <summary>What a finger shows where it is held, a mouse shows where it rests.</summary>
public sealed partial class UiInput
{
    private const float RestSeconds = 0.4f;

    private double _cameToRest;
    private bool _mayRest;

    protected internal override void OnFrame()
    {
        if (_touches.Find(static touch => touch.Id == 0) is not { } mouse) return;
        if (mouse.Resting is not null)
        {
            if (!mouse.Resting.IsAlive() || !mouse.Resting.ActiveInHierarchy) EndRest(mouse);
        }
        else if (_mayRest && !mouse.IsDown && _world!.Clock.UnscaledTime - _cameToRest >= RestSeconds && mouse.Hovered.IsAlive()) Rest(mouse, mouse.Hovered);
    }

    private void Rest(Touch mouse, SceneObject on)
    {
        _mayRest = false;
        if (on.GetComponent<TouchEvents>() is not { Enabled: true, Rest: { } rest }) return;
        mouse.Resting = on;
        Touch.Current = mouse;
        Guard.Run((rest, on), static r => r.rest(r.on, true));
    }

    /// <summary>Whoever clicks on what does nothing else wants to read what it is.</summary>
    private void RestAfterClick(Touch touch, SceneObject clicked)
    {
        if (touch.Id == 0 && clicked == touch.Hovered && clicked.IsAlive() && clicked.GetComponent<TouchEvents>()?.Click is null && clicked.GetComponent<Button>() is not { Clicked.Count: > 0 }) Rest(touch, clicked);
    }

    /// <summary>After other clicks nobody needs an explanation until he moves again.</summary>
    private void Move(Touch touch, bool isMoving)
    {
        if (touch.Id != 0) return;
        (_mayRest, _cameToRest) = (isMoving, _world!.Clock.UnscaledTime);
        if (!isMoving || touch.Resting != touch.Hovered) EndRest(touch);
    }

    private static void EndRest(Touch touch)
    {
        SceneObject? left = touch.Resting;
        touch.Resting = null;
        if (left?.GetComponent<TouchEvents>()?.Rest is { } rest) Guard.Run((rest, left), static r => r.rest(r.left, false));
    }
}
