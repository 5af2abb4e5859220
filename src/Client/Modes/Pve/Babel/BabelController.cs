namespace Dravo.Client;

/// <summary>The tower: floors to be climbed one after the other, each with one team or with three.</summary>
[ActorComponent(62)]
public sealed partial class BabelController : XActorBehaviour
{
    public const string Mode = "babel";

    private const int TeamsOfLargeFloor = 3;

    private PropController m_propCtrl = null!;

    /// <summary>The highest floor passed; 0 before the first.</summary>
    public int CurLevel => m_propCtrl.GetInt("babel.level");

    /// <summary>The three teams by uid; the second and third fight only on large floors.</summary>
    public JsonTree team => TeamOf(0);

    public JsonTree team1 => TeamOf(1);

    public JsonTree team2 => TeamOf(2);

    private ModeFormationController Formations => Object.GetModeFormationController()!;

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
    }

    public JsonTree TeamOf(int index) => Formations.GetHeroTeam(Mode, index);

    public static BabelRow? GetLevel(string levelID)
    {
        BabelRow? row = ConfigManager.tables.Row<BabelRow>(levelID);
        if (row is null) Log.Error("unknown level, id:" + levelID);
        return row;
    }

    public static bool Is3v3Level(int levelID) => GetLevel(Key(levelID))?.Formation3.Length > 0;

    public bool IsLevelPass(int levelID) => CurLevel >= levelID;

    public bool IsBigRewardHadTake(int levelID) => m_propCtrl.__GetJsonTree().HaveProperty("babel.big_rewards." + Key(levelID));

    public bool IsCanTakeBigReward(int levelID) => IsLevelPass(levelID) && !IsBigRewardHadTake(levelID);

    public Dictionary<string, JsonTree> ownHeros => Object.GetHeroController()!.ToDictionary(static hero => hero.GetString("uid"));

    /// <summary>Owned heroes that stand in neither of the two other teams.</summary>
    public List<JsonTree> GetCanSelectHeros(int index) => Formations.GetAvailableHeroes(Mode, index);

    public void UpdateTeam(JsonTree team, int teamIndex, XUIEventCallback? cb) => Formations.UpdateModeFormation(Mode, teamIndex, team, cb);

    /// <summary>Saves the first team by the heroes' uids alone.</summary>
    public static void UpdateTeam(List<string> hero_uids, Action? cb)
    {
        JsonTree team = new JsonTree();
        foreach (string uid in hero_uids) team[uid] = new JsonTree();
        Server.Ask("babel/updateTeam", JsonTree.Create("team", team), () => cb?.Invoke());
    }

    /// <summary>Tells the server that the player holds a floor.</summary>
    public static void ChangeMaster(int level_id, Action? cb) => Server.Ask("babel/changeMaster", JsonTree.Create("level_id", level_id), () => cb?.Invoke());

    /// <param name="index">An area of ten floors, from 0.</param>
    public static void GetBigAreaMaster(int index, Action<JsonTree> cb) => Server.Ask("babel/getMasters", JsonTree.Create("index", index), reply => cb(reply));

    public static void TakeBigReward(int level_id, XUIEventCallback cb) =>
        Server.Ask("babel/reqTakeBigRewards", JsonTree.Create("level_id", level_id), reply => cb.Callback(reply));

    internal static string Key(int floor) => floor.ToString(CultureInfo.InvariantCulture);
}

public static partial class SceneObjectComponentEx
{
    public static BabelController? GetBabelController(this SceneObject o) => o.GetComponent<BabelController>();
}
