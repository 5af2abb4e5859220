/*
 * Sends requests about equipment, gems, runes and opinions on heroes to a test server and checks
 * the player's record after them. Do carries out a request that must succeed, while Try gives back
 * the error of one that must be refused. Most tests start from Grown, hand out exactly the items
 * they need and then count bag and hero together, so that a lost or doubled item shows. Expected
 * numbers come from the same rules, such as Enchanting and HeroStrength, with which the client
 * foretells. One test needs no request and tries the choice of BestEquipment on random heroes.
 */
using Dravo.Server;

namespace Dravo.Tests.Heroes;

/// <summary>Equipment, gems and runes make heroes stronger by exactly what the rules say, and nothing gets lost on the way.</summary>
[TakesLong]
public sealed class GearTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    private GameTables Tables => _server.World.Tables;

    // Looks the hero up in the record at every call. Tests call it again after a request instead
    // of keeping the tree, because the answer may have changed the record.
    private static JsonTree Hero(ServerClient client, string id) => client.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>().First(hero => hero.GetString("id") == id);

    // Gives the first stack with this id and throws when there is none, so the item has to be in
    // the bag and not on a hero.
    private static JsonTree Item(ServerClient client, string id) =>
        client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().First(item => item.GetString("id") == id);

    // Adds up all stacks, as pieces of one kind may lie in several; with none it gives 0.
    private static int Count(ServerClient client, string id) =>
        client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(item => item.GetString("id") == id).Sum(item => item.GetInt("count"));

    private static Task Give(ServerClient client, string id, int count) => client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", count));

    /// <summary>A player whose heroes may wear everything.</summary>
    private async Task<ServerClient> Grown()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 90));
        await client.Do("test/execCmd", ("name", "setHeroQuality"), ("quality", 7));
        await Give(client, "G", 10_000_000);
        return client;
    }

    // Checks two sums: the hero's power against the rules, and the player's power against that of
    // all his heroes.
    private void HasItsPower(ServerClient client, string id)
    {
        JsonTree hero = Hero(client, id);
        Assert.Equal(HeroStrength.PowerOf(hero, Tables), hero.GetInt("t_cp"));
        Assert.Equal(client.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>().Sum(static one => one.GetInt("t_cp")), client.Record.GetInt("t_cp"));
    }

    [Fact]
    public async Task A_worn_piece_leaves_the_bag_and_comes_back_with_all_that_was_done_to_it()
    {
        using ServerClient client = await Grown();
        var uid = Hero(client, "100").GetString("uid");
        var bare = Hero(client, "100").GetInt("t_cp");
        foreach (var (id, count) in ((string, int)[])[("harbour_armour", 1), ("giant_armour", 1), ("kitchen_helm", 1), ("harbour_mage", 1), ("5003", 40), ("5041", 99), ("5042", 99), ("5043", 99), ("GHP2", 1)])
            await Give(client, id, count);

        (string, object?)[] Gear(string item, int slot) => [("hero_uid", uid), ("item_uid", Item(client, item).GetString("uid")), ("slot_id", slot)];
        // Body armour belongs in slot 2, so slot 1 must refuse it before anything is worn.
        Assert.Equal("s_error_input", await client.Try("equip/gear", Gear("harbour_armour", 1)));
        Assert.Equal("s_error_input", await client.Try("equip/gear", Gear("harbour_mage", 1)));
        await client.Do("equip/gear", Gear("harbour_armour", 2));
        // Worn means gone from the bag: the count drops to 0 as the id appears on the hero.
        Assert.Equal((0, "harbour_armour"), (Count(client, "harbour_armour"), Hero(client, "100").GetString("equip.2.id")));
        Assert.True(Hero(client, "100").GetInt("t_cp") > bare);
        HasItsPower(client, "100");

        // What the rules foresee is what the server does.
        JsonTree piece = Hero(client, "100").GetSubJsonTree("equip.2")!;
        var food = 5 * Enchanting.EnergyOf(Item(client, "5003"), Tables);
        var (money, level, gathered) = Enchanting.Add(piece, food, Tables);
        // Money and material are read before the request, to measure afterwards what it took.
        var (coins, iron) = (client.Record.GetInt("money"), Count(client, "5041"));
        var needed = Enchanting.Materials(piece, level, Tables).GetInt("5041");
        await client.Do("equip/enhance", ("hero_uid", uid), ("slot_id", 2), ("items", Trees.Of((Item(client, "5003").GetString("uid"), 5))));
        piece = Hero(client, "100").GetSubJsonTree("equip.2")!;
        // Five of the forty 5003 are eaten, which leaves 35; level, rest, price and material must
        // all match the forecast.
        Assert.Equal((level, gathered, coins - money, iron - needed, 35),
            (piece.GetInt("enhance_level"), piece.GetInt("enhance_exp"), client.Record.GetInt("money"), Count(client, "5041"), Count(client, "5003")));
        // The gem set next needs a place that opens at level 6, so this guards the precondition of
        // what follows.
        Assert.True(level >= 6, $"level {level}");

        await client.Do("gem/loadGem", ("hero_id", "100"), ("gem_id", "GHP2"), ("slot_group", "2"), ("index", 1));
        Assert.Equal(0, Count(client, "GHP2"));
        HasItsPower(client, "100");
        // Putting on another piece sends the old one back to the bag, and its level and gem must
        // come with it.
        await client.Do("equip/gear", Gear("giant_armour", 2));
        Assert.Equal((level, "GHP2"), (Item(client, "harbour_armour").GetInt("enhance_level"), Item(client, "harbour_armour").GetString("gem.1")));

        // What is eaten gives its gems back, and all the energy that was ever put into it.
        var energy = Enchanting.EnergyOf(Item(client, "harbour_armour"), Tables);
        // Energy is conserved: the piece is worth the food it ate and its own Exp.
        Assert.Equal(food + Tables.Need<ItemRow>("harbour_armour").Exp, energy);
        await client.Do("equip/enhance", ("hero_uid", uid), ("slot_id", 2), ("items", Trees.Of((Item(client, "harbour_armour").GetString("uid"), 1))));
        Assert.Equal((0, 1), (Count(client, "harbour_armour"), Count(client, "GHP2")));
        await client.Do("equip/remove", ("hero_uid", uid), ("slot_id", 2));
        // With the slot empty the hero is back at his first power, so nothing of either armour
        // stays with him.
        Assert.Equal((1, bare), (Count(client, "giant_armour"), Hero(client, "100").GetInt("t_cp")));
    }

    [Fact]
    public async Task Whoever_throws_nothing_away_feeds_hundreds_of_pieces_at_once()
    {
        const int Kept = 300;
        using ServerClient client = await Grown();
        await Give(client, "giant_helm", 1);
        await Give(client, "kitchen_ring", Kept);
        (string, object?)[] worn = [("hero_uid", Hero(client, "100").GetString("uid")), ("item_uid", Item(client, "giant_helm").GetString("uid")), ("slot_id", 3)];
        await client.Do("equip/gear", worn);
        // Each ring goes in as its own entry with the count 1, which uses up all 300 only because
        // no two share a stack; the final count of 0 proves it.
        JsonTree food = Trees.Of([.. client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(static item => item.GetString("id") == "kitchen_ring").Select(static item => (item.GetString("uid"), (object?)1))]);
        int expected = Enchanting.Add(Hero(client, "100").GetSubJsonTree("equip.3")!, Kept * Tables.Need<ItemRow>("kitchen_ring").Exp, Tables).Level;
        // The body for putting on is used again with the food added; it already names hero and
        // slot.
        await client.Do("equip/enhance", [.. worn, ("items", food)]);
        Assert.Equal((0, expected), (Count(client, "kitchen_ring"), Hero(client, "100").GetInt("equip.3.enhance_level")));
    }

    [Theory]
    [InlineData("item/saleItem", "harbour_armour")]
    [InlineData("item/compound", "starlight_armour")]
    [InlineData("item/compound", "giant_armour")]
    public async Task Gems_in_armour_that_is_used_up_stay(string path, string item)
    {
        using ServerClient client = await Grown();
        foreach (var (id, count) in ((string, int)[])[("harbour_armour", 1), ("GHP1", 1), ("5003", 5), ("5041", 99), ("5042", 99), ("5043", 99), ("piece_star", 99)]) await Give(client, id, count);
        (string, object?)[] worn = [("hero_uid", Hero(client, "100").GetString("uid")), ("item_uid", Item(client, "harbour_armour").GetString("uid")), ("slot_id", 2)];
        await client.Do("equip/gear", worn);
        // Five 5003 raise the armour far enough to open a place for a gem.
        await client.Do("equip/enhance", [.. worn, ("items", Trees.Of((Item(client, "5003").GetString("uid"), 5)))]);
        await client.Do("gem/loadGem", ("hero_id", "100"), ("gem_id", "GHP1"), ("slot_group", "2"), ("index", 1));
        await client.Do("equip/remove", worn);
        // With the one that had the gem there are two pieces for starlight_armour and four for
        // giant_armour. The final count of 0 demands that all of them go, so the piece with the
        // gem cannot be spared.
        if (path == "item/compound") await Give(client, "harbour_armour", item == "starlight_armour" ? 1 : 3);

        await client.Do(path, ("item_id", item), ("count", 1));
        Assert.Equal((0, 1), (Count(client, "harbour_armour"), Count(client, "GHP1")));
    }

    [Fact]
    public async Task A_better_gem_takes_the_place_of_the_one_it_was_made_from()
    {
        using ServerClient client = await Grown();
        // The kind of gem that suits this hero is taken from the tables; the ids are that kind
        // with the level behind it.
        var element = Tables.Rows<ItemRow>().First(row => Gems.Fits(Hero(client, "100"), Gems.Attack, row, Tables)).Category;
        await Give(client, $"{element}1", 3);
        (string, object?)[] body = [("hero_id", "100"), ("slot_group", "A"), ("index", 1), ("gem_slot", 1), ("gem_id", $"{element}1"), ("target_gem_id", $"{element}2")];
        // One body serves loading, improving and taking out: it names the place both as index and
        // as gem_slot, and holds the gem and its target.
        await client.Do("gem/loadGem", body);
        Assert.Equal("s_error_input", await client.Try("gem/loadGem", body));
        await client.Do("gem/upgradeGem", body);
        // The gem that is set counts as material: of three, one was set and one more is used, so
        // one stays in the bag. The better gem goes straight into the place and never into the
        // bag.
        Assert.Equal(($"{element}2", 1, 0), (Hero(client, "100").GetString("gem.A.1"), Count(client, $"{element}1"), Count(client, $"{element}2")));
        Assert.Equal("s_error_no_enough_items", await client.Try("gem/upgradeGem", body));
        // From the bag it is made for whoever needs it.
        await Give(client, $"{element}2", 2);
        // With no group and place 0 both gems come from the bag, and so the result goes there too,
        // while the hero keeps his own.
        await client.Do("gem/upgradeGem", ("hero_id", "100"), ("slot_group", ""), ("gem_slot", 0), ("target_gem_id", $"{element}3"));
        Assert.Equal(($"{element}2", 0, 1), (Hero(client, "100").GetString("gem.A.1"), Count(client, $"{element}2"), Count(client, $"{element}3")));
        await client.Do("gem/unloadGem", body);
        Assert.Equal(("", 1), (Hero(client, "100").GetString("gem.A.1"), Count(client, $"{element}2")));
        HasItsPower(client, "100");
    }

    [Fact]
    public async Task A_gem_in_armour_is_improved_where_it_lies()
    {
        using ServerClient client = await Grown();
        foreach (var (id, count) in ((string, int)[])[("harbour_armour", 1), ("GHP1", 3), ("5003", 5), ("5041", 99), ("5042", 99), ("5043", 99)]) await Give(client, id, count);
        var uid = Hero(client, "100").GetString("uid");
        await client.Do("equip/gear", ("hero_uid", uid), ("item_uid", Item(client, "harbour_armour").GetString("uid")), ("slot_id", 2));
        await client.Do("equip/enhance", ("hero_uid", uid), ("slot_id", 2), ("items", Trees.Of((Item(client, "5003").GetString("uid"), 5))));
        (string, object?)[] body = [("hero_id", "100"), ("slot_group", "2"), ("index", 1), ("gem_slot", 1), ("gem_id", "GHP1"), ("target_gem_id", "GHP2")];
        await client.Do("gem/loadGem", body);
        await client.Do("gem/upgradeGem", body);
        // The set gem is one of those needed, so the three given shrink by just NeededCount and
        // the result is not in the bag.
        Assert.Equal(("GHP2", 3 - Gems.NeededCount(Tables), 0), (Hero(client, "100").GetString("equip.2.gem.1"), Count(client, "GHP1"), Count(client, "GHP2")));
        HasItsPower(client, "100");
    }

    [Fact]
    public async Task A_rune_slot_takes_one_level_after_the_other()
    {
        using ServerClient client = await Grown();
        await Give(client, "EXP", 5_000_000);
        await Give(client, "5100", 10_000);
        await client.Do("rune/akeyCompose", ("rune_id", "rune_bite_1"), ("count", 2));
        await client.Do("rune/akeyCompose", ("rune_id", "rune_luck_2"), ("count", 1));
        (string, object?)[] Rune(string id, int slot) => [("hero_id", "100"), ("slot_id", slot), ("rune_id", id)];
        // An empty slot takes no rune of level 2; level 1 has to come first.
        Assert.Equal("s_error_input", await client.Try("rune/install", Rune("rune_luck_2", 0)));
        Assert.Equal("s_error_input", await client.Try("rune/install", Rune("rune_bite_1", 1)));
        await client.Do("rune/install", Rune("rune_bite_1", 0));
        // A second rune of the same level is refused as well, although one more is in the bag.
        Assert.Equal("s_error_input", await client.Try("rune/install", Rune("rune_bite_1", 0)));
        await client.Do("rune/install", Rune("rune_luck_2", 0));
        Assert.Equal("rune_luck_2", Hero(client, "100").GetString("rune.slots.0.rune_id"));
        HasItsPower(client, "100");
        await client.Do("rune/uninstall", Rune("", 0));
        // Two rune_bite_1 were made, but only one is left: the rune that was replaced is used up,
        // and taking out gives back just the last one.
        Assert.Equal((1, 1), (Count(client, "rune_bite_1"), Count(client, "rune_luck_2")));
        HasItsPower(client, "100");
    }

    /// <summary>Random heroes with random bags: after "gear up" no single change makes any of them stronger.</summary>
    [Fact]
    public void Nobody_dresses_a_hero_better()
    {
        // The fixed seed gives the same heroes and bags at every run, so a failure can be
        // repeated.
        Dice dice = new Dice(13);
        List<ObjectRow> heroes = Tables.Rows<ObjectRow>().Where(static row => row.Type == "hero" && row.MainActor).ToList();
        List<ItemRow> pieces = Tables.Rows<ItemRow>().Where(static row => row.Type == Equipment.ItemType).ToList();
        for (var round = 0; round < 150; round++)
        {
            JsonTree hero = Trees.Of(("id", heroes[dice.Below(heroes.Count)].Id), ("level", 1 + dice.Below(100)), ("quality", 3), ("sub_quality", 0), ("equip", new JsonTree()));
            List<JsonTree> bag = Enumerable.Range(0, dice.Below(40)).Select(_ =>
            {
                ItemRow row = pieces[dice.Below(pieces.Count)];
                // The level goes from 0 up to the highest for this row, so that a weaker kind can
                // win by its enchantment.
                JsonTree piece = Trees.Of(("id", row.Id), ("enhance_level", dice.Below(1 + Enchanting.HighestLevel(row, Tables))));
                piece.prototype = row;
                return piece;
            }).ToList();
            // The loop takes pieces out of the bag while it goes through the answer, so For may
            // not still be enumerating the bag lazily.
            foreach (var (slot, piece) in BestEquipment.For(hero, bag, Tables))
            {
                Assert.True(Equipment.MayWear(hero, slot, piece, Tables));
                hero.SetSubJsonTree($"equip.{slot}", piece);
                // Fails when the same piece is given for two slots or does not come from the bag
                // at all.
                Assert.True(bag.Remove(piece), "a piece is worn once");
            }
            var power = HeroStrength.PowerOf(hero, Tables);
            foreach (JsonTree piece in bag)
            {
                for (var slot = 1; slot <= Equipment.Slots; slot++)
                {
                    if (!Equipment.MayWear(hero, slot, piece, Tables)) continue;
                    // Each try starts from a fresh copy, so only one change is measured and tries
                    // do not add up.
                    JsonTree other = hero.CopyTrees();
                    other.SetSubJsonTree($"equip.{slot}", piece);
                    // Powers are whole numbers; a rounding is no gain.
                    Assert.True(HeroStrength.PowerOf(other, Tables) <= power + 1, $"{piece} is better in slot {slot} of {hero}");
                }
            }
        }
    }

    [Fact]
    public async Task Everybody_has_one_word_on_a_hero_and_one_like_a_day()
    {
        using ServerClient writer = await ServerClient.InWorld(_server, "Wilma");
        using ServerClient reader = await ServerClient.InWorld(_server, "Rhys");
        (string, object?)[] Word(string text) => [("hero_id", "100"), ("text", text)];
        // 140 letters, which some languages write with two signs each.
        await writer.Do("hero_appraise/appraise", Word(string.Concat(Enumerable.Repeat("ก่", 140))));
        // The second word replaces the first, which is why just one entry of this writer is found
        // below.
        await writer.Do("hero_appraise/appraise", Word("A fine hat after all."));
        await reader.Do("hero_appraise/like", ("hero_id", "100"), ("who", writer.Uid));
        Assert.Equal("s_appraise_liked_today", await reader.Try("hero_appraise/like", ("hero_id", "100"), ("who", writer.Uid)));
        // Nobody may like his own word.
        Assert.Equal("s_error_input", await writer.Try("hero_appraise/like", ("hero_id", "100"), ("who", writer.Uid)));
        // Renames the writer after he wrote. The list must show the new name, so it cannot rest on
        // a name stored with the word.
        await _server.World.Transactions.Run(writer.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("name", "Wilhelmina"));
        JsonTree reply = await reader.Do("hero_appraise/getAppraiseRank", ("hero_id", "100"), ("type", 1));
        List<JsonTree> words = reply.GetSubJsonTreeList("rank");
        JsonTree word = Assert.Single(words, one => one.GetString("uid") == writer.Uid);
        Assert.Equal(("A fine hat after all.", 1, "Wilhelmina"), (word.GetString("text"), word.GetInt("score"), word.GetString("name")));
        Assert.True(reader.Record.GetBool($"hero_appraise.100.{writer.Uid}.like"));

        // Neighbours have opinions, too: the same for every reader, and they can be liked.
        List<string> neighbours = words.Select(static one => one.GetString("uid")).Where(uid => uid != writer.Uid).ToList();
        // The rest of the list is exactly the villagers' opinions from the book, each by a
        // different author.
        Assert.Equal(_server.World.Village.Book.Appraisals("100").Count, neighbours.Distinct().Count());
        // The reader has liked another word today already and this one must still pass: the limit
        // holds for each author, not for the whole day.
        await reader.Do("hero_appraise/like", ("hero_id", "100"), ("who", neighbours[0]));
        reply = await writer.Do("hero_appraise/getAppraiseRank", ("hero_id", "100"), ("type", 2));
        Assert.Equal(words.Count, reply.GetSubJsonTreeList("rank").Count);
    }
}
