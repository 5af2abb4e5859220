namespace Dravo.Client;

/// <param name="Message">The listener's method; empty when the phone says nothing then.</param>
public readonly record struct PhoneReply(string Message, string Text);

/// <summary>Something that the game has asked its phone and that somebody has to answer.</summary>
/// <param name="Kind">"login", "pay", "logout", "exit", "ad" or "service".</param>
/// <param name="Payment">What is paid for when the answer is yes.</param>
public sealed record PhoneQuestion(string Kind, string Path, PhoneReply Ok, PhoneReply Refuse, PhoneReply Cancel, JsonTree? Payment = null);

/// <summary>
/// A phone with all channels and services in one, for trying the editions of the game on a desktop. Its script names a user and
/// says how each kind of question is answered: "ok", "refuse", "cancel", "silent", "twice", "wrong" (nonsense), "gone" (the call
/// fails) or "ask" (by the panel). A list gives one answer after the other, the last one from then on. "delay" makes it slow.
/// </summary>
/// <param name="key">Shared with the game's server, so that it believes this phone's users and payments.</param>
public sealed partial class SimulatedPhone(JsonTree script, string key) : IPhoneHost
{
    private const string Sdk = "/Root/Sdk";
    private const float ReportAgain = 5;
    private const int TooLong = 1 << 21;

    private readonly Dictionary<string, int> m_asked = [];
    private int m_sold;

    /// <summary>Questions that wait for somebody at the panel.</summary>
    public List<PhoneQuestion> Open { get; } = [];

    /// <summary>All calls so far: "class.method".</summary>
    public List<string> Calls { get; } = [];

    /// <summary>Who signs in; may change while the phone is in use.</summary>
    public string User { get; set; } = script.GetString("user", "hiker");

    private static JsonTree Config => ResourceManager.serverConfig;

    private static string Platform => Config.GetString("login_platform");

    public object? Call(string target, string method, params ReadOnlySpan<object?> arguments)
    {
        string[] texts = new string[arguments.Length];
        for (int i = 0; i < texts.Length; i++) texts[i] = arguments[i]?.ToString() ?? "";
        Calls.Add($"{target}.{method}");
        return target switch
        {
            PhoneHost.Activity => CallWrapper(method, texts),
            "aggregator" => CallAggregator(method, texts),
            "dasko" => CallDasko(method, texts),
            "facebook" => CallFacebook(method, texts),
            _ when target.StartsWith("com.qarvo.mobrika.", StringComparison.Ordinal) => CallService(target[(target.LastIndexOf('.') + 1)..], method),
            _ => throw new MissingMethodException(target, method),
        };
    }

    /// <param name="how">One of the words that scripts use.</param>
    public void Answer(PhoneQuestion question, string how)
    {
        Open.Remove(question);
        if (question.Payment is { } payment && how is "ok" or "silent" or "twice") GlobalManager.instance.StartRoutine(Report(payment, () => Say(question, how)));
        else Say(question, how);
    }

    private static void Say(PhoneQuestion question, string how)
    {
        switch (how)
        {
            case "ok": Tell(question, question.Ok); break;
            case "refuse": Tell(question, question.Refuse); break;
            case "cancel": Tell(question, question.Cancel); break;
            case "twice":
                Tell(question, question.Ok);
                Tell(question, question.Ok);
                break;
            case "wrong":
                PhoneHost.Send(question.Path, question.Ok.Message, "no record");
                PhoneHost.Send(question.Path, question.Ok.Message, new string('x', TooLong));
                PhoneHost.Send(question.Path, "Destroy", "");
                break;
        }
    }

    private static void Tell(PhoneQuestion question, PhoneReply reply)
    {
        if (!string.IsNullOrEmpty(reply.Message)) PhoneHost.Send(question.Path, reply.Message, reply.Text);
    }

    private static PhoneReply Reply(string message, params object?[] record) => new(message, JsonTree.Create(record).ToString());

    private void Ask(string kind, PhoneReply ok, PhoneReply refuse = default, PhoneReply cancel = default, JsonTree? payment = null, string path = Sdk)
    {
        PhoneQuestion question = new PhoneQuestion(kind, path, ok, refuse, cancel, payment);
        string how = Choose(kind);
        if (how == "gone") throw new InvalidOperationException("the phone does not answer");
        if (how == "ask")
        {
            Open.Add(question);
            UIMgr.instance.ShowUI("PhonePanelUI");
        }
        else if (script.GetFloat("delay") is > 0 and var delay) GlobalManager.instance.CallLater(delay, () => Answer(question, how));
        else Answer(question, how);
    }

    private string Choose(string kind)
    {
        int asked = m_asked[kind] = m_asked.GetValueOrDefault(kind) + 1;
        List<string> answers = script.IsArray(kind) ? script.GetStringList(kind) : [script.GetString(kind, "ok")];
        return answers[Math.Min(asked, answers.Count) - 1];
    }

    private JsonTree Sell(string uid, string product, string order, int cents) => JsonTree.Create(
        "id", $"{User}-{XUtil.GetUnixTimeStamp()}-{++m_sold}", "actor_uid", uid, "recharge_id", product, "c_order_id", order, "cents", cents);

    /// <summary>The channel itself tells the game's server of a payment, until that has heard it.</summary>
    private IEnumerator Report(JsonTree payment, Action then)
    {
        string address = $"{Config.GetString("pay_cb_url")}?&receipt={ChannelProof.Receipt(key, payment)}";
        while (true)
        {
            AsyncRoutine<GetResult> report = GlobalManager.instance.StartRoutine<GetResult>(GlobalManager.instance.http.GetAsync(address));
            while (!report.isOver) yield return null;
            if (report.Value is { error: "ok" }) break;
            yield return new WaitSeconds(ReportAgain);
        }
        then();
    }
}
