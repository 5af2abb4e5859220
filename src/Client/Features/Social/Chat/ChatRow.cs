using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>A message in a list of the chat.</summary>
internal static class ChatRow
{
    /// <summary>After so many seconds the ages of messages have changed.</summary>
    public const float Minute = 60;

    /// <summary>Less than the height of a row.</summary>
    private const float NearEnd = 40;

    /// <summary>A list follows the talk while its end is in view. Who reads further up stays there, until he says something himself.</summary>
    public static XList.AUTO_SCROLL_MODE ModeOf(ScrollView view, List<JsonTree> news)
    {
        if (news.Exists(IsOwn)) return XList.AUTO_SCROLL_MODE.LAST;
        (float place, float share) = view.Progress(isHorizontal: false);
        float below = (1 - place) * (1 - share) / share * view.Panel.FinalClip.Size.Y;
        return below > NearEnd ? XList.AUTO_SCROLL_MODE.NONE : XList.AUTO_SCROLL_MODE.LAST;
    }

    public static void Fill(Widget row, JsonTree message, DateTime now)
    {
        string uid = message.GetString("uid");
        bool isOwn = IsOwn(message);
        string picture = message.GetString("img");
        row.GetWidget<Label>("time")!.Text = XDateEx.GetLoginTimeDesc(now, message.GetTime("time"));
        row.Object.FindSubObjectRecursive("head")!.SetActive(uid.Length > 0);
        row.Object.FindSubObjectRecursive("sign")!.SetActive(uid.Length == 0);
        if (uid.Length > 0) row.GetWidget<XSpriteTexture>("head/Icon")!.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(message.GetString("head_id")));
        else row.GetWidget<SpriteWidget>("sign")!.SetSpriteName(picture.Length > 0 ? picture : "command:Bullhorn");
        string reader = message.GetString("to");
        row.GetWidget<Label>("name")!.Text = MarkedText.Escape(message.GetString("name") + (reader.Length > 0 ? $" → {reader}" : ""));
        Label words = row.GetWidget<Label>("words")!;
        string said = MarkedText.Escape(message.GetString("words"));
        words.Text = uid.Length > 0 ? MarkedText.Alone(said) : said;
        row.IsSelected = isOwn;
        row.Object.SetListener(() =>
        {
            if (uid.Length > 0 && !isOwn) UIChatTarget.Show(message);
        });
    }

    private static bool IsOwn(JsonTree message) =>
        message.GetString("uid") is { Length: > 0 } uid && uid == GlobalManager.main_actor!.GetPropController()!.GetString("uid");
}
