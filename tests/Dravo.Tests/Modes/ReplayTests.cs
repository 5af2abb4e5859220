/*
 * Records battles step by step without a screen, plays them back and checks that the replay shows
 * the same fight. Record keeps one list of Seen for each step; Compare plays the record at a given
 * frame rate and looks up the list that belongs to the battle's current tick. Both take their
 * picture through the static Look, whose order by uid lets entries be paired by index. The other
 * tests drive a replay through the client's windows: leaving it, and a fighter who changes sides.
 */
using Xunit.Abstractions;

namespace Dravo.Tests.Modes;

/// <summary>
/// xUnit runs the classes of one collection one after the other; these tests share static managers
/// such as GlobalManager.instance and PlaybackMgr.instance, which two tests at once would overwrite
/// for each other.
/// </summary>
[Collection("client")]
public sealed class ReplayTests(ITestOutputHelper output)
{
    /// <summary>Heroes of all kinds: who heals, summons, charges, throws, freezes, enlarges himself and comes back to life.</summary>
    private static readonly string[][] s_teams =
    [
        ["100", "110", "124", "133", "139"],
        ["101", "111", "125", "134", "140"],
        ["102", "116", "126", "135"],
        ["103", "117", "127", "136"],
        ["108", "118", "131", "137"],
        ["109", "119", "132", "138"],
        ["207", "201", "202", "203", "204", "222"],
    ];

    /// <summary>Everybody is at the same place with the same health and size in every step, however fast it is drawn and played.</summary>
    [Theory]
    [InlineData(20, 1f, 0)]
    [InlineData(60, 1f, 1)]
    [InlineData(144, 1f, 2)]
    [InlineData(20, 2.5f, 3)]
    [InlineData(60, 2.5f, 4)]
    [InlineData(144, 2.5f, 5)]
    public void A_replay_shows_the_battle_that_was_fought(int framesPerSecond, float speed, int first)
    {
        using GameDriver game = new GameDriver();
        game.Step();
        // All are fought before the first replay brings its own scene.
        var battles = Enumerable.Range(first, 2).Select(static i => Record(s_teams[i], s_teams[(i + 1) % s_teams.Length], i, canFreeze: i % 2 == 0)).ToList();
        World.Current.Device.Store.SetFloat("battle_time_scale", speed);
        // With first = 5 the pairs are team 5 against 6 and team 6 against 0, as the index wraps
        // at seven. Over the six rows i runs from 0 to 6, so each team stands on side a at least
        // once.
        foreach ((JsonTree record, List<List<Seen>> fought) in battles)
        {
            output.WriteLine($"{fought.Count} steps, {record.ToString().Length / 1024} KB");
            // The record goes through text and back, so the replay gets only what survives being
            // written out.
            Compare(game, JsonTree.Parse(record.ToString())!, fought, framesPerSecond);
            Assert.Equal(record.GetString("result"), GlobalManager.instance.currentBattleState!.Result);
        }
    }

