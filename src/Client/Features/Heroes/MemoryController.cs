namespace Dravo.Client;

/// <summary>The steps by which heroes rise in quality. Each is a memory that the player pays for.</summary>
[ActorComponent(12)]
public sealed partial class MemoryController : XActorBehaviour
{
    /// <summary>The number of a hero's step, from 1; it also picks the hero's frame.</summary>
    public static int GetQualitySN(JsonTree hero) => QualitySteps.NumberOf(QualityStep.Of(hero), ConfigManager.tables);

    /// <summary>The memory that a hero takes next; none at the top.</summary>
    public static JsonTree? GetNextMemoryNeedActivate(JsonTree hero) =>
        QualitySteps.After(QualityStep.Of(hero), ConfigManager.tables) is { } next ? QualitySteps.MemoryOf(next, ConfigManager.tables) : null;

    public bool IsHeroCanUpgrade(JsonTree hero, JsonTree? memory)
    {
        if (memory is null || Object.GetComponent<MainActorController>()!.money < memory.GetInt("need_money")) return false;
        List<ID_Count> needs = JsonTree.ToID_CountArray(memory.GetStringList("need_item"));
        needs.Add(new ID_Count(hero.GetString("fragment_id"), memory.GetInt("need_frag_count")));
        return Object.GetComponent<ItemController>()!.HaveAllItem(needs);
    }
}
