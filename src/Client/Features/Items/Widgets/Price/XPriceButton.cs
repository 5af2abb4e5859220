using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>
/// A button with a price. The amount turns red while the player has less; a click then tells what is missing instead of
/// doing anything. It keeps up with what the player owns.
/// </summary>
public sealed class XPriceButton : XPart
{
    private string m_good = "";
    private int m_amount;
    private Action? m_pay;
    private Label? m_value;

    public int amount => m_amount;

    public bool isShort => Goods.Owned(m_good) < m_amount;

    /// <param name="good">A currency ("diamond" or "2") or an item.</param>
    /// <param name="pay">What a click does when the player has enough.</param>
    public XPriceButton SetPrice(string good, int amount, Action pay)
    {
        m_pay = pay;
        return SetPrice(good, amount);
    }

    /// <summary>Another price for the same click.</summary>
    public XPriceButton SetPrice(string good, int amount)
    {
        (m_good, m_amount) = (good, amount);
        Find<SpriteWidget>("Icon")?.SetSpriteName(Goods.IconOf(good));
        (m_value ??= Part<Label>("Value")).SetInt(amount);
        ShowWhetherShort();
        return this;
    }

    public override void OnStart()
    {
        base.OnStart();
        Object.SetListener(Click);
        StartSmartUpdate();
    }

    public override void SmartUpdate() => ShowWhetherShort();

    private void Click()
    {
        if (Goods.LackOf(m_good, m_amount) is { } lack) UIMgr.instance.ShowMessage(lack);
        else m_pay?.Invoke();
    }

    private void ShowWhetherShort()
    {
        if (m_value is not null) m_value.TextColour = isShort ? Palette.Bad : null;
    }
}
