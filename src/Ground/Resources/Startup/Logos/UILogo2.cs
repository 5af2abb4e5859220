/*
 * Shows a second logo screen and puts its picture in at run time, while a missing picture or
 * widget does not keep the screen from opening.
 */
namespace Dravo.Client;

/// <summary>A second picture, for whoever publishes the game.</summary>
[Screen("LogoUI2")]
public sealed class UILogo2 : UILogo
{
    private const string Picture = "UI/logo_show_2";

    public static new void Show() => UIMgr.instance.ShowUI("LogoUI2");

    public override void OnShow(XEvent e)
    {
        try
        {
            // Without the texture the widget is left as it is; an exception is logged, and
            // base.OnShow still runs.
            if (ResourceManager.LoadTexture(Picture) is { } texture) xWidget<AutoFillScreenTexture>("logo_show")!.SetTexture(texture);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        base.OnShow(e);
    }
}
