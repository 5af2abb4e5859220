namespace Dravo.Tests.WorldMap;

/// <summary>A player of some experience whose teams are all at home, with the map open.</summary>
internal sealed class MapPlayer : IDisposable
{
    public MapPlayer()
    {
        // Nobody else may take anything of what is counted here.
        Playing.Command("addItem", "id", "5022", "count", 20);
        for (int umbrella = 0; umbrella < 20; umbrella++) Playing.Ask("castle/buyProtect");
        Playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        Game.WaitFor("WorldMapUI");
        Game.Until(() => Castle.GetAllMyRelations().Count > 0, what: "the marches");
    }

    public PlayingClient Playing { get; } = new(SamplePlayer.Middle);

    public GameDriver Game => Playing.Game;

    public CastleController Castle => Playing.Actor.GetCastleController()!;

    public void Dispose() => Playing.Dispose();

    public string March(ATTACK_STATE state) => Castle.GetAllMyRelations().Values.OfType<JsonTree>().First(march => WorldHelper.StateOf(march) == state).GetString("uid");

    /// <summary>The march to a place, once it has begun.</summary>
    public string MarchTo(string place)
    {
        string found = "";
        Game.Until(() => (found = Castle.GetAllMyRelations().Keys.FirstOrDefault(uid => Castle.GetRelation(uid)!.GetString("t_uid") == place, "")).Length > 0, what: "the march");
        return found;
    }

    public ATTACK_STATE? StateOf(string march) => Castle.GetRelation(march) is { } found ? WorldHelper.StateOf(found) : null;

    /// <summary>A place that takes any team and that no neighbour holds at this hour.</summary>
    public JsonTree Find(string type, int lowest)
    {
        bool isFound = false;
        Castle.SearchCastle([type], lowest, _ => isFound = true);
        Game.Until(() => isFound, what: type);
        return Castle.SearchList.Where(static place => place.GetString("req_id").Length == 0 && place.GetString("owner_uid").Length == 0).MinBy(static place => place.GetInt("lvl"))!;
    }

    public void Pass(TimeSpan time)
    {
        Playing.Server.Clock.Shift += time;
        Playing.Ask("sync/slowSync");
        bool isThere = false;
        Castle.SyncAllMyRelations(_ => isThere = true);
        Game.Until(() => isThere, what: "the marches");
    }

    /// <summary>Whoever comes home shows what he has brought.</summary>
    public void Greet()
    {
        Game.WaitFor("WorldMapCombatSuccessUI");
        Game.Until(() => Game.Widget("WorldMapCombatSuccessUI", "Back").ActiveInHierarchy, what: "the way on");
        Game.Click("WorldMapCombatSuccessUI", "Back");
        Game.Until(() => !UIMgr.instance.IsUIActive("WorldMapCombatSuccessUI") || !Game.Widget("WorldMapCombatSuccessUI", "Back").ActiveInHierarchy, what: "the end of the greeting");
        if (UIMgr.instance.IsUIActive("WorldMapCombatSuccessUI")) Greet(); // somebody else has come home, too
    }

    /// <summary>The best who are not somebody's guests.</summary>
    public void ChooseTeam()
    {
        Game.WaitFor("AdjustTeamUI");
        UIAdjustTeam.SetTeam([.. Playing.Actor.GetHeroController()!.Where(hero => !Playing.Record.HaveProperty($"prison.captive.{hero.GetString("uid")}")).OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
        Game.Click("AdjustTeamUI", "OK");
    }

    public void Attack(string march)
    {
        UIContrast.Show(march, Castle.GetRelation(march)!, false);
        Game.Click("ContrastUI", "attackBtn");
    }

    /// <summary>Watches the battle to its end, which must be this one.</summary>
    public void Fight(string end)
    {
        Game.Until(() => Game.Root.currentState?.name == GlobalManager.SN_CASTLE_COMBAT, what: "the battle");
        Game.Until(() => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"), seconds: 400, what: "the end");
        Game.WaitFor(end);
        Game.Until(() => Game.Widget(end, "Back").ActiveInHierarchy, what: "the way back");
        // Now and then somebody comes along from a castle.
        if (UIMgr.instance.IsUIActive("CaptiveUI")) Game.Click("CaptiveUI", "Detain");
        Game.Click(end, "Back");
        Game.WaitForState(GlobalManager.SN_CITY);
    }
}
