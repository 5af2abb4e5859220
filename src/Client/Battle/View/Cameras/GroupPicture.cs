namespace Dravo.Client;

/// <summary>
/// The winners come together for their picture: two rows, the small ones before the tall ones, and each face in a gap of the
/// other row. Only what is drawn moves; the losers, some of whom may still stand, and graves are out of the picture.
/// </summary>
internal sealed class GroupPicture
{
    /// <summary>Between the rows, and from a body to its neighbour in the picture.</summary>
    private const float RowDepth = 1.5f, Gap = 0.28f;

    /// <summary>Of the width of a neighbour in the other row: he hides no more than a shoulder.</summary>
    private const float Overlap = 0.7f;

    /// <summary>For weapons over the heads, and beside the outermost.</summary>
    private const float RoomAbove = 0.9f, RoomAside = 0.45f;

    private readonly List<Renderer> m_hidden = [];
    private FighterBody[] m_people = [];

    public float Width { get; private set; }

    public float Height { get; private set; }

    public void Take(BattleState battle, FormationController side, Vector3 middle, Vector3 forward)
    {
        FighterBody[] people = [.. side.Heros.Where(FormationView.IsMeant).Select(static hero => hero.GetComponent<FighterBody>()).OfType<FighterBody>().OrderBy(static body => body.Top)];
        m_people = people;
        if (people.Length == 0) return;
        Vector3 across = Vector3.Cross(Vector3.UnitY, forward);
        int front = people.Length < 4 ? 0 : people.Length / 2;
        // From left to right one of the back row and one of the front row take turns; the tallest stand in the middle.
        FighterBody[] line = Alternate(Crowned(people[front..]), Crowned(people[..front]));
        // In the front row they would hide a face and not a shoulder.
        FighterBody[] riders = [.. people[..front].Where(static body => body.Body?.Mount is not null)];
        float[] places = new float[line.Length];
        for (int i = 1; i < line.Length; i++)
        {
            float apart = (Wide(line[i - 1]) + Wide(line[i])) / 2 + Gap;
            places[i] = places[i - 1] + (front == 0 || riders.Contains(line[i - 1]) || riders.Contains(line[i]) ? apart : apart * Overlap);
        }
        Width = places[^1] + (Wide(line[0]) + Wide(line[^1])) / 2 + RoomAside * 2;
        Height = people[^1].Top + RoomAbove;
        for (int i = 0; i < line.Length; i++)
        {
            bool isBehind = front == 0 || Array.IndexOf(people, line[i]) >= front;
            Vector3 at = middle + across * (places[i] - places[^1] / 2) + forward * (front == 0 ? 0 : isBehind ? -RowDepth / 2 : RowDepth / 2);
            line[i].PoseAt(at with { Y = GlobalManager.GetHeight(at.X, at.Z) });
        }
        Hide(battle, side);
    }

    /// <summary>Graves and effects come out of a store and go back there: whoever gets them next must see them.</summary>
    public void End()
    {
        foreach (Renderer renderer in m_hidden) renderer.Enabled = true;
        m_hidden.Clear();
        foreach (FighterBody body in m_people) body.StopPosing();
        m_people = [];
    }

    /// <summary>What lies on the field or was called for this fight alone.</summary>
    private void Hide(BattleState battle, FormationController side)
    {
        FormationController? others = side == battle.aPlayerFormation ? battle.bPlayerFormation : battle.aPlayerFormation;
        IEnumerable<SceneObject> losers = others?.Heros ?? [];
        foreach (SceneObject thing in battle.GetCorpseList.Concat(losers).Concat(side.Heros.Where(static hero => !FormationView.IsMeant(hero))))
            if (thing.IsAlive()) m_hidden.AddRange(thing.GetComponentsInChildren<Renderer>().Where(static renderer => renderer.Enabled));
        foreach (Renderer renderer in m_hidden) renderer.Enabled = false;
    }

    private static float Wide(FighterBody body) => MathF.Max(0.95f, body.Bulk);

    /// <summary>Sorted by height; the tallest in the middle.</summary>
    private static FighterBody[] Crowned(FighterBody[] row) => [.. row.Where(static (_, i) => i % 2 == 0), .. row.Where(static (_, i) => i % 2 == 1).Reverse()];

    private static FighterBody[] Alternate(FighterBody[] first, FighterBody[] second) =>
        [.. first.Select(static (body, i) => (body, At: i * 2)).Concat(second.Select(static (body, i) => (body, At: i * 2 + 1))).OrderBy(static entry => entry.At).Select(static entry => entry.body)];
}
