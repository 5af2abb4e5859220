namespace Dravo.Server.Content;

/// <summary>What a feature lays down for itself, and all of them together.</summary>
internal sealed class FeatureFileRow : TableRow
{
    /// <summary>Parts of the record that every client looks for when it starts.</summary>
    public JsonTree? Record => Tree.GetSubJsonTree("record");

    /// <summary>Amounts, items and heroes that a new player has.</summary>
    [Within(0)] public JsonTree? Gifts => Tree.GetSubJsonTree("gifts");
    [Refers<ItemRow>(Every = 2)] public List<string> Items => Tree.GetStringList("items");
    [Refers<ObjectRow>] public List<string> Heroes => Tree.GetStringList("heroes");

    /// <summary>How many teams a player can line up in a mode.</summary>
    [Within(1)] public JsonTree? Teams => Tree.GetSubJsonTree("teams");

    /// <summary>The text that tells that too little of an amount is there.</summary>
    public JsonTree? Short => Tree.GetSubJsonTree("short");

    [Holds<RegrowingRow>(IsMany = true)] public JsonTree? Regrows => Tree.GetSubJsonTree("regrows");
}

/// <summary>An amount that grows back.</summary>
internal sealed class RegrowingRow : TableRow
{
    public string Property => Tree.GetString("property");
    [Within(1)] public int Seconds => Tree.GetInt("seconds");
    [Needed] public string Most => Tree.GetString("most");
}

/// <summary>The parts of names in a language.</summary>
internal sealed class RoleNamesRow : TableRow
{
    [Needed] public List<string> First => Tree.GetStringList("first");
    [Needed] public List<string> Last => Tree.GetStringList("last");
}
