namespace Dravo.Client;

/// <summary>The halos of the player's heroes, and the red points that say when another star can be lit.</summary>
[ActorComponent(49)]
public sealed class AureoleController : XActorBehaviour
{
    private GuideController m_guideCtrl = null!;

    private static GameTables Tables => ConfigManager.tables;

    public static bool IsOpenAureole(HeroRecord hero) => Aureoles.IsOpen(hero, Tables);

    public static string GetCurrentFxID(HeroRecord hero) => ConfigManager.tables.Row<AureoleRow>(hero.AureoleId)?.FxId ?? "";

    // A place in the chain of halos is "id" and "star", how many stars of it are lit.

    /// <summary>The hero's halo; an empty id without one.</summary>
    public static JsonTree GetCurrentActivatedAureoleInfo(HeroRecord hero) => PlaceOf(Aureoles.Of(hero));

    /// <summary>The halo that gets the next star; an empty id at the end of the chain.</summary>
    public static JsonTree GetNextAureoleInfo(HeroRecord hero) => PlaceOf(Aureoles.Next(hero, Tables));

    public static string GetFirstAureoleID() => Aureoles.First(Tables);

    public static bool IsAureoleMaxStar(string id, int star) => Aureoles.IsFull(id, star, Tables);

    /// <summary>What the star after this place takes and gives.</summary>
    public static AureoleStarRow? GetNextAureoleStarCfg(string id, int star)
    {
        (id, star) = Aureoles.Next(id, star, Tables);
        return GetAureoleStarCfg(id, star + 1);
    }

    /// <summary>A star by its number, from 1.</summary>
    public static AureoleStarRow? GetAureoleStarCfg(string id, int star) => Aureoles.StarOf(id, star, Tables);

    /// <summary>The amounts that all stars up to a place add.</summary>
    public static JsonTree GetAureoleCp(string id, int star)
    {
        JsonTree sum = new JsonTree();
        foreach (JsonTree lit in id.Length == 0 ? [] : Aureoles.Lit(id, star, Tables)) sum.AddNumberic(lit.GetSubJsonTree("n_cp"), keepPositiveInt: true);
        return sum;
    }

    /// <summary>The shares that hold at a place.</summary>
    public static JsonTree GetAureolePercentCp(string id, int star) => GetAureolePercentCp(id.Length == 0 ? null : GetAureoleStarCfg(id, star));

    public static JsonTree GetAureolePercentCp(AureoleStarRow? star) => Aureoles.SharesOf(star?.Tree);

    /// <summary>Empty without a halo.</summary>
    public static JsonTree GetCurrentAureolePercentCp(HeroRecord hero) => hero.AureoleId.Length == 0 ? new JsonTree() : GetAureolePercentCp(hero.AureoleId, hero.AureoleStar);

    /// <summary>What a map of properties is worth by itself.</summary>
    public static int GetAureolePower(JsonTree cp) => (int)MathF.Round(CombatPower.OfProperties(cp, Tables));

    /// <summary>The next star of a hero's halo.</summary>
    public static GrowthStep NextStep(HeroRecord hero)
    {
        if (Aureoles.NextStar(hero, Tables) is not { } star) return new GrowthStep(hero, null) { Road = nameof(Aureoles) };
        List<ID_Count> needs = [.. JsonTree.ToID_CountArray(star.NeedItem)];
        if (hero.FragmentId is { Length: > 0 } invitation && Aureoles.Invitations(hero, star, Tables) is > 0 and var count) needs.Add(new ID_Count(invitation, count));
        QualityStep needed = QualityStep.Of(star);
        return new GrowthStep(hero, () => Aureoles.Raised(hero, Tables))
        {
            Road = nameof(Aureoles),
            Needs = needs,
            Price = star.NeedMoney,
            Missing = QualityStep.Of(hero).CompareTo(needed) >= 0 ? "" : Localization.Get("s_next_aureole_need_hero_quailty", HeroController.QualityToNameWithColor(needed.Quality, needed.SubQuality)),
        };
    }

    public override void OnStart()
    {
        base.OnStart();
        m_guideCtrl = Object.GetGuideController()!;
        Object.GetPropController()!.SetPropertyChangeEventListener(["hero", "items", "money"], this, CheckAllHerosNeedHandle);
        CheckAllHerosNeedHandle();
    }

    public void UpgradeAureole(string hero_uid, Action? cb) => Server.Ask("/aureole/upgradeAureoleStar", JsonTree.Create("hero_uid", hero_uid), () => cb?.Invoke());

    public void CheckUpgardeAureole(string hero_uid)
    {
        if (Object.GetHeroController()!.GetHeroByUID(hero_uid)?.As<HeroRecord>() is { } hero) m_guideCtrl.SetRedPromptState($"actor.hero.{hero_uid}.aureole", NextStep(hero).IsReady);
    }

    public void CheckAllHerosNeedHandle()
    {
        if (!Object.GetFeatureController()!.IsFeatureOpen("aureole")) return;
        foreach (HeroRecord hero in Object.GetHeroController()!)
            if (IsOpenAureole(hero)) CheckUpgardeAureole(hero.Uid);
    }

    private static JsonTree PlaceOf((string Id, int Star) place) => JsonTree.Create("id", place.Id, "star", place.Star);
}

public static partial class SceneObjectComponentEx
{
    public static AureoleController? GetAureoleController(this SceneObject o) => o.GetComponent<AureoleController>();
}
