/*
 * Checks the game's content against the libraries that load it. Table files are walked as plain
 * JSON, and the name of a property decides which library has to know its value; scenes and
 * buildings are asked for their props, and effects are played through without a game. Names that
 * are missing from tables are gathered before the test fails, so one run tells them all.
 */
using System.Text.Json;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;
using Dravo.Engine.Scenes;

namespace Dravo.Tests.World3D;

/// <summary>What tables name has to be there, or players meet stand-ins.</summary>
public class ContentTests
{
    [Fact]
    public void Tables_name_only_scenes_figures_and_effects_that_there_are()
    {
        // A set, because the same name may stand in many rows of one file: it is told once, and in
        // sorted order.
        SortedSet<string> missing = new SortedSet<string>();
        foreach (string path in Directory.GetFiles(ContentFolder.At("tables"), "*.json", SearchOption.AllDirectories))
        {
            using JsonDocument table = JsonDocument.Parse(File.ReadAllText(path));
            Walk(table.RootElement, (name, value) =>
            {
                // An empty text counts as "none" and is not looked up.
                if (value.Length > 0 && !Exists(name, value)) missing.Add($"{Path.GetFileName(path)}: {name} {value}");
            });
        }
        Assert.Empty(missing);
    }

    /// <summary>A scene goes on without those that there aren't.</summary>
    [Fact]
    public void Scenes_and_buildings_are_made_of_props_that_there_are()
    {
        PropLibrary props = SceneLibrary.Shared.Props;
        IEnumerable<PropLook> InScene(string name) => SceneLibrary.Shared.Find(name) is var scene ? [.. scene.Props, .. scene.Scatter] : [];
        IEnumerable<PropLook> wanted = SceneLibrary.Shared.Names.SelectMany(InScene)
            .Concat(JsonFile.ReadFolder<BuildingDescription>(ContentFolder.At("buildings")).Values.SelectMany(static building => building.Parts));
        Assert.All(wanted, look => Assert.True(props.Has(look.Prop), look.Prop));
    }

    [Fact]
    public void Every_effect_shows_something_and_ends()
    {
        EffectView view = EffectView.From(new(0, 5, 12), default);
        EffectPlace place = new EffectPlace(new(-3, 1.2f, 0), new(-3, 0, 0), new(0, 1, 0), default);
        foreach (string name in EffectLibrary.Shared.Names)
        {
            EffectDescription effect = EffectLibrary.Shared.Find(name);
            RunningEffect running = new RunningEffect(effect, place);
            EffectFrame frame = new EffectFrame();
            // Forty moments from the start to 39/40 of the length. The frame is not cleared in
            // between, so an effect passes if it shows something at any of them.
            for (int i = 0; i < 40; i++)
            {
                running.Time = effect.Length * i / 40;
                running.Draw(view, frame);
            }
            Assert.True(frame.Sprites.Count > 0, name);
            // The sum is NaN or infinite as soon as one of its two numbers is, so one check covers
            // both.
            Assert.All(frame.Sprites, sprite => Assert.True(float.IsFinite(sprite.StartLeft.X + sprite.EndRight.Y), name));
            // Exactly at its length an effect that plays once must be over, while one that repeats
            // must still be running.
            running.Time = effect.Length;
            Assert.Equal(!effect.Repeats, running.IsOver);
        }
    }

    /// <summary>
    /// The order of the arms matters: "res_path" with "effects/burn" is looked up as the effect
    /// "burn", and only other values of "res_path" are taken for figures. A "map" with a stroke in
    /// it falls through to the last arm, which accepts any name that does not end in "_scene_name".
    /// </summary>
    private static bool Exists(string name, string value) => name switch
    {
        "map" when !value.Contains('/') => SceneLibrary.Shared.Has(value),
        "ride_path" => FigureLibrary.Shared.Has(value),
        "res_path" when value.StartsWith("effects/", StringComparison.Ordinal) => EffectLibrary.Shared.Has(value["effects/".Length..]),
        "res_path" => FigureLibrary.Shared.Has(value),
        _ => !name.EndsWith("_scene_name", StringComparison.Ordinal) || SceneLibrary.Shared.Has(value),
    };

    /// <summary>
    /// Goes down through arrays and objects and tells each text together with the name of its
    /// property. Texts that stand directly in an array have no such name and are passed over, as
    /// are numbers and booleans.
    /// </summary>
    private static void Walk(JsonElement at, Action<string, string> tell)
    {
        if (at.ValueKind == JsonValueKind.Array)
            foreach (JsonElement item in at.EnumerateArray()) Walk(item, tell);
        if (at.ValueKind != JsonValueKind.Object) return;
        foreach (JsonProperty property in at.EnumerateObject())
        {
            if (property.Value.ValueKind == JsonValueKind.String) tell(property.Name, property.Value.GetString()!);
            else Walk(property.Value, tell);
        }
    }
}
