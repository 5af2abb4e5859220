/*
 * Turns the player's goods into orders that raise his campaign team. SpendAll drives it: meals and
 * equipment go out once, then rounds of small steps run, in which a step checks its price against
 * Orders.Record and the config tables, sends its order and reports whether it did anything. The
 * instance holds no state; heroes, items and coins are looked up again as needed, so a step sees
 * what the orders before it changed. Has, CanPay and CanSpare are the shared gates for items and
 * coins. The public static queries tell RoadPlayer what the team still lacks, so that it can
 * choose which old level to repeat.
 */
namespace Dravo.Client;

/// <summary>
/// Spends what a player owns on the heroes of his campaign team, as somebody would who raises all six alike: whoever is behind
/// comes first, and nothing is saved.
/// </summary>
public sealed class RoadHeroes
{
    /// <summary>The plainest first.</summary>
    private static readonly string[] s_meals = ["5004", "5005", "5006", "5016"];

    /// <summary>
    /// Upper bound of levels per skill in a single call of TrainSkills; the rounds of SpendAll come
    /// back for more.
    /// </summary>
    private const int SkillRound = 4;
    private const int Basic = 1;
    /// <summary>
    /// An upper bound for the loops over gem slots; they end sooner at the first slot that
    /// Gems.IsOpen refuses.
    /// </summary>
    private const int GemSlots = 6;

    /// <summary>Pieces of the best set that each hero can do without.</summary>
    private const int Few = 2;

    /// <summary>Wood for the dearest gem.</summary>
    private const int ForGems = 6400;
    /// <summary>
    /// Names are used as keys of the record and, behind "need_", as columns of a gem's price. Wood
    /// must stay first, because Comfort holds back ForGems from the first entry.
    /// </summary>
    private static readonly string[] s_resources = ["wood", "water", "crystal"];
    /// <summary>
    /// The order is a priority: attack and defence are served before the groups named after the
    /// equipment slots "1", "2" and so on, both when gems are set and when they are improved.
    /// </summary>
    private static readonly string[] s_gemGroups = [Gems.Attack, Gems.Defence, .. Enumerable.Range(1, Equipment.Slots).Select(static slot => $"{slot}")];

    /// <summary>What else a day is for: shops, mounts, mistakes.</summary>
    private const int Purse = 200;

    private static JsonTree Record => Orders.Record;

    private static ItemController Bag => GlobalManager.main_actor!.GetItemController()!;

    /// <summary>
    /// Uids from the first campaign formation, read anew at each use. That formation must exist and
    /// hold somebody: Feed divides by its size, and Min fails on an empty team.
    /// </summary>
    private static List<string> Team => Record.GetSubJsonTree("mode_form.mainline.0.heroes")!.GetKeys();

    /// <summary>All of them, the strongest first.</summary>
    public static IEnumerable<string> ByStrength => Record.GetSubJsonTree("hero")!.Keys.OrderByDescending(static uid => Hero(uid).As<HeroRecord>().TCp);

    /// <summary>
    /// Position of the hero's quality on the ladder of steps. The memory that lifts him further has
    /// the next number as its key: at step 3 it is row "4", and no such row means that there is
    /// nothing more to remember.
    /// </summary>
    public static int Step(JsonTree hero) => QualitySteps.LevelOf(QualityStep.Of(hero), ConfigManager.tables);

    /// <summary>What his next memory asks for, unless it is there.</summary>
    public static string? NextKeepsake(JsonTree hero) =>
        ConfigManager.tables.Row<MemoryRow>($"{Step(hero) + 1}")?.NeedItem is [var item, var count, ..] && Count(item) < int.Parse(count) ? item : null;

    /// <summary>The invitations that his next memory asks for, unless they are there.</summary>
    public static string? MissingPieces(JsonTree hero) => ConfigManager.tables.Row<ObjectRow>(hero.As<HeroRecord>().Id)!.FragmentId is { Length: > 0 } pieces
        && ConfigManager.tables.Row<MemoryRow>($"{Step(hero) + 1}") is { } memory && Count(pieces) < memory.NeedFragCount ? pieces : null;

