namespace Dravo.Client;

/// <summary>
/// Picks a number with the buttons minus, plus and max, by dragging a slider or by typing. The number is what counts: the
/// slider follows it and sets it only while it is dragged. Where there is only one thing or none, there is nothing to pick, and it is gone.
/// </summary>
public sealed class XSelectNumWidget : XPart
{
    /// <summary>A slider at 3/10 must give 3 again, whatever its fraction has lost on the way.</summary>
    private const float Rounding = 0.0001f;

    private int m_minNum;
    private int m_maxNum;
    private int m_interval = 1;
    private int m_num;
    private Action<JsonTree>? m_cb;

    public int GetNum() => m_num;

    public void SetSelectNumWidget(int min, int max, Action<JsonTree>? cb) => SetSelectNumWidget(min, max, min, 1, cb);

    /// <summary>The callback hears the starting number at once.</summary>
    public void SetSelectNumWidget(int min, int max, int defaultNum, int interval, Action<JsonTree>? cb)
    {
        (m_minNum, m_maxNum, m_num, m_interval, m_cb) = (min, max, defaultNum, interval, cb);
        Object.SetActive(max > 1 || max > defaultNum);
        UpdateUI();
    }

    public override void OnStart()
    {
        base.OnStart();
        if (Object.FindAnywhere("MaxBtn") is { ActiveSelf: true } most) most.SetListener(() => Choose(m_maxNum));
        Bind("ReduceBtn", () => Choose(Math.Max(m_num - m_interval, m_minNum)));
        Bind("AddBtn", () => Choose(Math.Min(m_num + m_interval, m_maxNum)));
        if (Find<Slider>("Slider") is { } slider) slider.Changed = TakeFromSlider;
        if (Find<InputField>("Number") is not { } field) return;
        field.Changed = TakeTyped;
        field.FocusChanged = ShowTyping;
    }

    /// <summary>Holding the button goes on counting.</summary>
    private void Bind(string button, Action step)
    {
        Part<Button>(button).SetListener(step);
        Find<XRepeatButton>(button)?.SetListener(_ => step());
    }

    private void TakeFromSlider(float value)
    {
        int wanted = (int)(value * m_maxNum + Rounding) - m_minNum;
        // The end of the slider is the most, also where no whole step leads there.
        int num = value >= 1 ? m_maxNum : m_minNum + Math.Max(0, wanted) / m_interval * m_interval;
        if (num != m_num) Choose(num);
    }

    private void TakeTyped(string text)
    {
        InputField field = Part<InputField>("Number");
        if (!field.IsFocused) return;
        string digits = string.Concat(text.Where(char.IsAsciiDigit));
        long typed = long.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out long n) ? n : digits.Length > 0 ? long.MaxValue : 0;
        if (typed > m_maxNum) digits = m_maxNum.ToString(CultureInfo.InvariantCulture);
        if (digits != text) field.Text = digits;
        int num = (int)Math.Clamp(typed, m_minNum, Math.Max(m_minNum, m_maxNum));
        if (num != m_num) Choose(num);
    }

    /// <summary>While the player types, the field shows the bare number, ready to be replaced.</summary>
    private void ShowTyping(bool isTyping)
    {
        InputField field = Part<InputField>("Number");
        Find<Label>("Label")?.Object.SetActive(!isTyping);
        field.Text = isTyping ? m_num.ToString(CultureInfo.InvariantCulture) : "";
        if (isTyping) field.SelectAll();
    }

    private void Choose(int num)
    {
        m_num = num;
        UpdateUI();
    }

    private void UpdateUI()
    {
        if (Find<Label>("Label") is { } label) label.Text = $"{m_num}/[ffff00]{m_maxNum}";
        Find<Slider>("Slider")?.Set(m_maxNum > 0 ? m_num / (float)m_maxNum : 0, notify: false);
        m_cb?.Invoke(JsonTree.Create("num", m_num));
    }
}
