namespace Dravo.Client;

/// <summary>The steps by which heroes rise in quality. Each is a memory that the player pays for.</summary>
[ActorComponent(12)]
public sealed partial class MemoryController : XActorBehaviour
{
    /// <summary>The screen behind gets this long to show the new step before the celebration covers it.</summary>
    private const float BeforePopup = 0.8f;

    private HeroController m_heroCtrl = null!;
    private ItemController m_itemCtrl = null!;
    private GuideController m_guideCtrl = null!;

    /// <summary>The number of a hero's step, from 1; it also picks the hero's frame.</summary>
    public static int GetQualitySN(HeroRecord hero) => QualitySteps.NumberOf(QualityStep.Of(hero), ConfigManager.tables);

    public static int GetQualitySN(string heroID, int quality, int sub_quality) =>
        QualitySteps.NumberOf(new QualityStep(quality, sub_quality), ConfigManager.tables);

    // Memories are the same for all heroes, whoever is asked about.

    /// <summary>The memory that leads to a step.</summary>
    public static MemoryRow? GetMemory(string heroId, int quality, int sub_quality) => QualitySteps.MemoryOf(new QualityStep(quality, sub_quality), ConfigManager.tables);

    public static MemoryRow? GetMemory(HeroRecord hero, int quality, int sub_quality) => GetMemory(hero.Id, quality, sub_quality);

    public static List<MemoryRow> GetAllMemories(HeroRecord hero, int quality) => [.. ConfigManager.tables.Rows<MemoryRow>().Where(row => row.Quality == quality)];

    /// <summary>The last step inside a colour.</summary>
    public static int GetMaxSubQuality(HeroRecord hero, int quality) => QualitySteps.LastOf(quality, ConfigManager.tables);

    /// <summary>What a hero gains with each level once he has reached a step.</summary>
    public static JsonTree GetQualityTotalGrow(string heroId, int quality, int sub_quality) =>
        HeroNumbers.QualityGrowth(heroId, new QualityStep(quality, sub_quality), ConfigManager.tables);

    public static JsonTree GetQualityTotalGrow(HeroRecord hero, int quality, int sub_quality) => GetQualityTotalGrow(hero.Id, quality, sub_quality);

    /// <summary>The same at the last step of a colour.</summary>
    public static JsonTree GetQualityTotalGrow(HeroRecord hero, int quality) => GetQualityTotalGrow(hero, quality, GetMaxSubQuality(hero, quality));

    /// <summary>The same properties, each as a float.</summary>
    public static JsonTree NormalizeGrowValue(JsonTree grow) => HeroNumbers.Normalize(grow);

    public static JsonTree GetNormalizedQualityTotalGrow(HeroRecord hero, int quality, int sub_quality) => NormalizeGrowValue(GetQualityTotalGrow(hero, quality, sub_quality));

    /// <summary>What a hero gains with each level at a step and with his stars.</summary>
    public JsonTree GetQualityAndStarTotalGrow(HeroRecord hero, int quality, int sub_quality)
    {
        JsonTree growth = GetQualityTotalGrow(hero, quality, sub_quality);
        growth.EachMulNumber(m_heroCtrl.GetHeroStarCpGrowPercent(hero));
        return growth;
    }

    /// <summary>False at the top, where the step stays the hero's own.</summary>
    public static bool GetNextQuality(HeroRecord hero, out int quality, out int sub_quality)
    {
        QualityStep own = QualityStep.Of(hero);
        QualityStep? next = QualitySteps.After(own, ConfigManager.tables);
        (quality, sub_quality) = next ?? own;
        return next is not null;
    }

    /// <summary>The memory that a hero takes next; none at the top.</summary>
    public static MemoryRow? GetNextMemoryNeedActivate(HeroRecord hero) => GetNextQuality(hero, out int quality, out int sub_quality) ? GetMemory(hero, quality, sub_quality) : null;

    /// <summary>Items and invitations that a memory costs.</summary>
    public static List<ID_Count> NeedsOf(HeroRecord hero, MemoryRow memory) =>
        [.. JsonTree.ToID_CountArray(memory.NeedItem).Append(new ID_Count(hero.FragmentId, memory.NeedFragCount)).Where(static need => need.id.Length > 0 && need.count > 0)];

    /// <summary>Whether the player has all that a memory costs; false without one.</summary>
    public static bool IsHeroCanUpgrade(HeroRecord hero, MemoryRow? memory) => StepTo(hero, memory).IsReady;

    public static GrowthStep NextStep(HeroRecord hero) => StepTo(hero, GetNextMemoryNeedActivate(hero));

    private static GrowthStep StepTo(HeroRecord hero, MemoryRow? memory) => memory is not null
        ? new GrowthStep(hero, () => QualitySteps.Raised(hero, QualityStep.Of(memory))) { Road = HeroGains.Memories, Needs = NeedsOf(hero, memory), Price = memory.NeedMoney }
        : new GrowthStep(hero, null) { Road = HeroGains.Memories };

    public override void OnStart()
    {
        base.OnStart();
        m_heroCtrl = Object.GetHeroController()!;
        m_itemCtrl = Object.GetItemController()!;
        m_guideCtrl = Object.GetGuideController()!;
        Object.GetPropController()!.SetPropertyChangeEventListener(["items", "money", "hero"], this, CheckIsMemoryNeedHandle);
        CheckIsMemoryNeedHandle();
    }

    public void ActivateMemory(HeroRecord hero, string memory_id, Action? cb)
    {
        (QualityStep before, JsonTree oldProperties) = (QualityStep.Of(hero), HeroController.GetCombatProps(hero).Clone());
        Server.Ask("memory/activate", JsonTree.Create("hero_uid", hero.Uid, "memory_id", memory_id), () =>
        {
            cb?.Invoke();
            if (QualityStep.Of(hero) == before) return;
            DelayCall(BeforePopup, _ =>
            {
                QualityStep now = QualityStep.Of(hero);
                UIHeroQualityLevelup.Show(hero, before.Quality, before.SubQuality, now.Quality, now.SubQuality, oldProperties, HeroController.GetCombatProps(hero));
                Object.GetFetterController()!.TellOfRise(hero);
            });
        });
    }

    /// <summary>Points at heroes who can take a step, and at those who can be invited.</summary>
    private void CheckIsMemoryNeedHandle()
    {
        foreach (HeroRecord hero in m_heroCtrl)
        {
            m_guideCtrl.SetRedPromptState($"actor.hero.{hero.Uid}.memory", IsHeroCanUpgrade(hero, GetNextMemoryNeedActivate(hero)));
            m_guideCtrl.SetRedPromptState($"actor.hero.{hero.Id}.activate", false); // he has come
        }
        foreach (ObjectRow row in m_heroCtrl.GetNoActivateHeros(static _ => true))
            m_guideCtrl.SetRedPromptState($"actor.hero.{row.Id}.activate",
                m_itemCtrl.GetItemCount(row.FragmentId) >= row.ActivateItemCount);
    }
}

public static partial class SceneObjectComponentEx
{
    public static MemoryController? GetMemoryController(this SceneObject o) => o.GetComponent<MemoryController>();
}
