namespace Dravo.Client;

/// <summary>The outfits of the player's own figure.</summary>
[ActorComponent(30)]
public sealed class SkinController : XActorBehaviour
{
    private PropController Properties => Object.GetPropController()!;

    public static SkinLevelQualityRow? GetQualityCfg(int stage) => ConfigManager.tables.Row<SkinLevelQualityRow>(stage);

    public static string QualityToName(int quality) => Localization.Get($"s_skin_quality_{(quality is >= 1 and <= 6 ? quality : 1)}");

    /// <summary>"neat+2".</summary>
    public static string GradeOf(int stage) => GetQualityCfg(stage) is { SubQuality: > 0 } row ? $"{QualityToName(row.Quality)}+{row.SubQuality}" : QualityToName(GetQualityCfg(stage)?.Quality ?? 0);

    public static List<SkinListRow> GetAllSkins() => [.. ConfigManager.tables.Rows<SkinListRow>().OrderBy(static row => row.Order)];

    public override void OnStart()
    {
        base.OnStart();
        foreach (string path in (string[])["items", "money"]) Properties.SetPropertyChangeEventListener(path, this, _ => IsNeedHandle());
        IsNeedHandle();
    }

    public int StageOf(string skin_id) => Properties.GetInt($"skin.skins.{skin_id}.stage");

    public bool IsSkinActivate(string skin_id) => StageOf(skin_id) > 0;

    public string GetCurrentSelectSkinID() => Properties.GetString("skin.current");

    /// <summary>What the next stage of an outfit takes and gives.</summary>
    public GrowthStep NextStep(string skin_id)
    {
        JsonTree host = Object.GetHeroController()!.GetMasterHero()!;
        int stage = StageOf(skin_id) + 1;
        if (Outfits.At(skin_id, stage, ConfigManager.tables) is not { } next) return new GrowthStep(host, null) { Road = nameof(Outfits) };
        return new GrowthStep(host, () => Belongings.Changed(host, "outfits." + skin_id, stage))
        {
            Road = nameof(Outfits),
            Needs = [.. JsonTree.ToID_CountArray(next.NeedItems)],
            Price = next.NeedMoney,
            Text = stage == 1 ? "s_skin_sew" : "s_skin_upgrade",
        };
    }

    private void IsNeedHandle()
    {
        if (!Object.GetFeatureController()!.IsFeatureOpen("SkinUI") || Object.GetHeroController()!.GetMasterHero() is null) return;
        foreach (SkinListRow skin in GetAllSkins()) Object.GetGuideController()!.SetRedPromptState("actor.skin." + skin.Id, NextStep(skin.Id).IsReady);
    }
}

public static partial class SceneObjectComponentEx
{
    public static SkinController? GetSkinController(this SceneObject o) => o.GetComponent<SkinController>();
}
