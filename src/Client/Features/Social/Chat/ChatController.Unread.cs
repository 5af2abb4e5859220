namespace Dravo.Client;

/// <summary>How much of the talk the player has not seen yet, also of what was said while he was away.</summary>
public sealed partial class ChatController
{
    /// <summary>The channels in which somebody speaks to the player.</summary>
    internal static readonly string[] Spoken = ["world", System, Guild, Private];

    /// <summary>The private words up to which the player has answered, perhaps on another device.</summary>
    private const string Answered = "chat.private_read";

    private static KeyValueStore Store => World.Current.Device.Store;

    public int GetUnread(string channel)
    {
        string own = m_propCtrl.GetString("uid");
        int seen = Math.Max(Store.GetInt(SeenKey(channel)), channel == Private ? m_propCtrl.GetInt(Answered) : 0);
        return m_chats[channel].Count(line => line.GetInt("sn") > seen && line.GetString("uid") != own);
    }

    /// <summary>The player looks at a channel now.</summary>
    public void MarkRead(string channel)
    {
        // He has also seen that nobody has spoken yet.
        Store.SetInt(SeenKey(channel), m_chats[channel].Select(static line => line.GetInt("sn")).DefaultIfEmpty().Max());
        SetHasNewMessage(channel, false);
    }

    private string SeenKey(string channel) => $"{m_propCtrl.GetString("uid")}chat.{channel}";

    /// <summary>What was said before somebody came for the first time is no news to him, unless it was said to him alone.</summary>
    private void CountUnread(bool isFirst)
    {
        foreach (string channel in Spoken)
        {
            if (isFirst && channel != Private && !Store.Has(SeenKey(channel))) MarkRead(channel);
            SetHasNewMessage(channel, GetUnread(channel) > 0);
        }
    }
}
