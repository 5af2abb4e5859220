using System.Numerics;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.Studio;

/// <summary>A corner of a mesh as it stands in the studio.</summary>
public readonly record struct Corner(Bone Bone, Vector3 Place, Vector3 Colour);
