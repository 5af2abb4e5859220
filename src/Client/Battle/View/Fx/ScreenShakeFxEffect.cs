namespace Dravo.Client;

/// <summary>Shakes the camera, which does the rest by itself.</summary>
[FxKind("screen_shake")]
public sealed class ScreenShakeFxEffect : FxEffect
{
    /// <summary>The camera reads them when it begins to shake.</summary>
    private readonly JsonTree m_shake = JsonTree.Create("intensity", null, "keep_time", 0, "name", "");

    public override void Init(FxRecord ps)
    {
        base.Init(ps);
        m_shake.SetObject("intensity", ps.Intensity);
        m_shake.SetFloat("keep_time", ps.KeepTime);
        BattleView.instance.Camera("Shake", m_shake, null);
        OnPlayOver();
    }
}
