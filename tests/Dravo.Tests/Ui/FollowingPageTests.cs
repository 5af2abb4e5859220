using Dravo.Server.Players;

namespace Dravo.Tests.Ui;

/// <summary>Friends, letters, raids and payments change what the player has while he reads. What he reads follows.</summary>
[Collection("client"), TakesLong]
public sealed class FollowingPageTests
{
    /// <summary>Whoever is choosing how many, or what to feed, goes on with what he has begun; the server has the last word.</summary>
    private static readonly string[] s_choosing =
        ["AddHeroExpUI", "BuyUI", "EquipCompoundUI", "RuneDetailUI", "SaleItemUI", "SimpleLevelUpUI", "UseSpeedItemUI"];

    /// <summary>These tell of places and moments, which are others each time, or are held open by the hand.</summary>
    private static readonly string[] s_passing = ["LevelCombatSuccessUI", "MonsterCastleUI", "SearchUI", "TipUI"];

    private bool _isRich;

    [Fact]
    public void A_page_that_is_open_tells_the_same_as_one_that_is_opened_anew()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Complete);
        play.Do(SampleScenes.City());
        play.Server.Clock.StandsAt = play.Server.Clock.Present; // a minute that turns between two looks brings wood from the garden
        List<string> faults = [];
        int compared = 0;
        foreach (string screen in ButtonRound.ScreensOfTheCity.Except(s_choosing).Except(s_passing))
        {
            MidstOfIt page = new MidstOfIt(play.Game, screen);
            if (!page.Open()) continue;
            Change(play);
            if (page.Ui?.GetComponent<XUI>() is { holdsNews: false })
            {
                HashSet<string> open = page.Look(), anew = Anew(play, page), again = Anew(play, page);
                HashSet<string> restless = [.. anew.Except(again).Concat(again.Except(anew)).Select(PlaceOf)];
                open.RemoveWhere(line => restless.Contains(PlaceOf(line)));
                anew.RemoveWhere(line => restless.Contains(PlaceOf(line)));
                compared++;
                if (!open.SetEquals(anew)) faults.Add($"{screen} shows\n  {string.Join("\n  ", open.Except(anew))}\ninstead of\n  {string.Join("\n  ", anew.Except(open))}");
            }
            UIMgr.instance.ResetAllUI();
            play.Game.Step(2);
        }
        play.Game.TakeErrors();
        Assert.True(faults.Count == 0 && compared > 150, $"{faults.Count} of {compared}\n{string.Join('\n', faults)}");
    }

    private static HashSet<string> Anew(PlayingClient play, MidstOfIt page)
    {
        UIMgr.instance.ResetAllUI();
        play.Game.Step(2);
        return page.Open() ? page.Look() : [];
    }

    private static string PlaceOf(string line) => line[..line.IndexOf(':', StringComparison.Ordinal)];

    private void Change(PlayingClient play)
    {
        _isRich = !_isRich;
        play.Server.World.Transactions.RunFor(play.Record.GetString("uid"), call =>
        {
            foreach (CurrencyRow currency in call.Tables.Rows<CurrencyRow>())
                if (currency.Property != "exp") call.Player.Set(currency.Property, _isRich ? 7_654_321 : 12);
            foreach (string item in call.Player.Keys("items")) call.Player.Set($"items.{item}.count", call.Tables.Row<ItemRow>(call.Player.Text($"items.{item}.id"))?.Type == 2 ? 1 : _isRich ? 4_321 : 3);
        }).GetAwaiter().GetResult();
        play.Game.Until(() => play.Record.GetInt("money") == (_isRich ? 7_654_321 : 12), what: "the change");
        play.Game.Run(1);
    }
}
