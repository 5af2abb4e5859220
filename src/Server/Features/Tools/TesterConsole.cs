/*
 * Runs the method that carries the name a tester sends, in whichever module it stands. Execute
 * checks the tester's right and looks the name up in a dictionary that FindCommands builds once by
 * reflection, so a new command needs only the attribute and the right signature. The commands here
 * change the caller's role directly, or shift the server's clock through the shared MoveClock.
 * Those for heroes go through ForEachHero, which refreshes each hero after its change.
 */
using System.Reflection;
using Module = Dravo.Server.Endpoints.Module;

namespace Dravo.Server.Features;

/// <summary>Commands by which testers change their own role and the server's time. Everybody else is refused.</summary>
internal sealed class TesterConsole : Module
{
    private const int LargestGift = 1_000_000;

    /// <summary>
    /// The order counts: MoveCup takes 0 as the sign-up and any later index, less one, as the
    /// number of the round.
    /// </summary>
    private static readonly string[] s_cupRounds = ["signup", "score", "16->8", "8->4", "4->2", "2->1"];

    /// <summary>
    /// Filled at the first command, because the search needs World, which the constructor is not
    /// given.
    /// </summary>
    private readonly Lazy<Dictionary<string, Action<PlayerCall>>> _commands;

    public TesterConsole() => _commands = new(FindCommands);

    [Endpoint("test/execCmd")]
    private void Execute(PlayerCall call)
    {
        Refusal.Unless(call.Player.Bool("is_tester"), "s_no_right");
        Refusal.Unless(_commands.Value.TryGetValue(call.Body.GetString("name"), out Action<PlayerCall>? command), "s_feature_no_open");
        command!(call);
    }

    /// <summary>
    /// Private methods count too, but each must take one PlayerCall and return nothing, or no
    /// delegate can be made. Two commands of the same name make ToDictionary throw, and Lazy keeps
    /// that exception, so every later command would fail as well.
    /// </summary>
    private Dictionary<string, Action<PlayerCall>> FindCommands() => (
        from module in World.Endpoints.Modules
        from method in module.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        from command in method.GetCustomAttributes<TesterCommandAttribute>()
        select (command.Name, Work: method.CreateDelegate<Action<PlayerCall>>(method.IsStatic ? null : module)))
        .ToDictionary(static one => one.Name, static one => one.Work);

    [TesterCommand("addItem")]
    private static void GiveItem(PlayerCall call) =>
        call.Player.GiveItem(call.Body.GetString("id"), Math.Clamp(call.Body.GetInt("count", 1), 1, LargestGift));

    [TesterCommand("setHeroQuality")]
    private static void SetQuality(PlayerCall call) => ForEachHero(call, path => SetQuality(call, path));

    [TesterCommand("setHeroStar")]
    private static void SetStar(PlayerCall call) => ForEachHero(call, path =>
        call.Player.Set($"{path}.awake.star", Math.Clamp(call.Body.GetInt("star_level", 1), 1, call.Tables.Misc.HeroMaxStar)));

    [TesterCommand("activateAllSkills")]
    private static void SetSkills(PlayerCall call) => ForEachHero(call, path => SetSkills(call, path));

    /// <summary>
    /// Hands over the path "hero.&lt;id&gt;" and refreshes the hero only after the change, so that
    /// the refresh sees the new values.
    /// </summary>
    private static void ForEachHero(PlayerCall call, Action<string> change)
    {
        foreach (string hero in call.Player.Keys("hero"))
        {
            change($"hero.{hero}");
            call.Player.RefreshHero(hero);
        }
    }

    [TesterCommand("activateAllHeros")]
    private static void InviteEverybody(PlayerCall call)
    {
        foreach (ObjectRow hero in call.Tables.Rows<ObjectRow>())
            if (hero.Type == "hero" && hero.MainActor) call.Player.AddHero(hero.Id);
    }

