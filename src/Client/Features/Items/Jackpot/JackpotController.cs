namespace Dravo.Client;

/// <summary>The Lucky Pot as the player sees it. Its numbers come with each answer of the server.</summary>
[ActorComponent(59)]
public sealed class JackpotController : XActorBehaviour
{
    private const string Info = "jackpot.info";

    /// <summary>Lists beside the pot. Nobody has to wait for them to try his luck, or to leave.</summary>
    private const AskOptions Aside = AskOptions.Silent | AskOptions.Beside;

    private PropController m_propCtrl = null!;
    private GuideController m_guideCtrl = null!;

    public int getLuckChance => m_propCtrl.GetInt("jackpot.chance");

    public int getLuckNo => m_propCtrl.GetInt(Info + ".no");

    public DateTime getLuckStartTime => m_propCtrl.GetTime(Info + ".time");

    public DateTime getLuckNextTime => m_propCtrl.GetTime(Info + ".next_time");

    public bool containsNextTime => m_propCtrl.GetSubJsonTree(Info)?.HaveProperty("next_time") == true;

    public string getJackpotWinnerName => m_propCtrl.GetString(Info + ".winner_name");

    /// <summary>The player's own luck, which makes the whole pot more likely.</summary>
    public float LuckRate => m_propCtrl.GetFloat("jackpot.add_luck_rate");

    /// <summary>What the whole pot is.</summary>
    public JsonTree? JackpotItem
    {
        get
        {
            if (m_propCtrl.GetSubJsonTree(Info + ".jackpot_item")?.As<ItemRecord>() is not { } item) return null;
            item.Tree.prototype ??= ConfigManager.tables.Row<ItemRow>(item.Id);
            return item;
        }
    }

    public int GetLuckPrizeCount(int index) => m_propCtrl.GetInt($"{Info}.wc_{index}");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_guideCtrl = Object.GetGuideController()!;
        m_propCtrl.SetPropertyChangeEventListener(["jackpot.chance", "items"], this, CheckHandele);
        CheckHandele();
    }

    /// <summary>A bean is a try, too; opening the pot's page turns it into one.</summary>
    public void CheckHandele() => m_guideCtrl.SetRedPromptState("luck", getLuckChance > 0 || Goods.Owned("ticket_luck") > 0);

    public void GetAllRecords(int page, Action<JsonTree> cb) => Server.Ask("/jackpot/getAllRecords", JsonTree.Create("page", page), cb);

    public void GetRecentRecords(Action<JsonTree> cb) => Server.Ask("/jackpot/getRecentRecords", null, cb, options: Aside);

    public void GetLuckList(Action<JsonTree> cb) => Server.Ask("/jackpot/getLuckList", null, cb, options: Aside);

    public void GetLuckHistoryList(Action<JsonTree> cb) => Server.Ask("/jackpot/getHistoryList", null, cb, options: Aside);

    public void RefreshLuckData(Action cb) => Server.Ask("/jackpot/refreshLuckData", JsonTree.Create("count", 1), cb);

    /// <summary>One try. The answer also tells the luck that the player had before it.</summary>
    public void LuckDraw(Action<JsonTree> cb)
    {
        if (getLuckChance < 1)
        {
            UIMgr.instance.ShowMessage("s_luck_chance_times_no_enough");
            return;
        }
        float before = LuckRate;
        Server.Ask("/jackpot/luckDraw", JsonTree.Create("count", 1), reply =>
        {
            reply.SetFloat("luck_rate", before);
            cb(reply);
        });
    }
}

public static partial class SceneObjectComponentEx
{
    public static JackpotController? GetJackpotController(this SceneObject o) => o.GetComponent<JackpotController>();
}
