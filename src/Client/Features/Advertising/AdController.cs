namespace Dravo.Client;

/// <summary>Films that the player may watch for diamonds; the server counts them and gives the reward.</summary>
[ActorComponent(67)]
public sealed class AdController : XActorBehaviour
{
    /// <summary>Seconds until a report is repeated that the server could not take.</summary>
    private const float Patience = 60;

    /// <summary>What a server says that has understood the report, and gives nothing for it.</summary>
    private static readonly string[] s_finalAnswers = ["s_film_not_seen", "s_films_seen"];

    private PropController m_psCtrl = null!;
    private Action<JsonTree>? m_cb;

    public int WatchTimes => m_psCtrl.GetInt("ad.n");

    public int MaxWatchTimes => m_psCtrl.GetInt("ad.max_times");

    /// <summary>A film is ready, and the player has not seen all of today's.</summary>
    public bool CanWatch => WatchTimes < MaxWatchTimes && AdSdkBridge.Instance is { IsPointAdLoaded: true };

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
        Object.GetEventController()!.SetEventListener("play_ad_over", this, OnPlayOver, once: false);
    }

    /// <param name="cb">Called when the server has given the reward.</param>
    public void PlayPointAd(Action<JsonTree> cb)
    {
        m_cb = cb;
        AdSdkBridge.Instance?.PlayPointAd();
    }

    private void OnPlayOver(XEvent e)
    {
        (string type, string unit) = (e.ps.GetString("ad_type"), e.ps.GetString("ad_unit_id"));
        Log.Info($"play ad ok, ad_type={type},ad_unit_id={unit}");
        Report(JsonTree.Create("ad_type", type, "ad_unit_id", unit, "error", e.ps.GetString("error")));
    }

    /// <summary>Whoever has watched a film gets something for it, also when the server is in trouble just then.</summary>
    private void Report(JsonTree film) => Server.Ask("/ad/play_ad_over", film, reply =>
    {
        Action<JsonTree>? cb = m_cb;
        m_cb = null;
        cb?.Invoke(reply);
    }, failed: error =>
    {
        UIMgr.instance.ShowMessage(error);
        if (!s_finalAnswers.Contains(error)) CallLater(Patience, () => Report(film));
    });
}

public static partial class SceneObjectComponentEx
{
    public static AdController? GetAdController(this SceneObject o) => o.GetComponent<AdController>();
}
