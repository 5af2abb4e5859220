/*
 * Cuts the reward list of each exchange activity into offers of equal length, then checks their
 * shape and that the items they name exist. Other types of activity are passed over.
 */
namespace Dravo.Server.Features;

/// <summary>Players pay for what an exchange offers, and would get nothing for it.</summary>
[DataCheck]
internal sealed class OffersAreThere : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (ActivityRow row in data.Tables.Rows<ActivityRow>())
        {
            if ((ACTIVITY_TYPE)row.Type is not (ACTIVITY_TYPE.EXCHANGE_GOODS or ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS)) continue;
            List<string[]> offers = [.. row.Reward.Chunk(Activities.PartsOfExchange)];
            if (!offers.TrueForAll(IsWhole)) report.Error("activity", row.Id, "reward is no list of id, count, id, count, price, times");
            // Places 0 and 2 of an offer hold item ids, and one named repeatedly is reported once
            // per activity.
            foreach (string item in offers.SelectMany(static offer => offer.Where(static (_, i) => i is 0 or 2)).Distinct())
                if (data.Tables.Row<ItemRow>(item) is null) report.Error("activity", row.Id, $"reward names {item}, which table item lacks");
        }
    }

    /// <summary>
    /// Chunk leaves the last offer short if the list doesn't divide evenly, so the length is
    /// checked too.
    /// </summary>
    private static bool IsWhole(string[] offer) =>
        offer.Length == Activities.PartsOfExchange && offer.Where(static (_, i) => i is not (0 or 2)).All(static text => int.TryParse(text, out int number) && number >= 0);
}
