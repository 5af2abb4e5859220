/*
 * Gives the layout's key to the sprite widget on the same object, once at the start and again
 * whenever the object is enabled later.
 */
namespace Dravo.Client;

/// <summary>A sprite that shows the variant of the player's language.</summary>
public sealed class UILocalizeSprite : Component
{
    [Layout] public string key = "";
    private bool mStarted;

    public string value
    {
        set
        {
            if (!string.IsNullOrEmpty(value)) Object.GetComponent<SpriteWidget>()?.SetLangSprite(value);
        }
    }

    public void OnLocalize()
    {
        if (key.Length == 0) Log.Error("must set localize sprite key");
        else value = key;
    }

    protected override void OnStarted()
    {
        mStarted = true;
        OnLocalize();
    }

    protected override void OnEnabled()
    {
        // An enabling before the start is passed over, since OnStarted applies the key itself.
        if (mStarted) OnLocalize();
    }
}
