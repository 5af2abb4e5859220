/*
 * Shows one guild mine: its grade, its holder, the score it gives and a countdown to the end. Show
 * passes the mine's data along as it is, and OnShow keeps it in m_castle_info, from which the
 * rally button later reads the owner and the mine's uid.
 */
namespace Dravo.Client;

/// <summary>A sugar mine: how rich it is, which guild holds it, and for how long.</summary>
[Screen("UnionMineOccupiedUI")]
public sealed class UIUnionMineOccupied : GuildScreen
{
    private static readonly string[] s_grades = ["", "S", "A", "B", "C"];

    private JsonTree m_castle_info = JsonTree.Empty;

    public UIUnionMineOccupied() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree castle_info) => UIMgr.instance.ShowUI("UnionMineOccupiedUI", JsonTree.Create("castle_info", castle_info));

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("lvl", 2, "owner_name", "Lantern Street", "union_score", "60", "end_time", GlobalManager.serverUTCTime.AddMinutes(12)));

    /// <summary>
    /// Grades count from 1, and the empty first entry fills place 0. Level 2 gives "A"; 0, 5 and
    /// negative levels give an empty string instead of an exception.
    /// </summary>
    public static string GetLevelString(int level) => level > 0 && level < s_grades.Length ? s_grades[level] : "";

    public override void OnStart()
    {
        base.OnStart();
        xButton("ruleBtn").SetListener(static () => UIUnionMineRule.Show(UIUnionMineRule.TYPE.TYPE_UNION_MINE));
        xButton("rally").SetListener(() =>
        {
            // Nobody should choose teams in vain.
            if (m_castle_info.GetString("owner_uid") == GlobalManager.main_actor!.GetMainActorController()!.gid)
            {
                UIMgr.instance.ShowMessage("s_mine_is_yours");
                return;
            }
            CloseUI();
            UILaunchRally.Show(m_castle_info.GetString("uid"), CASTLE_TYPE.UNION_MINE);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_castle_info = e.ps.GetSubJsonTree("castle_info") ?? JsonTree.Empty;
        string owner = m_castle_info.GetString("owner_name");
        Write("mine_level", GetLevelString(m_castle_info.GetInt("lvl")));
        Write("occupy_union", owner.Length == 0 ? Localization.Get("s_empty") : Localization.Get(owner));
        Write("get_union_mine_score", m_castle_info.GetString("union_score"));
        // Only a mine that somebody holds can become free again.
        xSubObject("free_again")!.SetActive(owner.Length > 0);
        // Without an end time the countdown gets DateTime.MinValue, a time long past.
        xWidget<XCountdown>("countdown")!.StartCountdown(m_castle_info.GetTime("end_time", DateTime.MinValue), null);
    }

    private void Write(string line, string text) => xSubObject(line)!.GetWidget<Label>("Lbl")!.Text = text;
}
