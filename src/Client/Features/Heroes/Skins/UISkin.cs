/*
 * Puts the player's outfits on the shelf that GrowthShelf draws. Things makes an entry of each
 * outfit from SkinController, and the overrides supply its next step, texts, stars and model. Take
 * and Wear send their requests through the same controller, and their replies show a message and
 * redraw.
 */
namespace Dravo.Client;

/// <summary>The wardrobe of the player's own figure.</summary>
[Screen("SkinUI")]
public sealed class UISkin : GrowthShelf
{
    private static SkinController Skins => Player.GetSkinController()!;

    protected override IReadOnlyList<Thing> Things => Skins.GetAllSkins().ConvertAll(static skin =>
    {
        SkinListRow row = skin.As<SkinListRow>();
        string id = row.Id;
        bool isWorn = Skins.GetCurrentSelectSkinID() == id;
        return new Thing(id, row.Icon, row.Name, StateOf(Skins.IsSkinActivate(id), isWorn), QualityOf(id), Skins.IsSkinActivate(id), isWorn);
    });

    public static void ShowSkinUI() => UIMgr.instance.ShowUI("SkinUI");

    protected override GrowthStep StepOf(string id) => Skins.NextStep(id);

    protected override string About(string id) => Localization.Get("s_n_skin_level", StageOf(id), SkinController.GradeOf(StageOf(id)));

    protected override int StarsOf(string id) => ConfigManager.tables.Row<SkinListRow>(id)!.StarLevel;

    protected override void ShowModel(XModelPreviewer view, string id) =>
        view.PreviewModel(Stage, ConfigManager.tables.Row<SkinListRow>(id)!.SkinResPath, 1, Host.GetString("ride_path"), false);

    /// <summary>
    /// The message depends on the stage read once the upgrade is done: 1 means the outfit has just
    /// been sewn, any other that it was improved.
    /// </summary>
    protected override void Take(Thing thing) => Growth.Take(done => Skins.upgradeSkin(thing.Id, _ => done()), () =>
    {
        UIMgr.instance.ShowMessage(StageOf(thing.Id) == 1 ? "s_skin_activate_success" : "s_skin_upgarde_success");
        UpdateUI();
    });

    protected override string? WearText(Thing thing) => thing.IsWorn ? "s_skin_take_off" : base.WearText(thing);

    protected override void Wear(Thing thing)
    {
        if (thing.IsWorn) Skins.UnloadSkin(Tell);
        else Skins.SelectSkin(thing.Id, _ => Tell());

        // The entry was made before the request, so IsWorn still tells the former state: worn then
        // means taken off now.
        void Tell()
        {
            UIMgr.instance.ShowMessage(Localization.Get(thing.IsWorn ? "s_unload_skin_success" : "s_put_on_skin_success", Localization.Get(thing.Name)));
            UpdateUI();
        }
    }

    private static int StageOf(string id) => Skins.GetSkin(id)!.GetInt("stage");

    /// <summary>
    /// A stage without a quality row counts as quality 0.
    /// </summary>
    private static int QualityOf(string id) => SkinController.GetQualityCfg(StageOf(id))?.Quality ?? 0;
}
