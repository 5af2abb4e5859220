/*
 * Drives the client through a scripted visit, for which Arrive has to run first: it enters with a
 * complete player, opens the campaign and saves a team. Play then walks through the lands, sending
 * pages and maps through LookAt and battles through Fight. GoHome ends each fight by changing to
 * the city state, so the next step starts from the city.
 */
namespace Dravo.Client;

/// <summary>
/// What somebody who has everything may do in an evening: in each land he looks at six other pages, two maps and two fights, then he goes home.
/// Fights are left after some seconds. Needs a server that knows everybody as a tester.
/// </summary>
/// <param name="home">Called whenever he is home again, with the number of the land.</param>
public sealed class TourOfLands(Action<int> home)
{
    private const int PagesInLand = 6;
    private const int FightsInLand = 2;
    private const int TeamSize = 6;

    /// <summary>Whoever opens a page looks at it.</summary>
    private const float Look = 1;

    /// <summary>
    /// Seconds after which a page that is still loading is looked at anyway.
    /// </summary>
    private const float LongestWait = 5;
    private const float FightTime = 6;

    /// <summary>
    /// The order matters: each land takes the next six. Land 0 shows the first half of the first
    /// row and land 2 starts at BabelUI. The 60 names last for ten lands; later ones have only maps
    /// and fights.
    /// </summary>
    private static readonly string[] s_pages =
    [
        "HeroListUI", "ShopUI", "MailUI", "ActivityUI", "GuildMainUI", "WorldMapUI", "ArenaUI", "EquipListUI", "DailyTaskUI", "RankUI", "PantheonUI", "FriendListUI",
        "BabelUI", "SkinUI", "AchievementUI", "LotteryUI", "RuneUI", "HallOfFameUI", "TwmUI", "MountUI", "SignInUI", "BloodBattleUI", "HeroHandbookUI", "SettingUI",
        "WorldRankMainUI", "NatureTempleUI", "RechargeShopUI", "GuildListUI", "AureoleMainUI", "TitleUI", "EndlessForestUI", "RefineUI", "AlchemyUI", "KarmaUI",
        "GuildMatchMainUI", "MaterialShopUI", "WarCollegeUI", "BattleTempleUI", "PrisonUI", "CultureUI", "NobilityListUI", "ActorDetailUI", "CityWallUI", "SacrificeUI",
        "HeroRankUI", "ScoreMainUI", "GemBoxUI", "MemoryUI", "WorldBossUI", "UnionBossListUI", "BattleReportUI", "StrengthenUI", "SearchUI", "ChatMainUI", "PveEntryUI",
        "TwmRankUI", "HeroDetailUI", "ArenaRankUI", "EndlessRankUI", "UmbrellaUI",
    ];

    private static MainlineController Campaign => GlobalManager.main_actor!.GetMainlineController()!;

    /// <summary>Ends in the city.</summary>
    public static IEnumerator Arrive()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Complete);
        yield return SamplePlayer.Command("activateAllMainline");
        yield return SamplePlayer.Command("setMainlineAllCondition");
        yield return GoHome();
        // The team is keyed by hero uid and takes the first six heroes in the controller's own
        // order, or fewer if there are not so many.
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in GlobalManager.main_actor!.GetHeroController()!.Take(TeamSize)) team[hero.Uid] = hero;
        // Set by the callback, so that Arrive ends only once the team is saved and Play can fight
        // with it.
        bool isSaved = false;
        Campaign.UpdateTeam(team, _ => isSaved = true);
        while (!isSaved) yield return null;
    }

    public IEnumerator Play(int lands)
    {
        // The index counts from 0 and picks the pages; home gets it plus one. Lands beyond the end
        // of the table are left out.
        foreach ((int number, MainlineAreaRow land) in ConfigManager.tables.Rows<MainlineAreaRow>().Take(lands).Index())
        {
            foreach (string page in s_pages.Skip(number * PagesInLand).Take(PagesInLand)) yield return LookAt(page, () => Screens.OpenSample(page));
            foreach (string dungeon in land.DungeonIds.Take(FightsInLand))
            {
                yield return LookAt("LevelMapUI", () => UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", land.Id, "dungeonID", dungeon)));
                yield return Fight(land.Id, dungeon);
                yield return GoHome();
            }
            yield return new WaitSeconds(Look);
            home(number + 1);
        }
    }

    /// <summary>
    /// Waits until the page is active and no request is awaited, but five seconds at most, and then
    /// looks for one more. A page that never appears therefore costs about six seconds and does not
    /// stop the tour. Closing everything afterwards keeps the next page from being covered.
    /// </summary>
    private static IEnumerator LookAt(string page, Action open)
    {
        open();
        double begun = World.Current.Clock.Time;
        while (World.Current.Clock.Time - begun < LongestWait && (!UIMgr.instance.IsUIActive(page) || GlobalManager.requestMgr.isAwaited)) yield return null;
        yield return new WaitSeconds(Look);
        UIMgr.instance.ResetAllUI();
    }

    private static IEnumerator Fight(string land, string dungeon)
    {
        // Only the first level of a dungeon is fought, so its list must not be empty.
        string level = ConfigManager.tables.Row<DungeonsRow>(dungeon)!.LevelIds[0];
        Campaign.EnterMainlineLevel(JsonTree.Create("area_id", land, "dungeon_id", dungeon, "level_id", level));
        // The fight time counts from the start of the battle, not from the request, so slow
        // loading does not shorten what is seen. The battle is still running when this ends; the
        // caller leaves it through GoHome.
        yield return PlayerHand.Until(static () => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START }, $"the fight for {level}");
        yield return new WaitSeconds(FightTime);
    }

    private static IEnumerator GoHome()
    {
        GlobalManager.instance.GotoState(GlobalManager.SN_CITY, true, null);
        // Changing the state takes several frames. Both conditions are needed: the city has
        // started, and its main page can be used.
        yield return PlayerHand.Until(static () => GlobalManager.instance.currentState is CityStateV2 { isStartOK: true } && PlayerHand.IsReady("MainUI"), "the city");
    }
}
