namespace Roguelike.Feel;

/// <summary>Hears a body's steps from its posed feet.</summary>
[OnlyOne]
public sealed partial class Footfalls : Component
{
    public event Action<Vector3>? OnStep;

    internal void Step(Vector3 at) => OnStep?.Invoke(at);
}
