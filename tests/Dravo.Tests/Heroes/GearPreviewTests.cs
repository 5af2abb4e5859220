/*
 * Plays a thousand random steps on the heroes of a test server and checks that the shared rules
 * foretell the strength the server then reports. The test fills one player's bag, picks a hero and
 * a step method, and hands that method a copy of the hero. The method returns null when the step
 * is impossible just now; otherwise it changes the copy and returns it in a Step, together with
 * the request that should do the same on the server. The request is sent, and the hero in the
 * client's record is compared with the copy. The choices come from one Dice with a fixed seed, so
 * adding or removing a draw changes all that follows.
 */
using Dravo.Server;

namespace Dravo.Tests.Heroes;

/// <summary>What the rules foretell of a step is what the server makes of the hero, whatever he is like.</summary>
[TakesLong]
public sealed class GearPreviewTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    private const int Steps = 1000;

    private readonly Dice _dice = new(13);
    // Set by the test before Fill runs. Heroes, Bag, Train and Eat read it, so they cannot be used
    // earlier.
    private ServerClient _client = null!;

    private GameTables Tables => _server.World.Tables;

    private JsonTree Heroes => _client.Record.GetSubJsonTree("hero")!;

    private sealed record Step(string Path, (string Key, object? Value)[] Body, JsonTree Foretold);

    [Fact]
    public async Task A_thousand_random_heroes_become_as_strong_as_foretold()
    {
        using ServerClient client = _client = await ServerClient.InWorld(_server);
        await Fill();
        Func<JsonTree, Step?>[] kinds = [Wear, TakeOff, Enchant, SetGem, TakeGemOut, ImproveGem, FitRune, TakeRuneOut, Remember, Train, Eat];
        Dictionary<string, int> done = [];
        // Counts the steps that were carried out; a try that returns null adds nothing and is
        // drawn again.
        while (done.Values.Sum() < Steps)
        {
            JsonTree hero = Pick(Heroes.Values.OfType<JsonTree>())!;
            // The step method changes the hero it gets into what he should become, so it works on
            // a copy and leaves the client's record to the server's answer.
            if (kinds[_dice.Below(kinds.Length)](hero.CopyTrees()) is not { } step) continue;
            // Taken before the request, because the answer changes the record. After
            // memory/activate the old next_cp must be exactly the new cp.
            var (uid, next) = (hero.GetString("uid"), $"{hero.GetSubJsonTree("next_cp")}");
            await client.Do(step.Path, step.Body);
            hero = Heroes.GetSubJsonTree(uid)!;
            var what = $"{step.Path} of {hero.GetString("id")}, level {hero.GetInt("level")}";
            Assert.True(HeroStrength.PowerOf(step.Foretold, Tables) == hero.GetInt("t_cp"), what);
            AssertSame(HeroStrength.Of(step.Foretold, Tables).Whole(), hero.GetSubJsonTree("cp")!, what);
            if (step.Path == "memory/activate") Assert.Equal(next, $"{hero.GetSubJsonTree("cp")}");
            done[step.Path] = done.GetValueOrDefault(step.Path) + 1;
        }
        // The eleven kinds use eleven different paths, so every kind must have left a key. The
        // next line wants five steps of each, which exposes a step method that nearly always
        // returns null.
        Assert.Equal(kinds.Length, done.Count);
        Assert.All(done, static kind => Assert.True(kind.Value >= 5, $"{kind}"));
    }

    /// <summary>Floats that are added in another order may differ in their last digit.</summary>
    private static void AssertSame(JsonTree foretold, JsonTree told, string what)
    {
        // The loop goes through the told names, so a value that is in the foretold tree alone
        // shows up only in the count.
        Assert.Equal(told.Count, foretold.Count);
        // The tolerance is relative: a told 20000 may be missed by 0.2, but a told 0 has to be met
        // exactly.
        foreach (var name in told.GetKeysArray()) Assert.True(Math.Abs(told.GetFloat(name) - foretold.GetFloat(name)) <= told.GetFloat(name) * 1e-5f, $"{what}: {name} {foretold.GetFloat(name)}, not {told.GetFloat(name)}");
    }

    /// <summary>Every hero, young enough to grow, and plenty of everything.</summary>
    private async Task Fill()
    {
        // The order matters: 30 is the last level sent, which leaves Train and Eat levels to
        // climb.
        foreach (var (command, level) in ((string, int)[])[("activateAllHeros", 0), ("setHeroLevel", 100), ("setHeroLevel", 30)])
            await _client.Do("test/execCmd", ("name", command), ("level", level));
        foreach (ItemRow row in Tables.Rows<ItemRow>())
            await _client.Do("test/execCmd", ("name", "addItem"), ("id", row.Id), ("count", row.Type == Equipment.ItemType ? 4 : 5000));
        // Fifty calls of a million make fifty million of each, so that prices do not stop a step.
        foreach (var purse in (string[])["G", "EXP"])
            for (var i = 0; i < 50; i++) await _client.Do("test/execCmd", ("name", "addItem"), ("id", purse), ("count", 1_000_000));
    }

    // Gives null for an empty sequence, which the step methods turn into "not possible now".
    private T? Pick<T>(IEnumerable<T> from) where T : class
    {
        List<T> all = [.. from];
        return all.Count == 0 ? null : all[_dice.Below(all.Count)];
    }

    private IEnumerable<JsonTree> Bag(int type) =>
        _client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(item => Row(item.GetString("id")).Type == type);

    private ItemRow Row(string item) => Tables.Need<ItemRow>(item);

    private Step? Wear(JsonTree hero)
    {
        var slot = 1 + _dice.Below(Equipment.Slots);
        // The bag is filtered by the rule for this hero and slot first, so the request that
        // follows is one the server should accept.
        if (Pick(Bag(Equipment.ItemType).Where(item => Equipment.MayWear(hero, slot, Row(item.GetString("id")), Tables))) is not { } piece) return null;
        // Whatever was in the slot is replaced in the foretold hero. The piece is copied to keep
        // his tree apart from the bag in the record.
        hero.SetSubJsonTree($"equip.{slot}", piece.CopyTrees());
        return new Step("equip/gear", [("hero_uid", hero.GetString("uid")), ("item_uid", piece.GetString("uid")), ("slot_id", slot)], hero);
    }

    // Draws one slot from 1 to Equipment.Slots and gives null when it is empty; an empty tree
    // counts as nothing worn.
    private (int Slot, JsonTree Piece)? Worn(JsonTree hero)
    {
        var slot = 1 + _dice.Below(Equipment.Slots);
        return hero.GetSubJsonTree($"equip.{slot}") is { Count: > 0 } piece ? (slot, piece) : null;
    }

    private Step? TakeOff(JsonTree hero)
    {
        // Two of three draws end here, so gear stays on long enough for the enchanting and gem
        // steps to find some.
        if (_dice.Below(3) > 0 || Worn(hero) is not var (slot, _)) return null;
        hero.Remove($"equip.{slot}");
        return new Step("equip/remove", [("hero_uid", hero.GetString("uid")), ("slot_id", slot)], hero);
    }

    private Step? Enchant(JsonTree hero)
    {
        if (Worn(hero) is not var (slot, piece) || Row(piece.GetString("id")).Quality < Enchanting.LeastQuality
            || piece.GetInt("enhance_level") >= Enchanting.HighestLevel(piece, Tables)) return null;
        JsonTree food = Pick(Bag(Row("5001").Type).Where(item => Enchanting.EnergyItems.Contains(item.GetString("id"))))!;
        var count = 1 + _dice.Below(20);
        // Add also gives the price, which is dropped here because only the hero is compared. Level
        // and gathered energy both go into the piece, as the rest below a full level is kept.
        var (_, level, gathered) = Enchanting.Add(piece, count * Enchanting.EnergyOf(food, Tables), Tables);
        (piece["enhance_level"], piece["enhance_exp"]) = (level, gathered);
        return new Step("equip/enhance", [("hero_uid", hero.GetString("uid")), ("slot_id", slot), ("items", Trees.Of((food.GetString("uid"), count)))], hero);
    }

    // Draws a group and a place from 1 to 4, whether or not it is open; callers check that
    // themselves. Group "2" leads into the piece worn in slot 2, as in equip.2.gem.1.
    private (string Group, int Slot, string Path) GemSlot()
    {
        var (group, slot) = (((string[])[Gems.Attack, Gems.Defence, "2"])[_dice.Below(3)], 1 + _dice.Below(4));
        return (group, slot, Gems.PathOf(group, slot)!);
    }

    private Step? SetGem(JsonTree hero)
    {
        var (group, slot, path) = GemSlot();
        // The place must be open and empty, since loading a gem onto another one is refused.
        if (!Gems.IsOpen(hero, group, slot, Tables) || hero.GetString(path).Length > 0) return null;
        if (Pick(Tables.Rows<ItemRow>().Where(gem => Gems.Fits(hero, group, gem, Tables) && Gems.IsReadyFor(hero, gem.Quality, Tables))) is not { } gem) return null;
        hero.SetString(path, gem.Id);
        return new Step("gem/loadGem", [("hero_id", hero.GetString("id")), ("gem_id", gem.Id), ("slot_group", group), ("index", slot)], hero);
    }

    private Step? TakeGemOut(JsonTree hero)
    {
        var (group, slot, path) = GemSlot();
        if (hero.GetString(path).Length == 0) return null;
        hero.SetString(path, "");
        return new Step("gem/unloadGem", [("hero_id", hero.GetString("id")), ("slot_group", group), ("index", slot)], hero);
    }

    private Step? ImproveGem(JsonTree hero)
    {
        var (group, slot) = _dice.Below(2) == 0 ? (Gems.Attack, 1) : (Gems.Defence, 1);
        var path = Gems.PathOf(group, slot)!;
        if (hero.GetString(path) is not { Length: > 0 } gem) return null;
        // Looks for the next better gem backwards: the row whose lower gem is the one set now. The
        // best gem of a kind has none, and the step is given up.
        if (Tables.Rows<ItemRow>().FirstOrDefault(row => row.Type == Gems.ItemType && Gems.Below(row) == gem) is not { } better) return null;
        // A hero who carries the same gem in more than one place is passed over.
        if (!Gems.IsReadyFor(hero, better.Quality, Tables) || Gems.OfHero(hero).Count(one => one == gem) > 1) return null;
        hero.SetString(path, better.Id);
        return new Step("gem/upgradeGem", [("hero_id", hero.GetString("id")), ("slot_group", group), ("gem_slot", slot), ("target_gem_id", better.Id)], hero);
    }

    private Step? FitRune(JsonTree hero)
    {
        // Rune slots count from 0, unlike equipment slots and gem places, which count from 1.
        var slot = _dice.Below(Tables.Table<RuneSlotRow>().Count);
        // What fits depends on the rune already in the slot, so the present one is passed along
        // with the candidate.
        if (!Runes.IsOpen(hero, slot, Tables) || Pick(Tables.Rows<ItemRow>().Where(rune => Runes.Fits(slot, Runes.In(hero, slot, Tables), rune, Tables))) is not { } rune) return null;
        hero.SetString($"rune.slots.{slot}.rune_id", rune.Id);
        return new Step("rune/install", [("hero_id", hero.GetString("id")), ("slot_id", slot), ("rune_id", rune.Id)], hero);
    }

    private Step? TakeRuneOut(JsonTree hero)
    {
        var slot = _dice.Below(Tables.Table<RuneSlotRow>().Count);
        if (_dice.Below(3) > 0 || Runes.In(hero, slot, Tables) is null) return null;
        hero.Remove($"rune.slots.{slot}");
        return new Step("rune/uninstall", [("hero_id", hero.GetString("id")), ("slot_id", slot)], hero);
    }

    private Step? Remember(JsonTree hero)
    {
        // There is no step after the last quality, so such a hero cannot remember anything more.
        if (QualitySteps.After(QualityStep.Of(hero), Tables) is not { } next) return null;
        (hero["quality"], hero["sub_quality"]) = (next.Quality, next.SubQuality);
        return new Step("memory/activate", [("hero_uid", hero.GetString("uid")), ("memory_id", QualitySteps.MemoryOf(next, Tables)!.Id)], hero);
    }

    private Step? Train(JsonTree hero)
    {
        JsonTree skill = Pick(hero.GetSubJsonTree("skill")!.Values.OfType<JsonTree>())!;
        // A skill may not outgrow its hero: at level 30 a skill of level 30 is left alone, one of
        // 29 may rise. The step is also skipped with fewer than five skill points left.
        if (!skill.GetBool("usable") || skill.GetInt("level") >= hero.GetInt("level") || _client.Record.GetInt("skill_points") < 5) return null;
        // The row of the skill's present level, not of the next one, names the quality the hero
        // needs.
        if (QualitySteps.LevelOf(QualityStep.Of(hero), Tables) < Tables.Need<SkillLevelupRow>($"{skill.GetInt("level")}").NeedHeroQualityLevel) return null;
        skill["level"] = skill.GetInt("level") + 1;
        return new Step("skill/upgradeSkill", [("hero_uid", hero.GetString("uid")), ("skill_id", skill.GetString("skill_id"))], hero);
    }

    private Step? Eat(JsonTree hero)
    {
        ItemRow meal = Pick(Tables.Rows<ItemRow>().Where(static row => row.SubType == "1" && row.Exp > 0))!;
        var count = 1 + _dice.Below(10);
        (hero["level"], hero["exp"]) = HeroLevels.After(hero.GetInt("level"), hero.GetInt("exp"), count * meal.Exp, _client.Record.GetInt("level"), Tables);
        // Levels gained by eating can make skills usable, so the flags are set anew from the new
        // level. Otherwise a hero who passes an ActivateLevel would be foretold without that
        // skill.
        foreach (JsonTree skill in hero.GetSubJsonTree("skill")!.Values.OfType<JsonTree>())
            skill["usable"] = hero.GetInt("level") >= Tables.Need<SkillRow>(skill.GetString("skill_id")).ActivateLevel;
        return new Step("item/useExpItem", [("item_id", meal.Id), ("hero_use_info", Trees.Of((hero.GetString("uid"), count)))], hero);
    }
}
