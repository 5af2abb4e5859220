namespace Dravo.Client;

/// <summary>What the animated bars share.</summary>
internal static class BarParts
{
    private const float Reached = 0.0001f;

    /// <summary>Moves a value towards its target, never past it. False when it is there already.</summary>
    public static bool Step(ref float value, float target, float speed)
    {
        float distance = MathF.Abs(target - value);
        if (distance < Reached) return false;
        value += (target - value) * Math.Clamp(speed * World.Current.Clock.DeltaTime / distance, 0, 1);
        return true;
    }

    public static void SetText(XUIBehaviour bar, string name, string text)
    {
        if (bar.xSubObject(name) is not { } label) return;
        label.SetActive(true);
        if (label.GetComponentInChildren<Label>() is { } shown) shown.Text = text;
    }

    /// <summary>By name for bars made of sprites; those of the style kit have their own hues.</summary>
    public static void SetColor(XUIBehaviour bar, string colorName)
    {
        if (bar.Object.Find("Foreground")?.GetComponent<SpriteWidget>() is { } sprite) sprite.SetSpriteName("Bar_" + colorName);
        else if (bar.Object.GetComponentInChildren<Slider>() is { } slider) slider.Hue = SliderHues.Of(colorName);
    }
}
