namespace Dravo.Tests.Battle;

[Collection("client")]
[TakesLong]
public sealed class RepeatedFightTests
{
    /// <summary>Actions that only a view brings about.</summary>
    private static readonly string[] s_looks = ["fx", "del_fx", "flow_text", "flow_tip_id", "flow_tip_buf", "flow_tip_eff", "hidden", "cancel_hidden", "scale", "cancel_scale", "overlay", "dimm", "camera"];

    /// <summary>The same battle, drawn at different frame rates and fought at different speeds, is the same hit by hit.</summary>
    [Theory]
    [InlineData(30, 1)]
    [InlineData(60, 1)]
    [InlineData(144, 1)]
    [InlineData(17, 1)]
    [InlineData(60, 2)]
    [InlineData(25, 4)]
    public void Frame_rate_and_speed_change_nothing(int framesPerSecond, float speed)
    {
        using GameDriver game = new GameDriver();
        using IDisposable eyes = RecordingAvatar.Use();
        Start(SixAgainstSix()).RunToEnd();
        string[] undrawn = [.. RecordingAvatar.Lines];

        // Another start on the clock, and another world before it, which was drawn at this rate already.
        for (int frames = framesPerSecond * 17 / 10; frames > 0; frames--) game.World.Step(1f / framesPerSecond);
        FieldBattleState battle = Start(SixAgainstSix());
        game.World.Clock.TimeScale = speed;
        for (int frames = 200 * framesPerSecond; battle.battleState != BATTLE_STATE.END && frames > 0; frames--)
            game.World.Step(1f / framesPerSecond);

        Assert.NotEmpty(undrawn);
        Assert.Equal(undrawn, RecordingAvatar.Lines);
    }

    /// <summary>Everything stands still with the battle, also what flies or waits for a moment of its clip.</summary>
    [Fact]
    public void Pauses_change_nothing()
    {
        using GameDriver game = new GameDriver();
        using IDisposable eyes = RecordingAvatar.Use();
        for (int seed = 1; seed <= 6; seed++)
        {
            Start(SixAgainstSix(seed), canFreeze: true).RunToEnd();
            string[] unpaused = [.. RecordingAvatar.Lines];
            FieldBattleState battle = Start(SixAgainstSix(seed), canFreeze: true);
            for (int i = 0; battle.battleState != BATTLE_STATE.END; i++)
            {
                battle.Run(0.1f + i % 7 * 0.3f);
                battle.Pause();
                game.Step(2);
                battle.Resume();
            }
            Assert.Equal(unpaused, RecordingAvatar.Lines);
        }
    }

    /// <summary>A battle that is left in the middle of a rage skill leaves nothing held behind.</summary>
    [Fact]
    public void A_fight_after_a_frozen_one_is_the_same_fight()
    {
        using GameDriver game = new GameDriver();
        using IDisposable eyes = RecordingAvatar.Use();
        Start(SixAgainstSix()).RunToEnd();
        string[] alone = [.. RecordingAvatar.Lines];
        Start(SixAgainstSix(), canFreeze: true).Run(1);
        CombatFreezeManager.instance!.NotifyUseRageSkill("a0");
        Start(SixAgainstSix()).RunToEnd();
        Assert.Equal(alone, RecordingAvatar.Lines);
    }

    [Fact]
    public void Another_seed_is_another_fight()
    {
        using GameDriver game = new GameDriver();
        using IDisposable eyes = RecordingAvatar.Use();
        Start(SixAgainstSix(seed: 1)).RunToEnd();
        string[] first = [.. RecordingAvatar.Lines];
        Start(SixAgainstSix(seed: 2)).RunToEnd();
        Assert.NotEqual(first, RecordingAvatar.Lines);
    }

    /// <summary>Bars, texts, effects and the camera take no part in the fight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_that_somebody_watches_is_the_same_fight(bool canFreeze)
    {
        using GameDriver game = new GameDriver();
        game.Step();
        for (int seed = 1; seed <= 12; seed++)
        {
            List<string> unwatched = Deeds(seed, canFreeze);
            HeadlessBattle.View = new BareBattleView();
            List<string> watched = Deeds(seed, canFreeze);
            HeadlessBattle.View = new SilentBattleView();
            Assert.Equal(unwatched, watched);
        }
    }

    /// <summary>Every step, blow, healing and change of place of a fight, with its moment; not what is only there to be seen.</summary>
    private static List<string> Deeds(int seed, bool canFreeze)
    {
        JsonTree ps = SixAgainstSix(seed);
        ps.SetBool("need_record", true);
        FieldBattleState battle = HeadlessBattle.Fight(ps, canFreeze);
        List<string> deeds = [$"{battle.tickCount} {battle.Result} {battle.GetHeroState()}"];
        JsonTree record = PlaybackRecorder.instance.GetPlaybackData();
        foreach (JsonTree action in JsonTree.Parse(XUtil.Decompress(record.GetString("seq.data")))!.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode))
            if (!s_looks.Contains(action.GetString("record_type"))) deeds.Add(action.ToString());
        return deeds;
    }

    /// <summary>Forgets what was written down before: the last battle's fighters speak up once more when they go.</summary>
    private static FieldBattleState Start(JsonTree ps, bool canFreeze = false)
    {
        FieldBattleState battle = HeadlessBattle.Start(ps, canFreeze);
        RecordingAvatar.Lines.Clear();
        return battle;
    }

    private static JsonTree SixAgainstSix(int seed = 7) => HeadlessBattle.Between(
        HeadlessBattle.Side("a", 20, "100", "108", "116", "124", "131", "135"),
        HeadlessBattle.Side("b", 20, "101", "109", "117", "125", "132", "136"), seed);
}
