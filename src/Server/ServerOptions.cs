namespace Dravo.Server;

/// <summary>How one game server is started. Every value has a default that plays on this machine alone.</summary>
public sealed record ServerOptions
{
    /// <summary>Port on the loopback address; 0 takes any free one.</summary>
    public int Port { get; init; }

    /// <summary>Where records, mails and logs are kept; null keeps everything in memory and forgets it at the end.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Folder with the tables, texts and server settings; null searches for "content" above the program.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>Settings in place of the content's, as in content/server/server.json. Keys of payment channels and sign-in services come so.</summary>
    public JsonTree? Configuration { get; init; }

    /// <summary>The file in which they stand, for whoever has to mend them.</summary>
    public string? SettingsFile { get; init; }

    /// <summary>User names whose roles may use the tester's console; "*" stands for everybody.</summary>
    public IReadOnlyCollection<string> Testers { get; init; } = [];

    /// <summary>Minutes by which this server's local time is ahead of UTC; null takes the machine's zone.</summary>
    public int? ZoneMinutes { get; init; }

    /// <summary>Rounds of the password hash. Stored with each hash, so that it can be raised at any time.</summary>
    public int PasswordRounds { get; init; } = 210_000;

    /// <summary>Start of the random numbers; null takes a new one each time.</summary>
    public ulong? Seed { get; init; }

    /// <summary>Somebody tries its content there, so nobody else has to.</summary>
    internal bool IsStage { get; init; }

    /// <summary>The moment at which the clock stands until somebody moves it: a server that begins anew goes on where the last one has ended.</summary>
    internal DateTime? StandsAt { get; init; }

    /// <summary>Made-up players of each nation; null takes the number of the server's settings.</summary>
    public int? Neighbours { get; init; }

    /// <summary>Battles may be over sooner than the clock allows, as in tests, which play an evening in seconds.</summary>
    public bool IsHurried { get; init; }

    /// <summary>
    /// Command line of a program that fights battles, one a line; see <see cref="Fights"/>. The host names it, since the server knows
    /// nothing of battles. Without one, power decides.
    /// </summary>
    public IReadOnlyList<string>? FightProgram { get; init; }

    /// <summary>Clients elsewhere also download the texts of their language; on this machine they have them.</summary>
    public bool ServesTexts { get; init; }

    /// <summary>Battles only get the processor time that requests leave, as where many play.</summary>
    public bool FightsGiveWay { get; init; }
}
