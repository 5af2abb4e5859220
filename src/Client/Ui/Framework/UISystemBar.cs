namespace Dravo.Client;

/// <summary>The bar with the player's resources over other screens.</summary>
public class UISystemBar : XUI
{
    public UISystemBar() => uiType = UI_TYPE.TOP;
}
