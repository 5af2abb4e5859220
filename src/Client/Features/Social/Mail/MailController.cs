namespace Dravo.Client;

/// <summary>The player's letters. They are fetched when he looks into his box.</summary>
[ActorComponent(17)]
public sealed class MailController : XActorBehaviour
{
    private const string Point = "mail";
    private const float RewardTime = 1.5f;

    private List<JsonTree> m_mailList = [];
    private GuideController? m_guideCtrl;

    /// <summary>The newest first, as they were when the box was last opened.</summary>
    public IReadOnlyList<JsonTree> mailList => m_mailList;

    public override void OnStart()
    {
        base.OnStart();
        m_guideCtrl = Object.GetGuideController();
        Object.GetPropController()!.SetPropertyChangeEventListener("mail_count", this, _ => CheckIsHasMail());
        CheckIsHasMail();
    }

    public void GetMailList(Action? cb, AskOptions options = AskOptions.None) => Server.Ask("/mail/getMails", null, reply =>
    {
        List<JsonTree> mails = reply.GetSubJsonTreeList("mails");
        foreach (MailRecord mail in mails) mail.Tree.prototype = ConfigManager.tables.Row<MailTemplateRow>(mail.Id);
        // What has come in during an absence is all of one moment, the newest last.
        m_mailList = [.. mails.AsEnumerable().Reverse().OrderByDescending(static mail => mail.As<MailRecord>().Time)];
        cb?.Invoke();
    }, options: options);

    /// <param name="reward">What is seen flying into the bag; none: nothing.</param>
    public void TakeMail(MailRecord mail, JsonTree? reward, Action? cb) => Take(mail, reward, () =>
    {
        m_mailList.RemoveAll(other => other.GetString("uid") == mail.Uid); // the list may have been fetched again meanwhile
        cb?.Invoke();
    });

    /// <summary>The same for a parcel of the guild, which is in no list here.</summary>
    public void TakeUnionGiftMail(MailRecord mail, JsonTree? reward, Action? cb) => Take(mail, reward, () => cb?.Invoke());

    public void GetUnionGiftPackageMails(Action<JsonTree> cb) => Server.Ask("mail/getUnionGiftPackageMails", null, reply => cb(reply));

    public void CheckIsHasMail() => m_guideCtrl?.SetRedPromptState(Point, Object.GetPropController()!.GetInt("mail_count") > 0);

    private static void Take(MailRecord mail, JsonTree? reward, Action done) =>
        Server.Ask("/mail/takeMail", JsonTree.Create("mail_uid", mail.Uid), () =>
        {
            if (reward is not null) UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", RewardTime, null);
            done();
        });
}

public static partial class SceneObjectComponentEx
{
    public static MailController? GetMailController(this SceneObject o) => o.GetComponent<MailController>();
}
