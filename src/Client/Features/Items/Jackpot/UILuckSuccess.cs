/*
 * Swings the pot's icon from one side to the other, then opens the reward window with the same
 * reply while the icon turns back upright.
 */
namespace Dravo.Client;

/// <summary>The pot shakes, then the result opens above it.</summary>
[Screen("LuckSuccessUI")]
public sealed class UILuckSuccess : XUI
{
    private const float ShakeTime = 0.35f;
    /// <summary>
    /// In radians, to either side of upright, about 29 degrees.
    /// </summary>
    private const float ShakeAngle = 0.5f;

    public UILuckSuccess() => m_clickThrough = true;

    /// <param name="luck">The answer to the try, with the "luck_rate" before it.</param>
    public static void Show(JsonTree luck) => UIMgr.instance.ShowUI("LuckSuccessUI", luck);

    [Sample]
    private static void OpenSample() => Show(UILuckReward.SampleDraw());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree luck = e.ps;
        if (luck.Count == 0) return;
        SceneObject icon = xSubObject("Icon")!;
        icon.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -ShakeAngle);
        TweenRotation shake = TweenRotation.Begin(icon, ShakeTime, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, ShakeAngle));
        shake.Finished = () =>
        {
            // Cleared before the next tween begins on the same icon, so that the end of that one
            // can't open the reward again.
            shake.Finished = null;
            TweenRotation.Begin(icon, ShakeTime, Quaternion.Identity);
            // If the window was closed during the shake, no reward opens.
            if (IsActive()) UILuckReward.Show(luck);
        };
    }
}
