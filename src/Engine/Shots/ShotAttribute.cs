namespace Dravo.Engine.Shots;

/// <summary>
/// Marks a static method without parameters as a picture that <c>./shots</c> can take. One that returns a
/// <see cref="Sheet"/> is drawn by itself. One that returns an <c>IEnumerator</c> is a scene of the running game:
/// the routine opens what shall be seen, and the picture is taken when it ends. A <see cref="Film"/> takes several,
/// and each film of an array begins anew.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ShotAttribute(string name) : Attribute
{
    public string Name => name;
}
