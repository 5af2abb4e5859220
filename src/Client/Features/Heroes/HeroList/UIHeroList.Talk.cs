/*
 * Shows a random line of the chosen hero for m_showTime, stays silent for m_intervalTime and
 * begins again. StartTalking starts the cycle and SmartUpdate moves it on by the time since
 * m_lastFlowTime. m_isShow tells that the turn to speak has been taken, even if there was no text
 * to show.
 */
namespace Dravo.Client;

/// <summary>Heroes say something now and then.</summary>
public sealed partial class UIHeroList
{
    private double m_lastFlowTime;
    private float m_showTime, m_intervalTime;
    private int m_speakIndex;
    private bool m_isShow;
    private SceneObject? m_sayObj;

    private static double Now => World.Current.Clock.Time;

    public override void SmartUpdate()
    {
        double since = Now - m_lastFlowTime;
        if (!m_isShow)
        {
            if (since <= 0) return;
            HeroSpeak();
            m_isShow = true;
        }
        else if (since > m_showTime)
        {
            m_sayObj?.SetActive(false);
            if (since > m_showTime + m_intervalTime) InitSay();
        }
    }

    public void HideSayObj() => xSubObject("say")!.SetActive(false);

    private void StartTalking()
    {
        m_showTime = ConfigManager.misc.HeroSpeakShowTime;
        m_intervalTime = ConfigManager.misc.HeroIntervalTime;
        InitSay();
        StartSmartUpdate();
    }

    private void InitSay()
    {
        // On a first start the time lies ahead, so SmartUpdate waits one interval. After a
        // finished turn the pause is already over, and the next update speaks.
        m_lastFlowTime = m_isShow ? Now : Now + m_intervalTime;
        m_isShow = false;
        HideSayObj();
        m_sayObj = null;
    }

    private void HeroSpeak()
    {
        HideSayObj();
        List<string> lines = ConfigManager.tables.Row<ObjectRow>(m_hero!.As<HeroRecord>().Id)?.HeroSpeak ?? [];
        if (lines.Count == 0) return;
        int next = GlobalManager.GetRandomRangeInt(0, Math.Max(0, lines.Count - 2));
        // Leaves out the line spoken last: with 1 before, a draw of 0 stays 0 and a draw of 1
        // becomes 2.
        m_speakIndex = lines.Count == 1 ? 0 : next < m_speakIndex ? next : next + 1;
        string text = Localization.Get(ConfigManager.tables.Row<HeroSpeakRow>(lines[m_speakIndex])?.Desc ?? "");
        if (text.Length == 0) return;
        m_sayObj = xSubObject("say")!;
        m_sayObj.SetActive(true);
        m_sayObj.GetWidget<Label>("Label")!.Text = text;
    }
}
