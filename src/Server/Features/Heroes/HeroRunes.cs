namespace Dravo.Server.Features;

/// <summary>Runes are made, fitted into heroes, taken out and ground to dust again.</summary>
internal sealed class HeroRunes : Module
{
    private const int MostAtOnce = 100_000;

    /// <summary>The new rune swallows the one below it.</summary>
    [Endpoint("rune/install")]
    private void Fit(PlayerCall call)
    {
        call.Player.RequireFeature("RuneUI");
        var (uid, slot) = Slot(call);
        JsonTree hero = call.Player.Tree($"hero.{uid}")!;
        JsonTree rune = Rune(call);
        Refusal.Unless(Runes.IsOpen(hero, slot, call.Tables) && Runes.Fits(slot, Runes.In(hero, slot, call.Tables), rune, call.Tables), "s_error_input");
        call.Player.TakeItem(rune.GetString("id"), 1);
        call.Player.Set($"hero.{uid}.rune.slots.{slot}.rune_id", rune.GetString("id"));
        call.Player.RefreshHero(uid);
        call.Player.Did("rune.fit", of: rune.GetString("id"));
    }

    [Endpoint("rune/uninstall")]
    private void TakeOut(PlayerCall call)
    {
        var (uid, slot) = Slot(call);
        JsonTree rune = Runes.In(call.Player.Tree($"hero.{uid}")!, slot, call.Tables) ?? throw new Refusal("s_error_input");
        call.Player.Pay("money", rune.GetInt("uninstall_need_money"));
        call.Player.Remove($"hero.{uid}.rune.slots.{slot}");
        call.Player.GiveItem(rune.GetString("id"), 1);
        call.Player.RefreshHero(uid);
    }

    [Endpoint("rune/akeyCompose")]
    private void Make(PlayerCall call)
    {
        call.Player.RequireFeature("RuneUI");
        var (rune, count) = (Rune(call), Count(call));
        call.Player.TakeItem(Runes.Dust, checked(rune.GetInt("compose_need_crystal") * count));
        call.Player.Pay("money", checked(rune.GetInt("compose_need_money") * count));
        call.Player.GiveItem(rune.GetString("id"), count);
        call.Player.Did("rune.make", count, rune.GetString("id"));
    }

    [Endpoint("rune/akeyDecompose")]
    private void Grind(PlayerCall call)
    {
        var (rune, count) = (Rune(call), Count(call));
        call.Player.TakeItem(rune.GetString("id"), count);
        call.Player.GiveItem(Runes.Dust, checked(rune.GetInt("decompose_crystal") * count));
    }

    private static JsonTree Rune(PlayerCall call)
    {
        JsonTree? row = call.Tables.Row("item", call.Body.GetString("rune_id"));
        return row?.GetInt("type") == Runes.ItemType ? row : throw new Refusal("s_error_input");
    }

    private static int Count(PlayerCall call)
    {
        var count = call.Body.GetInt("count");
        Refusal.Unless(count is >= 1 and <= MostAtOnce, "s_error_input");
        return count;
    }

    private static (string Hero, int Slot) Slot(PlayerCall call) =>
        (call.Player.FindHero(call.Body.GetString("hero_id")) ?? throw new Refusal("s_error_input"), call.Body.GetInt("slot_id"));
}
