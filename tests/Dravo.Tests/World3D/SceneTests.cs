/*
 * Checks which scenes the library offers, what it builds and shares, and what becomes of a world
 * when one scene follows another or has mistakes in it. xUnit makes a new instance of the class
 * for each test, so each starts with a fresh world in `_game`, and Dispose ends it. Tests that
 * need a standing scene go through Load, which starts it, steps the world and insists on success;
 * GroundAt then reads the height of the terrain by a ray. Tests that provoke errors name them
 * afterwards through ExpectErrors.
 */
using Dravo.Engine.Scenes;

namespace Dravo.Tests.World3D;

[Collection("client")]
public sealed class SceneTests : IDisposable
{
    private readonly CoreWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_battlefield_lets_two_sides_stand_level_and_face_each_other()
    {
        foreach (string name in SceneLibrary.Shared.Names.Where(n => SceneLibrary.Shared.Find(n).Battlefield is not null))
        {
            Load(name);
            SceneObject hero = _game.World.Find("/HeroSpawnPoint")!, opponent = _game.World.Find("OpponentSpawnPoint")!;
            Vector3 way = opponent.Position - hero.Position;
            // Divided by 1.6 the distance must lie between 15 and 20, so the two stand 24 to 32
            // units apart.
            Assert.InRange(way.Length() / 1.6f, 15, 20);
            // Between vectors of length one the dot product is the cosine of the angle, so the
            // hero may look past his opponent by about 2.6 degrees at most.
            Assert.True(Vector3.Dot(hero.Forward, Vector3.Normalize(way)) > 0.999f, name);
            for (float along = 0; along <= way.Length(); along += 1.6f)
            {
                // Samples the strip between the two as a grid, 1.6 apart along the way and 1.3
                // apart across it, within 3.9 to either side.
                for (float aside = -3.9f; aside <= 3.9f; aside += 1.3f)
                {
                    Vector3 place = hero.Position + hero.Forward * along + hero.Right * aside;
                    // Level means at height 0, not merely flat: an even field that lies at 1 would
                    // fail.
                    Assert.True(MathF.Abs(GroundAt(place)) < 0.05f, $"{name}: the ground at {place} is not level");
                }
            }
        }
    }

    [Fact]
    public void Each_area_of_a_land_has_a_place_of_its_own_and_fights_as_in_the_first()
    {
        SceneDescription first = SceneLibrary.Shared.Find("meadow"), second = SceneLibrary.Shared.Find("meadow-2");
        Assert.NotSame(first.Props, second.Props);
        Assert.NotEqual(first.Sun, second.Sun);
        // Same compares references, so the areas must hold the very same objects here; equal
        // copies would fail.
        Assert.Same(first.Spawns, second.Spawns);
        Assert.Same(first.Battlefield, second.Battlefield);
        Assert.Same(first.Objects, second.Objects);
        Assert.Same(SceneLibrary.Shared.BuildModel("meadow").Scenery, SceneLibrary.Shared.BuildModel("jingjichang").Scenery);
    }

    [Fact]
    public async Task The_next_place_is_built_before_anybody_asks_and_home_stays_through_all_of_them()
    {
        // Folders of its own, so that the files counted below come from this test alone.
        DirectoryInfo scenes = Directory.CreateTempSubdirectory("dravo-scenes-"), built = Directory.CreateTempSubdirectory("dravo-built-");
        foreach (string name in new[] { "home", "first", "second" })
            File.WriteAllText(Path.Combine(scenes.FullName, $"{name}.json"), $$"""{ "title": "{{name}}", "ground": { "tones": ["#5f8a38"] } }""");
        SceneLibrary library = new SceneLibrary(scenes.FullName, ContentFolder.At("buildings"), new BuiltThings(built.FullName));
        object home = library.BuildModel("home").Ground;
        library.BuildModel("first");
        Assert.Same(home, library.BuildModel("home").Ground);

        // The building goes on after this call, so the test has to watch the folder for its
        // result.
        library.Expect("second");
        // A name counts if it has exactly one dot: "scene-a.b" splits into two parts,
        // "scene-a.b.c" into three. Three files are awaited, as many as there are scenes.
        await Soon.Until(() => built.GetFiles("scene-*", SearchOption.AllDirectories).Count(static file => file.Name.Split('.').Length == 2) == 3, "the second place");

        library.BuildModel("second");
        Assert.Same(home, library.BuildModel("home").Ground);
        scenes.Delete(recursive: true);
        built.Delete(recursive: true);
    }

    [Fact]
    public void A_scene_takes_the_place_of_the_last_one_but_not_of_what_survives()
    {
        // Made before the first load, so it has to come through both; "left over" is made between
        // them and must go with the second.
        SceneObject root = new SceneObject("Root") { SurvivesSceneLoads = true };
        Load("jingjichang");
        SceneObject left = new SceneObject("left over");
        Load("Empty");
        Assert.True(root.IsAlive());
        Assert.False(left.IsAlive());
        Assert.Null(_game.World.Find("/jingjichang_logic"));
        Assert.NotNull(_game.World.Find("/Empty_logic"));
    }

    [Fact]
    public void A_scene_that_there_is_not_leaves_the_old_one_standing()
    {
        Load("jingjichang");
        SceneLoad load = SceneLoad.Start(_game.World, "nowhere");
        // The failure is known as soon as Start returns, without the steps that Load takes.
        Assert.True(load is { IsDone: true, HasFailed: true });
        Assert.NotNull(_game.World.Find("/Static"));
        _game.ExpectErrors("nowhere");
    }

