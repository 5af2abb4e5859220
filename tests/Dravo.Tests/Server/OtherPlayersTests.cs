using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>What one role does to another, and what time does to a role who is away.</summary>
public sealed class OtherPlayersTests() : ServerTests(new ServerOptions { PasswordRounds = 10 })
{
    private Task Do(string uid, Action<PlayerCall> work) => _server.World.Transactions.Run(uid, new RequestBody(new JsonTree()), "", work);

    [Fact]
    public async Task Everything_that_gives_and_takes_works_on_others()
    {
        using ServerClient giver = await ServerClient.InWorld(_server, "Giver");
        using ServerClient friend = await ServerClient.InWorld(_server, "Friend");
        await Do(giver.Uid, call =>
        {
            PlayerWriter other = call.Other(friend.Uid);
            other.GiveItems(["5004", "3", Bag.DiamondItem, "20", "EXP", "60"]);
            other.TakeItem("5004", 1);
            other.Pay("money", 500);
            other.GainHeroExperience(other.AddHero("101"), 10);
        });
        Assert.Equal((300, 2000, 1), (giver.Record.GetInt("diamond"), giver.Record.GetInt("money"), giver.Record.GetInt("level")));

        await friend.Do("guide/setFinishFlag", ("type_id", "a"));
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
        await Do(giver.Uid, call => call.Other(late.Uid).GiveItem("G", 50));
        await late.Enter();
        Assert.Equal(2050, late.Record.GetInt("money"));
    }

    [Fact]
    public async Task Whoever_is_touched_by_others_is_brought_to_the_present()
    {
        using ServerClient giver = await ServerClient.InWorld(_server, "Giver");
        using ServerClient away = await ServerClient.InWorld(_server, "Away");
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
        Assert.True(stamina > 0);
    }

    /// <summary>A machine's clock is corrected, a laptop travels west: what was used up today stays used up.</summary>
    [Fact]
    public async Task A_day_begins_only_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        async Task<int> BuyOn(int day)
        {
            _server.Clock.Shift = TimeSpan.FromDays(day);
            await client.Do("vip/buyMoney");
            return client.Record.GetInt("vip.buy_money_times");
        }

        List<int> bought = [await BuyOn(0), await BuyOn(1), await BuyOn(0), await BuyOn(1), await BuyOn(2)];
        Assert.Equal([1, 1, 2, 3, 1], bought);
    }
}
