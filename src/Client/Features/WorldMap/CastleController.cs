namespace Dravo.Client;

/// <summary>The player's castle on the map, his marches, and how his heroes feel. The server alone moves a march on.</summary>
[ActorComponent(52)]
public sealed partial class CastleController : XActorBehaviour
{
    private static readonly string[] s_absences = ["start_out", "guarding", "go_home", "captive"];

    private readonly JsonTree m_heroes_need_heal = new();
    private PropController m_propCtrl = null!;
    private GuideController m_guideCtrl = null!;
    private string m_uid = "";

    public int myPosx => m_propCtrl.GetInt("castle.posx");

    public int myPosy => m_propCtrl.GetInt("castle.posy");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_guideCtrl = Object.GetGuideController()!;
        m_uid = m_propCtrl.GetString("uid");
        m_propCtrl.SetPropertyChangeEventListener("castle.report_time", this, _ => OnReport());
        m_propCtrl.SetPropertyChangeEventListener("castle.visitor", this, _ => Warn());
        m_propCtrl.SetPropertyChangeEventListener("guild.gid", this, _ => LeaveRallies());
        Object.GetSyncController()?.SetSlowSyncListener(this, _ => LookAfterWaiting());
        CheckHandele();
    }

    /// <summary>The player's own castle.</summary>
    [Road("Castle")]
    public static void OpenCastleUI()
    {
        if (GlobalManager.main_actor?.GetMainActorController() is { } player) UIPlayerCastle.Show(player.uid, main: true);
    }

    public static void GetCastleDetailInfo(string castle_uid, Action<JsonTree> cb) =>
        Server.Ask("/castle/getCastleDetailInfo", JsonTree.Create("castle_uid", castle_uid), reply => cb(reply));

    public static bool IsCastleInProtect(JsonTree castleInfo) => castleInfo.GetTime("protect_time", DateTime.MinValue) > GlobalManager.serverUTCTime;

    /// <summary>The heroes at home who lack health, by uid, as of the last request for all states.</summary>
    public JsonTree GetHeroesNeedHeal() => m_heroes_need_heal;

    /// <param name="cb">Gets the state of each hero by uid.</param>
    public void GetAllHeroState(int castle_type, Action<JsonTree>? cb, AskOptions options = AskOptions.None)
    {
        // Monsters wait for whoever comes, hurt or not.
        if (castle_type == (int)CASTLE_TYPE.CAVE_MONSTER)
        {
            cb?.Invoke(JsonTree.Empty);
            return;
        }
        Server.Ask("/castle/getAllHeroState", new JsonTree(), reply =>
        {
            m_heroes_need_heal.Clear();
            foreach ((string uid, object? value) in reply)
                if (value is JsonTree state && NeedsHeal(state)) m_heroes_need_heal[uid] = state;
            cb?.Invoke(reply);
        }, options: options);
    }

    /// <summary>Hurt, and at home to do something about it.</summary>
    public static bool NeedsHeal(JsonTree state) => state.GetFloat("hp_percent", 1) < 1 && IsHome(state);

    public static bool IsHome(JsonTree state) => s_absences.All(absence => !state.GetBool(absence));
}

public static partial class SceneObjectComponentEx
{
    public static CastleController? GetCastleController(this SceneObject o) => o.GetComponent<CastleController>();
}
