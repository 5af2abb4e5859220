namespace Dravo.Client;

/// <summary>
/// Plays day after day as somebody would who looks in twice, half an hour in all, and pays nothing: gifts and quests, new levels of
/// the campaign, the tower, the march, old levels for what is left. Every battle is fought, only known ones are swept.
/// The client must run, with a player who has just begun, on a server that knows him as a tester.
/// </summary>
/// <param name="isRaising">Whether he spends what he wins on his heroes.</param>
public sealed class RoadPlayer(bool isRaising = true)
{
    public const int LargestTeam = 6;
    private const int Tries = 2;
    private const int Looks = 3;

    /// <summary>Levels that he gains before he tries again what has beaten him twice.</summary>
    private const int Stronger = 4;

    /// <summary>When so many are there, others are invited only for several times their pieces: somebody has to raise them all.</summary>
    private const int Company = 8;
    private const int Plenty = 2;

    private const int TenInvitations = 1080;
    private const int Reserve = 100;
    private const int Money = 1;
    private const int Diamonds = 2;
    private const string Stamp = "5021";
    private const string Ticket = "5020";

    /// <summary>Seconds of a day that go to new battles, at double speed from level 8 on.</summary>
    private const float NewBattles = 1080;

    /// <summary>Seconds in which he looks after his heroes when he has lost.</summary>
    private const float Reflection = 60;

    /// <summary>At lunch and at supper, as the quests serve meals.</summary>
    private static readonly TimeSpan s_lunch = new(12, 30, 0), s_supper = new(18, 30, 0);

    private readonly RoadHeroes m_heroes = new();
    private readonly HashSet<string> m_tried = [], m_givenUp = [];
    private readonly Dictionary<string, int> m_heldUpSince = [];
    private int m_seed;
    private float m_time;

    public int Day { get; private set; }

    /// <summary>New levels of the campaign, and how many of them were lost at first.</summary>
    public int NewLevels => m_tried.Count;

    public int LostAtFirst { get; private set; }

    /// <summary>Of those the ones whose page had shown his power in green.</summary>
    public int Misled { get; private set; }

    /// <summary>The level that has held him up for the most days until now.</summary>
    public (string Level, int Days) Wall { get; private set; } = ("", 0);

    /// <summary>Where he has lost, and how near it was.</summary>
    public List<string> Defeats { get; } = [];

    public int Level => Record.GetInt("level");

    public int Heroes => Record.GetSubJsonTree("hero")!.Count;

    public double Power => Team.Average(static hero => hero.As<HeroRecord>().TCp);

    public int Cleared => ConfigManager.tables.Table<LevelsRow>().Keys.Count(static level => Campaign.IsLevelPass(Campaign.GetLevel(level)!));

    private static JsonTree Record => Orders.Record;

    private static MainlineController Campaign => GlobalManager.main_actor!.GetMainlineController()!;

    private static JsonTree[] Team => [.. Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.Keys.Select(static uid => Record.GetSubJsonTree($"hero.{uid}")!)];

    /// <summary>The day as one line.</summary>
    public override string ToString() =>
        $"day {Day}: level {Level}, {Heroes} heroes, power {Power:f0}, {Cleared} cleared, {LostAtFirst} of {NewLevels} lost at first, floor {Record.GetInt("babel.level")}, "
        + $"quality {Team.Average(RoadHeroes.Step):f1}, skills {Team.Average(static hero => hero.As<HeroRecord>().Skill!.Values.OfType<JsonTree>().Where(static skill => skill.As<SkillRecord>().Usable).Average(static skill => skill.As<SkillRecord>().Level)):f0}, "
        + $"gear {Mean(Gear, static piece => ConfigManager.tables.Row<ItemRow>(piece.As<ItemRecord>().Id)!.Quality):f1}+{Mean(Gear, static piece => piece.As<ItemRecord>().EnhanceLevel):f1}, "
        + $"stars {Team.Average(static hero => hero.GetInt("awake.star", 1)):f1}, gems {Team.Average(static hero => Gems.OfHero(hero).Count):f1}, runes {Team.Average(static hero => hero.As<HeroRecord>().RuneSlots?.Count ?? 0):f1}, "
        + $"halo {Team.Average(static hero => hero.As<HeroRecord>().AureoleStar):f1}, {Record.GetInt("money")} coins, {Record.GetInt("diamond")} diamonds";