    [Fact]
    public void A_replay_is_left_only_by_whoever_says_so()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        PlaybackMgr.instance.StartPlayback(Record(s_teams[0], s_teams[1], 1, canFreeze: false).Item1);
        BattleState replay = GlobalManager.instance.currentBattleState!;
        game.WaitFor("PlaybackCombatUI");
        // The first round gives answer 1, after which the replay must go on; the second gives
        // answer 0, which ends it. The order can't be turned round, because nothing is left to ask
        // about once the replay has ended.
        foreach (bool leaves in (bool[])[false, true])
        {
            game.Until(() => replay.battleState == BATTLE_STATE.START, what: "the replay");
            game.Press(Key.Escape);
            game.ExpectBox("s_this_battle_mode_not_support_pause");
            game.ClickAnswer(leaves ? 0 : 1);
            game.Run(1);
            Assert.Equal(leaves, replay.battleState == BATTLE_STATE.END);
        }
        game.WaitForState(GlobalManager.SN_CITY);
    }

    /// <summary>Whoever comes over is a friend from then on: to his ring and bar, and to the row of enemies. So it is when the fight is shown again.</summary>
    [Fact]
    public void A_fighter_who_changes_sides_looks_like_it()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        JsonTree ps = HeadlessBattle.Between(HeadlessBattle.Side("a", 30, "100", "110"), HeadlessBattle.Side("b", 30, "101", "111", "125"), 1);
        ps.SetBool("need_record", true);
        ps.SetString("scene_name", "jingjichang");
        game.Root.StartBattle("arena", ps);
        BattleState battle = GlobalManager.instance.currentBattleState!;
        game.WaitFor("CombatUI");
        game.Run(1);
        // The uid is kept and not the object, because Look has to find the same fighter again in
        // whichever battle is current, the replay's included.
        string deserter = battle.bPlayerFormation!.First().GetPropController()!.GetString("uid");
        Assert.Equal((false, 3), Look("CombatUI"));
        battle.CaptureHero(battle.GetHeroByUID(deserter)!);
        // One of the three foes has come over, so the row of enemies shrinks from 3 to 2.
        Assert.Equal((true, 2), Look("CombatUI"));
        game.Until(() => battle.battleState == BATTLE_STATE.END, 300, "the end");

        JsonTree record = PlaybackRecorder.instance.GetPlaybackData();
        PlaybackMgr.instance.StartPlayback(record);
        game.WaitFor("PlaybackCombatUI");
        Assert.Equal((false, 3), Look("PlaybackCombatUI"));
        // The capture was made after Run(1), so Run(3) carries the replay past it; before that the
        // deserter must still count as a foe.
        game.Run(3);
        Assert.Equal((true, 2), Look("PlaybackCombatUI"));

        // The same fight, seen by whoever was its other side.
        record.GetSubJsonTree("b_player")!.SetString("uid", player.Actor.GetPropController()!.GetString("uid"));
        // PlaybackAgain takes no record, so the uid just written has to reach it through the tree
        // that StartPlayback was given.
        PlaybackMgr.instance.PlaybackAgain();
        game.Step();
        game.WaitFor("PlaybackCombatUI");
        // The replay is back before the capture, so the row holds three again, but they are side b
        // and thus the viewer's own: the deserter is a friend from the start.
        Assert.Equal((true, 3), Look("PlaybackCombatUI"));
        // Any hue but green is reported as "Red".
        Assert.Equal(["Red", "Green"], ((string[])["AHpBar", "BHpBar"]).Select(bar => game.Widget("PlaybackCombatUI", bar).GetComponentInChildren<Slider>()!.Hue == SliderHues.Of("Green") ? "Green" : "Red"));
        Assert.All(game.Widget("PlaybackCombatUI", "defense").GetComponentsInChildren<XActiveSkillButton>(), static face => Assert.False(face.isFoe));

        (bool, int) Look(string screen)
        {
            SceneObject fighter = GlobalManager.instance.currentBattleState!.GetHeroByUID(deserter)!;
            // A bar follows the fighter's attach_top if he has one, otherwise the fighter himself.
            // Single throws unless exactly one bar matches.
            HudUIBehavior bar = GlobalManager.hudRoot!.GetComponentsInChildren<HudUIBehavior>(includeInactive: true)
                .Single(hud => hud.Object.GetComponent<UIFollowTarget>()!.target == (fighter.GetAnimationController()?.attach_top ?? fighter));
            bool isFriend = bar.bloodBar.Object.GetComponentInChildren<Slider>()!.Hue == SliderHues.Of("Green");
            Vector4 ring = fighter.GetComponentInChildren<Model>()!.RingColour;
            // The ring has to agree with the bar: its third component outweighs the first for a
            // friend and for nobody else.
            Assert.Equal(isFriend, ring.Z > ring.X);
            return (isFriend, game.Widget(screen, "defense").GetComponentsInChildren<XActiveSkillButton>().Count);
        }
    }

    private static (JsonTree, List<List<Seen>>) Record(string[] a, string[] b, int seed, bool canFreeze)
    {
        JsonTree ps = HeadlessBattle.Between(HeadlessBattle.Side("a", 30, a), HeadlessBattle.Side("b", 30, b), seed + 1);
        // Has to be set before Start, since the recorder is asked for its data once the fight is
        // over.
        ps.SetBool("need_record", true);
        ps.SetString("scene_name", "jingjichang");
        FieldBattleState battle = HeadlessBattle.Start(ps, canFreeze);
        List<List<Seen>> steps = new List<List<Seen>>();
        while (battle.battleState == BATTLE_STATE.START)
        {
            battle.StepOnce();
            // The entry at index n is the picture after n + 1 calls of StepOnce; Compare relies on
            // this. Health is a share of the maximum, the same measure that the bars give in the
            // replay.
            steps.Add(Look(battle, static hero => (float)hero.GetCombatController()!.GetHP() / hero.GetCombatController()!.GetMaxHP()));
        }
        return (PlaybackRecorder.instance.GetPlaybackData(), steps);
    }

    /// <summary>Looks at every picture: after a frame the replay must be where the battle was after as many steps.</summary>
    private static void Compare(GameDriver game, JsonTree record, List<List<Seen>> fought, int framesPerSecond)
    {
        PlaybackMgr.instance.StartPlayback(record);
        BattleState battle = GlobalManager.instance.currentBattleState!;
        Assert.True(battle.IsPlayBackState);
        game.Until(() => battle.battleState == BATTLE_STATE.START, what: "the replay");
        int compared = 0, inLeap = 0;
        // The limit is 300 seconds of frames, such as 6000 at 20 frames per second; a replay that
        // hasn't ended by then fails at the last assertion.
        for (int frame = 0; battle.battleState == BATTLE_STATE.START && frame < 300 * framesPerSecond; frame++)
        {
            game.World.Step(1f / framesPerSecond);
            // The index comes from the battle's own tick and not from the frame, so frames and
            // steps needn't match one to one. Before the first tick it is -1, and such frames are
            // skipped.
            int step = battle.tickCount - 1;
            if (step < 0 || step >= fought.Count - 1) continue; // after the last one the winners cheer already
            Dictionary<SceneObject, float> bars = Bars();
            // The indexer throws for a fighter without a bar, so this also demands a bar for
            // everyone but landmines, which Look drops before it asks for health.
            List<Seen> shown = Look(battle, hero => bars[hero]);
            // Equal names mean equal count and order, which makes the pairing by index below
            // valid. The step is in both tuples only so that a failure tells it.
            Assert.Equal((step, Names(fought[step])), (step, Names(shown)));
            for (int i = 0; i < shown.Count; i++)
            {
                Assert.True(Vector3.Distance(fought[step][i].Place, shown[i].Place) < 0.02f, $"step {step}: {fought[step][i]} is shown as {shown[i]}");
                Assert.True(MathF.Abs(fought[step][i].Health - shown[i].Health) < 0.0001f, $"step {step}: {fought[step][i]} is shown as {shown[i]}");
                Assert.True(MathF.Abs(fought[step][i].Size - shown[i].Size) < 0.02f, $"step {step}: {fought[step][i]} is shown as {shown[i]}");
            }
            compared++;
            // Counts the fighters whose drawn body is more than 1 away from its home at this
            // moment.
            inLeap += battle.GetAllHeros().Count(static hero => hero.GetComponent<FighterBody>() is { } body && Vector3.Distance(body.Place, body.Home) > 1);
        }
        Assert.True(inLeap > 0); // whoever strikes by hand is seen to go there
        // Without the lower bound a replay whose frames were nearly all skipped would pass unseen.
        Assert.True(compared > 100 && battle.battleState == BATTLE_STATE.END);
    }

    private static string Names(List<Seen> fighters) => string.Join(' ', fighters.Select(static fighter => fighter.Uid));

    /// <summary>
    /// Ordinal order doesn't depend on the culture or on the order of GetAllHeros, so two pictures
    /// of the same fighters line up.
    /// </summary>
    private static List<Seen> Look(BattleState battle, Func<SceneObject, float> health) => [.. battle.GetAllHeros().Where(static hero => !hero.IsLandmine())
        .Select(hero => new Seen(hero.GetPropController()!.GetString("uid"), hero.Position, health(hero), hero.LocalScale.X))
        .OrderBy(static hero => hero.Uid, StringComparer.Ordinal)];

    /// <summary>The health that the bars over the fighters' heads tell.</summary>
    private static Dictionary<SceneObject, float> Bars()
    {
        Dictionary<SceneObject, float> bars = new Dictionary<SceneObject, float>();
        // The target may be a part of the fighter, such as his attach_top, so the walk goes up
        // through the parents and enters the bar for whichever of them has a prop controller.
        foreach (HudUIBehavior hud in GlobalManager.hudRoot!.GetComponentsInChildren<HudUIBehavior>(includeInactive: true))
            for (SceneObject? body = hud.Object.GetComponent<UIFollowTarget>()!.target; body is not null; body = body.Parent)
                if (body.GetPropController() is not null) bars[body] = hud.bloodBar.targetValue;
        return bars;
    }

    /// <summary>
    /// Size is the scale along X alone. The generated ToString puts all four values into the
    /// failure messages of Compare.
    /// </summary>
    private readonly record struct Seen(string Uid, Vector3 Place, float Health, float Size);
}
