/*
 * Looks up the activity that the client names by id and replies with its table row and first mail
 * reward; an unknown id is refused as over.
 */
namespace Dravo.Server.Features;

/// <summary>Who comes by mail with somebody's first purchase.</summary>
internal sealed class FirstPurchase : Module
{
    [Endpoint("activity/getActivity")]
    private void Describe(PlayerCall call)
    {
        JsonTree row = call.Tables.Rows("activity").FirstOrDefault(row => row.GetString("id") == call.Body.GetString("id")) ?? throw new Refusal("s_activity_is_over");
        call.Reply["activity"] = row;
        call.Reply["mail"] = row.GetSubJsonTree("mail_reward.1");
    }
}
