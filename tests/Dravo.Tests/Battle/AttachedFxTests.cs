/*
 * Checks effects that hang on fighters: how long they last, where they are, whom they tell and
 * what they leave behind on a body. Show creates them through FxBuilder with callbacks that write
 * into _told. Time passes only in Battle.Run, Battle.StepOnce or Game.Run, so a lifetime can be
 * tried shortly before and after its end. Effects that change a body are ended by
 * FxBuilder.DestroyFxEffect, and the looks are compared afterwards.
 */
namespace Dravo.Tests.Battle;

/// <summary>Effects that live on fighters.</summary>
[Collection("client")]
public sealed class AttachedFxTests : IDisposable
{
    private readonly Field _field = new Field(a: 1, b: 1).Still();
    /// <summary>
    /// What the callbacks of Show have told, in their order. It is not emptied between two effects
    /// of one test.
    /// </summary>
    private readonly List<string> _told = [];

    public void Dispose() => _field.Dispose();

    [Fact]
    public void An_aura_stays_with_its_fighter_until_its_time_is_over()
    {
        SceneObject fx = Show("fx_id", "buff_up", "src_object", _field.A(), "keep_time", 2f)!;
        _field.Place(_field.A(), 2, 2);
        // Read after the fighter was moved, so the effect must have followed him.
        Assert.Equal(_field.A().GetAnimationController()!.CheckFindAttach("Attach_Bottom")!.Position, fx.Position);
        _field.Battle.Run(1);
        // The three seconds of the pause do not count. After it 1 + 0.8 = 1.8 of the 2 seconds are
        // over and the aura still shows; 0.4 more bring it to 2.2, and it is gone.
        fx.GetComponent<FxEffect>()!.Pause();
        _field.Battle.Run(3);
        fx.GetComponent<FxEffect>()!.Resume();
        _field.Battle.Run(0.8f);
        Assert.True(fx.ActiveInHierarchy);
        _field.Battle.Run(0.4f);
        Assert.False(fx.ActiveInHierarchy);
    }

    /// <summary>The last blow may fall while a great skill holds everybody still.</summary>
    [Fact]
    public void After_the_battle_an_effect_burns_out_by_itself()
    {
        SceneObject fx = Show("fx_id", "buff_up", "src_object", _field.A(), "keep_time", 2f)!;
        _field.Battle.Run(1);
        fx.GetComponent<FxEffect>()!.Pause();
        _field.Battle.MarkGameOver(_field.Battle.GetAPlayer, _field.Battle.GetBPlayer);
        // The battle is over, so from here on the game's own time counts. The effect was paused
        // after one second and has one left: it is there after 0.8 and gone after 1.2.
        fx.GetComponent<FxEffect>()!.PlayOut();
        _field.Game.Run(0.8f);
        Assert.True(fx.ActiveInHierarchy);
        _field.Game.Run(0.4f);
        Assert.False(fx.ActiveInHierarchy);
    }

    [Fact]
    public void An_aura_without_a_fighter_ends_at_once()
    {
        // Without a fighter there is still an object, only not an active one. An unknown id or
        // type gives null instead.
        Assert.False(Show("fx_id", "buff_up")!.ActiveInHierarchy);
        Assert.Null(Show("fx_id", "nothing"));
        Assert.Null(Show("fx_id", "buff_up", "type", "fly_chain"));
        // These errors belong to the calls above.
        _field.Game.ExpectErrors("fail to find bone", "fail to find fx type");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(4)]
    public void What_circles_keeps_its_distance(int coordinates)
    {
        SceneObject fx = Show("fx_id", "leaves_round", "src_object", _field.A(), "surround_radius", 2f, "surround_speed", 90f, "surround_coor", coordinates)!;
        // Taken once, as the fighter does not move during the test.
        Vector3 centre = _field.A().GetAnimationController()!.CheckFindAttach("Attach_Center")!.Position;
        HashSet<Vector3> places = new HashSet<Vector3>();
        for (int i = 0; i < 60; i++)
        {
            _field.Battle.StepOnce();
            places.Add(fx.Position);
            // The first six steps are left out. After them the distance may differ from the radius
            // of 2, but must stay between 0.5 and 3.1.
            if (i > 5) Assert.InRange(Vector3.Distance(fx.Position, centre), 0.5f, 3.1f);
        }
        // An effect that stood still at the right distance would pass the check above; different
        // places prove that it moves.
        Assert.True(places.Count > 50);
    }

    /// <summary>Whoever waits for a beam is told when it ends, also when it never began.</summary>
    [Fact]
    public void A_beam_tells_its_hit_when_it_ends()
    {
        Show("fx_id", "lightning_chain", "src_object", _field.A(), "target_object", _field.B(), "keep_time", 0.5f);
        // 0.4 of the 0.5 seconds are over, so nobody has been told. After 0.7 both calls have
        // come, the hit before the end.
        _field.Battle.Run(0.4f);
        Assert.Empty(_told);
        _field.Battle.Run(0.3f);
        Assert.Equal(["hit", "over"], _told);

        // Without a target no beam begins, and both calls come at once, with no time passing.
        Show("fx_id", "lightning_chain", "src_object", _field.A());
        Assert.Equal(["hit", "over", "hit", "over"], _told);
    }

