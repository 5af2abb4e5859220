/*
 * Opens ShopUI for a named shop, either from a direct call or from a road, which supplies the name
 * itself or reads it from "param_1".
 */
namespace Dravo.Client;

/// <summary>The shops.</summary>
public sealed class UIShop
{
    public static void ShowShop(string mall, string param_1) =>
        Roads.Open("ShopUI", JsonTree.Create("mall", mall, "param_1", param_1));

    [Road("goblin")]
    private static void OpenGoblin() => ShowShop("goblin", "");

    [Road("shop")]
    private static void OpenShop(JsonTree ps) => ShowShop(ps.GetString("param_1"), "");
}
