namespace Dravo.Client;

/// <summary>Keeps a face in a small box free: level and stars stand on a dark strip below it, and its badges are small.</summary>
public partial class XViewBox
{
    private const int SmallBelow = 80;

    /// <summary>A level of three digits and a number of stars need as much.</summary>
    private const int RoomOfTwoNumbers = 56;

    private const int LeastBadge = 14;
    private const float ShareOfBadge = 0.24f;

    /// <summary>Small boxes stand close together, and a badge must not cover its neighbour's.</summary>
    private const int OverEdge = 2;

    private bool IsSmall => Part("Text/StarCount") is not null && Object.GetComponent<Widget>() is { Width: < SmallBelow };

    /// <summary>For heroes, after their marks are set.</summary>
    public void KeepFaceFree()
    {
        if (!IsSmall) return;
        if (rbLbl is { ActiveSelf: true })
        {
            StandOnFoot(rbLbl!);
            rbLbl!.GetComponent<Widget>()!.Shift = new Vector2(3, 4); // three digits stand apart from the stars, and all on one line
            if (Object.GetComponent<Widget>()!.Width < RoomOfTwoNumbers)
            {
                Part("Star")?.SetActive(false);
                Part("Text/StarCount")?.SetActive(false);
            }
        }
        int size = Math.Max(LeastBadge, (int)(Object.GetComponent<Widget>()!.Width * ShareOfBadge));
        foreach (string corner in (ReadOnlySpan<string>)["Img/LtImg", "Img/RtImg"])
        {
            if (Part(corner)?.GetComponent<Widget>() is not { } badge) continue;
            badge.FixedWidth = badge.FixedHeight = size;
            badge.Shift = new Vector2(badge.Shift.X < 0 ? -OverEdge : OverEdge, badge.Shift.Y);
        }
    }

    /// <summary>They lie upon each other, and a number tells how many they are.</summary>
    private void ShowOneStar(XList list, int star)
    {
        Widget row = list.Object.GetComponent<Widget>()!;
        int size = list.element!.GetComponent<Widget>()!.Width;
        list.x_padding = -size;
        row.FixedWidth = size;
        row.Place = Pivot.BottomLeft;
        row.Margin = new Edges(3, 0, 0, 3);
        list.Resize(star);
        if (star <= 0 || Part("Text/StarCount") is not { } count) return;
        SetText(count, null, star.ToString(CultureInfo.InvariantCulture));
        StandOnFoot(count);
    }

    private void StandOnFoot(SceneObject text)
    {
        icon?.GetComponent<XTextureWithMask>()?.SetFoot(true);
        text.GetComponent<Widget>()!.Style = "number.mark";
    }
}
