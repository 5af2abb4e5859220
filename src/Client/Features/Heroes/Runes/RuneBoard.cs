namespace Dravo.Client;

/// <summary>The slots of a hero's runes on one page of a board: locked, empty or filled.</summary>
internal static class RuneBoard
{
    /// <summary>Draws the slots below an object whose names begin with a prefix and end with their number.</summary>
    /// <returns>The open ones, in the order of the template.</returns>
    public static List<(int Slot, SceneObject Place)> Draw(SceneObject page, string prefix, HeroRecord hero)
    {
        List<(int, SceneObject)> open = [];
        foreach (Widget widget in page.GetComponentsInChildren<Widget>(includeInactive: true))
        {
            if (!widget.Object.Name.StartsWith(prefix, StringComparison.Ordinal)) continue;
            int slot = int.Parse(widget.Object.Name[prefix.Length..], CultureInfo.InvariantCulture);
            if (Draw(widget.Object, slot, hero)) open.Add((slot, widget.Object));
        }
        return open;
    }

    /// <summary>The slot as it is, without a rune that was only tried.</summary>
    public static void DrawContent(SceneObject place, int slot, HeroRecord hero)
    {
        ItemRow? rune = RuneController.GetHeroSlotRuneData(slot, hero);
        place.FindSubObjectRecursive("install")!.SetActive(rune is not null);
        Label level = place.GetWidget<Label>("level")!;
        level.Text = rune is null ? "" : RuneController.GetRome(rune.Quality);
        if (rune is null)
        {
            place.GetWidget<SpriteWidget>("category")!.SetSpriteName(RuneController.GetRuneCategoryImg(RuneController.GetRuneCategoryByIndex(slot)));
            return;
        }
        place.GetWidget<SpriteWidget>("normal_icon")!.SetSpriteName(rune.Icon);
        level.TextColour = XColorTable.ItemQualityToColor(rune.Quality);
    }

    private static bool Draw(SceneObject place, int slot, HeroRecord hero)
    {
        bool isOpen = Runes.IsOpen(hero, slot, ConfigManager.tables);
        place.FindSubObjectRecursive("close")!.SetActive(!isOpen);
        if (place.GetComponent<Button>() is { } button) button.IsInteractable = isOpen;
        if (isOpen) DrawContent(place, slot, hero);
        else DrawLock(place, slot);
        return isOpen;
    }

    /// <summary>Nothing but the lock: the place may have shown a rune of another hero.</summary>
    private static void DrawLock(SceneObject place, int slot)
    {
        place.FindSubObjectRecursive("install")!.SetActive(false);
        place.GetWidget<Label>("level")!.Text = "";
        place.GetWidget<SpriteWidget>("category")!.SetSpriteName("");
        if (ConfigManager.tables.Row<RuneSlotRow>(slot) is { } row) place.GetWidget<Label>("tip")!.Text = Localization.Get("s_mine_open_level", row.OpenLevel);
    }
}
