using Dravo.Engine.Drawing;

namespace Dravo.Client;

using Material = Dravo.Engine.Material; // a package of icons has a namespace of that name

/// <summary>Materials that cut a picture to a shape, shared by all pictures of that shape. The grey ones show what is locked.</summary>
public static class SharedMaterialLib
{
    public const string MaskShader = "Masked Border";

    private static readonly string[] s_masks =
    [
        "texture/mask/hero_mask", "texture/mask/item_frame_mask", "texture/mask/head_circle_mask",
        "texture/mask/fragment_mask", "texture/mask/hero_circle_mask", "",
    ];

    private static readonly Dictionary<string, Material> s_map = [];

    public static void Init()
    {
        foreach (string mask in s_masks)
        {
            __add_mat(MaskShader, mask, grey: true);
            __add_mat(MaskShader, mask, grey: false);
        }
    }

    public static Material? FindMaterial(string key) => s_map.GetValueOrDefault(key);

    public static void AddMaterial(string key, Material material) => s_map[key] = material;

    public static string KeyOf(string shader, string mask, bool grey) => shader + mask + (grey ? 1 : 0);

    public static Material __add_mat(string shader, string mask, bool grey)
    {
        var material = new Material(shader);
        material.SetFloat("_EffectAmount", grey ? 1 : 0);
        material.SetTexture("_MaskTex", Assets.Load<Texture>(mask));
        AddMaterial(KeyOf(shader, mask, grey), material);
        return material;
    }
}
