using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>News for everybody, at the top of the city, one at a time.</summary>
public sealed partial class UIMain
{
    /// <summary>They cross the strip in 20 seconds if they are 1,200 wide, and no faster if they are short.</summary>
    private const float NewsSpeed = 90;
    private const float HalfStrip = 300;

    /// <summary>What concerns one nation only.</summary>
    private static readonly string[] s_newsOfNation = ["2101", "2102"];

    public override void SmartUpdate()
    {
        if (GlobalManager.main_actor?.GetChatController()?.PopBillboardMsg() is not { } news) return;
        if (s_newsOfNation.Contains(news.GetString("id")) && news.GetString("nation_id") != m_propCtrl!.GetString("nation_id")) return;
        SceneObject strip = xSubObject("broadMsg")!;
        strip.SetActive(true);
        Label line = strip.GetWidget<Label>("msg")!;
        line.Text = MarkedText.Escape(news.GetString("words"));
        Vector3 start = new Vector3(line.PrintedSize.X / 2 + HalfStrip, 0, 0);
        TweenPosition way = Tween.Reuse<TweenPosition>(line.Object, 2 * start.X / NewsSpeed);
        (way.From, way.To, way.Finished) = (start, -start, () => strip.SetActive(false));
        way.Restart();
    }
}
