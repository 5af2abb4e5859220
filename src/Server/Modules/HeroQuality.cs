using Dravo.Rules;

namespace Dravo.Server.Modules;

/// <summary>Heroes rise in quality by memories, in stars by awakening, and learn their skills.</summary>
internal sealed class HeroQuality : Module
{
}