    // A hero never passes the player, so the player comes along.
    [TesterCommand("setHeroLevel")]
    private static void SetHeroLevel(PlayerCall call)
    {
        // With the player at 30, a wish for 50 raises him to 50 before the heroes; a wish for 20
        // leaves him at 30 and puts the heroes down to 20.
        int level = Math.Clamp(call.Body.GetInt("level", 1), 1, call.Tables.Misc.ActorMaxLevel);
        if (call.Player.Int("level") < level) call.Player.RaiseLevel(call.Player.Int("level"), level);
        ForEachHero(call, path => call.Player.Set($"{path}.level", level));
    }

    private static void SetQuality(PlayerCall call, string path)
    {
        call.Player.Set($"{path}.quality", Math.Clamp(call.Body.GetInt("quality", 1), 1, call.Tables.Misc.MaxHeroQuality));
        // Otherwise the step reached within the old quality would stay on under the new one.
        call.Player.Set($"{path}.sub_quality", 0);
    }

    /// <summary>
    /// Only skills already recorded for the hero get the level; none is added.
    /// </summary>
    private static void SetSkills(PlayerCall call, string path)
    {
        foreach (string skill in call.Player.Keys($"{path}.skill"))
            call.Player.Set($"{path}.skill.{skill}.level", Math.Clamp(call.Body.GetInt("level", 1), 1, CombatPower.HighestSkillLevel));
    }

    [TesterCommand("activateAllMainline")]
    private static void WinCampaign(PlayerCall call)
    {
        foreach (string id in call.Tables.Table<LevelsRow>().GetKeys())
        {
            string path = CampaignLevel.Find(call.Player, id)!.Path;
            call.Player.Set($"{path}.pass", true);
            call.Player.Set($"{path}.star_level", 3);
            call.Player.SetMissing($"{path}.pass_count", 1);
        }
        // Once is enough, after the stars of all levels are written.
        Campaign.RankStars(call.Player);
    }

    // For a run through the whole campaign: only the order of the levels still counts.
    [TesterCommand("setMainlineAllCondition")]
    private static void LiftConditions(PlayerCall call)
    {
        int highest = call.Tables.Misc.ActorMaxLevel;
        if (call.Player.Int("level") < highest) call.Player.RaiseLevel(call.Player.Int("level"), highest);
        call.Player.Set("stamina", LargestGift);
    }

    /// <summary>
    /// Counts from the shifted time, not the real one: 3600 sent twice puts the clock two hours on.
    /// </summary>
    [TesterCommand("modify_time")]
    private void MoveClock(PlayerCall call) => MoveClock(call, TimeSpan.FromSeconds(call.Body.GetInt("seconds")));

    /// <summary>On to the next day on which the Grand Cup does this.</summary>
    [TesterCommand("changeRankArenaState")]
    private void MoveCup(PlayerCall call)
    {
        int round = Array.IndexOf(s_cupRounds, call.Body.GetString("state"));
        Refusal.When(round < 0, "s_error_input");
        DateTimeOffset now = World.Clock.LocalNow;
        // DayOfRound counts Monday as 1, hence the less one. "16->8" has index 2 and asks for
        // round 1; were its day 3, the cup would begin two days after Monday, at the configured
        // hour.
        DateTimeOffset begin = CupWeek.MondayOf(now).AddDays(round == 0 ? 0 : CupWeek.DayOfRound(round - 1) - 1).AddHours(World.Tables.Misc.RankArenaTime[0]);
        // A beginning that has passed, or is just now, means next week's, so the clock goes
        // forward: from Thursday noon to a Wednesday noon is six days.
        MoveClock(call, (begin > now ? begin : begin.AddDays(7)) - now);
    }

    /// <summary>
    /// Adds to the shift so far and stores the sum in whole seconds. The reply is read afterwards
    /// and so shows the new time.
    /// </summary>
    private void MoveClock(PlayerCall call, TimeSpan by)
    {
        World.Clock.Shift += by;
        World.Settings.Set(GameWorld.ClockShift, (long)World.Clock.Shift.TotalSeconds);
        call.Reply["info"] = ServerClock.Text(World.Clock.UtcNow);
    }

    [TesterCommand("delActor")]
    private void DeleteRole(PlayerCall call)
    {
        // The farewell needs the role, so it comes before the deletion; the session is closed
        // last.
        call.Player.SayGoodbye();
        call.Write(World.Roles.Delete(call.Role));
        World.Sessions.Close(call.Player.Uid);
    }
}