    /// <summary>The quality of equipment that the team lacks: they could wear it, and do not yet.</summary>
    public static int? MissingGear()
    {
        // Judged by the lowest level in the team, so that each member could wear the quality that
        // is asked for.
        int best = BestQuality(Team.Min(static uid => Hero(uid).As<HeroRecord>().Level));
        // Counts filled slots of this quality or better over the whole team.
        int worn = Team.Sum(uid => Hero(uid).As<HeroRecord>().EquipList.Count(piece => piece is { Count: > 0 } && ConfigManager.tables.Need<ItemRow>(piece.As<ItemRecord>().Id).Quality >= best));
        // The allowance of Few pieces is pooled: one hero may lack four if another lacks none.
        return worn < Team.Count * (Equipment.Slots - Few) ? best : null;
    }

    /// <summary>
    /// Adds up the stacks that share an id, as the record is keyed by uid: stacks of 30 and 12 give
    /// 42. An item that is not there gives 0.
    /// </summary>
    public static int Count(string item) => Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(owned => owned.GetString("id") == item).Sum(static owned => owned.GetInt("count"));

    public static bool IsOpen(string feature) => FeatureLimits.IsOpen(ConfigManager.tables.Row<FeatureRow>(feature), Record.GetInt("level"), Record.GetInt("arena.nobility"));

    /// <summary>
    /// Each call spends until a whole round brings nothing. RoadPlayer sets the line-up first,
    /// since it decides who counts as the team.
    /// </summary>
    public void SpendAll()
    {
        // Levels come first because they limit what follows: which equipment suits a hero and how
        // far his skills may go.
        Feed();
        foreach (string hero in Team) Dress(hero);
        bool isBusy = true;
        // The cap of 400 ends the loop even if some step keeps reporting success. Gems, runes,
        // halo and comforts take part in the first 20 rounds only, though their success also keeps
        // the loop going.
        for (int round = 0; isBusy && round < 400; round++)
        {
            isBusy = false;
            // Sorted anew in each round, so a hero who has just gained a step moves back behind
            // those who have not.
            foreach (string hero in Team.OrderBy(static hero => Step(Hero(hero))))
            {
                // Gems and runes give most for a coin.
                if (round < 20) isBusy |= SetGems(hero) | ImproveGems(hero) | FitRunes(hero);
                // The single | is needed: with || the first success would skip the hero's other
                // steps for this round.
                isBusy |= Remember(hero) | TrainSkills(hero) | Awake(hero) | Replace(hero) | Enchant(hero);
                if (round < 20) isBusy |= LightHalo(hero) | Comfort(hero);
            }
        }
    }

    /// <summary>Where the team has nothing left to learn today, somebody else does.</summary>
    public void TrainAnother() => _ = ByStrength.Except(Team).ToList().Exists(TrainSkills);

    /// <summary>
    /// Looked up at each call, because an order may change the hero between two uses. The uid must
    /// belong to a hero whom the player owns.
    /// </summary>
    private static JsonTree Hero(string uid) => Record.GetSubJsonTree($"hero.{uid}")!;

    /// <summary>
    /// The list alternates id and count: ["a", "3", "b", "1"] asks for three of a and one of b. An
    /// empty list is met, and a last id without a count is ignored.
    /// </summary>
    private static bool Has(List<string> needs)
    {
        for (int i = 0; i + 1 < needs.Count; i += 2)
            if (Count(needs[i]) < int.Parse(needs[i + 1])) return false;
        return true;
    }

    /// <summary>Small wishes wait for a memory, else it would never be its turn.</summary>
    private static bool CanSpare(int money) => CanPay(money + (Team.Select(ReadyMemory).Min(static memory => memory?.NeedMoney) ?? 0));

    /// <summary>
    /// Leaves the purse untouched: with 1000 coins, a price of 800 passes and 801 does not.
    /// CanSpare adds the cheapest memory that waits for coins alone, so with one at 500 a small
    /// wish may cost 300.
    /// </summary>
    private static bool CanPay(int money) => Record.GetInt("money") - Purse >= money;

