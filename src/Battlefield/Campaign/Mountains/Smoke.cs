namespace Battlefield.Campaign.Mountains;

/// <summary>Smoke that rises from the hearths of a village and sways in the wind.</summary>
public sealed class Smoke : Component
{
    private const int Parts = 7;

    /// <summary>Height of a column, degrees by which it leans to each side, and how fast it sways.</summary>
    private const float Height = 6.4f, Lean = 5, Speed = .5f;

    /// <summary>Makes the mesh of one column of smoke, seen from the front.</summary>
    public static Mesh CreateMesh()
    {
        Mesh mesh = new("Smoke") { Positions = new Vector3[(Parts + 1) * 3], Colours = new Vector4[(Parts + 1) * 3] };
        List<int> triangles = [];
        for (var part = 0; part <= Parts; part++)
        {
            var share = (float)part / Parts;
            float halfWidth = .14f + .8f * share, drift = 1.5f * share * share + .16f * MathF.Sin(share * 9);
            var density = .95f * MathF.Min(1, share * 7) * (1 - share) * (1 - share * .3f);
            for (var side = 0; side < 3; side++)
            {
                mesh.Positions[part * 3 + side] = new(drift + (side - 1) * halfWidth, share * Height, 0);
                mesh.Colours[part * 3 + side] = new(1, 1, 1, side == 1 ? density : 0);
            }
            if (part == 0) continue;
            for (var side = 0; side < 2; side++)
            {
                int lower = (part - 1) * 3 + side, upper = lower + 3;
                triangles.AddRange([lower, upper, upper + 1, lower, upper + 1, lower + 1]);
            }
        }
        mesh.Triangles = [.. triangles];
        return mesh.WithNormals().WithBounds();
    }

    protected override void OnUpdate() => Transform.Rotation =
        Quaternion.CreateFromAxisAngle(Vector3.UnitZ,
            Lean * Angles.ToRadians * (float)Math.Sin(Clock.Now * Speed + Transform.Position.X));
}
