namespace Dravo.Client;

/// <summary>Widgets over a scene: nothing but groups that stand at the edges.</summary>
[Screen("SampleHubUI")]
public sealed class UISampleHub : XUI
{
    public UISampleHub()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        m_clickThrough = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        foreach ((string name, int count) in (ReadOnlySpan<(string, int)>)[("quests", 3), ("mail", 5), ("guild", 2)])
            xSubObject(name)!.SetGuideCount(count);
        xButton("gifts")!.SetGuidePoint(true);
        xWidget<Slider>("exp")!.Value = 0.63f;
    }
}
