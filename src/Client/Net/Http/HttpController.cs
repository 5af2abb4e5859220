namespace Dravo.Client;

/// <summary>Sends requests to the server.</summary>
public sealed class HttpController : XSmartBehaviour;
