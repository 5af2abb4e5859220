namespace Dravo.Engine.Figures;

/// <summary>
/// Takes corners out of a finished mesh, first those that its form misses least. A corner goes by being moved onto a
/// neighbour; what that costs is how far it then lies from the faces that it belonged to.
/// </summary>
public sealed class MeshThinner
{
    private const float Flipped = 0.2f;

    /// <summary>A corner may not get the light of the other side of a thin sheet.</summary>
    private const float TurnedAway = 0.3f;

    private readonly MeshData _mesh;
    private readonly Func<Bone, Vector3>? _boneAt;
    private readonly int[] _corners;
    private readonly int[] _placeOf;
    private readonly List<Place> _places = [];
    private readonly PriorityQueue<(Place From, Place To, int Version), float> _moves = new();

    /// <summary>Vertices that lie at the same point of the same bone and differ only in their normals.</summary>
    private sealed class Place(Vector3 at)
    {
        public readonly Vector3 At = at;
        public readonly List<int> Vertices = [];
        public readonly List<int> Triangles = [];
        public Faces Faces;
        public int Version;
        public bool IsGone;
    }

    /// <summary>The sum of squared distances from planes, as a function of the point.</summary>
    private struct Faces
    {
        private Vector3 _xx, _xy, _linear;
        private float _constant;

        /// <summary>Small faces count as much as large ones, or the thin edge of a brim would be worth nothing.</summary>
        public void Add(Vector3 normal, float distance)
        {
            _xx += normal * normal;
            _xy += new Vector3(normal.X * normal.Y, normal.Y * normal.Z, normal.Z * normal.X);
            _linear += normal * distance;
            _constant += distance * distance;
        }

        public void Add(in Faces other) =>
            (_xx, _xy, _linear, _constant) = (_xx + other._xx, _xy + other._xy, _linear + other._linear, _constant + other._constant);

        public readonly float At(Vector3 p) =>
            Vector3.Dot(_xx, p * p) + 2 * Vector3.Dot(_xy, new Vector3(p.X * p.Y, p.Y * p.Z, p.Z * p.X)) + 2 * Vector3.Dot(_linear, p) + _constant;
    }

    private MeshThinner(MeshData mesh, Func<Bone, Vector3>? placeOf)
    {
        (_mesh, _boneAt) = (mesh, placeOf);
        _corners = Array.ConvertAll(mesh.Indices, static index => (int)index);
        _placeOf = new int[mesh.VertexCount];
        FindPlaces();
        for (int i = 0; i < _corners.Length; i += 3) AddTriangle(i);
        HoldBorders();
        foreach (Place place in _places) FindMoves(place);
    }

    /// <param name="tolerance">How far the form may give way.</param>
    /// <param name="placeOf">Where bones are, for a skin that reaches over several.</param>
    public static MeshData Thin(MeshData mesh, float tolerance, Func<Bone, Vector3>? placeOf = null)
    {
        MeshThinner thinner = new MeshThinner(mesh, placeOf);
        while (thinner._moves.TryDequeue(out (Place From, Place To, int Version) move, out float cost) && cost < tolerance * tolerance)
            if (!move.From.IsGone && !move.To.IsGone && move.Version == move.From.Version && thinner.CanMove(move.From, move.To))
                thinner.Move(move.From, move.To);
        return thinner.Collect();
    }

    private void FindPlaces()
    {
        const float perUnit = 2000; // the seam of a round shape meets itself only nearly
        Dictionary<(Vector3, float), int> known = [];
        for (int i = 0; i < _placeOf.Length; i++)
        {
            Vector3 at = Read(_mesh.Positions, i);
            if (_boneAt is not null) at += _boneAt((Bone)(int)_mesh.Bones[i * 2]);
            (Vector3, float) key = (Vector3.Round(at * perUnit), _mesh.Bones[i * 2]);
            if (!known.TryGetValue(key, out int number))
            {
                known.Add(key, number = _places.Count);
                _places.Add(new Place(at));
            }
            _placeOf[i] = number;
            _places[number].Vertices.Add(i);
        }
    }

    private void AddTriangle(int first)
    {
        (Place a, Place b, Place c) = PlacesOf(first);
        Vector3 normal = Vector3.Cross(b.At - a.At, c.At - a.At);
        normal = normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.Zero;
        foreach (Place place in new[] { a, b, c })
        {
            place.Triangles.Add(first);
            place.Faces.Add(normal, -Vector3.Dot(normal, a.At));
        }
    }

