namespace Dravo.Client;

/// <summary>Whether there are castle reports that the player has not seen.</summary>
public sealed partial class CastleController
{
    /// <summary>Reports are counted in minutes from here.</summary>
    public static readonly DateTime oldTime = new(2017, 5, 10, 0, 0, 0, DateTimeKind.Utc);

    public DateTime reportTime => m_propCtrl.GetTime("castle.report_time");

    private string SeenKey => m_uid + "castle_report";

    public bool HasReportTimeKey() => m_propCtrl.GetSubJsonTree("castle")?.HaveProperty("report_time") == true;

    public int GetNewReport() => HasReportTimeKey() ? (int)Math.Abs(Math.Floor((oldTime - reportTime).TotalMinutes)) : 0;

    public void CheckHandele() =>
        m_guideCtrl.SetRedPromptState("castle_report", HasReportTimeKey() && World.Current.Device.Store.GetInt(SeenKey, 0) < GetNewReport());

    /// <summary>The player looks at the list now.</summary>
    public void MarkReportsSeen()
    {
        World.Current.Device.Store.SetInt(SeenKey, GetNewReport());
        CheckHandele();
    }
}
