using System.Collections;

namespace Dravo.Engine.Shots;

/// <summary>
/// Several pictures from one run of the game. The routine is given a way to take one, which it waits for:
/// <c>yield return look("end")</c>.
/// </summary>
public sealed record Film(Func<Func<string, IEnumerator>, IEnumerator> Steps);
