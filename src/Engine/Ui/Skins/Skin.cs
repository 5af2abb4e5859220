using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>What a look needs to know of its widget to draw it.</summary>
public readonly record struct SkinState(ButtonState Button, bool IsSelected = false, bool IsGrey = false);

/// <summary>How a kind of widget appears: its picture from the style kit and the room it needs. Templates name it, never colours.</summary>
public sealed record Skin(Action<StyleKit, Box, SkinState>? Paint)
{
    /// <summary>Between the frame and the content.</summary>
    public Edges Padding { get; init; }

    /// <summary>The least size; also the natural one of a widget without content.</summary>
    public Vector2 Least { get; init; }

    /// <summary>The style of texts that stand directly in it and name none of their own.</summary>
    public string Text { get; init; } = "";

    /// <summary>A push button of this kind: what stands on it moves and changes its hue with it.</summary>
    public ButtonKind? Button { get; init; }

    /// <summary>Shows as pressed while it is chosen.</summary>
    public bool IsTab { get; init; }
}
