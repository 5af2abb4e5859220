namespace Dravo.Client;

/// <summary>Three stages side by side: drag a model to turn it, click it to see what it can.</summary>
[Screen("SampleModelsUI")]
public sealed class UISampleModels : XUI
{
    public override void OnStart()
    {
        base.OnStart();
        xWidget<XModelPreviewer>("Hero")!.PreviewModel("knight_m", 1, "");
        xWidget<XModelPreviewer>("Rider")!.PreviewModel("wizard_m", 1, "plains_horse");
        xWidget<XModelPreviewer>("Boss")!.PreviewModel("ember_drake", 0.9f, new Vector3(0, 30, 0), "", "preview");
    }
}
