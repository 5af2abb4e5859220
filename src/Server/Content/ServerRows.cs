namespace Dravo.Server.Content;

/// <summary>What a feature lays down for itself, and all of them together.</summary>
internal sealed class FeatureFileRow : TableRow
{
    /// <summary>Parts of the record that every client looks for when it starts.</summary>
    public JsonTree? Record => Tree.GetSubJsonTree("record");

    /// <summary>Amounts, items and heroes that a new player has.</summary>
    [Within(0)] public JsonTree? Gifts => Tree.GetSubJsonTree("gifts");
    [Refers<ItemRow>(Every = 2)] public List<string> Items => Tree.GetStringList("items");
    [Refers<ObjectRow>] public List<string> Heroes => Tree.GetStringList("heroes");

    /// <summary>How many teams a player can line up in a mode.</summary>
    [Within(1)] public JsonTree? Teams => Tree.GetSubJsonTree("teams");

    /// <summary>The text that tells that too little of an amount is there.</summary>
    public JsonTree? Short => Tree.GetSubJsonTree("short");

    [Holds<RegrowingRow>(IsMany = true)] public JsonTree? Regrows => Tree.GetSubJsonTree("regrows");
}

/// <summary>An amount that grows back.</summary>
internal sealed class RegrowingRow : TableRow
{
    public string Property => Tree.GetString("property");
    [Within(1)] public int Seconds => Tree.GetInt("seconds");
    [Needed] public string Most => Tree.GetString("most");
}

/// <summary>What a server reads of its settings, and what clients can't go on without. What else stands there is theirs.</summary>
internal sealed class SettingsRow : TableRow
{
    [Needed(Members = 32)] public string CipherKey => Tree.GetString("cipher_key");
    [Needed(Members = 16)] public string CipherIv => Tree.GetString("cipher_iv");
    [Within(0)] public int Neighbours => Tree.GetInt("neighbours", -1);
    [Needed, Holds<NationRow>] public List<JsonTree> Nations => Tree.GetSubJsonTreeList("nations");
    public JsonTree? Region => Tree.GetSubJsonTree("region");
    public JsonTree? Ad => Tree.GetSubJsonTree("ad");
    public JsonTree? SocialSystem => Tree.GetSubJsonTree("social_system");
    public JsonTree? MorePayOptions => Tree.GetSubJsonTree("more_pay_options");
    public List<string> SupportLangs => Tree.GetStringList("support_langs");
    public List<string> NotSupportLangs => Tree.GetStringList("not_support_langs");
    public bool OwnWorld => Tree.GetBool("own_world");
    public bool SupportInvitationCodes => Tree.GetBool("support_invitation_codes");
    public bool UseSystemBrowser => Tree.GetBool("use_system_browser");
    public bool HideLogo => Tree.GetBool("hide_logo");
    public bool ShowSwitchAccountUi => Tree.GetBool("show_switch_account_ui");

    // By these the services of channels and payments prove what they say.
    public string ChannelKey => Tree.GetString("channel_key");
    public string PaySignKey => Tree.GetString("pay_sign_key");
    public string StorePublicKey => Tree.GetString("store_public_key");
}

/// <summary>A world of a server's list.</summary>
internal sealed class NationRow : TableRow
{
    [Needed] public string Uid => Tree.GetString("uid");
    [Needed] public string NationId => Tree.GetString("nation_id");
    [Needed] public string Name => Tree.GetString("name");
    public int Order => Tree.GetInt("order");
    [Needed] public bool IsOpen => Tree.GetBool("is_open");
    public string Status => Tree.GetString("status");
    [Needed] public DateTime OpenTime => ServerClock.Parse(Tree.GetString("open_time"), DateTime.MinValue);
    public int Version => Tree.GetInt("version");
}

/// <summary>What neighbours are made of.</summary>
internal sealed class VillageRow : TableRow
{
    public List<string> Players => Tree.GetStringList("players");
    public List<string> Titles => Tree.GetStringList("titles");
    [Holds<VillageGuildRow>] public List<JsonTree> Guilds => Tree.GetSubJsonTreeList("guilds");

    /// <summary>By situation, by hero and by channel.</summary>
    public JsonTree? Replies => Tree.GetSubJsonTree("replies");
    public JsonTree? Appraisals => Tree.GetSubJsonTree("appraisals");
    public JsonTree? Talk => Tree.GetSubJsonTree("talk");
}

/// <summary>A guild as neighbours found it.</summary>
internal sealed class VillageGuildRow : TableRow
{
    [Needed] public string Name => Tree.GetString("name");
    [Within(1)] public int Members => Tree.GetInt("members");
    public bool AutoJoin => Tree.GetBool("auto_join");
    public string Logo => Tree.GetString("logo");
    public string Notice => Tree.GetString("notice");
}

/// <summary>The parts of names in a language.</summary>
internal sealed class RoleNamesRow : TableRow
{
    [Needed] public List<string> First => Tree.GetStringList("first");
    [Needed] public List<string> Last => Tree.GetStringList("last");
}
