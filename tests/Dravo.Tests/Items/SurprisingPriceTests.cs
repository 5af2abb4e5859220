/*
 * Presses the buttons of the city's screens one after another and compares what the player owns
 * before and after each press. Whatever has gone must have been told by a text that was read
 * before the press. ButtonRound finds and presses the buttons and calls back for each, Judge
 * compares, and Furnish fills the purse again before each screen. Surprises are gathered over the
 * whole round and reported together at the end.
 */
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Items;

/// <summary>Nothing is taken that could not be read before: on the button, beside it, or in a question.</summary>
[Collection("client")]
[TakesLong]
public sealed class SurprisingPriceTests
{
    /// <summary>
    /// Given of each currency but exp, so that a purchase seldom fails for want of money and its
    /// price is really taken.
    /// </summary>
    private const int Plenty = 7_654_321;

    private readonly List<string> _surprises = [];
    private int _payments;

    /// <summary>Whoever has no tickets pays with something else.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_button_takes_what_nobody_could_read(bool hasThings)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        player.Ask("blood_battle/reset", JsonTree.Create("mode", 1)); // there is something to sweep
        ReadTexts read = new ReadTexts();
        ButtonRound round = new ButtonRound(player, (what, isAnswer, screen, press) =>
        {
            // An answer belongs to the question before it, so the texts read earlier still count;
            // a price on the first button covers the confirmation too.
            if (!isAnswer) read = new ReadTexts();
            read.Read(screen);
            Dictionary<string, int> before = Owned(player.Record);
            press();
            Assert.True(GlobalManager.main_actor.IsAlive(), $"{what} leads out of the game");
            Judge(what, read, before, Owned(player.Record));
        });
        foreach (string screen in ButtonRound.ScreensOfTheCity)
        {
            // Earlier presses have spent things, so each screen begins with a full purse again.
            Furnish(player, hasThings);
            round.PressAll(screen);
            player.Game.TakeErrors();
        }
        // Without this the test would also pass if no button had taken anything.
        Assert.True(_payments > 30, $"only {_payments} buttons took anything");
        Assert.True(_surprises.Count == 0, string.Join('\n', _surprises));
    }

    private void Judge(string what, ReadTexts read, Dictionary<string, int> before, Dictionary<string, int> after)
    {
        // Gains are left out, and a good that is missing afterwards counts as zero: from 5 to 2
        // gives 3, from 5 to nothing gives 5.
        List<(string Good, int Amount)> taken = [.. from one in before let gone = one.Value - after.GetValueOrDefault(one.Key) where gone > 0 select (one.Key, gone)];
        if (taken.Count == 0) return;
        _payments++;
        // One told total is enough for several goods: if 2 of one and 3 of another go, a 5 will
        // do.
        if (read.TellsSum(taken.Sum(static one => one.Amount))) return;
        foreach ((string good, int amount) in taken)
            if (!read.Tells(good, amount)) _surprises.Add($"{what} takes {amount} {Goods.NameOf(good)}; one reads: {read}");
    }

    private static void Furnish(PlayingClient player, bool hasThings)
    {
        player.Server.World.Transactions.Run(player.Record.GetString("uid"), new RequestBody(new JsonTree()), "", call =>
        {
            foreach (CurrencyRow currency in call.Tables.Rows<CurrencyRow>())
                if (currency.Property != "exp") call.Player.Set(currency.Property, Plenty);
            if (!hasThings) call.Player.Set("items", new JsonTree());
            // Parts of parts, so that there is something to make on the way.
            else foreach (ItemRow plain in call.Tables.Rows<ItemRow>().Where(static row => row is { Type: (int)ITEM_TYPE.EQUIP, Quality: 1 })) call.Player.GiveItem(plain.Id, 3 - call.Player.CountItem(plain.Id));
        }).Wait();
        // The change was made on the server, so the client has to fetch it before the buttons are
        // pressed.
        GlobalManager.requestMgr.SyncPlayerData();
        player.Game.Run(0.2f);
    }

    /// <summary>What heroes wear is still his.</summary>
    private static Dictionary<string, int> Owned(JsonTree record)
    {
        // Currencies are kept by property and things by id in one dictionary. ToDictionary throws
        // on a repeated key, so no currency row may have skill_points as its property.
        Dictionary<string, int> owned = ConfigManager.tables.Rows<CurrencyRow>().Select(static row => row.Property).Append("skill_points").ToDictionary(static one => one, one => record.GetInt(one));
        foreach (JsonTree thing in record.GetSubJsonTreeList("items")) Add(thing.GetString("id"), thing.GetInt("count"));
        foreach (JsonTree hero in record.GetSubJsonTreeList("hero"))
        {
            // A piece put on a hero leaves the bag by one and comes back here by one, so dressing
            // is no payment.
            foreach (JsonTree piece in hero.GetSubJsonTreeList("equip")) Add(piece.GetString("id"), 1);
            foreach (JsonTree slot in hero.GetSubJsonTreeList("rune.slots")) Add(slot.GetString("rune_id"), 1);
        }
        return owned;

        // The same id may lie in the bag and on several heroes; the counts add up from zero.
        void Add(string id, int count) => owned[id] = owned.GetValueOrDefault(id) + count;
    }
}
