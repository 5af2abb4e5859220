/*
 * Gives a player his host, and answers the requests to invite, rename and feed heroes. Invite and
 * Rename check the request, take the price and change the hero last. The two feeding endpoints
 * read hero_use_info in different shapes, and both end in the private Feed, which checks, takes
 * and gains for one hero and one item.
 */
using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>Heroes join, eat and are renamed.</summary>
internal sealed class Heroes : Module
{
    /// <summary>Sub-type of the items that heroes eat for experience.</summary>
    private const string Meal = "1";

    public override void Prepare(PlayerWriter player)
    {
        player.SetMissing("hero", new JsonTree());
        player.SetMissing("show_grow_data", true);
        player.AddHero(player.Text("master_hero"));
    }

    /// <summary>A hero joins for the pieces of his invitation.</summary>
    [Endpoint("hero/activate")]
    private void Invite(PlayerCall call)
    {
        string id = call.Body.GetString("id");
        ObjectRow? row = call.Tables.Row<ObjectRow>(id);
        Refusal.Unless(row is not null && row.MainActor && row.Type == "hero", "s_error_input");
        // A hero who is already here is refused before any pieces are taken.
        Refusal.When(call.Player.FindHero(id) is not null, "s_error_input");
        int pieces = row!.ActivateItemCount;
        // A row without a number of pieces or an id for them can't be invited this way, so no hero
        // comes for nothing.
        Refusal.Unless(pieces > 0 && row.FragmentId.Length > 0, "s_error_input");
        call.Player.TakeItem(row.FragmentId, pieces);
        call.Player.AddHero(id);
    }

    [Endpoint("hero/rename_hero")]
    private void Rename(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        // The host has his player's name.
        Refusal.When(uid == call.Player.FindHero(call.Player.Text("master_hero")), "s_error_input");
        string name = TypedText.CheckName(World, call.Body.GetString("name2"), "s_actor_name_can_not_empty", call.Player.Text(BadWords.Language));
        // Paid after the name is checked, so that a refused name costs nothing.
        call.Player.Pay("diamond", call.Tables.Misc.RenameNeedDiamond);
        call.Player.Set($"{path}.name2", name);
    }

    /// <summary>One kind of meal for several heroes.</summary>
    [Endpoint("item/useExpItem")]
    private void Feed(PlayerCall call)
    {
        string item = call.Body.GetString("item_id");
        RequestBody meals = call.Body.GetSubJsonTree("hero_use_info");
        // The keys are heroes and the values are counts; in FeedOne the keys are items, each with
        // its count in itemAdd.
        foreach (string hero in meals.Keys) Feed(call.Player, hero, item, meals.GetInt(hero));
    }

    /// <summary>Several kinds of meals for one hero.</summary>
    [Endpoint("item/useExpItems")]
    private void FeedOne(PlayerCall call)
    {
        RequestBody meals = call.Body.GetSubJsonTree("hero_use_info");
        foreach (string item in meals.Keys)
            Feed(call.Player, call.Body.GetString("hero_uid"), item, meals.GetSubJsonTree(item).GetInt("itemAdd"));
    }

    private static void Feed(PlayerWriter player, string hero, string item, int count)
    {
        // A count of 0 is passed over without complaint, while a negative one is refused below.
        if (count == 0) return;
        ItemRow? row = player.Tables.Row<ItemRow>(item);
        Refusal.Unless(count > 0 && row?.SubType == Meal, "s_error_input");
        int room = player.HeroExperienceRoom(hero);
        Refusal.Unless(room > 0, "s_error_hero_exp_max");
        // Nobody eats on when he has had enough.
        count = (int)Math.Min(count, Math.Ceiling((double)room / row!.Exp));
        // Only the meals that are needed are taken. With room for 250 and 100 experience a meal, a
        // request for 5 is cut to 3, because 2.5 is rounded up: the last meal may bring more than
        // there is room for.
        player.TakeItem(item, count);
        player.GainHeroExperience(hero, row.Exp * count);
    }
}
