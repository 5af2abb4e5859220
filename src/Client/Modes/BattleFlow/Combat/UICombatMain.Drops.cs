/*
 * UpdateDropInfo turns the drop of a fallen enemy into boxes at the place where it fell: one for
 * money, one for score, and one for each single item. When a box opens, HudMgr flies the loot to
 * its counter, and only on arrival is the total raised. These callbacks come late, so both the
 * opening and the arrival check whether the screen is still there. ResetDrops clears the totals
 * and must run before the first drop of a battle.
 */
namespace Dravo.Client;

/// <summary>What fallen enemies leave lies on the field for a moment and flies to its counter then.</summary>
public sealed partial class UICombatMain
{
    private int m_rewardMoney, m_rewardScore, m_rewardItems;

    private void ResetDrops()
    {
        (m_rewardMoney, m_rewardScore, m_rewardItems) = (0, 0, 0);
        // Only an endless battle shows its score from the start.
        foreach (string counter in (ReadOnlySpan<string>)["Money", "Score", "Box"]) xSubObject(counter)!.SetActive(counter == "Score" && m_battleType == GlobalManager.SN_ENDLESS);
        xSubObject("Score")!.GetComponentInChildren<Label>(includeInactive: true)!.Text = "0";
    }

    private void UpdateDropInfo(JsonTree dropData)
    {
        if (dropData.GetObject("go") is not SceneObject { IsDestroyed: false } from || dropData.GetSubJsonTree("drop") is not { } drop) return;
        // Taken now, because the fallen one may be destroyed before the box opens.
        Vector3 at = from.Position;
        if (drop.GetInt("money") is not 0 and int money)
            Leave(at, money, () => HudMgr.instance.LootMoney(at, money, CounterAt("Money"), () => Count("Money", ref m_rewardMoney, money)));
        if (drop.GetInt("score") is not 0 and int score)
            Leave(at, score, () => HudMgr.instance.LootScore(at, score, CounterAt("Score"), () => Count("Score", ref m_rewardScore, score)));
        List<SceneObject> chests = [];
        // An item with amount 3 leaves three chests, each of which adds 1 to the counter.
        foreach (ItemRecord item in drop.GetSubJsonTreeList("items"))
            for (int i = 0; i < item.Amount; i++)
                if (LeaveChest(from, item) is { } chest) chests.Add(chest);
        HudMgr.BatchThrow(chests, 45, 2, 5, 2, null);
    }

    private void Leave(Vector3 at, int amount, Action opened) =>
        ObjectBuilder.CreateMoneyBox(at, Quaternion.Identity, ObjectBuilder.MONEY_BOX_RES, amount, WhileHere(opened));

    /// <summary>The last chest may open when the battle has been left and its counters are gone.</summary>
    private Action WhileHere(Action opened) => () =>
    {
        if (this.IsAlive()) opened();
    };

    private SceneObject? LeaveChest(SceneObject from, ItemRow item)
    {
        SceneObject? chest = ObjectBuilder.CreateBox(from.Position, from.Rotation, ObjectBuilder.ITEM_BOX_RES, item, null);
        chest?.GetComponent<ItemBoxController>()!.SetOpenBoxCB(WhileHere(() => HudMgr.instance.LootItem(chest.Position, item.Id, 1, CounterAt("Box"), () =>
        {
            if (this.IsAlive() && IsActive()) xSubObject("Box")!.GetComponentInChildren<Label>(includeInactive: true)!.SetInt(++m_rewardItems);
        })));
        return chest;
    }

    /// <summary>
    /// The label is found even while its counter is hidden, so loot has a target then too.
    /// </summary>
    private Vector3 CounterAt(string name) => xSubObject(name)!.GetComponentInChildren<Label>(includeInactive: true)!.Object.Position;

    private void Count(string name, ref int total, int more)
    {
        if (!this.IsAlive() || !IsActive()) return;
        // Counts up from the old total before it is raised: with 100 collected and 30 more, the
        // display runs from 100 to 130.
        xSubObject(name)!.GetComponentInChildren<XCounter>(includeInactive: true)?.StartCount(total, total + more, 1);
        total += more;
    }
}
