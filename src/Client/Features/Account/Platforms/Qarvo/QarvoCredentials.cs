namespace Dravo.Client;

/// <summary>
/// The names and passwords that this device remembers, in its protected store: those of the game at home, and apart from them those of each
/// server elsewhere. Never log any of them.
/// </summary>
public static partial class QarvoCredentials
{
    private const string NameKey = "username";
    private const string PasswordKey = "password";
    private const string GuestNameKey = "guest_username";
    private const string GuestPasswordKey = "guest_password";
    private const string EarlierNameKey = "earlier_guest_username";
    private const string EarlierPasswordKey = "earlier_guest_password";
    private const string ModeKey = "login_mode";
    private const string GuestUidKey = "login_d_uid";
    private const string LeftKey = "has_left_account";
    private const string ProvedKey = "proved_name";

    public static string username { get => Read(NameKey); set => Write(NameKey, value); }

    public static string password { get => Read(PasswordKey); set => Write(PasswordKey, value); }

    public static string guest_username { get => Read(GuestNameKey); set => Write(GuestNameKey, value); }

    public static string guest_password { get => Read(GuestPasswordKey); set => Write(GuestPasswordKey, value); }

    public static (string Name, string Password) earlier_guest => (Secrets.Get(Here(EarlierNameKey)), Secrets.Get(Here(EarlierPasswordKey)));

    /// <summary>"guest", "named" for an account that was made here, the platform of one to which the player has changed, or empty. Where people sign in with Google it says how instead: "0", "1" or "2".</summary>
    public static string login_mode { get => ReadMode(); set => Store.SetText(Here(ModeKey), value); }

    /// <summary>The user id of the first guest on this device.</summary>
    public static string login_d_uid { get => Store.GetText(Here(GuestUidKey)); set => Store.SetText(Here(GuestUidKey), value); }

    /// <summary>The last one who left has a castle of his own: a guest's would look to him as if his were lost.</summary>
    public static bool has_left_account { get => Store.GetInt(Here(LeftKey)) == 1; set => Store.SetInt(Here(LeftKey), value ? 1 : 0); }

    /// <summary>The name by which a guest has last proved an account of his.</summary>
    public static string proved_name { get => Secrets.Get(Here(ProvedKey)); set => Secrets.Set(Here(ProvedKey), value); }

    /// <summary>This server has made the guest whom the device remembers, or has known him. Of any other it may well know nothing.</summary>
    public static bool isGuestOfHere => Secrets.Get(Here(GuestNameKey)).Length > 0;

    public static bool are_saved => Secrets.IsSaved;

    private static KeyValueStore Store => World.Current.Device.Store;

    private static ProtectedStore Secrets => World.Current.Device.Secrets;

    /// <summary>Empty at home, where the server has another address each time.</summary>
    private static string Elsewhere =>
        ResourceManager.serverConfig.GetBool("own_world") || !Uri.TryCreate(ResourceManager.serverConfig.GetString("server_url"), UriKind.Absolute, out Uri? url) ? "" : $"@{url.Authority}";

    public static void Remember(string name, string word, string mode) => (username, password, login_mode) = (name, word, mode);

    /// <summary>The one before is kept: a server that has forgotten him may remember him again, once its keeper has found the right records.</summary>
    public static void RememberGuest(string name, string word)
    {
        Secrets.Set(Here(EarlierNameKey), guest_username);
        Secrets.Set(Here(EarlierPasswordKey), guest_password);
        (guest_username, guest_password) = (name, word);
    }

    /// <summary>Just as the device remembers him: whoever types his name with another password has mistyped it.</summary>
    public static bool IsGuest(string name, string word) => name.Length > 0 && (name, word) == (guest_username, guest_password);

    /// <summary>After a change of the password; an account that isn't remembered here changes nothing. Capitals make no other name.</summary>
    public static void ReplacePassword(string name, string word)
    {
        if (name.Equals(username, StringComparison.OrdinalIgnoreCase)) Remember(name, word, login_mode);
        if (name.Equals(guest_username, StringComparison.OrdinalIgnoreCase)) (guest_username, guest_password) = (name, word);
    }

    private static string ReadMode()
    {
        Part();
        return Store.GetText(Place(ModeKey));
    }

    private static string Read(string key)
    {
        Part();
        return Secrets.Get(Place(key));
    }

    private static void Write(string key, string value)
    {
        Part();
        Secrets.Set(Here(key), value);
    }

    private static string Here(string key) => key + Elsewhere;

    /// <summary>Where somebody is remembered: on a server that has not known anybody of this device yet it may be the one of old.</summary>
    private static string Place(string key)
    {
        if (Elsewhere.Length == 0) return key;
        var isKnown = key is GuestNameKey or GuestPasswordKey ? isGuestOfHere : Store.Has(Here(ModeKey));
        return isKnown ? Here(key) : key + OfOld;
    }
}
