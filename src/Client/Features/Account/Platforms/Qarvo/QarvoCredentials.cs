namespace Dravo.Client;

/// <summary>The names and passwords that this device remembers, in its protected store. Never log any of them.</summary>
public static class QarvoCredentials
{
    private const string ModeKey = "login_mode";
    private const string GuestUidKey = "login_d_uid";
    private const string LeftKey = "has_left_account";

    public static string username { get => Read("username"); set => Write("username", value); }

    public static string password { get => Read("password"); set => Write("password", value); }

    public static string guest_username { get => Read("guest_username"); set => Write("guest_username", value); }

    public static string guest_password { get => Read("guest_password"); set => Write("guest_password", value); }

    /// <summary>"guest", "named" for an account that was made here, or empty.</summary>
    public static string login_mode { get => Device.Store.GetText(ModeKey); set => Device.Store.SetText(ModeKey, value); }

    /// <summary>The user id of the first guest on this device.</summary>
    public static string login_d_uid { get => Device.Store.GetText(GuestUidKey); set => Device.Store.SetText(GuestUidKey, value); }

    /// <summary>The last one who left has a castle of his own: a guest's would look to him as if his were lost.</summary>
    public static bool has_left_account { get => Device.Store.GetInt(LeftKey) == 1; set => Device.Store.SetInt(LeftKey, value ? 1 : 0); }

    private static Device Device => World.Current.Device;

    public static void Store(string name, string word, string mode) => (username, password, login_mode) = (name, word, mode);

    /// <summary>After a change of the password; an account that isn't remembered here changes nothing.</summary>
    public static void ReplacePassword(string name, string word)
    {
        if (name == username) password = word;
        if (name == guest_username) guest_password = word;
    }

    /// <summary>Clients of old kept them in the open store; from there they move at the first look.</summary>
    private static string Read(string key)
    {
        if (Device.Store.Has(key))
        {
            if (Device.Secrets.Get(key).Length == 0) Device.Secrets.Set(key, Device.Store.GetText(key));
            Device.Store.Delete(key);
        }
        return Device.Secrets.Get(key);
    }

    private static void Write(string key, string value)
    {
        Device.Store.Delete(key);
        Device.Secrets.Set(key, value);
    }
}
