using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Lets two thirds of a meadow's blades sink into the ground where they are too far away to be told apart, and everywhere when
/// pictures must be cheap.
/// </summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    private readonly List<Renderer> squares = [];

    /// <summary>How far from the eye every blade stands, in metres.</summary>
    public float Reach { get; set; } = 14;

    /// <summary>Takes on a square of blades that may go.</summary>
    public void Add(Renderer square)
    {
        ValueBlock values = new();
        values.Set("_Reach", Reach);
        square.Write(values);
        squares.Add(square);
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var eye = camera.Transform.Position;
        var reach = RenderSettings.Quality.Effects ? Reach : 0;
        foreach (var square in squares) square.ForcedOff = square.Bounds.Distance(eye) >= reach;
    }
}
