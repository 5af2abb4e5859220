/*
 * Holds a template's XML as a tree of nodes that remember their file and line for error messages.
 * Parse reads the text and Read converts it element by element, keeping elements and attributes
 * but no text between them. The nodes can be changed: PartExpander replaces children and sets
 * attributes before TemplateBuilder reads the tree.
 */
using System.Xml;
using System.Xml.Linq;

namespace Dravo.Engine.Ui;

/// <summary>An element of a template as it was written.</summary>
public sealed class TemplateNode(string kind, string file, int line)
{
    public string Kind => kind;

    public string File => file;

    public int Line => line;

    public Dictionary<string, string> Attributes { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    /// <summary>
    /// A missing attribute reads as empty, so callers that must tell the two apart ask Attributes,
    /// as PartExpander does.
    /// </summary>
    public string this[string attribute] => Attributes.GetValueOrDefault(attribute, "");

    public TemplateException Error(string message) => new(File, Line, message);

    /// <summary>The same element as if it stood where another one does, which error messages then name.</summary>
    public TemplateNode At(TemplateNode place)
    {
        // The attributes and the child list are copied, but the child nodes are shared and keep
        // their own file and line.
        TemplateNode moved = new TemplateNode(Kind, place.File, place.Line);
        foreach ((string key, string value) in Attributes) moved.Attributes.Add(key, value);
        moved.Children.AddRange(Children);
        return moved;
    }

    /// <param name="file">Named in error messages.</param>
    public static TemplateNode Parse(string xml, string file)
    {
        try
        {
            return Read(XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!, file);
        }
        catch (XmlException e)
        {
            throw new TemplateException(file, e.LineNumber, e.Message);
        }
    }

    private static TemplateNode Read(XElement element, string file)
    {
        TemplateNode node = new TemplateNode(element.Name.LocalName, file, ((IXmlLineInfo)element).LineNumber);
        foreach (XAttribute attribute in element.Attributes()) node.Attributes.Add(attribute.Name.LocalName, attribute.Value);
        foreach (XElement child in element.Elements()) node.Children.Add(Read(child, file));
        return node;
    }
}
