namespace Dravo.Client;

/// <summary>An effect that comes some seconds after an action has begun.</summary>
/// <param name="Fx">The template of the effect.</param>
public sealed record FXUnit(float Delay, string Fx);

/// <summary>A clip with its effects.</summary>
public sealed class FxAction
{
    public string name { get; set; } = "Attack1";

    public List<FXUnit> units { get; } = [];
}
