/*
 * Fills the layout with widgets, mostly cloned from templates. AddStyled looks a key up in the
 * style and hands the template's name to AddTemplate, which creates the object, registers its
 * widget through __AddWidget and returns the wanted component. The public methods add texts,
 * sprites, buttons and gaps on top of that and return the layout itself, so calls can be chained.
 * An out parameter is null when the template or the component is missing, so callers must check
 * it.
 */
namespace Dravo.Client;

/// <summary>Texts, pictures and buttons. The style names their templates; what has no template is left out.</summary>
public sealed partial class XLayout
{
    private const string LabelStyle = "lbl_style";

    public XLayout AddWidget(string widget_style, out Widget? widget)
    {
        widget = AddStyled<Widget>(widget_style);
        return this;
    }

    public XLayout AddText(string text, out Label? label) => AddText(text, "", out label);

    public XLayout AddText(string text, string lbl_style = "") => AddText(text, lbl_style, out _);

    public XLayout AddText(string text, string lbl_style, out Label? label)
    {
        // An empty style falls back to the common label key.
        label = AddStyled<Label>(lbl_style.Length > 0 ? lbl_style : LabelStyle);
        if (label is not null) Write(label, __AddBBCode(text));
        return this;
    }

    public XLayout AddTextKey(string key, out Label? label) => AddText(Localization.Get(key), out label);

    public XLayout AddTextKey(string key, string lbl_style = "") => AddText(Localization.Get(key), lbl_style);

    public XLayout AddTextKey(string key, string lbl_style, out Label? label) => AddText(Localization.Get(key), lbl_style, out label);

    public XLayout AddAtlasSprite(string name) => AddAtlasSprite(name, out _);

    public XLayout AddAtlasSprite(string name, out SpriteWidget sprite)
    {
        // Built in code without a template, which is why this sprite is not nullable; it takes
        // over the parent's layer.
        SceneObject made = new SceneObject(name, Object) { Layer = Object.Layer };
        sprite = made.AddComponent<SpriteWidget>();
        sprite.SetSpriteNameAndAdjust(name);
        __AddWidget(sprite);
        return this;
    }

    public XLayout AddSprite(string sprite_style) => AddSprite(sprite_style, out _);

    public XLayout AddSprite(string sprite_style, out SpriteWidget? sprite)
    {
        sprite = AddStyled<SpriteWidget>(sprite_style);
        return this;
    }

    public XLayout Add2DSprite(string sprite_style, out SpriteWidget? sprite) => AddSprite(sprite_style, out sprite);

    public XLayout AddButton(string textKey, out Button? button)
    {
        button = AddStyled<Button>("btn_style");
        // Takes a localization key, unlike AddText, which takes the finished text.
        button?.SetTextKey(textKey);
        return this;
    }

    public XLayout AddButton(string textKey, Action callback)
    {
        AddButton(textKey, out Button? button);
        button?.SetListener(callback);
        return this;
    }

    /// <param name="style">The template itself.</param>
    public XLayout AddStyleButton(string style, out Button? button)
    {
        // Skips the lookup in the style that AddStyled makes.
        button = AddTemplate<Button>(style);
        return this;
    }

    /// <summary>Any widget, by its template.</summary>
    public XLayout AddStyleWidget(string template, out Widget? widget)
    {
        widget = AddTemplate<Widget>(template);
        return this;
    }

    public XLayout AddWorldResourcePanel(string style, out Widget? panel) => AddWidget(style, out panel);

    public XLayout AddWorldBuildPanel(string style, out Widget? panel) => AddWidget(style, out panel);

    public XLayout AddEmptyRow(int height) => AddGap(0, height);

    public XLayout AddEmptyWidthRow(int width) => AddGap(width, 0);

    public XLayout AddSeperateBar(string name, int width, int height)
    {
        // The row is there for its height; if the sprite is missing, an empty row of that height
        // remains.
        XLayout row = AddHorizontal().SetMinSize(0, height);
        row.AddSprite(name, out SpriteWidget? bar);
        if (bar is not null) bar.Width = width;
        return this;
    }

    /// <summary>A label is as large as its text, so that rows are no higher and cells no wider than they must be.</summary>
    private void Write(Label label, string text)
    {
        // Must come before measuring, because the printed size follows the font.
        if (font_size > 0) label.FontSize = font_size;
        (label.Wrap, label.Width, label.Text) = (false, int.MaxValue / 2, text);
        // With wrapping off and a width practically without limit, this is the natural size of the
        // text. Only the width is then cut to the maximum; the height stays that of the unwrapped
        // text.
        Vector2 size = label.PrintedSize;
        (label.Width, label.Height) = ((int)MathF.Min(size.X, max_size.X), (int)size.Y);
    }

    private XLayout AddGap(int width, int height)
    {
        // A gap is an empty inner layout that its minimum size holds open.
        AddHorizontal().SetMinSize(width, height);
        return this;
    }

    /// <summary>Adds the template that the style names by this key; none when it names none.</summary>
    internal T? AddStyled<T>(string key) where T : class => AddTemplate<T>(css(key).GetString(key));

    private T? AddTemplate<T>(string template) where T : class
    {
        // An empty name or a template that cannot be made ends here, before anything is
        // registered.
        if (template.Length == 0 || XStyleMgr.AddWidget(Object, template) is not { } made) return null;
        if (made.GetComponent<Widget>() is not { } widget) return null;
        // Brought up to date before the layout takes it in.
        widget.UpdateLayout();
        __AddWidget(widget);
        // The layout arranges the root widget, while the caller may get a component from deeper
        // inside, such as the label of a framed text.
        return made.GetComponentInChildren<T>();
    }
}
