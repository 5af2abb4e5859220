/*
 * Shows one hero as guard, with model, stars and a name in the colour of his quality; setting
 * guard_hero redraws it all.
 */
namespace Dravo.Client;

/// <summary>Whoever guards the pie.</summary>
public sealed class XHeroEndlessView : XUIBehaviour
{
    private HeroRecord? m_guard_hero;

    public JsonTree? guard_hero
    {
        set
        {
            m_guard_hero = value;
            UpdateView();
        }
    }

    public void SetListener(Action? cb) => xSubObject("View")!.SetListener(() => cb?.Invoke());

    private void UpdateView()
    {
        // The id of the given record is looked up again among the player's own heroes; without a
        // guard or a match, the view keeps what it showed before.
        if (m_guard_hero is not { } guard || GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(guard.Id)?.As<HeroRecord>() is not { } hero) return;
        xWidget<XModelPreviewer>("View")!.PreviewHero(hero, 0.9f);
        xWidget<XList>("Star")!.Resize(HeroController.GetHeroStar(hero));
        Label name = xLabel("Active/name")!;
        name.SetTextKey(hero.Name2);
        name.TextColour = XColorTable.QualityToColor(hero.Quality);
    }
}
