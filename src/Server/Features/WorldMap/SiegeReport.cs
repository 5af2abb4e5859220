using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>What is read at home of a fight outside the gates.</summary>
internal static class SiegeReport
{
    /// <summary>Whoever plays at that moment hears of it at once.</summary>
    public static void Send(WorldCall call, BattleReport report, int battles, string text, List<string> words, IEnumerable<PlayerWriter> readers, JsonTree? gains = null)
    {
        Describe(report, battles, text, words, gains);
        foreach (PlayerWriter reader in readers)
        {
            report.For(reader.Uid, Siege.Mode);
            if (call.World.Roles.FindPerson(reader.Uid) is not null && reader.Has("castle")) TellTime(reader);
        }
        report.Keep(call);
    }

    public static void Describe(BattleReport report, int battles, string text, List<string> words, JsonTree? gains)
    {
        JsonTree side = (JsonTree)report.Summary["a_player"]!;
        side["desc"] = text;
        side["ps_list"] = words;
        foreach ((string key, object? value) in gains ?? JsonTree.Empty)
            if (value is JsonTree { Count: > 0 } gain) (key == "captive_hero" ? report.Summary : side)[key] = gain.CopyTrees();
        NameShares(side);
        JsonTree numbers = new JsonTree();
        for (int battle = 0; battle < battles; battle++) numbers[battle.ToString(CultureInfo.InvariantCulture)] = true;
        report.Summary["battles"] = numbers;
    }

    /// <summary>Clients tell by the minute whether a report is a new one, so each has a minute of its own.</summary>
    private static void TellTime(PlayerWriter reader)
    {
        DateTime next = reader.Time("castle.report_time", DateTime.MinValue).AddMinutes(1);
        reader.Set("castle.report_time", next > reader.Now ? next : reader.Now);
    }

    /// <summary>Everybody who was there reads the same report, so the leader's share has his name as soon as it isn't the only one.</summary>
    private static void NameShares(JsonTree side)
    {
        if (side.GetSubJsonTree("resource") is not { } own || side.GetSubJsonTree("rally_resource.partner_resources") is not { Count: > 0 } partners) return;
        own["name"] = side.GetString("name");
        JsonTree shares = Trees.Of((side.GetString("uid"), own));
        shares.Merge(partners);
        side.Remove("resource");
        side["rally_resource"] = Trees.Of(("partner_resources", shares));
    }
}
