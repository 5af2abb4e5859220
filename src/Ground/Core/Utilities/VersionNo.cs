namespace Dravo.Client;

/// <summary>The version of the program, which the server compares with its own.</summary>
public static class VersionNo
{
    public const int CORE_MAJOR = 12;
    public const int CORE_MINOR = 3;
    public const int CORE_PATCH = 1;
    public const int RELEASE_NO = 2067;

    public static int core_version => CORE_MAJOR * 65536 + CORE_MINOR * 256 + CORE_PATCH;

    public static string core_version_string => $"{CORE_MAJOR}.{CORE_MINOR}.{CORE_PATCH}";

    public static int release_no => RELEASE_NO;

    /// <summary>The leading numbers of "12.3.1" as one; a part that is no number ends it.</summary>
    public static int StringToInt(string version) => JsonTree.ToIntArray(version, '.') switch
    {
        [var a, var b, var c, ..] => a * 65536 + b * 256 + c,
        [var a, var b] => a * 256 + b,
        [var a] => a,
        _ => 0,
    };
}
