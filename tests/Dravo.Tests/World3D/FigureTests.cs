/*
 * Builds the figures of the content folder and checks their meshes, their clips and how their feet
 * meet the ground. Most tests share one library, while those about forgetting or about broken
 * files make their own, with temporary folders for the broken ones, so that the shared one stays
 * as it is. Loops over many figures gather their problems in a list and assert at the end, so a
 * failure names all the figures concerned.
 */
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;

namespace Dravo.Tests.World3D;

[TakesLong]
public class FigureTests
{
    /// <summary>Share of its stride that a foot may slide while it stands on the ground.</summary>
    private const float TolerableSlide = 0.12f;

    private readonly FigureLibrary _figures = FigureLibrary.Shared;

    [Fact]
    public void Every_figure_is_whole_and_light_enough_for_a_full_battle()
    {
        List<string> problems = new List<string>();
        foreach (string name in _figures.Names)
        {
            FigureModel figure = _figures.Build(name);
            // The limits hold at each level of detail, so a coarser mesh cannot be broken
            // unnoticed behind a good fine one.
            foreach (DetailLevel detail in Enum.GetValues<DetailLevel>())
            {
                MeshData mesh = figure.Mesh(detail);
                if (!mesh.Positions.Concat(mesh.Normals).Concat(mesh.OutlineNormals).All(float.IsFinite)) problems.Add($"{name}: broken mesh");
                if (mesh.TriangleCount > 12_000) problems.Add($"{name}: {mesh.TriangleCount} triangles");
            }
            // A mount is itself a figure and has to be in the same library; figures without one
            // pass.
            if (figure.Description.Mount is { } mount && !_figures.Has(mount)) problems.Add($"{name}: no mount {mount}");
        }
        Assert.Empty(problems);
    }

    [Fact]
    public void Thinning_takes_corners_but_leaves_no_hole()
    {
        MeshBuilder builder = new MeshBuilder();
        Paint paint = new(Vector3.One);
        builder.Add(Shapes.Lathe(16, Vector2.Zero, [new(0.2f, 0), new(0.3f, 0), new(0.4f, 0), new(0.5f, 0)]), Matrix4x4.Identity, paint, 0); // a brim: open and flat
        builder.Add(Shapes.Blob(new Vector3(0.5f), 2.3f, 6, 1, 1), Matrix4x4.CreateTranslation(0, 2, 0), paint, 0);
        MeshData mesh = builder.Build();
        MeshData thin = MeshThinner.Thin(mesh, 0.05f);
        // Thinning must be worth its while, but may not eat up the shape: between a tenth and half
        // of the triangles remain.
        Assert.InRange(thin.TriangleCount, mesh.TriangleCount / 10, mesh.TriangleCount / 2);
        // Area tells of holes without looking for them: missing faces take the sum below 90
        // percent, and faces folded over one another push it up. Simplifying a round shape costs a
        // little, hence the room below.
        Assert.InRange(AreaOf(thin), AreaOf(mesh) * 0.9f, AreaOf(mesh) * 1.02f);
    }

    [Fact]
    public void Only_who_is_asked_for_again_stays_over_many_places()
    {
        // A library of its own, because forgetting would take figures away from the shared one.
        FigureLibrary figures = new(ContentFolder.At("figures"), ContentFolder.At("clips"), BuiltThings.Shared);
        string[] names = [.. figures.Names.Take(2)];
        foreach (string name in names) figures.Find(name);
        // Both figures are loaded at first, but only the first is asked for again after each
        // forgetting. After ten rounds it must still be known, and the second must count as new.
        for (int place = 0; place < 10; place++)
        {
            figures.ForgetOld();
            figures.Find(names[0]);
        }
        Assert.Equal([false, true], names.Select(figures.IsNew));
    }

    /// <summary>
    /// Three indices make a triangle, and each index counts corners, so its position starts at
    /// three times its value. Half the length of the cross product of two sides is the triangle's
    /// area.
    /// </summary>
    private static float AreaOf(MeshData mesh) => mesh.Indices.Chunk(3).Sum(face =>
    {
        Vector3[] at = [.. face.Select(corner => new Vector3(mesh.Positions.AsSpan(corner * 3, 3)))];
        return Vector3.Cross(at[1] - at[0], at[2] - at[0]).Length() / 2;
    });

    [Fact]
    public void Every_clip_keeps_every_body_together()
    {
        List<string> problems = new List<string>();
        ClipLibrary clips = new ClipLibrary(ContentFolder.At("clips"), problems.Add);
        Pose pose = new Pose();
        foreach (string name in _figures.Names)
        {
            FigureModel figure = _figures.Find(name);
            // The clips returned here are not used, as the loop below takes those of the figure.
            // The call lets this library report slips in the files to the list.
            FigureClip.FindAll(clips, figure.Skeleton.Plan, figure.WeaponStyle);
            PoseSolver solver = new PoseSolver(figure.Skeleton);
            foreach (FigureClip clip in figure.Clips)
            {
                for (float time = 0; time <= clip.Clip.Length; time += 1 / 15f)
                {
                    clip.Sample(time, pose);
                    solver.Solve(pose);
                    // A NaN anywhere in a bone's matrix carries through into the determinant, so
                    // one number stands for all sixteen.
                    foreach (Matrix4x4 bone in solver.Matrices)
                        if (!float.IsFinite(bone.GetDeterminant())) problems.Add($"{name} {clip.Name} {time:0.00}");
                }
            }
        }
        Assert.Empty(problems);
    }

