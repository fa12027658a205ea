namespace Varrow.Interface;

/// <summary>Turns a stick into single steps through a menu: one for each time it is pushed past half its way.</summary>
public struct MenuAxisStep
{
    private const float Threshold = .5f;

    private bool deflected;

    /// <summary>Returns the direction of a new step, or zero.</summary>
    public Vector2 Step(Vector2 axis)
    {
        var pushed = axis.Length() >= Threshold;
        var steps = pushed && !deflected;
        deflected = pushed;
        if (!steps) return default;
        if (MathF.Abs(axis.X) > MathF.Abs(axis.Y)) return new(axis.X < 0 ? -1 : 1, 0);
        return new(0, axis.Y < 0 ? -1 : 1);
    }
}
