using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>Wood, water or crystal that something takes: what the player has against what it takes, and a way to more.</summary>
public sealed class XResourceNeed : XPart
{
    private static readonly string[] s_resources = ["wood", "water", "crystal"];

    /// <summary>Fills the three lines of those names below an object from columns such as "wood_consume".</summary>
    /// <param name="columns">How the columns are called; {0} stands for the resource.</param>
    public static void ShowAll(SceneObject parent, JsonTree? price, string columns)
    {
        foreach (string resource in s_resources)
            parent.FindSubObjectRecursive(resource)!.GetComponent<XResourceNeed>()!.Show(resource, price?.GetInt(string.Format(columns, resource)));
    }

    /// <summary>The text for the first resource that a price has more of than the player; none when he can pay.</summary>
    public static string? FindShort(JsonTree price, string columns) =>
        Array.Find(s_resources, resource => Goods.Owned(resource) < price.GetInt(string.Format(columns, resource))) is { } missing ? $"s_{missing}_not_enough" : null;

    /// <summary>Leads to where more of a resource is sold.</summary>
    public static void Buy(string resource) => UIBuyMoney.Show(TownController.GetIndexByResName(resource), true);

    private void Show(string resource, int? need)
    {
        int have = Goods.Owned(resource);
        bool isShort = have < need;
        Label value = Part<Label>("value");
        value.Text = need is { } amount ? $"{LocalizationMgr.FormatNumberByResource(have)}/{LocalizationMgr.FormatPrice(amount)}" : "0";
        value.TextColour = isShort ? Palette.Bad : null;
        xSubObject("addBtn")!.SetActive(isShort);
        Part<Button>("addBtn").SetListener(() => Buy(resource));
    }
}
