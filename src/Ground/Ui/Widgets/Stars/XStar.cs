/*
 * Shows the children "star" and "star_slot" by enabling their sprites, and passes over one that is
 * missing.
 */
namespace Dravo.Client;

/// <summary>One star with its empty place.</summary>
public sealed class XStar : XUIBehaviour
{
    public void ShowStar(bool b) => Switch("star", b);

    public void ShowStarSlot(bool b) => Switch("star_slot", b);

    public void ShowStarAndHideSlot(bool b)
    {
        // False leaves both sprites as they are; it does not bring the slot back.
        if (!b) return;
        ShowStar(true);
        ShowStarSlot(false);
    }

    public void SetStarSpriteName(string name) => Find("star")?.SetSpriteName(name);

    private void Switch(string name, bool b)
    {
        if (Find(name) is { } sprite) sprite.Enabled = b;
    }

    private SpriteWidget? Find(string name) => xSubObject(name)?.GetComponent<SpriteWidget>();
}