    /// <summary>Open shapes end where no other face goes on; a plane across each such edge keeps it in its place.</summary>
    private void HoldBorders()
    {
        Dictionary<(int, int), int> sides = [];
        for (int i = 0; i < _corners.Length; i++) sides[(_placeOf[_corners[i]], _placeOf[_corners[Next(i)]])] = i;
        foreach (((int from, int to), int corner) in sides)
        {
            if (sides.ContainsKey((to, from))) continue;
            (Place a, Place b, Place c) = (_places[from], _places[to], _places[_placeOf[_corners[Next(Next(corner))]]]);
            Vector3 along = b.At - a.At;
            Vector3 across = Vector3.Cross(along, Vector3.Cross(along, c.At - a.At));
            if (across.LengthSquared() == 0) continue;
            across = Vector3.Normalize(across);
            a.Faces.Add(across, -Vector3.Dot(across, a.At));
            b.Faces.Add(across, -Vector3.Dot(across, a.At));
        }

        static int Next(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;
    }

    private (Place A, Place B, Place C) PlacesOf(int first) =>
        (_places[_placeOf[_corners[first]]], _places[_placeOf[_corners[first + 1]]], _places[_placeOf[_corners[first + 2]]]);

    private void FindMoves(Place from)
    {
        foreach (int triangle in from.Triangles)
        {
            (Place a, Place b, Place c) = PlacesOf(triangle);
            foreach (Place to in new[] { a, b, c })
                if (to != from) _moves.Enqueue((from, to, from.Version), from.Faces.At(to.At));
        }
    }

    /// <summary>No face may turn over, and none may be lit like one that looks elsewhere.</summary>
    private bool CanMove(Place from, Place to)
    {
        foreach (int triangle in from.Triangles)
        {
            (Place a, Place b, Place c) = PlacesOf(triangle);
            if (a == to || b == to || c == to) continue;
            Vector3 before = Vector3.Cross(b.At - a.At, c.At - a.At);
            (Vector3 newA, Vector3 newB, Vector3 newC) = (a == from ? to.At : a.At, b == from ? to.At : b.At, c == from ? to.At : c.At);
            Vector3 after = Vector3.Cross(newB - newA, newC - newA);
            if (Vector3.Dot(before, after) <= Flipped * before.Length() * after.Length()) return false;
            int corner = _corners[triangle + (a == from ? 0 : b == from ? 1 : 2)];
            if (Vector3.Dot(Read(_mesh.Normals, corner), Read(_mesh.Normals, FindLike(corner, to))) < TurnedAway) return false;
        }
        return true;
    }

    private void Move(Place from, Place to)
    {
        from.IsGone = true;
        to.Faces.Add(from.Faces);
        foreach (int triangle in from.Triangles)
        {
            (Place a, Place b, Place c) = PlacesOf(triangle);
            if (a == to || b == to || c == to)
            {
                foreach (Place place in new[] { a, b, c })
                    if (place != from) place.Triangles.Remove(triangle);
                continue;
            }
            for (int i = triangle; i < triangle + 3; i++)
                if (_places[_placeOf[_corners[i]]] == from) _corners[i] = FindLike(_corners[i], to);
            to.Triangles.Add(triangle);
        }
        to.Version++;
        FindMoves(to);
    }

    /// <summary>The vertex of a place whose normal and paint are nearest to another's.</summary>
    private int FindLike(int vertex, Place place) => place.Vertices.MaxBy(other =>
        Vector3.Dot(Read(_mesh.Normals, other), Read(_mesh.Normals, vertex)) - MathF.Abs(_mesh.Surfaces[other * 2] - _mesh.Surfaces[vertex * 2]));

    private MeshData Collect()
    {
        List<int> left = [];
        foreach (Place place in _places)
            if (!place.IsGone) left.AddRange(place.Triangles);
        int[] corners = [.. left.Distinct().Order().SelectMany(first => _corners[first..(first + 3)])];
        int[] used = [.. corners.Distinct()];
        Dictionary<int, ushort> numbers = used.Select(static (vertex, number) => (vertex, number)).ToDictionary(static pair => pair.vertex, static pair => (ushort)pair.number);
        return new MeshData
        {
            Positions = Pick(_mesh.Positions, 3),
            Normals = Pick(_mesh.Normals, 3),
            OutlineNormals = Pick(_mesh.OutlineNormals, 4),
            Surfaces = Pick(_mesh.Surfaces, 2),
            Bones = Pick(_mesh.Bones, 2),
            Others = _mesh.Others.Length > 0 ? Pick(_mesh.Others, 4) : [],
            Colours = Pick(_mesh.Colours, 4),
            Indices = [.. corners.Select(corner => numbers[corner])],
        };

        T[] Pick<T>(T[] all, int size) => [.. used.SelectMany(vertex => all[(vertex * size)..((vertex + 1) * size)])];
    }

    private static Vector3 Read(float[] numbers, int vertex) => new(numbers[vertex * 3], numbers[vertex * 3 + 1], numbers[vertex * 3 + 2]);
}
