using Dravo.Server.Accounts;
using Dravo.Server.Content;
using Dravo.Server.Http;
using Dravo.Server.Neighbours;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Server;

/// <summary>
/// What the modules of one running server share. The rules of the game run one request at a time, while holding
/// <see cref="Gate"/>: a request takes microseconds, and so no rule ever meets another one half way. Whatever is slow
/// (passwords, the disk, the network) happens outside.
/// </summary>
internal sealed class GameWorld : IDisposable
{
    /// <summary>After a start all come back at once where many play.</summary>
    private static readonly TimeSpan s_rush = TimeSpan.FromMinutes(5);

    private readonly RecordCopies? _copies;

    public GameWorld(ServerOptions options)
    {
        Options = options;
        Clock = new ServerClock(options.ZoneMinutes) { StandsAt = options.StandsAt };
        Dice = new Dice(options.Seed);
        Seeds = new Dice(options.Seed);
        // All of them take their time, and none needs another one.
        Task<GameContent> content = Task.Run(() => GameContent.At(options.ContentFolder));
        Task<string> translations = Task.Run(() => options.ServesTexts ? GameTexts.MarkOfTranslations(GameContent.FolderAt(options.ContentFolder)) : "");
        Database = OpenRecords(content, options.DataFolder);
        Errands = new Errands(Gate, Dice);
        Settings = new SettingBook(Database);
        Records = new RecordBook(Database, Errands);
        try
        {
            Content = content.GetAwaiter().GetResult();
            Configuration = Content.Settings.Clone();
            Configuration.Replace(options.Configuration ?? JsonTree.Empty);
            Configuration.FreezeAll();
            lock (Gate) Files = CheckedFiles.Require(Content, translations.GetAwaiter().GetResult(), options, Configuration, Settings, Records);
        }
        catch
        {
            Database.Dispose();
            throw;
        }
        Roles = new RoleBook(Database) { Village = Village = new Village(this) };
        Clock.GoOnFrom(Roles.People.Select(static role => role.LoginTime).DefaultIfEmpty().Max());
        Scores = new ScoreBook(Database, Errands);
        Post = new PostBook(Database, Errands);
        Contests = new ContestBook(Database, Errands);
        List<JsonTree> nations = [.. Configuration.GetSubJsonTreeList("nations")];
        Nations = new NationList(Configuration.GetBool("own_world") ? NationList.OpenSince(Clock.UtcNow, nations) : nations, Clock);
        Nations.Keep(Roles.People.Select(static role => role.Nation));
        Records.Serve(Village); // knows whose neighbours have something stored
        Sessions = new SessionBook(Database);
        Accounts = new AccountBook(Database, Clock, options.PasswordRounds);
        Outbox = new Outbox(options.DataFolder, isHere: !options.ServesTexts);
        Log = new ServerLog(options.DataFolder);
        BadWords = new BadWords(Tables);
        Endpoints = new EndpointTable(this);
        Transactions = new PlayerTransactions(this);
        Clock.Shift = TimeSpan.FromSeconds(Settings.Number(ClockShift));
        Fights = new Fights(options.FightProgram, Content, options.FightsGiveWay);
        Matches = new Matches(this);
        Referee = new Referee(this);
        Due = new DueWork(this);
        Calendar = Endpoints.Modules.OfType<Calendar>().Single();
        lock (Gate) Transactions.RunDue(Calendar.Begin);
        if (options.DataFolder is not null) _copies = new RecordCopies(RecordsIn(options.DataFolder), Database, Log, Roles.AreMany ? s_rush : TimeSpan.Zero);
    }

    /// <summary>Setting that keeps how many seconds a tester has moved the clock.</summary>
    public const string ClockShift = "clock_shift";

    /// <summary>What clients download.</summary>
    public ClientPacks Packs => Content.Packs(Options.ServesTexts);

    public Lock Gate { get; } = new();

    /// <summary>Hears what people do; measurements of how far they come listen here.</summary>
    public Action<Deed>? Told { get; set; }

    /// <summary>Brings what rules need and what takes long to get.</summary>
    public Errands Errands { get; }

    public ServerOptions Options { get; }
    public ServerClock Clock { get; }
    public Dice Dice { get; }
    public GameContent Content { get; }

    /// <summary>The content's settings and those of whoever runs this server.</summary>
    public JsonTree Configuration { get; }

    /// <summary>Whether this world can go on with its content.</summary>
    public CheckedFiles Files { get; }

    public GameTables Tables => Content.Tables;
    public Database Database { get; }
    public SettingBook Settings { get; }
    public RecordBook Records { get; }
    public ScoreBook Scores { get; }
    public PostBook Post { get; }
    public RoleBook Roles { get; }
    public Village Village { get; }
    public SessionBook Sessions { get; }
    public AccountBook Accounts { get; }
    public Outbox Outbox { get; }
    public ServerLog Log { get; }
    public NationList Nations { get; }
    public BadWords BadWords { get; }
    public Gateway Gateway { get; } = new();
    public EndpointTable Endpoints { get; }
    public PlayerTransactions Transactions { get; }
    public DueWork Due { get; }
    public Calendar Calendar { get; }
    public Fights Fights { get; }
    public Matches Matches { get; }

    public ContestBook Contests { get; }
    public Referee Referee { get; }

    /// <summary>From now on the program that fights battles ends, and whatever nobody waits for is left to the next start.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Where the seeds of battles come from, so that a fight more or less changes nothing that is drawn.</summary>
    public Dice Seeds { get; }

    /// <summary>A setting as text; empty when there is none.</summary>
    public string Setting(string name) => Configuration.GetString(name);

    private static string RecordsIn(string folder) => Path.Combine(folder, "records.db");

    private static Database OpenRecords(Task<GameContent> content, string? folder)
    {
        if (folder is null) return new Database(null);
        try
        {
            CreatePrivate(folder);
            return new Database(RecordsIn(folder));
        }
        catch (Exception refused) when (refused is SqliteException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            throw CannotStart.WithRecords(content.GetAwaiter().GetResult(), folder, refused);
        }
    }

    // Mailed codes and the digests of passwords lie there.
    private static void CreatePrivate(string folder)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    public void Dispose()
    {
        Due.Dispose();
        lock (Gate) IsEnding = true;
        Fights.Dispose();
        Gateway.Dispose();
        _copies?.Dispose();
        Database.Dispose();
    }
}
