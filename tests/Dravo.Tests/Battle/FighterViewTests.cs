/*
 * Tests what the player sees of a battle: bars, floating texts, fading bodies, leaps, shots,
 * effect pictures and the dimmed screen. Most tests open a Field with isWatched, so that real
 * views stand in place of the recording ones, still the fighters and step the game frame by frame.
 * A fighter's Position belongs to the rules of the battle, while his body may be drawn beside it;
 * Aside, SeenPlace and FighterBody.Place tell where he is seen. Many checks set one against the
 * other. Strike, HudOf, BarOf and Texts are the helpers for this.
 */
using Dravo.Engine.Figures;

namespace Dravo.Tests.Battle;

/// <summary>What one sees of a fighter besides its body.</summary>
[Collection("client")]
public sealed class FighterViewTests
{
    /// <summary>
    /// Searches the labels anew each time it is enumerated, so a result that has to outlast further
    /// steps must be copied.
    /// </summary>
    private static IEnumerable<Label> Texts => GlobalManager.hudRoot.GetComponentsInChildren<Label>().Where(static l => l.Name.StartsWith("flow_"));

    [Theory]
    [InlineData(0f, "attack")]
    [InlineData(0.15f, "attack +15%")]
    [InlineData(1f, "attack +100%")]
    [InlineData(1.5f, "attack +1")]
    [InlineData(-3.7f, "attack -3")]
    [InlineData(1_000_000f, "attack MAX")]
    public void Shares_are_told_as_percentages_and_other_numbers_whole(float value, string expected)
    {
        using Field field = new(isWatched: true);
        // Up to 1 a value counts as a share, so 1 becomes +100%. Above that the fraction is cut
        // off towards zero, 1.5 to +1 and -3.7 to -3, and 0 leaves the name alone.
        field.A().GetAvatarController()!.FlowBuffText("attack", true, "", value, 0);
        Assert.Equal(expected.Replace("attack", Localization.Get("attack")), Assert.Single(Texts).Text);
    }

    [Fact]
    public void A_blow_shows_the_health_bar_which_hides_again()
    {
        using Field field = new Field(isWatched: true).Still();
        SceneObject fighter = field.B();
        XMultiSmoothSlideBar bar = BarOf(fighter);
        Assert.False(bar.Object.ActiveSelf);

        // 250 of 1000 HP, which the slider has to show as 0.25.
        fighter.GetPropController()!.SetInt("hp", 250, fireEvent: true);
        fighter.GetAvatarController()!.ShowCombatBloodBar(0.2f);
        Assert.True(bar.Object.ActiveSelf);
        // Well past the 0.2 seconds asked for. The bar is hidden by then, so its slider is found
        // only with includeInactive.
        field.Game.Run(1.2f);
        Assert.Equal(0.25f, bar.Object.GetComponentInChildren<Slider>(includeInactive: true)!.Value, 2);
        Assert.False(bar.Object.ActiveSelf);
        Assert.Equal(Dravo.Engine.Style.BarHue.Enemy, bar.Object.GetComponentInChildren<Slider>(includeInactive: true)!.Hue);
    }

    [Fact]
    public void Who_rises_while_he_fades_is_seen_again()
    {
        using Field field = new Field(a: 2, isWatched: true).Still();
        Model body = field.A().GetComponentInChildren<Model>()!;
        string shader = body.Material.Shader;
        field.A().GetBehaviorController()!.OnDeath(field.B());
        // The fade swaps the shader at some moment after death. The loop waits for that moment, at
        // most 300 frames, and the next check fails if it never came.
        for (int i = 0; i < 300 && body.Material.Shader == shader; i++) field.Game.Step();
        Assert.NotEqual(shader, body.Material.Shader);
        field.Game.Run(1);
        // Rises one second into the fade. The material has to get its old shader back and the body
        // has to be enabled, or he would fight on unseen.
        field.B().Put(field.A(), "Reborn", "base_value_added", 0.5f);
        field.Game.Run(4);
        Assert.False(field.A().IsDead());
        Assert.True(body.Enabled);
        Assert.Equal(shader, body.Material.Shader);
    }

