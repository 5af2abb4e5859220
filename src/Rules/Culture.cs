using System.Globalization;
using System.Runtime.CompilerServices;

namespace Dravo.Rules;

internal static class Culture
{
    /// <summary>
    /// Numbers are written and read in one way everywhere. The runtime is told so, too, but the settings of somebody's system come before that,
    /// and he may write decimals with a comma.
    /// </summary>
#pragma warning disable CA2255 // This library is the ground of each of our programs.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void MakeInvariant() => CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
