using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>A line of a long rehearsal: one try, what came of all, or how much of the possible that is.</summary>
public sealed class XRefinePanel : XPart
{
    private JsonTree m_try = JsonTree.Empty;

    /// <summary>One try: what the hero had ("origin"), what it changed ("xilian") and whether it was kept ("is_save"). "number" is its place.</summary>
    public JsonTree Refine
    {
        get => m_try;
        set
        {
            m_try = value;
            bool isKept = value.GetBool("is_save");
            Draw(Localization.Get(isKept ? "s_refine_fast_save" : "s_refine_fast_fail", value.GetInt("number")), isKept, name => Change(value.GetInt("origin." + name), value.GetInt("xilian." + name)));
        }
    }

    /// <summary>What the hero had "before" all tries and "after" them.</summary>
    public JsonTree RefineSummary
    {
        set => Draw(Localization.Get("s_refine_fast_summary"), true, name => Change(value.GetInt("before." + name), value.GetInt("after." + name) - value.GetInt("before." + name)));
    }

    /// <summary>What he has now, "cur", of the most that is possible, "max".</summary>
    public JsonTree RefineCurAndMax
    {
        set => Draw(Localization.Get("s_refine_fast_curAndMax"), true, name => WidgetEx.Share(value.GetInt("cur." + name), value.GetInt("max." + name)));
    }

    private void Draw(string title, bool isGood, Func<string, string> describe)
    {
        Label label = Part<Label>("titlelbl");
        label.Text = title;
        label.TextColour = isGood ? Palette.Good : null;
        foreach (string name in Rehearsals.Properties) Part<Label>(name).Text = describe(name);
    }

    private static string Change(int value, int change)
    {
        string colour = change > 0 ? "[00FF00](+" : change < 0 ? "[FF0000](" : "[FFFFFF](";
        return $"{value} {colour}{change})[-]";
    }
}
