/*
 * Lets the player choose one of four waiting times and calls a rally against the castle given to
 * Show. OnShow takes castle and type from the event, Choose keeps the chosen index, and the sure
 * button sends all three. After the answer the screen closes and the guild's rally list is told to
 * load again.
 */
namespace Dravo.Client;

/// <summary>How long a rally waits for others before it marches.</summary>
[Screen("LaunchRallyUI")]
public sealed class UILaunchRally : GuildScreen
{
    /// <summary>
    /// The scene needs children named 0 to 3 under timeArea, and the configured list needs at least
    /// four times, or OnStart throws.
    /// </summary>
    private const int Options = 4;

    private string castleUID = "";
    private CASTLE_TYPE m_type;
    private int m_timeType;
    private CastleController m_castleCtrl = null!;

    public UILaunchRally() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string castleUID, CASTLE_TYPE type) => UIMgr.instance.ShowUI("LaunchRallyUI", JsonTree.Create("castleUID", castleUID, "castle_type", (int)type));

    [Sample]
    private static void OpenSample() => Show("", CASTLE_TYPE.UNION_MINE);

    public override void OnStart()
    {
        base.OnStart();
        m_castleCtrl = GlobalManager.main_actor!.GetCastleController()!;
        // The fields are read at the click. What is sent for the time is the index of the option,
        // 0 to 3, not its minutes.
        xButton("sureBtn").SetListener(() => m_castleCtrl.CreateJijie(castleUID, (int)m_type, m_timeType, new Action<JsonTree>(_ =>
        {
            CloseUI();
            UIMgr.instance.OnEvent("UnionMainUI", "UpdateUnionRally", null);
            UIMgr.instance.ShowMessage("s_union_rally_success");
        })));
        List<int> minutes = ConfigManager.misc.UnionRallyTimeList;
        for (int i = 0; i < Options; i++)
        {
            // A copy for each round: the listeners would otherwise share i and all choose 4, its
            // value after the loop.
            int option = i;
            SceneObject panel = Option(i);
            panel.GetWidget<Label>("timeLbl")!.Text = Localization.Get("s_rally_minute", minutes[i]);
            panel.SetListener(() => Choose(option));
        }
        ShowChosen();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        castleUID = e.ps.GetString("castleUID");
        m_type = (CASTLE_TYPE)e.ps.GetInt("castle_type");
    }

    private SceneObject Option(int i) => xSubObject("timeArea")!.FindSubObjectRecursive(i.ToString(CultureInfo.InvariantCulture))!;

    private void Choose(int option)
    {
        if (option == m_timeType) return;
        m_timeType = option;
        ShowChosen();
    }

    private void ShowChosen()
    {
        // Goes through all boxes, so that the former choice is cleared along with setting the new
        // one.
        for (int i = 0; i < Options; i++) Option(i).GetComponentInChildren<XCheckBox>()!.SetCheck(i == m_timeType, false);
    }
}
