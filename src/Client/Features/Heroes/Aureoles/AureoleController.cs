namespace Dravo.Client;

/// <summary>The halos of the player's heroes, and the red points that say when another star can be lit.</summary>
[ActorComponent(49)]
public sealed class AureoleController : XActorBehaviour
{
    private GuideController m_guideCtrl = null!;

    private static GameTables Tables => ConfigManager.tables;

    public static bool IsOpenAureole(HeroRecord hero) => Aureoles.IsOpen(hero, Tables);

    public static string GetCurrentFxID(HeroRecord hero) => ConfigManager.tables.Row<AureoleRow>(hero.AureoleId)?.FxId ?? "";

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

    public void CheckAllHerosNeedHandle()
    {
        if (!Object.GetFeatureController()!.IsFeatureOpen("aureole")) return;
        foreach (HeroRecord hero in Object.GetHeroController()!)
            if (IsOpenAureole(hero)) m_guideCtrl.SetRedPromptState($"actor.hero.{hero.Uid}.aureole", NextStep(hero).IsReady);
    }
}

public static partial class SceneObjectComponentEx
{
    public static AureoleController? GetAureoleController(this SceneObject o) => o.GetComponent<AureoleController>();
}
