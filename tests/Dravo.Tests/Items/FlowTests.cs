/*
 * Checks the timing and layout of what floats over the screen: tips, reward lists, explanations,
 * loading tips and copies that fly to a target. Each test starts an effect, runs the game for a
 * fraction of a second and counts what is visible at that moment. The running times are therefore
 * part of the tests: they are chosen to fall inside or after an effect's life, and a changed
 * duration or delay needs them changed too.
 */
namespace Dravo.Tests.Items;

/// <summary>Tips and rewards that float over the screen.</summary>
[Collection("client")]
public sealed class FlowTests : IDisposable
{
    private readonly PlayingClient _player = new();

    public void Dispose() => _player.Dispose();

    /// <summary>
    /// Counts what is visible on a screen. The templates that entries are made from and hidden
    /// entries are left out, and a screen that does not exist counts as 0.
    /// </summary>
    private static int Count(string screen) =>
        UIMgr.instance.FindUI(screen)?.Children.Count(static child => child.Name != "#templates" && child.ActiveSelf) ?? 0;

    [Fact]
    public void Tips_leave_one_after_the_other_and_the_last_one_calls_back()
    {
        bool isOver = false;
        _player.Game.Run(1);
        UIFlowTip.FlowGetRewards(Vector3.Zero, JsonTree.Create("money", 100, "nothing", 5, "item_list", (List<string>)["5004", "2", "5005"]),
            "flow_item", 1.5f, () => isOver = true);
        UIFlowTip.FlowGetResourceTip("money", Vector3.Zero, 0, "flow_resource_tip");
        // After 0.2 seconds one tip is out, after 0.6 two. At 1.6 the last is still under way, so
        // the callback must wait; at 2.6 all are gone and it has come.
        _player.Game.Run(0.2f);
        Assert.Equal(1, Count("FlowTipUI"));
        _player.Game.Run(0.4f);
        Assert.Equal(2, Count("FlowTipUI"));
        _player.Game.Run(1);
        Assert.False(isOver);
        _player.Game.Run(1);
        Assert.Equal((0, true), (Count("FlowTipUI"), isOver));
    }

    [Fact]
    public void A_tip_that_was_hidden_on_its_way_does_not_come_back_with_the_next_one()
    {
        _player.Game.Run(1);
        UIFlowTip.FlowGetResourceTip("money", Vector3.Zero, 100, "flow_resource_tip");
        _player.Game.Run(0.5f);
        Assert.Equal(1, Count("FlowTipUI"));
        // Closed half a second after the start, while the tip is still on its way. The three
        // seconds that follow give it time to run out.
        UIMgr.instance.SystemCloseUI("FlowTipUI");
        _player.Game.Run(3);

        UIFlowTip.FlowGetResourceTip("money", Vector3.Zero, 200, "flow_resource_tip");
        _player.Game.Run(0.2f);

        // Only the new tip: a leftover of the hidden one would make it two.
        Assert.Equal(1, Count("FlowTipUI"));
    }

    [Fact]
    public void What_opens_while_something_floats_by_does_not_cover_it()
    {
        UIFlowTip.FlowGetResourceTip("money", Vector3.Zero, 100, "flow_resource_tip");
        _player.Game.Run(0.2f);
        UIItemDetail.Show(ConfigManager.tables.Row<ItemRow>("5004")!);
        _player.Game.Run(0.3f);
        // The page opened later, yet the tip must lie deeper in the order, which here means in
        // front.
        Assert.True(UIMgr.GetDepth(UIMgr.instance.FindUI("FlowTipUI")!) > UIMgr.GetDepth(UIMgr.instance.FindUI("ItemDetailUI")!));
    }

    [Fact]
    public void A_tip_and_a_list_of_the_same_moment_are_both_seen()
    {
        // Both orders are tried, so that each screen is once the one already open and once the one
        // that has yet to start.
        foreach (string first in (string[])["FlowTipUI", "FlowListUI"])
        {
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI(first);
            _player.Game.Run(1); // the other one has yet to start
            UIFlowList.FlowGetRewards(["5004", "3", "5060", "1"], "flow_item_2", 2.5f);
            UIFlowTip.FlowTip(Vector3.Zero, "Well done", "flow_tip", "", 0);
            UIFlowList.FlowGetRewards(["5005", "2"], "flow_item_2", 2.5f);
            _player.Game.Run(0.3f);
            // One tip and three list entries: two from the first call and one from the second,
            // which adds to the list instead of replacing it.
            Assert.Equal((1, 3), (Count("FlowTipUI"), Count("FlowListUI")));
        }
    }