    /// <summary>The team first, then whoever is furthest behind: the weakest of all guards the pie.</summary>
    private static void Feed()
    {
        // Uses up one kind of meal before the next. The inner loop relies on each order lowering
        // the count in the record.
        foreach (string meal in s_meals)
            while (Count(meal) > 0)
            {
                // While the youngest of the team is below the player's level he eats; after that
                // the youngest of all heroes does.
                string youngest = Youngest(Team) is var one && IsFull(one) ? Youngest(ByStrength) : one;
                // If even he is full, no hero can eat, so the remaining kinds of meal are left as
                // well.
                if (IsFull(youngest)) return;
                // Gives a share and then looks again for the youngest, so that levels stay close.
                // With 20 meals and six heroes the first gets 3, the next 17 / 6 = 2, and the last
                // few go one by one.
                Orders.Need("item/useExpItem", JsonTree.Create("item_id", meal, "hero_use_info", JsonTree.Create(youngest, Math.Max(1, Count(meal) / Team.Count))));
            }

        static string Youngest(IEnumerable<string> heroes) => heroes.MinBy(static uid => Hero(uid).As<HeroRecord>().Level)!;
        static bool IsFull(string uid) => Hero(uid).As<HeroRecord>().Level >= Record.GetInt("level");
    }

    /// <summary>
    /// Runs once per SpendAll, before any round. Later exchanges go through Replace, which also
    /// feeds the old piece to the new one.
    /// </summary>
    private static void Dress(string uid)
    {
        foreach ((int slot, JsonTree piece) in BestEquipment.For(Hero(uid), Bag.GetItems(ITEM_TYPE.EQUIP), ConfigManager.tables)) PutOn(uid, slot, piece);
    }

    private static void PutOn(string uid, int slot, JsonTree piece)
    {
        // Old armour is food one day; its gems are not.
        foreach ((string place, object? gem) in (Hero(uid).GetSubJsonTree($"equip.{slot}.gem") ?? JsonTree.Empty).CopyTrees())
            if (gem is string { Length: > 0 }) Orders.Ask("gem/unloadGem", "hero_id", Hero(uid).As<HeroRecord>().Id, "slot_group", $"{slot}", "index", int.Parse(place));
        // This order names the hero by his uid, while the gem order above it takes the id of his
        // kind.
        Orders.Need("equip/gear", JsonTree.Create("hero_uid", uid, "item_uid", piece.As<ItemRecord>().Uid, "slot_id", slot));
    }

    /// <summary>A piece of a better set is weaker at first, until it has eaten the one before it.</summary>
    private static bool Replace(string uid)
    {
        List<JsonTree> bag = Bag.GetItems(ITEM_TYPE.EQUIP);
        foreach (int slot in Enumerable.Range(1, Equipment.Slots))
        {
            // Empty slots and pieces below the least quality for enchanting are passed over here;
            // Dress fills slots without any feeding.
            if (Hero(uid).GetSubJsonTree($"equip.{slot}") is not { Count: > 0 } worn || QualityOf(worn) < Enchanting.LeastQuality) continue;
            // The highest quality wins, and among equals the first in the bag. Nothing suitable
            // gives null.
            JsonTree? better = bag.Where(piece => QualityOf(piece) > QualityOf(worn) && Equipment.MayWear(Hero(uid), slot, piece, ConfigManager.tables)).MaxBy(QualityOf);
            if (better is null) continue;
            // Kept before the exchange, since afterwards the slot holds the new piece and the old
            // one is found by its uid in the bag.
            string food = worn.As<ItemRecord>().Uid;
            (int money, int reached, _) = Enchanting.Add(better, Enchanting.EnergyOf(worn, ConfigManager.tables), ConfigManager.tables);
            // Checked before anything is changed: otherwise he could end up wearing the weaker new
            // piece without the means to feed it.
            if (!CanPay(money) || MissesMaterials(better, reached)) continue;
            PutOn(uid, slot, better);
            Orders.Need("equip/enhance", JsonTree.Create("hero_uid", uid, "slot_id", slot, "items", JsonTree.Create(food, 1)));
            // One exchange per call, as the bag read above is now out of date. The next round
            // looks for another.
            return true;
        }
        return false;
    }

