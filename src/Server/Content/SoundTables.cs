using Dravo.Server.Storage;

namespace Dravo.Server.Content;

/// <summary>
/// A world opens only with tables that its players can go on with. They are looked through once, when it meets them.
/// </summary>
internal static class SoundTables
{
    /// <summary>Setting with the tables that this world has met last, and the program that has looked through them.</summary>
    private const string Met = "tables";

    public static void Require(GameContent content, SettingBook settings)
    {
        var mark = $"{content.Data.Mark} {typeof(DataChecks).Module.ModuleVersionId}";
        if (settings.Text(Met) == mark) return;
        if (content.Faults.Count > 0) throw CannotStart.WithTables(content.Folder, content.Faults);
        settings.Set(Met, mark);
    }
}
