using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>Downloads may take longer than game requests. A request keeps the time-out with which it was made.</summary>
internal static class SlowRequests
{
    private static readonly TimeSpan s_timeout = TimeSpan.FromSeconds(180);

    public static T Start<T>(Func<T> start)
    {
        TimeSpan usual = Http.RequestTimeout;
        Http.RequestTimeout = s_timeout;
        try
        {
            return start();
        }
        finally
        {
            Http.RequestTimeout = usual;
        }
    }

    /// <summary>What became of a request that brought no usable answer.</summary>
    public static string Describe(HttpOperation request) => request.End switch
    {
        HttpEnd.Finished => "Request Finished Successfully!\n" + request.Text,
        HttpEnd.Error => "Request Finished with Error! " + (request.Exception is { } e ? $"{e.Message}\n{e.StackTrace}" : "No Exception"),
        HttpEnd.Aborted => "Request Aborted!",
        HttpEnd.ConnectTimedOut => "Connection Timed Out!",
        HttpEnd.TimedOut => "Processing the request Timed Out!",
        _ => "",
    };
}
