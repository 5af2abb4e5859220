using Dravo.Engine.Style;
using Dravo.Engine.Text;
using SkiaSharp;

namespace Dravo.Client;

public static partial class WidgetEx
{
    /// <summary>The child of a button that says that something waits there.</summary>
    private const string Point = "point";

    public static void SetTextKey(this Label label, string? key) => label.Text = string.IsNullOrEmpty(key) ? "" : Localization.Get(key);

    /// <summary>What a player has typed: shown as it stands, whatever is in it.</summary>
    public static void SetTyped(this Label label, string text) => label.Text = MarkedText.Alone(MarkedText.Escape(text));

    public static void SetTextKey(this Button btn, string? key) => FirstLabel(btn.Object)?.SetTextKey(key);

    public static void SetText(this Button btn, string text)
    {
        if (FirstLabel(btn.Object) is { } label) label.Text = text;
    }

    /// <summary>Of somebody whom a player or the tables have named.</summary>
    public static void SetActorName(this Label label, string name)
    {
        if (name.StartsWith("s_", StringComparison.Ordinal)) label.SetTextKey(name);
        else label.SetTyped(name);
    }

    /// <summary>A number whose size one sees at a glance: "84,210".</summary>
    public static string Digits(int n) => n.ToString("N0", LocalizationMgr.Habits);

    /// <summary>How far something has come: "1,460/1,800".</summary>
    public static string Share(int have, int need) => $"{Digits(have)}/{Digits(need)}";

    /// <summary>How many of something, beside its picture.</summary>
    public static string Times(int n) => "X " + Digits(n);

    /// <summary>A level, written alike everywhere.</summary>
    public static string Level(object level) => Localization.Get("s_level_n", level);

    /// <summary>"Lv 5", in front of a name.</summary>
    public static string LevelOf(object level) => Localization.Get("s_level_of", level);

    /// <summary>"No.5", in a ranking.</summary>
    public static string Place(object no) => Localization.Get("s_place_n", no);

    public static void SetInt(this Label label, int n) => label.Text = Digits(n);

    public static void SetQualityText(this Label label, string text, int q)
    {
        label.Text = text;
        label.TextColour = XColorTable.ItemQualityToColor(q);
    }

    public static void SetQualityTextKey(this Label label, string key, int q) => label.SetQualityText(Localization.Get(key), q);

    /// <summary>A thing's name, in the colour of things of its quality. On a ribbon it is golden, as every title.</summary>
    public static void SetItemName(this Label label, ItemRow item) => label.SetQualityTextKey(item.Name, item.Quality);

    /// <summary>A hero's name, in the colour of heroes of his quality.</summary>
    public static void SetHeroName(this Label label, HeroRecord hero)
    {
        label.SetTextKey(hero.Tree.GetString("name2", hero.Name));
        label.TextColour = ColourOf(QualityStep.Of(hero));
    }

    /// <summary>What is written about a hero has the colour of his frame, and the best frame is golden.</summary>
    public static SKColor ColourOf(QualityStep step) =>
        XViewBox.IsBestHeroQuality(QualitySteps.NumberOf(step, ConfigManager.tables)) ? Palette.Gold : XColorTable.QualityToColor(step.Quality);

    public static void ShowGuidePoint(this SceneObject go, bool b) => PointOf(go)?.SetActive(b);

    private static SceneObject? PointOf(SceneObject go)
    {
        if (go.Find(Point) is { } point) return point;
        Log.Error($"{go} has no red dot: it needs a <point/> without a name");
        return null;
    }

    public static Button SetGuidePoint(this Button btn, bool b)
    {
        btn.Object.ShowGuidePoint(b);
        return btn;
    }

    public static void SetGuideCount(this SceneObject go, int count)
    {
        if (go.Find(Point) is not { } point) return;
        point.SetActive(count >= 1);
        if (count >= 1) FirstLabel(point)?.SetInt(count);
    }

    public static Button SetGuideCount(this Button btn, int count)
    {
        btn.Object.SetGuideCount(count);
        return btn;
    }

    private static Label? FirstLabel(SceneObject go) => go.GetComponentInChildren<Label>();
}
