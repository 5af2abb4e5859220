#pragma warning disable RS0030 // This is the place that the ban points to.
using System.Collections.Concurrent;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Content;

/// <summary>The content folder as the server uses it: tables for the rules, packs for the client, settings for both.</summary>
internal sealed class GameContent
{
    // Content doesn't change while the program runs, so all servers of a test run share what was read.
    private static readonly ConcurrentDictionary<string, GameContent> s_known = new();

    private readonly ServerFiles _files;
    private readonly Lazy<ClientPacks> _packs, _packsWithTexts;
    private readonly Lazy<NeighbourBook> _neighbours;
    private readonly Task<JsonTree> _texts;
    private readonly Lazy<List<string>> _senders;
    private readonly Lazy<IReadOnlyList<string>> _faults;
    private readonly Lock _stage = new();
    private readonly Lazy<FeatureFiles> _features;
    private readonly ConcurrentDictionary<string, JsonTree> _translated = new();
    private Task<IReadOnlyList<string>>? _rehearsal;

    private GameContent(string folder)
    {
        Folder = folder;
        Task<string> texts = Task.Run(() => GameTexts.MarkOf(folder));
        // Not later: whoever runs the server may have half a file on the disk by then.
        _texts = Task.Run(() => GameTexts.ReadEnglish(folder).FreezeAll());
        Data = GameData.Load(folder);
        _files = new ServerFiles(folder);
        Mark = $"{Data.Mark} {_files.Mark} {texts.GetAwaiter().GetResult()}";
        _faults = new Lazy<IReadOnlyList<string>>(() => DataChecks.RunForServer(Data, typeof(GameContent).Assembly));
        _features = new Lazy<FeatureFiles>(() => new FeatureFiles(_files.Features));
        _senders = new Lazy<List<string>>(() => [.. Tables.Rows<MailTemplateRow>().Select(static row => row.SenderName)
            .Concat(Tables.Rows<NoticeRow>().Select(static row => row.Name)).Distinct().Where(static key => key.Length > 0).Select(Text)]);
        _packs = new Lazy<ClientPacks>(() => new ClientPacks(Data, english: null));
        _packsWithTexts = new Lazy<ClientPacks>(() => new ClientPacks(Data, GameTexts.HasScreens ? English : null)); // without the screens' texts it would hide the client's own
        _neighbours = new Lazy<NeighbourBook>(() => new NeighbourBook(_files.Village, _files.Road, RoleNames(Languages.English)));
    }

    public string Folder { get; }
    public GameData Data { get; }
    public GameTables Tables => Data.Tables;

    /// <summary>Another one for other tables, English texts or files of the server.</summary>
    public string Mark { get; }

    /// <summary>What players couldn't go on with, each with its file and row; none in sound content.</summary>
    public IReadOnlyList<string> Faults => _faults.Value;

    /// <summary>The server configuration as far as it doesn't depend on the address, with the keys of the wire encoding.</summary>
    public JsonTree Settings => _files.Settings;

    public WireKey WireKey => new(Settings.GetString("cipher_key"), Settings.GetString("cipher_iv"));

    public FeatureFiles Features => _features.Value;

    /// <summary>Gifts by code. They stay on the server.</summary>
    public JsonTree RedeemCodes => _files.RedeemCodes;

    /// <summary>What goes wrong when somebody plays with it. It is tried once.</summary>
    public Task<IReadOnlyList<string>> Rehearse(bool givesWay)
    {
        lock (_stage) return _rehearsal ??= Task.Run(() => Rehearsal.Play(this, givesWay));
    }

    /// <summary>The parts of names that are suggested to new players, in English where their language has none.</summary>
    public (List<string> First, List<string> Last) RoleNames(string language)
    {
        JsonTree names = _files.RoleNames.GetSubJsonTree(Languages.Named(language).Code) ?? _files.RoleNames.GetSubJsonTree(Languages.EnglishCode)!;
        return (names.GetStringList("first"), names.GetStringList("last"));
    }

    /// <summary>Who writes letters and brings news in the game's name.</summary>
    public List<string> Senders => _senders.Value;

    /// <summary>What the made-up players are made of; read on first use.</summary>
    public NeighbourBook Neighbours => _neighbours.Value;

    /// <summary>What the client downloads; made on first use.</summary>
    public ClientPacks Packs(bool withTexts) => (withTexts ? _packsWithTexts : _packs).Value;

    /// <summary>All tables by their names, for the program that fights battles.</summary>
    public string TablesAsText() => Trees.Of([.. Data.TableNames.Select(name => (name, (object?)Data.Tables.Table(name).ToString()))]).ToString();

    private JsonTree English => _texts.GetAwaiter().GetResult();

    public bool IsTextKey(string word) => English.ContainsKey(word);

    /// <summary>An English text, for letters that no client shows.</summary>
    public string Text(string key) => English.GetString(key, key);

    /// <summary>For mails and pages, which no client shows. English where the language has none.</summary>
    /// <param name="language">Its name, as the settings keep it.</param>
    public string Text(string key, string language) => Languages.Named(language).Code is not Languages.EnglishCode and var code
        ? _translated.GetOrAdd(code, one => GameTexts.Translate(English.Clone(), Folder, one, static _ => { }).FreezeAll()).GetString(key, key) : Text(key);

    /// <summary>The file that was changed last: the first one to look at when something fails that no rule knows.</summary>
    public string NewestFile() => Path.GetRelativePath(Folder, new[] { "server", "tables", "text" }
        .SelectMany(part => Directory.EnumerateFiles(Path.Combine(Folder, part), "*.json", SearchOption.AllDirectories)).MaxBy(static file => (File.ResolveLinkTarget(file, returnFinalTarget: true) ?? new FileInfo(file)).LastWriteTimeUtc)!);

    /// <param name="folder">Null looks for it above the program.</param>
    public static string FolderAt(string? folder) => Path.GetFullPath(folder ?? Find());

    public static GameContent At(string? folder)
    {
        try
        {
            return s_known.GetOrAdd(FolderAt(folder), static path => new GameContent(path));
        }
        catch (Exception broken) when (broken is GameDataException or IOException or UnauthorizedAccessException)
        {
            throw CannotStart.WithContent(folder ?? AppContext.BaseDirectory, [broken.Message]);
        }
    }

    private static string Find()
    {
        for (DirectoryInfo? folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "server"))) return content;
        }
        throw new DirectoryNotFoundException($"no folder 'content' at or above {AppContext.BaseDirectory}");
    }
}
