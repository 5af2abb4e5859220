/*
 * Turns a description into a FigureModel: a skeleton from the widened body plan, three meshes, and
 * a weapon style read from the gear. Build asks the kept things for the meshes and passes
 * BuildMesh along as the way to make them. BuildMesh lets each part, then the gear of both hands,
 * draw through one shared Workbench into a fresh MeshBuilder.
 */
namespace Dravo.Engine.Figures;

/// <summary>Description in, finished model out. Needs no window.</summary>
public sealed class FigureBuilder(PartLibrary library, ClipLibrary clips, BuiltThings kept)
{
    /// <summary>By how much the form of the least level may differ from the low one; a man is 1.7 high.</summary>
    private const float Tolerance = 0.05f;

    public FigureModel Build(FigureDescription description, string text)
    {
        Skeleton skeleton = new Skeleton(BodyPlan.Find(description.Plan).Widened(description.Bulk));
        // The text stands for the description here, so it must differ wherever the meshes would.
        // FigureLibrary.Equip therefore puts the changed name in front of the file's text.
        MeshData[] meshes = kept.Get<MeshData[]>("figure", text, () =>
        {
            MeshData low = BuildMesh(description, skeleton, DetailLevel.Low);
            // The order full, low, least is relied on below, where the meshes are taken by index.
            return [BuildMesh(description, skeleton, DetailLevel.Full), low, MeshThinner.Thin(low, Tolerance, low.Others.Length > 0 ? skeleton.PlaceOf : null)];
        }, KeptMeshes.ReadMeshes, KeptMeshes.Write);
        return new FigureModel(description, skeleton, FindWeaponStyle(description), new FigureMeshes(meshes[0], meshes[1], meshes[2]), clips);
    }

    private MeshData BuildMesh(FigureDescription description, Skeleton skeleton, DetailLevel detail)
    {
        MeshBuilder mesh = new MeshBuilder();
        Sculptor pen = new Sculptor(mesh, new Palette(description.Palette), detail);
        Workbench bench = new Workbench(pen, skeleton, description);
        foreach (string part in PartsOf(description, bench.Outfit))
        {
            library.FindPart(part)(bench);
        }
        BuildGear(bench, Side.Right, description.MainHand);
        BuildGear(bench, Side.Left, description.SecondHand);
        return mesh.Build();
    }

    private static IEnumerable<string> PartsOf(FigureDescription description, Outfit outfit)
    {
        yield return description.Body;
        if (description.Head != null)
        {
            yield return description.Head;
        }
        // Names are not merged: a part listed by both the outfit and the description is built
        // twice.
        foreach (string part in outfit.Parts.Concat(description.Parts))
        {
            yield return part;
        }
    }

    private void BuildGear(Workbench bench, Side side, string? name)
    {
        if (name != null)
        {
            library.FindGear(name).Build(bench, side);
        }
    }

    private WeaponStyle FindWeaponStyle(FigureDescription description)
    {
        // A bow is held in the second hand, because the main hand draws it.
        string?[] hands = [description.SecondHand, description.MainHand];
        WeaponStyle[] styles = hands.OfType<string>().Select(name => library.FindGear(name).Style).ToArray();
        // Shoot wins from either hand. Otherwise the main hand decides, being last in the list;
        // the second hand counts only when the main one is empty, and two empty hands give Melee.
        return styles.Contains(WeaponStyle.Shoot) ? WeaponStyle.Shoot : styles.LastOrDefault(WeaponStyle.Melee);
    }
}