    private static int QualityOf(JsonTree piece) => ConfigManager.tables.Need<ItemRow>(piece.As<ItemRecord>().Id).Quality;

    /// <summary>
    /// Armour is the one category that asks for materials on the way to the level reached; for
    /// others the answer is false.
    /// </summary>
    private static bool MissesMaterials(JsonTree piece, int reached) => ConfigManager.tables.Need<ItemRow>(piece.As<ItemRecord>().Id).Category == Equipment.Armour
        && Enchanting.Materials(piece, reached, ConfigManager.tables).Any(static need => Count(need.Key) < Convert.ToInt32(need.Value));

    private bool Remember(string uid)
    {
        // A memory that lacks coins alone is not lost: CanSpare holds back its price, so that
        // smaller wishes do not eat up the savings.
        if (ReadyMemory(uid) is not { } memory || !CanPay(memory.NeedMoney)) return false;
        Orders.Need("memory/activate", JsonTree.Create("hero_uid", uid, "memory_id", memory.Id));
        return true;
    }

    /// <summary>The next memory, if nothing but coins may be missing for it.</summary>
    private static MemoryRow? ReadyMemory(string uid)
    {
        // No row means that the hero stands at the last step.
        if (ConfigManager.tables.Row<MemoryRow>($"{Step(Hero(uid)) + 1}") is not { } row) return null;
        string pieces = ConfigManager.tables.Row<ObjectRow>(Hero(uid).As<HeroRecord>().Id)!.FragmentId;
        // Coins are left out on purpose, since Remember checks them and CanSpare needs to know of
        // memories that wait for them. A hero without a kind of invitation needs none.
        return Has(row.NeedItem) && (pieces.Length == 0 || Count(pieces) >= row.NeedFragCount) ? row : null;
    }

    private bool Awake(string uid)
    {
        HeroRecord hero = Hero(uid);
        if (!IsOpen("awak") || Awakenings.IsComplete(hero, ConfigManager.tables) || Awakenings.Next(hero, ConfigManager.tables) is not { } row) return false;
        // The awakening waits until the hero's step has reached the quality it asks for, so
        // memories may have to come first.
        if (Step(hero) < row.NeedQuality || !Has(row.NeedItem)) return false;
        Orders.Need("awake/breach", JsonTree.Create("hero_id", hero.Id));
        return true;
    }

    /// <summary>A few levels of each skill at a time, so that nobody takes everything.</summary>
    private bool TrainSkills(string uid)
    {
        bool hasTrained = false;
        // Skills are served in the order of the record, each with its own order, so earlier ones
        // have first call on coins and points.
        foreach (string id in Hero(uid).As<HeroRecord>().Skill!.GetKeys())
        {
            if (ConfigManager.tables.Need<SkillRow>(id).SkillType == Basic) continue; // its level changes nothing
            SkillRecord skill = Hero(uid).GetSubJsonTree($"skill.{id}")!;
            int level = skill.Level;
            (int times, int money, int points) = (0, 0, 0);
            // Looks ahead level by level without spending. A skill stays at or below the hero's
            // level: from 10, with a hero of level 12, two levels are possible.
            for (; times < SkillRound && skill.Usable && level + times < Hero(uid).As<HeroRecord>().Level; times++)
            {
                SkillLevelupRow price = ConfigManager.tables.Row<SkillLevelupRow>($"{level + times}")!;
                money += price.NeedMoney;
                points += price.NeedSkillPoints;
                // The sums cover all levels so far. At 3 points each with 8 in hand, the third
                // level would make 9, so the loop breaks with times still at 2. The sums then
                // include the refused level, which is harmless because the order carries times
                // alone.
                if (!CanSpare(money) || points > Record.GetInt("skill_points") || Step(Hero(uid)) < price.NeedHeroQualityLevel) break;
            }
            if (times == 0) continue;
            Orders.Need("skill/upgradeSkill", JsonTree.Create("hero_uid", uid, "skill_id", id, "times", times));
            hasTrained = true;
        }
        return hasTrained;
    }

