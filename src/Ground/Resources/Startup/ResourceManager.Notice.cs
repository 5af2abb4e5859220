using System.Text;

namespace Dravo.Client;

/// <summary>What the makers have to say before the login: whether the game is open, which client is the newest, the news.</summary>
public sealed partial class ResourceManager
{
    /// <summary>The notice file's line for our channel.</summary>
    public static JsonTree statusCfg { get; private set; } = new();

    /// <summary>"title" and "content"; empty when there is no news.</summary>
    public static JsonTree notice { get; private set; } = new();

    public static IEnumerator DownloadUpdateNotice()
    {
        if (s_serverNoticeUrl.Length == 0)
        {
            yield return "ok";
            yield break;
        }
        WaitForDownloadFile job = DownloadFile($"{s_serverNoticeUrl}/notice.txt?n={XUtil.GetUnixTimeStamp()}");
        s_curStartStage = job;
        while (!job.isLoadOver) yield return job;
        if (job.state != IWaitForLoad.STATE.ERROR)
        {
            JsonTree result = ParseNotice([.. job.text.ReplaceLineEndings("\n").Split('\n')]);
            notice = result.GetSubJsonTree("notice")!;
            statusCfg = result.GetSubJsonTree("statusCfg")!;
        }
        yield return job.error;
    }

    /// <summary>
    /// Lines of "{…}" are status records of the channels, "---Language" opens a notice: a title, then its text. A notice is
    /// known by its language only when the next "---" closes it; else the first one serves everybody.
    /// </summary>
    public static JsonTree ParseNotice(List<string> lines)
    {
        string channel = clientConfig.GetString("channel");
        JsonTree status = new JsonTree();
        JsonTree current = new();
        JsonTree? first = null, chosen = null;
        StringBuilder content = new System.Text.StringBuilder();
        string? language = null;
        bool expectTitle = true;
        foreach (string line in lines)
        {
            if (line.StartsWith('{'))
            {
                if (JsonTree.Parse(line) is { } record && record.GetString("channel") == channel) status = record;
            }
            else if (line.StartsWith("---", StringComparison.Ordinal))
            {
                if (language is not null)
                {
                    current.SetString("content", content.ToString());
                    if (language == LocalizationMgr.language)
                    {
                        chosen = current;
                        break;
                    }
                    first ??= current;
                    current = new JsonTree();
                }
                content.Clear();
                language = line[3..];
                expectTitle = true;
            }
            else if (language is not null)
            {
                if (expectTitle) current.SetString("title", line);
                else content.Append(line).Append('\n');
                expectTitle = false;
            }
        }
        if (language is not null && chosen is null) current.SetString("content", content.ToString());
        return JsonTree.Create("notice", chosen ?? first ?? current, "statusCfg", status);
    }
}
