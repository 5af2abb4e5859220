namespace Dravo.Client;

/// <summary>For looking through models; no screen calls these.</summary>
public sealed partial class XModelPreviewer
{
    private const int FormEffects = 6;

    /// <summary>Gives the model one of the form effects.</summary>
    public void SetHueFx()
    {
        string id = "FXXT" + (GlobalManager.GetRandomRangeInt(0, FormEffects - 1) + 1);
        SetFx(JsonTree.Create("form", JsonTree.Create("id", id, "ot", new DateTime(2099, 1, 1, 0, 0, 0, DateTimeKind.Utc))));
    }
}
