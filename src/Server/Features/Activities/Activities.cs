namespace Dravo.Server.Features;

/// <summary>Festivals and special offers. None are held yet, but every client asks before it lets its player in.</summary>
internal sealed class Activities : Module
{
    [Endpoint("activity/getActivityShowList")]
    private void List(PlayerCall call) => call.Reply["alist"] = new List<object?>();
}
