namespace Dravo.Client;

/// <summary>Records battles.</summary>
public sealed class PlaybackRecorder : XSmartBehaviour;
