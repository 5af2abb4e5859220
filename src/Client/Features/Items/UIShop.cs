namespace Dravo.Client;

/// <summary>The shops.</summary>
public sealed class UIShop
{
    public static void ShowShop(string mall, string param_1) =>
        Roads.Open("ShopUI", JsonTree.Create("mall", mall, "param_1", param_1));
}
