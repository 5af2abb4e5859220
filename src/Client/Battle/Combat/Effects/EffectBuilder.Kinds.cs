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
        EffectRow row = ConfigManager.tables.Row<EffectRow>(id) ?? new();
        string type = row.EffectType;
        if (type == "ObjectNumeric") return row.BuffType == 1;
        if (type == "Composite")
        {
            foreach (string part in row.AttachEffectId)
                if (depth >= DeepestComposite || !IsBufEffect(part, depth + 1)) return false;
            return true;
        }
        if (ConfigManager.tables.Row<EffectBufTypeRow>(type) is { } kind) return kind.BufType == "buf";
        Log.Exception(new InvalidDataException($"unknown effect type :{type} effect id:{id}"));
        return false;
    }

    /// <summary>A composite is stopped when any of its parts is.</summary>
    private static bool IsBatiImmunityEffect(string id, int depth)
    {
        EffectRow row = ConfigManager.tables.Row<EffectRow>(id) ?? new();
        string type = row.EffectType;
        if (type == "ObjectNumeric") return row.BuffType == 2;
        if (type == "Composite")
        {
            foreach (string part in row.AttachEffectId)
                if (depth < DeepestComposite && IsBatiImmunityEffect(part, depth + 1)) return true;
            return false;
        }
        if (ConfigManager.tables.Row<EffectBufTypeRow>(type) is { } kind) return kind.BatiImmunity;
        Log.Error($"unknown effect type {type}, effect id {id}");
        return false;
    }
}
