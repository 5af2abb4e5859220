using Dravo.Server.Storage;

namespace Dravo.Server.Players;

/// <summary>Carries out what a role asks for, whole or not at all, and answers only when it is on disk.</summary>
internal sealed class PlayerTransactions(GameWorld world)
{
    /// <summary>
    /// Runs work on a role's record. A message that was carried out before gets its answer again and changes nothing;
    /// an empty message is always carried out.
    /// </summary>
    public async Task<PlayerAnswer> Run(string uid, RequestBody body, string message, Action<PlayerCall> work)
    {
        PlayerAnswer answer;
        Task stored;
        PlayerCall call;
        lock (world.Gate)
        {
            Refusal.When(world.Roles.Find(uid) is null, "s_error_session_expired");
            call = new PlayerCall(world, uid, body);
            if (call.Player.Record.FindAnswer(message) is { } earlier)
            {
                // Other requests may have been answered in between, so the change set carries the present values.
                answer = PlayerAnswer.Of(earlier, call.Player);
                stored = earlier.Stored;
            }
            else
            {
                CarryOut(work, call);
                Answer entry = new Answer(call.Reply.ToString(), TakeChanges(call));
                answer = PlayerAnswer.Of(entry, call.Player);
                stored = entry.Stored = Store(call, message, entry);
            }
        }
        await WaitFor(stored, call);
        foreach (var (to, method, parameters) in call.Pushes) world.Gateway.Push(to, method, parameters);
        return answer;
    }

    private void CarryOut(Action<PlayerCall> work, PlayerCall call)
    {
        try
        {
            call.Player.BeginDay();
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
        foreach (PlayerWriter? other in call.Writers.OfType<PlayerWriter>().Skip(1)) other.Record.Untold.UnionWith(other.ChangedPaths());
        List<string> changes = call.Player.ChangedPaths();
        changes.AddRange(call.Player.Record.Untold.Except(changes));
        call.Player.Record.Untold.Clear();
        return changes;
    }

    private Task Store(PlayerCall call, string message, Answer answer)
    {
        if (call.Writing is null && !call.Writers.Any(writer => writer.HasChanges))
        {
            // Nothing to write, but what the reply tells must still be in it when the client has to ask again.
            if (answer.ChangedPaths.Count > 0) call.Player.Record.KeepAnswer(message, answer);
            return world.Database.Settled();
        }
        Action<Statements> writing = world.Records.Enter(call.Writers, message, answer) + call.Writing;
        foreach (PlayerWriter player in call.Writers.OfType<PlayerWriter>())
            if (world.Roles.Find(player.Uid) is { } role && role.Follow(player)) writing += world.Roles.Enter(role);
        return world.Database.Run(writing);
    }

    private async Task WaitFor(Task stored, PlayerCall call)
    {
        try
        {
            await stored;
        }
        catch (Exception failure)
        {
            // The disk refused the change: go on from what it holds, as after a restart.
            lock (world.Gate)
            {
                foreach (RecordWriter writer in call.Writers) world.Records.Forget(writer.Record.Id);
                world.Scores.Forget();
            }
            throw new IOException("a change could not be stored", failure);
        }
    }
}

/// <summary>Body and change set of a reply, both as JSON text.</summary>
internal sealed record PlayerAnswer(string Body, string ChangeSet)
{
    public static PlayerAnswer Of(Answer answer, PlayerWriter player) =>
        new(answer.Body, player.ChangeSet(answer.ChangedPaths).ToString());

    public string WithChangeSet()
    {
        if (ChangeSet == "{}") return Body;
        var separator = Body == "{}" ? "" : ",";
        return $"{Body[..^1]}{separator}\"change_set\":{ChangeSet}}}";
    }
}
