namespace Dravo.Server.Accounts;

/// <summary>An account of the game's own login platform.</summary>
internal sealed record Account(string Id, string Username, string PasswordHash, string Email, string MadeBy)
{
    public const string GuestPrefix = "guest_";

    public bool IsGuest => Username.StartsWith(GuestPrefix, StringComparison.Ordinal);
}
