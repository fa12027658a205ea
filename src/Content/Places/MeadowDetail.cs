using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Draws a meadow for less where nobody can tell: far squares aren't parted by those who walk there, and two thirds of their
/// blades sink into the ground. When pictures must be cheap, those two thirds go everywhere and the rest far away.
/// </summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    /// <summary>How far from the eye grass grows at all: in a rich picture, and in a cheap one.</summary>
    private const float Everywhere = 1000, CheapReach = 17;

    private readonly List<(Renderer Square, bool Thinnable)> squares = [];
    private float grown = Everywhere;

    /// <summary>How far from the eye every blade stands, in metres, and how far it gives way.</summary>
    public float Reach { get; set; } = 14;

    public float Near { get; set; } = 10;

    /// <summary>Takes on a square of the meadow.</summary>
    /// <param name="thinnable">Whether its blades are the ones that may go.</param>
    public void Add(Renderer square, bool thinnable)
    {
        if (thinnable)
        {
            ValueBlock values = new();
            values.Set("_Reach", Reach);
            square.Write(values);
        }
        squares.Add((square, thinnable));
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var eye = camera.Transform.Position;
        var (reach, whole) = RenderSettings.Quality.Effects ? (Reach, Everywhere) : (0, CheapReach);
        if (whole != grown) Grow(whole);
        foreach (var (square, thinnable) in squares)
        {
            var away = square.Bounds.Distance(eye);
            square.ForcedOff = away >= (thinnable ? reach : whole);
            var wanted = away < Near ? Surfaces.Meadow : Surfaces.FarMeadow;
            if (square.Material != wanted) square.Materials[0] = wanted;
        }
    }

    protected override void OnDestroy()
    {
        if (grown != Everywhere) Grow(Everywhere);
    }

    private void Grow(float reach)
    {
        grown = reach;
        Surfaces.Meadow.Set("_Reach", reach);
        Surfaces.FarMeadow.Set("_Reach", reach);
    }
}
