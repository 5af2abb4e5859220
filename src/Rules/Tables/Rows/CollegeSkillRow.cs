namespace Dravo.Rules;

/// <summary>A lesson of the college.</summary>
[Table("college_skill")]
public sealed class CollegeSkillRow : TableRow
{
    /// <summary>Raises what the Kitchen Garden yields.</summary>
    public const string Garden = "1001";

    /// <summary>Saves marching teams some seconds.</summary>
    public const string Strides = "1000";

    /// <summary>Guests in the Potato Tower laugh longer.</summary>
    public const string Jokes = "1101";

    /// <summary>Hurt heroes recover faster at home.</summary>
    public const string Pillows = "1102";

    public string Branch => Tree.GetString("branch");
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public string LevelupDesc => Tree.GetString("levelup_desc");
    public string Icon => Tree.GetString("icon");
    [Refers<CollegeSkillRow>] public string PreId => Tree.GetString("pre_id");
    public int NeedPoint => Tree.GetInt("need_point");
    public float BaseValue => Tree.GetFloat("base_value");
    public float AddGrow => Tree.GetFloat("add_grow");
    [Refers<EffectRow>] public string EffectId => Tree.GetString("effect_id");
    [Refers<ObjectRow>] public List<string> EffectHero => Tree.GetStringList("effect_hero");

    /// <summary>What a lesson of work gives: a share, whole seconds or pieces.</summary>
    public float GainAt(int level) => level < 1 ? 0 : BaseValue + AddGrow * level;

    /// <summary>The same share in whole percent.</summary>
    public int PercentAt(int level) => (int)MathF.Round(100 * GainAt(level));
}
