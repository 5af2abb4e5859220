/*
 * Makes the tip manager reachable through instance, which is null until OnCreated has run.
 */
namespace Dravo.Client;

/// <summary>Tips on loading screens.</summary>
public sealed class TipManager : XSmartBehaviour
{
    public static TipManager instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public void Init() { }
}
