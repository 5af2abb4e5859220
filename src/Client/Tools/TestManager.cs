using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>Runs what tests itself, and says whether somebody tests: then screens that would wait for a player stay away.</summary>
public sealed class TestManager : XSmartBehaviour
{
    private const string Fine = "ok";
    private const int ManyBattles = 500;

    private bool m_testing;
    private string m_testError = Fine;
    private float m_timeScale = 5;

    public static TestManager instance { get; private set; } = null!;

    public bool testing
    {
        get => m_testing;
        set => m_testing = value;
    }

    public bool isTesting => m_testing;

    /// <summary>Speed of the campaign's own run; only values above 0 count.</summary>
    public float time_scale
    {
        get => m_timeScale;
        set
        {
            if (value > 0) m_timeScale = value;
        }
    }

    protected override void OnCreated() => instance = this;

    public void TotalTest()
    {
        if (m_testing) UIMgr.instance.ShowMessage("testing");
        else StartRoutine(RunAll());
    }

    /// <summary>Whether a store's report of a purchase would reach this server. It is refused: nobody has paid.</summary>
    public void GooglePlayTest() => StartRoutine(SendSamplePurchase());

    public void TestMainline() => StartRoutine(RunMainline());

    /// <summary>The self-test of one of the player's controllers, by its name.</summary>
    public void TestController(string name)
    {
        if (ControllerByName(name) is { } controller) StartRoutine(controller.Test());
    }

    public void AutoCombatTest() => GlobalManager.main_actor?.GetTestController()?.AutoTestCombat(ManyBattles);

    /// <summary>Keeps the first failure.</summary>
    public void HandleLog(string logString, string stackTrace, LogLevel type)
    {
        if (m_testError == Fine && type is LogLevel.Error or LogLevel.Exception) m_testError = logString;
    }

    private IEnumerator RunMainline()
    {
        m_testing = true;
        if (ControllerByName("MainlineController") is { } campaign) yield return StartRoutine(campaign.Test());
        m_testing = false;
        // The last battle has shown no result, and so no way out.
        if (GlobalManager.instance.currentBattleState is not null) CityMgr.instance.EnterCity();
    }

    private IEnumerator RunAll()
    {
        (m_testing, m_testError) = (true, Fine);
        Tell("begin total test");
        Log.Written += HandleLog;
        JsonTree.Test();
        XUtil.Test();
        foreach (XSmartBehaviour part in (XSmartBehaviour[])[ResourceManager.instance, ResourceObjectPool.instance, EmptyObjectPool.instance, ObjectBuilder.instance])
            yield return StartRoutine(part.Test());
        LocalizationMgr.Test();
        Log.Info("begin actor controller test");
        foreach (XSmartBehaviour part in GlobalManager.main_actor?.GetComponents<XSmartBehaviour>().ToArray() ?? [])
        {
            UIMgr.instance.ShowMessage("begin test " + part.GetType().Name);
            yield return StartRoutine(part.Test());
        }
        yield return StartRoutine(GlobalManager.instance.GotoStateAsync(GlobalManager.SN_CITY, new JsonTree()));
        Log.Written -= HandleLog;
        m_testing = false;
        string result = "total test finish, result: " + m_testError;
        Log.Info(result);
        UIMgr.instance.ShowMessageBox(result);
    }

    private static IEnumerator SendSamplePurchase()
    {
        HttpOperation answer = Http.Get(ResourceManager.serverConfig.GetString("server_url") + "/pay/callback?order=sample");
        yield return answer;
        Log.Info($"payment callback: {answer.Exception?.Message ?? answer.Text}");
    }

    private static XSmartBehaviour? ControllerByName(string name) =>
        GlobalManager.main_actor?.GetComponents<XSmartBehaviour>().FirstOrDefault(part => part.GetType().Name == name);

    private static void Tell(string text)
    {
        Log.Info(text);
        UIMgr.instance.ShowMessage(text);
    }
}
