using System.Globalization;
using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>Carries out what a role asks for, whole or not at all, and answers only when it is on disk.</summary>
internal sealed class PlayerTransactions(GameWorld world)
{
    // Ends when everything told so far is on its way; the next one waits for it.
    private Task _told = Task.CompletedTask;

    /// <summary>
    /// Runs work on a role's record. A message that was carried out before gets its answer again and changes nothing;
    /// an empty message is always carried out.
    /// </summary>
    public async Task<PlayerAnswer> Run(string uid, RequestBody body, string message, Action<PlayerCall> work, Verdict? verdict = null)
    {
        (PlayerCall call, PlayerAnswer answer, Task stored, Task told) = await world.Errands.Run(() => Answer(uid, body, message, work, verdict));
        await WaitFor(stored, call);
        await told;
        return answer;
    }

    private (PlayerCall Call, PlayerAnswer Answer, Task Stored, Task Told) Answer(string uid, RequestBody body, string message, Action<PlayerCall> work, Verdict? verdict)
    {
        Refusal.When(world.Roles.Find(uid) is null, "s_error_session_expired");
        world.Due.CarryOutFor(uid);
        PlayerCall call = new PlayerCall(world, uid, body) { Verdict = verdict };
        // Other requests may have been answered in between, so the change set carries the present values.
        if (call.Player.Record.FindAnswer(message) is { } earlier) return (call, PlayerAnswer.Of(earlier, call.Player), earlier.Stored, Task.CompletedTask);
        CarryOut(work, call);
        CallOthers(call, call.Player);
        Answer entry = new Answer(call.Reply.ToString(), TakeChanges(call));
        Task stored = entry.Stored = Store(call, message, entry);
        return (call, PlayerAnswer.Of(entry, call.Player), stored, call.Pushes.Count == 0 ? Task.CompletedTask : _told = Tell(call.Pushes, _told, stored));
    }

    /// <summary>Runs work for somebody outside the world, such as a payment page, and ends when it is on disk.</summary>
    public async Task RunOutside(Action<WorldCall> work)
    {
        (WorldCall call, Task stored) = await world.Errands.Run(() =>
        {
            world.Due.CarryOut();
            return Begin(work);
        });
        await WaitFor(stored, call);
    }

    /// <summary>The same for a role whose player has asked for it a while ago: his client hears of it as of whatever others have changed.</summary>
    public async Task RunFor(string uid, Action<PlayerCall> work)
    {
        (WorldCall call, Task stored) = await world.Errands.Run(() =>
        {
            if (world.IsEnding) throw new IOException("the server ends");
            Refusal.When(world.Roles.Find(uid) is null, "s_player_gone");
            world.Due.CarryOutFor(uid);
            return Begin(new PlayerCall(world, uid, new RequestBody(new JsonTree())), call =>
            {
                call.Player.PassTime();
                work(call);
            });
        });
        await WaitFor(stored, call);
    }

    /// <summary>Runs work that nobody asked for, while the caller holds the world's lock; it is stored a little later.</summary>
    /// <returns>Whether it could be stored. Else everything is as before.</returns>
    public Task<bool> RunDue(Action<WorldCall> work)
    {
        (WorldCall call, Task stored) = Begin(work);
        return Watch(stored, call);
    }

    private (WorldCall Call, Task Stored) Begin(Action<WorldCall> work) => Begin(new WorldCall(world), work);

    private (WorldCall Call, Task Stored) Begin<T>(T call, Action<T> work) where T : WorldCall
    {
        try
        {
            work(call);
        }
        catch
        {
            call.RollBack();
            throw;
        }
        foreach (PlayerWriter player in call.Writers.OfType<PlayerWriter>()) player.LeaveUntold();
        CallOthers(call, null);
        Task stored = Store(call, "", new Answer("", []));
        if (call.Pushes.Count > 0) _told = Tell(call.Pushes, _told, stored);
        return (call, stored);
    }

