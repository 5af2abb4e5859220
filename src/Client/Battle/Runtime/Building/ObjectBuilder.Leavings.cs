namespace Dravo.Client;

/// <summary>What fights leave on the ground: gravestones and chests. They come from the pool and go back to it.</summary>
public sealed partial class ObjectBuilder
{
    public const string MUBEI_RES = "mubei";
    public const string ITEM_BOX_RES = "chest";
    public const string MONEY_BOX_RES = "money/money_box";

    private const float AboveGround = 10;
    private const float MostTilt = 30;

    /// <summary>A gravestone on the ground below a place, none where there is no ground.</summary>
    public static SceneObject? CreateCorpse(Vector3 position)
    {
        Ray down = new Ray(position with { Y = AboveGround }, -Vector3.UnitY);
        if (GlobalManager.RaycastTerrain(down, out RayHit hit) is null) return null;
        if (Leave(MUBEI_RES, hit.Point, Quaternion.Identity, GlobalManager.TAG_CORPSE, "corpse") is not { } corpse) return null;
        Quaternion tilt = Rotations.Euler(Tilt(), Tilt(), Tilt());
        if (corpse.FindSubObject("mubei_body") is { } body)
        {
            body.Rotation = tilt;
            // Between the lanes, so that nobody is seen standing in it.
            body.Position = corpse.Position - GridManager.instance.GetRightDirection() * (GridManagerBase.GRID_SIZE_X / 2);
        }
        return corpse;
    }

    /// <summary>What every battle may need, whoever fights it.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        foreach (string path in (ReadOnlySpan<string>)[ITEM_BOX_RES, MONEY_BOX_RES, MUBEI_RES])
            preloads[path] = WaitForLoadLevel.enProloadTypes.Template;
    }

    /// <summary>Tag and layer have the same name. What can't be made is logged by the pool.</summary>
    private static SceneObject? Leave(string path, Vector3 position, Quaternion rotation, string tag, string name)
    {
        if (ResourceObjectPool.instance.Instantiate(GlobalManager.sceneRoot, path, position, rotation) is not { } made) return null;
        (made.Tag, made.Name, made.Layer) = (tag, name, Layers.Number(tag));
        return made;
    }

    private static float Tilt() => GlobalManager.combatRandom.Range(-MostTilt, MostTilt);
}
