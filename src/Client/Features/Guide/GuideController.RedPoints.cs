namespace Dravo.Client;

/// <summary>
/// The red points: what a player can do something about, as dotted names. A name is marked, too, while anything below it is,
/// so that the way there can be followed from the hub.
/// </summary>
public sealed partial class GuideController
{
    private const string PointEvent = "ui_guide_point.";

    private readonly Dictionary<string, int> m_nodeStates = [];

    public void SetRedPromptState(string fullNodeName, bool state)
    {
        if (IsNeedHandle(fullNodeName) == state) return;
        m_nodeStates[fullNodeName] = state ? 1 : 0;
        for (int dot = fullNodeName.IndexOf('.'); dot >= 0; dot = fullNodeName.IndexOf('.', dot + 1))
        {
            string above = fullNodeName[..dot];
            m_nodeStates[above] = Math.Max(0, m_nodeStates.GetValueOrDefault(above) + (state ? 1 : -1));
        }
        m_eventCtrl.FireEvent(PointEvent + fullNodeName, JsonTree.Empty);
    }

    public bool IsNeedHandle(string fullNodeName) => m_nodeStates.GetValueOrDefault(fullNodeName) > 0;

    /// <summary>Hears of the node and of everything below it.</summary>
    public void SetEventListener(string fullNodeName, Component? owner, CsCallbackFunc callback) =>
        m_eventCtrl.SetEventListener(PointEvent + fullNodeName, owner, callback, once: false);

    public bool IsHeroNeedHandle(string heroUID) => IsNeedHandle("actor.hero." + heroUID);
    public bool IsHeroEquipsNeedHandle(string heroUID) => IsNeedHandle($"actor.hero.{heroUID}.equips");
    public bool IsHeroEquipSlotNeedHandle(string heroUID, int slot) => IsNeedHandle($"actor.hero.{heroUID}.equips.{slot}");
    public bool IsHeroMemorysNeedHandle(string heroUID) => IsNeedHandle($"actor.hero.{heroUID}.memory");
    public bool IsHeroSkillNeedHandle(string heroUID) => IsNeedHandle($"actor.hero.{heroUID}.skill");
    public bool IsHeroAureoleNeedHandle(string heroUID) => IsNeedHandle($"actor.hero.{heroUID}.aureole");
}
