/*
 * Sets up a real battle between side a and side b without a server, for tests that need exact
 * numbers. The constructor builds both teams through Side, starts the battle and clears the
 * recorded avatar lines; fighters are then found by uid, such as a0 or b1. Tests usually call
 * Still first, move fighters with Place, and let time pass through Battle or Game. The game, the
 * battle view and the grid are shared through statics, so a Field has to be disposed before the
 * next one starts.
 */
namespace Dravo.Tests.Battle;

/// <summary>A battle of plain fighters whose every number the test gives; nobody acts until the test lets time pass.</summary>
internal sealed class Field : IDisposable
{
    /// <summary>
    /// Initializers run in textual order, so the recording avatars are in use before Game is
    /// created and before the constructor's body can replace the view.
    /// </summary>
    private readonly IDisposable _eyes = RecordingAvatar.Use();

    public Field(
        int a = 1, int b = 1, JsonTree? cp = null, bool canFreeze = false, Action<JsonTree>? change = null, bool isRecorded = false,
        JsonTree? carried = null, bool isWatched = false)
    {
        if (isWatched)
        {
            HeadlessBattle.View = new BareBattleView();
            Game.Step(); // the camera starts
        }
        JsonTree ps = HeadlessBattle.Between(Side("a", a, cp, change), Side("b", b, cp, change), limit: 0);
        ps.SetString("scene_name", ""); // flat ground, where the cells are counted from
        ps.SetBool("need_record", isRecorded);
        ps.SetSubJsonTree("hero_state", carried);
        Battle = HeadlessBattle.Start(ps, canFreeze);
        // Drops what the start of the battle wrote, so that tests find only lines of their own
        // making.
        RecordingAvatar.Lines.Clear();
    }

    public GameDriver Game { get; } = new();

    public FieldBattleState Battle { get; }

    public GridManager Grid => GridManager.instance;

    public SceneObject A(int i = 0) => Battle.GetHeroByUID($"a{i}")!;

    public SceneObject B(int i = 0) => Battle.GetHeroByUID($"b{i}")!;

    /// <summary>
    /// Setting the position alone would leave the grid with the old cell, so the standing place is
    /// entered as well.
    /// </summary>
    public void Place(SceneObject fighter, int column, int row)
    {
        fighter.Position = Cell(column, row);
        Grid.SetStandPos(fighter);
    }

    /// <summary>Counted from the reference cell.</summary>
    public Vector3 Cell(int column, int row) => Grid.GetGridCenter(Grid.GetRefPosGX() + column, Grid.GetRefPosGZ() + row);

    /// <summary>
    /// The inverse of Cell: what Place was given comes back.
    /// </summary>
    public (int Column, int Row) CellOf(SceneObject fighter)
    {
        Grid.GetGridXZ(fighter, out int x, out int z);
        return (x - Grid.GetRefPosGX(), z - Grid.GetRefPosGZ());
    }

    /// <summary>A blow of a fixed amount, with all that effects make of it.</summary>
    public DamageCalResult Hit(SceneObject by, SceneObject target, int amount, DAMAGE_TYPE type = DAMAGE_TYPE.PHYSICAL_ATTACK) =>
        CombatController.DoDamage(target, new DamageContext
        {
            attacker = by,
            attackerUID = by.GetPropController()!.GetString("uid"),
            attacker_cp = by.GetCombatController()!.GetCombatProps(),
            camp = by.GetCombatController()!.camp,
            damageType = type,
            directDmgValue = amount,
        }, 1);

    /// <summary>Nobody of either side decides anything from now on; effects and states run.</summary>
    public Field Still()
    {
        // Reaches only the fighters present now; one who joins later needs Quieten of his own.
        foreach (SceneObject fighter in Battle.GetAllHeros()) Quieten(fighter);
        return this;
    }

    public static void Quieten(SceneObject fighter)
    {
        fighter.GetBehaviorController()!.SetAutoUseSkill(false);
        fighter.GetBehaviorController()!.SetNoMove(true);
    }

    public void Dispose()
    {
        // Undone in the reverse order of creation.
        Game.Dispose();
        _eyes.Dispose();
    }

    private static JsonTree Side(string name, int count, JsonTree? cp, Action<JsonTree>? change)
    {
        JsonTree team = new JsonTree();
        for (int i = 0; i < count; i++)
        {
            JsonTree numbers = JsonTree.Create("max_hp", 1000, "max_rage", 1000, "attack", 100, "move_speed", 100);
            if (cp is not null) numbers.Merge(cp);
            JsonTree fighter = JsonTree.Create(
                "id", "100", "uid", $"{name}{i}", "level", 1, "formation_row", 1, "formation_col", i, "n_cp", numbers,
                "skill", JsonTree.Create("1001", JsonTree.Create("skill_id", "1001", "usable", true, "level", 1)));
            // Runs last, on the finished tree of each fighter on both sides, so it can replace
            // anything set above, even the id. A test that means one fighter has to check the uid.
            change?.Invoke(fighter);
            team[$"{name}{i}"] = fighter;
        }
        return JsonTree.Create("uid", name, "name", name, "level", 1, "team", team);
    }
}
