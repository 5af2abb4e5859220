namespace Dravo.Client;

/// <summary>Heroes awaken breach by breach until they have a new star.</summary>
[ActorComponent(29)]
public sealed partial class AwakeController : XActorBehaviour
{
    private GuideController m_guideCtrl = null!;
    private FeatureController m_featureCtrl = null!;

    private static GameTables Tables => ConfigManager.tables;

    /// <summary>What the hero's next breach takes; empty once he has all stars.</summary>
    public static JsonTree GetTargetAwakeCfg(HeroRecord hero) => Awakenings.Next(hero, Tables) ?? new JsonTree();

    /// <summary>A breach costs one kind of item; what it leads to is the next star.</summary>
    public static GrowthStep NextStep(HeroRecord hero)
    {
        if (Awakenings.IsComplete(hero, Tables) || Awakenings.Next(hero, Tables) is not { } row) return new GrowthStep(hero, null) { Road = HeroGains.Stars };
        int needed = row.NeedQuality;
        return new GrowthStep(hero, () => Awakenings.Raised(hero, Tables))
        {
            Road = HeroGains.Stars,
            Needs = JsonTree.ToID_CountArray(row.NeedItem),
            Missing = QualitySteps.LevelOf(QualityStep.Of(hero), Tables) >= needed
                ? "" : Localization.Get("s_next_breach_need_tip", HeroController.QualityLevelToName(needed, true)),
        };
    }

    public override void OnStart()
    {
        base.OnStart();
        m_guideCtrl = Object.GetGuideController()!;
        m_featureCtrl = Object.GetFeatureController()!;
        PropController properties = Object.GetPropController()!;
        properties.SetPropertyChangeEventListener("level", this, _ => CheckAwakeRed());
        // A reply may change the bag before the hero, so both are heard.
        foreach (string path in (string[])["items", "hero", "awake"])
            properties.SetPropertyChangeEventListener(path, this, _ =>
            {
                // The screen asks for it once, when it closes.
                if (!UIMgr.instance.IsUIActive("HeroAwakeUI")) CheckAwakeRed();
            });
        CheckAwakeRed();
    }

    /// <param name="cb">Not called when the breach brought a star: then the screen gives way to the celebration.</param>
    public static void BreachHero(string heroId, Action? cb, Action? failed = null) =>
        Server.Ask("/awake/breach", JsonTree.Create("hero_id", heroId), (JsonTree reply) =>
        {
            if (reply.GetBool("upgrade_star"))
            {
                UIMgr.instance.CloseUI("HeroAwakeUI");
                UIHeroStarUpgrade.Show(heroId);
            }
            else cb?.Invoke();
        }, failed is null ? null : code =>
        {
            UIMgr.instance.ShowMessage(code);
            failed();
        });

    public void CheckAwakeRed()
    {
        if (!m_featureCtrl.IsFeatureOpen("awak")) return;
        foreach (HeroRecord hero in Object.GetHeroController()!) m_guideCtrl.SetRedPromptState($"actor.hero.{hero.Uid}.awake", NextStep(hero).IsReady || HasEarnedStar(hero));
    }
}

public static partial class SceneObjectComponentEx
{
    public static AwakeController? GetAwakeController(this SceneObject o) => o.GetComponent<AwakeController>();
}
