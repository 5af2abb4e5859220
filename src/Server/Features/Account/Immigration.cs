namespace Dravo.Server.Features;

/// <summary>A player moves to another nation with all he has.</summary>
internal sealed class Immigration : Module
{
    private const string Feature = "immigrant";

    /// <summary>Whoever gave up a role to make room gets it back if the move is refused so soon after.</summary>
    private static readonly TimeSpan s_regret = TimeSpan.FromMinutes(30);

    [Endpoint("immigrant/immigrant")]
    private void Move(PlayerCall call)
    {
        Role role = call.Role;
        string nation = call.Body.GetString("nation_id");
        Refusal.Unless(call.Body.GetString("account_uid", role.Account) == role.Account, "s_error_input");
        try
        {
            Check(call, role, nation);
            call.Player.Pay("diamond", Prices.Moving(call.Tables, call.Player.Int("immigrant_times")));
        }
        catch (Refusal)
        {
            GiveBack(role.Account, nation);
            throw;
        }
        call.Player.SayGoodbye();
        call.Player.Add("immigrant_times", 1);
        call.Player.Set("nation_id", nation);
        call.Player.Did("immigrate");
    }

    /// <summary>
    /// Asked before a player gives up another role of his to make room: it would lose its guild and its places, also if the move is
    /// refused afterwards.
    /// </summary>
    [Endpoint("immigrant/check")]
    private void LookAhead(PlayerCall call)
    {
        Check(call, call.Role, call.Body.GetString("nation_id"), givenUp: call.Body.GetString("uid"));
        Refusal.When(call.Player.Int("diamond") < Prices.Moving(call.Tables, call.Player.Int("immigrant_times")), "s_error_no_enough_diamond");
    }

    /// <summary>He may have begun anew there meanwhile; then it is too late.</summary>
    private void GiveBack(string account, string nation)
    {
        Role? given = World.Roles.ReleasedBy(account).FirstOrDefault(one => one.Nation == nation && one.LoginTime > World.Clock.UtcNow - s_regret);
        if (given is not null && !World.Roles.OfAccount(account).Any(one => one.Nation == nation && one.LoginTime > given.LoginTime)) _ = World.Roles.Restore(given);
    }

    private void Check(PlayerCall call, Role role, string nation, string givenUp = "")
    {
        call.Player.RequireFeature(Feature);
        Refusal.When(nation == role.Nation || !World.Nations.IsOpen(nation), "s_can_not_immigrant");
        Refusal.When(World.Roles.OfAccount(role.Account).Any(one => one.Nation == nation && one.Uid != givenUp), "s_immigration_lives_there");
        List<int> ages = call.Tables.Misc.ImmigrationIntervalTime2;
        double own = AgeOf(call, role.Nation);
        Refusal.When(own <= ages[0], "s_not_conform_immigration_rule");
        // Who comes from a young nation may go to any that is older.
        Refusal.Unless(AgeOf(call, nation) is var age && age > ages[0] && (own < ages[1] ? age > own : age > ages[1]), "s_can_not_immigrant");
        Refusal.When(Guild.Of(World, role.Uid) is not null || call.Player.Keys(Marches.Root).Count > 0, "s_immigration_pack_first");
        Refusal.When(World.Roles.IsNameTaken(role.Name, nation, role.Account, except: givenUp), "s_actor_name_taken");
    }

    private double AgeOf(PlayerCall call, string nation) =>
        (call.Now - ServerClock.Parse(World.Nations.All.First(one => one.GetString("nation_id") == nation).GetString("open_time"), call.Now)).TotalSeconds;
}
