/*
 * Plays the campaign's levels one after another in the order of the tables. Test first has a test
 * command set the conditions for the levels and waits for the reply, then hands each level to
 * Fight. The run ends at the first level that can't be entered or isn't won, and the log tells
 * why.
 */
namespace Dravo.Client;

/// <summary>The testers' run through every level of the campaign.</summary>
public sealed partial class MainlineController
{
    private const string Won = "success";

    public override IEnumerator Test()
    {
        AsyncRoutine<ReqResult> command = this.StartRoutine<ReqResult>(
            Object.GetTestController()!.ExecTestCmdAsync(JsonTree.Create("name", "setMainlineAllCondition", "ps", new JsonTree())));
        // A routine may be over as soon as it has started; only one still running is waited for.
        if (!command.isOver) yield return command.routineHandle;
        // No reply at all counts as a failure too, with an empty message.
        if (command.Value?.error != "ok")
        {
            UIMgr.instance.ShowMessage(command.Value?.error ?? "");
            yield break;
        }
        foreach (JsonTree level in AllLevels())
        {
            if (!IsCanEnterLevel(level, out string error))
            {
                Log.Info(Localization.Get(error));
                yield break;
            }
            AsyncRoutine<string> battle = this.StartRoutine<string>(Fight(level));
            if (!battle.isOver) yield return battle.routineHandle;
            Log.Info("leave mainline, result:" + battle.Value);
            if (battle.Value == Won) continue;
            Log.Info("level battle failed");
            yield break;
        }
    }

    /// <summary>Yields the result.</summary>
    private IEnumerator Fight(JsonTree level)
    {
        // Null means that the battle is still going on; the listener sets it and so ends the loop
        // below.
        string? result = null;
        // Has to be set before the level is entered, or an early end of the battle could be
        // missed. It hears one event only, so the next level sets its own.
        UIMgr.instance.eventService.SetEventListener("mainline_combat_over", this, e => result = e.ps!.GetString("result"), once: true);
        Log.Info($"enter level:{GetLevelName(level.GetString("level_id"))}(area id:{level.GetString("area_id")}, "
            + $"dungeon id:{level.GetString("dungeon_id")}, level id:{level.GetString("level_id")})");
        EnterMainlineLevel(level);
        while (result is null)
        {
            // Every battle begins at the player's own speed.
            World.Current.Clock.TimeScale = TestManager.instance.time_scale;
            yield return new WaitSeconds(0.5f);
        }
        // The last value yielded is what Test reads as battle.Value.
        yield return result;
    }

    /// <summary>
    /// Goes through areas, dungeons and levels as the rows list them, and is worked out only as
    /// Test moves on. Each id listed needs a row of its own.
    /// </summary>
    private static IEnumerable<JsonTree> AllLevels() =>
        from area in AreaIDs
        from dungeon in ConfigManager.tables.Row<MainlineAreaRow>(area)!.DungeonIds
        from level in ConfigManager.tables.Row<DungeonsRow>(dungeon)!.LevelIds
        select JsonTree.Create("area_id", area, "dungeon_id", dungeon, "level_id", level);
}
