namespace Dravo.Client;

/// <summary>How far a piece of equipment is enchanted: up to five stars, whose colour rises every five levels.</summary>
public sealed class XEnhantLevelStar : Component
{
    private const int LevelsOfTier = 5;

    private static readonly string[] s_equipEnchantStar =
        ["enchant_star_1", "enchant_star_2", "enchant_star_3", "enchant_star_4", "enchant_star_5", "enchant_star_6"];

    public void SetEnchantStar(int enchant_level)
    {
        Object.SetActive(enchant_level > 0);
        if (enchant_level <= 0) return;
        foreach (SceneObject child in Object.Children) child.SetActive(true);
        int tier = Math.Min((enchant_level - 1) / LevelsOfTier, s_equipEnchantStar.Length - 1);
        int shown = (enchant_level - 1) % LevelsOfTier + 1;
        // The first sprite is the ground on which the stars lie.
        List<SpriteWidget> sprites = Object.GetComponentsInChildren<SpriteWidget>(includeInactive: true);
        for (int k = 1; k < sprites.Count; k++)
        {
            sprites[k].Object.SetActive(k <= shown);
            if (k <= shown) sprites[k].SetSpriteName(s_equipEnchantStar[tier]);
        }
    }
}
