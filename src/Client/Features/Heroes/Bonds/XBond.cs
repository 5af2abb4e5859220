/*
 * Draws one bond of a hero as a card. The overload with a level fills heroes, name and gain for
 * that level; the one without looks up the level the hero has, calls it, then adds the colour and
 * text that depend on whether the bond is tied. The friend is the bond's trigger_hero_id
 * throughout.
 */
using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>A card about a bond. One that is not tied yet says whose invitation it waits for.</summary>
public sealed class XBond : XPart
{
    private static FetterController Bonds => GlobalManager.main_actor!.GetFetterController()!;

    public void Show(JsonTree bond, HeroRecord hero)
    {
        string friend = bond.GetString("trigger_hero_id");
        int level = FetterController.GetActivateFetterLevel(hero, friend);
        bool isTied = FetterController.IsHadActivateFetterHero(hero, friend);
        // Must run before the text below is set, because it empties "desc".
        Show(bond, hero, level);
        Label gain = Part<Label>("attr");
        gain.TextColour = isTied ? Palette.Good : Palette.Muted;
        Part<Label>("desc").Text = isTied
            ? Localization.Get(bond.GetString("fetter_desc"), Bonds.GetHeroNameWithQuality(hero.Id), Bonds.GetHeroNameWithQuality(friend))
            : Localization.Get("s_bond_waits", Bonds.GetHeroNameWithQuality(friend));
    }

    /// <summary>The bond at any level.</summary>
    public void Show(JsonTree bond, HeroRecord hero, int level)
    {
        Part<XFetterHeroList>("heros").hero_list = Bonds.GetFetterHeros(hero.Id, bond.GetString("trigger_hero_id"));
        Part<Label>("name").Text = $"{Localization.Get(bond.GetString("fetter_name"))} {WidgetEx.Level(level)}";
        Part<Label>("attr").Text = FetterController.GetAttrNameByEffectID(level, bond.GetString("effect_id"));
        Part<Label>("desc").Text = "";
    }
}
