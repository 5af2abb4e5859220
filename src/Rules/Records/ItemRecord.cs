using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A thing in a bag, on a hero or among rewards: its row, and over it how many there are and what was done to it.</summary>
public sealed class ItemRecord : ItemRow
{
    public string Uid => Tree.GetString("uid");
    public int Amount { get => Tree.GetInt("count"); set => Tree.SetInt("count", value); }

    /// <summary>Where one thing needs no number.</summary>
    public int AmountOrOne => Tree.GetInt("count", 1);

    public int EnhanceLevel => Tree.GetInt("enhance_level");
    public int EnhanceExp => Tree.GetInt("enhance_exp");

    /// <summary>The gems in a piece of armour, by slot.</summary>
    public JsonTree? Gem => Tree.GetSubJsonTree("gem");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator ItemRecord?(JsonTree? tree) => tree?.As<ItemRecord>();
}
