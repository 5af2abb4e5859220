namespace Dravo.Client;

/// <summary>
/// Names a game state. The class has a constructor of (name, owner). A mode whose battles need something of their own derives
/// a class from <see cref="GeneralBattleState"/> and takes its name along.
/// </summary>
public sealed class GameStateAttribute(string name) : NameMarkAttribute(name);
