namespace Dravo.Client;

/// <summary>The player's guild as last read, and the lists around it. What may be done there the server decides.</summary>
[ActorComponent(47)]
public sealed class GuildController : XActorBehaviour
{
    public static readonly string GuildPoint_Req_Count = "actor.guild.request_count";

    /// <summary>Windows that tell who is in the guild and who leads it.</summary>
    private static readonly string[] s_ownScreens = ["GuildMainUI", "GuildManageUI", "GuildMemberListUI", "GuildTargetUI"];

    /// <summary>For what the player has not asked for himself.</summary>
    private const AskOptions Aside = AskOptions.Silent | AskOptions.Beside | AskOptions.Once;

    private readonly ListsInOrder m_lists = new();
    private PropController m_propCtrl = null!;

    /// <summary>Empty without a guild.</summary>
    public JsonTree GuildInfo { get; private set; } = new();

    /// <summary>Guilds that one could join, the strongest first.</summary>
    public List<JsonTree> GuildList { get; private set; } = [];

    /// <summary>Players who ask to join.</summary>
    public List<JsonTree> ReqList { get; private set; } = [];

    /// <summary>The strongest first.</summary>
    public List<JsonTree> MemList { get; private set; } = [];

    public static bool IsMember => GlobalManager.main_actor?.GetPropController()?.GetString("guild.gid").Length > 0;

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_propCtrl.SetPropertyChangeEventListener("guild.request_count", this, _ => __update_guide());
        m_propCtrl.SetPropertyChangeEventListener("guild.gid", this, _ => FollowGuild());
        Object.GetEventController()!.SetEventListener("new_chat", this, OnNews, false);
        __update_guide();
        if (ObjectBuilder.GetInitExtData("guild.g") is { } guild) GuildInfo = guild;
    }

    public bool isLeader(string uid) => uid.Length > 0 && uid == GuildInfo.GetString("leader_uid");

    public bool IsPlayerLeader => isLeader(m_propCtrl.GetString("uid"));

    public void listGuilds(Action? cb) => __req("listGuilds", null, reply =>
    {
        GuildList = ByPower(reply);
        cb?.Invoke();
    });

    public void listRequests(Action? cb)
    {
        if (m_propCtrl.GetInt("guild.request_count") > 0) __req("listRequests", null, reply => Take(reply.GetSubJsonTreeList("list")));
        else Take([]);

        void Take(List<JsonTree> requests)
        {
            ReqList = requests;
            cb?.Invoke();
        }
    }

    public void listMember(Action? cb) => __req("listMember", null, reply =>
    {
        m_lists.NoteNews();
        MemList = ByPower(reply);
        cb?.Invoke();
    });

    public void syncGuildInfo(Action? cb) => __req("getGuildInfo", null, reply => Keep(reply, cb));

    public void UpdateNotice(string notice, Action? cb) => Change("changeNotice", JsonTree.Create("notice", notice), cb);

    /// <param name="refused">Runs when the server says no; the player knows by then.</param>
    public void setAutoJoin(bool auto_join, Action? cb, Action? refused = null) =>
        Server.Ask("/guild/setAutoJoin", JsonTree.Create("auto_join", auto_join), () => LookAgain(cb), error =>
        {
            UIMgr.instance.ShowMessage(error);
            refused?.Invoke();
        });

    public void changeLogo(string logo, Action? cb) => Change("changeLogo", JsonTree.Create("logo", logo), cb);

    public void changeName(string name, Action? cb) => Change("changeName", JsonTree.Create("name", name), cb);

    /// <summary>Afterwards the player is in the guild, or his request lies on the leader's desk.</summary>
    public void RequestJoin(string gid, Action? cb) => __req("requestJoin", JsonTree.Create("gid", gid), _ =>
    {
        if (m_propCtrl.GetString("guild.gid").Length > 0) syncGuildInfo(cb);
        else cb?.Invoke();
    });

    public void approveJoin(string req_uid, Action? cb) => AnswerRequest("approveJoin", req_uid, () =>
    {
        cb?.Invoke();
        syncGuildInfo(null); // it has more power now
    });

    public void denyRequest(string req_uid, Action? cb) => AnswerRequest("denyRequest", req_uid, cb);

    public void appointLeader(string mem_uid, Action? cb)
    {
        MainActorController player = Object.GetMainActorController()!;
        Change("appointLeader", JsonTree.Create("mem_uid", mem_uid, "actor_uid", player.uid, "gid", player.gid), cb);
    }

    public void kickMember(string mem_uid, Action? cb) => __req("kickMember", JsonTree.Create("mem_uid", mem_uid), _ =>
    {
        m_lists.NoteNews();
        MemList.RemoveAll(member => member.GetString("uid") == mem_uid);
        cb?.Invoke();
        syncGuildInfo(null);
    });

    public void leaveGuild(Action? cb) => __req("leaveGuild", null, _ => cb?.Invoke());

    public void createGuild(string name, string logo, Action? cb) => __req("createGuild", JsonTree.Create("name", name, "logo", logo), _ => cb?.Invoke());

    /// <summary>He has his answer, whether the list can be read again or not.</summary>
    private void AnswerRequest(string answer, string req_uid, Action? cb) => __req(answer, JsonTree.Create("req_uid", req_uid), _ =>
    {
        ReqList.RemoveAll(request => request.GetString("uid") == req_uid);
        cb?.Invoke();
    });

    private static void __req(string method, JsonTree? body, Action<JsonTree> done, AskOptions options = AskOptions.None) => Server.Ask("/guild/" + method, body, done, options: options);

    private static List<JsonTree> ByPower(JsonTree reply) => [.. reply.GetSubJsonTreeList("list").OrderByDescending(static one => one.GetInt("t_cp"))];

    private void Change(string method, JsonTree body, Action? cb) => __req(method, body, _ => LookAgain(cb));

    /// <summary>After a change, which is made whether the guild can be read just now or not.</summary>
    private void LookAgain(Action? cb) => Server.Ask("/guild/getGuildInfo", null, reply => Keep(reply, cb), failed: _ => cb?.Invoke());

    private void Keep(JsonTree reply, Action? cb)
    {
        m_lists.NoteNews();
        GuildInfo = reply.GetSubJsonTree("g") ?? new JsonTree();
        cb?.Invoke();
    }

    private void __update_guide() => Object.GetGuideController()?.SetRedPromptState(GuildPoint_Req_Count, m_propCtrl.GetInt("guild.request_count") > 0);

    /// <summary>Members come and go, and one day another leads them: open windows of the guild show it as it is now.</summary>
    private void OnNews(XEvent e)
    {
        // What has happened in the guild is a line that nobody has spoken.
        if (!s_ownScreens.Any(UIMgr.instance.IsUIActive) || !e.ps.GetSubJsonTreeList("chats.guild").Exists(static line => line.GetString("uid").Length == 0)) return;
        m_lists.Ask(static take =>
        {
            if (!IsMember) return;
            __req("getGuildInfo", null, info => __req("listMember", null, list =>
            {
                list["g"] = info["g"];
                take(list);
            }, Aside), Aside);
        }, reply =>
        {
            GuildInfo = reply.GetSubJsonTree("g") ?? new JsonTree();
            MemList = ByPower(reply);
            foreach (string screen in s_ownScreens) UIMgr.instance.OnEvent(screen, "GuildChanged", null);
        });
    }

    /// <summary>The player has joined or left a guild, or somebody has decided so.</summary>
    private void FollowGuild()
    {
        string gid = m_propCtrl.GetString("guild.gid");
        Object.GetChatController()?.FollowGuild(gid);
        if (gid.Length > 0)
        {
            LeadIn();
            return;
        }
        m_lists.NoteNews();
        GuildInfo = new JsonTree();
    }

    /// <summary>Who still looks for a guild stands in the hall, whoever opened the door.</summary>
    private static void LeadIn()
    {
        if (!UIMgr.instance.IsUIActive("GuildListUI") && !UIMgr.instance.IsUIActive("GuildCreateUI")) return;
        UIMgr.instance.CloseUI("GuildCreateUI");
        UIMgr.instance.CloseUI("GuildListUI");
        UIGuildMain.Show();
    }
}

public static partial class SceneObjectComponentEx
{
    public static GuildController? GetGuildController(this SceneObject o) => o.GetComponent<GuildController>();
}
