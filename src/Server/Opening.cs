namespace Dravo.Server;

/// <summary>
/// What the first players would have to wait for is done before the server listens. Whoever was there when the last server ended goes on as
/// soon as this one does, all in the same second: where they are many, nothing may happen for the first time then.
/// </summary>
internal static class Opening
{
    /// <summary>Players whose records are fetched.</summary>
    private const int MostExpected = 1000;

    /// <summary>On a machine that is busy or slow nobody waits longer for the rehearsal. The next start tries again.</summary>
    private static readonly TimeSpan s_longestRehearsal = TimeSpan.FromSeconds(30);

    private static readonly TimeSpan s_evening = TimeSpan.FromHours(12);

    public static async Task Prepare(GameWorld world)
    {
        List<Task> ready = [world.Village.Wake(), world.Due.CatchUp(), Fetch(world)];
        if (world.Files.AreNew || world.Roles.AreMany)
        {
            Task rehearsal = Rehearse(world);
            if (world.Options.ServesTexts || world.Roles.AreMany) ready.Add(rehearsal); // who plays at home doesn't wait for it
        }
        if (world.Roles.AreMany) ready.Add(Task.Run(WarmUp.CompileRules));
        await Task.WhenAll(ready);
        // What has been read stays for the whole evening: looking it through later, while they play, would make everybody wait.
        if (world.Roles.AreMany) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
    }

    private static async Task Rehearse(GameWorld world)
    {
        // With the game as it came nobody has anything to find out at home.
        if (!world.Options.ServesTexts && !world.Roles.People.Any())
        {
            world.Files.Keep();
            return;
        }
        IReadOnlyList<string> failures;
        try
        {
            failures = await world.Content.Rehearsed.WaitAsync(s_longestRehearsal);
        }
        catch (Exception failure)
        {
            // Nothing is known of the files, and the first players wait a little longer.
            world.Log.Error("rehearsal", failure);
            return;
        }
        if (!world.Files.AreNew || world.IsEnding) return;
        if (failures.Count == 0) world.Files.Keep();
        else if (world.Options.ServesTexts) throw CannotStart.WithContent(world.Content.Folder, [.. failures, $"The last one that somebody has changed is {world.Content.NewestFile()}"]);
        else world.Log.Event($"Something fails with these files, of which {world.Content.NewestFile()} was changed last: {string.Join("; ", failures)}");
    }

    /// <summary>The records of those who were here last, and the rankings: everybody's first request asks for his places in them.</summary>
    private static async Task Fetch(GameWorld world)
    {
        Task here = Task.Run(() => world.Errands.Run(() =>
        {
            List<string> players = [.. world.Sessions.Latest(s_evening).Where(world.Roles.Has).Take(MostExpected)];
            world.Scores.Bring();
            world.Records.Bring(players);
            return players.ConvertAll(world.Records.Get);
        }));
        // A record that can't be read keeps nobody out but its own player.
        await here.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }
}
