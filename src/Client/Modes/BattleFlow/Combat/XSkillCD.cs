namespace Dravo.Client;

/// <summary>A sprite that empties while a skill cools down, by the battle's clock. A label "seconds" beside it says for how long.</summary>
public sealed class XSkillCD : XUIBehaviour
{
    private SpriteWidget? m_cd;
    private float coldTime = 4;
    private float m_end;

    public SpriteWidget cd => m_cd ??= Object.GetComponent<SpriteWidget>()!;

    public bool isColding { get; private set; }

    public void StartCD(float time)
    {
        cd.FillAmount = 1;
        (coldTime, m_end, isColding) = (time, BattleTime.time + time, true);
    }

    public void Init()
    {
        cd.FillAmount = 0;
        isColding = false;
        Tell("");
    }

    public override void OnRenderFrameUpdate()
    {
        if (!isColding) return;
        float left = m_end - BattleTime.time;
        if (left <= 0)
        {
            Init();
            return;
        }
        cd.FillAmount = left / coldTime;
        Tell(MathF.Ceiling(left).ToString(CultureInfo.InvariantCulture));
    }

    private void Tell(string text)
    {
        if (Object.Parent?.Find("seconds")?.GetComponent<Label>() is { } label) label.Text = text;
    }
}
