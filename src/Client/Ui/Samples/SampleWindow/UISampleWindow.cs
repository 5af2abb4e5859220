namespace Dravo.Client;

/// <summary>A window made of the simple parts: what a template looks like without any code.</summary>
[Screen("SampleWindowUI")]
public sealed class UISampleWindow : XUI
{
    public UISampleWindow()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        animationMode = ANIMATION_MODE.SCALE;
    }
}
