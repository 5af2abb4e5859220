using System.Globalization;
using System.Text.RegularExpressions;
using Dravo.Engine.Style;

namespace Dravo.Tests.Support;

/// <summary>What a player has read on some screens, and which price he knows by that.</summary>
internal sealed partial class ReadTexts
{
    private const int TextsOfDialog = 12;

    private static readonly SpriteNames s_names = SpriteNames.Read(ContentFolder.At("style", "sprites.json"));

    private readonly List<(string Text, Vector2 At)> _texts = [];
    private readonly List<(string Picture, Vector2 At)> _pictures = [];

    public void Read(SceneObject screen)
    {
        // A small dialog is about one matter: all that it says belongs together.
        bool isSmall = screen.GetComponentsInChildren<Label>().Count <= TextsOfDialog;
        foreach (Widget widget in screen.GetComponentsInChildren<Widget>())
        {
            // What he has is no price.
            if (widget.Object.GetComponentInParent<XResourceBar>() is not null) continue;
            Vector3 middle = (widget.WorldCorners[0] + widget.WorldCorners[2]) / 2;
            Vector2 at = isSmall ? Vector2.Zero : new(middle.X, middle.Y);
            if (widget is Label { Text.Length: > 0 } label) _texts.Add((label.Text, at));
            if ((widget as SpriteWidget)?.Sprite is { Length: > 0 } sprite) _pictures.Add((s_names.Find(sprite) ?? sprite, at));
            if ((widget as XSpriteTexture)?.SpriteName is { Length: > 0 } texture) _pictures.Add((s_names.Find(texture) ?? texture, at));
        }
    }

    /// <summary>A price stands beside the picture of the currency or thing, or in words; whoever uses one thing has seen it.</summary>
    public bool Tells(string good, int amount)
    {
        string icon = Goods.IconOf(good), picture = s_names.Find(icon) ?? icon, name = Goods.NameOf(good);
        List<Vector2> shown = [.. from one in _pictures where one.Picture == picture select one.At, .. from one in _texts where one.Text == name select one.At];
        bool isThing = Goods.CurrencyOf(good) is null;
        return (isThing && amount == 1 && shown.Count > 0)
            || _texts.Exists(text => Says(text.Text, good, amount) && (text.Text.Contains(name.TrimEnd('s'), StringComparison.OrdinalIgnoreCase) || shown.Exists(at => IsBeside(at, text.At))));
    }

    /// <summary>A question may name the sum of different things.</summary>
    public bool TellsSum(int amount) => _texts.Exists(text => text.Text.Contains('?') && Says(text.Text, "", amount));

    [GeneratedRegex(@"\[[0-9a-fA-F]{6}\]|\[-\]")]
    private static partial Regex Colour();

    public override string ToString() => string.Join(" | ", _texts.Select(static text => text.Text));

    /// <summary>In the same line, or just below; in the units of a design.</summary>
    private static bool IsBeside(Vector2 what, Vector2 number) =>
        Vector2.Abs(number - what) is var away && ((away.X < 320 && away.Y < 30) || (away.X < 60 && away.Y < 80));

    /// <summary>Of what one has and what it takes, the second number counts. A fight takes the rest of its stamina when it is won.</summary>
    private static bool Says(string text, string good, int amount)
    {
        string price = Colour().Replace(text, "").Trim('(', ')');
        price = price[(price.IndexOf('/') + 1)..];
        if (good == "stamina" && int.TryParse(price, NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out int whole)) return whole >= amount;
        return price.Split(' ', '×', '?').Any(word => word.TrimEnd('.', ',') is var number && (number == WidgetEx.Digits(amount) || number == LocalizationMgr.FormatNumber(amount) || number == LocalizationMgr.FormatPrice(amount)));
    }
}
