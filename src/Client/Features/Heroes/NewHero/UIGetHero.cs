/*
 * Plays a hero's entrance and then opens his card. OnShow places the model large at the begin
 * marker; after Entrance seconds, or at a click, StepAside shrinks it and moves it to the end
 * marker, and FillContent follows when that is done. With "instant" set, the model starts at the
 * end marker and the card opens at once. The card either describes the hero or, when the record's
 * type is hero_stone, tells of the stones he became.
 */
namespace Dravo.Client;

/// <summary>Presents a hero who has just come: first himself, then his card. One who was here already brings stones instead.</summary>
[Screen("GetHeroUI")]
public sealed class UIGetHero : XUI
{
    private const string ScreenName = "GetHeroUI";
    private const string Stones = "hero_stone";
    private const float Entrance = 2;
    private const float MoveTime = 0.2f;

    private JsonTree m_ps = JsonTree.Empty;
    private SceneObject m_xPreviewer = null!;
    private Vector3 m_beginPos, m_endPos;
    /// <summary>
    /// The hero whose entrance is still running. Null once he has stepped aside or when there was
    /// no entrance, which makes further clicks do nothing.
    /// </summary>
    private ObjectRow? m_entering;

    public UIGetHero()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        holdsNews = true;
    }

    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI(ScreenName, ps);

    /// <summary>What a reward says of heroes; nothing when it has none.</summary>
    public static void ShowGetHeroRewards(JsonTree rewards)
    {
        // Stones come first: a reward that holds both entries shows only the one for stones.
        if ((rewards.GetSubJsonTree(Stones) ?? rewards.GetSubJsonTree("hero"))?.As<HeroRecord>() is { } hero) Show(hero);
    }

    [Sample]
    private static void OpenSample() => Show(JsonTree.Create("id", "101"));

    public override void OnStart()
    {
        base.OnStart();
        topFrame!.SetListener(OnClickScreen);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_ps = e.ps;
        m_xPreviewer = xSubObject("Previewer")!;
        // The markers' positions are read right below, so the layout has to be up to date before
        // that.
        Layouts.UpdateAll();
        m_beginPos = xSubObject("PreviewBeginPos")!.Position;
        m_endPos = xSubObject("PreviewEndPos")!.Position;
        // The card stays hidden until FillContent, also when no row is found for the id.
        xSubObject("Content")!.SetActive(false);
        if (ConfigManager.tables.Row<ObjectRow>(m_ps.GetString("id")) is not { } row) return;
        UIMgr.instance.PlaySound("sound/ui_get_hero");
        bool isInstant = m_ps.GetBool("instant");
        m_entering = isInstant ? null : row;
        m_xPreviewer.Position = isInstant ? m_endPos : m_beginPos;
        // The entrance begins at one and a half times the size; StepAside brings it back to 1.
        m_xPreviewer.LocalScale = new Vector3(isInstant ? 1 : 1.5f);
        xSubObject("Rays")!.Position = m_xPreviewer.Position;
        XModelPreviewer model = m_xPreviewer.GetComponentInChildren<XModelPreviewer>()!;
        model.prefixAnimName = "Win";
        // The model's collider stays off during the entrance, and StepAside turns it on.
        model.EnableCollider(isInstant);
        model.PreviewModel(row.ResPath, 1, "");
        if (isInstant) FillContent(row);
        else DelayCall(Entrance, _ => StepAside(row));
    }

    public override void OnEscape() => CloseUI();

    /// <summary>Who has seen the bow goes on to the card.</summary>
    public override void OnClickScreen() => StepAside(m_entering);

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The reward box may be waiting for this screen to go before its animation resumes.
        // Nothing is sent while the game shuts down.
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("BoxRewardUI", "NotifyResumeAnimation", null);
    }

    private void StepAside(ObjectRow? row)
    {
        // The timer and the click both lead here, and the first one wins. A click after 0.5
        // seconds clears m_entering, so the timer at 2 seconds finds another value and returns.
        // The same test stops a timer left over from a different hero.
        if (!IsActive() || row is null || row != m_entering) return;
        m_entering = null;
        m_xPreviewer.GetComponentInChildren<XModelPreviewer>()!.EnableCollider(true);
        UITweenSequence rays = xSubObject("Rays")!.CheckAddComponent<UITweenSequence>();
        // The component may be there from an earlier showing, so its old tweens are cleared before
        // new ones are added.
        rays.Clear();
        // The rays move for 0.4 seconds, as long as the model's two steps of 0.2 seconds,
        // shrinking and then moving, take together. A change to one side needs the same change to
        // the other.
        rays.AddTweener(JsonTree.Create("type", "position", "duration", 2 * MoveTime, "position", m_endPos, "world_space", true));
        rays.Begin();
        UITweenSequence steps = m_xPreviewer.CheckAddComponent<UITweenSequence>();
        steps.Clear();
        steps.AddTweener(JsonTree.Create("type", "scale", "duration", MoveTime, "scale", Vector3.One));
        steps.AddTweener(JsonTree.Create("type", "position", "duration", MoveTime, "position", m_endPos, "world_space", true));
        // The card waits for the last tween, so it does not open over a moving model.
        steps.SetOnFinished(() => FillContent(row));
        steps.Begin();
    }

    private void FillContent(ObjectRow row)
    {
        SceneObject content = xSubObject("Content")!;
        content.SetActive(true);
        xWidget<XViewBox>("HeroVb")!.SetHero(row.Tree);
        Label name = xLabel("HeroName")!;
        name.Text = $"{Localization.Get(row.Name2)} ({Localization.Get(row.Name)})";
        name.TextColour = XColorTable.QualityToColor(row.Quality);
        xLabel("HeroQuality")!.Text = HeroController.QualityToName(row.Quality);
        // The type is read from the record that was shown, not from the hero's row, since the same
        // row serves new heroes and stones alike.
        bool isStone = m_ps.GetString("type") == Stones;
        xSubObject("NewGuest")!.SetActive(!isStone);
        xSubObject("HeroStoneTip")!.SetActive(isStone);
        xSubObject("Position")!.SetActive(!isStone);
        if (isStone) TellOfStones(row);
        else Describe(row);
    }

    private void TellOfStones(ObjectRow row)
    {
        List<ID_Count> stones = JsonTree.ToID_CountArray(m_ps.GetStringList("decompose_item"));
        // Without stones the tip and the box are left as they are; with several entries only the
        // first is shown.
        if (stones.Count == 0) return;
        xLabel("Tips")!.Text = Localization.Get("s_hero_to_hero_stone", Localization.Get(row.Name2), stones[0].count);
        XViewBox box = xWidget<XViewBox>("vb")!;
        box.showCount = true;
        box.SetItem(stones[0].id, stones[0].count);
    }

    private void Describe(ObjectRow row)
    {
        xLabel("position_desc")!.Text = HeroController.DescribePosition(row.Tree);
        xLabel("hero_intro")!.SetTextKey(row.Desc);
    }
}
