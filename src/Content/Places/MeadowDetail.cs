using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Draws a meadow for less where nobody can tell: far squares aren't parted by those who walk there, and two thirds of their
/// blades sink into the ground. The cheaper pictures must be, the nearer that begins, and further away all blades go, one here and
/// one there, so that no line shows where a meadow ends.
/// </summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    /// <summary>How far from the eye it gives way to people, in metres.</summary>
    private const float Near = 10;

    /// <summary>How much further than the quality says the last blades stand, and over which share of that way the others go.</summary>
    private const float Last = 1.35f, Thins = .55f;

    /// <summary>Grass comes and goes at so many metres a second, as far as one sees single blades.</summary>
    private const float Pace = 14, Horizon = 45;

    private readonly List<(Renderer Square, bool Thinnable)> squares = [];
    private (float Sparse, float Dense) grown;

    /// <summary>Takes on a square of the meadow.</summary>
    /// <param name="thinnable">Whether its blades are the ones that may go.</param>
    public void Add(Renderer square, bool thinnable)
    {
        squares.Add((square, thinnable));
        grown = default;
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var quality = RenderSettings.Quality;
        if (grown == default) Grow(quality.PlantReach, quality.DensePlantReach);
        else Grow(Toward(grown.Sparse, quality.PlantReach), Toward(grown.Dense, quality.DensePlantReach));
        var eye = camera.Transform.Position;
        foreach (var (square, _) in squares)
        {
            var wanted = square.Bounds.Distance(eye) < Near ? Surfaces.Meadow : Surfaces.FarMeadow;
            if (square.Material != wanted) square.Materials[0] = wanted;
        }
    }

    /// <summary>A meadow that vanished at once would be seen to.</summary>
    private static float Toward(float reach, float wanted)
    {
        var step = Pace * Clock.RealDelta;
        return wanted < reach ? MathF.Max(wanted, MathF.Min(reach, Horizon) - step)
            : reach + step < Horizon ? MathF.Min(wanted, reach + step)
            : wanted;
    }

    private void Grow(float sparse, float dense)
    {
        if (grown == (sparse, dense)) return;
        grown = (sparse, dense);
        ValueBlock values = new();
        foreach (var (square, thinnable) in squares)
        {
            square.ShownWithin = thinnable ? dense : sparse * Last;
            values.Set("_Reach", square.ShownWithin);
            values.Set("_Thins", thinnable ? 0 : Thins);
            square.Write(values);
        }
    }
}
