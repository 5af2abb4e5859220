/*
 * Runs the trials that testers start by hand, and checks what they leave behind in fighters,
 * visuals, windows and files. Most trials are routines, which Finish starts on the GlobalManager
 * and runs to their end before anything is asserted. Each test gets a fresh player of the middle
 * stage who is brought to the city first, and Dispose brings him back there before the client
 * closes. The properties look up the current battle or component at each use, so those about
 * fighters work only once a battle has begun.
 */
namespace Dravo.Tests.Tools;

/// <summary>What testers try fights, effects, skills and figures with.</summary>
[Collection("client")]
[TakesLong]
public sealed class TrialTests : IDisposable
{
    private readonly PlayingClient _player = new(SamplePlayer.Middle);

    public TrialTests() => _player.Do(SampleScenes.City());

    private GameDriver Game => _player.Game;

    private EffectTestController Effects => _player.Actor.GetComponent<EffectTestController>()!;

    /// <summary>
    /// The last fighter of side B at the moment of the call. It needs a running battle, and
    /// fighters created later can change who is last, which is why the test keeps the one it got.
    /// </summary>
    private static SceneObject FighterOfB => GlobalManager.instance.currentBattleState!.bPlayerFormation!.Last();

    public void Dispose()
    {
        // A test may end in a battle or in the workshop, so the player leaves it before the client
        // is taken down.
        _player.Do(SampleScenes.City());
        _player.Dispose();
    }

    [Fact]
    public void Effects_do_to_a_fighter_what_they_should()
    {
        // The order matters: there is no fighter to pick before the battle state has been entered.
        Finish(Effects.EnterBatteleState());
        Finish(Effects.TestAddEffect());
        SceneObject fighter = FighterOfB;
        CombatController combat = fighter.GetCombatController()!;
        // With full health at the start, whatever is missing afterwards was taken by the curse.
        combat.FillHp(false);

        Finish(Effects.TestCurse());
        Assert.True(combat.GetHP() < combat.GetMaxHP(), "the curse has hurt nobody");

        combat.FillHp(false);
        Finish(Effects.TestCannotBeHealed());
        // The trial must end with the fighter above half of his health, so healing has to work
        // again once the ban is over.
        Assert.True(combat.GetHP() > combat.GetMaxHP() / 2, "nothing heals after the ban");

        Finish(Effects.TestCompositeEffects());
        XCompositeState state = Assert.IsType<XCompositeState>(fighter.GetBehaviorController()!.currentState);
        // Several states can hold a fighter at once inside the composite one. At the end he must
        // still be dizzy but no longer frozen.
        Assert.Equal((true, false), (state.GetSubState("Dizzy") is not null, state.GetSubState("Frozen") is not null));

        int before = GlobalManager.instance.currentBattleState!.bPlayerFormation!.Count();
        Finish(Effects.CreateBHeros(3));
        Finish(Effects.CreateBHeros(2));
        Game.Step();
        // The second call replaces the heroes of the first instead of adding to them. If there was
        // 1 before, 3 are alive now and not 6. Only the living are counted, after one more frame.
        Assert.Equal(before + 2, GlobalManager.instance.currentBattleState!.bPlayerFormation!.Count(static hero => hero.IsAlive()));
    }

    [Fact]
    public void Visual_effects_and_the_grid_test_themselves()
    {
        Finish(_player.Actor.GetComponent<FxTestController>()!.Test());
        Assert.Contains("test fx finish", Game.LogLines);
        Finish(_player.Actor.GetComponent<GridTestController>()!.Test());
    }

    [Fact]
    public void The_workshop_shows_whom_a_skill_hits()
    {
        _player.Actor.GetTestController()!.TrySkills();
        Game.Until(() => UIMgr.instance.IsUIActive("SkillPreviewUI"), 60, "the workshop");
        SceneObject fighter = GlobalManager.instance.currentBattleState!.aPlayerFormation.First();
        SkillSelectionView view = fighter.GetComponent<SkillSelectionView>()!;
        Game.Until(() => view.targets.Count > 0, 60, "somebody whom the skill would hit");
        // The hits are shown by line renderers, and the same kind is counted again below to see
        // that they have gone.
        Assert.True(World.Current.Visuals.Renderers.OfType<LineRenderer>().Count() >= 12, "nothing shows it");
        for (int i = 0; i < 3; i++) Game.Click("SkillPreviewUI", "use");
        // An unknown skill must wipe the old drawing as well as log an error. That error is
        // expected and forgotten, so that it doesn't fail the test.
        view.ShowSkillView("nothing");
        Game.Step(2);
        Assert.Empty(World.Current.Visuals.Renderers.OfType<LineRenderer>());
        Game.ForgetErrors("fail to find skill, skillID:nothing");
        Game.Run(20);
        Game.Click("SkillPreviewUI", "leave");
        Game.WaitForState(GlobalManager.SN_CITY);
    }

