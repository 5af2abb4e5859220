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
    private readonly Dictionary<string, Action<Workbench>> parts = [];
    private readonly Dictionary<string, Gear> gear = [];

    public IEnumerable<string> PartNames => parts.Keys;

    public IEnumerable<string> GearNames => gear.Keys;

    public static PartLibrary CreateStandard()
    {
        var library = new PartLibrary();
        BodyParts.Register(library);
        FaceParts.Register(library);
        HairParts.Register(library);
        HatParts.Register(library);
        ArmourParts.Register(library);
        BackParts.Register(library);
        MonsterParts.Register(library);
        BeastParts.Register(library);
        MeleeGear.Register(library);
        MagicGear.Register(library);
        RangedGear.Register(library);
        ShieldGear.Register(library);
        return library;
    }

    public void Add(string name, Action<Workbench> part) => parts.Add(name, part);

    public void AddGear(string name, WeaponStyle style, Action<Workbench, Side> build)
    {
        gear.Add(name, new Gear(style, build));
    }

    public Action<Workbench> FindPart(string name)
    {
        return parts.TryGetValue(name, out Action<Workbench>? part)
            ? part
            : throw new InvalidDataException($"There is no part '{name}'.");
    }

    public Gear FindGear(string name)
    {
        return gear.TryGetValue(name, out Gear? item)
            ? item
            : throw new InvalidDataException($"There is no weapon or shield '{name}'.");
    }
}
