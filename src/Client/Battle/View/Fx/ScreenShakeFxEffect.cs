namespace Dravo.Client;

/// <summary>Shakes the camera, which does the rest by itself.</summary>
[FxKind("screen_shake")]
public sealed class ScreenShakeFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        BattleView.instance.Camera("Shake", JsonTree.Create("intensity", ps.GetObject("intensity"), "keep_time", ps.GetFloat("keep_time")), null);
        OnPlayOver();
    }
}
