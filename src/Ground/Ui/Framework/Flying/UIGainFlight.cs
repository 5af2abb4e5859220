/*
 * Sends six clones of an icon from the pointer to the icon itself, as a short burst. Show opens
 * the screen, OnShow turns the pointer's place into a world position, and Send starts each piece
 * with a slightly later delay. Each piece fades on arrival and ends in Land; m_flying counts those
 * under way, and the last to land closes the screen.
 */
namespace Dravo.Client;

/// <summary>What the player has just got flies from where he clicked to the number that counts it.</summary>
[Screen("GainFlightUI")]
public sealed class UIGainFlight : XUI
{
    private const string ScreenName = "GainFlightUI";
    private const int Pieces = 6;
    private const float Scatter = 46, Time = 0.45f, Interval = 0.04f, FadeTime = 0.08f;

    /// <summary>
    /// OnShow does not reset it: when shown again in mid-flight, the screen waits for the new
    /// pieces as well.
    /// </summary>
    private int m_flying;

    public UIGainFlight() => m_clickThrough = true;

    /// <param name="icon">The picture beside the number; copies of it fly there.</param>
    public static void Show(SceneObject icon)
    {
        if (Arrival.IsOn && icon.ActiveInHierarchy) UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("icon", icon));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetObject("icon") is not SceneObject icon || !icon.IsAlive()) return;
        SceneObject sky = Object.Find("ui")!;
        World world = World.Current;
        // Divided by the screen size to get the 0 to 1 range of the viewport: the middle of the
        // screen is (0.5, 0.5).
        Vector2 pointer = world.Input.PointerPosition / new Vector2(world.Screen.Width, world.Screen.Height);
        Vector3 from = GlobalManager.uiCamera.ViewportToWorld(new Vector3(pointer.X, pointer.Y, 0));
        for (int i = 0; i < Pieces; i++) Send(icon, sky, from, i);
        UIMgr.AdjustDepthRecursive(sky, true, 0);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        UIMgr.RemoveAllChildren(Object.Find("ui")!);
        m_flying = 0;
    }

    private void Send(SceneObject icon, SceneObject sky, Vector3 from, int number)
    {
        SceneObject piece = icon.Clone(sky);
        piece.SetParent(sky);
        piece.GetComponent<Widget>()!.IsFree = true;
        piece.Position = from;
        (float sin, float cos) = MathF.SinCos(number * MathF.Tau / Pieces);
        piece.LocalPosition += new Vector3(cos, sin, 0) * Scatter;
        m_flying++;
        TweenPosition flight = TweenPosition.Begin(piece, Time, icon.Position, isWorld: true);
        // The last piece waits 5 × 0.04 = 0.2 s, arrives at 0.65 s and has faded at 0.73 s.
        flight.Delay = number * Interval;
        flight.Ease = Ease.InSine;
        flight.Finished = () => TweenAlpha.Begin(piece, FadeTime, 0).Finished = () => Land(piece);
    }

    private void Land(SceneObject piece)
    {
        piece.DetachAndDestroy();
        if (--m_flying == 0) CloseUI();
    }
}
