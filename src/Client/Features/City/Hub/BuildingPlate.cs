namespace Dravo.Client;

/// <summary>The name over a building of the city; it follows the building as the camera turns, and leads to it.</summary>
public sealed class BuildingPlate : XUIBehaviour
{
    /// <summary>Room for the buttons at both edges of the screen.</summary>
    private const float Edge = 106;

    /// <summary>Room for the amounts at the top, and for the chat and the buttons at the bottom: whoever comes close to the city has buildings behind them.</summary>
    private const float Top = 78, Bottom = 166;

    /// <summary>The player's card with what stands below it, in the upper left corner.</summary>
    private const float CardEdge = 450, CardFoot = 190;

    /// <summary>The list of what is under way in the lower left corner: its right edge, what stands below its rows, and the height of each.</summary>
    private const float ListEdge = 344, ListFoot = 190, ListRow = 48;

    /// <summary>Rounding may bring neighbours so near.</summary>
    private const float Touching = 0.5f;

    /// <summary>So far beyond its last free place a name can't be seen any more.</summary>
    private const float FadingWay = 50;

    private static float s_listTop;

    private SceneObject? m_place;
    private (Vector3 At, Vector2 Screen, float ListTop) m_shown;

    /// <summary>Plates stand beside a list of so many rows.</summary>
    public static void MakeRoom(int rows) => s_listTop = rows == 0 ? 0 : ListFoot + rows * ListRow;

    /// <summary>One plate over each building that has a place for it.</summary>
    public static void ShowAll(SceneObject parent)
    {
        foreach (SceneObject old in parent.Children.ToArray()) XStyleMgr.DestroyWidget(old);
        SceneObject? city = GlobalManager.FindObject("/zhucheng_logic");
        foreach (CityBuildingController building in city?.GetComponentsInChildren<CityBuildingController>() ?? [])
        {
            if (!Roads.Exists(building.m_uiName)) Log.Error($"{building.Object.Name} in the city's scene leads to '{building.m_uiName}', which there isn't");
            if (building.Object.Find("name_pos") is { } place) XStyleMgr.AddWidget<BuildingPlate>(parent, "building_plate")?.Show(building, place);
        }
        if (city is not null) TownPlate.ShowAll(parent, city);
    }

    private static bool IsCameraOnItsWay => GlobalManager.mainCamera?.Object.GetComponent<CameraController>()?.current_state_name == "CityBuilding";

    public override void OnLateRenderFrameUpdate() => Follow();

    /// <summary>Takes its place over something in the city.</summary>
    public void StandAt(SceneObject place)
    {
        (m_place, m_shown) = (place, default);
        Follow();
    }

    public void LeadTo(Action place) => Object.SetListener(() =>
    {
        if (!CameraBuildingState.TakesPress()) place();
    });

    private void Show(CityBuildingController building, SceneObject place)
    {
        (m_place, m_shown) = (place, default);
        Object.Name = building.m_uiName; // the guide points at it
        xLabel("name")!.SetTextKey(Roads.NameOf(building.m_uiName));
        xSubObject("lock")!.SetActive(Roads.IsClosed(building.m_uiName));
        LeadTo(building.OnClick);
        Follow();
    }

    /// <summary>Moves only with the camera and the window: a widget that moves makes its panel draw anew.</summary>
    private void Follow()
    {
        if (!m_place.IsAlive()) return;
        (Vector3 At, Vector2 Screen, float) shown = (UIMgr.WorldPosToUIWorldPos(m_place.Position), UIMgr.desktopFullSize, s_listTop);
        if (shown == m_shown) return;
        m_shown = shown;
        Object.Position = shown.At;
        Widget own = Object.GetComponent<Widget>()!, screen = Object.Parent!.GetComponent<Widget>()!;
        float highest = screen.Height / 2f - Top;
        Vector3 free = FreePlace(Object.LocalPosition, (screen.Width - own.Width) / 2f, screen.Height / 2f, highest);
        if (IsCameraOnItsWay)
        {
            // Nobody chooses now: names leave the picture with their buildings, and are gone before they reach a button.
            bool isBehind = GlobalManager.mainCamera!.WorldToViewport(m_place.Position).Z < 0;
            own.Alpha = isBehind ? 0 : Math.Clamp(1 - Vector3.Distance(free, Object.LocalPosition) / FadingWay, 0, 1);
            return;
        }
        own.Alpha = 1;
        Object.LocalPosition = free;
        KeepOffOthers(highest);
    }

    /// <summary>The nearest place where a plate lies under nothing else.</summary>
    private static Vector3 FreePlace(Vector3 local, float middle, float half, float highest)
    {
        bool isBesideList = local.Y < s_listTop - half;
        bool isBesideCard = local.Y > half - CardFoot;
        float least = (isBesideList ? ListEdge : isBesideCard ? CardEdge : Edge) - middle;
        return local with { X = Math.Clamp(local.X, least, Math.Max(least, middle - Edge)), Y = Math.Clamp(local.Y, Math.Min(Bottom - half, highest), highest) };
    }

    /// <summary>The edge pushes plates over each other: who comes later stands above or below, as far off as it takes.</summary>
    private void KeepOffOthers(float highest)
    {
        bool? isBelow = null;
        while (Covered() is var (its, apart, height))
        {
            isBelow ??= apart < 0;
            if (its + height > highest) isBelow = true;
            Object.LocalPosition = Object.LocalPosition with { Y = its + (isBelow.Value ? -height : height) };
        }
    }

    /// <summary>The first of those before this one on which it lies: how high that one is, how much higher this one, and how far apart they should be.</summary>
    private (float Its, float Apart, float Height)? Covered()
    {
        Widget own = Object.GetComponent<Widget>()!;
        foreach (SceneObject other in Object.Parent!.Children)
        {
            if (other == Object) return null;
            if (other.GetComponent<BuildingPlate>()?.m_place.IsAlive() != true) continue;
            Vector3 apart = Object.LocalPosition - other.LocalPosition;
            Widget its = other.GetComponent<Widget>()!;
            float height = (own.Height + its.Height) / 2f;
            if (Math.Abs(apart.X) < (own.Width + its.Width) / 2f && Math.Abs(apart.Y) < height - Touching) return (other.LocalPosition.Y, apart.Y, height);
        }
        return null;
    }
}
