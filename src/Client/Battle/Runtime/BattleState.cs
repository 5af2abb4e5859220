namespace Dravo.Client;

/// <summary>Base of the states in which a battle is fought.</summary>
public class BattleState(string name, XSmartBehaviour owner) : GameState(name, owner)
{
    public string aPlayerCamp => "";

    /// <summary>The object of side A.</summary>
    public SceneObject? GetAPlayer => null;
}
