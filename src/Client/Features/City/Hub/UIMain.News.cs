namespace Dravo.Client;

/// <summary>News for everybody, at the top of the city, one at a time.</summary>
public sealed partial class UIMain
{
    private const float NewsTime = 12;

    /// <summary>What concerns one nation only.</summary>
    private static readonly string[] s_newsOfNation = ["2101", "2102"];

    public override void SmartUpdate()
    {
        if (GlobalManager.main_actor?.GetChatController()?.PopBillboardMsg() is not { } news) return;
        if (s_newsOfNation.Contains(news.GetString("id")) && news.GetString("nation_id") != m_propCtrl!.GetString("nation_id")) return;
        SceneObject strip = xSubObject("broadMsg")!;
        strip.SetActive(true);
        strip.GetWidget<Label>("msg")!.SetTyped(news.GetString("words"));
        DelayCall(NewsTime, _ => strip.SetActive(false));
    }
}