    /// <summary>What each road of growth gives a hero of the team, the greatest first.</summary>
    public static string Gains => string.Join(", ", Team.SelectMany(static hero => HeroGains.Of(hero, ConfigManager.tables)).GroupBy(static gain => gain.Road, static gain => gain.Power)
        .Select(static road => (Road: road.Key, Power: road.Sum() / LargestTeam)).Where(static road => road.Power > 0).OrderByDescending(static road => road.Power).Select(static road => $"{road.Road} {road.Power}"));

    private static JsonTree[] Gear => [.. Team.SelectMany(static hero => hero.As<HeroRecord>().EquipList).Where(static piece => piece is { Count: > 0 })];

    private static double Mean(JsonTree[] things, Func<JsonTree, int> value) => things.Length == 0 ? 0 : things.Average(value);

    public void PlayDay()
    {
        Day++;
        m_givenUp.Clear();
        Defeats.Clear();
        m_time = NewBattles;
        if (Day > 1) Visit(s_lunch);
        Visit(s_supper);
    }

    private void Visit(TimeSpan hour)
    {
        TimeSpan wait = hour - GlobalManager.serverLocalTime.TimeOfDay;
        if (wait < TimeSpan.Zero) wait += TimeSpan.FromDays(1);
        Orders.Wait(wait);
        Orders.Ask("sync/slowSync");
        RoadTown.Build();
        TakeGifts();
        if (Day > 1 && hour == s_lunch) Orders.Ask("vip/buyStamina");
        RoadLand.Roam();
        PlayCampaign();
        RoadTower.Climb();
        if (RoadHeroes.IsOpen("BloodBattleUI") && hour == s_supper) RoadChallenges.March();
        if (RoadHeroes.IsOpen("Endless") && hour == s_supper) RoadChallenges.Watch();
        if (hour == s_supper)
        {
            RoadArenas.Climb();
            RoadArenas.WinStars();
            RoadBosses.FightAll();
            RoadStable.Train();
            RoadStable.Rehearse(Team);
        }
        Shop();
        PlayCampaign();
        // What is done brings the next quests forward.
        for (int look = 0; look < Looks; look++)
        {
            RoadErrands.Run();
            if (RoadErrands.IsAskedFor("skill.train")) m_heroes.TrainAnother();
            TakeGifts();
        }
        RoadErrands.TryLuck();
    }

    private void Raise()
    {
        if (isRaising) m_heroes.SpendAll();
    }

    private void TakeGifts()
    {
        Orders.Ask("signin/signin");
        Orders.Ask("online_reward/openOnlineReward");
        JsonTree post = new JsonTree();
        if (Orders.Ask("mail/getMails", new JsonTree(), post) == "ok") foreach (JsonTree letter in post.GetSubJsonTreeList("mails")) Orders.Ask("mail/takeMail", "mail_uid", letter.GetString("uid"));
        while (Record.GetInt("diamond") >= TenInvitations + Reserve && Orders.Ask("lottery/drop", "lottery_id", "2", "free", false, "consec_ten", true)) { }
        while (Orders.Ask("lottery/drop", "lottery_id", "10", "free", true, "consec_ten", false)) { }
        Orders.Ask("lottery/drop", "lottery_id", "2", "free", true, "consec_ten", false);
        while (RoadHeroes.Count(Stamp) > 0 && Orders.Ask("lottery/drop", "lottery_id", "10", "free", false, "consec_ten", false)) { }
        foreach (ObjectRow row in ConfigManager.tables.Rows<ObjectRow>())
            if (row.FragmentId is { Length: > 0 } pieces && RoadHeroes.Count(pieces) >= (Heroes < Company ? 1 : Plenty) * row.ActivateItemCount) Orders.Ask("hero/activate", "id", row.Id);
        // One that is taken may bring the next forward.
        while (Record.GetSubJsonTree("tasks")!.GetKeys().Exists(static quest =>
            IsDone(Record.GetSubJsonTree($"tasks.{quest}")!) && Orders.Ask("task/takeReward", "task_type", quest))) { }
        for (int box = 1; box <= 3; box++) Orders.Ask("task/openDailyRewardBox", "box_id", box);
        LineUp();
        Raise();
    }

