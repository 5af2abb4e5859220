namespace Dravo.Client;

/// <summary>Shows something of the player's own guild, and closes when it is his no more.</summary>
public abstract class GuildScreen : XUI
{
    protected override bool HasSubject => GuildController.IsMember;
}
