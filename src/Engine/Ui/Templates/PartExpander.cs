using System.Text.RegularExpressions;

namespace Dravo.Engine.Ui;

/// <summary>
/// Puts shared parts where templates use them. In a part, <c>{title}</c> stands for the attribute of that name and
/// <c>{gap|12}</c> for one with a default; <c>&lt;slot/&gt;</c> takes the children; an element with <c>if="title"</c>
/// is left out when the attribute is missing or "no". Other attributes go to the part's own element. Children that name a
/// slot (<c>slot="bar"</c>) go to the one of that name.
/// </summary>
internal sealed partial class PartExpander(Func<string, TemplateNode?> findPart)
{
    private const int Deepest = 20;

    /// <summary>A template that is built by itself; as a part without a use it takes all its defaults.</summary>
    public TemplateNode ExpandFile(TemplateNode node) =>
        Expand(Fill(node, new TemplateNode(node.Kind, node.File, node.Line), []) ?? node);

    private TemplateNode Expand(TemplateNode node, int depth = 0)
    {
        if (depth > Deepest) throw node.Error($"the part '{node.Kind}' contains itself");
        string name = node.Kind == "include" ? node["template"] : node.Kind;
        if (findPart(name) is { } part)
        {
            TemplateNode use = node;
            HashSet<string> used = new HashSet<string> { "template", "slot" };
            TemplateNode filled = Fill(part, use, used)!.At(node);
            foreach ((string key, string value) in node.Attributes)
                if (!used.Contains(key)) filled.Attributes[key] = value;
            return Expand(filled, depth + 1);
        }
        if (node.Kind == "include") throw node.Error($"there is no template '{name}' to include");
        for (int i = 0; i < node.Children.Count; i++) node.Children[i] = Expand(node.Children[i], depth);
        return node;
    }

    private static TemplateNode? Fill(TemplateNode part, TemplateNode use, HashSet<string> used)
    {
        if (part.Attributes.TryGetValue("if", out string? condition) && !Holds(condition, use, used)) return null;
        // What the use has named is looked for there, also by error messages.
        bool isNamedByUse = part["name"].StartsWith("{name", StringComparison.Ordinal) && use["name"].Length > 0;
        TemplateNode origin = isNamedByUse ? use : part;
        TemplateNode filled = new TemplateNode(part.Kind, origin.File, origin.Line);
        foreach ((string key, string value) in part.Attributes)
            if (key != "if" && FillIn(value, use, used) is { } text) filled.Attributes.Add(key, text);
        foreach (TemplateNode child in part.Children)
        {
            if (child.Kind == "slot") filled.Children.AddRange(use.Children.Where(c => c["slot"] == child["name"]));
            else if (Fill(child, use, used) is { } kept) filled.Children.Add(kept);
        }
        return filled;
    }

    /// <param name="condition">"title" or, with a default, "close|yes".</param>
    private static bool Holds(string condition, TemplateNode use, HashSet<string> used)
    {
        string[] parts = condition.Split('|');
        used.Add(parts[0]);
        return use.Attributes.TryGetValue(parts[0], out string? given) ? given != "no" : parts.Length > 1 && parts[1] != "no";
    }

    /// <summary>None when the value names an attribute that isn't given and has no default.</summary>
    private static string? FillIn(string value, TemplateNode use, HashSet<string> used)
    {
        bool isMissing = false;
        string text = Place().Replace(value, match =>
        {
            string name = match.Groups["name"].Value;
            used.Add(name);
            if (use.Attributes.TryGetValue(name, out string? given)) return given;
            isMissing |= !match.Groups["else"].Success;
            return match.Groups["default"].Value;
        });
        return isMissing ? null : text;
    }

    [GeneratedRegex(@"\{(?<name>[a-z-]+)(?<else>\|(?<default>[^}]*))?\}")]
    private static partial Regex Place();
}
