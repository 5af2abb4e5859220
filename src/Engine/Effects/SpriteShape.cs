namespace Dravo.Engine.Effects;

/// <summary>The pictures that effects are made of.</summary>
public enum SpriteShape
{
    /// <summary>Even in the middle, soft at both sides: for ribbons and rings.</summary>
    Band,

    /// <summary>Covers its whole rectangle.</summary>
    Plain,
    Glow,
    Soft,
    Ring,
    Star,
    Star5,
    Spark,
    Streak,
    Puff,
    Plus,
    Runes,
    Crystal,
    Bubble,
    Flame,
    Drop,
    Coin,
    Chevron,
    Arrow,
    Crater,
    Flake,
    Leaf,
    Rock,
    Spiral,
    Anchor,
}
