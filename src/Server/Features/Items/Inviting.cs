/*
 * Sells draws from the lottery table and hands out what they bring. Drop checks the request, uses
 * a free draw or takes the price, then runs Draw and Give once for each letter. Draw chooses a box
 * number under the strongest guarantee that is due, and Give turns that number into a hero or an
 * item. The guarantees rest on what is stored with the player: whether he has ever invited, his
 * single draws, and a hidden count of draws since the last best box. The guest is stored there
 * too, and Prepare and StartDay keep him up to date.
 */
namespace Dravo.Server.Features;

/// <summary>Invitations: paid by stamps or diamonds, now and then free, with guarantees for those who have no luck.</summary>
internal sealed class Inviting : Module
{
    /// <summary>Somebody was invited for diamonds; counts them.</summary>
    public const string Paid = "lottery.pay";

    private const string ByPost = "10";
    private const string Express = "2";
    private const string Guest = "4";
    private const string GuestId = "lottery.shenshi.hero_id";
    private const int FreeByPost = 5;

    /// <summary>The first letter that a player ever sends brings somebody who isn't here yet.</summary>
    private const string HasInvited = "lottery.has_invited";

    /// <summary>So many draws without the best bring the best.</summary>
    private static readonly Dictionary<string, int> s_patience = new() { [Express] = 60, [Guest] = 30 };

