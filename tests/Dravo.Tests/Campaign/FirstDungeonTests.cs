/*
 * Drives the client's screens through levels 1101 to 1108 against a server started for the test,
 * then logs in a second client to compare what is stored. The test method loops over Fight, which
 * ends on the map after a win and on the defeat screen after a loss; from there GrowStronger
 * strengthens the team and leads back to the level's info screen. On the way the fields tally
 * stars, coins, welcomed heroes and heroes taken out of the team, and the closing assertions hold
 * these against the client's record and the server's.
 */
using Dravo.Server;

namespace Dravo.Tests.Campaign;

/// <summary>
/// A new player's road through the first dungeon, by the buttons that he sees: real battles, a real server, no tester's help.
/// </summary>
[Collection("client")]
public sealed class FirstDungeonTests : IDisposable
{
    private const string Dungeon = "mainline.areas.1.dungeons.11.levels.";

    private readonly GameServer _server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
    private readonly GameDriver _game;
    /// <summary>
    /// Keyed by the full level id, such as "1103", so that CompareWithServer can append the key to
    /// the Dungeon path.
    /// </summary>
    private readonly Dictionary<string, int> _starsSeen = [];
    /// <summary>
    /// Starts as the new role's money, grows by the coins on each victory screen and is read again
    /// once GrowStronger has spent some. Coins that are booked but not shown would therefore fail
    /// the comparison at the end.
    /// </summary>
    private int _coinsSeen;
    private int _welcomed;
    private int _leftAtHome;

    /// <summary>
    /// Field initialisers run before the constructor's body, so the server is already up when the
    /// driver gets it.
    /// </summary>
    public FirstDungeonTests() => _game = new GameDriver(_server);

    private static JsonTree Record => GlobalManager.main_actor!.GetPropController()!.__GetJsonTree();

    [Fact]
    public async Task A_new_player_wins_the_first_dungeon_and_all_of_it_is_booked()
    {
        _game.ReachLogin();
        _game.Click("PlatformLoginUI", "enter_game");
        _game.Register("rowan", "porridge");
        _game.ReadStory();
        _game.CreateRole("Rowan");
        _coinsSeen = Record.GetInt("money");

        OpenDungeon();
        // Runs across all eight levels and isn't reset by a win: four defeats are answered by
        // GrowStronger, the fifth ends the test.
        int defeats = 0;
        for (int level = 1; level <= 8;)
        {
            if (Fight(level)) level++;
            else if (++defeats > 4) Assert.Fail($"level {level} can't be won");
            else GrowStronger($"110{level}");
        }
        // Whoever joined on the way has found his place by himself.
        Assert.Equal(Record.GetSubJsonTree("hero")!.Count - _leftAtHome, Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.Count);
        // Two heroes are owned without having been announced by GetHeroUI: with five owned at the
        // end, three must have been welcomed.
        Assert.Equal(Record.GetSubJsonTree("hero")!.Count - 2, _welcomed);
        Assert.DoesNotContain(_game.LogLines, static line => line.StartsWith("there is no AudioClip sound/", StringComparison.Ordinal));
        await CompareWithServer();
    }

    public void Dispose()
    {
        // The driver was built on the server, so it goes first; the finally stops the server even
        // when that throws.
        try
        {
            _game.Dispose();
        }
        finally
        {
            _server.Dispose();
        }
    }

    private void OpenDungeon()
    {
        _game.Click("MainUI", "Campaign");
        _game.Click("MainLineUI", "AreaList/11");
        _game.WaitFor("LevelMapUI");
    }

    /// <summary>From the map into a battle and back to the map, or to the defeat screen.</summary>
    private bool Fight(int level)
    {
        string id = $"110{level}";
        // Later ones stand open already.
        if (level == 1) _game.Click("LevelMapUI", "LevelList/0/Name");
        _game.WaitFor("LevelInfoUI");
        Assert.StartsWith($"11-{level}", _game.TextOf("LevelInfoUI", "Title/lbl"));
        _game.Click("LevelInfoUI", "Combat");
        _game.WaitFor("CombatUI");
        _game.Until(() => IsOpen("LevelCombatSuccessUI") || IsOpen("LevelCombatFailUI"), seconds: 120, what: "the end of the battle");
        // Leaves the defeat screen open, because GrowStronger begins by pressing its Back button.
        if (IsOpen("LevelCombatFailUI")) return false;
        _game.Until(() => _game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, what: "the ways on");
        // Gives a level-up window time to appear, so that the next check means something: the news
        // must wait for the map, where ReadNews looks for it.
        _game.Run(2);
        Assert.False(IsOpen("LevelUpUI"));
        // Has to come before Back, as it reads the stars and rewards from the victory screen
        // itself.
        NoteResult(id);
        _game.Click("LevelCombatSuccessUI", "Back");
        _game.WaitFor("LevelMapUI");
        ReadNews();
        Assert.Equal(WidgetEx.Digits(Record.GetInt("money")), _game.TextOf("LevelMapUI", "MoneyBar"));
        return true;
    }

