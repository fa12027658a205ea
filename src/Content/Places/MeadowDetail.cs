using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Draws a meadow for less where nobody can tell: far squares aren't parted by those who walk there, and two thirds of their
/// blades sink into the ground; everywhere when pictures must be cheap.
/// </summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    private readonly List<(Renderer Square, bool Thinnable)> squares = [];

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
        var reach = RenderSettings.Quality.Effects ? Reach : 0;
        foreach (var (square, thinnable) in squares)
        {
            var away = square.Bounds.Distance(eye);
            if (thinnable) square.ForcedOff = away >= reach;
            var wanted = away < Near ? Surfaces.Meadow : Surfaces.FarMeadow;
            if (square.Material != wanted) square.Materials[0] = wanted;
        }
    }
}