    [Fact]
    public void A_loss_by_other_gear_is_written_like_a_gain()
    {
        _player.Game.Run(1);
        UIFlowTip.FlowEquipNcpChange(JsonTree.Create("attack", 3f, "max_hp", -574f));
        HashSet<string> seen = [];
        // The tips come and go, so the texts are collected every tenth of a second for three
        // seconds; one look could miss one of them.
        for (int i = 0; i < 30; i++)
        {
            _player.Game.Run(0.1f);
            seen.UnionWith(UIMgr.instance.FindUI("FlowTipUI")!.GetComponentsInChildren<Label>().Select(static label => label.Text));
        }
        // A gain gets a plus written before it, while a loss brings its own minus. Both are shown
        // without decimals.
        Assert.Contains($"{Localization.Get("attack")} +3", seen);
        Assert.Contains($"{Localization.Get("max_hp")} -574", seen);
    }

    [Fact]
    public void An_explanation_goes_with_what_it_explains()
    {
        SceneObject box = UIMgr.uiRoot.CheckCreateChildObject("box");
        UITip.dealyTips(box, ConfigManager.tables.Row<ItemRow>("5004")!);
        _player.Game.Run(1);
        Assert.True(UIMgr.instance.IsUIActive("TipUI"));
        // The tip is not closed by the test. It has to notice by itself that the object it belongs
        // to is gone.
        box.Destroy();
        _player.Game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("TipUI"));
    }

    [Fact]
    public void Loading_tips_are_written_for_players()
    {
        UISceneLoading.Show();
        _player.Game.Run(0.5f);
        UISceneLoading loading = UIMgr.instance.FindUI("SceneLoadingUI")!.GetComponent<UISceneLoading>()!;
        // Every round sets a tip anew and has the texts on the screen checked at once, so many
        // tips are covered without waiting for them.
        for (int i = 0; i < 300; i++)
        {
            loading.UpdateTip();
            GameDriver.CheckTexts("SceneLoadingUI");
        }
        UIMgr.instance.CloseUI("SceneLoadingUI");
    }

    [Fact]
    public void A_list_of_rewards_stands_around_the_middle_and_fades_as_one()
    {
        int calls = 0;
        UIFlowList.FlowGetRewards([new ID_Count("5004", 2), new ID_Count("5005", 5)], "flow_item_2", 2, () => calls++);
        _player.Game.Run(0.3f);
        SceneObject[] shown = [.. UIMgr.instance.FindUI("FlowListUI")!.Children.Where(static c => c.Name != "#templates")];
        Assert.Equal(2, shown.Length);
        // The first reward stands lowest and the next one above it.
        Assert.True(shown[0].LocalPosition.Y < shown[1].LocalPosition.Y);
        _player.Game.Run(2.5f);
        // Two rewards, but one call: the callback belongs to the list as a whole.
        Assert.Equal((0, 1), (Count("FlowListUI"), calls));
    }

    [Fact]
    public void Whoever_opens_one_box_after_the_other_can_read_what_was_in_each()
    {
        // The boxes come 0.4 seconds apart and each list stays for 2.5, so after 1.2 seconds all
        // three are still there: 3 times 2 entries.
        for (int box = 1; box <= 3; box++)
        {
            UIFlowList.FlowGetRewards(["5004", $"{box}", "5060", "1"], "flow_item_2", 2.5f);
            _player.Game.Run(0.4f);
        }
        Widget[] shown = [.. UIMgr.instance.FindUI("FlowListUI")!.Children.Where(static c => c.Name != "#templates").Select(static c => c.GetComponent<Widget>()!).OrderBy(static one => one.Object.LocalPosition.Y)];
        Assert.Equal(6, shown.Length);
        // Compares each entry with its neighbour above. The distance must be at least the height
        // of the lower one, with one unit of tolerance, or the texts would overlap.
        foreach ((Widget below, Widget above) in shown.Zip(shown.Skip(1)))
            Assert.True(above.Object.LocalPosition.Y - below.Object.LocalPosition.Y >= below.Height - 1);
    }

    [Fact]
    public void Copies_fly_to_their_target_and_the_screen_closes()
    {
        int calls = 0;
        UIMgr.instance.ShowUI("HeroListUI");
        _player.Game.Run(0.5f);
        SceneObject source = UIMgr.instance.FindUI("HeroListUI")!.FindSubObjectRecursive("allBtn")!;
        UIFlySceneObject.FlyToClone([source, source], new Vector3(100, 50, 0), 0.4f, 0.1f, 1, () => calls++);
        // At 0.3 seconds the flight of 0.4 is not over. One second after the start both copies
        // have landed, with a single call for the two.
        _player.Game.Run(0.3f);
        Assert.Equal((0, true), (calls, UIMgr.instance.IsUIActive("FlySceneObjectUI")));
        _player.Game.Run(0.7f);
        Assert.Equal((1, false), (calls, UIMgr.instance.IsUIActive("FlySceneObjectUI")));
        // With nothing to fly the callback must come all the same, or whoever waits for it would
        // be stuck, and the screen must not stay open.
        UIFlySceneObject.FlyToClone([], Vector3.Zero, 1, 1, 1, () => calls++);
        _player.Game.Run(0.3f);
        Assert.Equal((2, false), (calls, UIMgr.instance.IsUIActive("FlySceneObjectUI")));
    }
}
