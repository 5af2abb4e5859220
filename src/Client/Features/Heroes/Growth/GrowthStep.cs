namespace Dravo.Client;

/// <summary>The next step of any system that makes a hero stronger: what it takes, and what he would be after it.</summary>
/// <param name="After">A changed copy of his record; none where the road ends.</param>
public sealed record GrowthStep(HeroRecord Hero, Func<JsonTree>? After)
{
    /// <summary>Which of <see cref="HeroGains"/> it belongs to.</summary>
    public string Road { get; init; } = "";

    /// <summary>Items, besides the price.</summary>
    public List<ID_Count> Needs { get; init; } = [];

    /// <summary>What the price is paid in, as <see cref="Goods"/> knows it.</summary>
    public string Good { get; init; } = "money";

    public int Price { get; init; }

    /// <summary>What the button says, where it changes from step to step.</summary>
    public string Text { get; init; } = "";

    /// <summary>What it takes besides items and price, in words.</summary>
    public string Besides { get; init; } = "";

    /// <summary>Why the step must wait, whatever the player owns; empty when it need not.</summary>
    public string Missing { get; init; } = "";

    /// <summary>Whether a red point should lead here.</summary>
    public bool IsReady => After is not null && Missing.Length == 0 && !Short.Any();

    /// <summary>What keeps the player from it, as he reads it; empty when nothing does.</summary>
    public string WhyNot => After is null ? "s_growth_complete" : Missing.Length > 0 ? Missing
        : Short.FirstOrDefault() is { } need ? Goods.Lack(need.id, need.count - Goods.Owned(need.id)) : "";

    /// <summary>Something of which the player has too little and can get more, items first; empty when he has enough of all.</summary>
    public string Scarce => (Short.FirstOrDefault(static need => Goods.CurrencyOf(need.id) is null) ?? Short.FirstOrDefault(static need => MainActorController.c_resource.Contains(need.id)))?.id ?? "";

    /// <summary>What the player has too little of, the price included.</summary>
    public IEnumerable<ID_Count> Short => Needs.Append(new ID_Count(Good, Price)).Where(static need => Goods.Owned(need.id) < need.count);
}
