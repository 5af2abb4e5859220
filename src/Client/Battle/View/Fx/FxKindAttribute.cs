namespace Dravo.Client;

/// <summary>Names a value of "type" in the table "fx" that a class of visual effects serves.</summary>
public sealed class FxKindAttribute(string name) : NameMarkAttribute(name);
