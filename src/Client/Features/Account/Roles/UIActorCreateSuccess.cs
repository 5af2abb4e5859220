/*
 * Greets the new player by name and nation, both read from the main actor at each showing; without
 * an actor both are null. The window is modal and covers the full screen.
 */
namespace Dravo.Client;

/// <summary>A new player's welcome. A click anywhere ends it.</summary>
[Screen("ActorCreateSuccessUI")]
public sealed class UIActorCreateSuccess : XUI
{
    public UIActorCreateSuccess()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL;
        m_clickThrough = true;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        SceneObject? player = GlobalManager.main_actor;
        xLabel("words")!.Text = Localization.Get("s_newbie_guide_word_2",
            player?.GetPropController()?.GetString("name"), player?.GetComponent<NationController>()?.nationName);
    }

    public override void OnClickScreen() => CloseUI();
}
