using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.World;

/// <summary>A puppet on the stage, and what effects do to its looks.</summary>
public sealed class Actor(Puppet puppet)
{
    public Puppet Puppet => puppet;

    public FigureLook Look { get; set; }
}