    /// <summary>Whoever is there and has something new in his record hears that he should ask for it.</summary>
    private static void CallOthers(WorldCall call, PlayerWriter? asker)
    {
        foreach (PlayerWriter player in call.Writers.OfType<PlayerWriter>())
            if (player != asker && player.HasChanges && player.World.Roles.FindPerson(player.Uid) is not null) call.Push(player.Uid, "notify_changes", JsonTree.Empty);
    }

    private async Task<bool> Watch(Task stored, WorldCall call)
    {
        try
        {
            await WaitFor(stored, call);
            return true;
        }
        catch (IOException failure)
        {
            world.Log.Error("due", failure);
            return false;
        }
    }

    /// <summary>Pushes leave in the order of the changes they tell of, so that the newest is heard last.</summary>
    private async Task Tell(IReadOnlyList<(string Uid, string Method, string Parameters)> pushes, Task before, Task stored)
    {
        await before;
        await stored.ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously);
        if (!stored.IsCompletedSuccessfully) return;
        foreach ((string to, string method, string parameters) in pushes) world.Gateway.Push(to, method, parameters);
    }

    private void CarryOut(Action<PlayerCall> work, PlayerCall call)
    {
        try
        {
            call.Player.PassTime();
            work(call);
        }
        catch
        {
            call.RollBack();
            throw;
        }
    }

    /// <summary>What the client must hear: this request's changes and those that others made meanwhile.</summary>
    private static List<string> TakeChanges(PlayerCall call)
    {
        foreach (PlayerWriter other in call.Writers.OfType<PlayerWriter>().Skip(1)) other.LeaveUntold();
        List<string> changes = call.Player.ChangedPaths();
        if (call.Player.Record.Untold.Count == 0) return changes;
        changes.AddRange(call.Player.Record.Untold.Except(changes));
        call.Player.Record.Untold.Clear();
        return changes;
    }

    private Task Store(WorldCall call, string message, Answer answer)
    {
        if (call.Writing is null && !call.Writers.Any(writer => writer.HasChanges))
        {
            // Nothing to write, but what the reply tells must still be in it when the client has to ask again.
            if (answer.ChangedPaths.Count > 0) call.Writers[0].Record.KeepAnswer(message, answer);
            return world.Database.Settled();
        }
        Action<Statements> writing = world.Records.Enter(call.Writers, message, answer) + call.Writing;
        foreach (PlayerWriter player in call.Writers.OfType<PlayerWriter>())
            if (world.Roles.Find(player.Uid) is { } role && role.Follow(player)) writing += world.Roles.Enter(role);
        return world.Database.Run(writing);
    }

    private async Task WaitFor(Task stored, WorldCall call)
    {
        try
        {
            await stored;
        }
        catch (Exception failure)
        {
            // It may have failed at once, in the midst of a rule. That one would leave for what is read here, and the rest would never be done.
            await Task.Yield();
            // The disk refused the change: go on from what it holds, as after a restart.
            lock (world.Gate)
            {
                foreach (RecordWriter writer in call.Writers)
                {
                    world.Records.Forget(writer.Record.Id);
                    world.Roles.FindPerson(writer.Record.Id)?.ReadAnew();
                }
                world.Due.Recover();
                world.Scores.Forget();
                world.Post.Forget();
            }
            throw new IOException("a change could not be stored", failure);
        }
    }
}

/// <summary>Body and change set of a reply, both as JSON text.</summary>
/// <param name="Place">Tells the client which of two answers is the newer one, whichever comes first.</param>
internal sealed record PlayerAnswer(string Body, string ChangeSet, long Place)
{
    public static PlayerAnswer Of(Answer answer, PlayerWriter player) =>
        new(answer.Body, player.ChangeSet(answer.ChangedPaths).ToString(), player.Record.Sequence);

    public string WithChangeSet()
    {
        if (ChangeSet == "{}") return Body;
        string separator = Body == "{}" ? "" : ",";
        return string.Create(CultureInfo.InvariantCulture, $"{Body[..^1]}{separator}\"change_set\":{ChangeSet},\"change_place\":{Place}}}");
    }
}
