namespace Dravo.Client;

/// <summary>A word on playing in good measure, shown for a moment after the login where a country asks for it.</summary>
[Screen("GameAdviceUI")]
public sealed class UIGameAdvice : XUI
{
    public UIGameAdvice() => uiType = UI_TYPE.FULL_SCREEN;
}
