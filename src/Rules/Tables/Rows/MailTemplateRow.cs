namespace Dravo.Rules;

/// <summary>A letter from the game.</summary>
[Table("mail_template")]
public class MailTemplateRow : TableRow
{
    public string Title => Tree.GetString("title");
    public string SenderName => Tree.GetString("sender_name");
    public string Text => Tree.GetString("text");
    public int PsCount => Tree.GetInt("ps_count");
    public string Ps0 => Tree.GetString("ps_0");
    public string Ps1 => Tree.GetString("ps_1");
    public string Ps2 => Tree.GetString("ps_2");
    public string Ps3 => Tree.GetString("ps_3");
    public string Ps4 => Tree.GetString("ps_4");
    public string Icon => Tree.GetString("icon");
    public int Diamond => Tree.GetInt("diamond");
    public int Money => Tree.GetInt("money");
    public int Honor => Tree.GetInt("honor");
    public int WBossScore => Tree.GetInt("w_boss_score");
    public int UnionScore => Tree.GetInt("union_score");
    public int KingScore => Tree.GetInt("king_score");
    public int EndlessScore => Tree.GetInt("endless_score");
    public int Water => Tree.GetInt("water");
    public int Wood => Tree.GetInt("wood");
    public int Crystal => Tree.GetInt("crystal");
    public int Exp => Tree.GetInt("exp");
    public int Energy => Tree.GetInt("energy");
    public int Stamina => Tree.GetInt("stamina");
    public int EMedal => Tree.GetInt("e_medal");
    [Refers<ItemRow>(Every = 2)] public List<string> ItemList => Tree.GetStringList("item_list");
}
