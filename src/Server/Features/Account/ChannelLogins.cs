namespace Dravo.Server.Features;

/// <summary>For channels whose client side knows only a token: tells whose it is.</summary>
internal sealed class ChannelLogins : Module
{
    [Endpoint("userMgr/getUserID")]
    private Task Tell(OpenCall call)
    {
        string? user = ChannelProof.UserOf(World.Setting("channel_key"), call.Body.GetString("login_platform_id"), call.Body.GetString("token"));
        call.Reply["uid"] = call.Reply["username"] = user ?? throw new Refusal("s_error_session_expired");
        return Task.CompletedTask;
    }
}
