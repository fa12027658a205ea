using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Draws a meadow at a lower cost where that can't be seen. Far squares don't give way to bodies, and two thirds of their blades sink
/// into the ground. The lower the graphics quality, the nearer that begins. Still further away all blades disappear, one after another,
/// so that no line shows where the meadow ends.
/// </summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    /// <summary>Metres from the camera up to which grass gives way to bodies.</summary>
    private const float BendDistance = 10;

    /// <summary>Times the quality's reach at which the last blades stand.</summary>
    private const float LastBladeReach = 1.35f;

    /// <summary>Share of that way, at its end, over which blades disappear one after another.</summary>
    private const float ThinningShare = .55f;

    /// <summary>Metres a second by which the edge of the grass moves when the quality changes.</summary>
    private const float EdgeSpeed = 14;

    /// <summary>Metres up to which single blades can be seen. Beyond them the edge may jump.</summary>
    private const float VisibleDistance = 45;

    private readonly List<(Renderer Square, bool Thinnable)> squares = [];
    private (float Sparse, float Dense) reaches;

    /// <summary>Adds a square of the meadow.</summary>
    /// <param name="thinnable">Whether its blades are hidden at a shorter distance than the others.</param>
    public void Add(Renderer square, bool thinnable)
    {
        squares.Add((square, thinnable));
        reaches = default;
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var quality = RenderSettings.Quality;
        if (reaches == default) SetReaches(quality.PlantReach, quality.DensePlantReach);
        else SetReaches(MoveEdge(reaches.Sparse, quality.PlantReach), MoveEdge(reaches.Dense, quality.DensePlantReach));
        var eye = camera.Transform.Position;
        foreach (var (square, _) in squares)
        {
            var wanted = square.Bounds.Distance(eye) < BendDistance ? SharedMaterials.Meadow : SharedMaterials.FarMeadow;
            if (square.Material != wanted) square.Materials[0] = wanted;
        }
    }

    /// <summary>Moves the edge of the grass step by step, since a meadow that vanished at once would be noticed.</summary>
    private static float MoveEdge(float reach, float wanted)
    {
        var step = EdgeSpeed * Clock.RealDelta;
        if (wanted < reach) return MathF.Max(wanted, MathF.Min(reach, VisibleDistance) - step);
        return reach + step < VisibleDistance ? MathF.Min(wanted, reach + step) : wanted;
    }

    private void SetReaches(float sparse, float dense)
    {
        if (reaches == (sparse, dense)) return;
        reaches = (sparse, dense);
        ValueBlock values = new();
        foreach (var (square, thinnable) in squares)
        {
            square.ShownWithin = thinnable ? dense : sparse * LastBladeReach;
            values.Set("_Reach", square.ShownWithin);
            values.Set("_Thins", thinnable ? 0 : ThinningShare);
            square.Write(values);
        }
    }
}
