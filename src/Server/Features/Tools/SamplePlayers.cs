/*
 * Brings the calling tester's role up to a stage of the neighbours' road in one request. Grow
 * finds the stage, then sets level, purse, bag and heroes from it and lets each module add its
 * share through GrowSample. Heroes are refreshed after that, so that their figures take in what
 * the modules have changed.
 */
namespace Dravo.Server.Features;

/// <summary>Makes a tester's new role one that has come a long way, by the rules that hold for all.</summary>
internal sealed class SamplePlayers : Module
{
    private const int DaysOfIncome = 3;
    private const int ItemsOfAKind = 12;
    private const int Equipment = 2;

    // What he earns a day, and where it lies.
    private static readonly (string Earned, string Amount)[] s_purse =
        [("coins", "money"), ("diamond", "diamond"), ("wood", "wood"), ("wood", "water"), ("wood", "crystal")];

    [TesterCommand("growSample")]
    private void Grow(PlayerCall call)
    {
        SampleStage stage = SampleStage.Find(call.Body.GetString("stage"), World.Content.Neighbours.Road) ?? throw new Refusal("s_error_input");
        PlayerWriter player = call.Player;
        if (player.Int("level") < stage.Place.Whole("level")) player.RaiseLevel(player.Int("level"), stage.Place.Whole("level"));
        // Sets the purse rather than adding to it. Income of wood also stands for water and
        // crystal: at 1000 a day, each of the three becomes 3000.
        foreach ((string earned, string amount) in s_purse) player.Set(amount, DaysOfIncome * stage.Place.Whole(earned));
        FillBag(player, stage);
        GatherHeroes(player, stage);
        foreach (Module module in World.Endpoints.Modules) module.GrowSample(call, stage);
        foreach (string hero in player.Keys("hero")) player.RefreshHero(hero);
        World.Village.CatchUp(player.Role.Nation);
    }

    // Every fourth kind until he has all; equipment comes one by one.
    private static void FillBag(PlayerWriter player, SampleStage stage)
    {
        // The number is the row's position in the table, not its id, so rows 0, 4, 8 and so on are
        // given.
        foreach ((int number, ItemRow row) in player.Tables.Rows<ItemRow>().Index())
            if (stage.HasAll || number % 4 == 0) player.GiveItem(row.Id, row.Type == Equipment ? 1 : ItemsOfAKind);
    }

    private static void GatherHeroes(PlayerWriter player, SampleStage stage)
    {
        IEnumerable<string> guests = player.Tables.Rows<ObjectRow>()
            .Where(row => row.Type == "hero" && row.FragmentId.Length > 0).Select(row => row.Id);
        // A limit for all his heroes, so those he already has count towards it.
        int count = stage.HasAll ? int.MaxValue : stage.Place.Whole("heroes");
        foreach (string guest in guests)
            if (player.Keys("hero").Count < count) player.AddHero(guest);
        // The first heroes, up to the size of the largest team, get the full level and the others
        // the spare one. This can also lower a level.
        foreach ((int number, string hero) in player.Keys("hero").Index())
            player.Set($"hero.{hero}.level", stage.Place.Whole(number < Formations.LargestTeam ? "level" : "spare_level"));
    }
}
