namespace Dravo.Client;

/// <summary>
/// What devices remember that have had a client before 12.3.1: one player for all servers. He is kept until a server has known him. From 12.4 on
/// this file can go, with all that names <see cref="OfOld"/> or <see cref="Part"/>.
/// </summary>
public static partial class QarvoCredentials
{
    private const string OfOld = "@somewhere";
    private const string PartedKey = "logins_parted";

    /// <summary>The server has let him in.</summary>
    public static void NoteKnown(string name)
    {
        Part();
        if (name.Length == 0) return;
        if (name == Secrets.Get(GuestNameKey + OfOld))
        {
            if (!isGuestOfHere) (guest_username, guest_password) = (name, Secrets.Get(GuestPasswordKey + OfOld));
            Forget(GuestNameKey, GuestPasswordKey);
        }
        if (name == Secrets.Get(NameKey + OfOld)) Forget(NameKey, PasswordKey);
    }

    private static void Forget(params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys) Secrets.Set(key + OfOld, "");
    }

    /// <summary>What clients of old remember may be of any server. Those before them kept it in the open store.</summary>
    private static void Part()
    {
        if (Store.Has(PartedKey)) return;
        foreach (string key in (ReadOnlySpan<string>)[NameKey, PasswordKey, GuestNameKey, GuestPasswordKey])
        {
            if (Store.Has(key) && Secrets.Get(key).Length == 0) Secrets.Set(key, Store.GetText(key));
            Store.Delete(key);
            if (Secrets.Get(key) is { Length: > 0 } value) Secrets.Set(key + OfOld, value);
        }
        Store.SetText(ModeKey + OfOld, Store.GetText(ModeKey));
        Store.SetInt(PartedKey, 1);
    }
}
