namespace Dravo.Client;

/// <summary>Keeps widgets for reuse.</summary>
public sealed class UIObjectPool : XSmartBehaviour;