    /// <summary>The piece that is furthest behind eats one level's worth of what lies in the bag.</summary>
    private bool Enchant(string uid)
    {
        // Lowest level first, so that the pieces of a hero grow together.
        foreach (int slot in Enumerable.Range(1, Equipment.Slots).OrderBy(slot => Hero(uid).GetInt($"equip.{slot}.enhance_level")))
        {
            if (Hero(uid).GetSubJsonTree($"equip.{slot}") is not { Count: > 0 } piece) continue;
            ItemRow row = ConfigManager.tables.Need<ItemRow>(piece.As<ItemRecord>().Id);
            int level = piece.As<ItemRecord>().EnhanceLevel;
            // What will soon be replaced is not worth the coins.
            if (row.Quality < Math.Max(Enchanting.LeastQuality, BestQuality(Hero(uid).As<HeroRecord>().Level)) || level >= Enchanting.HighestLevel(row.Quality, ConfigManager.tables)) continue;
            // What the next level still needs: if it takes 100 and the piece already holds 30, 70
            // are wanted.
            int wanted = Enchanting.Energy(level, level + 1, row.Quality, ConfigManager.tables) - piece.As<ItemRecord>().EnhanceExp;
            // Without enough food the hero waits, rather than feeding a piece that is further
            // ahead.
            if (Food(wanted) is not { } food) return false;
            (int money, int reached, _) = Enchanting.Add(piece, food.Energy, ConfigManager.tables);
            // Food can bring more than was wanted, so price and level reached are worked out from
            // its real energy. Too few coins end the search, whereas missing materials below let
            // the next piece try.
            if (!CanSpare(money)) return false;
            if (MissesMaterials(piece, reached)) continue;
            Orders.Need("equip/enhance", JsonTree.Create("hero_uid", uid, "slot_id", slot, "items", food.Items));
            return true;
        }
        return false;
    }

    /// <summary>
    /// Best quality among the equipment in the tables, owned or not, that this level may wear. At
    /// least one row must suit the level, as Max fails on an empty sequence.
    /// </summary>
    private static int BestQuality(int level) => ConfigManager.tables.Rows<ItemRow>().Where(row => row.Type == Equipment.ItemType && row.LimitLevel <= level).Max(static row => row.Quality);

    /// <summary>By category, the plainest quality that somebody of the team wears.</summary>
    private static Dictionary<string, int> Plainest()
    {
        // An empty slot counts as quality 0, so that better pieces of its categories are kept for
        // it. A category that no slot of the team takes is missing here, and Food then treats it
        // as needed by nobody.
        Dictionary<string, int> plainest = [];
        foreach (string uid in Team)
            foreach (int slot in Enumerable.Range(1, Equipment.Slots))
                foreach (string category in Equipment.Categories(Hero(uid), slot, ConfigManager.tables))
                    plainest[category] = Math.Min(plainest.GetValueOrDefault(category, int.MaxValue), Hero(uid).GetSubJsonTree($"equip.{slot}") is { Count: > 0 } worn ? QualityOf(worn) : 0);
        return plainest;
    }

