/*
 * Writes texts at the corners, edges and middle of a box. The public setters pick a label and its
 * ground, and the two private SetText methods do the work. Clear hides these parts unless
 * SKIP_TEXT is set, so writing a text also switches both on again.
 */
namespace Dravo.Client;

/// <summary>Texts at the corners and edges, each with its ground.</summary>
public partial class XViewBox
{
    public SceneObject? lbLbl => Part("Text/LbLbl");
    public SceneObject? lbBg => Part("Text/LbBg");
    public SceneObject? ltLbl => Part("Text/LtLbl");
    public SceneObject? ltBg => Part("Text/LtBg");
    public SceneObject? rtLbl => Part("Text/RtLbl");
    public SceneObject? rtBg => Part("Text/RtBg");
    public SceneObject? rbLbl => Part("Text/RbLbl");
    public SceneObject? rbBg => Part("Text/RbBg");
    public SceneObject? topLbl => Part("Text/TopLbl");
    public SceneObject? topLblBg => Part("Text/TopLblBg");
    public SceneObject? midLbl => Part("Text/MidLbl");
    public SceneObject? midLblBg => Part("Text/MidLblBg");
    public SceneObject? bottomLbl => Part("Text/BottomLbl");
    public SceneObject? bottomLblBg => Part("Text/BottomLblBg");

    public Label? SetLbText(string text) => SetText(lbLbl, lbBg, text);

    public Label? SetLtText(string text) => SetText(ltLbl, ltBg, text);

    public Label? SetRbText(string text)
    {
        // Undoes the lift of an earlier SetStar, so stars must be set after this text if the
        // number is to stand above them.
        LiftText(0);
        // StandOnFoot may have left the strip's style on a reused box; KeepFaceFree sets it again
        // if the face needs it.
        if (IsSmall && rbLbl?.GetComponent<Widget>() is { } count) count.Style = "number.outline";
        return SetText(rbLbl, rbBg, text);
    }

    public Label? SetRtText(string text) => SetText(rtLbl, rtBg, text);

    public Label? SetTopText(string text) => SetText(topLbl, topLblBg, text);

    public Label? SetMidText(string text) => SetText(midLbl, midLblBg, text);

    public Label? SetBottomText(string text) => SetText(bottomLbl, bottomLblBg, text);

    public void SetLbText(string text, string bgName) => SetText(lbLbl, lbBg, text, bgName);

    public void SetLtText(string text, string bgName) => SetText(ltLbl, ltBg, text, bgName);

    public void SetRbText(string text, string bgName) => SetText(rbLbl, rbBg, text, bgName);

    public void SetRtText(string text, string bgName) => SetText(rtLbl, rtBg, text, bgName);

    private static Label? SetText(SceneObject? label, SceneObject? ground, string text)
    {
        // A box without this label shows no ground either, and the caller gets null.
        if (label is null) return null;
        ground?.SetActive(true);
        label.SetActive(true);
        Label shown = label.GetComponent<Label>()!;
        shown.Text = text;
        return shown;
    }

    private static void SetText(SceneObject? label, SceneObject? ground, string text, string bgName)
    {
        // Only a box that has the label gets here, and it must then have the ground too.
        if (SetText(label, ground, text) is not null) ground!.GetComponent<SpriteWidget>()!.SetSpriteName(bgName);
    }
}
