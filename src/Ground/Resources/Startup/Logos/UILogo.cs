namespace Dravo.Client;

/// <summary>The first picture of all. The next full screen takes its place.</summary>
[Screen("LogoUI")]
public class UILogo : XUI
{
    public UILogo()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL;
        animationMode = ANIMATION_MODE.ALPHA;
    }

    public static void Show() => UIMgr.instance.ShowUI("LogoUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Log.Info("ui logo show");
    }
}