    /// <summary>Energy items and equipment that nobody needs: of better kinds than some wear a few stay in the bag.</summary>
    private static (JsonTree Items, int Energy)? Food(int wanted)
    {
        Dictionary<string, int> plainest = Plainest(), kept = [];
        JsonTree items = new JsonTree();
        int energy = 0;
        foreach ((string uid, object? value) in Record.GetSubJsonTree("items")!)
        {
            if ((value as JsonTree)?.As<ItemRecord>() is not { } item || ConfigManager.tables.Row<ItemRow>(item.Id) is not { } row || !Enchanting.IsFood(row)) continue;
            // Counts while it tests: for a team of six, the first six entries of a category that
            // are better than the plainest worn are skipped, and from the seventh on they are
            // food.
            if (row.Type == Equipment.ItemType && row.Quality > plainest.GetValueOrDefault(row.Category, int.MaxValue) && (kept[row.Category] = kept.GetValueOrDefault(row.Category) + 1) <= Team.Count) continue;
            int each = Enchanting.EnergyOf(item, ConfigManager.tables);
            // Also keeps the division below from dividing by zero.
            if (each < 1) continue;
            // Rounds up, within what the entry holds: with 70 wanted and 30 each, (70 + 29) / 30 =
            // 3 are taken, which gives 90.
            int count = Math.Min(item.Amount, (wanted - energy + each - 1) / each);
            items.SetInt(uid, count);
            energy += count * each;
            if (energy >= wanted) return (items, energy);
        }
        // The bag does not reach the wanted energy. Nothing has been spent, since the caller sends
        // the order.
        return null;
    }

    private bool SetGems(string uid)
    {
        bool hasSet = false;
        foreach (string group in s_gemGroups)
            for (int slot = 1; slot <= GemSlots && Gems.IsOpen(Hero(uid), group, slot, ConfigManager.tables); slot++)
            {
                if (Hero(uid).GetString(Gems.PathOf(group, slot)!).Length > 0) continue;
                // The bag is asked again for each slot, because the order before may have used up
                // a gem. Of those that fit the group and suit the hero, the one of highest quality
                // is taken.
                ItemRecord? gem = Bag.GetItems(ITEM_TYPE.GEM).Where(gem => Gems.IsReadyFor(Hero(uid), gem.As<ItemRecord>().Quality, ConfigManager.tables) && Gems.Fits(Hero(uid), group, ConfigManager.tables.Need<ItemRow>(gem.As<ItemRecord>().Id), ConfigManager.tables))
                    .MaxBy(static gem => gem.As<ItemRecord>().Quality);
                if (gem is null) continue;
                Orders.Need("gem/loadGem", JsonTree.Create("hero_id", Hero(uid).As<HeroRecord>().Id, "slot_group", group, "index", slot, "gem_id", gem.Id));
                hasSet = true;
            }
        return hasSet;
    }

    /// <summary>Makes one gem better that the hero wears, when as much as it is made of lies in the bag, in whatever sizes.</summary>
    private static bool ImproveGems(string uid)
    {
        HeroRecord hero = Hero(uid);
        int needed = Gems.NeededCount(ConfigManager.tables);
        // Amounts per id, summed over stacks.
        Dictionary<string, int> bag = Bag.GetItems(ITEM_TYPE.GEM).GroupBy(static gem => gem.As<ItemRecord>().Id).ToDictionary(static gems => gems.Key, static gems => gems.Sum(static gem => gem.As<ItemRecord>().Amount));
        foreach (string group in s_gemGroups)
            for (int slot = 1; slot <= GemSlots && Gems.IsOpen(hero, group, slot, ConfigManager.tables); slot++)
            {
                // An empty slot has no row and is skipped. The id of a gem is its category
                // followed by its quality, so the next better one is found by adding 1 to the
                // quality; without such a row the gem is at its best.
                if (ConfigManager.tables.Row<ItemRow>(hero.Tree.GetString(Gems.PathOf(group, slot)!)) is not { } gem || ConfigManager.tables.Row<ItemRow>($"{gem.Category}{gem.Quality + 1}") is not { } better) continue;
                if (!Gems.IsReadyFor(hero, better.Quality, ConfigManager.tables) || !HasAnother(gem)) continue;
                ItemRow next = better;
                // Walks down to a gem that can be made at once. The worn gem counts as one part of
                // the better one, hence needed - 1; further down all parts must lie in the bag.
                // With two needed, quality 3 worn and two of quality 2 in the bag, the target
                // becomes another of quality 3, and quality 4 has to wait for a later call.
                for (int missing = needed - 1; bag.GetValueOrDefault(Gems.Below(next)) < missing; missing = needed) next = ConfigManager.tables.Need<ItemRow>(Gems.Below(next));
                // The price is that of the one gem made now, not of the whole way to the better
                // one.
                if (!CanPay(next.NeedMoney) || s_resources.Any(resource => Record.GetInt(resource) < next.Tree.GetInt("need_" + resource))) continue;
                Orders.Need("gem/upgradeGem", JsonTree.Create("hero_id", hero.Id, "slot_group", group, "gem_slot", slot, "target_gem_id", next.Id));
                return true;
            }
        return false;

        bool HasAnother(ItemRow gem)
        {
            float worth = 0;
            // Converts smaller gems upwards into gems of the worn quality. With two needed and
            // four of quality 1, a worn gem of quality 3 sees 4, then 2, then 1, which is enough;
            // three would give 0.75.
            for (int quality = 1; quality <= gem.Quality; quality++) worth = worth / needed + bag.GetValueOrDefault($"{gem.Category}{quality}");
            return worth >= 1;
        }
    }

