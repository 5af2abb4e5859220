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

    /// <summary>What a title does for whoever wears it; none for an unknown one.</summary>
    public static List<string>? GetEffectIDs(string title_id) => ConfigManager.tables.Row<TitleRow>(title_id)?.EffectIds;

    /// <summary>The same of the title that is worn.</summary>
    public List<string>? effectIDs => GetEffectIDs(activitedTitleID);

    /// <summary>"cp", the amounts that a title adds, and "cp_p", the shares.</summary>
    public static JsonTree GetTitleCp(string? title_id)
    {
        (JsonTree amounts, JsonTree shares) = (new JsonTree(), new JsonTree());
        foreach (EffectRow effect in EffectsOf(title_id)) (effect.Unit == 1 ? amounts : shares).AddFloat(effect.NumericType, GrownValue.At(effect, 1), keepPositiveInt: true);
        return JsonTree.Create("cp", amounts, "cp_p", shares);
    }

    /// <summary>A line for each effect: "Attack + 0.10%".</summary>
    public static List<string> GetPropStringList(string title_id) => [.. EffectsOf(title_id).Select(static effect => Localization.Get(effect.NumericType) + " + "
        + (effect.Unit == 1 ? PropertyFormatMgr.FormatPropValue(effect.NumericType, effect.BaseValueAdded) : LocalizationMgr.Habits.Percent(effect.BaseValueAdded, "0.00")))];

    /// <summary>The same lines in one.</summary>
    public static string GetPropString(string title_id) => LocalizationMgr.Habits.List(GetPropStringList(title_id));

    /// <summary>The tag that colours a title in a text.</summary>
    public static string GetTitleColorByQuality(string titleID) => titleID is "" or "0" ? "[ffffff]" : ConfigManager.tables.Row<TitleRow>(titleID)?.Quality switch
    {
        1 => "[00ff00]",
        2 => "[0082dd]",
        3 => "[ea00ff]",
        _ => "[ffff00]",
    };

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

    private static IEnumerable<EffectRow> EffectsOf(string? title_id) => (GetEffectIDs(title_id ?? "") ?? []).Select(static id => ConfigManager.tables.Row<EffectRow>(id)).OfType<EffectRow>();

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
