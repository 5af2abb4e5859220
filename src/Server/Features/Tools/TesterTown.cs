using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Testers' commands for the castle and for what everybody hears.</summary>
internal sealed class TesterTown : Module
{
    private const int LargestGift = 1_000_000;
    private const int Crier = 2;

    /// <summary>A building by its number or its name.</summary>
    [TesterCommand("levelUpBuilding")]
    private static void Build(PlayerCall call)
    {
        string id = call.Body.GetString("id");
        TownBuilding? building = TownBuilding.All.FirstOrDefault(one => id == one.Name || id == one.Type.ToString(CultureInfo.InvariantCulture));
        Refusal.When(building is null, "s_error_input");
        int wanted = Math.Min(call.Body.GetInt("level", 1), call.Tables.Misc.WorldBuildMaxLevel);
        while (call.Player.Int(building!.LevelPath) < wanted) TownJobs.Raise(call.Player, building);
    }

    [TesterCommand("fullWarTempleSkill")]
    private static void LearnDrills(PlayerCall call)
    {
        int level = Math.Max(0, call.Body.GetInt("quality", 1));
        foreach (WarTempleSkillRow row in call.Tables.Rows<WarTempleSkillRow>())
            call.Player.Set($"{TownJobs.Study}.skills.{row.Id}.level", Math.Min(level, row.UpgradeIds.Count));
        call.Player.Set($"{TownJobs.Study}.in_cd", false); // what was being learned is known
        Training.Teach(call.Player);
    }

    /// <summary>Whatever is a single number in the purse: "wood", "water", "crystal", "honor" …</summary>
    [TesterCommand("addWorldItem")]
    private static void GiveAmount(PlayerCall call)
    {
        string currency = call.Body.GetString("id");
        Refusal.Unless(Rewards.IsPart(currency), "s_error_input");
        call.Player.GiveReward(Trees.Of((currency, Math.Clamp(call.Body.GetInt("count", 1), 1, LargestGift))));
    }

    [TesterCommand("add_system_msg")]
    private static void Cry(PlayerCall call) => call.Announce("", Crier, call.Body.GetString("text"));
}
