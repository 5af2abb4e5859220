namespace Dravo.Tests.Support;

/// <summary>The client's singletons and the log belong to the whole process, so nothing else runs beside these tests.</summary>
[CollectionDefinition("client", DisableParallelization = true)]
public sealed class ClientCollection;
