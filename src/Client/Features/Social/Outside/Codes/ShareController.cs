/*
 * Asks the server how the luxury and nobility invitations stand, keeps the last answer to each,
 * and finds the items that belong to a level. Both requests run through Ask, which stores the info
 * before it calls back, so a callback can read the property at once. OnStart has to load the mail
 * table before GetMailReward can find a letter.
 */
namespace Dravo.Client;

/// <summary>The player's two invitation codes and what they have brought. The server issues them and keeps count.</summary>
[ActorComponent(45)]
public sealed class ShareController : XActorBehaviour
{
    private static readonly Dictionary<int, string> s_letters = new()
    {
        [18] = "13201",
        [28] = "13202",
        [38] = "13203",
        [48] = "13204",
        [58] = "13205",
        [68] = "13206",
        [78] = "13207",
    };

    private JsonTree m_mail_template = JsonTree.Empty;

    public JsonTree Mail_Template => m_mail_template;

    public JsonTree LuxuryInifo { get; private set; } = new();

    public JsonTree NobilityInfo { get; private set; } = new();

    public static bool IsOffered => ResourceManager.serverConfig.GetBool("support_invitation_codes");

    public override void OnStart()
    {
        base.OnStart();
        m_mail_template = ConfigManager.tables.Table<MailTemplateRow>();
    }

    public void GetLuxuryInfo(JsonTree msg, Action? callback) => Ask("getLuxuryInviteInfo", msg, info => LuxuryInifo = info, callback);

    public void GetNobilityInfo(JsonTree msg, Action? callback) => Ask("getNobilityInviteInfo", msg, info => NobilityInfo = info, callback);

    /// <summary>
    /// Level 38 leads to letter 13203 and the items in its item_list. A level that is no key, such
    /// as 0 or 30, gives an empty list.
    /// </summary>
    public List<ID_Count> GetMailReward(int level) => s_letters.TryGetValue(level, out string? id)
        ? [.. JsonTree.ToID_CountArray(m_mail_template.GetSubJsonTree(id)?.GetStringList("item_list") ?? [])] : [];

    private static void Ask(string request, JsonTree msg, Action<JsonTree> keep, Action? callback) => Server.Ask($"/share/{request}", msg, reply =>
    {
        // A reply without info puts an empty tree in place of the last answer.
        keep(reply.GetSubJsonTree("info") ?? new JsonTree());
        callback?.Invoke();
    });
}

public static partial class SceneObjectComponentEx
{
    public static ShareController? GetShareController(this SceneObject o) => o.GetComponent<ShareController>();
}
