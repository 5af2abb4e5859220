namespace Dravo.Client;

/// <summary>What the player has to spend. Gains count up with a sound; a click on most of them leads to more.</summary>
public sealed class XResourceBar : XEmbedPanel
{
    private const float CountTime = 0.5f;
    private const float PulseScale = 1.5f;
    private const double LongestClick = 0.4;

    /// <summary>Without a castle there is no use for these.</summary>
    private static readonly string[] s_castleBars = ["WoodBar", "WaterBar", "CrystalBar"];

    /// <summary>In the order of the dialog that sells them.</summary>
    private static readonly string[] s_bought = ["MoneyBar", "WoodBar", "WaterBar", "CrystalBar"];

    /// <summary>Gardens grow by whole minutes.</summary>
    private static readonly TimeSpan s_growth = TimeSpan.FromMinutes(1);

    private DateTime m_readAt;
    private PropController? m_psCtrl;
    private MainActorController? m_actorCtrl;
    private int m_money, m_diamond, m_stamina, m_water, m_wood, m_crystal;

    public override void OnStart()
    {
        base.OnStart();
        for (int i = 0; i < s_bought.Length; i++)
        {
            int type = i;
            Bind(s_bought[i], () => UIBuyMoney.Show(type, true));
        }
        Bind("DiamondBar", () => Open("diamond"));
        Bind("StaminaBar", BuyStamina);
        if (xSubObject("StaminaBar/num_area") is { } number) BindStaminaNumber(number);
        if (GlobalManager.main_actor is not { } actor) return;
        (m_psCtrl, m_actorCtrl) = (actor.GetPropController(), actor.GetMainActorController());
        foreach (string resource in (ReadOnlySpan<string>)["money", "diamond", "stamina", "crystal", "wood", "water", "level"])
            m_psCtrl!.SetPropertyChangeEventListener(resource, this, _ => UpdateInfo());
    }

    public override void OnActive()
    {
        base.OnActive();
        UpdateUI();
    }

    /// <summary>Writes all numbers at once, without any fuss.</summary>
    [Message]
    public void UpdateUI()
    {
        if (!isStarted || m_actorCtrl is not { } actor) return;
        (m_money, m_diamond, m_stamina) = (actor.money, actor.diamond, actor.stamina);
        (m_water, m_wood, m_crystal) = (actor.water, actor.wood, actor.crystal);
        // A count that was under way when the bar was hidden would end on an old number.
        foreach (XCounter counter in Object.GetComponentsInChildren<XCounter>(includeInactive: true)) counter.Stop();
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        if (m_actorCtrl is not { } actor) return;
        bool hasCastle = actor.Object.GetFeatureController()?.IsFeatureOpen("Castle") == true;
        foreach (string bar in s_castleBars) xSubObject(bar)?.SetActive(hasCastle);
        SetResourceValue("MoneyBar", ref m_money, actor.money, -1, false);
        SetResourceValue("DiamondBar", ref m_diamond, actor.diamond, -1, false);
        SetResourceValue("StaminaBar", ref m_stamina, actor.stamina, actor.maxStamina, false);
        SetResourceValue("WaterBar", ref m_water, actor.water, -1, true);
        SetResourceValue("WoodBar", ref m_wood, actor.wood, -1, true);
        SetResourceValue("CrystalBar", ref m_crystal, actor.crystal, -1, true);
        m_readAt = GlobalManager.serverUTCTime;
    }

    public void SetResourceValue(string uiwidgetName, ref int oldValue, int curValue, int maxValue, bool needLocalization)
    {
        if (xLabel(uiwidgetName) is not { } label) return;
        string suffix = maxValue < 1 ? "" : "/" + Format(maxValue, needLocalization);
        label.Object.LocalScale = Vector3.One;
        XCounter? counter = needLocalization ? null : label.Object.GetComponent<XCounter>();
        if (counter is not null) counter.after_string = suffix;
        if (oldValue != curValue)
        {
            UIMgr.ShowUIWidgetScaleAnimation(label.Object, PulseScale, CountTime);
            // A count to a lower number ends at once, and with it a gain that was still being counted.
            counter?.StartCount(oldValue, curValue, CountTime);
        }
        if (counter is not { isCounting: true }) label.Text = Format(curValue, needLocalization) + suffix;
        if (curValue > oldValue && !GrewByItself(uiwidgetName, curValue - oldValue))
        {
            if (SoundOf(uiwidgetName) is { } sound) UIMgr.instance.PlaySound(sound);
            if (xSubObject(uiwidgetName)?.GetComponentInChildren<SpriteWidget>() is { } icon) UIGainFlight.Show(icon.Object);
        }
        oldValue = curValue;
    }

    /// <summary>What comes with time rides along with any answer, wherever the player has clicked last.</summary>
    private bool GrewByItself(string bar, int gain)
    {
        if (bar == "StaminaBar") return gain == 1;
        return s_castleBars.Contains(bar) && m_actorCtrl?.Object.GetTownController() is { } town
            && gain <= town.YieldOf(bar[..^"Bar".Length].ToLowerInvariant(), GlobalManager.serverUTCTime - m_readAt + s_growth);
    }

    private static void BuyStamina() => Open("stamina");

    /// <summary>What lies in the bag comes before what costs diamonds.</summary>
    private static void Open(string resource)
    {
        if (UIBuyResource.HaveResourcePackage(resource)) UIBuyResource.Show(resource);
        else UIBuyResource.GetNameShowUI(resource);
    }

    /// <summary>Holding the number tells when the next point comes; a short click is one on the bar.</summary>
    private void BindStaminaNumber(SceneObject number)
    {
        double pressedAt = 0;
        number.SetTipListener(isShown =>
        {
            if (!isShown)
            {
                UIStaminaTip.Close();
                return;
            }
            pressedAt = World.Current.Clock.RealTime;
            Vector3 below = UIMgr.GetTipPopPosition(Pivot.Bottom);
            UIStaminaTip.Show(below.X, below.Y, "stamina");
        });
        number.SetListener(() =>
        {
            if (World.Current.Clock.RealTime - pressedAt < LongestClick) BuyStamina();
        });
    }

    internal static string? SoundOf(string entry) => entry switch
    {
        "MoneyBar" or "money" => "sound/ui_coin_change",
        "DiamondBar" or "diamond" => "sound/ui_diamond_change",
        "StaminaBar" or "stamina" => "sound/ui_stamina_change",
        _ => null,
    };

    private static string Format(int number, bool inUnits) =>
        inUnits ? LocalizationMgr.FormatNumberByResource(number) : WidgetEx.Digits(number);

    private void Bind(string entry, Action cb)
    {
        if (xButton(entry) is { } button) button.SetListener(cb);
    }
}
