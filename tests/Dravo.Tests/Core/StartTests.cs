/*
 * Checks the root over many frames: its cost in time and memory, how it bears a fault in a state,
 * and the order of events when states change. Each test but the one on cache times starts its own
 * GameDriver and steps it by hand. The measuring tests take 100 steps beforehand, so that the work
 * of starting is not counted.
 */
using System.Diagnostics;

namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class StartTests
{
    [Fact]
    public void The_client_starts_runs_ten_thousand_frames_and_ends_without_an_error()
    {
        using GameDriver game = new GameDriver();
        game.Step(100);
        // Processor time is that of the whole process with all its threads, and waiting does not
        // count. The limit of one second leaves 0.1 ms for a frame.
        TimeSpan before = Process.GetCurrentProcess().TotalProcessorTime;
        game.Step(10_000);
        TimeSpan taken = Process.GetCurrentProcess().TotalProcessorTime - before;
        Assert.True(taken.TotalSeconds < 1, $"10,000 frames took {taken.TotalMilliseconds:f0} ms");
        Assert.Equal("Update", game.Root.cur_state_name);
        Assert.Same(game.Root.eventService, game.Root.battleEventService);
    }

    [Fact]
    public void A_quiet_frame_allocates_nothing()
    {
        using GameDriver game = new GameDriver();
        SceneObject owner = new SceneObject("quiet");
        // Ten thousand idle components and 200 listeners that nobody calls make it plain if a
        // frame allocates for each of them.
        for (int i = 0; i < 10_000; i++) owner.AddComponent<PropController>();
        for (int i = 0; i < 200; i++) game.Root.eventService.SetEventListener("event_" + i, null, _ => { }, false);
        game.Step(100);
        Assert.Equal(0, Quiet.Bytes(() => game.Step(100)));
    }

    /// <summary>
    /// Between the bounds the time grows evenly with memory: 1000 / 1024 * 120 = 117.19. It does
    /// not fall below 60 seconds, as 400 shows, nor rise above 480, as 65536 shows.
    /// </summary>
    [Theory]
    [InlineData(400, 60)]
    [InlineData(512, 60)]
    [InlineData(1000, 117.19f)]
    [InlineData(1024, 120)]
    [InlineData(4096, 480)]
    [InlineData(65536, 480)]
    public void More_memory_keeps_resources_longer(int megabytes, float seconds) =>
        Assert.Equal(seconds, GlobalManager.CacheClearInterval(megabytes), 0.01f);

    [Fact]
    public void A_fault_in_a_state_does_not_stop_the_root()
    {
        using GameDriver game = new GameDriver();
        game.Root.m_fsm.AddState(new Broken("broken", game.Root));
        game.Root.GotoState("broken", null);
        // The state breaks in both steps, hence the two errors expected below: a fault neither
        // disables the root nor throws the state out.
        game.Step(2);
        Assert.True(game.Root.Enabled);
        game.Root.GotoState("rank_arena", null);
        Assert.Equal("Update", game.Root.currentState!.name);
        game.ExpectErrors("broken frame", "broken frame");
    }

    private sealed class Broken(string name, XSmartBehaviour owner) : GameState(name, owner)
    {
        public override void OnRenderFrameUpdate() => throw new InvalidOperationException("broken frame");
    }

    [Fact]
    public void Switching_states_tells_of_the_leaving_first()
    {
        using GameDriver game = new GameDriver();
        game.Step(); // the cameras learn their states
        List<string> events = new List<string>();
        foreach (string name in new[] { "leave_Update_state", "enter_arena_state", "leave_arena_state" })
            game.Root.eventService.SetEventListener(name, null, e => events.Add(e.eventName), false);
        game.Root.StartBattle("arena", JsonTree.Create("level", 1));
        game.Root.GotoState("arena", false, null);
        game.Root.StartBattle("arena", null);
        // Three requests for the arena give only two rounds of events, so one of those made while
        // already there changes nothing.
        Assert.Equal(["leave_Update_state", "enter_arena_state", "leave_arena_state", "enter_arena_state"], events);
    }
}
