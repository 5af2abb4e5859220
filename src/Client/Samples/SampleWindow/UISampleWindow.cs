/*
 * Fills two lists of icon boxes once, in OnStart, from the tables of enemies and rewards. Each
 * list is resized to its table, so a row's index is also the index of its entry.
 */
namespace Dravo.Client;

/// <summary>A window with lists of icon boxes: what waits in a level.</summary>
[Screen("SampleWindowUI")]
public sealed class UISampleWindow : XUI
{
    private static readonly (string Icon, int Quality)[] s_enemies = [("goblin_raider", 1), ("goblin_shaman", 4), ("goblin_bomber", 1), ("ogre_king", 16)];

    private static readonly (string Icon, int Quality)[] s_rewards = [("shard", 7), ("armour", 5), ("elixir", 3), ("scroll", 2), ("crystal", 1)];

    public override void OnStart()
    {
        base.OnStart();
        XList enemies = xWidget<XList>("MonsterList")!;
        enemies.Resize(s_enemies.Length);
        for (int i = 0; i < enemies.count; i++)
        {
            XViewBox box = enemies[i].Object.GetComponent<XViewBox>()!;
            // The boss is known by its position: index 3 is the ogre king, so a new order in
            // s_enemies needs a new index here.
            box.SetMonster(JsonTree.Create("icon", s_enemies[i].Icon, "monster_type", i == 3 ? "boss" : ""), 38);
            box.SetBorder(s_enemies[i].Quality);
            box.SetLtText("38");
        }
        XList rewards = xWidget<XList>("ItemList")!;
        rewards.Resize(s_rewards.Length);
        for (int i = 0; i < rewards.count; i++)
        {
            XViewBox box = rewards[i].Object.GetComponent<XViewBox>()!;
            box.showCount = true;
            // Only the elixir, at index 2, gets a count of 2; the others get 0.
            box.SetItem(JsonTree.Create("icon", s_rewards[i].Icon, "quality", s_rewards[i].Quality, "count", i == 2 ? 2 : 0));
        }
    }
}