    [Fact]
    public void A_figure_plays_a_clip_and_only_its_latest_effect_stays()
    {
        UIFigurePreview.Show();
        XModelPreviewer stage = Game.Widget("FigurePreviewUI", "stage").GetComponent<XModelPreviewer>()!;
        Game.Until(() => stage.figure?.GetComponent<XEditorAnimPlayer>() is not null, what: "the figure");
        XEditorAnimPlayer player = stage.figure!.GetComponent<XEditorAnimPlayer>()!;
        // The effects are due at 0.1 and 0.3 seconds. The two runs below make 0.6 seconds
        // together, so both have been started by then and only the later one, quake, may still be
        // alive.
        player.m_1.units.AddRange([new FXUnit(0.1f, "effects/heal"), new FXUnit(0.3f, "effects/quake")]);
        player.Play_1();
        Game.Run(0.1f);
        Assert.Equal("Attack1", stage.figure!.GetComponentInChildren<Animation>()!.Current?.Name);
        Game.Run(0.5f);
        Assert.Equal(["quake"], stage.figure.FindSubObjectRecursive("Attach_Bottom")!.Children.Where(static fx => fx.IsAlive()).Select(static fx => fx.Name));
    }

    [Fact]
    public void The_playground_moves_its_things_from_row_to_row()
    {
        UIPlayground.Test();
        Game.Click("PlaygroundUI", "play");
        foreach ((float seconds, string row) in (ReadOnlySpan<(float, string)>)[(3, "layout_1"), (5, "layout_2")])
        {
            // The things need time to travel, so their places are compared only half a second
            // after the click, and a distance below 1 counts as arrived.
            Game.Run(seconds);
            Game.Click("PlaygroundUI", "XCheckbox");
            Game.Run(0.5f);
            (SceneObject things, SceneObject places) = (Game.Widget("PlaygroundUI", "skill_list"), Game.Widget("PlaygroundUI", row));
            for (int i = 0; i < 4; i++) Assert.True(Vector3.Distance(things.Child(i).Position, places.Child(i).Position) < 1, $"{row} {i}");
        }
        Assert.Equal(WidgetEx.Digits(1254), Game.TextOf("PlaygroundUI", "counter"));
    }

    [Fact]
    public void Ten_pages_are_fetched_at_once()
    {
        // Adding the component is all it takes to begin the fetching. It sits on the
        // GlobalManager's own object, so the test removes it again when the ten pages are there.
        HttpClientTest fetching = GlobalManager.instance.Object.AddComponent<HttpClientTest>();
        Game.Until(() => fetching.finished == 10, what: "the pages");
        fetching.Destroy();
    }

    [Fact]
    public void A_picture_is_kept_as_it_was()
    {
        byte[] file = CameraCapture.Encode([1, 2, 3, 4, 5, 6, 7, 8], 2, 1);
        // The picture is 2 wide and 1 high with four bytes for each point. In the file the first
        // and third byte of a point change places: 1 2 3 4 becomes 3 2 1 4, and 5 6 7 8 becomes 7
        // 6 5 8.
        Assert.Equal([0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0, 1, 0, 32, 0x28, 3, 2, 1, 4, 7, 6, 5, 8], file);
    }

    private void Finish(System.Collections.IEnumerator trial)
    {
        // An enumerator does nothing until it is stepped, so the routine is started and the game
        // runs on until it is done. A trial that takes longer than 120 seconds fails the test.
        Routine running = GlobalManager.instance.StartRoutine(trial);
        Game.Until(() => running.IsDone, 120, "the end of the trial");
    }
}
