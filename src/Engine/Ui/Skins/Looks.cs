namespace Dravo.Engine.Ui;

/// <summary>
/// Looks that a feature brings along in its own folder, beside those of the kit. Each class that derives from this one is found
/// by itself; a name that is taken stops the start.
/// </summary>
public abstract class Looks
{
    /// <summary>What <c>style</c> names on boxes and buttons.</summary>
    public virtual IReadOnlyDictionary<string, Skin> Skins { get; } = new Dictionary<string, Skin>();

    /// <summary>What it names on labels.</summary>
    public virtual IReadOnlyDictionary<string, TextSkin> Texts { get; } = new Dictionary<string, TextSkin>();

    /// <summary>Takes up the looks among the given types.</summary>
    internal static void Add(IEnumerable<Type> types)
    {
        foreach (Type type in types.Where(static type => type.IsSubclassOf(typeof(Looks)) && !type.IsAbstract))
        {
            Looks looks = (Looks)Activator.CreateInstance(type)!;
            foreach ((string name, Skin skin) in looks.Skins) Ui.Skins.Add(name, skin);
            foreach ((string name, TextSkin skin) in looks.Texts) TextSkins.Add(name, skin);
        }
    }
}
