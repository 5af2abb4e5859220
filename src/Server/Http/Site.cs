using System.Net;
using System.Net.Sockets;
using System.Text;
using Dravo.Server.Content;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.Primitives;

namespace Dravo.Server.Http;

/// <summary>Sorts what arrives over HTTP: requests of the game, sockets, and files to be downloaded.</summary>
internal sealed class Site(GameWorld world)
{
    public const string PackFolder = "packs";
    public const string UpdateFolder = "update";
    public const string GatewayPath = "gateway";

    private const string TextType = "text/plain; charset=utf-8";
    private const string PageType = "text/html; charset=utf-8";
    private const string JsonType = "application/json; charset=utf-8";

    /// <summary>What a payment service sends to a page is shorter.</summary>
    private const int LongestForm = 200_000;

    private static readonly string[] s_wordsOfStatus = ["channel", "status", "version", "url", "force_update"];

    /// <summary>No client waits longer for an answer. Requests that never end would fill the memory.</summary>
    private static readonly TimeSpan s_longestArrival = Patience.Usual * Patience.TimesForBattle;

    private readonly RequestRoad _road = new(world);
    private readonly WireKey _key = world.Content.WireKey;

    public Task Serve(HttpContext context)
    {
        if (Forwarded(context, "X-Forwarded-Proto") is "https") context.Request.Scheme = "https";
        string path = EndpointTable.Normalize(context.Request.Path.Value ?? "");
        if (world.Endpoints.FindPage(path) is { } page) return AnswerPage(context, path, page);
        if (HttpMethods.IsPost(context.Request.Method)) return AnswerRequest(context, path);
        if (path == GatewayPath) return OpenGateway(context);
        return SendFile(context, path);
    }

