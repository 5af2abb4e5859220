#pragma warning disable RS0030 // A keeper reads in the log what the player has read.
using System.Globalization;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Http;

/// <summary>The way of a request from its decoded body to the text of its reply. Whatever goes wrong ends in an error code.</summary>
internal sealed class RequestRoad(GameWorld world)
{
    /// <summary>Whoever begins a fight first waits for the end of one that he has left. It has mostly ended long before.</summary>
    private static readonly TimeSpan s_patienceForLeft = TimeSpan.FromSeconds(10);

    private readonly OpenAnswers _openAnswers = new();

    public async Task<string> Answer(string path, RequestBody body)
    {
        try
        {
            return await Find(path, body);
        }
        catch (Refusal refusal)
        {
            return Refuse(path, refusal);
        }
        // Somebody has sent a number with which no price can be counted.
        catch (OverflowException tooMuch)
        {
            return Refuse(path, new Refusal("s_error_input", $"{tooMuch.TargetSite?.Name}: {tooMuch.Message}"));
        }
        catch (SqliteException failure) when (failure.SqliteErrorCode is SqliteCode.Full or SqliteCode.InputOutput or SqliteCode.ReadOnly)
        {
            throw new IOException("a change could not be stored", failure);
        }
        // What could not be stored gets no answer at all: the client then offers to send it again.
        catch (Exception failure) when (failure is not IOException)
        {
            world.Log.Error(path, failure);
            return Reply("s_error_server", "{}");
        }
    }

    private string Refuse(string path, Refusal refusal)
    {
        world.Log.Refused(path, refusal, world.Content.Text(refusal.Code));
        return Reply(refusal.Code, "{}");
    }

    private async Task<string> Find(string path, RequestBody body)
    {
        if (world.Endpoints.FindPlayerEndpoint(path) is { } playerEndpoint)
        {
            EndpointAttribute? fight = world.Endpoints.FindFight(path);
            // He has stayed while this server took the place of an earlier one, and would pay another price than he reads. A fight that has begun comes to its end.
            bool isEnding = body.GetBool("is_fighting") && fight is not { BeginsFight: true };
            Refusal.Unless(isEnding || body.GetStringList("packs").TrueForAll(world.Packs.Holds), "s_server_renewed");
            (string asker, string key) = (Asker(body), body.MessageKey(path));
            PlayerAnswer answer = fight is not null
                ? await Fight(fight, asker, body, key, Carry)
                : await world.Transactions.Run(asker, body, key, Carry);
            return Reply("ok", answer.WithChangeSet());

            void Carry(PlayerCall call)
            {
                // He has stayed while this server took the place of an earlier one.
                if (!call.Role.IsPrepared) call.Player.Prepare();
                playerEndpoint(call);
            }
        }
        if (world.Endpoints.FindOpenEndpoint(path) is { } openEndpoint)
        {
            // An answer may hold a token or a guest's password: it is kept for nobody but its sender, and not for another session of his.
            string key = body.IsOwn ? body.MessageKey(path) : "";
            return Reply("ok", await _openAnswers.Once(key.Length == 0 ? "" : Accounts.Secrets.Digest($"{key} {body.GetString("session_id")}"), () => CarryOut(openEndpoint, body)));
        }
        world.Log.Once($"nothing answers '{path}' yet");
        return Reply("s_feature_no_open", "{}");
    }

    /// <summary>A battle that is reported is judged beside the rules, which go on meanwhile.</summary>
    private async Task<PlayerAnswer> Fight(EndpointAttribute fight, string asker, RequestBody body, string key, Action<PlayerCall> endpoint)
    {
        Verdict? verdict = fight.EndsFight ? await world.Referee.Judge(asker, body, key) : null;
        Task patience = fight.BeginsFight ? Task.Delay(s_patienceForLeft) : Task.CompletedTask;
        return await world.Transactions.Run(asker, body, key, fight.BeginsFight ? Begin : endpoint, verdict);

        void Begin(PlayerCall call)
        {
            Refusal.Unless(call.Abandon(patience) is null, "s_error_refresh_later");
            endpoint(call);
        }
    }

    private async Task<string> CarryOut(Func<OpenCall, Task> endpoint, RequestBody body)
    {
        OpenCall call = new OpenCall(world, body);
        await endpoint(call);
        return call.ReplyText ?? call.Reply.ToString();
    }

    private string Asker(RequestBody body)
    {
        string uid = world.Sessions.RoleOf(body.GetString("session_id"));
        // A request made for another role and sent again after a new login must not be carried out for this one.
        Refusal.Unless(body.GetString("actor_uid", uid) == uid, "s_error_session_expired");
        return uid;
    }

    private string Reply(string errorCode, string body) => string.Create(CultureInfo.InvariantCulture,
        $"{{\"errorCode\":\"{errorCode}\",\"body\":{body},\"__st\":\"{ServerClock.Text(world.Clock.UtcNow)}\",\"__zone\":{world.Clock.ZoneMinutes}{Turn}}}");

    /// <summary>Only in a week in which summer time begins or ends.</summary>
    private string Turn => world.Clock.ZoneToCome is var (time, minutes) ? string.Create(CultureInfo.InvariantCulture, $",\"__turn\":\"{ServerClock.Text(time)}\",\"__next_zone\":{minutes}") : "";
}
