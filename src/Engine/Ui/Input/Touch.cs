namespace Dravo.Engine.Ui;

/// <summary>A finger or the mouse, and what it is on. Positions are pixels from the bottom left.</summary>
public sealed class Touch(int id)
{
    /// <summary>The touch whose event is being delivered, or the latest one.</summary>
    public static Touch? Current { get; set; }

    public int Id => id;

    public Vector2 Position { get; set; }

    public Vector2 LastPosition { get; set; }

    public Vector2 Delta => Position - LastPosition;

    /// <summary>All movement since the press.</summary>
    public Vector2 TotalDrag { get; set; }

    /// <summary>It has moved further than a finger trembles.</summary>
    public bool IsDrag { get; internal set; }

    /// <summary>What was under it when it went down.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>What is under it now.</summary>
    public SceneObject? Hovered { get; set; }

    /// <summary>What the mouse rests on, if that has something to show.</summary>
    public SceneObject? Resting { get; internal set; }

    /// <summary>What a tip belongs to.</summary>
    public SceneObject? Held => Pressed ?? Resting;

    /// <summary>What follows its drag: the pressed object or the scroll view around it.</summary>
    public SceneObject? Dragged { get; internal set; }

    /// <summary>Its events are being delivered.</summary>
    public bool IsProcessing { get; internal set; }

    /// <summary>In the interface's plane.</summary>
    public Vector3 WorldPosition => UiRoot.Current?.FromPixels(Position) ?? default;

    internal bool IsDown { get; set; }

    /// <summary>Holding it has done its work already, so letting go is no click.</summary>
    public bool IsUsedUp { get; set; }
}
