namespace Dravo.Server;

/// <summary>
/// What the first players would have to wait for is done before the server listens. Whoever was there when the last server ended goes on as
/// soon as this one does, all in the same second: where they are many, nothing may happen for the first time then.
/// </summary>
internal static class Opening
{
    /// <summary>Players whose records are fetched.</summary>
    private const int MostExpected = 1000;

    private static readonly TimeSpan s_evening = TimeSpan.FromHours(12);

    /// <summary>At home the machine has enough to do until the game stands on its display.</summary>
    private static readonly TimeSpan s_untilGameStands = TimeSpan.FromSeconds(30);

    public static async Task Prepare(GameWorld world)
    {
        List<Task> ready = [CatchUp(world), Fetch(world)];
        if (world.Roles.AreMany) ready.AddRange([Task.Run(WarmUp.CompileRules), Rehearse(world, givesWay: false)]);
        await Task.WhenAll(ready);
        // What has been read stays for the whole evening: looking it through later, while they play, would make everybody wait.
        if (world.Roles.AreMany) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
    }

    /// <summary>Neighbours are as they were on each day that has passed, and in the end as they are today.</summary>
    private static async Task CatchUp(GameWorld world)
    {
        await world.Due.CatchUp();
        await world.Village.Wake();
    }

    /// <summary>Somebody tries files that this world has just met, beside the first players: none of them waits for that.</summary>
    public static async Task TryNewFiles(GameWorld world)
    {
        if (world.Files.AreTried || world.Roles.AreMany) return; // where many play it has been done
        if (!world.Options.ServesTexts)
        {
            // With the game as it came nobody has anything to find out at home.
            if (!world.Roles.People.Any())
            {
                world.Files.KeepAsTried();
                return;
            }
            await Task.Delay(s_untilGameStands);
        }
        if (!world.IsEnding) await Rehearse(world, givesWay: true);
    }

    private static async Task Rehearse(GameWorld world, bool givesWay)
    {
        IReadOnlyList<string> failures;
        try
        {
            failures = await world.Content.Rehearse(givesWay);
        }
        catch (Exception failure)
        {
            // Nothing is known of the files, and the first players wait a little longer.
            failures = [$"the rehearsal: {failure.Message}"];
        }
        lock (world.Gate)
        {
            if (world.IsEnding || world.Files.AreTried) return;
            if (failures.Count == 0) world.Files.KeepAsTried();
            else world.Log.Warn($"Something fails with these files, of which {world.Content.NewestFile()} was changed last: {string.Join("; ", failures)}");
        }
    }

    /// <summary>
    /// The records of those who were here last and what all of them share, and the rankings: everybody's first request asks for his places in
    /// them. Whoever finds something missing begins anew, with all the days on which he was away.
    /// </summary>
    private static async Task Fetch(GameWorld world)
    {
        Task here = Task.Run(() => world.Errands.Run(() =>
        {
            List<string> records = [.. world.Records.Shared(), .. world.Sessions.Latest(s_evening).Where(world.Roles.Has).Take(MostExpected)];
            world.Scores.Bring();
            world.Records.Bring(records);
            return records.ConvertAll(world.Records.Get);
        }));
        // A record that can't be read keeps nobody out but its own player.
        await here.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }
}
