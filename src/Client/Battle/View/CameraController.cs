namespace Dravo.Client;

/// <summary>Moves the main camera.</summary>
public sealed class CameraController : XSmartBehaviour;
