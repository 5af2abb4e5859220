/*
 * Lets heroes wear forms for a time and raises the level of forms. PutOn stores the end with the
 * hero, while NextEnd keeps the earliest end among all heroes of the player and Awaited the work
 * that is due then. PassTime takes off what has ended and looks for the next end; End, run by that
 * work, sets up new work as long as an end is remembered.
 */
namespace Dravo.Server.Features;

/// <summary>Forms of heroes: put on for a day, worn for three at most, and better with each level.</summary>
internal sealed class FormsOfHeroes : Module
{
    /// <summary>When the first form that is worn now ends.</summary>
    private const string NextEnd = $"{PlayerWriter.Hidden}.form_end";

    /// <summary>The work that waits for it.</summary>
    private const string Awaited = $"{PlayerWriter.Hidden}.form_awaited";

    public override void PassTime(PlayerWriter player)
    {
        if (!player.Has(NextEnd) || player.Now < player.Time(NextEnd, DateTime.MaxValue)) return;
        // Has to go before the loop, because Remember only ever moves the end forward to an
        // earlier time. With ends at 10:00 and 12:00, at 10:00 the first form comes off and 12:00
        // is remembered.
        player.Remove(NextEnd);
        foreach (string uid in player.Keys("hero"))
        {
            string form = $"hero.{uid}.form";
            if (player.Text($"{form}.cur_id").Length == 0) continue;
            // A form without an end counts as over, and so does one that ends at this very moment.
            DateTime end = player.Time($"{form}.cur_overtime", DateTime.MinValue);
            if (end > player.Now)
            {
                Remember(player, end);
                continue;
            }
            player.Set($"{form}.cur_id", "");
            player.RefreshHero(uid);
        }
    }

    [Endpoint("hero_form/reqActivateHeroForm")]
    private void PutOn(PlayerCall call)
    {
        (string uid, string path, JsonTree form) = Find(call);
        call.Player.TakeItems(form.GetStringList("start_need_items"));
        call.Player.Pay("money", form.GetInt("need_money"));
        // The same form is prolonged from its present end: with 5 hours left and a day added it
        // lasts 29 hours. Another form starts now, and what was left of the old one is lost.
        bool isWorn = call.Player.Text($"{path}.form.cur_id") == form.GetString("id");
        DateTime from = isWorn ? call.Player.Time($"{path}.form.cur_overtime", call.Player.Now) : call.Player.Now;
        DateTime end = from.AddSeconds(form.GetInt("keep_time"));
        Refusal.When(end > call.Player.Now.AddSeconds(HeroForms.LongestSeconds), "s_hero_form_long_enough");
        call.Player.Set($"{path}.form.cur_id", form.GetString("id"));
        call.Player.Set($"{path}.form.cur_overtime", end);
        call.Player.Set($"{path}.fx.form", Trees.Of(("id", form.GetString("fx_id")), ("ot", ServerClock.Text(end))));
        // Another hero may wear his for longer.
        bool isFirst = end < call.Player.Time(NextEnd, DateTime.MaxValue);
        // Comes after isFirst is settled, since by then no end could be earlier than the
        // remembered one, and before Await, which reads it. Prolonging the earliest form leaves
        // the old, too early end in place; PassTime then finds the form still worn and remembers
        // the right one.
        Remember(call.Player, end);
        if (isFirst) World.Due.Cancel(call, call.Player.Int(Awaited));
        if (!World.Due.Has(call.Player.Int(Awaited)) || isFirst) Await(call, call.Player);
        call.Player.RefreshHero(uid);
    }

    /// <summary>A player may be away by then, and others still meet his heroes.</summary>
    [Due("hero_form.end")]
    private void End(WorldCall call, JsonTree what)
    {
        if (!World.Roles.Has(what.GetString("uid"))) return;
        PlayerWriter player = call.Other(what.GetString("uid"));
        // Without a remembered end no form is worn, and the chain of work stops here.
        if (player.Has(NextEnd)) Await(call, player);
    }

    private void Await(WorldCall call, PlayerWriter player) =>
        player.Set(Awaited, World.Due.Add(call, player.Time(NextEnd, call.Now), "hero_form.end", Trees.Of(("uid", player.Uid))));

    [Endpoint("hero_form/reqUpgradeHeroForm")]
    private void Improve(PlayerCall call)
    {
        (string uid, string path, JsonTree form) = Find(call);
        // The form has to be open to the hero but need not be worn.
        int level = HeroForms.LevelOf(call.Player.Tree(path)!, form.GetString("id"));
        Refusal.When(level >= form.GetInt("max_level"), "s_max_level");
        call.Player.TakeItems(form.GetStringList("up_need_items"));
        call.Player.Pay("money", form.GetInt("need_money"));
        call.Player.Set($"{path}.form.forms.{form.GetString("id")}.level", level + 1);
        call.Player.RefreshHero(uid);
    }

    private static (string Uid, string Path, JsonTree Form) Find(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        FormRow form = call.Tables.Row<FormRow>(call.Body.GetString("form_id")) ?? throw new Refusal("s_error_input");
        Refusal.Unless(HeroForms.IsOpen(call.Player.Tree(path)!, form, call.Tables), "s_hero_form_closed");
        return (uid, path, form);
    }

    /// <summary>
    /// A missing end counts as the latest possible date, so the first one is taken whatever it is.
    /// </summary>
    private static void Remember(PlayerWriter player, DateTime end)
    {
        if (end < player.Time(NextEnd, DateTime.MaxValue)) player.Set(NextEnd, end);
    }
}