    /// <summary>Used again, it would shine in the dark on somebody whom a great skill holds.</summary>
    [Fact]
    public void What_hung_on_a_shining_fighter_does_not_shine_on_the_next()
    {
        World.Current.Visuals.AreDrawn = true;
        FxEffect first = Show("fx_id", "buff_up", "src_object", _field.A())!.GetComponent<FxEffect>()!;
        // Kept to recognise the same object later, when another effect has taken it over.
        SceneObject picture = first.fxObject!;
        _field.A().SetOverlay(true);
        Assert.Contains(picture.GetComponentsInChildren<Renderer>(), static part => part.IsOverlay);
        FxBuilder.DestroyFxEffect(first);
        // The second effect must use the very same picture, or the check for the overlay would
        // prove nothing.
        Assert.Same(picture, Show("fx_id", "buff_up", "src_object", _field.B())!.GetComponent<FxEffect>()!.fxObject);
        Assert.DoesNotContain(picture.GetComponentsInChildren<Renderer>(), static part => part.IsOverlay);
    }

    [Fact]
    public void A_tint_ends_with_its_effect()
    {
        SceneObject fx = Show("fx_id", "angry_red", "src_object", _field.A(), "color1", "255.0.0")!;
        Dravo.Engine.Material skin = _field.A().GetComponentInChildren<Model>()!.Material;
        // Parts from 0 to 255 become 0 to 1, and the colour is opaque.
        Assert.Equal(new Vector4(1, 0, 0, 1), skin.GetColour("_Color"));
        // Ended by its uid here; the other tests hand over the effect itself.
        FxBuilder.DestroyFxEffect(fx.GetComponent<FxEffect>()!.uid);
        Assert.Equal(new Vector4(0.5f), skin.GetColour("_Color"));
    }

    [Fact]
    public void Who_is_tinted_twice_stays_so_until_both_are_over()
    {
        SceneObject[] tints = [.. new[] { "255.0.0", "0.0.255" }.Select(colour => Show("fx_id", "angry_red", "src_object", _field.A(), "color1", colour)!)];
        Dravo.Engine.Material skin = _field.A().GetComponentInChildren<Model>()!.Material;
        // The later, blue one ends first, and the red one below it shows again. Only after both
        // are over is the skin's own colour back.
        FxBuilder.DestroyFxEffect(tints[1].GetComponent<FxEffect>()!);
        Assert.Equal(new Vector4(1, 0, 0, 1), skin.GetColour("_Color"));
        FxBuilder.DestroyFxEffect(tints[0].GetComponent<FxEffect>()!);
        Assert.Equal(new Vector4(0.5f), skin.GetColour("_Color"));
    }

    /// <summary>Whichever of two covers ends first, the fighter gets his own looks back.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_bodys_own_material_comes_back_last(bool olderFirst)
    {
        Model body = _field.A().GetComponentInChildren<Model>()!;
        // Remembered before any cover, to be compared as the same object at the end and not just
        // by name.
        Dravo.Engine.Material own = body.SharedMaterial;
        SceneObject[] covers = [.. new[] { "skin/ice", "skin/stone" }.Select(skin =>
            Show("fx_id", "angry_red", "type", "material", "src_object", _field.A(), "material", skin)!)];
        // The later cover lies on top.
        Assert.Equal("stone", body.SharedMaterial.Name);
        FxBuilder.DestroyFxEffect(covers[olderFirst ? 0 : 1].GetComponent<FxEffect>()!);
        // When the ice below ends first, the stone stays. When the stone ends first, the ice shows
        // again, not yet the body's own material.
        Assert.Equal(olderFirst ? "stone" : "ice", body.SharedMaterial.Name);
        FxBuilder.DestroyFxEffect(covers[olderFirst ? 1 : 0].GetComponent<FxEffect>()!);
        Assert.Same(own, body.SharedMaterial);
    }

    [Fact]
    public void Resources_of_a_chain_of_effects_are_named_once()
    {
        Dictionary<string, WaitForLoadLevel.enProloadTypes> wanted = new Dictionary<string, WaitForLoadLevel.enProloadTypes>();
        // Adds to the dictionary it is given, with the path of a resource as key and its kind as
        // value. The arrow brings its sound along.
        FxEffect.GetPreLoadResource("arrow", wanted);
        Assert.Equal(WaitForLoadLevel.enProloadTypes.Template, wanted["effects/arrow"]);
        Assert.Equal(WaitForLoadLevel.enProloadTypes.Audio, wanted["sound/battle_bow"]);
    }

    /// <summary>
    /// Takes names and values in turn. Gives back null when the builder makes no effect, so callers
    /// that expect one use "!".
    /// </summary>
    private SceneObject? Show(params object?[] parameters)
    {
        JsonTree ps = JsonTree.Create(parameters);
        // Set before the effect is created, because a beam without a target calls back during its
        // creation.
        ps.SetEventCallback("on_hit", _ => _told.Add("hit"));
        ps.SetEventCallback("on_over", _ => _told.Add("over"));
        return FxBuilder.instance.CreateFxEffect(ps, false);
    }
}
