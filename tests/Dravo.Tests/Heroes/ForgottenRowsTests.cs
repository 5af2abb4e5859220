/*
 * Plays out what happens to a player's record when ids in it no longer match a table row. Each
 * test enters the world, plants an unknown id straight into the record through Change, and then
 * either enters again through Return or sends an ordinary request. Return is needed where the
 * record is tidied on entry; the gem and equipment tests skip it, because there the request itself
 * has to cope.
 */
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Heroes;

/// <summary>The tables may lose a row while players still own what it stood for.</summary>
public sealed class ForgottenRowsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    // A table id. Records are keyed by uid instead, so the test first looks up the uid of the hero
    // that has this id.
    private const string Other = "101";

    [Fact]
    public async Task A_hero_whom_no_table_names_waits_until_one_does()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        await player.Do("test/execCmd", ("name", "activateAllHeros"));
        string hero = player.Record.GetSubJsonTreeList("hero").Find(static one => one.GetString("id") == Other)!.GetString("uid");
        // The hero is also placed in an arena formation, to show that the reference goes along
        // with the hero and does not dangle.
        Change(player, writer =>
        {
            writer.Set($"hero.{hero}.id", "nobody");
            writer.Set($"mode_form.arena.0.heroes.{hero}", new JsonTree());
        });
        await Return(player);
        Assert.False(player.Record.HaveProperty($"hero.{hero}"));
        Assert.False(player.Record.HaveProperty($"mode_form.arena.0.heroes.{hero}"));

        // Only the id is written back, under the hero's old uid; the next entry moves the hero
        // into the hero list again and gives it a t_cp above zero.
        Change(player, writer => writer.Set($"private.forgotten_heroes.{hero}.id", Other));
        await Return(player);
        Assert.True(player.Record.GetInt($"hero.{hero}.t_cp") > 0);
    }

    [Fact]
    public async Task A_gem_that_no_table_names_makes_room_for_another()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 100));
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "GHP1"), ("count", 1));
        HeroRecord host = player.Record.GetSubJsonTreeList("hero")[0];
        // Puts the unknown gem into hole 1 of the armour in slot 2, the same hole that the request
        // below asks to fill.
        Change(player, writer => writer.Set($"hero.{host.Uid}.equip.2", Trees.Of(("id", "harbour_armour"), ("enhance_level", 12), ("gem", Trees.Of(("1", "pebble"))))));
        await player.Do("gem/loadGem", ("hero_id", host.Id), ("slot_group", "2"), ("index", 1), ("gem_id", "GHP1"));
        Assert.Equal("GHP1", player.Record.GetString($"hero.{host.Uid}.equip.2.gem.1"));
        // The displaced gem goes to the player's items even though no table names it, so nothing
        // owned is lost.
        Assert.Contains(player.Record.GetSubJsonTreeList("items"), static item => item.GetString("id") == "pebble");
    }

    [Fact]
    public async Task What_no_table_names_is_neither_worn_nor_enchanted()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        string host = player.Record.GetSubJsonTreeList("hero")[0].GetString("uid");
        Change(player, writer =>
        {
            writer.Set("items.old", Trees.Of(("uid", "old"), ("id", "pebble"), ("count", 1)));
            writer.Set($"hero.{host}.equip.2", Trees.Of(("id", "pebble"), ("enhance_level", 0)));
        });
        // Both requests get the same arguments. The unknown id sits in the bag as item old and
        // also in slot 2, and each request must answer with an input error.
        foreach (string request in (string[])["equip/gear", "equip/enhance"])
            Assert.Equal("s_error_input", await player.Try(request, ("hero_uid", host), ("slot_id", 2), ("item_uid", "old"), ("items", Trees.Of(("old", 1)))));
    }

    [Fact]
    public async Task An_amount_that_no_longer_grows_back_is_not_waited_for()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        // Marked as full and with a maximum of 9, yet the entry is dropped on return, while
        // stamina keeps its own.
        Change(player, static writer => writer.Set("property_cd.patience", Trees.Of(("property", "patience"), ("max_value", 9), ("full_state", true))));
        await Return(player);
        Assert.False(player.Record.HaveProperty("property_cd.patience"));
        Assert.True(player.Record.HaveProperty("property_cd.stamina"));
    }

    /// <summary>As after a start with other tables.</summary>
    private async Task Return(ServerClient player)
    {
        // Storing a different value in private.tables makes the next entry treat the tables as
        // changed, so this write has to come before Enter.
        Change(player, static writer => writer.Set("private.tables", "others"));
        await player.Enter();
    }

    // Writes to the record without a client request. Wait blocks until the transaction has ended,
    // so the lines after a call can rely on the change, and a failure inside it surfaces here as
    // an AggregateException.
    private void Change(ServerClient player, Action<PlayerWriter> change) => _server.World.Transactions.RunOutside(call => change(call.Other(player.Uid))).Wait();
}