    private bool FitRunes(string uid)
    {
        if (!IsOpen("RuneUI")) return false;
        bool hasFitted = false;
        for (int slot = 0; Runes.IsOpen(Hero(uid), slot, ConfigManager.tables); slot++)
        {
            ItemRow? present = Runes.In(Hero(uid), slot, ConfigManager.tables);
            // The first row of the table that fits, given what is in the slot now, so the order of
            // the table decides between several.
            ItemRow? rune = ConfigManager.tables.Rows<ItemRow>().FirstOrDefault(row => Runes.Fits(slot, present, row, ConfigManager.tables));
            if (rune is null || Count(Runes.Dust) < rune.ComposeNeedCrystal || !CanPay(rune.ComposeNeedMoney)) continue;
            // The rune has to be made before it can be installed, and both orders follow only when
            // dust and coins suffice.
            Orders.Need("rune/akeyCompose", JsonTree.Create("rune_id", rune.Id, "count", 1));
            Orders.Need("rune/install", JsonTree.Create("hero_id", Hero(uid).As<HeroRecord>().Id, "slot_id", slot, "rune_id", rune.Id));
            hasFitted = true;
        }
        return hasFitted;
    }

    private bool LightHalo(string uid)
    {
        HeroRecord hero = Hero(uid);
        if (!IsOpen("aureole") || !Aureoles.IsOpen(hero, ConfigManager.tables) || Aureoles.NextStar(hero, ConfigManager.tables) is not { } star) return false;
        string pieces = ConfigManager.tables.Row<ObjectRow>(hero.Id)!.FragmentId;
        // The hero's quality must have reached that of the star, and his own invitations are spent
        // here too, so halo and memories draw on the same pieces.
        if (QualityStep.Of(hero).CompareTo(QualityStep.Of(star)) < 0 || !CanPay(star.NeedMoney) || !Has(star.NeedItem)
            || (pieces.Length > 0 && Count(pieces) < Aureoles.Invitations(hero, star, ConfigManager.tables))) return false;
        Orders.Need("aureole/upgradeAureoleStar", JsonTree.Create("hero_uid", uid));
        return true;
    }

    /// <summary>From what gems leave over.</summary>
    private static bool Comfort(string uid)
    {
        if (!IsOpen("pantheon")) return false;
        HeroRecord hero = Hero(uid);
        // The first resource that qualifies is offered, and a comfort may not pass the hero's
        // level. At a price of 500, wood must stand at 6900, while water and crystal need just the
        // 500.
        string? resource = s_resources.FirstOrDefault(resource => Comforts.LevelOf(hero, resource) < hero.Level && Comforts.Price(hero, resource, ConfigManager.tables) is { } price && Record.GetInt(resource) >= price + (resource == s_resources[0] ? ForGems : 0));
        if (resource is not null) Orders.Need("sacrifice/sacrifice", JsonTree.Create("hero_uid", uid, "res_name", resource));
        return resource is not null;
    }
}
