using System.Net;
using System.Net.Sockets;
using Dravo.Server.Content;
using Dravo.Server.Http;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Dravo.Server;

/// <summary>
/// The game server: runs inside the game's own process, in tests (several at once) or as a program of its own. Clients
/// reach it only over HTTP and a socket on the loopback address.
/// </summary>
public sealed class GameServer : IDisposable
{
    private const string PortSetting = "port";

    /// <summary>The record of the longest battle, packed, takes somewhat less.</summary>
    private const int LargestRequest = 2_000_000;

    private readonly GameWorld _world;
    private readonly WebApplication _web;

    private GameServer(GameWorld world, WebApplication web)
    {
        _world = world;
        _web = web;
        Url = web.Services.GetRequiredService<IServer>().Features.GetRequiredFeature<IServerAddressesFeature>().Addresses.First();
    }

    /// <summary>Address of the game's requests, such as "http://127.0.0.1:41730".</summary>
    public string Url { get; }

    /// <summary>The server's time; tests move it.</summary>
    public ServerClock Clock => _world.Clock;

    /// <summary>What was lost since the last time, what the world goes on from, and where the damaged file lies; mostly empty. Players read it before they log in.</summary>
    public string News => _world.Database.News + _world.Database.KeptAs;

    /// <summary>Number of requests that failed through a fault of the server.</summary>
    public int Errors => _world.Log.Errors;

    /// <summary>Told of each refused request and the reason, on a thread of the server.</summary>
    public event Action<string> Refusing
    {
        add => _world.Log.Refusing += value;
        remove => _world.Log.Refusing -= value;
    }

    /// <summary>
    /// The configuration to build into a client, as JSON text: the same as the one to be downloaded and, in addition, the
    /// key of the wire encoding.
    /// </summary>
    public string ClientConfiguration => ServerConfiguration.For(Url, _world.Configuration, withKey: true).ToString();

    internal GameWorld World => _world;

    /// <summary>The same for a server elsewhere that runs with the same content.</summary>
    public static string ConfigurationFor(string url) =>
        ServerConfiguration.For(url, GameContent.At(null).Settings, withKey: true).ToString();

    public static GameServer Start(ServerOptions? options = null)
    {
        GameWorld world = new GameWorld(options ?? new ServerOptions());
        try
        {
            return Listen(world);
        }
        catch
        {
            world.Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        _web.StopAsync(TimeSpan.FromSeconds(2)).GetAwaiter().GetResult();
        ((IDisposable)_web).Dispose();
        _world.Dispose();
    }

    private static GameServer Listen(GameWorld world)
    {
        // The port of the last time, if it is free: packs that a client keeps are known by their address.
        int port = world.Options.Port == 0 ? (int)world.Settings.Number(PortSetting) : world.Options.Port;
        GameServer server;
        try
        {
            server = Listen(world, port);
        }
        catch (CannotStart) when (port != 0 && world.Options.Port == 0)
        {
            server = Listen(world, 0);
        }
        world.Settings.Set(PortSetting, new Uri(server.Url).Port);
        return server;
    }

    private static GameServer Listen(GameWorld world, int port)
    {
        Task ready = Opening.Prepare(world);
        WebApplicationBuilder builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions { ContentRootPath = AppContext.BaseDirectory });
        builder.WebHost.UseKestrelCore().UseSockets(static sockets =>
        {
            // Rules take microseconds, and whatever takes longer is awaited: another thread for each request would cost more than they do.
            sockets.UnsafePreferInlineScheduling = true;
            // All players come back at once when the server has started anew. Whoever finds no place in the line tries again only a second later.
            sockets.Backlog = 4096;
        }).ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LargestRequest;
            kestrel.Listen(IPAddress.Loopback, port);
        });
        builder.Services.AddSingleton<IHostLifetime, UntilDisposed>();
        WebApplication web = builder.Build();
        // The host waits half a minute for sockets that are open.
        web.Lifetime.ApplicationStopping.Register(world.Gateway.Dispose);
        web.UseWebSockets();
        Site site = new Site(world);
        web.Run(site.Serve);
        ready.GetAwaiter().GetResult();
        try
        {
            web.Start();
        }
        catch (Exception refused) when (refused is IOException or SocketException)
        {
            throw CannotStart.OnPort(world.Content, port, refused);
        }
        // Made while the first client still starts: it asks for them, and what others have kept is held against them.
        Task packs = world.Options.IsStage ? Task.CompletedTask : Task.Run(() => world.Packs);
        _ = packs.ContinueWith(_ => Opening.TryNewFiles(world), TaskScheduler.Default);
        return new GameServer(world, web);
    }

    /// <summary>The web host would take the system's signals for itself and leave a game without its server. The program around it hears them.</summary>
    private sealed class UntilDisposed : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
