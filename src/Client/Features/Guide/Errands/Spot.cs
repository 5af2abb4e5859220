namespace Dravo.Client;

/// <summary>What is to be pressed, if anything.</summary>
/// <param name="Screen">Null for the page that was asked about.</param>
internal sealed record Spot(string Widget, string? Screen = null)
{
    /// <summary>The player is to be left alone, for now or altogether.</summary>
    public static readonly Spot None = new(nameof(None));

    /// <summary>Nothing is left to be done on the page.</summary>
    public static readonly Spot WayOut = new(nameof(WayOut));

    /// <summary>Wherever heroes stand in a row.</summary>
    public static Spot FaceOf(JsonTree hero) => new("MyHeroList." + hero.As<HeroRecord>().Id);
}
