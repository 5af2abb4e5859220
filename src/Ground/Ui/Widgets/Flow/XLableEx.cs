namespace Dravo.Client;

/// <summary>Opens the link that is clicked in its label.</summary>
public sealed class XLableEx : XUIBehaviour
{
    /// <summary>Texts come from other players, too, so only web pages open.</summary>
    [Message]
    public void OnClick()
    {
        if (Object.GetComponent<Label>()?.LinkAt(Touch.Current!.WorldPosition) is not { Length: > 0 } link) return;
        if (link.StartsWith("http://", StringComparison.OrdinalIgnoreCase) || link.StartsWith("https://", StringComparison.OrdinalIgnoreCase)) WebPages.Open(link);
        else Log.Warning("not a web page: " + link);
    }
}
