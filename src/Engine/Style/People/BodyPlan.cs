using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Proportions. The parts are drawn for a human; a plan moves and scales them.</summary>
/// <param name="Head">Frame of everything at the head.</param>
/// <param name="Body">Frame of everything below.</param>
/// <param name="Reach">Size of held things.</param>
public sealed record BodyPlan(SKMatrix Head, SKMatrix Body, float Reach = 1)
{
    /// <summary>The line on which everybody stands.</summary>
    public const float Ground = 161;

    private static readonly BodyPlan s_human = new(SKMatrix.Identity, SKMatrix.Identity);

    private static readonly Dictionary<string, BodyPlan> s_standing = new()
    {
        ["human"] = s_human,
        ["beast"] = s_human,
        ["imp"] = new BodyPlan(Scale(0.98f, 0.98f, 70, 25), Scale(0.8f, 0.74f, Ground), 0.86f),
        ["brute"] = new BodyPlan(Scale(0.86f, 0.86f, 62), Scale(1.42f, 1.1f, Ground), 1.12f),
        ["hopper"] = new BodyPlan(Scale(1.3f, 1.3f, 88, Ground - 88), SKMatrix.Identity),
        ["chest"] = new BodyPlan(Scale(1.15f, 1.15f, 92, Ground - 92), SKMatrix.Identity),
    };

    /// <summary>In a portrait the shoulders are wider, or the head would float in an empty frame.</summary>
    private static readonly Dictionary<string, BodyPlan> s_portrait = new()
    {
        ["human"] = new BodyPlan(SKMatrix.Identity, Scale(1.4f, 1.4f, 68)),
        ["beast"] = new BodyPlan(SKMatrix.Identity, Scale(1.25f, 1.25f, 74)),
        ["imp"] = new BodyPlan(SKMatrix.Identity, Scale(1.4f, 1.4f, 68)),
        ["brute"] = new BodyPlan(Scale(0.92f, 0.92f, 66), Scale(1.75f, 1.5f, 72)),
        ["hopper"] = new BodyPlan(Scale(0.92f, 0.92f, 84), SKMatrix.Identity),
        ["chest"] = new BodyPlan(Scale(0.92f, 0.92f, 90), SKMatrix.Identity),
    };

    public static BodyPlan Find(string name, bool isPortrait)
    {
        return (isPortrait ? s_portrait : s_standing).TryGetValue(name, out BodyPlan? plan)
            ? plan
            : throw new ContentException($"There is no body plan '{name}'.");
    }

    /// <summary>Grows from a point on the middle line, and then sinks.</summary>
    private static SKMatrix Scale(float x, float y, float pivotY, float _sink = 0)
    {
        return SKMatrix.CreateScale(x, y, 50, pivotY).PostConcat(SKMatrix.CreateTranslation(0, _sink));
    }
}
