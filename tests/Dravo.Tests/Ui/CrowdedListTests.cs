namespace Dravo.Tests.Ui;

/// <summary>Windows were drawn with the usual number of rows in mind; some evenings there are more.</summary>
[Collection("client"), TakesLong]
public sealed class CrowdedListTests
{
    private const int Many = 12;

    /// <summary>Lists that are as long for everybody, as the tables or a rule of the game say: six heroes in a team, three zones of a cup.</summary>
    private static readonly HashSet<string> s_settled = [.. """
        AccelerateUI/item_list AlchemyOpenUI/list AltPayPromptUI/PayModeList ArenaUI/team BabelSelectHeroListUI/hero_list BabelUI/MonsterList BabelUI/list
        BuffUseUI/buffUseList CombatUI/SkillBtnList ContrastUI/team EditTeamUI/hero_list EndlessForestUI/reward EquipCompoundUI/MaterialItemList FetterChangeUI/changeList
        FetterChangeUI/noChangeList FetterChangeUI/heros HallOfFameUI/zones LevelCombatSuccessUI/HeroList LevelInfoUI/MonsterList LevelMapUI/LevelList LevelYellowDiamondUI/list
        MatchLastRankUI/zones ModeFormationViewUI/formation MonsterCastleUI/defenseTeamList NoviceYellowDiamondUI/list PantheonUI/hero_view_list
        RechargeDetailsUI/DetailsLayout RefineFastUI/times RefineUI/properties ResourceCastleUI/defenseTeamList SelectPayModeUI/PayModeList StrengthenUI/closed
        TwmUI/team UnionBossCastleUI/skill WorldBossCastleUI/list WorldBossCastleUI/skill WorldBuildUpgradeUI/gains WorldRankMainUI/zones WorldRankMatchUI/btn
        """.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>What stands on a picture of the land has places of its own there. Samples and the panel of a phone are no player's.</summary>
    private static readonly string[] s_others = ["WorldMapUI", "SampleEventUI", "SamplePartsUI", "PhonePanelUI"];

    [Fact]
    public void Every_button_stays_in_the_picture_however_long_the_lists_are()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        play.Do(SampleScenes.City());
        List<string> faults = [];
        foreach (string screen in Screens.Names.Except(s_others))
        {
            Screens.OpenSample(screen);
            play.Game.Waits(() => UIMgr.instance.IsUIActive(screen) && UIMgr.instance.FindUI(screen)!.GetComponent<XUI>()!.IsInitOver());
            play.Game.Waits(static () => !GlobalManager.requestMgr.isAwaited);
            play.Game.Run(0.5f);
            if (UIMgr.instance.FindUI(screen) is { ActiveInHierarchy: true } ui)
            {
                HashSet<string> before = [.. Outside(ui)];
                foreach (string fault in before) faults.Add($"{screen} as it is: {fault}");
                foreach (XList list in ui.GetComponentsInChildren<XList>())
                {
                    int usual = list.count;
                    if (list.element is null || usual >= Many || s_settled.Contains($"{screen}/{list.Object.Name}")) continue;
                    for (int rows = usual + 1; rows <= Many; rows++)
                    {
                        list.Resize(rows);
                        if (usual > 0) FillLike(list[0], list[rows - 1]);
                        list.Layout(false);
                        play.Game.Step(3);
                        if (Outside(ui).Except(before).ToList() is not { Count: > 0 } lost) continue;
                        faults.Add($"{screen}: {rows} in {list.Object.Name} instead of {usual} push {string.Join(", ", lost)} out of the picture");
                        break;
                    }
                    list.Resize(usual);
                    play.Game.Step(2);
                }
            }
            UIMgr.instance.ResetAllUI();
            play.Game.Step(2);
        }
        play.Game.TakeErrors();
        Assert.True(faults.Count == 0, $"{faults.Count}\n{string.Join('\n', faults)}");
    }

    /// <summary>A new row is as high as the others when its own lists are as long.</summary>
    private static void FillLike(Widget known, Widget row)
    {
        foreach ((XList of, XList own) in known.Object.GetComponentsInChildren<XList>().Zip(row.Object.GetComponentsInChildren<XList>())) own.Resize(of.count);
    }

    /// <summary>Buttons and rows that are cut, and nobody can scroll them into the picture.</summary>
    private static IEnumerable<string> Outside(SceneObject ui)
    {
        Screen picture = World.Current.Screen;
        foreach (Widget widget in ui.GetComponentsInChildren<Widget>())
        {
            SceneObject o = widget.Object;
            bool isRow = o.Parent?.GetComponent<XList>() is not null;
            if (!isRow && o.GetComponent<Button>() is not { IsInteractable: true } && o.GetComponent<TouchEvents>() is not { Click: not null }) continue;
            if (ScrollView.At(o) is not null) continue;
            (Vector2 low, Vector2 high) = (UiRoot.Current!.ToPixels(widget.WorldCorners[0]), UiRoot.Current.ToPixels(widget.WorldCorners[2]));
            if (low.X < 0 || low.Y < 0 || high.X > picture.Width || high.Y > picture.Height) yield return $"{o.Parent?.Name}/{o.Name}";
        }
    }
}
