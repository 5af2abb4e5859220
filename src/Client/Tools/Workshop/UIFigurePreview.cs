/*
 * Lists figures and effects from the tables, and the clips of the figure on the stage. Choose asks
 * the stage for a figure; OnRenderFrameUpdate notices when it has come, gives it an
 * XEditorAnimPlayer and fills the clip list. Play hands the chosen effect to that player and
 * starts the action. The chosen effect lives in m_fx, the chosen clip in the player, so a new
 * figure starts with the player's default clip but keeps the effect.
 */
namespace Dravo.Client;

/// <summary>For looking at all figures, their clips, and effects that come with them.</summary>
[Screen("FigurePreviewUI")]
public sealed class UIFigurePreview : XUI
{
    private const string NoEffect = "-";

    private XModelPreviewer m_stage = null!;
    private string m_fx = NoEffect;

    public static void Show() => UIMgr.instance.ShowUI("FigurePreviewUI");

    public override void OnStart()
    {
        base.OnStart();
        m_stage = xWidget<XModelPreviewer>("stage")!;
        xButton("play").SetListener(Play);
        xButton("picture").SetListener(() => m_stage.camera?.Object.CheckAddComponent<CameraCapture>().SavePng());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        List<string> figures = [.. Column("object", "res_path")];
        Fill("figures", figures, Choose);
        // Choosing an effect only remembers it; it is heard of at the next Play.
        Fill("effects", [NoEffect, .. Column("fx", "res_path")], fx => xLabel("effect")!.Text = m_fx = fx);
        if (figures.Count > 0) Choose(figures[0]);
    }

    public override void OnRenderFrameUpdate()
    {
        // A figure comes some frames after it was asked for.
        if (m_stage.figure is not { } figure || figure.GetComponent<XEditorAnimPlayer>() is not null) return;
        // The player also marks the figure as done: the check above finds it from the next frame
        // on, so the clips are listed once for each figure.
        XEditorAnimPlayer player = figure.AddComponent<XEditorAnimPlayer>();
        IEnumerable<string> clips = figure.GetComponentInChildren<Animation>()?.Clips.Select(static clip => clip.Name) ?? [];
        Fill("clips", [.. clips.Order(StringComparer.Ordinal)], clip =>
        {
            player.m_1.name = clip;
            Play();
        });
    }

    /// <summary>
    /// Empty cells and repeats are dropped, and ordinal order keeps the list the same under any
    /// culture.
    /// </summary>
    private static IEnumerable<string> Column(string table, string column) =>
        ConfigManager.tables.Rows(table).Select(row => row.GetString(column)).Where(static text => text.Length > 0).Distinct().Order(StringComparer.Ordinal);

    private void Fill(string list, List<string> texts, Action<string> choose) => xWidget<XVirtualList>(list)!.Fill(texts, (row, text) =>
    {
        row.GetWidget<Label>("name")!.Text = text;
        row.Object.SetListener(() => choose(text));
    });

    private void Choose(string figure)
    {
        xLabel("figure")!.Text = figure;
        m_stage.PreviewModel(figure, 1, "");
    }

    private void Play()
    {
        // Until the figure has come and got its player, the button does nothing.
        if (m_stage.figure?.GetComponent<XEditorAnimPlayer>() is not { } player) return;
        // The units outlast a Play, so without this the effects of earlier ones would come again.
        player.m_1.units.Clear();
        // If the delay isn't a number, the clip plays without the effect.
        if (m_fx != NoEffect && float.TryParse(xWidget<InputField>("delay")!.Text, CultureInfo.InvariantCulture, out float delay)) player.m_1.units.Add(new FXUnit(delay, m_fx));
        player.Play_1();
    }
}