    [Theory]
    [InlineData("Run")]
    [InlineData("Walk")]
    public void Feet_stay_where_they_are_set_down(string clip)
    {
        List<string> problems = new List<string>();
        foreach (string name in _figures.Names)
        {
            float slide = MeasureSlide(_figures.Find(name), clip);
            if (slide > TolerableSlide) problems.Add($"{name}: {slide:P0}");
        }
        Assert.Empty(problems);
    }

    [Fact]
    public void A_wrong_name_is_reported_with_its_file_and_line()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        File.WriteAllText(Path.Combine(folder, "odd.json"), "{ \"id\": \"odd\", \"role\": \"monster\",\n  \"parts\": [\"hat\",\n \"wings_of_wax\"] }");
        FigureLibrary figures = new FigureLibrary(folder, Dravo.Engine.ContentFolder.At("clips"), new BuiltThings(folder));
        ContentException mistake = Assert.Throws<Dravo.Engine.Reading.ContentException>(() => figures.Build("odd"));
        Assert.Matches("odd.json line 2.*part 'hat'", mistake.Message);
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData("Attack1.json", "\"keys\"", "\"kyes\"", "Attack1.json line 1: ")]
    [InlineData("Attack1.json", "\"torso\"", "\"tosro\"", "Attack1.json line 2: there is no bone 'tosro'")]
    [InlineData("Idle.json", "\"time\": 1", "\"time\": 0", "Idle.json: the key at 0 comes after the one at 0")]
    [InlineData("poses.json", "}", "", "poses.json line 1: ")]
    public void A_slip_in_a_clip_leaves_everybody_on_his_feet(string file, string right, string wrong, string told)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-clips-");
        string human = folder.CreateSubdirectory("human").FullName;
        foreach (string clip in Directory.GetFiles(ContentFolder.At("clips", "human"))) File.Copy(clip, Path.Combine(human, Path.GetFileName(clip)));
        const string Written = "{ \"length\": 1, \"keys\": [{ \"time\": 0, \"pose\": \"ready\" },\n{ \"time\": 1, \"torso\": [0, 9, 0] }] }";
        // The slip is made by replacing text, and each searched text occurs just once. Changing
        // "time": 1 to "time": 0 gives two keys at 0, which breaks their order. The text for
        // poses.json lacks its last brace from the start and loses the other one too.
        File.WriteAllText(Path.Combine(human, file), (file == "poses.json" ? "{ \"ready\": {}" : Written).Replace(right, wrong));
        List<string> mistakes = new List<string>();
        FigureModel knight = _figures.Find("knight_m");
        IReadOnlyList<FigureClip> clips = FigureClip.FindAll(new ClipLibrary(folder.FullName, mistakes.Add), knight.Skeleton.Plan, knight.WeaponStyle);
        // A clip with a slip may not simply vanish: there must be as many clips as the knight has
        // from the good files.
        Assert.Equal(knight.Clips.Count, clips.Count);
        Assert.Contains(mistakes, mistake => mistake.Contains(told));
        folder.Delete(recursive: true);
    }

    /// <summary>Lets the figure go and compares how far its feet travel on the ground with how far it gets.</summary>
    private static float MeasureSlide(FigureModel figure, string name)
    {
        const float step = 1 / 240f;
        const float contactHeight = 0.012f;
        // Throws for a figure without such a clip, so each figure measured has to have one.
        FigureClip clip = figure.Clips.First(c => c.Name == name);
        float speed = figure.GroundSpeedOf(clip);
        // Height of the ankle when the foot is flat on the ground, in the figure's real size. The
        // foot bone is measured against it, not against 0.
        float ground = figure.Skeleton.Plan.AnkleHeight * figure.Description.Size;
        PoseSolver solver = new PoseSolver(figure.Skeleton);
        Pose pose = new Pose();
        float slid = 0, travelled = 0;
        foreach (Limb limb in figure.Skeleton.Limbs)
        {
            // Starts anew for each limb, or the first step would measure the way from one foot to
            // another.
            Vector3? last = null;
            for (float time = 0; time < clip.Clip.Length; time += step)
            {
                clip.Sample(time, pose);
                solver.Solve(pose);
                // Clips move on the spot, so the way the figure would have gone is added. A
                // planted foot goes back as fast as the body goes forward and keeps its Z. At
                // speed 2 the body gains 0.0083 in a step; a foot that goes back only 0.0075
                // slides by a tenth, which is still within the limit of 0.12.
                Vector3 foot = solver.Matrices[(int)limb.Foot].Translation * figure.Description.Size + Vector3.UnitZ * speed * time;
                // The foot has to be down at both ends of the step, so that lifting and landing do
                // not count as sliding.
                if (last is { } before && MathF.Max(before.Y, foot.Y) < ground + contactHeight)
                {
                    slid += MathF.Abs(foot.Z - before.Z);
                    travelled += speed * step;
                }
                last = foot;
            }
        }
        // Without a step on the ground there is nothing to divide by, and the slide counts as 0.
        return travelled > 0 ? slid / travelled : 0;
    }
}
