namespace Dravo.Client;

/// <summary>Who marches where: steps from one place of the land to another, and a helmet that walks along as far as the team has come.</summary>
public sealed class XMarchTrails : XUIBehaviour
{
    private const int Steps = 7;

    private readonly List<Trail> m_trails = [];

    private sealed record Trail(JsonTree March, SceneObject From, SceneObject To, List<SceneObject> Steps, SceneObject Walker);

    /// <param name="places">The pictures on the land by uid. Marches from or to a place that isn't shown have no trail.</param>
    public void Show(IEnumerable<JsonTree> marches, IReadOnlyDictionary<string, SceneObject> places)
    {
        foreach (SceneObject part in m_trails.SelectMany(static trail => trail.Steps.Append(trail.Walker))) part.DetachAndDestroy();
        m_trails.Clear();
        foreach (MarchRecord march in marches.Where(WorldHelper.ShouldDrawArmyLine))
            if (places.GetValueOrDefault(march.AUid) is { } from && places.GetValueOrDefault(march.TUid) is { } to)
                m_trails.Add(new Trail(march, from, to, [.. Enumerable.Range(0, Steps).Select(_ => Add("step"))], Add("walker")));
        StartSmartUpdate();
    }

    public override void SmartUpdate() => m_trails.ForEach(Place);

    private SceneObject Add(string part)
    {
        SceneObject made = Object.Find(part)!.Clone(Object);
        made.GetComponent<Widget>()!.IsFree = true;
        return made;
    }

    /// <summary>The land is laid out after it was filled, and teams walk on.</summary>
    private static void Place(Trail trail)
    {
        bool isGoingHome = WorldHelper.StateOf(trail.March) == ATTACK_STATE.RETURN_HOME;
        (Vector3 from, Vector3 to) = isGoingHome ? (trail.To.Position, trail.From.Position) : (trail.From.Position, trail.To.Position);
        float angle = MathF.Atan2(to.Y - from.Y, to.X - from.X) * 180 / MathF.PI;
        foreach ((int i, SceneObject step) in trail.Steps.Index())
        {
            Put(step, Vector3.Lerp(from, to, (i + 1f) / (Steps + 1)));
            step.LocalRotation = Rotations.Euler(0, 0, angle);
        }
        Put(trail.Walker, Vector3.Lerp(from, to, WorldHelper.GetRelationProgress(trail.March)));
    }

    private static void Put(SceneObject part, Vector3 place)
    {
        part.SetActive(true);
        part.Position = place;
    }
}
