/*
 * Keeps props, which are functions, and buildings, which are lists of placed parts, under one set
 * of names, and builds either into meshes. The public Build sets up one pen, one foliage and one
 * random source, then hands them in a PropBench to the private Build. That one runs a prop's
 * function or goes through a building's parts, which may be buildings again. All parts thus write
 * into the same meshes, and detail and seed are fixed once by the outermost look.
 */
using System.Runtime.CompilerServices;
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Builds props and buildings by name. A prop is a function in Props/; a building is a file made of props.
/// </summary>
public sealed class PropLibrary(JsonFolder<BuildingDescription> buildings)
{
    private static readonly Dictionary<string, string> s_noColours = [];

    private readonly Dictionary<string, (Action<PropBench> Build, float Sway)> _props = [];

    public IEnumerable<string> Names => _props.Keys.Concat(buildings.Names);

    /// <summary>
    /// Where a prop and a building share a name, the prop wins, because Build looks among the props
    /// first.
    /// </summary>
    public bool Has(string name) => _props.ContainsKey(name) || buildings.Has(name);

    public static PropLibrary CreateStandard(JsonFolder<BuildingDescription> buildings)
    {
        PropLibrary library = new PropLibrary(buildings);
        // Every name may be registered once only: Add uses Dictionary.Add, which throws on a
        // second one.
        TreeProps.Register(library);
        PlantProps.Register(library);
        RockProps.Register(library);
        RuinProps.Register(library);
        LandmarkProps.Register(library);
        CampProps.Register(library);
        MarketProps.Register(library);
        TreasureProps.Register(library);
        WallParts.Register(library);
        RoofParts.Register(library);
        DistantProps.Register(library);
        FeastProps.Register(library);
        HouseholdProps.Register(library);
        FarLandProps.Register(library);
        return library;
    }

    /// <param name="sway">How far wind moves it for each unit of height.</param>
    public void Add(string name, Action<PropBench> build, float sway = 0) => _props.Add(name, (build, sway));

    public PropModel Build(PropLook look, int seed)
    {
        MeshBuilder mesh = new MeshBuilder();
        Foliage foliage = new Foliage();
        Sculptor pen = new Sculptor(mesh, new Palette(s_noColours), look.IsFar ? DetailLevel.Low : DetailLevel.Full);
        PropBench bench = new PropBench(pen, foliage, new SeededRandom(seed)) { IsFar = look.IsFar };
        Build(bench, look, s_noColours);
        // Sway belongs to the name asked for. A building gets 0, even if some of its parts are
        // props that sway by themselves.
        float sway = _props.TryGetValue(look.Prop, out (Action<PropBench> Build, float Sway) prop) ? prop.Sway : 0;
        MeshData solid = mesh.Build();
        // Leaves and blades are a mesh of their own, after the solid one, and it is left out when
        // there are none.
        return new PropModel(foliage.IsEmpty ? [solid] : [solid, foliage.Build()], sway);
    }

    private void Build(PropBench bench, PropLook look, IReadOnlyDictionary<string, string> sharedColours)
    {
        if (_props.TryGetValue(look.Prop, out (Action<PropBench> Build, float Sway) prop))
        {
            bench.Build(look, sharedColours, prop.Build);
            return;
        }
        if (!buildings.Has(look.Prop))
        {
            throw new UnknownNameException("prop or building", look.Prop);
        }
        BuildingDescription building = buildings.Find(look.Prop);
        try
        {
            // Throws an exception that can be caught while some stack is left. A real stack
            // overflow would end the process, and the catch below could not name the building's
            // file.
            RuntimeHelpers.EnsureSufficientExecutionStack(); // one that is a part of itself
            bench.Build(look, building.Colours, _ =>
            {
                foreach (PlacedProp part in building.Parts.SelectMany(part => part.Pieces()))
                {
                    BuildPart(bench, part);
                }
            });
        }
        catch (Exception e)
        {
            throw JsonFile.Locate(e, buildings.PathOf(look.Prop));
        }
    }

    private void BuildPart(PropBench bench, PlacedProp part)
    {
        Matrix4x4 placement = PlacementOf(part, part.At);
        // No shared colours are needed here: the bench still holds those of the building around
        // the part and merges them in.
        bench.Within(placement, () => Build(bench, part, s_noColours));
        if (part.Mirror)
        {
            // The reflection comes after the placement, so it acts across the building's plane x =
            // 0: a part at x = 2 appears again at -2. The second copy goes on drawing from the
            // same random source, so its chance details can differ.
            bench.Within(placement * Matrix4x4.CreateScale(-1, 1, 1), () => Build(bench, part, s_noColours));
        }
    }

    public static Matrix4x4 PlacementOf(PlacedProp prop, Vector3 at)
    {
        // With row vectors the leftmost matrix acts first: scale, then turn, then move. In another
        // order the scale or turn would also change the place.
        return Matrix4x4.CreateScale(prop.Scale) * Angles.ToMatrix(prop.Turn) * Matrix4x4.CreateTranslation(at);
    }
}