    private async Task AnswerPage(HttpContext context, string path, Func<PageCall, Task<string>> page)
    {
        HttpRequest request = context.Request;
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LongestForm;
        bool isSent = HttpMethods.IsPost(request.Method);
        // Another site must not press the buttons of our pages.
        if (isSent && request.Headers.Origin is [{ } origin] && origin != UrlOf(context))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        try
        {
            Dictionary<string, string> values = request.Query.ToDictionary(static one => one.Key, static one => one.Value.ToString());
            using CancellationTokenSource patience = new CancellationTokenSource(s_longestArrival);
            if (request.HasFormContentType)
                foreach ((string name, StringValues value) in await request.ReadFormAsync(patience.Token)) values[name] = value.ToString();
            string text = await page(new PageCall(values, isSent, RegionOf(request.Headers.AcceptLanguage.ToString()), LanguageOf(request.Headers.AcceptLanguage.ToString())));
            context.Response.Headers.CacheControl = "no-store";
            await Send(context, text.StartsWith('<') ? PageType : TextType, Encoding.UTF8.GetBytes(text));
        }
        catch (Exception damaged) when (damaged is BadHttpRequestException or InvalidDataException or OperationCanceledException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
        catch (IOException failure) when (!context.Response.HasStarted)
        {
            world.Log.Error(path, failure);
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
        }
    }

    /// <summary>"de-AT,de;q=0.9,en;q=0.8" asks for German.</summary>
    private static Language LanguageOf(string accepted)
    {
        foreach (string wanted in accepted.Split(',').Select(static one => one.Split(';')[0].Trim().ToLowerInvariant()))
        {
            string code = wanted is "zh-tw" or "zh-hk" ? "zh-tw" : wanted.Split('-')[0];
            if (Languages.All.FirstOrDefault(one => one.Code == code && one.IsSupported) is { } known) return known;
        }
        return Languages.Named(Languages.English);
    }

    /// <summary>From "de-AT,de;q=0.9" to "AT".</summary>
    private static string RegionOf(string languages)
    {
        string first = languages.Split(',', ';')[0].Trim();
        return first.LastIndexOf('-') is > 0 and var dash && first.Length == dash + 3 ? first[(dash + 1)..].ToUpperInvariant() : "";
    }

    private async Task AnswerRequest(HttpContext context, string path)
    {
        if (await ReadBody(context) is not { } body)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        try
        {
            await Send(context, TextType, Encoding.ASCII.GetBytes(WireFormat.EncodeReply(await _road.Answer(path, new RequestBody(body) { From = AddressOf(context), SentTo = UrlOf(context) }), _key)));
        }
        catch (IOException failure) when (!context.Response.HasStarted)
        {
            world.Log.Error(path, failure);
            context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            // Who plays on this machine can make room; the client then sends the request again.
            if (!world.Options.ServesTexts && CannotStart.IsDiskFull(failure)) context.Features.GetRequiredFeature<IHttpResponseFeature>().ReasonPhrase = CannotStart.DiskFull;
        }
    }

    /// <summary>
    /// Only programs on this machine can connect. One that passes on what comes from outside says for whom, and how he has come. What others have
    /// written there before it is no proof.
    /// </summary>
    private static string? Forwarded(HttpContext context, string header) =>
        context.Request.Headers[header].ToString() is { Length: > 0 } all ? all[(all.LastIndexOf(',') + 1)..].Trim() : null;

    /// <summary>This server's address as whoever asks knows it.</summary>
    private static string UrlOf(HttpContext context) => $"{context.Request.Scheme}://{context.Request.Host}";

    private string AddressOf(HttpContext context)
    {
        if (Forwarded(context, "X-Forwarded-For") is not { } sender)
        {
            if (!Uri.TryCreate(UrlOf(context), UriKind.Absolute, out Uri? url) || !url.IsLoopback)
                world.Log.Once("The proxy before this server sends no X-Forwarded-For, so all players look like one and keep each other out");
            return $"{context.Connection.RemoteIpAddress}";
        }
        if (!IPEndPoint.TryParse(sender, out IPEndPoint? from)) return "elsewhere";
        // Of the longer addresses each household has as many as it likes; they begin alike.
        return from.AddressFamily == AddressFamily.InterNetworkV6 && !from.Address.IsIPv4MappedToIPv6 ? $"{new IPAddress([.. from.Address.GetAddressBytes()[..8], .. new byte[8]])}" : $"{from.Address}";
    }

    /// <summary>The decoded body of a request; null for anything that no client of ours would send.</summary>
    private async Task<JsonTree?> ReadBody(HttpContext context)
    {
        try
        {
            using CancellationTokenSource patience = new CancellationTokenSource(s_longestArrival);
            IFormCollection form = await context.Request.ReadFormAsync(patience.Token);
            return WireFormat.DecodeRequest(form["data"].ToString(), _key, world.Sessions.IsKnown);
        }
        catch (Exception damaged) when (damaged is IOException or InvalidDataException or InvalidOperationException or OperationCanceledException)
        {
            return null;
        }
    }

    private async Task OpenGateway(HttpContext context)
    {
        string role = context.Request.Headers["Client-Id"].ToString();
        string session = context.Request.Headers["Session-Id"].ToString();
        if (!context.WebSockets.IsWebSocketRequest || !world.Sessions.IsLive(session, role))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        await world.Gateway.Serve(role, context.WebSockets.AcceptWebSocketAsync, context.RequestAborted);
        // Perhaps he came days ago: others read when he was last there. Whoever has entered with another role had left this one by then, unless
        // his game has still asked for news: then he plays there on another machine.
        lock (world.Gate)
        {
            if (world.IsEnding || world.Roles.FindPerson(role) is not { } player) return;
            player.LoginTime = world.Roles.OfAccount(player.Account).Select(static role => role.LoginTime).Where(time => time > player.LoginTime && time > player.LookedIn)
                .Append(world.Clock.UtcNow).Min().AddMilliseconds(-1); // less is not stored
            _ = world.Database.Run(world.Roles.Enter(player));
        }
    }

    private Task SendFile(HttpContext context, string path)
    {
        if (path == "ping") return Send(context, TextType, "ok"u8.ToArray());
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (path.StartsWith(UpdateFolder + "/", StringComparison.Ordinal)) return SendUpdateFile(context, name);
        if (path.StartsWith(PackFolder + "/", StringComparison.Ordinal)) return SendPackFile(context, name);
        return NotFound(context);
    }

    private Task SendUpdateFile(HttpContext context, string name) => name switch
    {
        "server.json" => Send(context, JsonType, Encoding.UTF8.GetBytes(
            ServerConfiguration.For(UrlOf(context), world.Configuration, withKey: false).ToString())),
        "notice.txt" => Send(context, TextType, Encoding.UTF8.GetBytes(Notice())),
        _ => NotFound(context),
    };

    /// <summary>What stands in the file, but first what this server has to say itself.</summary>
    private string Notice()
    {
        string file = Path.Combine(world.Content.Folder, "server", "notice.txt");
        string text = File.Exists(file) ? File.ReadAllText(file) : ""; // some editors put a new one in its place
        foreach (string line in text.Split('\n', StringSplitOptions.TrimEntries))
            if (line.StartsWith('{') && FaultOfStatus(line) is { } fault) world.Log.Once($"server/notice.txt: no game {fault}, so everybody may get in: {line}");
        if (world.Database.News is not { Length: > 0 } news) return text;
        // Where files lie is nobody's business elsewhere.
        if (!world.Options.ServesTexts) news += world.Database.KeptAs;
        int first = text.IndexOf("---", StringComparison.Ordinal);
        return text.Insert(first < 0 ? text.Length : first, $"---English\nAbout this world\n{news}\n");
    }

    private static string? FaultOfStatus(string line) =>
        !(JsonText.TryDeserializeObject(line, out object? read) && read is JsonTree record) ? "can read this line"
        : record.GetKeys().Except(s_wordsOfStatus).FirstOrDefault() is { } strange ? $"knows \"{strange}\""
        : null;

    private Task SendPackFile(HttpContext context, string name)
    {
        if (name.EndsWith("_update.json", StringComparison.Ordinal))
            return Send(context, JsonType, Encoding.UTF8.GetBytes(world.Packs.Manifest));
        if (world.Packs.Find(name) is not { } pack) return NotFound(context);
        // The name changes with the content, so what was fetched once stays right.
        context.Response.Headers.CacheControl = "public, max-age=31536000, immutable";
        return Send(context, "application/zip", pack);
    }

    private static Task Send(HttpContext context, string type, byte[] content)
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = content.Length;
        return context.Response.Body.WriteAsync(content, 0, content.Length);
    }

    private static Task NotFound(HttpContext context)
    {
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }
}
