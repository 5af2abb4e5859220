using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Finds sprites by name, hands out the rows of the style table, and lends widgets made from the style templates.</summary>
public static class XStyleMgr
{
    private const string TemplateFolder = "cssRoot/";

    /// <summary>The atlas that holds a sprite. All of ours are painted into one, so this only tells whether there is one.</summary>
    public static string? GetAtlas(string? spriteName) => string.IsNullOrEmpty(spriteName) ? null : "ui";

    public static bool CheckSpriteName(string name) => UiRoot.Current?.HasSprite(name) ?? ConfigManager.GetString("Atlas", name, "").Length > 0;

    public static Sprite? GetSprite(string spriteName) => UiRoot.Current?.FindSprite(spriteName);

    public static JsonTree? GetCSS(string name) => ConfigManager.GetConfig("css", name);

    public static SceneObject? AddWidget(SceneObject? parent, string template_name) =>
        UIObjectPool.instance.Allocate(parent, template_name.StartsWith(TemplateFolder, StringComparison.Ordinal) ? template_name : TemplateFolder + template_name);

    public static T? AddWidget<T>(SceneObject? parent, string template_name) where T : class =>
        AddWidget(parent, template_name)?.GetComponent<T>();

    public static void DestroyWidget(SceneObject ui)
    {
        if (ui.GetComponent<Widget>() is { } widget) widget.Alpha = 1;
        UIObjectPool.instance.Free(ui);
    }
}
