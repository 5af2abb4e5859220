namespace Dravo.Client;

/// <summary>Plays recorded battles.</summary>
public sealed class PlaybackRunner : XSmartBehaviour;
