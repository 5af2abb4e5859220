namespace Dravo.Tests.Items;

/// <summary>What can be made of what, with parts made on the way.</summary>
[Collection("client")]
public sealed class CompoundTests : IDisposable
{
    private readonly PlayingClient _player = new();

    public void Dispose() => _player.Dispose();

    /// <summary>Recipes and the bag as "item=part*count,…"; the answer for A.</summary>
    [Theory]
    [InlineData("A=B*1,C*1 C=D*1,E*1", "B*1,D*1,E*1", true)]
    [InlineData("A=B*1,B*1", "B*1", false)]
    [InlineData("A=B*1,C*2", "B*1,C*2", true)]
    [InlineData("A=B*3,D*1 B=E*2,D*1", "B*1,E*3,D*9", false)]
    [InlineData("A=B*3,D*1 B=E*2,D*1", "B*1,E*4,D*9", true)]
    [InlineData("A=B*1,C*1 B=A*1,C*1", "C*9", false)]
    [InlineData("A=", "B*9", false)]
    public void An_item_can_be_made_when_all_its_parts_are_there_or_can_be(string recipes, string bag, bool isPossible)
    {
        JsonTree table = ConfigManager.tables.Table<ItemRow>();
        bool wasFrozen = table.frozen;
        table.frozen = false;
        foreach (string id in (string[])["A", "B", "C", "D", "E"]) table.SetSubJsonTree(id, MadeRow.Of<ItemRow>(id, "need_item", new List<string>()));
        foreach (string recipe in recipes.Split(' '))
            table.SetSubJsonTree(recipe[..1], MadeRow.Of<ItemRow>(recipe[..1], "need_item", Pairs(recipe[2..])));
        table.frozen = wasFrozen;
        List<string> owned = Pairs(bag);
        for (int i = 0; i < owned.Count; i += 2)
            _player.Record.SetSubJsonTree("items.t" + i, JsonTree.Create("uid", "t" + i, "id", owned[i], "count", int.Parse(owned[i + 1])));
        Assert.Equal(isPossible, _player.Actor.GetItemController()!.IsCanCompound("A"));
    }

    private static List<string> Pairs(string text) => text.Length == 0 ? [] : [.. text.Split(',').SelectMany(static part => part.Split('*'))];
}
