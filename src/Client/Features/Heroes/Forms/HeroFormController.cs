namespace Dravo.Client;

/// <summary>Forms that heroes put on for a while. The server's clock decides whether one still lasts.</summary>
[ActorComponent(63)]
public sealed class HeroFormController : XActorBehaviour
{
    public static int GetHeroFormLevel(HeroRecord hero, string form_id) => HeroForms.LevelOf(hero, form_id);

    public static string GetHeroActivateFormID(HeroRecord hero) => SecondsLeft(hero) > 0 ? hero.FormCurId : "";

    /// <summary>How the worn form looks; empty without one.</summary>
    public static string GetHeroActivateFormFxID(HeroRecord hero) => WornForm(hero)?.FxId ?? "";

    public static List<string> GetHeroFormEffectIDs(HeroRecord hero) => WornForm(hero)?.EffectIds ?? [];

    /// <summary>The amounts that the worn form adds.</summary>
    public static JsonTree GetHeroFormCp(HeroRecord hero) => GainsOf(hero, unit: 1);

    /// <summary>The shares that the worn form adds.</summary>
    public static JsonTree GetHeroFormPercentCp(HeroRecord hero) => GainsOf(hero, unit: 2);

    public static int GetHeroFormCountDownSeconds(HeroRecord hero, string form_id) => IsHeroFormActivate(hero, form_id) ? (int)SecondsLeft(hero) : 0;

    public static bool IsHeroFormActivate(HeroRecord hero, string form_id) => form_id.Length > 0 && GetHeroActivateFormID(hero) == form_id;

    public static bool IsHeroFormOpen(HeroRecord hero, string form_id) => HeroForms.IsOpen(hero, ConfigManager.tables.Row<FormRow>(form_id)!, ConfigManager.tables);

    /// <summary>Puts a form on, or wears it for longer.</summary>
    public static void ActivateHeroForm(string hero_uid, string form_id, Action? cb) => Ask("reqActivateHeroForm", hero_uid, form_id, cb);

    public static void UpgradeHeroFormLevel(string hero_uid, string form_id, Action? cb) => Ask("reqUpgradeHeroForm", hero_uid, form_id, cb);

    /// <summary>"Paper Lantern ×2, Coins ×5,000".</summary>
    public static string PriceOf(List<string> items, int money) => Goods.ListOf(JsonTree.ToID_CountArray(items).Append(new ID_Count("money", money)));

    /// <summary>Putting a form on; for one that is worn its next level.</summary>
    public static GrowthStep NextStep(HeroRecord hero, string form_id) => StepOf(hero, form_id, IsHeroFormActivate(hero, form_id));

    /// <param name="improves">Whether it is the form's next level; else it is put on, or worn for longer.</param>
    public static GrowthStep StepOf(HeroRecord hero, string form_id, bool improves)
    {
        FormRow form = ConfigManager.tables.Row<FormRow>(form_id)!;
        int level = GetHeroFormLevel(hero, form_id);
        if (improves && level >= form.MaxLevel) return new GrowthStep(hero, null) { Road = nameof(HeroForms) };
        return new GrowthStep(hero, () => HeroForms.Changed(hero, form_id, improves ? level + 1 : level))
        {
            Road = nameof(HeroForms),
            Needs = [.. JsonTree.ToID_CountArray(improves ? form.UpNeedItems : form.StartNeedItems)],
            Price = form.NeedMoney,
            Text = improves ? "s_hero_form_improve" : "s_hero_form_put_on",
            Missing = IsHeroFormOpen(hero, form_id) ? "" : Localization.Get(form.NeedStar > 0 ? "s_hero_form_open_tip" : "s_hero_form_open_quality",
                form.NeedStar, HeroController.QualityLevelToName(form.NeedQuality, true)),
        };
    }

    private static void Ask(string request, string hero_uid, string form_id, Action? cb) =>
        Server.Ask($"/hero_form/{request}", JsonTree.Create("hero_uid", hero_uid, "form_id", form_id), () => cb?.Invoke());

    private static FormRow? WornForm(HeroRecord hero) => ConfigManager.tables.Row<FormRow>(GetHeroActivateFormID(hero));

    private static JsonTree GainsOf(HeroRecord hero, int unit)
    {
        JsonTree gains = new JsonTree();
        foreach (string id in GetHeroFormEffectIDs(hero))
            if (ConfigManager.tables.Row<EffectRow>(id) is { } effect && effect.Unit == unit) gains.SetFloat(effect.NumericType, GrownValue.At(effect, GetHeroFormLevel(hero, GetHeroActivateFormID(hero))));
        return gains;
    }

    /// <summary>Without a readable end nothing lasts.</summary>
    private static double SecondsLeft(HeroRecord hero) =>
        DateTime.TryParse(hero.FormCurOvertime, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out DateTime end)
            ? (end - GlobalManager.serverUTCTime).TotalSeconds : 0;
}
