/*
 * Shows and hides the pictures of a box: icon, ground, frame, stars and corner marks. Setters
 * switch a part on before they give it a sprite, because Clear has hidden it. SetMaskTexture
 * remembers the kind of box, and SetGray later reads it to choose the grey frame. Star rows and
 * the number at the lower right share the same edge, so SetStar also moves that number.
 */
namespace Dravo.Client;

/// <summary>Icon, frame and corner pictures.</summary>
public partial class XViewBox
{
    /// <summary>For each kind of box: what the icon is cut to, and the frame that it has while it is grey.</summary>
    private static readonly Dictionary<string, (string? Mask, string GreyBorder)> s_kinds = new()
    {
        ["item"] = ("texture/mask/item_frame_mask", "item_frame_gray"),
        ["fragment"] = ("texture/mask/fragment_mask", "fragment_frame_gray"),
        ["hero"] = ("texture/mask/hero_mask", "hero_quality_gray"),
        ["hero_circle"] = ("texture/mask/hero_circle_mask", "hero_circle_quality_gray"),
        ["hero_memory"] = ("texture/mask/fragment_mask", "fragment_frame_gray"),
        ["finding"] = (null, "skill_quality_gray"),
        ["sequip"] = (null, "sequip_quality_gray"),
    };

    public virtual void SetIcon(string? spriteName)
    {
        // An empty name leaves the icon as it was, hidden after a Clear or still showing the
        // former picture.
        if (string.IsNullOrEmpty(spriteName)) return;
        icon!.SetActive(true);
        icon!.GetComponent<XTextureWithMask>()!.SetTextureBySpriteName(spriteName);
    }

    public void SetIcon_Sprit(string? spriteName)
    {
        if (string.IsNullOrEmpty(spriteName)) return;
        icon!.SetActive(true);
        if (icon!.GetComponent<SpriteWidget>() is { } sprite) sprite.SetSpriteName(spriteName);
        else SetIcon(spriteName);
    }

    public void ShowIcon(bool show) => icon?.SetActive(show);

    public virtual void SetBg(string spriteName) => Object.GetComponent<SpriteWidget>()!.SetSpriteName(spriteName);

    /// <summary>
    /// May also change the ground, so a caller who wants a ground of his own under a skill frame
    /// calls SetBg afterwards. Another frame does not bring the old ground back; Clear does.
    /// </summary>
    public virtual void SetBorder(string spriteName)
    {
        // Eight-sided frames would leave the corners of a square ground in view.
        if (spriteName.StartsWith("skill_quality", StringComparison.Ordinal)) SetBg("skill_vb_bg");
        border!.SetActive(true);
        border!.GetComponent<SpriteWidget>()!.SetSpriteName(spriteName);
    }

    /// <summary>The frame keeps its grey until somebody sets another.</summary>
    public void SetGray(bool b)
    {
        icon?.GetComponent<XTextureWithMask>()?.SetGray(b);
        // Works only if the frame is already in view and SetMaskTexture has named the kind, so
        // both come before SetGray. Passing false restores the icon alone.
        if (b && border is { ActiveInHierarchy: true } && s_kinds.TryGetValue(m_viewboxType, out (string? Mask, string GreyBorder) kind))
            SetBorder(kind.GreyBorder);
    }

    private const int RoomOfStars = 11;

    public void SetFrontImg(string spriteName) => ShowSprite(frontImg, spriteName);

    /// <summary>
    /// Lock, tick and front picture share one part: the last call wins, and SetTick(false) also
    /// hides a lock.
    /// </summary>
    public void SetLock(bool b) => SetFront(b, "Icon_Lock2");

    public void SetTick(bool b) => SetFront(b, "icon_tick");

    public void SetRTPlus(bool b) => SetCorner(b, "Button_Plus_3");

    public void SetRTPlusGray(bool b) => SetCorner(b, "Button_Plus_3_Gray");

    public void SetLtImg(string name) => ShowSprite(Part("Img/LtImg"), name);

    public void SetRtImg(string name) => ShowSprite(Part("Img/RtImg"), name);

    public void SetLbImg(string name) => ShowSprite(Part("Img/LbImg"), name);

    public void SetRbImg(string name) => ShowSprite(Part("Img/RbImg"), name);

    public void SetStar(int star)
    {
        if (Part("Star") is not { } stars) return;
        // A negative number hides the row, while 0 shows it empty; showStar must be set before
        // this call.
        bool isShown = showStar && star >= 0;
        stars.SetActive(isShown);
        if (!isShown || stars.GetComponent<XList>() is not { } list) return;
        if (IsSmall) ShowOneStar(list, star);
        else ShowRowOfStars(list, star);
    }

    /// <summary>Many stars stand closer, so that they never leave the box.</summary>
    private void ShowRowOfStars(XList list, int star)
    {
        int size = list.element!.GetComponent<Widget>()!.Width;
        // The first star takes its full size and the others share the rest. With a width of 100
        // and stars of 20, ten stars step by 80 / 9 = 8, a padding of -12, and end at 92. Four
        // would have room to spare, so Min keeps them at 0. One star is kept apart, as it would
        // divide by zero.
        list.x_padding = star > 1 ? Math.Min(0, (list.Object.GetComponent<Widget>()!.Width - size) / (star - 1) - size) : 0;
        list.Resize(star);
        if (star > 0) LiftText(RoomOfStars);
    }

    /// <summary>A number at the lower edge stands above the stars.</summary>
    private void LiftText(int by)
    {
        // Sets the shift rather than adding to it, so repeated calls do not pile up and 0 puts the
        // number back. Numbers placed elsewhere are left alone.
        if (rbLbl?.GetComponent<Widget>() is { Place: Pivot.BottomRight } text) text.Shift = new Vector2(0, -by);
    }

    public void SetStarLevel(int n, string starSpriteName = "")
    {
        if (starLevel is not { } row) return;
        row.SetActive(true);
        XStarLevel stars = row.GetComponent<XStarLevel>()!;
        // Without a name the stars keep the sprite they have.
        if (starSpriteName.Length > 0) stars.SetStarSpriteName(starSpriteName);
        stars.SetStarLevel(n);
    }

    /// <summary>Remembers the kind of box and cuts the icon to its frame.</summary>
    public void SetMaskTexture(string kind)
    {
        // Remembered even for a kind without a mask, since SetGray needs it; the icon then keeps
        // its former cut.
        m_viewboxType = kind;
        if (s_kinds.TryGetValue(kind, out (string? Mask, string GreyBorder) found) && found.Mask is { } mask) CutIcon(mask);
    }

    /// <summary>A face would otherwise look out behind a frame with eight corners.</summary>
    public void CutIconToEightCorners() => CutIcon("texture/mask/skill_mask");

    private void CutIcon(string mask) => icon?.GetComponent<XTextureWithMask>()?.SetMaskTexture(mask);

    private void SetFront(bool b, string spriteName)
    {
        if (b) SetFrontImg(spriteName);
        else frontImg?.SetActive(false);
    }

    private void SetCorner(bool b, string spriteName)
    {
        // Uses the same part as SetRtImg, so switching the plus off also hides any other picture
        // there.
        if (b) SetRtImg(spriteName);
        else Part("Img/RtImg")?.SetActive(false);
    }

    private static void ShowSprite(SceneObject? part, string name)
    {
        if (part is null) return;
        part.SetActive(true);
        part.GetComponent<SpriteWidget>()!.SetSpriteName(name);
    }
}
