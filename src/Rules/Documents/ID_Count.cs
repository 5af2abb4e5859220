namespace Dravo.Rules;

/// <summary>So many of one thing: an item, a currency, a hero.</summary>
public sealed record ID_Count(string id, int count);