    /// <summary>
    /// Where each draw keeps its state. Drop accepts only the ids that have an entry here.
    /// </summary>
    private static readonly Dictionary<string, string> s_records = new() { [ByPost] = "lottery.common", [Express] = "lottery.diamond", [Guest] = "lottery.shenshi" };

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("lottery.common.free_times", FreeByPost);
        player.SetMissing(HasInvited, false);
        // Long ago means never.
        foreach (string draw in (string[])["common", "diamond"]) player.SetMissing($"lottery.{draw}.free_lottery_time", ServerClock.Text(DateTime.UnixEpoch));
        foreach (string draw in (string[])["diamond", "shenshi"]) player.SetMissing($"lottery.{draw}.s_lottery_count", 0);
        NameGuest(player);
    }

    /// <summary>
    /// A sample counts as having invited before, so the promise for the first letter doesn't apply
    /// to it.
    /// </summary>
    public override void GrowSample(PlayerWriter player, SampleStage stage) => player.Set(HasInvited, true);

    public override void StartDay(PlayerWriter player)
    {
        // Free draws that were left over are not added: the number goes back to 5.
        player.Set("lottery.common.free_times", FreeByPost);
        NameGuest(player);
    }

    [Endpoint("lottery/drop")]
    private void Drop(PlayerCall call)
    {
        (string id, bool isTen, bool isFree) = (call.Body.GetString("lottery_id"), call.Body.GetBool("consec_ten"), call.Body.GetBool("free"));
        LotteryRow? row = call.Tables.Row<LotteryRow>(id);
        // Ten at once can't be free. The tests for the row and the record come first, since the
        // later code reads both without asking again.
        Refusal.Unless(row is not null && s_records.ContainsKey(id) && call.Player.Int("vip_level") >= row.VipLevel && !(isTen && isFree), "s_error_input");
        // The guest may have changed while the page was open: then nobody is invited, and nothing is paid.
        call.Reply["result"] = id != Guest || !call.Body.Has("hero_id") || call.Body.GetString("hero_id") == call.Player.Text(GuestId);
        // An outdated guest is answered with a result of false, not with a refusal, before any
        // count has moved.
        if (!call.Reply.GetBool("result")) return;
        // One may have come free while the page was open.
        if (isFree || (!isTen && HasFree(call.Player, row!, s_records[id]))) UseFree(call.Player, row!, s_records[id]);
        else Pay(call.Player, row!, isTen);
        List<JsonTree> drops = [];
        bool hadHero = false;
        for (int n = 1; n <= (isTen ? 10 : 1); n++)
        {
            // Asked again for each letter: in a ten only the first can be the first ever, because
            // the flag is set as soon as that one is given.
            bool isFirst = !call.Player.Bool(HasInvited);
            // If the first nine of a ten held no hero, the tenth must.
            int box = Draw(call.Player, row!, isTen, mustBeHero: isFirst || (isTen && n == 10 && !hadHero));
            hadHero |= Draws.HoldsHeroes(call.Tables, row!, box);
            drops.Add(Give(call.Player, row!, box, mustBeNew: isFirst));
            if (isFirst) call.Player.Set(HasInvited, true);
        }
        call.Player.Did("lottery", drops.Count, id);
        call.Reply["drops"] = drops;
        call.Reply["gifts"] = new List<JsonTree>();
    }

    private static bool HasFree(PlayerWriter player, LotteryRow row, string record)
    {
        // ByPost is limited by the day's number and by the waiting time, Express by the waiting
        // time alone, and the guest is never free.
        bool hasOne = row.Id switch { ByPost => player.Int($"{record}.free_times") > 0, Express => true, _ => false };
        return hasOne && Invitations.SecondsToFree(row, player.Text($"{record}.free_lottery_time"), player.Now) < 1;
    }

    private static void UseFree(PlayerWriter player, LotteryRow row, string record)
    {
        // When the request itself says that it is free, Drop comes here without having asked, so
        // it has to be checked here.
        Refusal.Unless(HasFree(player, row, record), "s_lottery_not_free");
        if (row.Id == ByPost) player.Add($"{record}.free_times", -1);
        player.Set($"{record}.free_lottery_time", player.Now);
    }

    private static void Pay(PlayerWriter player, LotteryRow row, bool isTen)
    {
        int price = Invitations.Price(row, isTen, player.Float(Invitations.DiscountPath, 1));
        // An item named in the row goes before both currencies; without one, diamonds go before
        // money.
        if (row.NeedItem is { Length: > 0 } ticket) player.TakeItem(ticket, price);
        else player.Pay(row.NeedDiamond > 0 ? "diamond" : "money", price);
        if (row.NeedDiamond > 0) player.Did(Paid, price);
    }

    /// <summary>One box by chance, unless a guarantee is due.</summary>
    private static int Draw(PlayerWriter player, LotteryRow row, bool isTen, bool mustBeHero)
    {
        string id = row.Id;
        Func<int, bool>? heroes = mustBeHero ? box => Draws.HoldsHeroes(player.Tables, row, box) : null;
        // ByPost has no entry in s_patience, so it keeps no counts and knows only the guarantee of
        // a hero.
        if (!s_patience.TryGetValue(id, out int patience)) return Draws.PickBox(player.World.Dice, row, heroes);
        (string single, string waiting) = ($"{s_records[id]}.s_lottery_count", $"{PlayerWriter.Hidden}.lottery.{id}");
        // Tens don't move this count, because the test stops before Add. With a base value of 5,
        // the counts 5, 10 and 15 are the lucky ones.
        bool isFifth = !isTen && player.Add(single, 1) % player.Tables.Misc.SingleLotteryBaseValue == 0;
        // Singles and tens both move this count; for Express the best is due once it reaches 60.
        bool isBestDue = player.Add(waiting, 1) >= patience;
        // The best goes before a hero, and a hero before the choice of hero or pieces. A best box
        // holds heroes as well, so the stronger guarantee keeps the weaker one.
        int box = Draws.PickBox(player.World.Dice, row, isBestDue ? box => Draws.HoldsBest(player.Tables, row, box)
            : heroes ?? (isFifth ? box => Draws.HoldsHeroes(player.Tables, row, box) || Draws.HoldsPieces(player.Tables, row, box) : null));
        // Luck and guarantee alike start the wait again.
        if (Draws.HoldsBest(player.Tables, row, box)) player.Set(waiting, 0);
        return box;
    }

    private static JsonTree Give(PlayerWriter player, LotteryRow row, int box, bool mustBeNew)
    {
        string guest = row.Id == Guest ? player.Text(GuestId) : "";
        if (Draws.HoldsHeroes(player.Tables, row, box))
        {
            List<string> heroes = Invitations.HeroesIn(player.Tables, row, $"box_{box}");
            // Those who are here already are struck out only if somebody new remains, so the list
            // can't run empty. For the guest's draw the list isn't used: he comes himself.
            if (mustBeNew && heroes.Exists(hero => player.FindHero(hero) is null)) heroes.RemoveAll(hero => player.FindHero(hero) is not null);
            return Welcome(player, guest.Length > 0 ? guest : heroes[player.World.Dice.Below(heroes.Count)]);
        }
        List<string> things = player.Tables.Need<ItemGroupRow>(row.Tree.GetString($"box_{box}")).Items;
        // Items are listed in threes with the id in front. The guest's pieces take the place of
        // the first id, keep its two numbers, and become the only thing to draw.
        if (guest.Length > 0 && Draws.HoldsPieces(player.Tables, row, box)) things = [player.Tables.Need<ObjectRow>(guest).FragmentId, .. things.Skip(1).Take(2)];
        (string item, int count) = player.Draw(things)!.Value;
        player.GiveItem(item, count);
        return Trees.Of(("id", item), ("count", count));
    }

    /// <summary>Who is here already brings pieces of his invitation.</summary>
    public static JsonTree Welcome(PlayerWriter player, string hero)
    {
        if (player.FindHero(hero) is null)
        {
            player.AddHero(hero);
            return Trees.Of(("type", "hero"), ("id", hero), ("count", 1));
        }
        List<string> pieces = player.Tables.Need<ObjectRow>(hero).DecomposeItem;
        player.GiveItems(pieces);
        return Trees.Of(("type", "hero_stone"), ("id", hero), ("count", 1), ("decompose_item", pieces));
    }

    /// <summary>Another guest every week.</summary>
    private static void NameGuest(PlayerWriter player)
    {
        LotteryRow row = player.Tables.Need<LotteryRow>(Guest);
        List<string> guests = row.Box4;
        // With 3 names, week 10 gives 10 % 3 = 1, the second of them.
        string guest = guests[player.World.Clock.Week % guests.Count];
        if (player.Text(GuestId) == guest) return;
        player.Set(GuestId, guest);
        // Items that belong to a hero are left out, and the pieces of this guest are put in front.
        // The list is built only when the guest changes.
        player.Set("lottery.shenshi_ids", Draws.ItemsOf(player.Tables, row).FindAll(item => player.Tables.Need<ItemRow>(item).HeroId.Length == 0).Prepend(player.Tables.Need<ObjectRow>(guest).FragmentId).ToList());
    }
}
