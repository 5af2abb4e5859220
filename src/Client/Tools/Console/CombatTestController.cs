namespace Dravo.Client;

/// <summary>Sends testers' commands to the server. The server decides who may.</summary>
[ActorComponent(36)]
public sealed partial class CombatTestController : TestControllerBase
{
    private const string Url = "/test/execCmd";

    public void ExecTestCmd(JsonTree command) => ExecTestCmd(command, null);

    /// <param name="callback">Gets the reply's body, when the command has been carried out.</param>
    public void ExecTestCmd(JsonTree command, Action<JsonTree>? callback)
    {
        UIMgr.instance.ShowMessage(command.ToString());
        Server.Ask(Url, command, reply => callback?.Invoke(reply));
    }

    /// <summary>Yields a <see cref="ReqResult"/>.</summary>
    public IEnumerator ExecTestCmdAsync(JsonTree command) => GlobalManager.requestMgr.RequestAsync(Url, command, showLoading: false, msg_block: true);
}

public static partial class SceneObjectComponentEx
{
    public static CombatTestController? GetTestController(this SceneObject o) => o.GetComponent<CombatTestController>();
}
