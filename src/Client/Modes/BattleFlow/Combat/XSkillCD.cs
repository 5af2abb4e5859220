namespace Dravo.Client;

/// <summary>A sprite that empties while a skill cools down. A label "seconds" beside it says for how long.</summary>
public sealed class XSkillCD : XUIBehaviour
{
    private const float Empty = 0.001f;

    private SpriteWidget? m_cd;
    private float coldTime = 4;

    public SpriteWidget cd => m_cd ??= Object.GetComponent<SpriteWidget>()!;

    public bool isColding { get; private set; }

    public void StartCD(float time)
    {
        cd.FillAmount = 1;
        (coldTime, isColding) = (time, true);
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
        float left = cd.FillAmount - World.Current.Clock.DeltaTime / coldTime;
        if (left <= Empty)
        {
            Init();
            return;
        }
        cd.FillAmount = left;
        Tell(MathF.Ceiling(left * coldTime).ToString(CultureInfo.InvariantCulture));
    }

    private void Tell(string text)
    {
        if (Object.Parent?.Find("seconds")?.GetComponent<Label>() is { } label) label.Text = text;
    }
}
