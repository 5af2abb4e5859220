/*
 * Answers with another player's card for one mode, together with the name of his server and his
 * ride.
 */
namespace Dravo.Server.Features;

/// <summary>A look at the teams of another player.</summary>
internal sealed class OtherPlayers : Module
{
    [Endpoint("modelViewMgr/viewPlayerModeFormation")]
    private void ShowTeams(PlayerCall call)
    {
        string mode = call.Body.GetString("mode");
        Refusal.Unless(World.Content.Features.TeamsOfMode.ContainsKey(mode), "s_error_input");
        string uid = call.Body.GetString("uid");
        // The card's members go straight into the reply, so the two set below replace any of the
        // same name.
        foreach ((string key, object? value) in PlayerCard.Of(World, uid, mode)) call.Reply[key] = value;
        call.Reply["server_name"] = World.Nations.NameOf(World.Roles.Find(uid)!.Nation);
        call.Reply["ride"] = World.Records.Get(uid).Tree.GetString("ride");
    }
}
