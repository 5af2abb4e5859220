/*
 * Goes through the lottery table and reports heroes who can't be invited, boxes with a chance but
 * no contents, rows without heroes to draw, and prices that disagree.
 */
namespace Dravo.Server.Features;

/// <summary>The first letter that a player sends brings somebody, and what a letter costs is the same for client and server.</summary>
[DataCheck]
internal sealed class InvitationsBringSomebody : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        foreach (LotteryRow row in data.Tables.Rows<LotteryRow>())
        {
            bool hasHeroes = false;
            foreach ((int place, int chance) in row.BoxChance.Index())
            {
                // The chances are counted from 0 and the boxes from 1, so place 0 belongs to
                // box_1.
                string box = $"box_{place + 1}";
                List<string> heroes = Invitations.HeroesIn(data.Tables, row, box);
                // Heroes behind a chance of 0 don't count, since PickBox never returns such a box.
                hasHeroes |= chance > 0 && heroes.Count > 0;
                foreach (string hero in heroes)
                    if (data.Tables.Row<ObjectRow>(hero) is not { Star: > 0, FragmentId.Length: > 0, DecomposeItem.Count: > 0 }) report.Error("lottery", row.Id, $"{box} invites {hero}, who is nobody to be invited");
                if (chance > 0 && heroes.Count == 0 && data.Tables.Row<ItemGroupRow>(row.Tree.GetString(box)) is null)
                    report.Error("lottery", row.Id, $"{box} has a chance, and names neither heroes nor a row of item_group");
            }
            if (!hasHeroes) report.Error("lottery", row.Id, "has no heroes to draw");
            // A row paid with an item is left out, as its price is not in a currency.
            if (row.NeedItem.Length == 0 && row.NeedCurrency != Math.Max(row.NeedMoney, row.NeedDiamond)) report.Error("lottery", row.Id, $"need_currency is {row.NeedCurrency}, another price than need_money or need_diamond");
        }
    }
}
