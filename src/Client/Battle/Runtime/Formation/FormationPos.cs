namespace Dravo.Client;

/// <summary>One place of a line-up of fighters. More than one may share it.</summary>
public sealed class FormationPos
{
    public readonly List<SceneObject> gos = [];

    public void AddSceneObject(SceneObject go) => gos.Add(go);

    public void Clear() => gos.Clear();
}

/// <summary>One place of a line-up of hero records, for screens that preview one.</summary>
public sealed class FormationJsontreePos
{
    public readonly List<JsonTree> heroList = [];

    public int Count => heroList.Count;

    public void AddHero(HeroRecord hero) => heroList.Add(hero);

    public void Clear() => heroList.Clear();
}

public enum HERO_FILTER
{
    EXCLUDE_NONE = 0,
    EXCLUDE_SUMMONED = 1,
}
