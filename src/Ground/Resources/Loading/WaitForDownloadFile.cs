/*
 * Gets one URL over HTTP and ends LOADED with the decoded body in text, or ERROR with the reason
 * in m_error. StartLoad does the work in one pass, without a retry; whoever waits watches
 * isLoadOver.
 */
using System.Text;
using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>Fetches one text file.</summary>
public sealed class WaitForDownloadFile(string url) : IWaitForLoad
{
    private static readonly byte[] s_byteOrderMark = [0xEF, 0xBB, 0xBF];

    public string resourceDownUrl { get; } = url;

    public string text { get; private set; } = "";

    public override float progress => m_state == STATE.LOADED ? 1 : 0;

    public override IEnumerator StartLoad()
    {
        Log.Info("WaitForDownloadFile " + resourceDownUrl);
        // Http.Get must run inside the lambda, because the longer time-out holds only during that
        // call.
        HttpOperation request = SlowRequests.Start(() => Http.Get(resourceDownUrl));
        m_state = STATE.LOADING;
        if (!request.IsDone) yield return request;
        if (request.IsSuccess)
        {
            // The text is filled before the state changes, so a waiter that sees LOADED finds it
            // there.
            text = Decode(request.Bytes);
            m_state = STATE.LOADED;
            Log.Info("WaitForDownloadFile OK " + resourceDownUrl);
            yield break;
        }
        string answer = request.End == HttpEnd.Finished ? request.StatusMessage + request.StatusCode : "null resp";
        Fail(answer + SlowRequests.Describe(request));
        Log.Warning($"WaitForDownloadFile error {m_error},{resourceDownUrl}");
    }

    /// <summary>
    /// GetString would keep the mark as a character, so it is skipped by offset: EF BB BF 41 is
    /// decoded from index 3 for 1 byte and gives "A".
    /// </summary>
    private static string Decode(byte[] body) => body.Length > s_byteOrderMark.Length && body.AsSpan().StartsWith(s_byteOrderMark)
        ? Encoding.UTF8.GetString(body, s_byteOrderMark.Length, body.Length - s_byteOrderMark.Length)
        : Encoding.UTF8.GetString(body);
}
