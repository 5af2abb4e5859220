namespace Dravo.Client;

/// <summary>Which effects help their bearer, and which super armour stops.</summary>
public static partial class EffectBuilder
{
    /// <summary>Composites that hold each other are cut off here.</summary>
    private const int DeepestComposite = 8;

    public static bool IsBufEffect(string effectID) => IsBufEffect(effectID, 0);

    public static bool IsBatiImmunityEffect(string effectID) => IsBatiImmunityEffect(effectID, 0);

    /// <summary>A composite helps when all its parts do.</summary>
    private static bool IsBufEffect(string id, int depth)
    {
        JsonTree row = ConfigManager.GetConfig("effect", id) ?? JsonTree.Empty;
        string type = row.GetString("effect_type");
        if (type == "ObjectNumeric") return row.GetInt("buff_type") == 1;
        if (type == "Composite")
        {
            foreach (string part in row.GetStringList("attach_effect_id"))
                if (depth >= DeepestComposite || !IsBufEffect(part, depth + 1)) return false;
            return true;
        }
        if (ConfigManager.GetConfig("effect_buf_type", type) is { } kind) return kind.GetString("buf_type") == "buf";
        GlobalManager.LogException(new InvalidDataException($"unknown effect type :{type} effect id:{id}"));
        return false;
    }

    /// <summary>A composite is stopped when any of its parts is.</summary>
    private static bool IsBatiImmunityEffect(string id, int depth)
    {
        JsonTree row = ConfigManager.GetConfig("effect", id) ?? JsonTree.Empty;
        string type = row.GetString("effect_type");
        if (type == "ObjectNumeric") return row.GetInt("buff_type") == 2;
        if (type == "Composite")
        {
            foreach (string part in row.GetStringList("attach_effect_id"))
                if (depth < DeepestComposite && IsBatiImmunityEffect(part, depth + 1)) return true;
            return false;
        }
        if (ConfigManager.GetConfig("effect_buf_type", type) is { } kind) return kind.GetBool("bati_immunity");
        Log.Error($"unknown effect type {type}, effect id {id}");
        return false;
    }
}
