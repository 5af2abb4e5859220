/*
 * Takes the place of a real browser by hooking the static WebPages.Opener, keeps the page that the
 * game wants opened, and reads or posts to it over HTTP until Dispose removes the hook.
 */
namespace Dravo.Tests.Payments;

/// <summary>The player's browser: keeps the page that the game has opened, and presses its buttons.</summary>
internal sealed class Browser : IDisposable
{
    private readonly HttpClient _http = new();

    /// <summary>
    /// The assignment stores the page, and the comparison reports success unless it was null.
    /// </summary>
    public Browser() => WebPages.Opener = page => (Page = page) is not null;

    public Uri? Page { get; set; }

    public string Read(Uri? page = null) => _http.GetStringAsync(page ?? Page).GetAwaiter().GetResult();

    /// <param name="answer">"pay" or "cancel".</param>
    public string Press(string answer, Uri? page = null)
    {
        page ??= Page!;
        using HttpRequestMessage pressed = new HttpRequestMessage(HttpMethod.Post, page)
        {
            Content = new FormUrlEncodedContent([KeyValuePair.Create("answer", answer)]),
            Headers = { { "Origin", page.GetLeftPart(UriPartial.Authority) } },
        };
        using HttpResponseMessage reply = _http.Send(pressed);
        // The status is not checked, so a refusal comes back as text, whereas Read throws on an
        // error status.
        return reply.Content.ReadAsStringAsync().GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        WebPages.Opener = null;
        _http.Dispose();
    }
}
