using Dravo.Engine.Reading;
using Dravo.Engine.Sound;

namespace Dravo.Client;

/// <summary>
/// What is heard of what happens outside of battles. The file content/sound/moments.json says which sound or piece of music
/// belongs to a button, a screen, an answer of the server or a piece of news; what isn't in it makes no sound.
/// </summary>
public static class Moments
{
    private static readonly Dictionary<string, Dictionary<string, string>> s_sounds =
        JsonFile.Read<Dictionary<string, Dictionary<string, string>>>(ContentFolder.At("sound", "moments.json"), Log.Error);

    public static void Pressed(SceneObject widget)
    {
        string kind = widget.Parent?.GetComponent<UIToggleEx>() is not null ? "tab" : widget.Name.ToLowerInvariant();
        if (!Play("pressed", kind)) Play("pressed", "button");
    }

    public static bool Opened(string screen) => Play("opened", screen);

    /// <summary>For a page that tells both: the music of a fight must not go on behind its end.</summary>
    public static void Ended(bool isWon) => Play("ended", isWon ? "won" : "lost");

    /// <param name="url">The question that the server has answered.</param>
    public static void Answered(string url) => Play("answered", url.TrimStart('/'));

    public static void Refused() => Play("answered", "refused");

    public static void Heard(string news) => Play("heard", news);

    private static bool Play(string kind, string what)
    {
        if (s_sounds.GetValueOrDefault(kind)?.GetValueOrDefault(what) is not { } sound) return false;
        if (ResourceManager.LoadAudioClip(sound) is { IsMusic: true } piece) GlobalManager.instance.GoOnWith(piece);
        else UIMgr.instance.PlaySound(sound);
        return true;
    }
}
