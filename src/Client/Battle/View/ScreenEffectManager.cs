namespace Dravo.Client;

/// <summary>Effects over the whole picture.</summary>
public sealed class ScreenEffectManager : XSmartBehaviour;
