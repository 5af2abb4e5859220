namespace Dravo.Client;

/// <summary>Base of the controllers that only testers use.</summary>
public abstract class TestControllerBase : XActorBehaviour;