    private static bool IsDone(JsonTree quest) =>
        quest.GetString("status") == "open" && quest.GetInt("value") >= ConfigManager.tables.Need<QuestRow>(quest.GetString("cur_task")).TargetValue;

    /// <summary>The strongest of each class, then whoever is strongest of the others.</summary>
    private static void LineUp()
    {
        JsonTree[] all = [.. Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>().OrderByDescending(static hero => hero.As<HeroRecord>().TCp)];
        JsonTree[] best = [.. all.DistinctBy(static hero => ConfigManager.tables.Row<ObjectRow>(hero.As<HeroRecord>().Id)!.Talent), .. all];
        JsonTree team = new JsonTree();
        foreach (HeroRecord hero in best.Distinct().Take(LargestTeam)) team[hero.Uid] = new JsonTree();
        foreach (string mode in (string[])["mainline", "babel", "arena"])
            if (!team.Keys.ToHashSet().SetEquals(Record.GetSubJsonTree($"mode_form.{mode}.0.heroes")?.Keys ?? [])) Orders.Ask("formation/update_mode_formation", "mode", mode, "formation", JsonTree.Create("0", JsonTree.Create("heroes", team.Clone())));
    }

    /// <summary>New levels while there is time, then old ones: those that are closed open with the player's level. Who has lost comes back stronger.</summary>
    private void PlayCampaign()
    {
        for (int defeats = 0, lostAt = 0; ;)
        {
            string level = Campaign.GetLastActivateLevelID() ?? "";
            bool isNew = level.Length > 0 && !Campaign.IsLevelPass(Campaign.GetLevel(level)!);
            if (!isNew || (defeats >= Tries && Level < lostAt + Stronger) || m_time <= 0)
            {
                if (!Repeat()) break;
            }
            else if (!Campaign.IsCanEnterLevel(JsonTree.Create("level_id", level), out _)) break;
            else if (!Fight(level))
            {
                defeats++;
                lostAt = Level;
                m_time -= Reflection;
                TakeGifts();
            }
        }
        LineUp();
        Raise();
    }

