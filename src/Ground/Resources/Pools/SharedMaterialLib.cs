namespace Dravo.Client;

/// <summary>Materials that cut a picture to a shape, in colour and grey, for whatever has a renderer. Widgets are cut by their painter.</summary>
public static class SharedMaterialLib
{
    public const string MaskShader = "Masked Border";

    private static readonly string[] s_masks =
        ["texture/mask/hero_mask", "texture/mask/item_frame_mask", "texture/mask/head_circle_mask", "texture/mask/fragment_mask", "texture/mask/hero_circle_mask", ""];

    private static readonly Dictionary<string, Material> s_map = [];

    public static void Init()
    {
        foreach (string mask in s_masks)
            foreach (bool isGrey in (ReadOnlySpan<bool>)[true, false]) __add_mat(MaskShader, mask, isGrey);
    }

    public static Material? FindMaterial(string key) => s_map.GetValueOrDefault(key);

    public static void AddMaterial(string key, Material material) => s_map[key] = material;

    public static Material __add_mat(string shader, string mask, bool grey)
    {
        Material material = new Material(shader) { Name = mask };
        material.SetFloat("_EffectAmount", grey ? 1 : 0);
        AddMaterial($"{shader}{mask}{(grey ? 1 : 0)}", material);
        return material;
    }
}
