namespace Dravo.Rules;

/// <summary>How long teams march, and what it costs to look for places to march to.</summary>
public static class Marching
{
    /// <summary>Teams that one player can send to a rally.</summary>
    public const int MostTeams = 5;

    /// <param name="bonus">Seconds that the Wits College saves.</param>
    public static int Seconds(GameTables tables, int fromX, int fromY, int toX, int toY, int bonus)
    {
        float distance = (float)Distance(fromX, fromY, toX, toY);
        float speed = Math.Max(1, tables.Misc.CastleBattleMoveSpeed);
        return Math.Max(0, (int)MathF.Round(distance / speed * 60) - bonus);
    }

    public static double Distance(int fromX, int fromY, int toX, int toY)
    {
        double dx = fromX - toX, dy = fromY - toY;
        return Math.Sqrt(dx * dx + dy * dy);
    }

    /// <summary>The last level that a search from this one on looks at. The last two digits end with the hundred.</summary>
    public static int LastOfBand(int first) => first + 9 is var last && last == 99 ? 100 : last;

    /// <summary>Coins for one more search after so many on the same day.</summary>
    public static int SearchPrice(GameTables tables, int count)
    {
        int price = 0;
        foreach (SearchCastleCostRow row in tables.Rows<SearchCastleCostRow>())
        {
            price = row.Money;
            if (count <= row.Searches) break;
        }
        return price;
    }
}
