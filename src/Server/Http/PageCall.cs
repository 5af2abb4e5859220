namespace Dravo.Server.Http;

/// <summary>Somebody at an address of this server, with the values of the address and of the form that he has sent.</summary>
/// <param name="IsSent">He has pressed a button of the page, not only opened it.</param>
/// <param name="Region">The country of the browser's first language, such as "DE"; empty when it tells none.</param>
/// <param name="Language">The first of the game's languages that the browser asks for.</param>
internal sealed record PageCall(IReadOnlyDictionary<string, string> Values, bool IsSent, string Region, Language Language)
{
    public string this[string name] => Values.GetValueOrDefault(name, "");

    public bool Has(string name) => Values.ContainsKey(name);
}
