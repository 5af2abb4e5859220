using System.Collections;
using Dravo.Rules;

namespace Dravo.Engine.Shots;

/// <summary>
/// Several pictures from one run of the game. The routine is given a way to take one, which it waits for:
/// <c>yield return look("end")</c>.
/// </summary>
/// <param name="Settings">For a server of its own; null takes the one that all share.</param>
public sealed record Film(Func<Func<string, IEnumerator>, IEnumerator> Steps, JsonTree? Settings = null);
