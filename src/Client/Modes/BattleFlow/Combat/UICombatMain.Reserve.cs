namespace Dravo.Client;

/// <summary>
/// The heroes who wait below the field. One is called by dragging him to a place, or by touching him and then the place; free
/// places light up meanwhile, and letting go below the field takes nothing.
/// </summary>
public sealed partial class UICombatMain
{
    /// <summary>Time for the hero to arrive before the row closes up.</summary>
    private const float RefillTime = 0.2f;

    private static readonly Vector2 s_raised = new(0, -40);

    private string m_selectHeroID = "";
    private bool m_bSelected;

    private static bool IsInReserve => Touch.Current is not { } touch || touch.Position.Y < EndlessPlaces.ReserveHeight * World.Current.Screen.Height;

    private void FillReserve()
    {
        if (Watch is not { } battle) return;
        (m_selectHeroID, m_bSelected) = ("", false);
        EndlessPlaces.HideMarks();
        xWidget<XList>("prepareHero")!.Resize(0);
        RefreshReserve();
    }

    /// <summary>Those who wait keep their places; the row closes up behind whoever has gone, and the next one comes at its end.</summary>
    private void RefreshReserve()
    {
        if (Watch is not { } battle) return;
        XList row = xWidget<XList>("prepareHero")!;
        for (int i = row.count - 1; i >= 0; i--)
            if (!battle.battle_heros.Exists(hero => hero.As<HeroRecord>().Id == row[i].Object.Name)) row.RemoveElementBySceneObject(row[i].Object);
        foreach (HeroRecord hero in battle.battle_heros.Where(hero => row.All(box => box.Object.Name != hero.As<HeroRecord>().Id)).Take(ReservePlaces - row.count).ToList())
            BindReserve(row.AddElement()!.Object, hero, battle);
        row.Layout(isDepthRecursive: true);
        xLabel("endless_num/num")!.Text = WidgetEx.Share(battle.battle_heros.Count, battle.heros_totalNum);
    }

    private const int ReservePlaces = 7;

    private void BindReserve(SceneObject element, HeroRecord hero, EndlessBattleState battle)
    {
        string id = hero.Id;
        element.Name = id;
        StartRoutine(battle.PrepareHero(hero));
        XActiveSkillButton face = element.GetComponentInChildren<XActiveSkillButton>()!;
        face.SetSkill(hero);
        face.ForceSetHpBar(1, false);
        TouchEvents touches = TouchEvents.Of(element.GetComponentInChildren<XViewBox>()!.Object);
        touches.Click = _ => Guard.Run(() => OnClickReserve(id));
        touches.Select = (_, isOn) => Guard.Run(() => OnSelectReserve(isOn));
        touches.Drag = (_, _) => Guard.Run(() => OnDragReserve(id));
        touches.DragEnd = _ => Guard.Run(OnDropReserve);
    }

    /// <summary>Touching him calls him to the place that is touched next, if he may come.</summary>
    private void OnClickReserve(string id)
    {
        if (Watch is not { } battle) return;
        bool isLowered = m_bSelected && m_selectHeroID == id;
        Choose(isLowered ? "" : id);
        if (isLowered) return;
        if (battle.WhyNot() is { } reason)
        {
            Choose("");
            UIMgr.instance.ShowMessage(reason);
            return;
        }
        m_bSelected = true;
        EndlessPlaces.ShowMarks(battle);
    }

    private void OnSelectReserve(bool isOn)
    {
        if (isOn || !m_bSelected || m_selectHeroID.Length == 0 || IsInReserve) return;
        // Whoever presses a button means what it does, and not the place behind it.
        if (Touch.Current?.Hovered != topFrame) Choose("");
        else if (Watch is { } battle && PlaceUnderTouch(battle) is { } place) Call(battle, m_selectHeroID, place.X, place.Z);
    }

    private void OnDragReserve(string id)
    {
        // Who has just gone leaves his face behind for a moment; it would vanish under the finger.
        if (Watch is not { } battle || battle.GetPrepareHero(id) is not { } fighter) return;
        if (m_selectHeroID != id) Choose(id);
        m_bSelected = false;
        EndlessPlaces.ShowMarks(battle);
        (int X, int Z)? place = IsInReserve ? null : PlaceUnderTouch(battle);
        fighter.SetActive(place is not null);
        if (place is { } at) fighter.Position = GridManager.instance.GetGridCenter(at.X, at.Z);
    }

    private void OnDropReserve()
    {
        if (Watch is not { } battle || m_selectHeroID.Length == 0) return;
        if (!IsInReserve && PlaceUnderTouch(battle) is { } place) Call(battle, m_selectHeroID, place.X, place.Z);
        else
        {
            battle.GetPrepareHero(m_selectHeroID)?.SetActive(false);
            Choose("");
        }
    }

    private void Call(EndlessBattleState battle, string id, int x, int z)
    {
        battle.EnterHero(id, x, z, _ => UpdateEndlessHerosHP());
        battle.GetPrepareHero(id)?.SetActive(false);
        Choose("");
        DelayCall(RefillTime, _ => RefreshReserve());
        __update_energy();
    }

    /// <summary>The free place that is nearest to what the player touches; none beside the field or when all are taken.</summary>
    private static (int X, int Z)? PlaceUnderTouch(EndlessBattleState battle)
    {
        if (GlobalManager.mainCamera is not { } camera || Touch.Current is not { } touch
            || GlobalManager.RaycastTerrain(camera.ScreenPointToRay(touch.Position), out RayHit hit) is null) return null;
        GridManager.instance.GetGridXZ(hit.Point, out int x, out int z);
        (x, z) = EndlessPlaces.ClampToGuard(battle, x, z);
        return EndlessPlaces.CheckHeroXZ(battle.m_hero_xz, x, z, out x, out z) ? (x, z) : null;
    }

    /// <summary>Raises the chosen face and lowers all others.</summary>
    private void Choose(string id)
    {
        (m_selectHeroID, m_bSelected) = (id, false);
        foreach (Widget box in xWidget<XList>("prepareHero")!)
        {
            Widget body = box.GetWidget<Widget>("Body")!;
            body.Shift = box.Object.Name == id ? s_raised : default;
            body.InvalidateLayout();
            KeepInReach(box, isRaised: box.Object.Name == id);
        }
        if (id.Length == 0) EndlessPlaces.HideMarks();
    }

    /// <summary>Whoever has touched a face and pulls next still holds the mouse where the face lay.</summary>
    private static void KeepInReach(Widget box, bool isRaised)
    {
        TouchArea area = box.Object.GetComponentInChildren<XViewBox>()!.Object.GetComponent<TouchArea>()!;
        area.FollowsWidget = !isRaised;
        if (!isRaised) return;
        area.FitToWidget();
        area.Center += s_raised / 2;
        area.Size -= s_raised;
    }
}
