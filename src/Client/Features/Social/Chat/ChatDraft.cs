namespace Dravo.Client;

/// <summary>
/// Words that the player has begun, or that the server hasn't got yet, are there again when the game had to fetch something new: where they were, and for
/// nobody else than before.
/// </summary>
internal sealed class ChatDraft(XUI screen)
{
    private readonly string m_place = $"{GlobalManager.main_actor!.GetPropController()!.GetString("uid")}.{screen.uiName}.words";

    private static KeyValueStore Store => World.Current.Device.Store;

    /// <summary>"words" and what was kept with them.</summary>
    public JsonTree Read() => Store.GetText(m_place) is { Length: > 0 } text ? JsonTree.Parse(text) ?? JsonTree.Empty : JsonTree.Empty;

    /// <param name="partner">Whom private words are for; what he has written stays out of it.</param>
    public void Keep(string words, string channel = "", JsonTree? partner = null)
    {
        JsonTree? reader = JsonTree.IsNullOrEmpty(partner) ? null : JsonTree.Create("uid", partner.GetString("uid"), "name", partner.GetString("name"));
        Store.SetText(m_place, words.Length == 0 ? "" : JsonTree.Create("words", words, "channel", channel, "partner", reader).ToString());
    }

    /// <summary>They have arrived. The player may have begun others by now.</summary>
    public void Forget(string words)
    {
        if (Read().GetString("words") == words) Keep("");
    }
}