    [Fact]
    public void A_slip_in_a_scene_leaves_out_one_thing_or_brings_the_fight_to_plain_ground()
    {
        DirectoryInfo scenes = Directory.CreateTempSubdirectory("dravo-scenes-"), built = Directory.CreateTempSubdirectory("dravo-built-");
        const string Field = "\"title\": \"field\",\n\"ground\": { \"tones\": [\"#5f8a38\"], \"size\": 10 }, \"battlefield\": { \"hero\": [-9, 0, 0], \"opponent\": [9, 0, 0] }";
        foreach ((string name, string text) in new[]
        {
            ("thing", $"{{ {Field},\n\"props\": [{{ \"prop\": \"rock\" }},\n{{ \"prop\": \"rokc\" }}] }}"),
            ("comma", $"{{ {Field}\n\"props\": [] }}"),
            ("sides", "{ \"title\": \"sides\" }"),
        })
            File.WriteAllText(Path.Combine(scenes.FullName, $"{name}.json"), text);
        SceneLibrary library = new SceneLibrary(scenes.FullName, ContentFolder.At("buildings"), new BuiltThings(built.FullName));
        Assert.Equal(
            ["thing", SceneLibrary.StandIn, SceneLibrary.StandIn, SceneLibrary.StandIn, SceneLibrary.StandIn],
            [library.FieldFor("thing"), library.FieldFor("thing", "HeroSpawnPoint_2"), .. new[] { "comma", "sides", "nowhere" }.Select(name => library.FieldFor(name))]);
        // Two props are written down, and the misspelt one costs only itself.
        Assert.Single(library.BuildModel("thing").Scenery);
        _game.ExpectErrors(
            "thing.json: there is no HeroSpawnPoint_2", "comma.json line 3", "sides.json: there is no battlefield", "nowhere",
            "thing.json line 4: there is no prop or building 'rokc'");
        Assert.Equal(SceneLibrary.StandIn, SceneLibrary.Shared.FieldFor(SceneLibrary.StandIn, BattleState.MP_SPAWN_POINT2, BattleState.OPP_SPAWN_POINT_2));
        scenes.Delete(recursive: true);
        built.Delete(recursive: true);
    }

    [Fact]
    public void Slanting_rays_hit_the_ground_where_it_is()
    {
        Load("jingjichang");
        // Falls as fast as it moves towards smaller Z: from height 10 at Z 20 it has gone 10 down
        // and 10 along when it meets the ground, hence Z 10.
        Ray ray = new Ray(new Vector3(0, 10, 20), Vector3.Normalize(new Vector3(0, -1, -1)));
        Assert.True(_game.World.Physics.Raycast(Layers.Number("Terrain"), ray, out RayHit hit));
        Assert.Equal(10, hit.Point.Z, 0.1f);
        Assert.Equal(0, hit.Point.Y, 0.05f);
    }

    [Fact]
    public void A_figure_comes_with_clips_and_attach_points()
    {
        SceneObject knight = _game.World.Templates.Create("knight_m")!;
        Animation animation = knight.GetComponent<Animation>()!;
        foreach (string point in new[] { "Attach_Top", "Attach_HitPoint", "Attach_Bottom", "Attach_Center", "AP_WCP_1", "AP_WCP_2", "AP_BCP_1", "AP_BCP_2" })
            Assert.NotNull(knight.Find(point));
        Assert.InRange(knight.Find("Attach_Top")!.Position.Y, 1.8f, 2.6f);

        // A clip the figure lacks has length 0, and Play answers false instead of throwing.
        Assert.Equal(0, animation.LengthOf("Juggle"));
        Assert.False(animation.Play("Juggle"));
        Assert.True(animation.Play("Attack1"));
        // Longer than the clip lasts, so its time must stop exactly at its end and not run on.
        _game.Step(90);
        Assert.Equal(animation.LengthOf("Attack1"), animation["Attack1"]!.Time);
        Assert.False(animation.IsPlaying);
    }

    [Fact]
    public void Missing_figures_and_effects_are_there_as_stand_ins_and_told_once()
    {
        Assert.NotNull(_game.World.Templates.Create("nobody"));
        Assert.NotNull(_game.World.Templates.Create("nobody"));
        Assert.NotNull(_game.World.Templates.Create("effects/nothing"));
        Assert.Null(_game.World.Templates.Create("no/such_thing"));
        Assert.Null(_game.World.Templates.Create("../figures/knight_m"));
        _game.ExpectErrors("nobody", "nothing");
    }

    /// <summary>
    /// Replaces the standing scene and fails the test unless the new one is complete within two
    /// steps. The name serves as the message, so that a loop over many scenes tells which one it
    /// was.
    /// </summary>
    private void Load(string name)
    {
        SceneLoad load = SceneLoad.Start(_game.World, name);
        _game.Step(2);
        Assert.True(load is { IsDone: true, HasFailed: false }, name);
    }

    /// <summary>
    /// Drops a ray from height 100 and gives the height of the terrain it meets. The height of
    /// `place` itself plays no part, and a place without terrain fails the test instead of giving a
    /// number.
    /// </summary>
    private float GroundAt(Vector3 place)
    {
        Ray ray = new Ray(place with { Y = 100 }, -Vector3.UnitY);
        Assert.True(_game.World.Physics.Raycast(Layers.Number("Terrain"), ray, out RayHit hit));
        return hit.Point.Y;
    }
}