    [Fact]
    public void Neighbours_make_room_in_the_picture_and_stay_in_their_cells()
    {
        using Field field = new Field(a: 2, isWatched: true).Still();
        // Both get the very same cell, so any distance between them in the picture comes from
        // drawing alone.
        for (int i = 0; i < 2; i++) field.Place(field.A(i), 0, 3);
        Vector3 place = field.A().Position;
        field.Game.Run(2);
        Assert.Equal(place, field.A().Position);
        Assert.True(Vector3.Distance(Aside(field.A()), Aside(field.A(1))) > 0.9f);
    }

    [Fact]
    public void Beasts_are_drawn_behind_those_who_fight_them()
    {
        const string Ogre = "210";
        using Field field = new Field(isWatched: true, change: static fighter =>
        {
            if (fighter.GetString("uid") == "b0") fighter.SetString("id", Ogre);
        }).Still();
        foreach (SceneObject fighter in field.Battle.GetAllHeros()) field.Place(fighter, 0, 3);
        field.Game.Run(2);
        // Leads from where the beast is seen to where a0 is seen. Both stand in one cell, so the
        // positions cancel out and only the drawn offsets remain.
        Vector3 way = field.A().Position + Aside(field.A()) - field.B().Position - Aside(field.B());
        Assert.True(Vector3.Dot(way, field.Grid.GetRightDirection()) > 2);
        Assert.True(Vector3.Dot(way, field.Grid.GetForwardDirection()) <= 0); // everybody on his own side
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Whoever_stands_behind_a_rider_is_seen_beside_him(int riding)
    {
        using Field field = new Field(a: 2, isWatched: true, change: fighter =>
        {
            if (fighter.GetString("uid") == $"a{riding}") fighter.SetString("ride_path", "ridge_drake");
        }).Still();
        int row = field.CellOf(field.A()).Row;
        field.Place(field.A(riding), 0, row);
        // One column behind the rider, where the mount's body could cover him. The theory swaps
        // the roles, so neither fighter is favoured by his place in the team.
        field.Place(field.A(1 - riding), -1, row);
        field.Game.Run(3);
        FighterBody rider = field.A(riding).GetComponent<FighterBody>()!;
        // Half the rider's length as it appears on the screen. Measuring the gap in this unit
        // keeps the check free of the camera's distance: at least one half length apart, at most
        // nine.
        float place = Seen(rider.Place), length = MathF.Abs(Seen(rider.Place + field.Grid.GetForwardDirection() * rider.HalfLength) - place);
        Assert.InRange(MathF.Abs(Seen(field.A(1 - riding).GetComponent<FighterBody>()!.Place) - place) / length, 1, 9);

        static float Seen(Vector3 place) => GlobalManager.mainCamera!.WorldToViewport(place).X;
    }

    [Fact]
    public void A_shot_ends_on_the_body_that_one_sees()
    {
        const string Ogre = "210"; // drawn at the far edge of the road
        using Field field = new Field(isWatched: true, change: static fighter =>
        {
            if (fighter.GetString("uid") == "b0") fighter.SetString("id", Ogre);
        }).Still();
        field.Game.Run(2);
        // Brings the puppets up to date without letting time pass, before the chest is read from
        // one.
        field.Game.World.Visuals.Advance(0);
        // Puppets use the other handedness, so the point is flipped before it is compared with
        // places in the scene.
        Vector3 chest = Handedness.Flip(field.B().GetComponentInChildren<Model>()!.Puppet.Find(AttachPoint.HitPoint).Translation);
        FxHelper.CreateAttackFx(field.A(), "", "arrow", field.B(), Vector3.Zero, null, null, null);
        FxEffect shot = FxBuilder.instance.fxs.Single(static fx => fx is FlightFxEffect);
        Vector3 seen = default;
        // Notes the place before each step, so that seen keeps the last one the shot had while it
        // was still flying.
        for (; shot.State == FxEffect.STATE.INITED; field.Game.Step()) seen = shot.Object.Position;
        Assert.InRange(Vector3.Distance(seen, chest), 0, 1);
    }

    [Fact]
    public void What_falls_onto_somebody_who_leaps_lands_where_one_sees_him()
    {
        using Field field = new Field(isWatched: true).Still();
        // Four columns and four rows away from a0, so that the leap leads well away from home.
        field.Place(field.B(), 4, field.CellOf(field.A()).Row + 4);
        field.Game.Run(2);
        FighterBody victim = field.B().GetComponent<FighterBody>()!;
        victim.Body!.Animation!.Play("Attack1");
        victim.LeapAt(field.A());
        Vector3 home = victim.Home;
        BattleNews.Show(JsonTree.Create("fx_id", "anchor", "sender", field.A(), "src_pos", field.B().Position, "height", 7f, "speed", 20f, "over_object", field.B()));
        FxEffect anchor = FxBuilder.instance.fxs.Single(static fx => fx is FlightFxEffect);
        (Vector3 seen, Vector3 place) = (default, default);
        // Both places are taken in the same frame, because the victim is still moving while the
        // anchor falls.
        for (; anchor.State == FxEffect.STATE.INITED; field.Game.Step()) (seen, place) = (anchor.Object.Position, victim.Place);
        // Without a real leap the next check would prove nothing: an anchor that falls on the home
        // cell would pass it too.
        Assert.True(Flat(place - home) > 1);
        Assert.InRange(Flat(seen - place), 0, 0.5f);

        // Leaves out the height, since the anchor comes from above and only the spot on the ground
        // matters.
        static float Flat(Vector3 way) => new Vector2(way.X, way.Z).Length();
    }

    [Fact]
    public void Whoever_strikes_several_at_once_has_all_of_them_before_him()
    {
        using Field field = new Field(b: 3, isWatched: true).Still();
        field.Place(field.A(), 0, 3);
        // Gives the cells (-1, 8), (0, 5) and (1, 8): one foe close by and two farther back. A
        // striker drawn beyond the nearest one would still have to be before the others.
        for (int i = 0; i < 3; i++) field.Place(field.B(i), i - 1, i == 1 ? 5 : 8);
        field.Game.Run(2);
        SceneObject[] foes = [field.B(), field.B(1), field.B(2)];
        Strike(field, field.A(), 0.4f, foes);
        Assert.All(foes, foe => Assert.True(Onwards(field.A(), foe) > 0));
    }

    [Fact]
    public void Two_who_leap_at_each_other_stay_each_on_his_own_side()
    {
        using Field field = new Field(b: 2, isWatched: true).Still();
        field.Place(field.A(), 0, 5);
        field.Place(field.B(), 0, 6);
        field.Place(field.B(1), 0, -5);
        field.Game.Run(2);
        Strike(field, field.A(), 0.4f, field.B(1)); // that is behind him
        // Strikes back 0.4 seconds after a0 set out for the foe behind him, and a0 strikes again
        // 0.2 seconds later, so the leaps overlap. Even then a0 has to end up on the left of b0.
        Strike(field, field.B(), 0.2f, field.A());
        Strike(field, field.A(), 0.4f, field.B());
        Assert.True(Onwards(field.A(), field.B()) > 0);
    }

    [Fact]
    public void Whoever_is_taken_home_after_his_blow_is_seen_at_his_victim_for_as_long_as_the_blow()
    {
        using Field field = new Field(isWatched: true).Still();
        field.Place(field.A(), 0, 3);
        field.Place(field.B(), 0, 12);
        Vector3 home = field.A().Position;
        field.Game.Run(1);
        FighterBody striker = field.A().GetComponent<FighterBody>()!;
        striker.LeapAt(field.B());
        Vector3 before = field.B().Position - field.Grid.GetForwardDirection();
        MoveController.Teleport(field.A(), before, field.B());
        field.Game.Run(0.2f);
        // The rules take him home after only 0.2 seconds. His Position follows at once, but the
        // picture has to stay near the victim until the blow is done.
        MoveController.Teleport(field.A(), home, field.B());
        field.Game.Run(0.3f);
        Assert.Equal(home, field.A().Position);
        Assert.InRange(Vector3.Distance(striker.Place, before), 0, 1.5f);
        // 1.2 seconds after the leap began, the body is back at its own home.
        field.Game.Run(0.7f);
        Assert.InRange(Vector3.Distance(striker.Place, striker.Home), 0, 0.01f);
    }

    [Fact]
    public void Nobody_sinks_into_the_ground_while_the_battle_stands_still()
    {
        using Field field = new Field(isWatched: true).Still();
        AvatarController view = field.A().GetComponent<AvatarController>()!;
        view.FadeOut(2);
        field.Game.Run(0.3f);
        view.Pause();
        // While he fades, the body sinks through the vertical part of its drawn offset; his
        // Position doesn't show it.
        float depth = Aside(field.A()).Y;
        field.Game.Run(0.3f);
        Assert.Equal(depth, Aside(field.A()).Y, 3);
        view.Resume();
        field.Game.Run(0.3f);
        // Sinking goes on after the pause, so the pause held the fade and did not end it.
        Assert.True(Aside(field.A()).Y < depth - 0.1f);
    }

    [Fact]
    public void Two_blows_hold_one_wish_to_stand_out()
    {
        using Field field = new Field(isWatched: true).Still();
        IAvatarController view = field.A().GetAvatarController()!;
        Renderer body = field.A().GetComponentInChildren<Model>()!;
        view.ShowBeHitFlash();
        field.Game.Run(0.1f);
        // Starts while the first flash is still running. When both are over the body must not stay
        // an overlay, as it would if each flash added a wish and only one were taken back.
        view.ShowBeHitFlash();
        Assert.True(body.IsOverlay);
        field.Game.Run(2);
        Assert.False(body.IsOverlay);
        // Taking back a wish that nobody holds must not count as a debt; otherwise the next
        // SetOverlay(true) would only make up for it and show nothing.
        view.SetOverlay(false);
        view.SetOverlay(true);
        Assert.True(body.IsOverlay);
    }

    [Fact]
    public void Texts_wait_for_their_turn_rise_and_make_room_for_newer_ones()
    {
        using Field field = new Field(isWatched: true).Still();
        IAvatarController view = field.A().GetAvatarController()!;
        view.FlowText("old", "flow_enemy_dmg", "red", 26, 0);
        view.FlowText("new", "flow_enemy_dmg", "", 26, 0);
        view.FlowText("late", "flow_enemy_dmg", "", 26, 0.5f);
        field.Game.Run(0.3f);
        // Found while all three exist and kept, since the later checks follow the same labels.
        Label old = Texts.Single(l => l.Text == "old"), newer = Texts.Single(l => l.Text == "new"), late = Texts.Single(l => l.Text == "late");
        // The older text is pushed up by at least the height of the newer one, less a pixel for
        // rounding.
        Assert.True(old.Object.LocalPosition.Y >= newer.Object.LocalPosition.Y + newer.Height - 1);
        // 0.3 seconds have passed of its delay of 0.5, so it exists already but is shrunk to
        // almost nothing. At 0.7 seconds it has grown.
        Assert.True(late.Object.LocalScale.X < 0.01f);
        field.Game.Run(0.4f);
        Assert.True(late.Object.LocalScale.X > 0.5f);
        field.Game.Run(3);
        Assert.Empty(Texts);

        // The pooled label was red before.
        view.FlowText("plain", "flow_enemy_dmg", "", 26, 0);
        Assert.Equal(SkiaSharp.SKColors.White, Assert.Single(Texts).Colour);
    }

    [Fact]
    public void Texts_of_fighters_in_a_crowd_can_all_be_read()
    {
        using Field field = new Field(a: 3, isWatched: true).Still();
        // Three neighbouring rows of one column, so that the texts would cover each other if each
        // fighter looked only after his own.
        for (int i = 0; i < 3; i++) field.Place(field.A(i), 0, i);
        for (int round = 0; round < 2; round++)
        {
            // The sizes are 26, 32 and 38, so labels of unequal height and width have to make room
            // for each other.
            for (int i = 0; i < 3; i++) field.A(i).GetAvatarController()!.FlowText("-1234", "flow_enemy_dmg", "", 26 + i * 6, 0);
            field.Game.Run(0.25f);
        }
        Label[] texts = [.. Texts];
        Assert.Equal(6, texts.Length);
        foreach (Label a in texts)
            foreach (Label b in texts)
                Assert.True(a == b || !Overlap(a, b), $"{a.Object.LocalPosition} and {b.Object.LocalPosition}");

        // A pixel of rounding is no overlap.
        static bool Overlap(Label a, Label b)
        {
            Vector3 way = Vector3.Abs(a.Object.LocalPosition - b.Object.LocalPosition);
            // A label reaches upwards from its position, so the height of the lower one decides
            // whether the upper one is clear. Sideways it reaches half its width to both sides.
            float lower = a.Object.LocalPosition.Y < b.Object.LocalPosition.Y ? a.Height : b.Height;
            return way.X < (a.Width + b.Width) / 2 - 1 && way.Y < lower - 1;
        }
    }

    /// <summary>What takes hold in the midst of a great skill begins its time afterwards.</summary>
    [Fact]
    public void Roots_are_seen_for_as_long_as_they_hold_and_not_on_the_fallen()
    {
        using Field field = new Field(a: 2, canFreeze: true, isWatched: true).Still();
        SceneObject fighter = field.A();
        // Time for the effect stands still from here until the skill is reported over. It has to
        // take hold meanwhile, hence the forced update below.
        CombatFreezeManager.instance!.NotifyUseRageSkill("a0");
        XEffect roots = field.B().Put(fighter, "NoMove", "keep_time", 1f, "fx_id", "roots_on");
        fighter.GetEffectController()!.__UpdateStateImmediately();
        // Twice the keep_time. If this counted, the roots would be over before the loop begins.
        field.Game.Run(2);
        CombatFreezeManager.instance!.NotifyUseRageSkillOver("a0");
        // Compared in each of the 100 frames, so the picture may neither vanish early nor linger
        // after the effect has stopped.
        for (int i = 0; i < 100; i++, field.Game.Step()) Assert.Equal(!roots.IsStopped(), AreSeen());
        Assert.True(roots.IsStopped());

        roots = field.B().Put(fighter, "NoMove", "keep_time", 3f, "fx_id", "roots_on");
        field.Game.Run(0.3f);
        // Death alone leaves the picture standing; it goes when the effects are removed.
        fighter.GetBehaviorController()!.OnDeath(field.B());
        Assert.True(AreSeen());
        fighter.GetEffectController()!.RemoveAllEffect();
        Assert.False(AreSeen());

        static bool AreSeen() => FxBuilder.instance.fxs.Any(static fx => fx.State == FxEffect.STATE.INITED && fx.fx_id == "roots_on");
    }

    [Fact]
    public void An_effect_is_forgotten_with_its_end_though_its_object_serves_another()
    {
        using Field field = new Field(isWatched: true).Still();
        IAvatarController view = field.A().GetAvatarController()!;
        // Any row of type "attach" will do, so the test doesn't hang on one id in the tables.
        string fx = ConfigManager.tables.Table<FxRow>().Keys.First(id => ConfigManager.tables.Row<FxRow>(id)!.Type == "attach");
        string first = view.AddFX(field.A(), "", fx, "", 0);
        FxEffect made = view.GetFx(first)!;
        made.OnPlayOver();
        Assert.Null(view.GetFx(first));

        string other = field.B().GetAvatarController()!.AddFX(field.B(), "", fx, "", 0);
        // The finished object is used again for b0. The id that a0 was given is stale now, and
        // neither that id nor clearing all of his effects may take the object from its new bearer.
        Assert.Same(made, field.B().GetAvatarController()!.GetFx(other));
        view.RemoveFX(first);
        view.RemoveAllFX();
        Assert.NotNull(field.B().GetAvatarController()!.GetFx(other));
        // Without a bearer nothing is made, and an empty id comes back.
        Assert.Equal("", view.AddFX(null, "", "", "", -1));
    }

    [Fact]
    public void Bars_stand_over_their_fighters_while_the_camera_moves()
    {
        using Field field = new(3, 3, isWatched: true);
        // The fighters aren't stilled here: they have to walk so that the camera follows them.
        field.Game.Run(1.5f);
        SceneObject fighter = field.A();
        // The fighter is seen by the main camera and his bar by the camera of the interface. Their
        // coordinates can be compared only as shares of the viewport.
        Vector3 seen = GlobalManager.mainCamera!.WorldToViewport(fighter.GetAnimationController()!.attach_top!.Position + Aside(fighter));
        Vector3 shown = GlobalManager.uiCamera.WorldToViewport(HudOf(fighter).Position);
        Assert.Equal(seen.X, shown.X, 3);
        Assert.Equal(seen.Y, shown.Y, 3);
    }

    [Fact]
    public void A_rider_has_his_bar_over_his_head_and_not_over_his_mounts()
    {
        using Field field = new(1, 1, isWatched: true, change: static fighter => fighter.SetString("ride_path", "plains_horse"));
        field.Game.Run(0.5f);
        // The mount is the model on the fighter's own object; the rider is the one below it that
        // names it as its Mount.
        Model mount = field.A().GetComponent<Model>()!, rider = field.A().GetComponentsInChildren<Model>().Single(body => body.Mount == mount);
        Vector3 bar = field.A().GetAnimationController()!.attach_top!.Position + SeenPlace.AsideOfHead(field.A());
        // Poses the puppets, so that the top of the rider's head is read from his riding pose.
        field.Game.World.Visuals.Advance(0.1f);
        Assert.InRange(bar.Y - rider.Puppet.Find(AttachPoint.Top).Translation.Y, -0.1f, 0.1f);
        Assert.StartsWith("Ride_", rider.Animation!.Current!.Name); // or his legs would be in the horse
    }

    [Fact]
    public void A_quiet_battle_makes_no_garbage()
    {
        using Field field = new Field(6, 6, isWatched: true).Still();
        // Bars shown for 1000 seconds stay up throughout, so their drawing is measured too.
        foreach (SceneObject fighter in field.Battle.GetAllHeros()) fighter.GetAvatarController()!.ShowCombatBloodBar(1000);
        // What the start of the battle allocates falls into these seconds and isn't counted; the
        // 30 frames after them may not allocate a single byte.
        field.Game.Run(3);
        World world = field.Game.World;
        Assert.Equal(0, Quiet.Bytes(() =>
        {
            for (int i = 0; i < 30; i++)
            {
                world.Step(GameDriver.Frame);
                world.Visuals.Advance(GameDriver.Frame);
            }
        }));
    }

    [Fact]
    public void Chests_fly_out_in_rings()
    {
        using Field field = new();
        List<SceneObject> chests = [.. Enumerable.Range(0, 7).Select(static i => new SceneObject($"chest{i}"))];
        int landed = 0;
        HudMgr.BatchThrow(chests, 45, 2, 5, 0.5f, () => landed++);
        field.Game.Run(0.3f);
        Assert.All(chests, static chest => Assert.True(chest.Position.Y >= 0));
        field.Game.Run(1);
        Assert.Equal(7, landed);
        // Five chests fill the first ring at distance 2, and the remaining two open the next one
        // at 4.
        Assert.Equal([2, 2, 2, 2, 2, 4, 4], chests.Select(static chest => (int)MathF.Round(chest.Position.Length())));
        Assert.Equal(-4, chests[6].Position.Z, 2);
    }

    [Fact]
    public void A_cooling_skill_empties_its_sprite_in_its_time()
    {
        using GameDriver game = new();
        XSkillCD cooling = UiTemplates.CreateFromText("<screen><sprite name=\"cd\" class=\"XSkillCD\"/></screen>", "cooling", GlobalManager.uiRoot)
            .Find("cd")!.GetComponent<XSkillCD>()!;
        game.Step();
        cooling.StartCD(4);
        game.Run(3);
        // After 3 of 4 seconds a quarter is left. The run after that ends at 4.1 seconds, just
        // past the end.
        Assert.Equal(0.25f, cooling.cd.FillAmount, 2);
        game.Run(1.1f);
        Assert.False(cooling.isColding);
    }

    /// <summary>The picture of a shot follows it; without its picture it hits all the same.</summary>
    [Fact]
    public void A_picture_decides_nothing()
    {
        using Field field = new Field(a: 1, b: 1, isWatched: true).Still();
        Flight shot = FxHelper.CreateFlyFx("arrow", field.A(), default, field.B(), default)!;
        field.Battle.Run(0.2f);
        FxEffect picture = Assert.Single(FxBuilder.instance.fxs);
        // The flight belongs to the battle and moves on its own; the picture only takes over its
        // position.
        Assert.Equal(shot.Position, picture.Object.Position);
        Assert.NotEqual(field.A().Position.Z, shot.Position.Z);
        // With the picture gone the flight must neither stop at once nor fail to arrive.
        FxBuilder.DestroyFxEffect(picture);
        Assert.False(shot.IsOver);
        field.Battle.Run(2);
        Assert.True(shot.IsOver);
    }

    [Fact]
    public void The_dark_plane_stays_before_the_camera_until_the_first_end()
    {
        using GameDriver game = new();
        game.Step();
        ScreenEffectManager.instance.ShowScreenDimmed(true);
        // Asked for twice but ended once below: a single false has to be enough, so the requests
        // aren't counted.
        ScreenEffectManager.instance.ShowScreenDimmed(true);
        SceneObject eye = GlobalManager.mainCamera!.Object, plane = GlobalManager.root.Find("DimmerPlane")!;
        eye.Position = new Vector3(3, 4, 5);
        game.Step();
        // The camera was moved after the plane was shown, so the plane must follow it and keep its
        // distance of 0.5.
        Assert.Equal(eye.Position + eye.Forward * 0.5f, plane.Position);
        ScreenEffectManager.instance.ShowScreenDimmed(false);
        Assert.False(plane.ActiveSelf);
    }

    [Fact]
    public void The_light_never_jumps_and_stays_low_between_two_rage_skills()
    {
        using GameDriver game = new();
        game.Step();
        PlaneRenderer shade = GlobalManager.root.Find("DimmerShade")!.GetComponent<PlaneRenderer>()!;
        float seen = 0;
        Dim(true, 0.5f);
        Assert.Equal(1, seen, 1e-4f);
        // The shade is still fully dark 0.2 seconds after the end of a skill. A second skill in
        // that time finds it dark, so the light doesn't flicker up in between.
        Dim(false, 0.2f);
        Assert.Equal(1, seen, 1e-4f);
        Dim(true, 0.2f);
        Dim(false, 1);
        Assert.False(shade.Object.ActiveSelf);

        void Dim(bool isDark, float seconds)
        {
            ScreenEffectManager.instance.ShowScreenDimmed(isDark);
            for (float time = 0; time < seconds; time += GameDriver.Frame)
            {
                game.Step();
                float now = shade.SharedMaterial.GetFloat("_Fade");
                // Compares the light of neighbouring frames by their ratio, so a jump in the dark
                // weighs as much as one in full light. No frame may change it by more than a
                // fifth.
                Assert.InRange(LightOf(now) / LightOf(seen), 0.8f, 1.2f);
                seen = now;
            }
        }

        float LightOf(float fade) => 1 - shade.Colour.W * fade;
    }

    /// <summary>
    /// Lets a fighter attack and leap, then runs the game for the given time. A time shorter than
    /// the blow leaves it unfinished, so the next Strike overlaps it.
    /// </summary>
    private static void Strike(Field field, SceneObject striker, float seconds, params SceneObject[] victims)
    {
        striker.GetAnimationController()!.Play("Attack1", restart: true, null);
        striker.GetComponent<FighterBody>()!.LeapAt(victims);
        field.Game.Run(seconds);
    }

    /// <summary>From where one is seen to where the other is, to the right.</summary>
    private static float Onwards(SceneObject from, SceneObject to) =>
        Vector3.Dot(SeenPlace.Of(to) - SeenPlace.Of(from), GridManager.instance.GetForwardDirection());

    /// <summary>
    /// How far the body is drawn from the fighter's Position; added to it, this gives the place
    /// where he is seen.
    /// </summary>
    private static Vector3 Aside(SceneObject fighter) => fighter.GetComponentInChildren<Model>()!.DrawnAside;

    /// <summary>
    /// Finds the element by the point it follows, since it hangs under the shared root and not
    /// under the fighter. Single throws when nothing or more than one thing follows that point.
    /// </summary>
    private static SceneObject HudOf(SceneObject fighter) =>
        GlobalManager.hudRoot.GetComponentsInChildren<UIFollowTarget>().Single(f => f.target == fighter.GetAnimationController()!.attach_top).Object;

    /// <summary>
    /// Looks among inactive objects too, because the bar is hidden until a blow shows it.
    /// </summary>
    private static XMultiSmoothSlideBar BarOf(SceneObject fighter) => HudOf(fighter).GetComponentInChildren<XMultiSmoothSlideBar>(includeInactive: true)!;
}
