using System.Numerics;
using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>Far from the eye only a meadow's broadest blades are drawn.</summary>
[Order(200)]
public sealed class MeadowDetail : Component
{
    private readonly List<(Vector3 Centre, MeshRenderer[] Layers)> squares = [];

    /// <summary>Within how many metres each further layer is drawn.</summary>
    public float[] Reach { get; set; } = [60, 13, 7];

    public void Add(Vector3 centre, MeshRenderer[] layers)
    {
        foreach (var layer in layers) layer.Shadows = ShadowMode.Off;
        squares.Add((centre, layers));
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var eye = Transform.PointToLocal(camera.Transform.Position);
        foreach (var (centre, layers) in squares)
        {
            var away = Vector3.DistanceSquared(centre, eye);
            for (var i = 0; i < layers.Length; i++) layers[i].ForcedOff = away > Reach[i] * Reach[i];
        }
    }
}
