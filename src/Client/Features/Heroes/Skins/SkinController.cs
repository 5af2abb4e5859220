namespace Dravo.Client;

/// <summary>The outfits of the player's own figure: which there are, how far each has been sewn, and what the next stage takes.</summary>
[ActorComponent(30)]
public sealed class SkinController : XActorBehaviour
{
    private static GameTables Tables => ConfigManager.tables;

    private PropController Properties => Object.GetPropController()!;

    public static SkinLevelQualityRow? GetQualityCfg(int stage) => Tables.Row<SkinLevelQualityRow>(stage);

    public static string QualityToName(int quality) => Localization.Get($"s_skin_quality_{(quality is >= 1 and <= 6 ? quality : 1)}");

    /// <summary>"neat+2".</summary>
    public static string GradeOf(int stage) => GetQualityCfg(stage) is { SubQuality: > 0 } row ? $"{QualityToName(row.Quality)}+{row.SubQuality}" : QualityToName(GetQualityCfg(stage)?.Quality ?? 0);

    /// <summary>What a stage is worth by itself.</summary>
    public static int GetSkinPower(SkinRow? stage) => stage?.NCp is { } properties ? (int)MathF.Round(CombatPower.OfProperties(properties, Tables)) : 0;

    public override void OnStart()
    {
        base.OnStart();
        Properties.SetPropertyChangeEventListener(["items", "money", "level"], this, IsNeedHandle);
        IsNeedHandle();
    }

    /// <summary>An outfit with what the player has made of it; none for an unknown id.</summary>
    public JsonTree? GetSkin(string skin_id)
    {
        SkinListRow? row = Tables.Row<SkinListRow>(skin_id);
        if (Properties.GetSubJsonTree($"skin.skins.{skin_id}") is not { } own) return row;
        own.prototype ??= row;
        return own;
    }

    /// <summary>All outfits there are, in their order.</summary>
    public List<JsonTree> GetAllSkins() => [.. Tables.Rows<SkinListRow>().OrderBy(static row => row.Order).Select(row => GetSkin(row.Id)).OfType<JsonTree>()];

    /// <summary>The present stage; none before the first.</summary>
    public SkinRow? GetSkinProprety(string skin_id) => Outfits.At(skin_id, StageOf(skin_id), Tables);

    public static SkinRow? GetSkinProprety(string skin_id, int stage) => Outfits.At(skin_id, stage, Tables);

    public static SkinRow? GetSkinPropCfgByStage(string skin_id, int stage) => GetSkinProprety(skin_id, stage);

    /// <summary>What the outfit becomes next; none at the last stage.</summary>
    public SkinRow? GetNextSkinProprety(string skin_id) => GetSkinPropCfgByStage(skin_id, StageOf(skin_id) + 1);

    /// <summary>What the outfit was before.</summary>
    public SkinRow? GetPreSkinProprety(string skin_id) => GetSkinProprety(skin_id) is { } present ? GetSkinPropCfgByStage(skin_id, present.Stage - 1) : null;

    public bool IsMaxLevel(string skin_id) => GetSkinProprety(skin_id) is not null && GetNextSkinProprety(skin_id) is null;

    public bool IsSkinActivate(string skin_id) => StageOf(skin_id) > 0;

    private int StageOf(string skin_id) => GetSkin(skin_id)?.GetInt("stage") ?? 0;

    public string GetCurrentSelectSkinID() => Properties.GetString("skin.current");

    /// <summary>What all outfits are worth by themselves.</summary>
    public int GetAllPower() => GetAllSkins().Sum(skin => GetSkinPower(GetSkinProprety(skin.GetString("id"))));

    /// <summary>What the next stage of an outfit takes and gives.</summary>
    public GrowthStep NextStep(string skin_id)
    {
        JsonTree host = Object.GetHeroController()!.GetMasterHero()!;
        if (GetNextSkinProprety(skin_id) is not { } next) return new GrowthStep(host, null) { Road = nameof(Outfits) };
        return new GrowthStep(host, () => Belongings.Changed(host, "outfits." + skin_id, next.Stage))
        {
            Road = nameof(Outfits),
            Needs = [.. JsonTree.ToID_CountArray(next.NeedItems)],
            Price = next.NeedMoney,
            Text = next.Stage == 1 ? "s_skin_sew" : "s_skin_upgrade",
        };
    }

    public void SelectSkin(string skin_id, Action<JsonTree> cb) => Server.Ask("/skin/selectSkin", JsonTree.Create("skin_id", skin_id), cb);

    /// <summary>Sews an outfit or improves it.</summary>
    public void upgradeSkin(string skin_id, Action<JsonTree> cb) => Server.Ask("/skin/upgradeSkin", JsonTree.Create("skin_id", skin_id), cb);

    public void UnloadSkin(Action cb) => Server.Ask("skin/pullOffSkin", new JsonTree(), cb);

    public bool IsSkinNeedHandle(string skin_id) =>
        Object.GetFeatureController()!.IsFeatureOpen("SkinUI") && Object.GetHeroController()!.GetMasterHero() is not null && NextStep(skin_id).IsReady;

    /// <summary>Points at outfits that can be sewn or improved.</summary>
    public void IsNeedHandle()
    {
        foreach (SkinListRow skin in Tables.Rows<SkinListRow>()) Object.GetGuideController()!.SetRedPromptState("actor.skin." + skin.Id, IsSkinNeedHandle(skin.Id));
    }
}

public static partial class SceneObjectComponentEx
{
    public static SkinController? GetSkinController(this SceneObject o) => o.GetComponent<SkinController>();
}
