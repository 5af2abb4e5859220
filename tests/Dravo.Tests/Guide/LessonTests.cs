namespace Dravo.Tests.Guide;

/// <summary>The lessons as a new player meets them.</summary>
[Collection("client"), TakesLong]
public sealed class LessonTests
{
    private const string Victory = "LevelCombatSuccessUI";

    private static readonly string[] s_news = ["LevelUpUI", "NewFunctionUI", "GetHeroUI", "BoxRewardUI"];

    [Fact]
    public void Every_row_of_the_guides_tables_finds_its_widget_on_the_real_screen()
    {
        // What a button is for may be over, or not yet come, so one of two players must see it.
        Assert.Empty(Lost(SamplePlayer.New).Intersect(Lost(SamplePlayer.Middle)));
    }

    private static List<string> Lost(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        if (stage == SamplePlayer.New) player.Do(SamplePlayer.SetLevel(3)); // nobody can learn more than his level allows
        List<string> lost = [];
        foreach (JsonTree step in ConfigManager.tables.Rows("guide_list").Where(static row => row.GetString("widget_path").Length > 0))
        {
            string screen = step.GetString("ui"), path = GlobalManager.instance.guideMgr.GetWidgetpath(step, new JsonTree());
            if (screen == "AdjustTeamUI") UIAdjustTeam.ShowAdjustTeamUI(player.Actor.GetMainlineController()!.team!, static _ => { }, null);
            else if (screen.Length > 0) Screens.OpenSample(screen);
            if (screen.Length > 0) player.Game.WaitFor(screen);
            UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", screen, "widget_path", path, "words", step.GetString("words")), null);
            player.Game.Step(3);
            if (!UIMgr.instance.IsUIActive("GuideClickUI")) lost.Add($"{screen}: {step.GetString("widget_path")}");
            UIMgr.instance.CloseUI("GuideClickUI");
            UIMgr.instance.CloseUI(screen);
        }
        return lost;
    }

    [Fact]
    public void Who_does_only_what_the_hand_shows_wins_seven_fights_and_has_used_what_there_is()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.guideMgr.isMuted = false;
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        MainlineController campaign = player.Actor.GetMainlineController()!;
        SkillController skills = player.Actor.GetComponent<SkillController>()!;

        Follow(player.Game, () => campaign.GetLevelPassCount("1107") > 0, seconds: 900);

        List<JsonTree> heroes = [.. player.Actor.GetHeroController()!];
        Assert.Contains(heroes.SelectMany(skills.GetSkillList), static skill => skill.GetInt("level") > 1);
        Assert.Equal(4, campaign.team!.Count);
        Assert.All((string[])["invitation", "shopping", "bag", "meal"], lesson => Assert.True(player.Record.GetBool("guide.first_" + lesson), lesson));
    }

    [Fact]
    public void A_skipped_lesson_holds_nobody_and_never_comes_back()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.guideMgr.isMuted = false;
        player.Game.Root.GotoState("City", false, null);
        player.Game.Click("GuideClickUI", "Skip");
        player.Game.Until(() => player.Record.GetBool("guide.first_battle"), what: "the server's note");
        player.Game.Click("MainUI", "Item");
        player.Game.WaitFor("PacketUI");
        player.Game.Click("PacketUI", "BackToLastUI");
        player.Game.WaitFor("MainUI");
        player.Game.Run(1);
        Assert.Equal(GuideManager.STATE.IDLE, player.Game.Root.guideMgr.state);
    }

    [Fact]
    public void A_boss_speaks_before_and_after_his_battle_and_a_land_ends_with_a_supper()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        player.Game.Root.guideMgr.isMuted = false;
        const string area = "mainline.areas.1.dungeons", levels = $"{area}.13.levels";
        for (int level = 1101; level <= 1108; level++) player.Record.SetInt($"{area}.11.levels.{level}.pass_count", 2); // no lesson is left there
        player.Record.SetInt($"{levels}.1307.pass_count", 1);
        Assert.Equal(2, Lines(player));
        player.Record.SetInt($"{levels}.1308.pass_count", 1);
        Assert.Equal(1, Lines(player));
        Assert.Equal(4, Lines(player));
        Assert.Equal(0, Lines(player));
    }

    /// <summary>What is said when the map of a dungeon comes.</summary>
    private static int Lines(PlayingClient player)
    {
        GuideManager guide = player.Game.Root.guideMgr;
        int lines = 0;
        player.Actor.GetGuideController()!.OnMainlineDungeonUIShow();
        while (guide.IsInGuide())
        {
            player.Game.WaitFor("HeroDialogUI");
            player.Game.Click("HeroDialogUI", "NextBtn");
            player.Game.Run(1);
            lines++;
        }
        player.Game.Run(1);
        return lines;
    }

    /// <summary>Clicks the hand, reads what is said, and puts away what a battle has brought.</summary>
    private static void Follow(GameDriver game, Func<bool> isThere, float seconds)
    {
        float end = game.World.Clock.Time + seconds;
        while (!isThere())
        {
            Assert.True(game.World.Clock.Time < end,
                $"the guide has led nowhere: {string.Join(", ", game.LogLines.Where(static line => line.StartsWith("guide start", StringComparison.Ordinal)))}");
            if (PlayerHand.IsReady("HeroDialogUI")) game.Click("HeroDialogUI", "NextBtn");
            else if (Array.Find(s_news, PlayerHand.IsReady) is { } news) UIMgr.instance.CloseUI(news);
            else if (PlayerHand.IsReady("GuideClickUI")) game.Click("GuideClickUI", "Btn");
            else if (PlayerHand.IsReady(Victory) && game.Widget(Victory, "FuncBtns").ActiveSelf) game.Click(Victory, "Back");
            game.Run(0.5f);
        }
    }
}
