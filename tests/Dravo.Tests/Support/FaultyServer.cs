using System.Net;
using Dravo.Engine.Net;
using Dravo.Server.Content;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Hosting;

namespace Dravo.Tests.Support;

/// <summary>What can go wrong between a client and its server.</summary>
internal enum Fault
{
    /// <summary>The request never arrives.</summary>
    LostRequest,

    /// <summary>The request is carried out, but the connection breaks before the reply.</summary>
    LostReply,

    /// <summary>The reply ends half way.</summary>
    CutOff,

    /// <summary>The reply is there and has nothing in it.</summary>
    Empty,

    /// <summary>The reply is whole but can't be deciphered.</summary>
    Undecipherable,

    /// <summary>The reply is plain text, as from a proxy that has its own opinion.</summary>
    PlainText,

    /// <summary>The server says that it can't answer now.</summary>
    Unavailable,
}

/// <summary>
/// Stands between a client under test and a real server, and spoils as many of the next requests as it is told to.
/// Give the client <see cref="Url"/> as its server address. Requests that aren't spoilt pass unchanged.
/// </summary>
internal sealed class FaultyServer : IDisposable
{
    private readonly HttpClient _http = new();
    private readonly Queue<Fault> _faults = new();
    private readonly string _realUrl;
    private readonly int _port;
    private WebApplication? _web;
    private XRandom _chance = new(1);
    private double _share;

    public FaultyServer(string realUrl)
    {
        _realUrl = realUrl;
        _port = Loopback.FreePort();
        Answer();
    }

    public string Url => $"http://127.0.0.1:{_port}";

    /// <summary>How long each reply is held back; longer than the client waits, it counts as none.</summary>
    public TimeSpan Delay { get; set; }

    /// <summary>The replies to requests that come now wait until this has ended; others can overtake them.</summary>
    public Task Held { get; set; } = Task.CompletedTask;

    /// <summary>Spoils only requests to paths that contain this.</summary>
    public string Aim { get; set; } = "";

    /// <summary>Gets each path; the answer is the code with which the server seems to refuse it, or null.</summary>
    public Func<string, string?> Refusal { get; set; } = static _ => null;

    /// <summary>Number of requests that reached the real server.</summary>
    public int Passed { get; private set; }

    /// <summary>Spoils the next requests, each in the given way.</summary>
    public void Spoil(params Fault[] faults)
    {
        lock (_faults)
            foreach (Fault fault in faults) _faults.Enqueue(fault);
    }

    /// <summary>Spoils this share of all requests from now on, each in any way.</summary>
    public void SpoilByChance(double share, int seed)
    {
        lock (_faults) (_share, _chance) = (share, new XRandom((uint)seed));
    }

    /// <summary>All faults, a closed port and a reply that comes too late: how each begins and how it ends.</summary>
    public IEnumerable<(string Name, Action Break, Action Mend)> WaysToFail()
    {
        TimeSpan patience = Http.RequestTimeout;
        yield return ("refused port", Refuse, Answer);
        yield return ("late reply", () => (Delay, Http.RequestTimeout) = (TimeSpan.FromSeconds(0.8), TimeSpan.FromSeconds(0.2)),
            () => (Delay, Http.RequestTimeout) = (TimeSpan.Zero, patience));
        foreach (Fault fault in Enum.GetValues<Fault>()) yield return ($"{fault}", () => Spoil(fault), static () => { });
    }

    /// <summary>Closes the port: whoever knocks is turned away.</summary>
    public void Refuse()
    {
        _web?.StopAsync().GetAwaiter().GetResult();
        (_web as IDisposable)?.Dispose();
        _web = null;
    }

    /// <summary>Opens the port again.</summary>
    public void Answer()
    {
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, _port));
        _web = builder.Build();
        _web.Run(Serve);
        _web.Start();
    }

    public void Dispose()
    {
        Refuse();
        _http.Dispose();
    }

    private async Task Serve(HttpContext context)
    {
        if (Refusal($"{context.Request.Path}".Trim('/')) is { } code)
        {
            await context.Response.WriteAsync(WireFormat.EncodeReply(JsonTree.Create("errorCode", code), GameContent.At(null).WireKey));
            return;
        }
        Fault? fault = $"{context.Request.Path}".Contains(Aim) ? NextFault() : null;
        if (fault == Fault.LostRequest)
        {
            context.Abort();
            return;
        }
        Task held = Held;
        var (status, reply) = await Forward(context.Request);
        await held;
        await Task.Delay(Delay);
        context.Response.StatusCode = fault == Fault.Unavailable ? StatusCodes.Status503ServiceUnavailable : status;
        await Write(context, fault, reply);
    }

    private Fault? NextFault()
    {
        lock (_faults)
        {
            if (_faults.TryDequeue(out Fault next)) return next;
            return _chance.value < _share ? (Fault)_chance.GetRangedInt(0, Enum.GetValues<Fault>().Length - 1) : null;
        }
    }

    private async Task<(int Status, byte[] Reply)> Forward(HttpRequest request)
    {
        using HttpRequestMessage passed = new HttpRequestMessage(new HttpMethod(request.Method), $"{_realUrl}{request.Path}{request.QueryString}");
        passed.Headers.Host = request.Host.Value; // the server names its files by the address at which it is asked
        if (HttpMethods.IsPost(request.Method))
        {
            passed.Content = new StreamContent(request.Body);
            passed.Content.Headers.TryAddWithoutValidation("Content-Type", request.ContentType);
        }
        using HttpResponseMessage response = await _http.SendAsync(passed);
        Passed++;
        return ((int)response.StatusCode, await response.Content.ReadAsByteArrayAsync());
    }

    private static async Task Write(HttpContext context, Fault? fault, byte[] reply)
    {
        switch (fault)
        {
            case null: await context.Response.Body.WriteAsync(reply); break;
            case Fault.LostReply: context.Abort(); break;
            case Fault.CutOff:
                context.Response.ContentLength = reply.Length;
                await context.Response.Body.WriteAsync(reply.AsMemory(0, reply.Length / 2));
                await context.Response.Body.FlushAsync();
                context.Abort();
                break;
            case Fault.Undecipherable: await context.Response.WriteAsync(Convert.ToBase64String(new byte[64])); break;
            case Fault.PlainText: await context.Response.WriteAsync("<html>Please log in to the guest network.</html>"); break;
            case Fault.Empty or Fault.Unavailable: break;
        }
    }
}
