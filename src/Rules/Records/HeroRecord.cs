using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>
/// A hero as client and server speak of him: his row, and over it what has become of him. Monsters of a battle are told in the
/// same words.
/// </summary>
public sealed class HeroRecord : ObjectRow
{
    public string Uid { get => Tree.GetString("uid"); set => Tree.SetString("uid", value); }
    public int Exp => Tree.GetInt("exp");

    /// <summary>His combat power.</summary>
    public int TCp => Tree.GetInt("t_cp");

    /// <summary>His properties by the names of the table "property_desc", with all that he wears and has learned.</summary>
    public JsonTree? Cp { get => Tree.GetSubJsonTree("cp"); set => Tree.SetSubJsonTree("cp", value); }
    public int MaxHp => Tree.GetInt("cp.max_hp");
    public int MaxRage => Tree.GetInt("cp.max_rage");

    public int Hp => Tree.GetInt("hp");
    public int Rage => Tree.GetInt("rage");
    public float HpPercent => Tree.GetFloat("hp_percent", 1);
    public float RagePercent => Tree.GetFloat("rage_percent");

    public List<JsonTree> SkillList => Tree.GetSubJsonTreeList("skill");

    // What he wears.
    public JsonTree? Equip => Tree.GetSubJsonTree("equip");
    public List<JsonTree> EquipList => Tree.GetSubJsonTreeList("equip");
    public JsonTree? GemD => Tree.GetSubJsonTree("gem.D");
    public JsonTree? RuneSlots => Tree.GetSubJsonTree("rune.slots");
    public List<JsonTree> RuneSlotList => Tree.GetSubJsonTreeList("rune.slots");
    public string RidePath { get => Tree.GetString("ride_path"); set => Tree.SetString("ride_path", value); }

    // What he has become.
    public int AwakeStar { get => Tree.GetInt("awake.star"); set => Tree.SetInt("awake.star", value); }
    public int AwakeBreach => Tree.GetInt("awake.breach");
    public string AureoleId => Tree.GetString("aureole.id");
    public int AureoleStar => Tree.GetInt("aureole.star");
    public string FormCurOvertime => Tree.GetString("form.cur_overtime");
    public string FormCurId => Tree.GetString("form.cur_id");
    public JsonTree? Fetter => Tree.GetSubJsonTree("fetter");
    public List<JsonTree> FetterList => Tree.GetSubJsonTreeList("fetter");
    public JsonTree? Hall => Tree.GetSubJsonTree("hall");
    public JsonTree? Sacrifice => Tree.GetSubJsonTree("sacrifice");
    public JsonTree? Xilian => Tree.GetSubJsonTree("xilian");

    /// <summary>By how much a spawn's monsters are stronger than their row.</summary>
    public JsonTree? MonsterFactor => Tree.GetSubJsonTree("monster_factor");

    // In a battle.
    public string Camp => Tree.GetString("camp");
    public bool IsSummon => Tree.GetBool("is_summon");
    public string SummonerUid => Tree.GetString("summoner_uid");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator HeroRecord?(JsonTree? tree) => tree?.As<HeroRecord>();
}