    private bool Fight(string id)
    {
        LineUp();
        Raise();
        LevelsRow level = ConfigManager.tables.Row<LevelsRow>(id)!;
        List<JsonTree> team = Campaign.GetOwnTeamHeros();
        bool looksEasy = HeroController.GetTeamCombatPower(team) >= Grudge.PowerOfFoes(level, level.Level, team);
        if (!Orders.Ask("mainline/enter", Where(id, level))) return false;
        FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(BattleHelper.InitMainPlayerPkDataByFormation("mainline", 0),
            BattleHelper.InitLevelPkData(level.SpawnId, level.Level), ++m_seed, level.MaxBattleTime), canFreeze: true);
        m_time -= battle.useBattleTimeF / (Level < 8 ? 1.5f : 2) + (NewLevels < 12 ? 25 : 8);
        Orders.Ask("mainline/leave", [.. Where(id, level), "result", battle.Result, "dead_count", battle.aPlayerFormation.GetInitHeroDeadUidList().Count]);
        bool isWon = battle.Result == "success";
        if (m_tried.Add(id) && !isWon)
        {
            LostAtFirst++;
            if (looksEasy) Misled++;
        }
        if (!isWon) m_heldUpSince.TryAdd(id, Day);
        if (m_heldUpSince.TryGetValue(id, out int since) && Day - since > Wall.Days) Wall = (id, Day - since);
        if (isWon) m_heldUpSince[id] = int.MaxValue; // later he comes for what lies there
        if (!isWon) Defeats.Add($"{id} in {battle.useBattleTimeF:f0} s, {battle.bPlayerFormation!.GetInitHeroDeadUidList().Count} foes fainted");
        return isWon;
    }

    /// <summary>
    /// An old level for what the team lacks: better equipment, a boss who keeps a friend's invitations, or where their next keepsakes are found.
    /// Those that he does not know well enough to sweep he fights again.
    /// </summary>
    private bool Repeat()
    {
        HashSet<string> friends = [.. Team.Select(RoadHeroes.MissingPieces).OfType<string>()];
        string? keepsake = Team.Select(RoadHeroes.NextKeepsake).OfType<string>().Order(StringComparer.Ordinal).FirstOrDefault();
        LevelsRow[] known = [.. ConfigManager.tables.Rows<LevelsRow>().Where(static row => Campaign.GetLevel(row.Id) is { } level
            && Campaign.IsLevelPass(level) && Campaign.IsCanEnterLevel(JsonTree.Create("level_id", row.Id), out _))];
        int? gear = RoadHeroes.MissingGear();
        LevelsRow? chosen = known.LastOrDefault(row => gear is not null && IsSwept(row) && row.CommonDrop.Exists(item => ConfigManager.tables.Row<ItemRow>(item) is { Type: Equipment.ItemType } found && found.Quality == gear))
            ?? known.LastOrDefault(row => row.HeroStone is { Length: > 0 } pieces && friends.Contains(pieces) && !m_givenUp.Contains(row.Id))
            ?? known.LastOrDefault(row => IsSwept(row) && row.CommonDrop[0] == keepsake) ?? known.LastOrDefault(IsSwept);
        if (chosen is null) return false;
        string id = chosen.Id;
        if (!IsSwept(chosen))
        {
            if (!Fight(id) || !IsSwept(chosen)) m_givenUp.Add(id);
            return true;
        }
        int tickets = RoadHeroes.Count(Ticket);
        if (tickets >= ConfigManager.misc.MainlineMultiSweepsTimes && Orders.Ask("mainline/sweepsLevel", [.. Where(id, chosen), "multi", true])) return true;
        if (tickets > 0) return Orders.Ask("mainline/sweepsLevel", [.. Where(id, chosen), "multi", false]);
        return Orders.Ask("mainline/enter", Where(id, chosen)) && Orders.Ask("mainline/leave", [.. Where(id, chosen), "result", "success", "dead_count", 0]);

        static bool IsSwept(LevelsRow row) => Campaign.GetLevel(row.Id)!.GetInt("star_level") >= 3;
    }

    private static object?[] Where(string id, LevelsRow level) => ["area_id", level.AreaId, "dungeon_id", level.DungeonId, "level_id", id];

    /// <summary>Points buy whatever they can; coins only what is worth a small part of them.</summary>
    private static void Shop()
    {
        const int share = 6;
        foreach (string shop in ConfigManager.tables.Table<ShopRow>().GetKeys())
        {
            if (!Orders.Ask("shop/openShop", "mall", shop)) continue;
            foreach (GoodRecord good in Record.GetSubJsonTreeList($"shop.{shop}.items").ToArray())
            {
                (int currency, int price) = (good.CurrencyId, good.TotalPrice);
                int owned = Record.GetInt(ConfigManager.tables.Row<CurrencyRow>($"{currency}")!.Property);
                if (currency == Diamonds || good.Sold || price > (currency == Money ? owned / share : owned)) continue;
                Orders.Ask("shop/buyItem", "mall", shop, "shop_id", shop, "item_id", good.Id, "count", good.Amount, "total_price", price);
            }
        }
    }
}
