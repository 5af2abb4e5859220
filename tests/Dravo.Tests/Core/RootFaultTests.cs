/*
 * Provokes faults in states, level loading and worker threads, and checks that the client goes on,
 * tells of them and leaves nothing behind for the next client. Most tests start a whole client and
 * move it by hand, so the test's own thread is the main thread. The private classes at the end are
 * the bait: a state that throws, and two classes marked with one name.
 */
using System.Collections;

namespace Dravo.Tests.Core;

/// <summary>What goes wrong below a state or beside the main thread must not take the client along.</summary>
[Collection("client")]
public sealed class RootFaultTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_state_that_breaks_while_its_level_loads_does_not_leave_the_player_at_the_loading_screen(bool early)
    {
        using PlayingClient player = new PlayingClient();
        LoadingMgr.instance.LoadScene("zhucheng", new BrokenState(early));
        player.Game.Run(5);
        player.Game.ExpectErrors("bad state");
        // Three things must hold after the fault: the loading screen is gone, a message box tells
        // the player, and the progress stands at its end.
        Assert.False(UIMgr.instance.IsUIActive("SceneLoadingUI"));
        Assert.True(UIMgr.instance.IsUIActive("MessageBox"));
        Assert.Equal(1, LoadingMgr.instance.GetLoadProgress());
    }

    [Fact]
    public void The_city_is_whole_after_a_state_without_a_level()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        player.Game.Root.GotoState("RoleSelect", false, new JsonTree());
        player.Game.Run(1);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        player.Game.Until(static () => GlobalManager.sceneRoot.IsAlive(), what: "the scene's root");
        Assert.NotNull(GlobalManager.FindObject("/zhucheng_logic"));
        Assert.True(FxBuilder.instance.IsAlive());
    }

    [Fact]
    public void A_fault_on_a_worker_is_reported_by_the_main_thread()
    {
        using PlayingClient player = new PlayingClient();
        // Thread ids are never 0, so 0 can stand for a report that has not come yet.
        int reporter = 0;
        Log.Subscriber note = (text, _, _) =>
        {
            if (text.StartsWith("__SendToServer", StringComparison.Ordinal)) reporter = Environment.CurrentManagedThreadId;
        };
        Log.Written += note;
        ThreadManager.RunAsync(static () => throw new InvalidOperationException("worker"));
        // Until moves the game on from this thread, which gives the main thread the chance to pick
        // up the worker's fault.
        player.Game.Until(() => reporter != 0);
        Log.Written -= note;
        player.Game.ExpectErrors("worker");
        Assert.Equal(Environment.CurrentManagedThreadId, reporter);
    }

    [Fact]
    public void What_one_client_has_left_to_do_is_not_done_by_the_next()
    {
        bool hasRun = false;
        using (GameDriver game = new GameDriver())
        {
            game.Step();
            // The first client is disposed without another step, so the call is still waiting at
            // that moment. Three steps of the next client would run it if the queue outlived its
            // owner.
            ThreadManager.RunOnMainThread(_ => hasRun = true, null);
        }
        using GameDriver next = new GameDriver();
        next.Step(3);
        Assert.False(hasRun);
    }

    [Fact]
    public void A_material_wanted_beforehand_is_at_hand()
    {
        using GameDriver game = new GameDriver();
        WaitForPreLoadAssets job = new WaitForPreLoadAssets(new Dictionary<string, WaitForLoadLevel.enProloadTypes> { ["skin/ice"] = WaitForLoadLevel.enProloadTypes.Material });
        ResourceManager.ScheduleWaitForRequest(job);
        game.Until(() => job.isLoadOver);
        Assert.NotNull(AssetCache.__LoadFromCache<Dravo.Engine.Material>("skin/ice"));
    }

    [Fact]
    public void Two_classes_of_one_name_stop_the_start() =>
        Assert.Throws<InvalidOperationException>(static () => MarkedTypes.CheckNames(typeof(TwinAttribute).Assembly));

    private sealed class BrokenState(bool early) : ILoadLevelCallback
    {
        public IEnumerator StartLoad(string name, JsonTree ps)
        {
            // Thrown inside an iterator, the fault comes only when the loading routine is advanced
            // and not at the call of StartLoad. With early set to false it comes in OnLoadOver
            // instead.
            if (early) throw new InvalidOperationException("bad state");
            yield break;
        }

        public IEnumerator OnLoadOver(string name, JsonTree ps)
        {
            if (!early) throw new InvalidOperationException("bad state");
            yield break;
        }
    }

    private sealed class TwinAttribute(string name) : NameMarkAttribute(name);

    [Twin("same")] private sealed class First;

    [Twin("same")] private sealed class Second;
}
