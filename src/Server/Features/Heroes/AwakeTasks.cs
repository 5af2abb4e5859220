namespace Dravo.Server.Features;

/// <summary>Deeds that wake heroes who came late: one fight at a hero's side is worth his next star.</summary>
internal sealed class AwakeTasks : Module
{
    private const string Table = "hero_awake_task";
    private const string Current = "awake.current_task_id";

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name is not ("mainline.win" or "hero.star") || player.Tables.Row<HeroAwakeTaskRow>(player.Text(Current)) is not { } task) return;
        if (deed.Name == "hero.star")
        {
            // With his next star a hero's own task is over; another hero's goes on.
            if (deed.Of == task.HeroId) player.Set(Current, "");
        }
        else if (deed.Of == task.MainlineLevelId && player.FindHero(task.HeroId) is { } uid && Formations.Team(player, "mainline").Contains(uid)) player.Set(DoneOf(task), true);
    }

    [Endpoint("awake/setCurrentTask")]
    private void TakeOn(PlayerCall call)
    {
        call.Player.RequireFeature("awak");
        HeroAwakeTaskRow task = call.Tables.Row<HeroAwakeTaskRow>(call.Body.GetString("task_id")) ?? throw new Refusal("s_error_input");
        Refusal.Unless(call.Player.FindHero(task.HeroId) is { } uid && TaskOf(call.Player, uid) == task, "s_error_input");
        Refusal.When(call.Player.Int("level") < task.NeedLevel, "s_awake_task_waits");
        call.Player.Set(Current, task.Id);
    }

    [Endpoint("awake/quitCurrentTask")]
    private void GiveUp(PlayerCall call) => call.Player.Set(Current, "");

    [Endpoint("awake/doAwake")]
    private void Wake(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        call.Player.RequireHero(uid);
        Refusal.Unless(IsDone(call.Player, uid), "s_awake_task_waits");
        call.Player.AddStar(uid);
        call.Reply["upgrade_star"] = true;
    }

    /// <summary>Whether a deed has earned a hero's next star already.</summary>
    public static bool IsDone(PlayerWriter player, string uid) => TaskOf(player, uid) is { } task && player.Bool(DoneOf(task));

    /// <summary>The task that a hero has at his present star.</summary>
    private static HeroAwakeTaskRow? TaskOf(PlayerWriter player, string uid) => player.Tables.Rows<HeroAwakeTaskRow>()
        .FirstOrDefault(task => task.HeroId == player.Text($"hero.{uid}.id") && task.Star == player.StarOf($"hero.{uid}"));

    private static string DoneOf(HeroAwakeTaskRow task) => $"awake.{task.Id}.done";
}
