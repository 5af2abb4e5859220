/*
 * Changes the gear, runes and outfits of the caller's whole role at once. Commands for gear and
 * runes pass a step to ForEachHero, which runs it on a copy of each hero, stores the one named
 * part and refreshes the hero. Outfits belong to the player and are set on him directly.
 */
namespace Dravo.Server.Features;

/// <summary>Testers' commands that dress all heroes at once.</summary>
internal sealed class TesterGear : Module
{
    [TesterCommand("full_equip")]
    private static void PutOnEverywhere(PlayerCall call)
    {
        int quality = call.Body.GetInt("quality", 1);
        ForEachHero(call, "equip", (wardrobe, hero) =>
        {
            for (int slot = 1; slot <= Equipment.Slots; slot++) wardrobe.PutOn(hero, slot, enchant: 0, quality);
        });
    }

    [TesterCommand("full_enchant")]
    private static void EnchantAll(PlayerCall call)
    {
        // Only the lower bound is set here, as the upper one differs from piece to piece.
        int level = Math.Max(0, call.Body.GetInt("level", 1));
        ForEachHero(call, "equip", (_, hero) =>
        {
            // A hero without equipment is passed over, and so is a piece whose item row is missing
            // or below the least quality. If 10 is asked and a piece allows 6, it gets 6.
            foreach (ItemRecord piece in hero.As<HeroRecord>().Equip?.Values.OfType<JsonTree>() ?? [])
                if (call.Tables.Row<ItemRow>(piece.Id)?.Quality >= Enchanting.LeastQuality)
                    piece.Tree["enhance_level"] = Math.Min(level, Enchanting.HighestLevel(piece, call.Tables));
        });
    }

    [TesterCommand("setRune")]
    private static void FitRunes(PlayerCall call)
    {
        int level = Math.Clamp(call.Body.GetInt("quality", 1), 1, Runes.HighestLevel);
        ForEachHero(call, "rune", (wardrobe, hero) => wardrobe.FitRunes(hero, level));
    }

    [TesterCommand("setSkin")]
    private static void SewAll(PlayerCall call)
    {
        int quality = call.Body.GetInt("quality", 1);
        foreach (string outfit in call.Tables.Table<SkinListRow>().GetKeys())
        {
            // Climbs until the next stage is missing or needs a higher quality. If stages 1 to 4
            // had qualities 1, 1, 2 and 3, asking for 2 would give stage 3.
            int stage = 0;
            while (Outfits.At(outfit, stage + 1, call.Tables) is not null && call.Tables.Row<SkinLevelQualityRow>(stage + 1)?.Quality <= quality) stage++;
            call.Player.Set($"skin.skins.{outfit}.stage", stage);
        }
        call.Player.DressHost();
    }

    /// <summary>Reckons all heroes anew, as an update of the rules does, and tells what they were worth before.</summary>
    [TesterCommand("reEquipUpgrade")]
    private static void ReckonAnew(PlayerCall call)
    {
        List<string> heroes = call.Player.Keys("hero");
        // Summed before the loop, since refreshing may change these values.
        call.Reply["info"] = Trees.Of(("old_t_cp", heroes.Sum(hero => call.Player.Int($"hero.{hero}.t_cp"))));
        foreach (string hero in heroes) call.Player.RefreshHero(hero);
    }

    private static void ForEachHero(PlayerCall call, string part, Action<Wardrobe, JsonTree> dress)
    {
        Wardrobe wardrobe = new Wardrobe(call.Tables);
        foreach (string uid in call.Player.Keys("hero"))
        {
            HeroRecord hero = call.Player.Tree($"hero.{uid}")!.CopyTrees();
            dress(wardrobe, hero);
            // Only this part of the copy is kept; whatever else a step changes on the hero is
            // lost.
            if (hero.Tree.GetSubJsonTree(part) is { } gear) call.Player.Set($"hero.{uid}.{part}", gear);
            call.Player.RefreshHero(uid);
        }
    }
}
