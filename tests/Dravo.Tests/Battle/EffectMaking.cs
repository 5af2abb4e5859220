namespace Dravo.Tests.Battle;

/// <summary>Puts effects on fighters whose row the test gives itself.</summary>
internal static class EffectMaking
{
    /// <summary>Makes an effect of a type with the given row values and offers it; it takes hold at the bearer's next update.</summary>
    public static XEffect Put(this SceneObject sender, SceneObject bearer, string type, params ReadOnlySpan<object?> row) =>
        sender.TryPut(bearer, type, row) ?? throw new InvalidOperationException($"{bearer.Name} doesn't take {type}");

    /// <summary>The first row of a type in the tables.</summary>
    public static string RowOf(string type, int buff = 0) => ConfigManager.tables.Table<EffectRow>()
        .First(row => row.Value is JsonTree r && r.GetString("effect_type") == type && (buff == 0 || r.GetInt("buff_type") == buff)).Key;

    /// <summary>A list as a row holds it.</summary>
    public static List<string> Ids(params string[] ids) => [.. ids];

    /// <summary>How many effects of a row have taken hold of a fighter.</summary>
    public static int Count(this SceneObject bearer, string row) => bearer.GetEffectController()!.GetEffectCount(row);

    public static int Hp(this SceneObject fighter) => fighter.GetCombatController()!.GetHP();

    /// <returns>None when the bearer doesn't take it.</returns>
    public static XEffect? TryPut(this SceneObject sender, SceneObject bearer, string type, params ReadOnlySpan<object?> row)
    {
        XEffect effect = sender.Make(bearer, type, row);
        return bearer.GetEffectController()!.AddEffect(effect).Length > 0 ? effect : null;
    }

    public static XEffect Make(this SceneObject sender, SceneObject bearer, string type, params ReadOnlySpan<object?> row)
    {
        JsonTree ps = EffectBuilder.FillEffectCreateContext("test_" + type, sender, bearer, JsonTree.Create("id", "1001", "level", 1, "skill_attr", 1));
        ps.SetString("effect_type", type);
        for (int i = 0; i < row.Length; i += 2) ps.SetObject((string)row[i]!, row[i + 1]);
        return EffectBuilder.CreateEffect(ps)!;
    }
}
