namespace Dravo.Client;

/// <summary>The player's titles: what was earned, what is worn, and how far the others are.</summary>
[ActorComponent(42)]
public sealed class TitleController : XActorBehaviour
{
    private const string Point = "actor.title";

    private HashSet<string> m_known = [];

    private PropController Properties => Object.GetPropController()!;

    private static KeyValueStore Store => World.Current.Device.Store;

    private string SeenKey => Properties.GetString("uid") + "titles_seen";

    private IEnumerable<string> Earned => (titleList ?? JsonTree.Empty).GetKeys().Where(IsEarned);

    public JsonTree? titleList => Properties.GetSubJsonTree("title.title_list");

    public string activitedTitleID => Properties.GetString("title.activated");

    public string activatedTitleName => Localization.Get(GetTitleName(activitedTitleID));

    public static string GetTitleName(string title_id) => ConfigManager.tables.Row<TitleRow>(title_id)?.Name ?? "";

    /// <summary>The title in the record of any player.</summary>
    public static string GetTeamTitle(JsonTree? player) => player?.GetString("title.activated") ?? "";

    public override void OnStart()
    {
        base.OnStart();
        m_known = [.. Earned];
        // Whoever wears one knows where they are.
        if (m_known.Count > Store.GetInt(SeenKey, activitedTitleID.Length > 0 ? int.MaxValue : 0)) Object.GetGuideController()!.SetRedPromptState(Point, true);
        Properties.SetPropertyChangeEventListener("title", this, _ => TellOfNew());
    }

    /// <summary>The player has been told of all he has.</summary>
    public void ForgetNew()
    {
        Store.SetInt(SeenKey, Earned.Count());
        Object.GetGuideController()!.SetRedPromptState(Point, false);
    }

    public bool IsEarned(string title_id) => Properties.GetString($"title.title_list.{title_id}.status") == "got";

    public int ProgressOf(string title_id) => Properties.GetInt($"title.title_list.{title_id}.value");

    private void TellOfNew()
    {
        foreach (string title in Earned.Where(m_known.Add).ToList())
        {
            UIMgr.instance.ShowMessage(Localization.Get("s_title_earned", Localization.Get(GetTitleName(title))));
            Object.GetGuideController()!.SetRedPromptState(Point, true);
        }
    }

    public GrowthStep NextStep(string title_id)
    {
        JsonTree host = Object.GetHeroController()!.GetMasterHero()!;
        if (activitedTitleID == title_id) return new GrowthStep(host, null) { Road = nameof(Dravo.Rules.Titles) };
        TitleRow row = ConfigManager.tables.Row<TitleRow>(title_id)!;
        return new GrowthStep(host, () => Belongings.Changed(host, "title", title_id))
        {
            Road = nameof(Dravo.Rules.Titles),
            Missing = IsEarned(title_id) ? "" : Localization.Get(row.CondDesc, WidgetEx.Digits(row.TargetValue)),
        };
    }
}

public static partial class SceneObjectComponentEx
{
    public static TitleController? GetTitleController(this SceneObject o) => o.GetComponent<TitleController>();
}
