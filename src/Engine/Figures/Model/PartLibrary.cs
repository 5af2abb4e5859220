/*
 * Keeps two name tables of build delegates, one for parts and one for gear, so the same name may
 * stand in both. CreateStandard passes one new library through the Register methods, which fill
 * the tables by Add and AddGear. FindPart and FindGear later hand the delegates back, to be run
 * against a Workbench.
 */
namespace Dravo.Engine.Figures;

/// <summary>How a weapon is used; it decides which variant of a clip is played.</summary>
public enum WeaponStyle
{
    Melee,
    Cast,
    Shoot,
    Throw,
}

/// <summary>Something held in a hand.</summary>
public sealed record Gear(WeaponStyle Style, Action<Workbench, Side> Build);

/// <summary>Finds parts and gear by the names used in descriptions.</summary>
public sealed class PartLibrary
{
    private readonly Dictionary<string, Action<Workbench>> _parts = [];
    private readonly Dictionary<string, Gear> _gear = [];

    public static PartLibrary CreateStandard()
    {
        PartLibrary library = new PartLibrary();
        BodyParts.Register(library);
        FaceParts.Register(library);
        HairParts.Register(library);
        HatParts.Register(library);
        ArmourParts.Register(library);
        BackParts.Register(library);
        MonsterParts.Register(library);
        FurnitureParts.Register(library);
        BeastParts.Register(library);
        MeleeGear.Register(library);
        MagicGear.Register(library);
        RangedGear.Register(library);
        ShieldGear.Register(library);
        FeastGear.Register(library);
        return library;
    }

    /// <summary>
    /// Dictionary.Add throws ArgumentException for a name already present, so two Register methods
    /// that claim the same part name stop CreateStandard instead of one quietly replacing the
    /// other. AddGear behaves the same way for gear.
    /// </summary>
    public void Add(string name, Action<Workbench> part) => _parts.Add(name, part);

    public void AddGear(string name, WeaponStyle style, Action<Workbench, Side> build)
    {
        _gear.Add(name, new Gear(style, build));
    }

    public Action<Workbench> FindPart(string name)
    {
        return _parts.TryGetValue(name, out Action<Workbench>? part)
            ? part
            : throw new UnknownNameException("part", name);
    }

    public Gear FindGear(string name)
    {
        return _gear.TryGetValue(name, out Gear? item)
            ? item
            : throw new UnknownNameException("weapon or shield", name);
    }
}