    /// <summary>A new level and a new hero are told one after the other, over the map.</summary>
    private void ReadNews()
    {
        _game.Run(0.5f);
        if (IsOpen("LevelUpUI")) _game.ClickBeside("LevelUpUI");
        _game.Run(0.5f);
        // One click must have been enough; a second level-up window in a row would fail here.
        Assert.False(IsOpen("LevelUpUI"));
        if (!IsOpen("GetHeroUI")) return;
        _game.Run(3); // he bows first
        _game.Click("GetHeroUI", "Close");
        _game.Run(0.5f);
        Assert.False(IsOpen("GetHeroUI"));
        _welcomed++;
    }

    private void NoteResult(string id)
    {
        // The screen holds no number to read, so the stars whose "star" child is enabled are
        // counted: two enabled ones are noted as 2.
        _starsSeen[id] = _game.Widget("LevelCombatSuccessUI", "StarLevel").GetComponentsInChildren<XStar>()
            .Count(static star => star.xSubObject("star")!.GetComponent<Widget>()!.Enabled);
        // Only slots with the coin icon count, and their label must be a plain integer, or
        // int.Parse throws.
        foreach (Widget slot in _game.Widget("LevelCombatSuccessUI", "ItemList").GetComponent<XList>()!)
            if (slot.Object.GetComponent<XViewBox>()!.icon!.GetComponent<XSpriteTexture>()!.SpriteName == "coin")
                _coinsSeen += int.Parse(slot.Object.GetWidget<Label>("RbLbl")!.Text);
    }

    /// <summary>Also leaves at home whomever the boss is after, as the page after a defeat advises.</summary>
    private void GrowStronger(string level)
    {
        _game.Run(1);
        _game.Click("LevelCombatFailUI", "Back");
        _game.WaitFor("LevelInfoUI");
        new RoadHeroes().SpendAll();
        // SpendAll may have paid from the money, so the tally starts over from what is left.
        _coinsSeen = Record.GetInt("money");
        MainlineController campaign = GlobalManager.main_actor!.GetMainlineController()!;
        // Nothing more to do when the level bears no grudge or its target isn't in the team. As
        // only team members are looked at, a hero sent home after one defeat isn't counted again
        // after the next.
        if (Grudge.In(ConfigManager.tables.Need<LevelsRow>(level)) is not { } grudge
            || GlobalManager.main_actor!.GetHeroController()!.FirstOrDefault(hero => campaign.IsInTeam(hero) && grudge.IsAbout(hero))?.As<HeroRecord>() is not { } wanted) return;
        JsonTree team = campaign.team!;
        team.Remove(wanted.Uid);
        bool isKept = false;
        campaign.UpdateTeam(team, _ => isKept = true);
        // The callback tells when the change is through; without the wait the next battle could
        // start before that.
        _game.Until(() => isKept, what: "the new team");
        _leftAtHome++;
    }

    /// <summary>What another device would find.</summary>
    private async Task CompareWithServer()
    {
        using ServerClient other = new ServerClient(_server);
        await other.LogIn("rowan", "porridge");
        other.Uid = Record.GetString("uid");
        // Frozen before the second client enters, so that nothing its entry changes in the live
        // record slips into the comparison.
        JsonTree shown = Record.Clone();
        await other.Enter();
        foreach ((string level, int stars) in _starsSeen) Assert.Equal(stars, other.Record.GetInt($"{Dungeon}{level}.star_level"));
        Assert.Equal(_coinsSeen, other.Record.GetInt("money"));
        foreach (string path in (string[])["level", "exp", "items", "mode_form"]) Assert.Equal(shown.GetString(path), other.Record.GetString(path));
        foreach (string uid in shown.GetSubJsonTree("hero")!.Keys)
            foreach (string value in (string[])["level", "exp", "t_cp"]) Assert.Equal(shown.GetInt($"hero.{uid}.{value}"), other.Record.GetInt($"hero.{uid}.{value}"));
    }

    private static bool IsOpen(string screen) => UIMgr.instance.IsUIActive(screen);
}
