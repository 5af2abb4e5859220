namespace Dravo.Client;

/// <summary>Writes the text of its label letter by letter, with a breath at the end of each line.</summary>
public sealed class XTypewriter : XSmartBehaviour
{
    private const float LinePause = 0.45f;
    private const int LettersToAStroke = 5;

    [Layout] private float m_lettersPerSecond = 42;

    private Label m_label = null!;
    private string m_text = "";
    private int m_shown;
    private int m_line;
    private float m_rest;

    /// <summary>Called with the number of each line, from 0, when the writing comes to it. Those that <see cref="Finish"/> skips are not told.</summary>
    public Action<int>? LineBegun { get; set; }

    /// <summary>Called once when the last letter stands.</summary>
    public List<Action> onFinished { get; } = [];

    public void ResetToBeginning()
    {
        m_label = Object.GetComponent<Label>()!;
        m_text = m_label.PlainText;
        (m_shown, m_line, m_rest) = (0, 0, 0);
        m_label.ShownLetters = 0;
        Enabled = true;
        LineBegun?.Invoke(0);
    }

    /// <summary>For players who have read enough.</summary>
    public void Finish()
    {
        m_shown = m_text.Length;
        m_label.ShownLetters = int.MaxValue;
        Enabled = false;
        foreach (Action callback in onFinished.ToArray()) callback();
    }

    public override void OnRenderFrameUpdate()
    {
        m_rest -= World.Current.Clock.DeltaTime;
        while (m_rest <= 0 && m_shown < m_text.Length)
        {
            bool isLineOver = m_text[m_shown] == '\n';
            m_rest += isLineOver ? LinePause : 1 / m_lettersPerSecond;
            if (isLineOver) LineBegun?.Invoke(++m_line);
            if (m_shown++ % LettersToAStroke == 0) UIMgr.instance.PlaySound("sound/ui_typewriter");
        }
        m_label.ShownLetters = m_shown;
        if (m_shown >= m_text.Length && m_rest <= 0) Finish();
    }
}
