namespace Dravo.Server;

/// <summary>One request of a role in the world. Feature code throws a <see cref="Refusal"/> to take back all it changed.</summary>
internal sealed class PlayerCall : WorldCall
{
    public PlayerCall(GameWorld world, string uid, RequestBody body) : base(world)
    {
        Body = body;
        Player = OpenRole(uid);
    }

    /// <summary>What the client sent. Nothing in it is to be believed.</summary>
    public RequestBody Body { get; }

    /// <summary>How the battle has ended that this request reports; null when there is none.</summary>
    public Verdict? Verdict { get; init; }

    /// <summary>What the contest was about that the player had left open until this request; empty when there was none.</summary>
    public string Left { get; set; } = "";

    /// <summary>Members of the reply's body; the change set is added by itself.</summary>
    public JsonTree Reply { get; } = new();

    /// <summary>The record of the role that asks.</summary>
    public PlayerWriter Player { get; }

    public Role Role => World.Roles.Find(Player.Uid)!;

    protected override bool IsAsker(PlayerWriter player) => player == Player;
}
