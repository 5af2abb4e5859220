/*
 * Keeps the player's Facebook record as the server last sent it and passes on what is to be done
 * about invitations. GetFacebookInfo fills FB_Info and the three values beside it; the other
 * requests only report that they are done, so a caller that wants new numbers has to ask for the
 * record again. On start, requests that wait at Facebook are reported and the record is fetched.
 */
namespace Dravo.Client;

/// <summary>The Facebook account that belongs to this castle, and the friends invited from there. The server keeps the record.</summary>
[ActorComponent(46)]
public sealed class FacebookController : XActorBehaviour
{
    private JsonTree m_fb_info = new();

    public JsonTree FB_Info => m_fb_info;

    public bool FB_IsBind { get; private set; }

    public int FB_CurPro { get; private set; }

    public int FB_AllPro { get; private set; }

    /// <summary>Whether the server has a social network at all, and whether friends can be invited from there.</summary>
    public static bool IsOffered => ResourceManager.serverConfig.HaveProperty("social_system");

    public static bool IsInviting => ResourceManager.serverConfig.GetBool("support_facebook_invite");

    public static bool IsDesktopOrWebBuild => !OperatingSystem.IsAndroid() && !OperatingSystem.IsIOS();

    public override void OnStart()
    {
        base.OnStart();
        // Needs both the server's switch and a build for neither Android nor iOS; otherwise
        // nothing is asked here and the record stays empty until somebody else asks.
        if (!IsInviting || !IsDesktopOrWebBuild) return;
        CheckIsInRequest();
        GetFacebookInfo(new JsonTree(), null);
    }

    public void GetFacebookInfo(JsonTree msg, Action? callback) => Server.Ask("/facebook/getFacebook", msg, reply =>
    {
        m_fb_info = reply.GetSubJsonTree("fb_info") ?? new JsonTree();
        // An empty record leaves the flag and both counts as they were, although FB_Info itself is
        // then empty.
        if (m_fb_info.Count > 0) (FB_IsBind, FB_CurPro, FB_AllPro) = (m_fb_info.GetBool("is_bind"), m_fb_info.GetInt("cur_pro"), m_fb_info.GetInt("all_pro"));
        callback?.Invoke();
    }, options: AskOptions.Silent | AskOptions.Beside);

    public void FacebookBind(JsonTree msg, Action? callback) => Ask("facebookBind", msg, callback);

    public void InitInviteFriends(JsonTree msg, Action? callback) => Ask("initInviteFriends", msg, callback);

    public void FacebookInvite(JsonTree msg, Action? callback) => Ask("facebookInvite", msg, callback);

    public void TakeTargetReward(JsonTree msg, Action? callback) => Ask("takeTargetReward", msg, callback);

    /// <summary>Tells the server who has invited this player, and clears the invitations away.</summary>
    public void CheckIsInRequest() => SocialFacebookQarvo.instance.GetFBUserAllRequest(pending =>
    {
        List<JsonTree> requests = pending.GetSubJsonTreeList("data");
        if (requests.Count == 0) return;
        // Only the first request names the inviter and the player. All of them are deleted, but
        // only once the server's reply is in, since an invitation deleted earlier could be lost
        // before the server knew of it.
        Ask("checkIsInRequest", JsonTree.Create("from_id", requests[0].GetString("from.id"), "to_id", requests[0].GetString("to.id")), () =>
        {
            foreach (string id in requests.ConvertAll(static request => request.GetString("id")))
                SocialFacebookQarvo.instance.DeleteFBUserAllRequest(id, _ => Log.Info("delete_request_success:" + id));
        });
    });

    public static List<ID_Count> GetMailReward(string mailID)
    {
        MailTemplateRow letter = ConfigManager.tables.Row<MailTemplateRow>(mailID) ?? new();
        List<ID_Count> reward = [.. JsonTree.ToID_CountArray(letter.ItemList)];
        // Diamonds stand in a field of their own, so a letter with 50 of them gets one more entry
        // after its items, and one with 0 gets none.
        if (letter.Diamond is > 0 and int diamonds) reward.Add(new ID_Count(ItemRow.Diamonds, diamonds));
        return reward;
    }

    /// <summary>
    /// Both ends count: from 10 to 20, the levels 10 and 20 are in and 21 is out.
    /// </summary>
    public static int GetCountByLevel(List<JsonTree> list, int min_level, int max_level) =>
        list.Count(one => one.GetInt("level") is var level && level >= min_level && level <= max_level);

    private static void Ask(string request, JsonTree msg, Action? callback) => Server.Ask($"/facebook/{request}", msg, () => callback?.Invoke());
}

public static partial class SceneObjectComponentEx
{
    public static FacebookController? GetFacebookController(this SceneObject o) => o.GetComponent<FacebookController>();
}
