/*
 * Answers HTTP requests out of a dictionary in memory, so that a test can tell which files its
 * client fetched. The constructor starts a loop that takes one request after another, while Add
 * may still put files in and Asked collects the paths. Dispose closes the listener, which ends the
 * loop through the exception of the pending wait.
 */
using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Text;

namespace Dravo.Tests.Support;

/// <summary>Serves a few files over HTTP on the loopback address and counts who asks.</summary>
public sealed class FileServer : IDisposable
{
    private readonly HttpListener _listener;
    private readonly ConcurrentDictionary<string, byte[]> _files = new();

    public FileServer()
    {
        (_listener, Url) = Loopback.Listen();
        _ = Serve();
    }

    public string Url { get; }

    public ConcurrentQueue<string> Asked { get; } = new();

    /// <summary>
    /// AbsolutePath begins with a slash, so the key does too: "a.zip" is served at /a.zip and noted
    /// as a.zip. Adding a path again replaces its bytes.
    /// </summary>
    public void Add(string path, byte[] bytes) => _files["/" + path] = bytes;

    /// <summary>A zip archive of texts.</summary>
    public static byte[] Zip(params (string Name, string Text)[] entries)
    {
        using MemoryStream bytes = new MemoryStream();
        // The archive writes its directory when disposed of, so this block must end before the
        // bytes are copied.
        using (ZipArchive zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
            foreach ((string name, string text) in entries)
            {
                using Stream stream = zip.CreateEntry(name).Open();
                stream.Write(Encoding.UTF8.GetBytes(text));
            }
        return bytes.ToArray();
    }

    public void Dispose() => _listener.Close();

    private async Task Serve()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await _listener.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            string path = context.Request.Url!.AbsolutePath;
            // Noted before the answer goes out, and for a 404 as well.
            Asked.Enqueue(path[1..]);
            if (_files.TryGetValue(path, out byte[]? bytes)) await context.Response.OutputStream.WriteAsync(bytes);
            else context.Response.StatusCode = 404;
            context.Response.Close();
        }
    }
}
