namespace Dravo.Client;

/// <summary>Runs the tutorial.</summary>
public sealed class GuideManager : XSmartBehaviour
{
    public enum STATE { IDLE = 0, IN_GUIDE = 1, CANCEL = 2 }

    /// <summary>Whether a lesson runs.</summary>
    public STATE state { get; private set; }

    /// <summary>Forgets a running lesson.</summary>
    public void Init() { }

    public void StartGuide(string guide_name, JsonTree ps, Action? on_over)
    {
        if (ConfigManager.GetConfig("guide_type", guide_name) is null) GlobalManager.LogError("guide cfg not found " + guide_name);
    }
}
