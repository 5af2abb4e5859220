/*
 * Lets one role act on another within a transaction and looks at what has become of that other. Do
 * runs the work under the uid of the acting role, and call.Other hands it a writer for somebody
 * else, who may have a client in the world, may not have entered yet or may be a neighbour. Where
 * a client's record is compared afterwards, that client sends a request or enters first. Days pass
 * by setting the Shift of the server's clock, not by waiting.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>What one role does to another, and what time does to a role who is away.</summary>
public sealed class OtherPlayersTests() : ServerTests(new ServerOptions { PasswordRounds = 10 })
{
    // Runs the work without a real request: the body is empty and the text beside it blank. What
    // the work throws comes out of the awaited task, which is how a Refusal reaches a test.
    private Task Do(string uid, Action<PlayerCall> work) => _server.World.Transactions.Run(uid, new RequestBody(new JsonTree()), "", work);

    [Fact]
    public async Task Everything_that_gives_and_takes_works_on_others()
    {
        using ServerClient giver = await ServerClient.InWorld(_server, "Giver");
        using ServerClient friend = await ServerClient.InWorld(_server, "Friend");
        await Do(giver.Uid, call =>
        {
            PlayerWriter other = call.Other(friend.Uid);
            // The list goes id, count, id, count: three of 5004, twenty diamonds, sixty EXP. One
            // 5004 and 500 money are taken away again below, so that the sums show both
            // directions.
            other.GiveItems(["5004", "3", ItemRow.Diamonds, "20", "EXP", "60"]);
            other.TakeItem("5004", 1);
            other.Pay("money", 500);
            other.GainHeroExperience(other.AddHero("101"), 10);
        });
        Assert.Equal((300, 2000, 1), (giver.Record.GetInt("diamond"), giver.Record.GetInt("money"), giver.Record.GetInt("level")));

        await friend.Do("guide/setFinishFlag", ("type_id", "a"));
        // Measured against the giver's untouched numbers: 300 + 20 diamonds, 2000 - 500 money, and
        // 60 EXP have lifted the level from 1 to 2.
        Assert.Equal((320, 1500, 2), (friend.Record.GetInt("diamond"), friend.Record.GetInt("money"), friend.Record.GetInt("level")));
        Assert.Contains(friend.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>(), static hero => hero.GetString("id") == "101");
        Assert.Contains(friend.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>(),
            static item => (item.GetString("id"), item.GetInt("count")) == ("5004", 2));
    }

    [Fact]
    public async Task A_role_that_never_came_in_can_be_given_something()
    {
        using ServerClient giver = await ServerClient.InWorld(_server, "Giver");
        using ServerClient late = new ServerClient(_server);
        await late.Register();
        await late.CreateRole("Late");
        // The role has been created but has not entered. The 50 must be kept for it until Enter,
        // so that 2000 has become 2050.
        await Do(giver.Uid, call => call.Other(late.Uid).GiveItem("G", 50));
        await late.Enter();
        Assert.Equal(2050, late.Record.GetInt("money"));
    }

    [Fact]
    public async Task Whoever_is_touched_by_others_is_brought_to_the_present()
    {
        using ServerClient giver = await ServerClient.InWorld(_server, "Giver");
        using ServerClient away = await ServerClient.InWorld(_server, "Away");
        // A purchase and 20 stamina are used up first, so that the next day has a count to clear
        // and a value to fill up again.
        await away.Do("vip/buyMoney");
        await Do(away.Uid, call => call.Player.Pay("stamina", 20));
        var stamina = 0;
        _server.Clock.Shift = TimeSpan.FromDays(1);
        await Do(giver.Uid, call =>
        {
            PlayerWriter other = call.Other(away.Uid);
            Assert.Equal(0, other.Int("vip.buy_money_times"));
            stamina = other.Int("stamina");
            Assert.Equal(other.Int("property_cd.stamina.max_value"), stamina);
        });
        // Keeps the comparison above from passing with 0 on both sides.
        Assert.True(stamina > 0);
    }

    /// <summary>A machine's clock is corrected, a laptop travels west: what was used up today stays used up.</summary>
    [Fact]
    public async Task A_day_begins_only_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // Sets the shift anew instead of adding to the last one, so BuyOn(0) after BuyOn(1) really
        // turns the clock back.
        async Task<int> BuyOn(int day)
        {
            _server.Clock.Shift = TimeSpan.FromDays(day);
            await client.Do("vip/buyMoney");
            return client.Record.GetInt("vip.buy_money_times");
        }

        // Day 1 begins a new count. Going back to day 0 and on to day 1 again adds to that count,
        // which gives 2 and 3, and day 2 starts at 1. The calls must run in this order, since each
        // buys once.
        List<int> bought = [await BuyOn(0), await BuyOn(1), await BuyOn(0), await BuyOn(1), await BuyOn(2)];
        Assert.Equal([1, 1, 2, 3, 1], bought);
    }

    [Fact]
    public async Task A_letter_brings_what_is_enclosed_once()
    {
        using ServerClient sender = await ServerClient.InWorld(_server, "Sender");
        using ServerClient friend = await ServerClient.InWorld(_server, "Friend");
        int before = friend.Record.GetInt("mail_count");
        await Do(sender.Uid, call => call.Other(friend.Uid).SendMail("1", ("title", "s_mail"), ("diamond", 50), ("item_list", new List<string> { "5004", "2" })));
        JsonTree letter = (await friend.Do("/mail/getMails")).GetSubJsonTreeList("mails").Single(mail => mail.GetString("title") == "s_mail");
        // The letter's arrival raises the mail count and leaves the diamonds at 300. Taking it
        // brings the 50 and lowers the count again.
        Assert.Equal((before + 1, 300), (friend.Record.GetInt("mail_count"), friend.Record.GetInt("diamond")));

        await friend.Do("/mail/takeMail", ("mail_uid", letter.GetString("uid")));
        Assert.Equal((before, 350), (friend.Record.GetInt("mail_count"), friend.Record.GetInt("diamond")));
        Assert.Contains("\"5004\"", friend.Record.GetJson("items"));
        Assert.Equal("s_error_input", await friend.Try("/mail/takeMail", ("mail_uid", letter.GetString("uid"))));
    }

    [Fact]
    public async Task What_is_limited_by_the_day_begins_anew_with_it_also_for_neighbours()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var neighbour = _server.World.Roles.In("1").First(static role => role.IsNeighbour).Uid;
        // Two uses a day are allowed, so the third Give is refused. The player's own count comes
        // first and throws before the neighbour's is reached.
        Task Give() => Do(client.Uid, call =>
        {
            call.Player.UseToday("friend.gifts", 2);
            call.Other(neighbour).UseToday("friend.got", 2);
        });
        await Give();
        await Give();
        Assert.Equal("s_buy_times_used_up", (await Assert.ThrowsAsync<Refusal>(Give)).Code);
        _server.Clock.Shift = TimeSpan.FromDays(1);
        await Give();
        // Both counts stand at 1, not 3: the new day has also cleared that of the neighbour, for
        // whom no client sends requests.
        await Do(client.Uid, call => Assert.Equal((1, 1), (call.Player.Int("friend.gifts"), call.Other(neighbour).Int("friend.got"))));
    }
}
