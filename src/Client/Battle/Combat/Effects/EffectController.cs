namespace Dravo.Client;

/// <summary>The effects on one fighter.</summary>
public sealed class EffectController : XFreezableBehaviour
{
    public string AddEffect(XEffect effect) => "";

    public string AddEffect(SceneObject source, JsonTree? skillProp, JsonTree ps) => "";

    public void RemoveEffect(string uid) { }

    public void RemoveAllEffect() { }

    /// <summary>Lets the effects that wait take hold now.</summary>
    public void UpdateStateImmediately() { }

    public int GetEffectCount(string effectid) => 0;
}
