namespace Dravo.Client;

/// <summary>The player's side of the data that belongs to nobody alone; the records are in <see cref="GlobalDataMgr"/>.</summary>
[ActorComponent(25)]
public sealed class GlobalDataController : XActorBehaviour;
