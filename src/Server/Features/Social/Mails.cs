namespace Dravo.Server.Features;

/// <summary>What a player does with his letters, and those he writes to the people behind the game.</summary>
internal sealed class Mails : Module
{
    private const string Welcomed = "private.welcomed";
    private const string LastWritten = "private.gm_mail_time";

    /// <summary>Rows of "mail_template" that the guild sends to all its members.</summary>
    private const string GuildParcel = "guild_gift";

    public override void Prepare(PlayerWriter player)
    {
        if (player.Bool(Welcomed)) return;
        player.Set(Welcomed, true);
        player.SendMail("welcome", ("ps_0", player.Text("name")));
    }

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        player.SendMail("parcel", ("ps_0", "For the bridge that you mended."), ("money", 2500), ("diamond", 20), ("item_list", (List<string>)["5004", "12", "5020", "3"]));
        player.SendMail("place", ("ps_0", "Pie Watch"), ("ps_1", "3"), ("endless_score", 120));
        if (!stage.HasAll) return;
        player.SendMail("14131");
        player.SendMail("event", ("ps_0", "The Snow Festival"), ("diamond", 60), ("union_score", 40));
    }

    [Endpoint("mail/getMails")]
    private void SendAll(PlayerCall call) => call.Reply["mails"] = call.Player.Mails();

    [Endpoint("mail/getUnionGiftPackageMails")]
    private void SendGuildParcels(PlayerCall call) =>
        call.Reply["mails"] = call.Player.Mails().FindAll(static mail => ((JsonTree)mail!).GetString("id") == GuildParcel);

    [Endpoint("mail/takeMail")]
    private void Take(PlayerCall call) => call.Player.TakeMail(call.Body.GetString("mail_uid"));

    /// <summary>Each letter is a record of its own, for those who run the server.</summary>
    [Endpoint("email/sendGMEmail")]
    private void WriteToUs(PlayerCall call)
    {
        var (title, text) = (call.Body.GetString("title").Trim(), call.Body.GetString("text").Trim());
        Refusal.Unless(Fits(title, "gmmail_subject_limit") && Fits(text, "gmmail_content_limit"), "s_error_input");
        var pause = TimeSpan.FromSeconds(call.Tables.Misc.GmmailSendIntervalTime);
        Refusal.When(call.Now < call.Player.Time(LastWritten, DateTime.UnixEpoch) + pause, "s_error_refresh_later");
        call.Player.Set(LastWritten, call.Now);
        call.Shared($"gm_letter:{call.Shared("gm_letters").Add("last", 1)}").Set("letter", Trees.Of(
            ("uid", call.Player.Uid), ("name", call.Role.Name), ("time", ServerClock.Text(call.Now)), ("title", title), ("text", text)));
    }

    private bool Fits(string text, string limit) =>
        World.Tables.Misc.Tree.GetIntList(limit) is not [var least, var most] || (text.Length >= least && text.Length <= most);
}
