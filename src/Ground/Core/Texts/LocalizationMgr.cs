namespace Dravo.Client;

/// <summary>Short form for code that only wants a text.</summary>
public static class Localization
{
    public static string Get(string key) => LocalizationMgr.Get(key);

    /// <summary>The text with its gaps filled. A word follows its number: "{0} {0:star|stars}".</summary>
    public static string Get(string key, params ReadOnlySpan<object?> fillings) => Fill(LocalizationMgr.Get(key), fillings);

    /// <summary>The same for a text that is there already.</summary>
    public static string Fill(string text, params ReadOnlySpan<object?> fillings) => string.Format(LocalizationMgr.Habits, text, fillings);
}

/// <summary>The texts of the player's language, and which language that is.</summary>
public static partial class LocalizationMgr
{
    public const string DEFAULT_LANGUAGE = Languages.English;
    public const string DEFAULT_LANGUAGE_SHORT_CODE = Languages.EnglishCode;
    private const string Filler = "und noch ein paar Worte mehr, weil manche Sprachen gern etwas ausholen, bevor sie zum Ende kommen";
    public const string StoreKey = "Language";

    private static readonly Dictionary<string, string> s_languageDictionary = [];
    private static string s_curLang = DEFAULT_LANGUAGE;

    /// <summary>The registered languages, in order.</summary>
    public static JsonTree s_langs { get; } = new();

    /// <summary>A change is kept for the next start.</summary>
    public static string language
    {
        get => s_curLang;
        set
        {
            s_curLang = value;
            Habits = new LanguageHabits(Languages.Named(value));
            UIFontMgr.SelectUIFont();
            World.Current.Device.Store.SetText(StoreKey, value);
        }
    }

    /// <summary>How the language writes numbers, dates, and words after numbers.</summary>
    public static LanguageHabits Habits { get; private set; } = new(Languages.Named(DEFAULT_LANGUAGE));

    public static string languageShortCode => ShortCodeOf(s_curLang);

    public static string os_lang => World.Current.Device.Language;

    /// <summary>Makes texts as much longer as translations are, to see whether screens have room: short words twice, sentences by a third.</summary>
    public static bool HasLongTexts { get; set; }

    /// <summary>The text of a key; a key without a text stands for itself.</summary>
    public static string Get(string key)
    {
        if (!s_languageDictionary.TryGetValue(key, out string? text)) return key;
        text = text.Replace("<br/>", "\n");
        return HasLongTexts ? Lengthen(text) : text;
    }

    private static string Lengthen(string text)
    {
        float more = text.Length switch { <= 10 => 1, <= 20 => 0.8f, <= 30 => 0.6f, <= 50 => 0.45f, _ => 0.33f };
        int length = Math.Min(Filler.Length, (int)(text.Length * more));
        return length < 2 ? text : text + " " + Filler[..(length - 1)].TrimEnd();
    }

    public static bool Exists(string key) => s_languageDictionary.ContainsKey(key);

    /// <summary>Registers the languages, chooses one and reads its texts. Runs again when the server has named others.</summary>
    public static void Start()
    {
        foreach (Language known in Languages.All)
            s_langs[known.Name] = JsonTree.Create("lang", known.Name, "name", "s_" + known.Name, "support", known.IsSupported);
        SetSupportLangs();
        SelectLanguage();
        LoadDictionary(language);
    }

    public static void LateStart() => LoadDictionary(language);

    public static string GetSystemCurrentLanguage() => NameOf(os_lang);

    /// <summary>What the player has chosen, or else the system's.</summary>
    public static string WantedLanguage(Device device) => device.Store.GetText(StoreKey) is { Length: > 0 } chosen ? chosen : NameOf(device.Language);

    private static string NameOf(string systemLanguage) => systemLanguage switch
    {
        "Chinese" or "ChineseSimplified" => "Chinese-S",
        "ChineseTraditional" => "Chinese-T",
        string other => other,
    };

    public static List<JsonTree> GetLanguageList() =>
        [.. s_langs.Select(static l => l.Value).OfType<JsonTree>().Where(static l => l.GetBool("support"))];

    public static bool IsSupportLanguage(string lang) => GetLanguageList().Exists(l => l.GetString("lang") == lang);

    /// <summary>The server can take languages off, never put one on.</summary>
    public static void SetSupportLangs()
    {
        List<string> unsupported = ResourceManager.serverConfig.GetStringList("not_support_langs");
        List<string> allowed = ResourceManager.serverConfig.GetStringList("support_langs");
        if (allowed.Count > 0) unsupported = [.. s_langs.Keys.Where(lang => !allowed.Contains(lang))];
        foreach (string lang in unsupported) s_langs.GetSubJsonTree(lang)?.SetBool("support", false);
    }

    public static void SelectLanguage()
    {
        string wanted = World.Current.Device.Store.GetText(StoreKey);
        if (!IsSupportLanguage(wanted)) wanted = GetSystemCurrentLanguage();
        if (!IsSupportLanguage(wanted)) wanted = DEFAULT_LANGUAGE;
        if (!IsSupportLanguage(wanted)) wanted = GetLanguageList().FirstOrDefault()?.GetString("lang") ?? s_curLang;
        language = wanted;
    }

    public static void LoadDictionary(string lang)
    {
        JsonTree? tree = ConfigManager.__LoadScript(lang) ?? ConfigManager.__LoadScript(DEFAULT_LANGUAGE);
        s_languageDictionary.Clear();
        foreach ((string key, object? text) in tree ?? JsonTree.Empty) s_languageDictionary[key] = text as string ?? "";
    }

    /// <summary>Starts anew in another language, from the login on; all screens are built again.</summary>
    public static IEnumerator SwitchLanguage(string lang)
    {
        if (lang == language) yield break;
        language = lang;
        UIMgr.instance.ResetAllUI();
        GlobalManager.requestMgr.UpdateLoadingRequest(StoreKey, true); // on a slow line nothing else would be seen
        yield return ResourceManager.instance.StartRoutine(ResourceManager.DownloadLocalizationResourcePack(lang));
        GlobalManager.requestMgr.UpdateLoadingRequest(StoreKey, false);
        LoadDictionary(language);
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, JsonTree.Create("switch_lang", true));
    }

    public static string ShortCodeOf(string lang) => Languages.All.FirstOrDefault(l => l.Name == lang)?.Code ?? "";
}
