namespace Dravo.Server.Features;

/// <summary>
/// The calendar of gifts: one a game day, and a second time for some ranks. Clients open the next cell a whole day after the
/// times in the record, so these are not the moments of the visit but a day before the next one begins.
/// </summary>
internal sealed class SignIns : Module
{
    public const int NeededSeries = 3;
    private const string Series = "signin.consec_signin_count";
    private const string Day = $"{PlayerWriter.Hidden}.signin.day";
    private const string VipDay = $"{PlayerWriter.Hidden}.signin.vip_day";

    /// <summary>A series that was broken off begins anew, and its player reads so before he signs in. Those that are complete wait to be taken.</summary>
    public override void StartDay(PlayerWriter player)
    {
        if (player.Int(Day) < World.Clock.Day - 1 && player.Int(Series) % NeededSeries is > 0 and var begun) player.Add(Series, -begun);
    }

    [Endpoint("signin/signin")]
    private void SignIn(PlayerCall call)
    {
        if (call.Player.Int(Day) < World.Clock.Day) call.Reply["normal"] = TakeNext(call.Player);
        else call.Reply["vip"] = TakeAgain(call.Player);
    }

    [Endpoint("signin/getConsecSigninRewards")]
    private void TakeSeries(PlayerCall call)
    {
        Refusal.When(call.Player.Int(Series) < NeededSeries, "s_error_consec_signin_count_no_enough");
        call.Player.Add(Series, -NeededSeries);
        call.Reply["items"] = Give(call.Player, call.Tables.Misc.SigninSeriesRewards);
    }

    private JsonTree TakeNext(PlayerWriter player)
    {
        int today = World.Clock.Day;
        if (MonthOf(player.Int(Day)) != MonthOf(today)) player.Set("signin.signin_count", 0);
        player.Add(Series, 1);
        player.Set(Day, today);
        player.Set("signin.signin_time", World.Clock.StartOf(today + 1).AddHours(-24));
        player.Add("signin.signin_count", 1);
        SigninListRow cell = LastCell(player);
        player.Did("signin");
        string hero = cell.HeroId;
        if (hero.Length == 0) return Trees.Of(("items", Give(player, cell.Rewards)));
        if (player.FindHero(hero) is not null) return Trees.Of(("hero_id", hero), ("hero_stone", Give(player, StonesOf(player, hero))));
        player.AddHero(hero);
        return Trees.Of(("hero_id", hero));
    }

    private JsonTree TakeAgain(PlayerWriter player)
    {
        SigninListRow cell = LastCell(player);
        Refusal.When(player.Int(VipDay) == World.Clock.Day || cell.Vip < 1 || player.Int("vip_level") < cell.Vip, "s_signin_done");
        player.Set(VipDay, World.Clock.Day);
        player.Set("signin.vip_signin_time", World.Clock.StartOf(World.Clock.Day + 1).AddHours(-25));
        return Trees.Of(("items", Give(player, cell.HeroId is { Length: > 0 } hero ? StonesOf(player, hero) : cell.Rewards)));
    }

    private static SigninListRow LastCell(PlayerWriter player) => player.Tables.Need<SigninListRow>($"{player.Tables.Need<SigninRow>(MonthOf(player.Int(Day))).BeginId + player.Int("signin.signin_count") - 1}");

    private static List<string> StonesOf(PlayerWriter player, string hero) => player.Tables.Need<ObjectRow>(hero).DecomposeItem;

    private static JsonTree Give(PlayerWriter player, List<string> pairs)
    {
        player.GiveItems(pairs);
        return Trees.Of(Bag.Pairs(pairs).Select(static pair => (pair.Id, (object?)pair.Count)).ToArray());
    }

    private static string MonthOf(int number)
    {
        DateTime day = new DateTime(number * TimeSpan.TicksPerDay);
        return $"{day.Year}_{day.Month}";
    }
}
